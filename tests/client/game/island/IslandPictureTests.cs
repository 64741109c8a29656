/*
 * Draws islands directly on the stage, without a server, and checks damage, building, hits and the
 * presence of pictures. The constructor loads the shared assets and paints the sea, then each test
 * places its islands with `Show`. The later steps act on the `IslandData` held by the view, so a
 * test that wants to change it keeps a reference or hands in its own.
 */
using Snoutkin.Engine;

namespace Snoutkin.Client.Tests;

public sealed class IslandPictureTests : PictureTest
{
    public IslandPictureTests()
    {
        IslandArt.Download();
        var isLoaded = CoroutineProxy.Start(Global.Assets.LoadGameGlobalAsset());
        Until("the shared pictures are there", () => isLoaded.IsDone);
        NewNode("Managers").Add<UIMainMgr>();
        var sea = NewNode("Sea");
        sea.SizeDelta = (640, 1140);
        sea.Add<Image>().Color = Color.Parse("1596D6");
    }

    /// <summary>
    /// Loads the island's prefab to the end before creating the view, which needs the loaded
    /// assets. The parts are given as level and state, in the order of `IslandArt.Record`.
    /// </summary>
    private IslandView Show(int island, Vec2 place, float scale, params (int, int)[] parts)
    {
        var loader = new IslandAssetHelper(island);
        var load = CoroutineProxy.Start(loader.LoadIslandPrefab(null));
        Until($"island {island} is loaded", () => load.IsDone);
        var view = IslandView.CreateIsland(loader, new IslandData(IslandArt.Record(island, parts), true))!;
        (view.Node.LocalPosition, view.Node.Scale) = (place, scale);
        return view;
    }

    [Fact]
    public void ShowsDamageRubbleAndRepairButtons()
    {
        var island = Show(5, Vec2.Zero, 1, (4, 0), (3, 0), (5, 0), (4, 1), (3, 2));
        island.ShowRepairButtons();
        Seconds(3);
        // Building and totem have the states 1 and 2, and both get a button; the scenery is whole
        // and gets none.
        Assert.Equal((true, true, false), (Sees("BtnBuilding"), Sees("BtnTotem"), Sees("BtnScenery")));
        SavePicture("island");
    }

    [Fact]
    public void ABuildingSiteEndsWithTheNewLevelAndAStar()
    {
        var island = Show(5, Vec2.Zero, 1, (4, 0), (3, 0), (5, 0), (4, 1), (0, 0));
        var data = new IslandData(IslandArt.Record(5, (4, 0), (3, 0), (5, 0), (4, 1), (0, 0)), true);
        // Replaces the data made by `Show`, so that the build and the refresh below work on the
        // same object.
        island.SetIslandData(data);
        Seconds(1);
        island.StartBuild(data.PartDataList[4], false);
        Seconds(1.4f);
        SavePicture("island-building");
        // Raises the fifth part from level 0 to 1, as an answer from the server would, before the
        // view is told to finish.
        data.RefreshWithJsonData(IslandArt.Record(5, (4, 0), (3, 0), (5, 0), (4, 1), (1, 0)));
        island.FinishBuild(data.PartDataList[4], true, false, true);
        Seconds(.9f);
        SavePicture("island-built");
        Seconds(3);
        // Star and tool belong to the animation and must be gone when it is over.
        Assert.Equal((false, false), (Sees("Star"), Sees("Tool")));
    }

    [Fact]
    public void AShellBreaksWhatStandsAndAShieldStopsIt()
    {
        var island = Show(5, Vec2.Zero, 1, (4, 0), (3, 0), (5, 0), (4, 0), (1, 1));
        Seconds(1);
        island.BombIslandPart(IslandPartType.Building);
        Seconds(.22f);
        SavePicture("island-hit");
        Seconds(2);
        island.BombIslandPart(IslandPartType.Totem);
        Seconds(2);
        SavePicture("island-after-hits");
        // The whole building breaks and keeps level 4. The totem was broken at level 1 already, so
        // the hit takes that level and leaves an empty, unbroken place.
        Assert.Equal("Building True 4, Totem False 0", string.Join(", ", new[] { 4, 5 }.Select(type => Shown(island, type))));
    }

    private static string Shown(IslandView island, int type)
    {
        var part = island.Data!.GetIslandPartData(type);
        return $"{part.Type} {part.IsBroken} {part.Lv}";
    }

    [Theory]
    [InlineData(1, false)]
    [InlineData(11, false)]
    [InlineData(21, false)]
    [InlineData(11, true)]
    public void AllIslandsAreThere(int first, bool areFinished)
    {
        // Two columns and five rows. Unfinished islands get levels from 1 to 5 in turn, shifted by
        // `first`: island 1 starts at level 1, island 11 at 5, island 21 at 4. Finished ones have
        // level 5, with every third island broken.
        for (int i = 0; i < 10; i++)
            Show(first + i, (i % 2 * 320 - 160, 430 - i / 2 * 220), .62f,
                [.. Enumerable.Repeat(areFinished ? (5, i % 3 == 2 ? 1 : 0) : ((i + first / 10 * 4) % 5 + 1, 0), 5)]);
        Seconds(3);
        SavePicture("islands-" + (areFinished ? "finished" : first));
        // Ten islands with five parts each; a part whose sprite failed to load is not counted.
        Assert.Equal(50, Stage.Root.GetAllInChildren<IslandPartView>().Count(static part => part.GetImage() is { IsActiveAndEnabled: true, Sprite: not null }));
    }
}
