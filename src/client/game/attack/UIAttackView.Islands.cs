/*
 * Loads the islands of the targets and swaps them on the screen. PlayEnterAnimat brings in the
 * first one; ChangeTarget builds another into _nextIsland, and PlayIslandViewChange makes it
 * _curIsland. _curTarget is the latest wish, while _attackData.CurrentTargetData follows only when
 * an island has landed. Loads that finish for an outdated wish are recognised by that difference
 * and unloaded.
 */
using System.Collections;

namespace Snoutkin.Client;

// The islands that drop in below the sky, one at a time.
public sealed partial class UIAttackView
{
    private const int EnterPriority = 10, ChangePriority = 100, EnterRetries = 2, Retries = 3;
    private static readonly Vec2 AboveIsland = new(0, 240);

    /// <summary>
    /// _nextIsland is set only during a change; ChangeTarget takes null as the sign that the screen
    /// is free.
    /// </summary>
    private IslandView? _curIsland, _nextIsland;
    private AttackTargetData? _curTarget;
    private float _noTargtOriginY;

    public IEnumerator PlayEnterAnimat()
    {
        BattleScreen.Enter(GameStateChannel.Attack);
        _targetSelectPanel.PlayEnterAnimat();
        yield return _cannon.PlayEnterAnimat();
        // Set before building, because BuildIsland drops a result whose target is not _curTarget.
        _curTarget = _attackData.CurrentTargetData;
        yield return BuildIsland(_curTarget, EnterPriority, EnterRetries, island => _curIsland = island);
        if (_curIsland == null)
        {
            GiveUp();
            yield break;
        }
        AudioPlayer.Play(AudioNames.ViewSwitchOut);
        yield return DropIn(_curIsland);
        ShowEmptyTipIfEmpty(_curIsland);
        GuideMgr.Instance.InvokeEvent(GuideEvent.AttackViewShow);
        _curIsland.ShowButtonsWithAnimat();
        StartRoutine(ShowUseSkillView(.5f));
    }

    /// <summary>Without any island there is nothing to shoot at, and nowhere to go but back.</summary>
    private void GiveUp()
    {
        PlayExitAttackView(null);
        TopTip.Show(Language.GetText("Attack.BuildingDestroyed"));
    }

    private static Tween DropIn(IslandView island) => Tween.Together(
        island.Node.LocalMoveTo((island.Node.LocalPosition.X, 0), 1, Ease.InSine), island.Node.ScaleTo(1, 1, Ease.InSine));

    /// <summary>A target whose art does not come stands on the player's own ground.</summary>
    private IEnumerator BuildIsland(AttackTargetData target, int priority, int retryTimes, Action<IslandView?> take)
    {
        // Here take is not called, so the caller's island stays null and it handles this like a
        // failed load.
        if (target.IslandData is not { } islandData)
            yield break;
        IslandAssetHelper? helper = null;
        yield return LoadIslandAsset(islandData, loaded => helper = loaded, priority, retryTimes);
        // Own art is fetched only while the target is still wanted. The parts and the island
        // itself are still made from the target's data.
        if (helper?.IslandPrefab == null && _curTarget == target)
        {
            helper?.Unload();
            yield return LoadIslandAsset(Global.UserData.IslandData, loaded => helper = loaded, priority, Retries);
        }
        if (helper?.IslandPrefab != null)
            yield return helper.LoadPartsOf(islandData);
        // Whatever is not handed to an island has to be unloaded here.
        if (_curTarget == target && helper?.IslandPrefab != null)
            take(CreateIsland(helper, islandData));
        else
            helper?.Unload();
    }

    private IslandView? CreateIsland(IslandAssetHelper assetHelper, IslandData islandData)
    {
        var island = IslandView.CreateIsland(assetHelper, islandData, _islandNode);
        // Starts small and 240 above its place, which is what DropIn expects: it moves Y to 0 and
        // the scale to 1.
        if (island != null)
            (island.Node.LocalPosition, island.Node.Scale) = (AboveIsland, 0);
        return island;
    }

    public IEnumerator LoadIslandAsset(IslandData islandData, Action<IslandAssetHelper> callback, int priority, int retryTimes)
    {
        var helper = new IslandAssetHelper(islandData.IslandId);
        var load = helper.LoadIslandPrefab(null, priority, retryTimes);
        yield return helper.IsNeedDownload() ? UILoading.ShowLoading(this, load) : load;
        if (helper.IslandPrefab == null)
            TopTip.Show(Language.GetText("Common.BadNetwork.Tips4"));
        // Called after a failure too, with a helper that has no prefab; the receiver has to check
        // and unload it.
        callback(helper);
    }

    /// <summary>The target's island data is here; of several changes only the last one is shown.</summary>
    public IEnumerator ChangeTarget(AttackTargetData targetData)
    {
        // Written before the waiting, so that older calls see they are outdated. If B is still
        // loading when C is chosen, B's load ends with _curTarget at C and is discarded.
        _curTarget = targetData;
        // An earlier change may still be on the screen.
        yield return Wait.While(() => _nextIsland != null);
        _curIsland?.HideAllButton();
        yield return BuildIsland(targetData, ChangePriority, Retries, island => _nextIsland = island);
        if (_curTarget != targetData)
            yield break;
        if (_nextIsland == null)
        {
            // Back to the target whose island still stands, or it would count as outdated.
            _curTarget = _attackData.CurrentTargetData;
            _curIsland?.ShowButtonsWithAnimat();
            yield break;
        }
        yield return GameStateUtils.DisableInputUntil(PlayIslandViewChange());
        // Not before the landing, so the target that will be hit matches the island in view.
        _attackData.CurrentTargetData = targetData;
        _curIsland?.ShowButtonsWithAnimat();
    }

    private IEnumerator PlayIslandViewChange()
    {
        float interval = 0;
        if (_curIsland is { } old)
        {
            if (old.IsEmpty())
            {
                HideIslandEmptyTip();
                // The tip needs .1 + .3 s to vanish, so it is gone before the island leaves at .5
                // s.
                interval = .5f;
            }
            AudioPlayer.Play(AudioNames.ViewSwitchOut, interval + .4f);
            Utils.DelayCall(() => FlyPast(old), interval);
        }
        // The old island flies for 1 s and the new one starts .6 s into that, so they overlap for
        // .4 s. After an empty island the drop starts at 1.1 s instead of .6 s.
        yield return Yielders.GetWaitForSeconds(interval + .6f);
        var next = _nextIsland!;
        yield return DropIn(next);
        ShowEmptyTipIfEmpty(next);
        (_curIsland, _nextIsland) = (next, null);
    }

    private static void FlyPast(IslandView island)
    {
        // The island may have been destroyed during the delay.
        if (!island.IsAlive())
            return;
        GameBackGround.Instance?.ShowHiSpeed(1);
        Tween.Together(
            island.Node.ScaleTo(3, 1, Ease.InSine),
            island.Node.LocalMoveTo((island.Node.LocalPosition.X, -Global.CanvasSize.Y), 1, Ease.InSine)).OnEnd(island.Node.Destroy);
    }

    private void ShowEmptyTipIfEmpty(IslandView island)
    {
        if (island.IsEmpty())
            ShowIslandEmptyTip();
    }

    private void ShowIslandEmptyTip()
    {
        // Y is reset to its origin each time; otherwise the rise of 20 would add up with every
        // showing.
        var tip = _noTargteTip.Node;
        tip.SetActive(true);
        (tip.Scale, tip.LocalPosition) = (0, (tip.LocalPosition.X, _noTargtOriginY));
        tip.ScaleTo(1, .5f, Ease.Linear);
        tip.LocalMoveTo(tip.LocalPosition + (0, 20), .5f, Ease.Linear);
    }

    private void HideIslandEmptyTip()
    {
        var tip = _noTargteTip.Node;
        Tween.Sequence(tip.ScaleTo(1.1f, .1f, Ease.Linear), tip.ScaleTo(0, .3f, Ease.Linear)).OnEnd(() => tip.SetActive(false));
    }
}
