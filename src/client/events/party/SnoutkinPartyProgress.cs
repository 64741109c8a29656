/*
 * Shows one page of draw stages on a bar and turns to the next page when its presents are all
 * taken. UpdateProgressSlider builds the page from the manager's data, and the update event
 * refreshes it in place. CheckProgressNextPage leads to UpdateProgress, which starts OnNextPage if
 * each stage is Complete. The stages on show live in _curPageList, which GetSelfProgressList must
 * fill before the marks or the bar's value are worked out.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>The way to the presents, three at a time. When all three are taken, the next ones come.</summary>
public sealed class SnoutkinPartyProgress : Component
{
    private const string Tag = "[SnoutkinPartyProgress]", TurnClip = "ProgressActive2", Reset = "resetProgress";
    private const float TurnRest = .3f;

    [Child("Bar")] private RewardTargetProgressSlider _progressSlider = null!;
    [Child("Bar")] private ClipPlayer _progressAnimator = null!;
    [Child("Bar")] private AnimEventTransmit _eventTransmit = null!;
    [Child("Great")] private Button _bigRewardBtn = null!;
    [Child("GreatTips")] private TapShowItem _showItem = null!;
    private List<SnoutkinPartyRewardData> _curPageList = [];
    private Routine? _nextPageCorId;
    private bool _isAnimationComplete = true;

    private static SnoutkinPartyData? _data => SnoutkinPartyMgr.Instance.snoutkinPartyData;

    protected override void Awake()
    {
        _bigRewardBtn.OnClick += () => _showItem.Show(_showItem.Hide);
        _eventTransmit.callBackString += OnAnimCallback;
        // The end of the clip turns the page too, whatever the clip has said.
        _progressAnimator.OnComplete += _ => _isAnimationComplete = true;
        this.Hear(EventNames.CheckProgressNextPage, _ => UpdateProgress());
        this.Hear(EventNames.UpdateProgressEvent, OnUpdateProgressEventHandle);
    }

    protected override void OnDisable()
    {
        // A handle that still read as unfinished would keep UpdateProgress and the refresh handler
        // from working after the bar is shown again.
        _nextPageCorId = null;
        _showItem.HideImmediately();
    }

    public List<SnoutkinPartyRewardData> GetSelfProgressList()
    {
        // Pages count from 1. With a PageCount of 3, page 2 skips 3 stages and takes the next 3;
        // the last page may hold fewer.
        int start = ((_data?.CurrentPage ?? 1) - 1) * SnoutkinPartyData.PageCount;
        return _curPageList = [.. (_data?.progressRewardList ?? []).Skip(start).Take(SnoutkinPartyData.PageCount)];
    }

    public void UpdateProgressSlider(bool isAnima)
    {
        // GetSelfProgressList runs before Init does, so SetSelfTargetItem finds the new page in
        // _curPageList.
        _progressSlider.Init(GetSelfProgressList(), SetSelfTargetItem, initGoStatus: true, isAnima);
        _progressSlider.SetProgressValue(GetSelfCompleteValue(), isAnima);
    }

    private void SetSelfTargetItem(Node mark, int index) => mark.GetInChildren<SnoutkinPartyProgressTargetItem>()?.SetItem(_curPageList[index]);

    public float GetSelfCompleteValue() => CompleteValue([.. _curPageList.Select(static level => level.Times)], _data?.Progress ?? 0);

    /// <summary>Each stage owns the same part of the bar, however many draws it takes.</summary>
    internal static float CompleteValue(IReadOnlyList<long> times, long progress)
    {
        // Looks from the top for the highest stage reached; times must rise. With stages 10, 30
        // and 60 and a progress of 20, one stage is reached and half the way from 10 to 30 is
        // done: (1 + 10/20) / 3 = .5.
        int reached = times.Count;
        while (reached > 0 && progress < times[reached - 1])
            reached--;
        if (reached == times.Count)
            return times.Count > 0 ? 1 : 0;
        long from = reached > 0 ? times[reached - 1] : 0, way = times[reached] - from;
        return (reached + (way > 0 ? (float)(progress - from) / way : 0)) / times.Count;
    }

    public void UpdateProgress()
    {
        // Starts no second turn while one runs. The count is tested because TrueForAll is true for
        // an empty list.
        if (_nextPageCorId is not { IsDone: false } && _curPageList.Count > 0 && _curPageList.TrueForAll(static level => level.Status == SnoutkinPartyProgressItemStatus.Complete))
            _nextPageCorId = StartRoutine(OnNextPage());
    }

    private void OnUpdateProgressEventHandle(object? _)
    {
        // A page that is being turned is built anew at the end.
        if (_nextPageCorId is { IsDone: false })
            return;
        // Asking for the list also renews _curPageList. A different number of stages needs new
        // marks; otherwise the ones in place are refreshed.
        if (GetSelfProgressList().Count != _progressSlider.GetItemGoList().Count)
        {
            UpdateProgressSlider(false);
            return;
        }
        _progressSlider.RefreshItems();
        _progressSlider.SetProgressValue(GetSelfCompleteValue(), isAnim: true);
    }

    /// <summary>
    /// Each event name but the reset one ends the wait in OnNextPage, and a later reset does not
    /// undo that.
    /// </summary>
    private void OnAnimCallback(string eventName) => _isAnimationComplete |= eventName != Reset;

    private IEnumerator OnNextPage()
    {
        if (_data is not { } party)
            yield break;
        party.CurrentPage++;
        Debug.Log(StringUtils.Format("{0} nextpage {1},{2}", Tag, party.CurrentPage, party.TotalPage));
        // After the last page the number goes back and the bar stays: page 4 of 4 becomes 5, then
        // 4 again. With no pages at all it ends at 1.
        if (party.CurrentPage > party.TotalPage)
        {
            party.CurrentPage = Math.Max(1, party.TotalPage);
            yield break;
        }
        yield return Yielders.GetWaitForSeconds(TurnRest);
        // Cleared before Play, so that a signal from the clip cannot be wiped out and leave the
        // wait below hanging.
        _isAnimationComplete = false;
        Debug.Log(Tag + " _progressAnimator Play");
        _progressAnimator.Play(TurnClip);
        _progressSlider.DestoryItemsAndClearData();
        _progressSlider.SetProgressValue(0);
        yield return Wait.Until(() => _isAnimationComplete);
        UpdateProgressSlider(true);
    }
}
