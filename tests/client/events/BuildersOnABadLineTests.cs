/*
 * Plays five events with random taps over a failing connection and then compares the server's
 * counts with the client's. Each test builds a logged-in player through Start and hands
 * PlayThrough a step to repeat, together with a comparison and, where needed, a threshold and a
 * window. PlayThrough plays, restarts the game, plays again, lets things come to rest and only
 * then compares. The steps choose by dice made from the seed, and they read the screen afresh
 * because an earlier tap may have had no effect.
 */
using Snoutkin.Engine;
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>Builders, party guests, seafarers and buyers on a line that fails one time in five, with a restart in the middle.</summary>
public sealed class BuildersOnABadLineTests
{
    private const string Party = "SnoutkinPartyLotteryPanel/";

    /// <summary>
    /// Each seed is a test case of its own, so a failing case names the seed with which to repeat
    /// it.
    /// </summary>
    public static TheoryData<int> Seeds => [.. BadLine.Seeds];

    /// <param name="compare">What the event itself counts: a name, the server's number, the client's.</param>
    /// <param name="isEnough">Whether the player has come far enough for that to say something.</param>
    /// <param name="place">For events that learn how things stand when their window opens.</param>
    private static void PlayThrough(GameRun game, int seed, Action<GameRun, BadLine, Random> step, Func<Player, (string, long, long)[]> compare, float seconds = 45,
        Func<Player, bool>? isEnough = null, (JumpType Way, WinID Window)? place = null)
    {
        // The player's choices and the spoiled line start from the same seed, so one number is
        // enough to describe a case.
        var dice = new Random(seed);
        // The step needs the line and the line needs the step. The lambda reads the variable only
        // when a step runs, so it has to be declared before the line that fills it.
        BadLine line = null!;
        line = new BadLine(game, () => step(game, line, dice));
        line.Spoil(seed);
        line.PlayOn(seconds);
        line.Leave(() => game.Restart());
        // Only this second stretch gets isEnough: progress is judged after the restart, and a null
        // leaves the time alone to decide.
        line.PlayOn(seconds, isEnough);
        line.Rest();
        // The second argument is a condition that also acts: for an event with a place it tries to
        // open the window, so that compare finds fresh client data. Without a place it is true at
        // once.
        line.Agree(compare, () => place == null || IsOpen(place.Value.Way, place.Value.Window));
    }

    /// <summary>Taps again when clouds were still parting at the first.</summary>
    private static bool IsOpen(JumpType way, WinID window)
    {
        // A window that is opened but not yet showing is not asked for again; the method then
        // returns false and the caller has to ask once more.
        if (GameRun.CanTap && !UIManager.Instance.IsWinOpened(window))
            Open(way);
        return UIManager.Instance.IsWinShowing(window);
    }

    /// <summary>
    /// The order inside matters: the event must run before equip is called, because equip receives
    /// the number of that run and writes it into the event's own record.
    /// </summary>
    private static GameRun Start(string id, Action<Player, int> equip, long coins = 80_000_000) => GameRun.LoggedIn(coins: coins, equip: player =>
    {
        player.Record<IslandRecord>().Id = 4;
        Events.Start(player, id, 86400);
        player.SetAmount(PropertyType.Diamond, 5000);
        equip(player, Events.Running(player, id)!.Run);
    });

    [Theory]
    [MemberData(nameof(Seeds))]
    public void EveryBuildCountsOnce(int seed)
    {
        using var game = Start(BuildMadness.Id, static (_, _) => { });
        PlayThrough(game, seed, static (game, line, dice) =>
        {
            // The island is not finished: that has tests of its own.
            if (line.Tap("BuildMadnessPopup/Panel/CloseButton") || Global.UserData.Star.Value > 95)
                return;
            // A step that finds the wheel scene only presses the key and ends; building is left to
            // a later step.
            if (GameSceneController.Instance.CurrentSceneType == GameSceneType.Wheel)
            {
                game.Key(Key.Right);
                return;
            }
            // Gives 25 names, part by part: part 3 with level 2 becomes "302/Button". They are
            // shuffled so that the order of building differs between seeds, and the build button
            // is tapped only when no offer could be.
            string[] offers = [.. from part in Enumerable.Range(1, 5) from level in Enumerable.Range(1, 5) select $"{part}0{level}/Button"];
            dice.Shuffle(offers);
            if (!line.Tap(offers))
                line.Tap("UIBuildButton/Button");
        }, static player =>
        {
            BuildMadnessRecord record = player.Record<BuildMadnessRecord>();
            // Score, paid level and stars are compared separately, so a build that only one side
            // counted twice shows in at least one of them.
            return
            [
                ("points", record.Score, BuildMadnessMgr.Instance.buildMadnessData!.score), ("levels paid", record.Paid, BuildMadnessMgr.Instance.buildMadnessData.awardLevel),
                ("stars", player.Record<IslandRecord>().Stars, Global.UserData.Star.Value),
            ];
        }, isEnough: static player => player.Record<BuildMadnessRecord>().Score > 50);
    }

    [Theory]
    [MemberData(nameof(Seeds))]
    public void EveryPackIsPaidAndDeliveredOnce(int seed)
    {
        string[] packs = [DailyPackage.Id, HolidayPackage.Id, ThemePacks.Id, ChoiceOfPacks.Id];
        using var game = Start(DailyPackage.Id, (player, _) =>
        {
            foreach (string id in packs)
                Events.Start(player, id, 86400);
        });
        PlayThrough(game, seed, (_, line, dice) =>
        {
            string[] offers = ["DailyPackagePopup/Panel/Buy", "Stage1/Buy", "Stage2/Buy", "Stage3/Buy", "ChooseOnePopup/Panel/Content/Packs/Pack0/Buy", "ChooseOnePopup/Panel/Content/Packs/Pack2/Buy"];
            dice.Shuffle(offers);
            // With a window on top other than the collection, one step in three leaves it, and so
            // does a step that finds no offer to tap. After a successful tap on an offer the
            // second branch still runs in the same step: it tries the packs in random order and,
            // failing that, the button that opens the collection.
            if (UIManager.Instance.GetTopWinID() is not (WinID.None or WinID.UIPackCollect) && (dice.Next(3) == 0 || !line.Tap(offers)))
                game.Key(Key.Escape);
            else if (!line.Tap([.. packs.OrderBy(_ => dice.Next()).Select(static id => $"UIPackCollect/{id}/Panel/Button")]) && GameRun.CanTap)
                line.Tap("packCollect/Panel/Button");
        }, static _ => []);
    }

    [Theory]
    [MemberData(nameof(Seeds))]
    public void EveryDrawOfThePartyPaysOnce(int seed)
    {
        using var game = Start(Server.Party.Id, static (player, run) =>
        {
            player.SetAmount(PropertyType.SnoutkinPartyCoin, 400);
            // Present gets the number of the current day: whole days in the server's clock, by
            // integer division.
            PartyRecord party = player.Record<PartyRecord>();
            (party.Run, party.Present) = (run, player.World.Now / 86400);
        });
        PlayThrough(game, seed, static (game, line, dice) =>
        {
            // The panel is opened first if it is missing. A window above it is closed, and one
            // time in twelve the panel itself. Of the remaining steps two in three draw ten, and
            // the others tap a random present on the track, if there are marks at all.
            if (!UIManager.Instance.IsWinOpened(WinID.SnoutkinPartyLotteryPanel))
                Open(JumpType.SnoutkinParty);
            else if (UIManager.Instance.GetTopWinID() != WinID.SnoutkinPartyLotteryPanel || dice.Next(12) == 0)
                game.Key(Key.Escape);
            else if (dice.Next(3) > 0)
                line.Tap(Party + "Ten");
            else if (game.Find(Party + "Track/Bar/Marks") is { Children.Count: > 0 } marks)
                game.Tap(EngineRun.PlaceOf(marks.Children[dice.Next(marks.Children.Count)].Find("Present")!));
        }, static player =>
        {
            PartyRecord party = player.Record<PartyRecord>();
            // The data is read without a null check, which is why this test names a place: the
            // panel must be showing before the comparison.
            SnoutkinPartyData data = SnoutkinPartyMgr.Instance.snoutkinPartyData!;
            return [("draws", party.Progress, data.Progress), ("luck", party.Luck, data.Luck)];
        }, isEnough: static player => player.Record<PartyRecord>().Progress > 20, place: (JumpType.SnoutkinParty, WinID.SnoutkinPartyLotteryPanel));
    }

    [Theory]
    [MemberData(nameof(Seeds))]
    public void TheVoyageGoesOnStepByStep(int seed)
    {
        using var game = Start(SnoutAdventure.Id, static (player, run) =>
        {
            SnoutAdventureRecord voyage = player.Record<SnoutAdventureRecord>();
            (voyage.Run, voyage.Home) = (run, 4);
            player.Record<SnoutAdventureGuideRecord>().IsWelcomed = true;
            // Parts one to four start at level 5 and the fifth at 3.
            voyage.Parts = [.. Enumerable.Range(1, 5).Select(static part => new SnoutAdventurePart { Level = part == 5 ? 3 : 5 })];
        });
        PlayThrough(game, seed, static (game, line, dice) =>
        {
            if (game.Sees("ScreenTransitionCloud"))
                return;
            if (game.Sees("UISnoutAdventureBuildOrbelleView"))
            {
                // One of the five parts is picked per step, and only a button that is active is
                // tapped. One step in fifteen also leaves the view, so that the map gets its turn.
                Node part = game.Get("Parts/Content").Children[dice.Next(5)];
                foreach (string button in (string[])["RepairButton", "BuildButton"])
                    if (part.Find(button) is { IsActive: true } node)
                        game.Tap(EngineRun.PlaceOf(node));
                if (dice.Next(15) == 0)
                    game.Key(Key.Escape);
            }
            else if (game.Sees("UISnoutAdventureMainPanel"))
            {
                // Clouds do not wait for an answer for ever.
                if (SnoutAdventureMgr.Instance.AdventureData is { } voyage)
                    game.Tap(EngineRun.PlaceOf(game.Get("Content/Map/Slots").Children[Math.Min(9, voyage.CurPos)].Children[0]));
            }
            else if (GameRun.CanTap)
                Open(JumpType.SnoutAdventure);
        }, static player => [("stop", player.Record<SnoutAdventureRecord>().Pos, SnoutAdventureMgr.Instance.AdventureData!.CurPos)],
            seconds: 60, isEnough: static player => player.Record<SnoutAdventureRecord>().Pos > 0, place: (JumpType.SnoutAdventure, WinID.UISnoutAdventureMainPanel));
    }

    [Theory]
    [MemberData(nameof(Seeds))]
    public void EveryGiftOfTheLadderComesOnce(int seed)
    {
        // Serves three purposes: the ladder must have more steps than this before one is picked,
        // only the first three are tapped, and the comparison wants exactly three claimed gifts on
        // the server.
        const int Reached = 3;
        using var game = Start(Recharge.Id, static (player, _) => Recharge.Count(player, 1099));
        PlayThrough(game, seed, static (game, line, dice) =>
        {
            if (game.Find("UIActivityCenterPanel/Panel/Content/Custom")?.GetAllInChildren<ActivityCenter_RechargeItem>() is not { Count: > Reached } steps)
            {
                line.Pause(3);
                CoroutineProxy.Start(JumpInfoHelper.Jump(JumpType.ActivityCenter, JumpFormType.None, ActivityName.Recharge));
            }
            else if (dice.Next(8) == 0)
                game.Key(Key.Escape);
            else if (steps[dice.Next(Reached)].Node.Find("Claim") is { IsActive: true } claim)
                game.Tap(EngineRun.PlaceOf(claim));
        }, static player => [("gifts", player.Record<RechargeRecord>().Claimed.Count, Reached)]);
    }

    /// <summary>
    /// Only starts the jump and returns before any window is there, so callers look for the window
    /// in a later step.
    /// </summary>
    private static void Open(JumpType where) => CoroutineProxy.Start(JumpInfoHelper.Jump(where, JumpFormType.MainEntrance, null));
}
