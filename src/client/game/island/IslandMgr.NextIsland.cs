using System.Collections;

namespace Snoutkin.Client;

// From a finished island to the next one.
public sealed partial class IslandMgr
{
    private Routine? _celebration;

    /// <summary>A finished island opens the way to the next one; after the last there are fireworks.</summary>
    public void CheckIsComplete()
    {
        if (GetCurrentIsland() is not { } island || !island.IsComplete() || IsAcrossIsland)
            return;
        if (Global.UserData.IslandData.IslandId < Global.UserData.MaxIsland)
        {
            IsAcrossIsland = true;
            AdBalloonView.HideView();
            CoroutineProxy.Start(PreloadNewIslandAsset(null));
            UIManager.Open(WinID.OpenNextIslandPanel);
            return;
        }
        TellAllBuilt();
        CoroutineProxy.Start(island.ShowFirework());
        // The last island is complete again after every repair, and at every visit.
        if (UserPrefs.HasKey(PrefsKeys.HasAllIslands))
            return;
        UserPrefs.SetInt(PrefsKeys.HasAllIslands, 1);
        StartRoutine(CelebrateAllIslands());
    }

    /// <summary>Coins are wanted on the voyage from then on: a tap on these words leads there.</summary>
    private static void TellAllBuilt() => TopTip.Show(Language.GetText("OpenNextIsland.NewIsland.Coming.Soon"), 2,
        static () => CoroutineProxy.Start(JumpInfoHelper.Jump(JumpType.SnoutAdventure, JumpFormType.None, null)));

    /// <summary>After the last island there are only repairs and mini shields in it.</summary>
    public static void OpenBuildPanel()
    {
        UIManager.Open(WinID.UIIslandBuildPanel);
        if (Global.UserData.IslandData is { IsComplete: true } island && island.IslandId >= Global.UserData.MaxIsland)
            TellAllBuilt();
    }

    /// <summary>Meanwhile nothing else wants to be tapped.</summary>
    private IEnumerator CelebrateAllIslands()
    {
        AdBalloonView.HideView();
        GetBuildButton()?.PlayHideAnimat();
        _celebration = Jubilee.Show(StringUtils.FormatLanguage("OpenNextIsland.All", Global.UserData.MaxIsland), lower: 64);
        yield return _celebration;
        var scene = GameSceneController.Instance;
        if (scene.CurrentSceneType != GameSceneType.Island || !scene.IsInTransitioning())
            yield break;
        GetBuildButton()?.PlayAppearAnimat();
        AdBalloonView.ShowView();
    }

    /// <summary>The present for the last island can be faster than a late answer, and would cover what it is for.</summary>
    public static void AfterCelebration(Action next)
    {
        if (Instance is { IsCelebrating: true } island)
            island.StartRoutine(Later());
        else
            next();

        IEnumerator Later()
        {
            yield return Wait.While(() => island.IsCelebrating);
            next();
        }
    }

    private bool IsCelebrating => buildRequestCount > 0 || _celebration is { IsDone: false };

    /// <summary>A part was damaged before the next island could open: it is mended first.</summary>
    public void StayOnIsland()
    {
        (IsAcrossIsland, IsInOpendNextIslnad) = (false, false);
        _islandAssetHelp = new IslandAssetHelper(Global.UserData.IslandData.IslandId);
        CoroutineProxy.Start(LoadAllPartAsset());
        StopOrbelleCompleteBuildingAnimat();
        if (Island is { } island)
            Tween.Together(island.ScaleTo(1, .3f), island.LocalMoveTo(Vec2.Zero, .3f));
        GetBuildButton()?.PlayAppearAnimat();
        AdBalloonView.ShowView();
        GetCurrentIsland()?.ShowRepairButtons();
    }

    public int GetNextIslandId() => Math.Min(Global.UserData.IslandData.IslandId + 1, Global.UserData.MaxIsland);

    /// <summary>From here on the manager's loader is that of the next island; the present view keeps its own.</summary>
    public IEnumerator PreloadNewIslandAsset(Action<Template?>? callback)
    {
        _islandAssetHelp = new IslandAssetHelper(GetNextIslandId());
        yield return _islandAssetHelp.LoadIslandPrefab(callback);
    }

    public IEnumerator NewIslandAppear()
    {
        yield return GrowIn();
        yield return OpenNewIslandMgr.Instance.ShowWelcomeTextAnimator();
        yield return GameSceneController.Instance.SwitchIslandToWheel();
        yield return OpenNewIslandMgr.Instance.GetIslandRewardHandler();
        CoroutineProxy.Start(LoadAllPartAsset());
        OnOpenIslandComplete();
    }

    /// <summary>The novice guide shows the first island.</summary>
    public IEnumerator GuideIslandAppear()
    {
        GetCurrentIsland()?.HideFlag();
        yield return GrowIn();
    }

    private IEnumerator GrowIn()
    {
        if (Island is { } island)
        {
            (island.Scale, island.LocalPosition) = (.1f, Vec2.Zero);
            island.SetActive(false);
            yield return Yielders.GetWaitForSeconds(.3f);
            island.SetActive(true);
            yield return island.ScaleTo(1, 1.4f, Ease.InSine);
        }
        yield return Yielders.GetWaitForSeconds(1);
        yield return ShowFalgAnimator(null);
    }

    public void OnOpenIslandComplete() => IsInOpendNextIslnad = false;

    public IEnumerator ShowFalgAnimator(Action? callback) =>
        GetCurrentIsland()?.ShowFlagAnimator(callback) ?? Enumerable.Empty<object>().GetEnumerator();

    public IEnumerator OrbelleCompleteBuildingAniamat()
    {
        GetBuildButton()?.PlayHideAnimat();
        if (Island is not { } island)
            yield break;
        yield return Tween.Sequence(Tween.Wait(.3f),
            Tween.Together(island.ScaleTo(.6f, .3f, Ease.InSine), island.LocalMoveTo((0, -200), .3f, Ease.InSine)));
        GetCurrentIsland()?.OrbelleCompleteBuildingAniamat();
    }

    public void StopOrbelleCompleteBuildingAnimat() => GetCurrentIsland()?.StopOrbelleCompleteBuildingAnimat();
}
