/*
 * Leads a new player through the whole novice guide and checks that the game behind it is in
 * order. Begin logs in as a guest and returns a GuidedPlayer, whose PlayUntil follows the guide up
 * to a step or to IsOver. CheckFree then compares client and server once the guide has handed
 * over. The other tests disturb the way with silent requests, restarts, a missing button, changed
 * buildings or an empty purse, and the guide must either go on or open the game.
 */
using Snoutkin.Engine;
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>The guide that a new player is led through, played as it asks.</summary>
public sealed class NoviceGuideTests
{
    /// <summary>
    /// Both parts are needed: the guide flag alone says nothing about whether the game is being
    /// played yet.
    /// </summary>
    private static bool IsOver => Global.GameStatus == GameStatus.Playing && !Global.IsNoviceGuide();

    /// <summary>
    /// Has to be called again after each restart or logout, as the game then stands at the login
    /// window. Callers that only want to get past it drop the returned player.
    /// </summary>
    private static GuidedPlayer Begin(GameRun game)
    {
        game.Until("the login window offers its buttons", () => game.Sees("BtnGuest"), seconds: 60);
        game.Seconds(1);
        game.Tap("BtnGuest");
        return new GuidedPlayer(game);
    }

    /// <summary>
    /// Waits first until nothing of the guide is left and the server has marked it complete. Only
    /// then are island, shields and coins compared, since until then the two sides need not agree.
    /// </summary>
    private static void CheckFree(GameRun game)
    {
        game.Until("the guide has gone", () => !GuideMgr.Instance.IsGuiding() && UIGuide.Instance == null);
        game.Until("input, swipes and back key are free", () => GameRun.CanTap && NoviceGuideMgr.Instance.IsFingerEnable() && !PhysicalBtnBack.IsDisableBackButton);
        int uid = Global.UserData.Uid;
        game.Until("the server has taken over", () => game.Server.Change(uid, player => player.Record<AccountRecord>().GuideComplete));
        game.Check("the same island", () => game.Server.Change(uid, player => player.Record<IslandRecord>().Id), Global.UserData.IslandData.IslandId);
        game.Check("the same shields", () => game.Server.Change(uid, player => player.Amount(PropertyType.Shield)), Global.UserData.Shield.Value);
        game.Check("the same coins", () => game.Server.Change(uid, player => player.Amount(PropertyType.Money)), Global.UserData.Money.Value);
    }

    /// <summary>After a building, a repair, a rich spin, an attack and a raid.</summary>
    private static readonly Dictionary<int, long> s_coins = new() { [4] = 370_000, [6] = 200_000, [10] = 40_000, [16] = 374_000, [25] = 474_000, [31] = 661_000 };

    [Fact]
    public void ANewPlayerIsLedToTheSecondIsland()
    {
        // The run starts at the login window and not with a player in the game, so Begin does the
        // login.
        using var game = new GameRun(tutorial: true);
        int shown = 0;
        var player = Begin(game);
        // Called before every move, and a step can need several, so a step is looked at only when
        // it first appears.
        player.OnMove = step =>
        {
            if (step == shown)
                return;
            shown = step;
            game.SavePicture($"guide-{step:00}");
            // Taking the entry out checks each amount once, and the empty dictionary at the end
            // proves that every listed step was passed. The dictionary is static and used up by
            // this, so no other test can rely on it.
            if (s_coins.Remove(step, out long coins))
                game.Check($"coins at step {step}", () => Global.UserData.Money.realValue, coins);
        };
        player.PlayUntil("the guide is over", () => IsOver);
        Assert.Empty(s_coins);
        CheckFree(game);
        game.Check("the second island", () => Global.UserData.IslandData.IslandId, 2);
        Assert.True(Global.UserData is { Shield.Value: > 1, Money.Value: > 500_000 }, "won shields and the finished island's present are there");
        game.Until("the menu tells of the welcome letter", static () => MessageCenterMgr.Instance.mailRewardCount > 0);
        game.Seconds(3);
        game.SavePicture("guide-end");
        game.CheckLog();
    }

    /// <summary>The wheel shows all that it can, the island is done within ten minutes, and the game behind it is whole.</summary>
    [Fact]
    public void TheFirstTenMinutesLeadIntoTheWholeGame()
    {
        using var game = new GameRun(neighbours: true, tutorial: true);
        var player = Begin(game);
        // Time is taken from the game's own clock, in milliseconds; dividing by 60,000 gives the
        // minutes that must lie between 2 and 10.
        double start = game.Clock.GetUtcNow().ToUnixTimeMilliseconds();
        var slots = new List<int>();
        // Collects the reward id of each finished spin, in order, for the two checks below.
        EventCenter.AddListener(EventNames.OnWheelRotateFinish, result => slots.Add(((PlayResultData)result!).ItemData.RewardId));
        player.PlayUntil("the guide is over", () => IsOver);
        Assert.InRange((game.Clock.GetUtcNow().ToUnixTimeMilliseconds() - start) / 60_000, 2, 10);
        Assert.True(slots.Distinct().Count() >= 8, "the wheel showed " + string.Join(' ', slots));
        // Pairs each spin with the next one: 3, 5, 5 gives (3, 5) and (5, 5), and the second pair
        // would fail the test. No slot may come twice in a row.
        Assert.DoesNotContain(true, slots.Zip(slots.Skip(1), static (one, next) => one == next));
        CheckFree(game);
        game.Until("events begin at once", static () => ActivityCenterMgr.Instance.GetActivityData(ActivityName.WheelEvent) is { IsActive: true });
        // The king that the client shows on the wheel must match the one that the server finds for
        // this player, in name, picture and coins.
        var king = Global.UserData.WheelInfoData.CashkingData!;
        game.Check("the king on the wheel is the one to be found", () => game.Server.Change(Global.UserData.Uid, static player =>
        {
            Player found = CashKing.Of(player);
            return (found.Record<AccountRecord>().Name, found.Record<AccountRecord>().Picture, found.Amount(PropertyType.Money));
        }), (king.Name, king.HeadDefaultId, king.Money));
    }

    /// <summary>The server says nothing all the while, and the player leaves again and again.</summary>
    [Fact]
    public void NeitherSilenceNorLeavingLosesTheWay()
    {
        using var game = new GameRun(tutorial: true);
        // Reports of the guide get no answer, and the request for roles is refused. Neither may
        // stop the player.
        game.Faults.Ignore("guideV2/report");
        game.Faults.Refuse("guideV2/getRoles", -5);
        var player = Begin(game);
        // Each entry is a step and whether the program is closed there or the player only logs
        // out. Steps 1 and 38 come twice, so the second leaving happens right after the guide has
        // resumed.
        var leavings = new Queue<(int Step, bool Closes)>([(1, false), (1, true), (5, false), (9, true), (13, false), (17, true), (22, true), (28, false), (36, true), (38, false), (38, true)]);
        player.OnMove = step =>
        {
            // Leaves at the first move that has reached the step or gone past it, because a
            // resumed guide may skip a step number.
            if (leavings.Count == 0 || step < leavings.Peek().Step)
                return;
            if (leavings.Dequeue().Closes)
                game.Restart();
            else
                EventCenter.Invoke(EventNames.Logout);
            // Only the login matters here. The outer player goes on polling and, since it reads
            // the request again after this call, does not answer one from before the leaving.
            Begin(game);
        };
        player.PlayUntil("the guide is over", () => IsOver);
        Assert.Empty(leavings);
        game.Check("the second island", () => Global.UserData.IslandData.IslandId, 2);
        // The coins are noted before the last restart, after which the server answers again and
        // must come to the same sum.
        long coins = Global.UserData.Money.realValue;
        game.Restart();
        game.Faults.Clear();
        Begin(game);
        // A finished guide must not start over, so the game opens without a move from the player.
        game.Until("the game is open at once", () => IsOver, seconds: 60);
        CheckFree(game);
        game.Check("nothing is lost", () => Global.UserData.Money.Value, coins);
    }

    [Fact]
    public void AStepThatCannotGoOnOpensTheGame()
    {
        using var game = new GameRun(tutorial: true);
        var player = Begin(game);
        // The hand must be asking already, so that the button vanishes from under a guide that is
        // waiting for it.
        player.PlayUntil("the build button is asked for", () => NoviceGuideMgr.Instance.GuideStep == 5 && UIGuide.Instance is { IsAsking: true });
        IslandMgr.Instance.GetBuildButton()!.Node.Destroy();
        // Nothing is tapped meanwhile: the guide has to give up by itself within 40 seconds.
        game.Until("nobody waits for ever", () => IsOver, seconds: 40);
        CheckFree(game);
        // Opening the game is not enough, so the test also swipes to the wheel and turns it.
        game.Drag((200, 700), (500, 700), .2f);
        game.Until("the wheel can be reached", () => GameSceneController.Instance.CurrentSceneType == GameSceneType.Wheel);
        game.Seconds(1);
        game.SavePicture("guide-open");
        game.Tap("PointerHandle");
        game.Check("and turned", () => WheelMgr.Instance.IsInSpin, true);
    }

    /// <summary>The program was updated in the middle of the guide, and the first island begins with other buildings now.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(4)]
    public void TheGuideGoesOnWhateverStands(int houseLevel)
    {
        using var game = new GameRun(tutorial: true);
        Begin(game).PlayUntil("the house is to be built", static () => NoviceGuideMgr.Instance.GuideStep == 5);
        // Sets the house to a level that the guide does not expect at this step and keeps the
        // progress, so that the restart resumes from it.
        Global.UserData.IslandData.GetIslandBuildPartItem((int)IslandPartType.Building)!.SetState(houseLevel, IslandPartSt.Normal);
        NoviceGuideMgr.Instance.KeepProgress();
        game.Restart();
        // Getting past step 12 within a minute shows that the guide did not wait for a building
        // that stands already.
        Begin(game).PlayUntil("the wheel comes", static () => NoviceGuideMgr.Instance.GuideStep > 12, seconds: 60);
        // Passing by giving up would not do: the guide must still be running.
        game.Check("the guide still leads", static () => Global.IsNoviceGuide() && GuideMgr.Instance.IsGuiding(), true);
    }

    /// <summary>With a mouse one rather taps on the hand than follows it.</summary>
    [Fact]
    public void WhoHasNoCoinsLeftIsShownTheWheel()
    {
        using var game = new GameRun(tutorial: true);
        // The overlay must exist and leave the screen uncovered, which is when the player may act
        // freely.
        Begin(game).PlayUntil("the player may build freely", static () => NoviceGuideMgr.Instance.GuideStep == 38 && UIGuide.Instance is { IsCovering: false });
        game.Tap("UIBuildButton/Button");
        game.Until("his window is open", static () => UIManager.Instance.IsWinShowing(WinID.UIIslandBuildPanel));
        game.Seconds(1);
        // The back key has to work during this free part, too, and close the building window.
        game.Key(Key.Escape);
        game.Until("Escape closes it", static () => !UIManager.Instance.IsWinShowing(WinID.UIIslandBuildPanel));
        game.Seconds(1);
        // Five coins pay for no building, so the guide has to point to the wheel.
        Global.UserData.Money.Value = 5;
        game.Until("a hand points the way", () => game.Sees("UIGuide/Finger/Hand"));
        game.Tap(EngineRun.PlaceOf(game.Get("UIGuide/Finger/Hand")));
        game.Until("the wheel is in the middle", static () => GameSceneController.Instance.CurrentSceneType, GameSceneType.Wheel);
        game.Until("and free", static () => GameRun.CanTap && UIGuide.Instance is { IsCovering: false });
        game.Tap("PointerHandle");
        game.Check("and turns", static () => WheelMgr.Instance.IsInSpin, true);
    }

    [Fact]
    public void WhoCanNeitherSpinNorBuildGoesOnWithoutTheGuide()
    {
        using var game = new GameRun(tutorial: true);
        // Plays only as far as the island, then sets the step by hand to the free part, and the
        // restart resumes there with most of the guide left out.
        Begin(game).PlayUntil("the island is there", () => NoviceGuideMgr.Instance.GuideStep == 2);
        NoviceGuideMgr.Instance.GuideStep = 38;
        game.Restart();
        Begin(game);
        game.Until("the player is free to play", () => GameRun.CanTap && UIGuide.Instance is { IsCovering: false }, seconds: 30);
        // As long as he has something to spin or build with, 40 seconds of idling must not end the
        // guide.
        game.Seconds(40);
        game.Check("and may take any time", () => IsOver, false);
        (Global.UserData.Energy.Value, Global.UserData.Money.Value) = (0, 5);
        // With no energy and too few coins there is no move left, and the guide must end by
        // itself.
        game.Until("the guide ends", () => IsOver, seconds: 40);
        CheckFree(game);
        // The buildings that stood when the guide ended must have reached the server, counted in
        // stars.
        game.Check("what stands is kept", () => game.Server.Change(Global.UserData.Uid, player => player.Record<IslandRecord>().Stars), 18);
    }
}
