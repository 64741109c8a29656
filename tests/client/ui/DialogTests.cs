using Snoutkin.Engine;

namespace Snoutkin.Client.Tests;

public sealed class DialogTests : InterfaceTest
{
    public DialogTests() => ShowGround();

    [Fact]
    public void AnActionRunsAfterItsDialogHasClosedAndMayOpenTheNext()
    {
        string said = "";
        UICommonDialog.Show("The storm has passed. Your island is safe again.", "Good news", () =>
        {
            said = UIManager.Instance.GetWinInstance(WinID.UICommonDialog)!.IsOpened ? "still open" : "closed";
            UICommonDialog.Show("And the sun is out!", "More news", () => said = "second");
        });
        Until("the dialog stands", () => Sees("Good news"));
        Seconds(.7f);
        SavePicture("common-dialog");
        Tap("Confirm");
        Assert.Equal("closed", said);
        Until("the next one stands", () => Sees("More news"));
        Seconds(.7f);
        Tap("Panel/CloseButton");
        Seconds(.5f);
        Assert.Equal("closed", said);
        Assert.False(Sees("More news"));
    }

    [Fact]
    public void TheMascotAsksWithOneButtonOrTwo()
    {
        string said = "";
        Open(WinID.UICommonDialogSnout, new UICommonDialogSnoutParam("You found a treasure map!", callback: () => said = "yes", cancelText: "never shown"));
        Assert.False(Sees("Cancel"));
        SavePicture("common-dialog-mascot-happy");
        Tap("Content/Confirm");
        Assert.Equal("yes", said);
        Seconds(.5f);

        Open(WinID.UICommonDialogSnout, new UICommonDialogSnoutParam("The cannon is empty. Shall we load it again?", isHappy: false,
            callback: () => said = "yes", confirmText: "Load", cancelCallback: () => said = "no", cancelText: "Later"));
        SavePicture("common-dialog-mascot-cross");
        Tap("Later");
        Assert.Equal("no", said);
    }

    [Fact]
    public void NewsWaitForTheAnswerToAQuestion()
    {
        string said = "";
        Open(WinID.UICommonDialogSnout, new UICommonDialogSnoutParam("Buy it?", callback: () => said = "bought"));
        foreach (string news in (string[])["Your clan has grown!", "And you lead it!"])
            UICommonDialogSnout.Show(new UICommonDialogSnoutParam(news, callback: () => said = news));
        foreach (string answer in (string[])["bought", "Your clan has grown!", "And you lead it!"])
        {
            Seconds(1);
            Tap("Content/Confirm");
            Assert.Equal(answer, said);
        }
    }

    [Fact]
    public void DiamondsAreNamedBeforeTheyAreSpent()
    {
        Open(WinID.UICommonDialogDiamond, new UICommonDialogDiamondParam(5, confirmText: "Buy"));
        Tap("Buy");
        Seconds(.5f);
        Open(WinID.UICommonDialogDiamond, new UICommonDialogDiamondParam(30));
        Assert.Equal("OK", TextOf("Confirm"));
        Assert.Contains("30", TextOf("Message"), StringComparison.Ordinal);
        Seconds(.3f);
        SavePicture("common-dialog-diamond");
    }

    [Theory]
    [InlineData(true, 565, 684)]
    [InlineData(false, 602, 808)]
    public void HelpComesInTwoSizes(bool isSmall, float width, float height)
    {
        string text = string.Join("\n\n", Enumerable.Range(1, 9).Select(i => $"{i}. Spin the wheel to win coins, raids, attacks and shields. Build your island with the coins, and keep some energy for the evening."));
        Open(WinID.UICommonHelpPanel, new UICommonHelpPanelParam(text, isSmall));
        Assert.Equal(new Vec2(width, height), Find("Panel")!.Size);
        var list = Get<ScrollView>("List");
        Assert.Equal(1, list.VerticalNormalizedPosition, 3);
        SavePicture(isSmall ? "help-small" : "help-big");
        Drag("List", (0, 300));
        Assert.True(list.VerticalNormalizedPosition < .9f);
    }

    [Fact]
    public void LeavingTheGameIsAskedWithTheButtonThatQuitsOnTheLeft()
    {
        var window = new Closing();
        Host.Current = window;
        try
        {
            PhysicalBtnBack.OnClick();
            Until("the question stands", () => Sees("Quit"));
            Seconds(.7f);
            SavePicture("quit-game-asked");
            Tap("Stay");
            Seconds(.5f);
            Assert.Equal((0, false), (window.Times, Sees("Quit")));
            PhysicalBtnBack.OnClick();
            Until("it asks again", () => Sees("Quit"));
            Seconds(.7f);
            Tap("Quit");
            Assert.Equal(1, window.Times);
        }
        finally
        {
            Host.Current = new Host();
        }
    }
}
