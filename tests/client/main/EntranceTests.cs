/*
 * Tests the icons at the corners of the main screen, without a server. The constructor builds
 * background, main view and entrance window in that order; Show then feeds entries into
 * ActivityCenterMgr and has the window redraw itself. Icons reads the result back as node names in
 * child order, which is what the order checks rely on. Score gains are sent as events and followed
 * until their callbacks have run.
 */
using Newtonsoft.Json.Linq;
using Snoutkin.Engine;
using Snoutkin.Protocol;

namespace Snoutkin.Client.Tests;

public sealed class EntranceTests : MainSceneTest
{
    private static ActivityCenterMgr Center => ActivityCenterMgr.Instance;

    public EntranceTests()
    {
        Run(GameBackGround.LoadAssetAndCreate());
        Run(UIMainMgr.Instance.LoadAssetAndCreate());
        Run(UIManager.Instance.OpenWin(WinID.UIMainEntrance));
        Seconds(1);
    }

    /// <summary>
    /// Zero seconds leaves the countdown out of the entry altogether, which makes an activity
    /// without an end. Data comes first, then sorting, then the refresh event, because the window
    /// draws what the manager holds at that moment.
    /// </summary>
    private void Show(ActivityPosition position, params (string Id, int Seconds, int Weight)[] entries)
    {
        Center.InitPositionData(position, entries.Select(static e =>
            e.Seconds > 0 ? JObject.FromObject(new { id = e.Id, countdown = e.Seconds, weight = e.Weight }) : JObject.FromObject(new { id = e.Id, weight = e.Weight })));
        Center.SortActivityIcon();
        EventCenter.Invoke(EventNames.RefreshMainEntranceUI);
        Seconds(1);
    }

    private string[] Icons(string corner) => [.. Get(corner).Children.Select(static icon => icon.Name)];

    [Fact]
    public void IconsStandByWeightAndStayWhereTheyAre()
    {
        Show(ActivityPosition.TopLeft, ("starComp", 7200, 90), ("mining", 3600, 80), ("puzzle", 0, 70), ("family", 0, 60), ("guard", 0, 50));
        Show(ActivityPosition.TopRight, ("activity", 0, 0), ("magicTree", 90000, 20), ("webshop", 0, 10), ("svip", 0, 5));
        Show(ActivityPosition.BottomLeft, ("passMedal", 180000, 0));
        Show(ActivityPosition.BottomRight, ("scratchCard", 0, 0));
        Center.GetActivityData("starComp")!.SetNoticeStatus(true);
        SavePicture("main-entrances");
        // The clan's door and the album always go first.
        Assert.Equal(["family", "guard", "starComp", "mining", "puzzle"], Icons("LeftUp"));
        Assert.Equal("activity", Icons("RightUp")[0]);

        // Index 3 is "mining" at this point. After "dungeon" with 85 has gone in between 90 and 80
        // it stands at index 4, and must be the same node, moved and not rebuilt.
        var old = Get("LeftUp").Children[3];
        // An id that the client doesn't know gets none of the first five places, though its weight
        // of 99 is the highest.
        Show(ActivityPosition.TopLeft, ("dungeon", 600, 85), ("nobodyKnowsThis", 600, 99));
        Assert.Equal(["family", "guard", "starComp", "dungeon", "mining"], Icons("LeftUp")[..5]);
        Assert.Same(old, Get("LeftUp").Children[4]);
    }

    [Fact]
    public void AnActivityLeavesWhenItsTimeIsOver()
    {
        Show(ActivityPosition.TopRight, ("magicTree", 3, 0), ("puzzle", 0, 0));
        Assert.Equal("00:00:03", TextOf("magicTree/Time"));
        Seconds(5);
        Assert.Equal(["puzzle"], Icons("RightUp"));
    }

    [Fact]
    public void GainsRiseOneAfterAnotherAndAllReport()
    {
        Show(ActivityPosition.TopRight, ("passMedal", 0, 0));
        int arrived = 0;
        for (int i = 1; i <= 3; i++)
            EventCenter.Invoke(EventNames.AddScoreEvent, new AddScoreParams("passMedal", PropertyNames.PassMedal, i * 10, () => arrived++));
        // No "mining" icon was shown in this test, so its callback must stay silent. Had it run,
        // the count would be 103 instead of 3.
        EventCenter.Invoke(EventNames.AddScoreEvent, new AddScoreParams("mining", PropertyNames.PassMedal, 1, () => arrived += 100));
        EventCenter.Invoke(EventNames.ShowProgressEvent, new ShowProgressParams("passMedal", .8f));
        // Early enough to catch the gains in the picture while they are still rising.
        Seconds(.45f);
        SavePicture("main-entrance-gain");
        Seconds(2);
        Assert.Equal(3, arrived);
        Assert.DoesNotContain(Get("passMedal").Children, static child => child.Name == "AddScore" && child.Get<Group>() != null);
    }
}
