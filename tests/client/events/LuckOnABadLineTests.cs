/*
 * Plays one event of luck through a spoiled connection, with its windows closed, a logout and
 * restarts in between, and then has both sides compared. What differs between the events is held
 * in a Luck entry; the test itself is the same for each. BadLine is given PlayOrOpen as the
 * player's step, which plays an open window or opens the event again if it is active. The line
 * comes to rest before a comparison, and a second stretch then lets the event run out.
 */
using Snoutkin.Engine;
using Snoutkin.Server;
using Xunit.Abstractions;

namespace Snoutkin.Client.Tests;

/// <summary>
/// The events of luck on the worst of evenings: one answer in five is refused, lost or late, and in the middle of it all windows close,
/// the player logs out, the program ends, and the time runs out. Input always comes back, and in the end both sides count the same.
/// </summary>
public sealed class LuckOnABadLineTests(ITestOutputHelper output)
{
    private const long Plenty = 1000;

    /// <summary>An event, and what somebody does who sees its windows.</summary>
    /// <param name="Play">Takes one step.</param>
    /// <param name="Windows">The innermost first.</param>
    /// <param name="Compare">What the event itself counts: a name, the server's number, the client's.</param>
    private sealed record Luck(string Id, Action<Player> Equip, Action<GameRun, BadLine> Play, WinID[] Windows, Func<Player, (string, long, long)[]> Compare);

    /// <summary>
    /// In the rows to compare, bells that are not loaded count as -1, which cannot match a purse of
    /// 0 or more. The treasure hunt's position is one ahead of the stages, so 3 stages agree with
    /// position 4.
    /// </summary>
    private static readonly Luck[] s_events =
    [
        new(ActivityName.TreasureDraw, static player => player.SetAmount(PropertyType.TreasureDrawBell, 60), static (_, line) =>
            line.Tap("UITreasureDrawEntryOption/Inner/Button", "UITreasureDrawEntryOption/Center/Button", "UITreasureDrawEntryOption/Later",
                "UITreasureDraw/Explore/Center/Button", "UITreasureDraw/Explore/Inner/Button", "UITreasureDraw/Explore/Outer/Button"),
            [WinID.UITreasureDrawEntryOption, WinID.UITreasureDraw],
            static player => [("bells", player.Amount(PropertyType.TreasureDrawBell), TreasureDrawMgr.Instance.LoadedData?.CurrencyCount ?? -1)]),
        new(ActivityName.TreasureHunt, static player =>
        {
            // The record is tied to the current run of the event, so the event has to be started
            // before Equip is called.
            TreasureHuntRecord hunt = player.Record<TreasureHuntRecord>();
            (hunt.Run, hunt.Card) = (Events.Running(player, ActivityName.TreasureHunt)!.Run, 108);
            player.Record<TreasureHuntGuideRecord>().IsGuided = true;
        }, static (_, line) => line.Tap("UITreasureHuntMainView/Play"), [WinID.UITreasureHuntMainView], static player =>
        [
            ("points", player.Record<TreasureHuntRecord>().Score, TreasureHuntMgr.Instance.Data.Score),
            ("chests", player.Record<TreasureHuntRecord>().Stages, TreasureHuntMgr.Instance.Data.Pos - 1),
        ]),
        new(ActivityName.LuckPool, static player => player.SetAmount(PropertyType.Dart, 60), Throw, [WinID.LuckyPoolGameView, WinID.LuckyPoolPopup],
            static player => [("darts", player.Amount(PropertyType.Dart), LuckyPoolMgr.Instance.Data.DartsCount)]),
        new(ActivityName.Dungeon, static player =>
        {
            player.Record<ModulesRecord>().Open.AddRange(["bet", "family", "miner", "dungeon", "magicTree", "pic"]);
            player.Record<DungeonRecord>().HasFought = true;
            player.SetAmount(PropertyType.Cannonball, 120);
        }, Fight, [WinID.DungeonResultPopup, WinID.DungeonRewardPopup, WinID.DungeonPanel], static _ => []),
    ];

    private static void Throw(GameRun game, BadLine line)
    {
        // Without the wheel the player is still at the entrance. Otherwise the first box with Uid
        // 0 is chosen, index 0 being Ball1, and when none is left Escape leads out.
        if (game.Find("LuckyPoolGameView/Wheel") == null)
            line.Tap("LuckyPoolPopup/Panel/Content/Enter");
        else if (LuckyPoolMgr.Instance.Data.Boxs.FindIndex(static box => box.Uid == 0) is >= 0 and var closed)
            line.Tap($"LuckyPoolGameView/Wheel/Ball{closed + 1}");
        else
            game.Key(Key.Escape);
    }

    private static void Fight(GameRun game, BadLine line)
    {
        // With a cannon in sight a result is claimed first, and a shot follows if there was none
        // to claim. Without a cannon the step looks for a reward or the way back in.
        if (game.Find("DungeonFirePanel/Cannon/Touch") is not { } cannon || line.Tap("DungeonResultPopup/Claim"))
        {
            line.Tap("DungeonResultPopup/Claim", "DungeonRewardPopup/All", "DungeonRewardPopup/CloseButton", "Home/Rewards/RedMark", "Home/Main");
            return;
        }
        game.Press(EngineRun.PlaceOf(cannon));
        game.Seconds(.4f);
        game.Release(EngineRun.PlaceOf(cannon));
    }

    /// <summary>
    /// Pairs each event with each seed: four events and, say, three seeds would make twelve cases.
    /// The id is passed on and the entry looked up again in the test.
    /// </summary>
    public static TheoryData<string, int> Evenings
    {
        get
        {
            var evenings = new TheoryData<string, int>();
            foreach (Luck luck in s_events)
                foreach (int seed in BadLine.Seeds)
                    evenings.Add(luck.Id, seed);
            return evenings;
        }
    }

    [Theory]
    [MemberData(nameof(Evenings))]
    public void NothingIsHeldLostOrDoubled(string id, int seed)
    {
        Luck luck = Array.Find(s_events, luck => luck.Id == id)!;
        // Seeded, so the same case draws the same lengths of play again.
        var dice = new Random(seed);
        using var game = GameRun.LoggedIn(coins: 10_000_000, equip: player =>
        {
            Events.Start(player, id, 86400);
            player.SetAmount(PropertyType.Diamond, Plenty);
            luck.Equip(player);
        });
        // The step needs the line that it is handed to, so the variable exists first and the
        // lambda reads it when it runs.
        BadLine line = null!;
        line = new BadLine(game, () => PlayOrOpen(game, luck, line), output.WriteLine);
        line.Spoil(seed);
        line.PlayOn(40);
        for (int i = 0; i < 4; i++)
        {
            // NextSingle stays below 1, so the windows are closed after 3 to just under 11
            // seconds, in the middle of whatever is going on.
            line.PlayOn(3 + dice.NextSingle() * 8);
            foreach (var window in luck.Windows)
                UIManager.Instance.CloseWin(window);
        }
        line.PlayOn(5 + dice.NextSingle() * 8);
        line.Leave(static () => EventCenter.Invoke(EventNames.Logout));
        line.PlayOn(10 + dice.NextSingle() * 8);
        line.Leave(() => game.Restart());
        line.PlayOn(10 + dice.NextSingle() * 8);
        // Requests and windows must have settled before the counts are read.
        line.Rest();
        // It says what it counts as soon as it is opened.
        Open(luck);
        line.Agree(luck.Compare, () => Array.Exists(luck.Windows, UIManager.Instance.IsWinOpened));
        // Another seed for the second stretch, which is about the end of the event.
        line.Spoil(seed + 100);
        // The client hears of the time with its next list of events.
        game.Server.Change(Global.UserData.Uid, player => Events.Running(player, id)!.Until = player.World.Now + 60);
        line.Leave(() => game.Restart());
        // Longer than the 60 seconds the event has left, so play goes on past its end.
        line.PlayOn(80);
        line.Rest();
        // The event is over and adds no counts of its own; what Agree checks by itself remains.
        line.Agree(static _ => []);
    }

    private static void PlayOrOpen(GameRun game, Luck luck, BadLine line)
    {
        if (Array.Exists(luck.Windows, UIManager.Instance.IsWinOpened))
            luck.Play(game, line);
        else if (ActivityCenterMgr.Instance.GetActivityData(luck.Id) is { IsActive: true })
        {
            // Waits before opening again, so a window that was just closed is not reopened at
            // once.
            line.Pause(3);
            Open(luck);
        }
    }

    private static void Open(Luck luck)
    {
        // The pool is reached by a jump, the others by their entrance, which needs the event's
        // data to be there.
        if (luck.Id == ActivityName.LuckPool)
            CoroutineProxy.Start(JumpInfoHelper.Jump(JumpType.LuckyPool, JumpFormType.None, null));
        else
            ActivityCenterMgr.Instance.GetActivityData(luck.Id)!.OnEntranceClick();
    }
}
