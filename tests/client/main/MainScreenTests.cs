/*
 * Compares the main screen with the player's data: amounts, shield slots, the travelling
 * background and the view's way out and back. The constructor loads the background and the main
 * view and keeps the latter in _main, through which the tests find their nodes. Several tests turn
 * on the difference between a real value and the one on show: the real one changes at once, the
 * shown one follows when an event or an animation says so.
 */
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client.Tests;

public sealed class MainScreenTests : MainSceneTest
{
    private UIMain _main = null!;

    public MainScreenTests()
    {
        Run(GameBackGround.LoadAssetAndCreate());
        Run(UIMainMgr.Instance.LoadAssetAndCreate());
        _main = UIMainMgr.Instance.GetUIMain()!;
    }

    /// <summary>
    /// One letter for each slot: x for locked, S for a shield, - for open and empty. The lock is
    /// asked first, so a locked slot reads x whatever else is active in it.
    /// </summary>
    private string Slots() => string.Concat(_main.Node.GetAllInChildren<MainShieldSlotItem>().Select(static slot =>
        slot.Node.Find("LockIcon")!.ActiveSelf ? 'x' : slot.Node.Find("Shield")!.ActiveSelf ? 'S' : '-'));

    [Fact]
    public void ShowsWhatThePlayerHas()
    {
        Run(UIManager.Instance.OpenWin(WinID.UIMainEntrance));
        Run(UIManager.Instance.OpenWin(WinID.UIMainMenuPanel));
        Seconds(1);
        SavePicture("main-screen");
        Assert.Equal(("1,284,650", "2,450", "186", "SS-xx"), (TextOf("Money"), TextOf("Diamond"), TextOf("Star"), Slots()));
        // Membership opens the last two slots at once: "SS-xx" becomes "SS---" without an event or
        // a wait.
        Player.IsSVIP = true;
        Assert.Equal("SS---", Slots());
    }

    /// <summary>Everything at its place: the picture to hold against the target.</summary>
    [Fact]
    public void TheWholeSceneStands()
    {
        // LoadWholeScene builds a main view of its own; with the constructor's still standing
        // there would be two, and lookups by name could find the wrong one.
        _main.Node.Destroy();
        LoadWholeScene();
        ActivityCenterMgr.Instance.InitPositionData(ActivityPosition.TopLeft, JArray.Parse("""[{"id":"starComp","countdown":7200,"redStatus":1},{"id":"mining","countdown":3600},{"id":"puzzle"}]"""));
        ActivityCenterMgr.Instance.InitPositionData(ActivityPosition.TopRight, JArray.Parse("""[{"id":"adGiftBox","countdown":600,"reward":1},{"id":"magicTree","countdown":90000},{"id":"webshop"}]"""));
        EventCenter.Invoke(EventNames.RefreshMainEntranceUI);
        Seconds(4);
        SavePicture("main-scene");
        Assert.True(Sees("PlayButton") && Sees("starComp") && Sees("Marina"));
        Tap("MenuButton");
        Seconds(1);
        SavePicture("main-scene-menu");
    }

    [Fact]
    public void StarsAreCountedAsTheyArrive()
    {
        // Only the real value rises, from 186 to 188, while the screen stays at 186. Each event
        // then shows one star more, and the third finds nothing left to add.
        Player.Star.realValue += 2;
        foreach (string expected in (string[])["187", "188", "188"])
        {
            EventCenter.Invoke(EventNames.GotStar);
            Assert.Equal(expected, TextOf("Star"));
        }
        // Setting Value instead of realValue needs no event; the text follows immediately.
        Player.Star.Value = 190;
        Assert.Equal("190", TextOf("Star"));
    }

    [Fact]
    public void ABrokenShieldLeavesWithTheRealNumber()
    {
        // The shown value stays at 2 until the breaking has been played; the wait below ends when
        // it has dropped to 1.
        Player.Shield.realValue = 1;
        EventCenter.Invoke(EventNames.ShieldAttackBroken);
        Seconds(.3f);
        SavePicture("main-shield-crack");
        Until("the real number is told", static () => Player.Shield.ValueOnShow, 1);
        Assert.Equal("S--xx", Slots());
    }

    [Fact]
    public void TheBackgroundTravelsToTheIslandAndBack()
    {
        var back = GameBackGround.Instance!;
        bool isThere = false;
        CoroutineProxy.Start(back.PlaySwitchWheelToIslandAnimat(() => isThere = true));
        Until("it is there", () => isThere);
        Assert.Equal(-1030, back.Node.LocalPosition.X, 2);
        SavePicture("background-island");
        // Halfway along the road of -1030 and set by hand, just for the picture. The place at the
        // end of the road is restored before the way back begins.
        back.Node.LocalPosition = (-515, 560);
        SavePicture("background-between");
        back.Node.LocalPosition = (-1030, 0);
        Run(back.PlaySwitchIslandToWheelAnimat(null));
        Assert.Equal(0, back.Node.LocalPosition.Length, 2);
        Seconds(1);
        // Whatever the journey had put on the top canvas must be gone again.
        Assert.Empty(Global.Canvas.Top.Node.Children);
    }

    [Fact]
    public void LeavesAndComesBack()
    {
        var left = _main.Node.Find("Left")!;
        // Remembered before the view moves, to prove that it returns to its exact place and not
        // merely into sight.
        var home = left.Position;
        Run(UIMainMgr.Instance.MoveOutView(UIMainMoveAnimatType.Vertical));
        Seconds(1);
        Assert.False(Sees("Money"));
        Run(UIMainMgr.Instance.MoveBackView());
        Seconds(1);
        Assert.True(Sees("Money"));
        Assert.True((left.Position - home).Length < .001f);
    }
}
