/*
 * Plays against a running game to see that each feature guide comes up, can be followed and lets
 * go again. Most tests call OnIsland, which writes the player's state on the server and logs in
 * anew, and then Finger, which waits for the guide's hand and returns its node so that its place
 * can be tapped. The modules already open decide which feature is still to be shown. From there
 * the tests tap through the windows and wait on the state of the singletons, often with a few
 * seconds of play between steps, because guides and windows come and go over time.
 */
using Snoutkin.Engine;
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>The guides that explain a feature when the player meets it.</summary>
public sealed class FeatureGuideTests
{
    /// <summary>
    /// Changes the record on the server while the player is logged in, then logs out and in so that
    /// the client starts from the new state. Only the first building part gets the given level.
    /// Modules named in open count as unlocked already, so the guide that follows is for one that
    /// is missing. The caller owns the returned run and has to dispose of it.
    /// </summary>
    private static GameRun OnIsland(int id, int buildings, bool knowsAutoSpin, params string[] open)
    {
        var game = GameRun.LoggedIn();
        game.Server.Change(Global.UserData.Uid, player =>
        {
            var island = player.Record<IslandRecord>();
            (island.Id, island.Parts[0].Level) = (id, buildings);
            player.Record<ModulesRecord>().Open.AddRange(open);
            // An open pet module comes with a dog, so that the player does not have the feature
            // without an animal.
            if (open.Contains("pet"))
                Pets.Give(player, Pets.Dog);
        });
        // The key has to go before the second login, which is the one that the test looks at.
        if (!knowsAutoSpin)
            UserPrefs.DeleteKey(PrefsKeys.AutoSpinGuideInfo);
        game.LogOut();
        game.LogIn();
        return game;
    }

    /// <summary>
    /// Waits up to 20 seconds for the hand, then half a second more, and only then fetches the
    /// node, so that its place is read after it has had time to settle.
    /// </summary>
    private static Node Finger(GameRun game)
    {
        game.Until("the finger shows", () => game.Sees("UIGuide/Finger/Hand"), seconds: 20);
        game.Seconds(.5f);
        return game.Get("UIGuide/Finger/Hand");
    }

    [Fact]
    public void HigherBetsAreUnlockedWhereTheFingerPoints()
    {
        // No module is open yet, and the one that the guide unlocks first is "bet".
        using var game = OnIsland(3, buildings: 0, knowsAutoSpin: true);
        var finger = Finger(game);
        game.SavePicture("unlock-guide");
        game.Tap(EngineRun.PlaceOf(finger));
        game.Until("the feature is shown", () => UIManager.Instance.IsWinOpened(WinID.ModuleUnlockPanel));
        game.Seconds(1);
        game.SavePicture("unlock-panel");
        game.Tap("ModuleUnlockPanel/Open");
        game.Until("bets can be raised", () => ModuleUnlockMgr.Instance.IsUnlocked("bet"));
        // Three things can hold the player back: blocked taps, a running guide and disabled
        // swipes. All of them must be free at the same moment.
        game.Until("nothing is held any more", () => GameRun.CanTap && !GuideMgr.Instance.IsGuiding() && GameSceneController.Instance.IsFingerSwipeEnable(), seconds: 20);
        game.Seconds(2);
        game.SavePicture("unlocked");

        // Pets are due, too: first the player spins a little.
        game.Seconds(10);
        // Ten quiet seconds alone must not bring the next guide.
        Assert.False(GuideMgr.Instance.IsGuiding());
        // The event is raised directly three times, as if three spins had ended, so the test needs
        // neither energy nor a turning wheel.
        for (int i = 0; i < 3; i++)
            EventCenter.Invoke(EventNames.OnWheelRotateFinish);
        game.Until("the next feature is shown", static () => GuideMgr.Instance.IsGuideingById(GuideID.FucUnlock), seconds: 20);
        game.CheckLog();
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void TheGoldMineIsUnlockedAndTheWayToItShown(bool isDragged)
    {
        // With bets, pets and family open already, the next feature is the gold mine.
        using var game = OnIsland(3, buildings: 0, knowsAutoSpin: true, "bet", "pet", "family");
        game.Tap(EngineRun.PlaceOf(Finger(game)));
        game.Until("the feature is shown", () => UIManager.Instance.IsWinOpened(WinID.ModuleUnlockPanel));
        game.Seconds(1);
        game.Tap("ModuleUnlockPanel/Open");
        Finger(game);
        game.SavePicture("mine-guide");
        // A tap at a place other than the one the hand shows must neither start a spin nor make
        // the hand go. The check below joins both into one value that has to be false.
        game.Tap((320, 170));
        game.Check("nothing else is done first", static () => WheelMgr.Instance.IsInSpin || !UIGuide.Instance!.IsAsking, false);
        // Both ways of following the hand must lead to the map: a quick drag from 760 to 420 and a
        // plain tap.
        if (isDragged)
            game.Drag((320, 760), (320, 420), .15f);
        else
            game.Tap((320, 570));
        game.Until("the map is there", () => GameSceneController.Instance.CurrentSceneType == GameSceneType.Map);
        game.Until("nothing is held any more", () => GameRun.CanTap && !GuideMgr.Instance.IsGuiding() && GameSceneController.Instance.IsFingerSwipeEnable(), seconds: 20);
    }

    [Fact]
    public void TheHintForAutomaticSpinsGoesAtTheFirstTouch()
    {
        using var game = OnIsland(2, buildings: 0, knowsAutoSpin: false);
        Finger(game);
        game.SavePicture("spin-guide");
        // The touch is far from any target on purpose: this guide is a hint and goes wherever the
        // player taps.
        game.Tap((100, 700));
        game.Until("it has gone", () => !GuideMgr.Instance.IsGuiding() && !game.Sees("UIGuide"));
        // The stored count was deleted in OnIsland, so one hint seen makes exactly 1.
        game.Check("and counts", () => GameGeneralMiniLogicMgr.Instance.GetAutoSpineGuideCount(), 1);
        // The first touch was spent on the hint, and a second one turns the wheel.
        game.Tap("PointerHandle");
        game.Check("the wheel turns", () => WheelMgr.Instance.IsInSpin, true);
    }

    /// <summary>The hand points at an icon that the window has sent away: without a way out the player would have to end the game.</summary>
    [Fact]
    public void AWindowThatCameBeforeTheHandCanBeClosed()
    {
        // The player is equipped as part of this login, so there is no second one as in OnIsland.
        using var game = GameRun.LoggedIn(neighbours: true, equip: static player =>
        {
            player.Record<IslandRecord>().Id = 7;
            Events.Start(player, ScratchCards.Id, 86400);
        });
        UIManager.Open(WinID.SnoutkinBankPopup);
        // Both must be true at once, or the test would not show a guide that starts behind an open
        // window.
        game.Until("the guide has begun behind the window", static () => GuideMgr.Instance.IsGuiding() && UIManager.Instance.IsWinShowing(WinID.SnoutkinBankPopup));
        game.Seconds(2);
        game.Tap("SnoutkinBankPopup/Panel/CloseButton");
        game.Until("the hand shows the way", static () => UIGuide.Instance is { IsAsking: true, IsMakingWay: false });
        game.CheckLog();
    }

    /// <summary>A prize, a question, a notice: whatever comes while the hand points at a button or along a way lies under the guide's mask.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AWindowThatComesOverTheHandCanBeClosed(bool isOnTheWay)
    {
        // The same start serves both cases: without isOnTheWay the window comes over the first
        // hand, which points at the button; with it the feature is opened first and the window
        // comes over the second hand, which shows the way.
        using var game = OnIsland(3, buildings: 0, knowsAutoSpin: true, "bet", "pet", "family");
        var finger = Finger(game);
        if (isOnTheWay)
        {
            game.Tap(EngineRun.PlaceOf(finger));
            game.Seconds(1);
            game.Tap("ModuleUnlockPanel/Open");
            Finger(game);
        }
        GameGeneralMiniLogicMgr.Instance.ShowQuitPanel();
        game.Seconds(3);
        game.Tap("QuitGameDialog/Panel/Content/Stay");
        // The pattern fails while there is no overlay at all, so this waits for a hand that really
        // asks and no longer steps aside for a window.
        game.Until("the hand is back", static () => UIGuide.Instance is { IsAsking: true, IsMakingWay: false });
        game.CheckLog();
    }

    /// <summary>The wheel does not turn while a feature is being opened, so the guide must not wait for what has passed already.</summary>
    [Fact]
    public void AWindowThatClosedBeforeDoesNotCountAsTheFeatures()
    {
        // Bets are open and pets are not, so the pet guide is due.
        using var game = OnIsland(6, buildings: 0, knowsAutoSpin: true, "bet");
        Finger(game);
        UIManager.Open(WinID.SettingPanelPopup);
        game.Seconds(3);
        game.Tap("SettingPanelPopup/Panel/CloseButton");
        game.Seconds(2);
        // The hand is looked up again, since a window has come and gone since it was first seen.
        game.Tap(EngineRun.PlaceOf(Finger(game)));
        game.Until("the feature is shown", () => UIManager.Instance.IsWinOpened(WinID.ModuleUnlockPanel));
        // Four seconds leave time for a mask that comes late. Having no overlay counts as not
        // covered, too.
        game.Seconds(4);
        game.Check("nothing lies over it", static () => UIGuide.Instance is { IsCovering: true }, false);
        game.Tap("ModuleUnlockPanel/Open");
        game.Until("the hand points at the egg", static () => UIGuide.Instance is { IsAsking: true } && ModuleUnlockMgr.Instance.IsUnlocked(UnlockModuleName.Pet), seconds: 10);
    }
}
