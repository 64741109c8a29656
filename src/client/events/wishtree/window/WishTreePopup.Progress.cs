/*
 * Draws and moves the popup's two bars. The player's bar shows a slice of selfProgressInfoList
 * chosen by the manager's curPage, and turns to the next page once the rewards on it are taken;
 * the other bar shows the whole list for all players and is refreshed by polling. Both get their
 * filling from WishTreeRules.Filling, so milestones stand evenly spaced however far apart their
 * wish counts are.
 */
using System.Collections;

namespace Snoutkin.Client;

// The two bars: the player's milestones, page by page, and those of all players.
public sealed partial class WishTreePopup
{
    private const float SmallestBox = .86f, LargestBox = 1.25f;

    [Child("Own/Progress")] private RewardTargetProgressSlider _selfProgressSlider = null!;
    [Child("Own/Progress")] private ClipPlayer _progressAnimator = null!;
    [Child("All/Progress")] private RewardTargetProgressSlider _entireProgressSlider = null!;
    [Child("All/Value")] private Text _entireValue = null!;
    private List<WishTimesRewardBase> _selfProgressList = [];
    private Routine? _nextPageCorId;

    private void UpdateSelfProgressSlider(bool isAnimated)
    {
        // Pages count from 1: with 4 milestones a page, page 2 skips 4 and takes the next 4. The
        // last page may be shorter.
        _selfProgressList = [.. Manager.selfProgressInfoList.Skip(Manager.pageCount * (Manager.curPage - 1)).Take(Manager.pageCount)];
        _selfProgressSlider.Init(_selfProgressList, (mark, i) => Show<WishTreeTargetItemSelf>(mark, _selfProgressList, i), true, isAnimated);
        _selfProgressSlider.SetProgressValue(GetSelfCompleteValue(), isAnimated);
    }

    /// <summary>The boxes grow along the bar, as what is in them does.</summary>
    private static void Show<T>(Node mark, List<WishTimesRewardBase> stages, int index) where T : WishTreeTargetItemBase
    {
        mark.Get<T>()!.SetItem(stages[index], index);
        // Four boxes get .86, .99, 1.12 and 1.25. Math.Max keeps a lone box from dividing by zero
        // and leaves it at the smallest size.
        mark.Find("Box")!.Scale = SmallestBox + (LargestBox - SmallestBox) * index / Math.Max(1, stages.Count - 1);
    }

    private void UpdateTargetEntire()
    {
        var all = Manager.entrieProgressInfoList;
        _entireProgressSlider.Init(all, (mark, i) => Show<WishTreeTargetItemEntire>(mark, all, i));
        ShowEntireValue(isAnimated: false);
    }

    private void ShowEntireValue(bool isAnimated)
    {
        _entireProgressSlider.SetProgressValue(GetEntireCompleteValue(), isAnimated);
        _entireValue.Content = StringUtils.FormatLanguage("WishTree.AllWishes", StringUtils.FormatNumberWithSplit(Manager.wishTreeData?.StaffWishTimes ?? 0));
    }

    private IEnumerator UpdateEntireWishInfo()
    {
        while (true)
        {
            // Waits first, because the numbers were loaded just before the window opened. The loop
            // has no end of its own and runs as long as the window's routine.
            yield return Yielders.GetWaitForSeconds(Manager.refreshInterval);
            yield return Manager.RequestEntireWishTimesInfo(() => ShowEntireValue(isAnimated: false));
        }
    }

    /// <summary>
    /// With milestones at 10, 20 and 40, one reached and 15 wishes made, the bar is (1 + .5) / 3 =
    /// .5 full. The full list is passed because a page's first stretch is measured from the last
    /// milestone of the page before.
    /// </summary>
    private float GetSelfCompleteValue() => WishTreeRules.Filling(Manager.selfProgressInfoList, Manager.pageCount * (Manager.curPage - 1), _selfProgressList.Count,
        _selfProgressList.Count(static stage => stage.Status || stage.IsReach), Manager.wishTreeData?.PersonWishTimes ?? 0);

    /// <summary>
    /// Here a milestone counts as reached once its entry carries a winner's UID.
    /// </summary>
    private static float GetEntireCompleteValue() => WishTreeRules.Filling(Manager.entrieProgressInfoList, 0, Manager.entrieProgressInfoList.Count,
        Manager.wishTreeData?.StaffList.Count(static stage => stage.UID.Length > 0) ?? 0, Manager.wishTreeData?.StaffWishTimes ?? 0);

    private void UpdateTargetSelf()
    {
        // Turns the page if no turn is under way, the whole page is taken and an untaken milestone
        // is left somewhere. Without that last condition a finished last page would be turned
        // again at every event.
        if (_nextPageCorId is not { IsDone: false } && _selfProgressList.TrueForAll(static stage => stage.Status)
            && Manager.selfProgressInfoList.Exists(static stage => !stage.Status))
            _nextPageCorId = StartRoutine(OnNextPage());
    }

    private IEnumerator OnNextPage()
    {
        // The server's list can have come meanwhile and have turned the page already.
        Manager.CountCurPage();
        yield return Yielders.GetWaitForSeconds(.3f);
        _progressAnimator.Play("selfTargetProgress");
        // The old boxes go and the bar drops to empty first, so that the new page, built from
        // curPage after the pause, fills up from zero.
        _selfProgressSlider.DestoryItemsAndClearData();
        _selfProgressSlider.SetProgressValue(0);
        yield return Yielders.GetWaitForSeconds(.5f);
        _selfProgressSlider.UpdateProgressFG(false);
        UpdateSelfProgressSlider(true);
    }
}
