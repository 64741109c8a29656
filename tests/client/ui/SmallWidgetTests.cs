/*
 * Drives small widgets from two templates with taps and passing time: a drop-down list, a number
 * picker, a countdown, a closing panel and a rocking mascot. Each test shows its own copy of a
 * template, moves time on with Frame or Seconds, and compares what is on screen with what the
 * callbacks have reported. Several tests switch a node off, because hiding must clean up without
 * reporting anything twice.
 */
using Snoutkin.Engine;

namespace Snoutkin.Client.Tests;

public sealed class SmallWidgetTests : InterfaceTest
{
    [Fact]
    public void AChoiceClosesItsListAndSoDoesATapBeside()
    {
        var scene = ShowTemplate("Small");
        var chosen = new List<int>();
        EventCenter.AddListener(EventNames.DropDownListItemSelectedEvent, data => chosen.Add(((DropDownListData)data!).index));
        // 93784 s are 1 day, 2 hours, 3 minutes and 4 seconds, so the picture shows a countdown of
        // more than a day.
        scene.GetInChildren<CountdownTimeText>()!.StartCountdown(NewDays.LocalTimeStamp + 93784);
        scene.GetInChildren<ScrollTitle>()!.SetText("Great prizes are waiting on the island of the whales");
        Seconds(2);
        Tap("DropDown/Button");
        Seconds(.3f);
        SavePicture("small-widgets");

        Tap(Language.GetText("Settings.QuitGame.Stay"));
        Assert.Equal((Language.GetText("Settings.QuitGame.Stay"), false, false), (TextOf("DropDown"), Sees("DropDown/List"), Sees("MaskLayer")));
        Tap("DropDown/Text");
        Assert.True(Sees("DropDown/List"));
        Tap((320, 1100));
        Assert.False(Sees("DropDown/List"));
        // The tap on Stay reports index 2; the tap beside the list closes it and reports nothing.
        Assert.Equal([2], chosen);

        Tap("DropDown/Button");
        // The list is open when its owner is hidden, so the mask must go with it or it would go on
        // catching taps.
        scene.FindDeep("DropDown")!.SetActive(false);
        Frame();
        Assert.NotEqual("MaskLayer", HitTest.At((20, 20))?.Name);
        Assert.Empty(Failures);
    }

    [Fact]
    public void AnAmountStaysBetweenOneAndItsMost()
    {
        var picker = ShowTemplate("Small").GetInChildren<UIEditorNumView>()!;
        var heard = new List<int>();
        picker.SetChangeCallback(heard.Add);
        picker.MaxNum = 3;
        // The amount starts at 1 and stops at 3: two taps are heard as 2 and 3, the other two meet
        // a disabled button.
        for (int i = 0; i < 4; i++)
        {
            Tap("NumberPicker/Plus");
            Seconds(.2f);
        }
        Assert.Equal(("3", false), (TextOf("NumberPicker/Number"), Get<Button>("NumberPicker/Plus").Enabled));
        Tap("NumberPicker/Minus");
        Seconds(.2f);
        Assert.True(Get<Button>("NumberPicker/Plus").Enabled);
        Assert.Equal([2, 3, 2], heard);
        picker.Node.SetActive(false);
        Seconds(.2f);
        // Hiding sets the amount back to 1 without a fourth call.
        Assert.Equal((1, 3), (picker.BuyNum, heard.Count));
    }

    [Fact]
    public void TimeRunsOutOnce()
    {
        var time = ShowTemplate("Small").GetInChildren<CountdownTimeText>()!;
        int ended = 0;
        time.StartCountdown(NewDays.LocalTimeStamp + 3, () => ended++);
        Assert.Equal("00:00:03", time.Get<Text>()!.Content);
        time.Node.SetActive(false);
        time.Node.SetActive(true);
        Seconds(1.1f);
        Assert.Equal("00:00:02", time.Get<Text>()!.Content);
        Seconds(2.1f);
        // 3.2 s have passed, so the end was already reported; showing the text again must not
        // report it a second time.
        time.Node.SetActive(false);
        time.Node.SetActive(true);
        Seconds(2);
        Assert.Equal(1, ended);
    }

    [Fact]
    public void ADropDownPanelTellsWhenItIsGone()
    {
        var panel = ShowTemplate("Dropped").GetInChildren<CommonDropDownPanel>()!;
        bool isClosed = false;
        panel.onCloseCallback = () => isClosed = true;
        panel.tabGroup.SelectedIndex = 0;
        panel.Show();
        Assert.False(GameStateMgr.Instance.InputEnabled);
        Seconds(1);
        SavePicture("drop-down-panel");
        Tap("Panel/CloseButton");
        // Neither may be true yet: the callback and the input come only when the panel has gone.
        Assert.False(isClosed || GameStateMgr.Instance.InputEnabled);
        Seconds(.6f);
        Assert.True(isClosed && GameStateMgr.Instance.InputEnabled);
        Assert.Empty(Failures);
    }

    [Fact]
    public void TheMascotRocksOnceHoweverOftenItIsShown()
    {
        var hint = ShowTemplate("Small").GetInChildren<CommonNoDataHint>()!;
        int tweens = Tween.Count;
        for (int i = 0; i < 5; i++)
        {
            Seconds(.3f);
            hint.Node.SetActive(false);
            hint.Node.SetActive(true);
        }
        Frame();
        Assert.Equal(tweens, Tween.Count);
        Seconds(.8f);
        Assert.Equal(-6, hint.Node.Find("Snoutkin")!.Rotation, .5f);
    }
}
