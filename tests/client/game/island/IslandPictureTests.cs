using Newtonsoft.Json.Linq;
using Snoutkin.Engine;

namespace Snoutkin.Client.Tests;

public sealed class IslandPictureTests : PictureTest
{
    public IslandPictureTests() => GameAssets.Install(this);

    private static JObject Record(int island, params (int Level, int State)[] parts) => new()
    {
        ["cur_orbelle"] = island,
        ["building"] = new JArray(parts.Select(p => new JObject { ["lv"] = p.Level, ["st"] = p.State })),
    };

    private IslandView Show(int island, Vec2 place, float scale, params (int, int)[] parts)
    {
        var loader = new IslandAssetHelper(island);
        bool isLoaded = false;
        CoroutineProxy.Start(loader.LoadIslandPrefab(_ => isLoaded = true));
        GameAssets.Wait(this, $"island {island} is loaded", () => isLoaded);
        var view = IslandView.CreateIsland(loader, new IslandData(Record(island, parts), true))!;
        (view.Node.LocalPosition, view.Node.Scale) = (place, scale);
        return view;
    }

    private static void ShowSea()
    {
        var sea = new Node("Sea", Stage.Root) { SizeDelta = (640, 1140) };
        sea.Add<Image>().Color = Color.Parse("1596D6");
    }

    [Fact]
    public void TheOwnIslandShowsDamageAndRepairs()
    {
        ShowSea();
        var island = Show(5, Vec2.Zero, 1, (4, 0), (3, 0), (5, 0), (4, 1), (3, 2));
        island.ShowRepairButtons();
        GameAssets.Settle(this, 120);
        SavePicture("island");
    }

    [Fact]
    public void AllIslandsAreThere()
    {
        ShowSea();
        for (int i = 0; i < 10; i++)
            Show(i + 1, (i % 2 * 320 - 160, 430 - i / 2 * 220), .62f, [.. Enumerable.Repeat((i % 5 + 1, 0), 5)]);
        GameAssets.Settle(this, 200);
        SavePicture("islands");
    }
}
