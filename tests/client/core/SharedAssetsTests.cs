/*
 * Covers what the whole client shares: the batches of GlobalAssets, the key, name and picture of
 * every reward, and the ObjectPool that reuses copies of a template. The pool tests count the
 * children of pool.pool, which holds the copies waiting for use, and the calls of OnRecycle.
 */
using Snoutkin.Engine;
using Snoutkin.Protocol;

namespace Snoutkin.Client.Tests;

public sealed class SharedAssetsTests : PictureTest
{
    /// <summary>These numbers count or mark something, or are out of use.</summary>
    private static readonly PropertyType[] s_neverGiven =
    [
        PropertyType.Init, PropertyType.PetMuppet, PropertyType.PetLagSpike, PropertyType.Refresh, PropertyType.CardCannon, PropertyType.CardGold,
        PropertyType.CardShield, PropertyType.Heart, PropertyType.IkRefrelsh, PropertyType.Wball, PropertyType.Candy, PropertyType.Broken,
        PropertyType.Ticket, PropertyType.MagicTreeBabyRand, PropertyType.GuardCardKey, PropertyType.Contribution, PropertyType.Dungeongun,
        PropertyType.Water, PropertyType.WishBall, PropertyType.MiningBabyRandom, PropertyType.MiningCellNull, PropertyType.MiningCellIce,
        PropertyType.MiningCellCement, PropertyType.MiningCellFinalAward, PropertyType.SnoutkinBank, PropertyType.PieceRandom, PropertyType.Svip,
        PropertyType.WheelScore, PropertyType.ScratchCardPattern,
    ];

    [Fact]
    public void TheBatchesLoadOnceAndCallersWaitForEachOther()
    {
        var assets = new GlobalAssets();
        CoroutineProxy.Start(assets.PreloadOnStartup());
        // Both later calls start while the first batch is still loading, so they have to wait for
        // it.
        var second = CoroutineProxy.Start(assets.PreloadOnStartup());
        var game = CoroutineProxy.Start(assets.LoadGameGlobalAsset());
        Assert.False(second.IsDone || game.IsDone);
        Seconds(1);
        Assert.True(second.IsDone && game.IsDone);
        Assert.Empty(Failures);

        Assert.NotNull(assets.RewardAssets!.Get("money"));
        // An unknown name gives the picture sys_clan_icon_1 instead of null.
        Assert.Same(assets.WheelCommonAtlas!.Get("sys_clan_icon_1"), assets.GetWheelCommonSprite("no such picture"));
        var cache = assets.RewardAssets;
        // Once loaded, the batch is done within Start and keeps the same cache, so pictures
        // already handed out stay valid.
        Assert.True(CoroutineProxy.Start(assets.LoadGameGlobalAsset()).IsDone);
        Assert.Same(cache, assets.RewardAssets);

        assets.CommonLoadingPrefab!.Create(Stage.Root);
        Seconds(1);
        SavePicture("common-loading");
    }

    /// <summary>A new kind of reward needs a key, a name and a picture, or a way to draw it.</summary>
    [Fact]
    public void WhateverCanBeGivenCanBeShown()
    {
        CoroutineProxy.Start(Global.Assets.LoadGameGlobalAsset());
        Seconds(1);
        // A new PropertyType is checked here by itself unless it is entered in s_neverGiven; the
        // key is the message that tells which one fails.
        foreach (string key in Enum.GetValues<PropertyType>().Except(s_neverGiven).Select(PropertyNames.GetPropertyName))
        {
            Assert.True(PropertyNames.IsKnown(key), key);
            Assert.True(RewardKind.Of(key).Icon != null || PropertyUtils.GetPropertySprite(key, 0) != null, key);
            Assert.NotEqual("", PropertyUtils.GetShopProductName(key, 0));
        }
    }

    [Fact]
    public void AMissingTemplateHoldsNobodyUp()
    {
        // Starts with a real node, so that the null at the end proves that the callback was called
        // with nothing.
        Node? found = NewNode();
        CoroutineProxy.Start(new GlobalAssets().LoadAssetToGO("Assets/Common/NoSuchThing", node => found = node));
        Frames(2);
        Assert.Null(found);
    }

    [Fact]
    public void APoolKeepsOnlyItsSize()
    {
        var recycled = new List<Node>();
        var pool = new ObjectPool(AssetPaths.Find<Template>("Assets/Common/CommonLoading")!, 2, autoRecycle: false) { OnRecycle = recycled.Add };
        var copies = new[] { pool.Retrive(), pool.Retrive(), pool.Retrive() };
        // Four returns for a pool of two: the first two copies are kept, the third is destroyed
        // but still reported to OnRecycle, and the repeated return of the first is ignored.
        foreach (var copy in copies.Append(copies[0]))
            pool.Recycle(copy);
        Assert.Equal((3, 2, true), (recycled.Count, pool.pool.Children.Count, copies[2].IsDestroyed));

        // The copy that was returned first is handed out first, and isNew is false because nothing
        // had to be created.
        Assert.Same(copies[0], pool.Retrive(out bool isNew));
        Assert.False(isNew);
        // Only registers the copy. Nothing is returned while it is active; one frame after it is
        // switched off, the fourth report arrives.
        pool.RecycleOnDeactive(copies[0]);
        Frames(3);
        Assert.Equal(3, recycled.Count);
        copies[0].SetActive(false);
        Frames(1);
        Assert.Equal(4, recycled.Count);

        // Without an argument Recycle is meant for pools with autoRecycle; here it only logs a
        // failure.
        pool.Recycle();
        Assert.Contains(Failures, f => f.Contains("not Auto Recycle"));
    }

    [Fact]
    public void APoolFillsUpOneCopyAFrame()
    {
        var pool = new ObjectPool(AssetPaths.Find<Template>("Assets/Common/CommonLoading")!, 3, autoRecycle: true);
        pool.Retrive();
        // Five are requested but the size of three is the limit, and the copy already handed out
        // counts towards it. One copy is made at once, another in a later frame, then the routine
        // stops at 2 waiting + 1 in use.
        pool.poolInstance.StartRoutine(pool.Instantiate(5));
        Assert.Single(pool.pool.Children);
        Frames(5);
        Assert.Equal((2, 3), (pool.pool.Children.Count, pool.instantiatedCount));
        // With autoRecycle the pool fetches back the copy in use by itself, which makes three
        // waiting.
        pool.Recycle();
        Assert.Equal(3, pool.pool.Children.Count);
    }
}
