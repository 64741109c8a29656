/*
 * Checks two kinds of reports: lines of fields joined by "|" and packed as base64, and the tokens
 * that GameTrackerMgr sends to the attribution service for steps in the game. LineOf unpacks the
 * first, and Listener collects the second by way of the static Attribution.Service, which is put
 * back afterwards.
 */
using System.Text;

namespace Snoutkin.Client.Tests;

/// <summary>What the game tells the data centre and the attribution service.</summary>
public sealed class ReportTests : ClientTest
{
    private static string[] LineOf(ReportDataBase data) => Encoding.UTF8.GetString(Convert.FromBase64String(data.GetReportString())).Split('|');

    [Fact]
    public void LinesSayWhoReportsAndThenWhat()
    {
        Global.UserData = new UserData { Uid = 77 };
        string[] line = LineOf(new ReportData_UserAction(ReportModule1.Store, ReportModule2.Pass, ReportModule3.None, ReportActionType.Click));
        // 13 fields of the common head and 12 of the action. The head ends with the player's
        // number at index 12, so the action begins at 13.
        Assert.Equal(13 + 12, line.Length);
        Assert.Equal(["t_user_action", "20260314"], line[..2]);
        Assert.Equal("77", line[12]);
        // Fields without a value stay as empty places, since a reader finds each by its position.
        Assert.Equal("4|13|0|1|||1|||||", string.Join('|', line[13..]));
    }

    [Theory]
    [InlineData(PayChannelType.Maxis, "11", "MYR")]
    [InlineData(PayChannelType.GOPAY, "22", "IDR")]
    [InlineData(PayChannelType.Weixin, "", "CNY")]
    [InlineData(PayChannelType.Molpay, "", "THB")]
    [InlineData(PayChannelType.Googlepay, "3001", "USD")]
    public void PurchasesNameTheirWayToPay(PayChannelType channel, string code, string currency)
    {
        var data = new ReportData_UserAction("4", "0", "0", ReportActionType.Buy);
        // The price is a text and goes through as it is, decimal comma included.
        data.SetPurchaseInfo("1,99", (int)channel);
        Assert.EndsWith($"|1,99|{code}|{currency}", data.FormatContent());
    }

    [Fact]
    public void FirstStepsCountOnNewDevicesAlone()
    {
        var service = new Listener();
        Attribution.Service = service;
        GameConfig.AttributionEvents = new() { ["1_Launch"] = "aaaaaa", ["PassIsland_1"] = "bbbbbb", ["AchievedLevel"] = "cccccc", ["D7Retention"] = "dddddd" };
        try
        {
            Play(uid: "0");
            Assert.Equal(["aaaaaa", "bbbbbb", "cccccc"], service.Tokens);
            service.Tokens.Clear();
            // On the first run the launch, the first island and the level count. 6.1 days later
            // the seventh day since then is running, so the retention token comes, while the
            // launch is not told again.
            Clock.Advance(TimeSpan.FromDays(6.1));
            Play(uid: "5");
            Assert.Equal(["bbbbbb", "cccccc", "dddddd"], service.Tokens);
        }
        finally
        {
            Attribution.Service = new Attribution();
            GameConfig.AttributionEvents = [];
        }
    }

    private static void Play(string uid)
    {
        DevicePrefs.SetString(PrefsKeys.UID, uid);
        var node = NewNode();
        var tracker = node.Add<GameTrackerMgr>();
        tracker.TrackNewUserConversion("1_Launch");
        tracker.TrackIslandUpgrade(2);
        // Gives no token of its own for an island, as the table has an entry for PassIsland_1
        // only.
        tracker.TrackIslandUpgrade(6);
        EventCenter.Invoke(EventNames.StarChanged);
        if (uid == "0")
            tracker.TrackUserRegistration();
        tracker.TrackUserLogin();
        node.DestroyNow();
    }

    private sealed class Listener : Attribution
    {
        public List<string> Tokens { get; } = [];
        public override void Track(AttributionEvent attributionEvent) => Tokens.Add(attributionEvent.Token);
    }
}
