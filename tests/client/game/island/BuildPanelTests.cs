/*
 * Builds a client without a server whose player owns a half-built island, opens the build panel on
 * it and checks the shown prices and buttons. The constructor goes in dependency order: managers
 * and assets, then `Global.UserData`, then the window that reads both. The test only looks at the
 * result, and `Dispose` replaces the shared user data.
 */
using Newtonsoft.Json.Linq;
using Snoutkin.Engine;

namespace Snoutkin.Client.Tests;

public sealed class BuildPanelTests : PictureTest
{
    /// <summary>
    /// A step costs part × level × 34,600, so nearly every row has a price of its own: part 2,
    /// level 4 gives 276,800.
    /// </summary>
    private static readonly JObject Prices = new()
    {
        ["price"] = new JArray(Enumerable.Range(1, 5).Select(part => new JArray(Enumerable.Range(1, 5).Select(level => part * level * 34_600)))),
        ["repairRate"] = .5,
    };

    private readonly IslandPartData[] _parts;

    public BuildPanelTests()
    {
        IslandArt.Download();
        var managers = NewNode("GameManager").Add<GameManager>();
        managers.InitMgr();
        AssetPaths.Find<Template>("Assets/Common/Root")!.Create(Stage.Root).Name = "Root";
        Wait(Global.Assets.PreloadOnStartup());
        Wait(Global.Assets.LoadGameGlobalAsset());
        var record = IslandArt.Record(5, (4, 0), (3, 0), (5, 0), (4, 1), (0, 0));
        // Puts a mini shield on the third part, which the test expects to see as `Animal/Shield`.
        record["building"]![2]!["mi"] = 1;
        Global.UserData = new UserData { IslandData = new IslandData(record, Prices, true), MaxIsland = 10 };
        Global.UserData.Money.Value = 400_000;
        Global.UserData.MiniShield.Value = 4;
        IslandMgr.Instance.IslandAssetHelper = new IslandAssetHelper(5);
        _parts = [.. Global.UserData.IslandData.PartDataList];
        Wait(UIManager.Instance.OpenWin(WinID.UIIslandBuildPanel));
        Seconds(2);
    }

    /// <summary>
    /// Starts the coroutine and keeps the engine running until it is done, so the next setup step
    /// finds its results.
    /// </summary>
    private void Wait(System.Collections.IEnumerator steps)
    {
        var routine = CoroutineProxy.Start(steps);
        Until("the steps end", () => routine.IsDone);
    }

    public override void Dispose()
    {
        Global.UserData = new UserData();
        base.Dispose();
    }

    [Fact]
    public void ShowsWhatStandsWhatComesNextAndWhatItCosts()
    {
        SavePicture("build-panel");
        // Row by row: done levels, the price of the next step, and whether it can be tapped.
        Assert.Equal(("173K", "", true), (PriceOf("105"), PriceOf("104"), Sees("105/Button")));
        // Item names are part and level: 204 is the next step of a part at level 3, so 205 shows
        // its price but has no button yet.
        Assert.Equal(("276.8K", "346K", true, false), (PriceOf("204"), PriceOf("205"), Sees("204/Button"), Sees("205/Button")));
        Assert.Equal((false, true, false), (Sees("305/Button"), Sees("Animal/Shield"), Sees("Animal/Protect")));
        // A broken part is mended at half the price of the level after the one it has.
        Assert.Equal(("346K", true), (PriceOf("404"), Sees("404/Repair")));
        // 5 × 1 × 34,600 = 173,000; an empty place is built, not mended.
        Assert.Equal(("173K", true, false), (PriceOf("501"), Sees("501/Button"), Sees("501/Repair")));
        Assert.Equal(4, _parts[3].Lv);
    }

    private string PriceOf(string item) => Sees(item + "/Price") ? TextOf(item + "/Price") : "";
}
