/*
 * Shows the wheel without a server and takes pictures of it at rest, while it presents a win, and
 * with cards in their panel. The constructor sets the bet, puts a plain sky into the scene and
 * loads the view. Show then hands a made-up result straight to WheelEventMgr, so no spin has to
 * run. Amounts, sounds and remaining times are checked as text or names beside the pictures.
 */
using Newtonsoft.Json.Linq;
using Snoutkin.Engine;

namespace Snoutkin.Client.Tests;

/// <summary>How the wheel looks, at rest and while it shows what it gave.</summary>
public sealed class WheelPictureTests : WheelStage
{
    public WheelPictureTests()
    {
        // Set before LoadView, so that the view is built with this bet.
        Global.UserData.BetData.CurMultiple = 3;
        var sky = new Node("Sky", Global.Canvas.Scene.Node);
        sky.Stretch();
        sky.Add<Image>().Color = Color.Parse("4FB4F2");
        Run(LoadView());
        Seconds(4);
    }

    /// <summary>
    /// Turns the disc by hand to the middle of a slot, since no spin does it here. Ten slots take
    /// 36 degrees each, so index 3 stands at -36 * 3.5 = -126.
    /// </summary>
    private void Show(string type, int value, int index)
    {
        int bet = Global.UserData.BetData.CurMultiple;
        var slot = new WheelItemData(new JObject { ["id"] = index + 1, ["type"] = type, ["value"] = value }, index);
        Stage.Root.FindDeep("DiscNode")!.Rotation = -36 * (index + 0.5f);
        WheelEventMgr.Instance.OnPlayResult(new PlayResultData(bet, slot, null), null);
    }

    [Fact]
    public void TheWheelStandsReady()
    {
        SavePicture("wheel");
        // An amount is written with a picture for each digit, named after it.
        var amounts = Stage.Root.FindDeep("DiscNode")!.GetAllInChildren<Group>().Where(static slot => slot.Node.Name == "Money")
            .Select(static slot => string.Concat(slot.Node.Children.Select(static part => part.Name).Where(static name => name.Length == 1)));
        // These are the six money slots of WheelStage in their order. Parts with longer names are
        // not digits and were left out.
        Assert.Equal("11K 84K 17K 167K 51K 334K", string.Join(' ', amounts));
    }

    [Theory]
    [InlineData("money", 334000, 9, new[] { .7f, 1.2f, 1.7f, 2.2f })]
    [InlineData("tili", 10, 3, new[] { .5f, 1.6f, 2.6f })]
    [InlineData("shield", 1, 6, new[] { .6f, 1.8f, 2.4f })]
    [InlineData("starMutiple", 3, 6, new[] { .6f, 1.5f, 2.2f, 2.6f })]
    public void ResultsAreShown(string type, int value, int index, float[] moments)
    {
        Global.UserData.Star.Value = 186;
        Show(type, value, index);
        float now = 0;
        foreach (float moment in moments)
        {
            // Reckons .27 seconds for every picture. With moments .7 and 1.2 the pauses are .43
            // and .23, so moments must lie more than .27 apart or the pause turns negative.
            Seconds(moment - now - .27f);
            now = moment;
            SavePicture($"wheel-{type}-{moment:0.0}");
        }
        // Lets the show run to its end, so that the log covers it too.
        Seconds(6);
        CheckLog();
    }

    /// <summary>The next island has a richer wheel.</summary>
    [Fact]
    public void AWinSoundsAsItsRankOnTodaysWheel()
    {
        // 334,000 is the highest of the money slots at first. With all amounts doubled the highest
        // is 668,000, and 334,000 is only the second, the former 167,000.
        Assert.Equal(AudioNames.WheelGoldExcellent, WheelEventMgr.GetRewardMoneyAudioName(334_000));
        JObject wheel = WheelStage.Wheel(38);
        foreach (JToken slot in wheel["info"]!.Where(static slot => (string?)slot["type"] == "money"))
            slot["value"] = (int)slot["value"]! * 2;
        Global.UserData.WheelInfoData = new WheelInfoData(wheel);
        Assert.Equal(AudioNames.WheelGoldGreat, WheelEventMgr.GetRewardMoneyAudioName(334_000));
    }

    [Fact]
    public void CardsLieInTheirPanel()
    {
        // The cards' ends are counted from the server's clock, not from the machine's.
        long now = GameManager.Instance.gameSocket.GetServerTimeSeconds();
        FunctionCardMgr.Instance.functionCardList[0].AddFunctionCard(now + 3600);
        FunctionCardMgr.Instance.functionCardList[3].AddFunctionCard(now + 90000);
        Run(UIManager.Instance.OpenWin(WinID.FunctionCardPanel));
        Seconds(12);
        SavePicture("wheel-cards");
        var times = Stage.Root.GetAllInChildren<FunctionCardItem>().Select(static card => card.Node.Find("Card/Time")!.Get<Text>()!.Content);
        // Twelve seconds after the start, 3600 has become 3588 seconds and 90000 has become 89988.
        // Hours run on past 24 instead of turning into days.
        Assert.Equal(["00:59:48", "24:59:48"], times.Where(static time => time.Length > 0));
    }
}
