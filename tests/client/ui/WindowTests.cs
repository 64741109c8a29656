/*
 * Opens and ends windows in many ways and compares the shared state of the game with what it was
 * before. The first tests build bare windows from XML with Make and call them directly; the later
 * ones go through UIManager, which opens real dialogs by their WinID in coroutines. States puts
 * the input switches, the visibility of the main screen, the windows known to the back key and the
 * popup flag into one text, and AtRest is that text with nothing open. Time has to pass after
 * opening or closing, since the animations give things back only at their end.
 */
using System.Text;
using Snoutkin.Content;
using Snoutkin.Engine;

namespace Snoutkin.Client.Tests;

/// <summary>Windows of every kind leave input, main screen and back key as they found them, however they end.</summary>
public sealed class WindowTests : InterfaceTest
{
    private static string States
    {
        get
        {
            var s = GameStateMgr.Instance;
            // The switches come in a fixed order: input, under popup, content, main screen, menu.
            // One string makes a failing comparison show all of them at once.
            return string.Join(" ", new[] { s.InputEnabled, s.UnderPopupEnabled, s.ContentEnabled, s.UIMainVisible, s.UIMenuVisible }.Select(v => v ? "on" : "off"))
                + $", {PhysicalBtnBack.Names.Count()} windows, popup {PopupMgr.Instance.PopupActive}";
        }
    }

    private const string AtRest = "on on on on on, 0 windows, popup False";

    /// <summary>
    /// The window is created but not opened; more is pasted into the opening tag and so must be
    /// valid XML attributes.
    /// </summary>
    private static UISimpleWin Make(string kind, string more = "")
    {
        string xml = $"""
            <UISimpleWin name="{kind}Window" anchor="fill" Popup.type="{kind}" Popup.hideAnchoredPosition="0 -1200" CanvasLayout.layer="Popup" {more}>
              <Use block="CloseButton"/>
            </UISimpleWin>
            """;
        return BuiltContent.ReadTemplate(kind, Encoding.UTF8.GetBytes(xml)).Create<UISimpleWin>(Stage.Root);
    }

    [Theory]
    [InlineData("None")]
    [InlineData("Slider")]
    [InlineData("Fade")]
    [InlineData("Drop")]
    [InlineData("Scale")]
    public void EveryKindOpensClosesAndOpensAgain(string kind)
    {
        Assert.Equal(AtRest, States);
        var win = Make(kind, "Popup.showBlackMask=\"true\"");
        // The second round shows that a closed window can be used again, and tries the button in
        // place of the back key.
        for (int i = 0; i < 2; i++)
        {
            // Stays null until the callback runs; a call with null is stored as "none", so the two
            // cases can be told apart.
            object? message = null;
            win.Open(m => message = m ?? "none");
            Frame();
            Seconds(.8f);
            Assert.Equal("on off off off off, 1 windows, popup True", States);
            // Whatever the kind animates, the window must end in its place, at full size and
            // opaque. One without a Group has no alpha to check and counts as 1.
            Assert.Equal((Vec2.Zero, Vec2.One, 1f), (win.Node.AnchoredPosition, win.Node.Scale, win.Node.Get<Group>()?.Alpha ?? 1));
            if (i == 0)
                PhysicalBtnBack.OnClick();
            else
                Tap("CloseButton");
            Seconds(.8f);
            Assert.Equal((AtRest, "none", false), (States, message, win.Node.IsActive));
            // The window itself is the one child left, so its black mask is gone.
            Assert.Single(Global.Canvas.Popup.Node.Children);
        }
    }

    [Theory]
    [InlineData("Slider", .1f)]
    [InlineData("Fade", .1f)]
    [InlineData("Drop", .3f)]
    [InlineData("Scale", 1f)]
    public void AWindowThatIsDestroyedGivesEverythingBack(string kind, float after)
    {
        var win = Make(kind, "Popup.showBlackMask=\"true\" Popup.isFullScreen=\"true\"");
        win.Open();
        Seconds(after);
        // Destroyed without a close, so nobody but the window's own end can restore the input, the
        // scene's alpha and the mask.
        win.Node.Destroy();
        Seconds(1);
        Assert.Equal((AtRest, 1f, 0), (States, Global.Canvas.Scene.Node.Get<Group>()!.Alpha, Global.Canvas.Popup.Node.Children.Count));
    }

    [Fact]
    public void ClosedWhileItStillComesAndOpenedWhileItStillGoes()
    {
        var win = Make("Fade");
        win.Open();
        Seconds(.1f);
        win.CloseWithoutParam();
        // Input is locked while the window goes.
        Assert.False(GameStateMgr.Instance.InputEnabled);
        Seconds(.1f);
        // The close begun .1 s ago must not finish later and hide the window that has been opened
        // again.
        win.Open();
        Seconds(.5f);
        Assert.Equal(("on off off off off, 1 windows, popup True", true), (States, win.Node.IsActive));
        win.CloseWithoutParam();
        Seconds(.5f);
        Assert.Equal(AtRest, States);
    }

    [Fact]
    public void TheBackKeyLeavesABlockingWindowAndPassesAnIgnoringOne()
    {
        var below = Make("None");
        below.Open();
        var block = Make("Scale", "backButtonType=\"Block\"");
        block.Open();
        var ignore = Make("Fade", "backButtonType=\"Ignore\"");
        ignore.Open();
        Seconds(.5f);
        // The topmost window ignores the key and the one below it swallows it, so all three stay
        // open.
        PhysicalBtnBack.OnClick();
        Assert.Equal((true, true, true), (below.IsOpened, block.IsOpened, ignore.IsOpened));
        block.CloseWithoutParam();
        Seconds(.1f);
        // With the blocking window gone, the key passes the ignoring one and closes the lowest.
        PhysicalBtnBack.OnClick();
        Assert.Equal((false, true), (below.IsOpened, ignore.IsOpened));
    }

    [Fact]
    public void ACloseCallbackMayOpenTheSameWindowAgain()
    {
        var win = Make("Scale");
        var messages = new List<object?>();
        // The callback runs at the end of the first opening and opens the window again with
        // another callback, which must not be lost or called with the first message.
        win.Open(first =>
        {
            messages.Add(first);
            win.Open(messages.Add);
        });
        win.Close(1);
        Seconds(.5f);
        Assert.Equal((true, "on off off off off, 1 windows, popup True"), (win.IsOpened, States));
        win.Close(2);
        // The window is already closing, so 3 is dropped and the messages are 1 and 2.
        win.Close(3);
        Seconds(.5f);
        Assert.Equal([1, 2], messages);
        Assert.Equal(AtRest, States);
    }

    [Fact]
    public void WhoeverOpenedAWindowHearsOfItsEndWhoeverClosesIt()
    {
        // Six ways to end the same dialog; each must call the opener exactly once and leave
        // nothing behind.
        foreach (var close in (Action[])[PhysicalBtnBack.OnClick, () => Tap("Confirm"), static () => UIManager.Instance.CloseWin(WinID.UICommonDialog),
            static () => UIManager.Instance.CloseAllWinNotBottom(), static () => UIManager.Instance.CloseFrom(static _ => true), AskAgain])
        {
            int heard = 0;
            Open(WinID.UICommonDialog, new UICommonDialogParam("text", "title"), _ => heard++);
            close();
            Seconds(.7f);
            Assert.Equal((1, AtRest), (heard, States));
        }

        // Opens the dialog a second time without a callback and closes it with the back key; the
        // first opener must still hear of it.
        void AskAgain()
        {
            Open(WinID.UICommonDialog, new UICommonDialogParam("text", "title"));
            PhysicalBtnBack.OnClick();
        }
    }

    [Fact]
    public void TwoOpensMakeOneWindowAndALogoutInTheMiddleHoldsNobodyUp()
    {
        var manager = UIManager.Instance;
        var param = new UICommonDialogParam("text", "title");
        CoroutineProxy.Start(manager.OpenWin(WinID.UICommonDialog, null, param));
        // The window counts as opened as soon as its routine has started. Stopping all routines
        // cuts that short, and the manager must then forget it, or later opens would wait for
        // nothing.
        Assert.True(manager.IsWinOpened(WinID.UICommonDialog));
        CoroutineProxy.StopAll();
        Assert.False(manager.IsWinOpened(WinID.UICommonDialog));
        Seconds(.5f);

        var opens = new[] { CoroutineProxy.Start(manager.OpenWin(WinID.UICommonDialog, null, param)), CoroutineProxy.Start(manager.OpenWin(WinID.UICommonDialog, null, param)) };
        Until("both are open", () => opens.All(o => o.IsDone));
        // Both routines end, but they share one dialog.
        Assert.Single(Global.Canvas.Popup.Node.Children, n => n.Get<UICommonDialog>() != null);
        Assert.Equal((WinID.UICommonDialog, WinID.UICommonDialog), (manager.GetTopWinID(), manager.CurrentWinId));
        manager.CloseWin(WinID.UICommonDialog);
        Seconds(.5f);
        Assert.Equal((AtRest, WinID.None, false), (States, manager.GetTopWinID(), manager.IsWinOpened(WinID.UICommonDialog)));
    }

    [Fact]
    public void ALogoutTakesAllWindowsWithItAndLeavesACleanSession()
    {
        Open(WinID.UICommonDialogSnout);
        TopTip.Show("before");
        BottomTip.Show("before");
        CoroutineProxy.Start(LoadingFullScreen.Show());
        // Not waited for, so the logout comes while this window is still opening, on top of a
        // window, two toasts and a loading screen.
        UIManager.Open(WinID.UICommonDialog);
        Frame();
        // Kept to recognise the new session by its new GameStateMgr.
        var before = GameStateMgr.Instance;
        EventCenter.Invoke(EventNames.Logout);
        Until("there is a new session", () => GameStateMgr.Instance != before && GameStateMgr.Instance.IsAlive());
        Seconds(3);
        StartSession();
        foreach (var layer in (Canvas[])[Global.Canvas.Popup, Global.Canvas.Info, Global.Canvas.Top])
            Assert.Empty(layer.Node.Children);
        Open(WinID.UICommonDialog, new UICommonDialogParam("text", "title"));
        // Just the switches are compared. This dialog leaves main screen and menu visible, unlike
        // the windows from Make.
        Assert.Equal("on off off on on", States.Split(',')[0]);
        Tap("Confirm");
        Seconds(.5f);
        Assert.Equal("on on on on on", States.Split(',')[0]);
        // The toast shown before the logout must not block those of the new session.
        TopTip.Show("after");
        Until("toasts come again", () => Sees("after"));
    }

    [Fact]
    public void ACommonWindowStandsSeveralTimesAndAMissingOneHoldsNobodyUp()
    {
        var manager = UIManager.Instance;
        var opens = Enumerable.Range(1, 2).Select(i => CoroutineProxy.Start(manager.OpenCommonWin(WinID.UICommonDialog, null, new UICommonDialogParam("text", $"title {i}")))).ToList();
        Until("both are open", () => opens.All(o => o.IsDone));
        Seconds(.6f);
        Assert.Equal((2, true), (manager.GetWinAllInstance(WinID.UICommonDialog).Count, manager.IsWinOpened(WinID.UICommonDialog)));
        // One call with the id closes both instances.
        manager.CloseWin(WinID.UICommonDialog);
        Seconds(.6f);
        Assert.Equal((AtRest, false), (States, manager.IsWinOpened(WinID.UICommonDialog)));

        // No window belongs to None; a routine that went on waiting for one would hold up its
        // caller for good.
        foreach (var open in (Routine[])[CoroutineProxy.Start(manager.OpenWin(WinID.None)), CoroutineProxy.Start(manager.OpenCommonWin(WinID.None))])
            Until("it gives up", () => open.IsDone);
        Seconds(.2f);
        Assert.Equal(AtRest, States);
    }

    [Fact]
    public void ClosedWindowsAreKeptForAWhile()
    {
        WinID[] all = [WinID.UICommonDialog, WinID.UICommonDialogSnout, WinID.UICommonDialogDiamond, WinID.UICommonHelpPanel];
        foreach (var id in all)
            Open(id);
        Assert.Equal(4, PhysicalBtnBack.Names.Count());
        // The window named here is spared; the other three close.
        UIManager.Instance.CloseAllWinNotBottom(WinID.UICommonHelpPanel);
        Assert.Equal(WinID.UICommonHelpPanel, UIManager.Instance.GetTopWinID());
        Seconds(3);
        // Of the three closed windows two still exist after 3 s, closed but not destroyed.
        Assert.Equal(2, all.Count(id => UIManager.Instance.GetWinInstance(id) is { IsOpened: false }));
        var kept = UIManager.Instance.GetWinInstance(WinID.UICommonDialogDiamond);
        // Opening must not hand back the object that was found a moment ago.
        Assert.NotSame(kept, Open(WinID.UICommonDialogDiamond));
        UIManager.Instance.CloseAllWinNotBottom();
        // By now none is left, neither the kept ones nor those closed last.
        Seconds(24);
        Assert.All(all, id => Assert.Null(UIManager.Instance.GetWinInstance(id)));
    }
}
