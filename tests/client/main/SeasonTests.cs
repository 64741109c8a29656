/*
 * Follows a season through login, wheel, windows, boxes and the magic tree, with the clock set to
 * a moment in winter or carnival. A look is first downloaded in a running game and worn from the
 * next start, so most tests wait for the files, restart and log in again, which ComeBackInSeason
 * does in one go. The settings window serves as the sample for all trimmed windows. Other tests
 * check that the season covers no entrance, that it ends during play, and that missing files do no
 * harm.
 */
using System.Globalization;
using Snoutkin.Engine;
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>Winter and carnival dress the game by the servers' calendar, and leave nothing behind.</summary>
public sealed class SeasonTests
{
    /// <summary>
    /// A moment without a zone is read as UTC, in a fixed culture, so the calendar is the same on
    /// every machine.
    /// </summary>
    private static DateTimeOffset At(string moment) => DateTimeOffset.Parse(moment, CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal);

    private static GameRun On(string moment, bool neighbours = false) => GameRun.LoggedIn(neighbours: neighbours, now: At(moment), equip: static player =>
    {
        player.Record<IslandRecord>().Id = 5;
        // Forty days, in seconds, so that the tree is open for the jumps of these tests.
        Events.Start(player, MagicTree.Id, 40 * 86400);
    });

    /// <summary>Wheel and windows wear a season from the next start on, when all its looks are here.</summary>
    private static void ComeBackInSeason(GameRun game, string season)
    {
        // Three separate looks have to arrive: the wheel's, the windows' and the login figure's.
        // Restarting before the last of them is here would show a login without its season.
        game.Until("the looks are here", () => WheelAssetsMgr.Instance.CheckSkinTemplateExists() && SkinUIMgr.Instance.GetSkinUIBundle(season) != null
            && AssetBundleManager.Instance.IsFileExist(GameGeneralMiniLogicMgr.Instance.GetLoginSkeletonName()), seconds: 60);
        game.Restart();
        game.Until("the login window offers its buttons", () => game.Sees("BtnGuest"), seconds: 60);
        game.Seconds(2);
        game.SavePicture($"season-{season}-login");
        Assert.True(game.Sees("Hat"));
        game.LogIn();
        CloseNews(game);
        // Asked again because the restart has thrown away what was loaded; the bundle must come
        // back before a window is checked.
        game.Until("the windows have it too", () => SkinUIMgr.Instance.GetSkinUIBundle(season) != null, seconds: 30);
    }

    /// <summary>
    /// A trim whose image is switched off counts as absent, so false covers both a hidden trim and
    /// one that was never made.
    /// </summary>
    private static bool IsTrimmed(GameRun game, string trim) =>
        game.Get("SettingPanelPopup").GetAllInChildren<SeasonTrim>().Exists(t => t.Node.Name == trim && t.Get<Image>()!.Enabled);

    private static void OpenSettings(GameRun game)
    {
        UIManager.Open(WinID.SettingPanelPopup);
        game.Until("the window is open", () => game.Sees("SettingPanelPopup"));
        game.Seconds(1);
    }

    private static void CloseSettings(GameRun game)
    {
        game.Tap("SettingPanelPopup/CloseButton");
        game.Until("the window is closed", () => !game.Sees("SettingPanelPopup"));
    }

    /// <summary>The bulletin comes by itself.</summary>
    private static void CloseNews(GameRun game)
    {
        // The wait lets the bulletin open first; closing at once would find nothing, and it would
        // then come up in the middle of the test.
        game.Seconds(4);
        UIManager.Instance.CloseAllWinNotBottom();
        game.Until("nothing is in the way", static () => GameRun.CanTap);
        game.Seconds(1);
    }

    [Theory]
    [InlineData("winter", "2026-12-23 12:00")]
    [InlineData("carnival", "2027-02-07 12:00")]
    public void EverythingWearsTheSeason(string season, string moment)
    {
        using var game = On(moment);
        ComeBackInSeason(game, season);
        game.SavePicture($"season-{season}-main");
        Assert.Equal((season, true), (WheelAssetsMgr.Instance.wheelSkinId, game.Sees("DiscNode")));
        OpenSettings(game);
        game.SavePicture($"season-{season}-window");
        Assert.True(IsTrimmed(game, "PanelTrim") && IsTrimmed(game, "RibbonTrim") && IsTrimmed(game, "CloseTrim"));
        CloseSettings(game);

        // The gift is handed over on the server, so the client has to learn of it by itself, hence
        // the long limit.
        game.Server.Change(Global.UserData.Uid, static player => player.Deliver([new Reward { PropID = PropertyType.GuardCardBox, ID = 1, Incr = 1 }]));
        game.Until("a box comes", () => game.Sees("UIGuardCardBoxAnimation/TopTrim"), seconds: 90);
        game.Seconds(1);
        game.SavePicture($"season-{season}-box");
        game.Until("it is open", () => game.Sees("UIGuardCardBoxAnimation/ClickTips"), seconds: 60);
        game.SavePicture($"season-{season}-box-open");
        // The first box has to be cleared away before the second is delivered, or their windows
        // would get mixed up.
        game.TakeRewards();
        game.Server.Change(Global.UserData.Uid, static player => player.Deliver([new Reward { PropID = PropertyType.LuckyBox, ID = 202, Incr = 1 }]));
        game.Until("a lucky box is open", () => game.Sees("LuckyBoxRewardPanel/ClickTips"), seconds: 90);
        game.SavePicture($"season-{season}-lucky-box");
        Assert.NotNull(game.Get("LuckyBoxRewardPanel/Box").Get<ClipPlayer>()!.Sheet);
        game.TakeRewards();

        // The look must be ready before the jump. SkinId tells which one is at hand, UseSkinId,
        // checked once the tree is open, which one it really wears.
        game.Until("the tree has its look", () => MagicTreeAssetsMgr.Instance.SkinId, season, seconds: 30);
        CoroutineProxy.Start(JumpInfoHelper.Jump(JumpType.MagicTree, JumpFormType.None, null));
        game.Until("the tree is there", () => game.Sees("MagicTreeView/Overlay/Friends") && game.Sees("Slingshot") && GameStateMgr.Instance.InputEnabled, seconds: 30);
        game.Seconds(2);
        game.SavePicture($"season-{season}-tree");
        Assert.Equal(season, MagicTreeAssetsMgr.Instance.UseSkinId);
        game.CheckLog();
    }

    /// <summary>A season adds to the wheel, but lies over no door of the main screen, however many there are.</summary>
    [Theory]
    [InlineData("winter", "2026-12-23 12:00")]
    [InlineData("carnival", "2027-02-07 12:00")]
    public void EveryDoorStaysFree(string season, string moment)
    {
        // The newcomer's game is closed at the end of this block, before DayRun starts the next
        // one.
        using (var game = GameRun.LoggedIn(neighbours: true, now: At(moment)))
        {
            game.Until("the wheel's look is here", static () => WheelAssetsMgr.Instance.CheckSkinTemplateExists(), seconds: 60);
            game.Restart();
            game.LogIn();
            CloseNews(game);
            game.SavePicture($"season-{season}-newcomer");
        }
        using var day = new DayRun(30, At(moment));
        day.Game.Until("the wheel's look is here", static () => WheelAssetsMgr.Instance.CheckSkinTemplateExists(), seconds: 60);
        for (int spin = 0; spin < 3; spin++)
            day.Spin();
        day.Game.Seconds(20);
        day.UntilFree();
        day.ComeBack(hours: 1);
        day.UntilFree();
        // What is told after a login goes away by itself.
        day.Game.Seconds(12);
        day.UntilFree();
        day.Game.SavePicture($"season-{season}-full");
        Assert.Equal(season, WheelAssetsMgr.Instance.wheelSkinId);
        // Entrances that are hidden or hold no data can't be tapped anyway and would only give
        // false alarms.
        var doors = Stage.Root.GetAllInChildren<MainEntranceItem>().Where(static item => item.Node.IsActive && item.Data != null).ToList();
        Assert.NotEmpty(doors);
        foreach (var door in doors)
        {
            // The hit may be a picture or text inside the door, so the search climbs from it
            // through its parents. Reaching the door means the tap arrives; running out of parents
            // means that something else lies on top.
            var hit = HitTest.At(EngineRun.PlaceOf(door.Node));
            while (hit != null && hit != door.Node)
                hit = hit.Parent;
            Assert.True(hit != null, $"{door.Data!.ID} cannot be tapped");
        }
    }

    /// <summary>The last minutes of carnival: whoever plays on sees it go, and the next start is as always.</summary>
    [Fact]
    public void ASeasonEndsWhileSomebodyPlays()
    {
        // Four minutes before midnight leave 240 seconds for the login and the first look at the
        // window. The later wait of 260 seconds therefore reaches past midnight in any case.
        using var game = On("2027-03-09 23:56", neighbours: true);
        ComeBackInSeason(game, "carnival");
        OpenSettings(game);
        Assert.True(IsTrimmed(game, "PanelTrim"));
        CloseSettings(game);
        game.Until("carnival is over", static () => !SkinUIMgr.Instance.CheckSkinValid(SeasonTrim.SkinKey), seconds: 260);
        CloseNews(game);
        OpenSettings(game);
        // No restart lies between the two looks at the window, so trims have to go in the running
        // game as well, and all three of them.
        Assert.False(IsTrimmed(game, "PanelTrim") || IsTrimmed(game, "RibbonTrim") || IsTrimmed(game, "CloseTrim"));
        CloseSettings(game);
        CoroutineProxy.Start(JumpInfoHelper.Jump(JumpType.MagicTree, JumpFormType.None, null));
        game.Until("the tree is there", () => game.Sees("MagicTreeView/Overlay/Friends") && game.Sees("Slingshot"), seconds: 30);
        Assert.Equal(MagicTreeAssetsMgr.DefaultSkinId, MagicTreeAssetsMgr.Instance.UseSkinId);

        game.Restart();
        game.Until("the login window offers its buttons", () => game.Sees("BtnGuest"), seconds: 60);
        Assert.False(game.Sees("Hat"));
        game.LogIn();
        // The wheel is checked only here, after the restart, because it takes its look at the
        // start of a game.
        game.Until("the wheel is its own again", static () => WheelAssetsMgr.Instance.wheelSkinId, "");
        game.CheckLog();
    }

    /// <summary>Not one file of the looks can be had: the game looks as always, and nobody waits.</summary>
    [Fact]
    public void WithoutItsPicturesTheGameLooksAsAlways()
    {
        using var game = new GameRun(now: At("2026-12-23 12:00"));
        // Both kinds of failure are mixed, an answer cut off and one full of rubbish, so a file
        // may be missing as well as unreadable.
        game.Faults.Sometimes(1, static what => what.Contains("winter", StringComparison.Ordinal), new Fault(FaultKind.Cut), new Fault(FaultKind.Rubbish));
        game.LogIn();
        game.Seconds(20);
        OpenSettings(game);
        Assert.False(IsTrimmed(game, "PanelTrim"));
        CloseSettings(game);
        // The second start shows that the failed downloads left nothing behind that would pass for
        // a finished look.
        game.Restart();
        game.LogIn();
        game.Until("the wheel turns", () => game.Sees("PlayButton") && game.Sees("DiscNode"));
        Assert.False(WheelAssetsMgr.Instance.CheckSkinTemplateExists());
    }
}
