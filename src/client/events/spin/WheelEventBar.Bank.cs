/*
 * Puts the bank's open marks on the event bar and pays them as the bar passes.
 * CreateSnoutkinBankLevelInfo waits for the bank's data and places the marks of the shown level;
 * GetProgressSegments splits the bar's way at them, and CheckSnoutkinBankReward runs after a leg
 * and sends off a mark that was reached. _infoList and _totalScore hold the level's scores,
 * _progressScoreInfoList the marks on the screen. RefreshUI builds the marks before SetProgress
 * uses them.
 */
using System.Collections;

namespace Snoutkin.Client;

// Marks of the bank on the bar: whoever passes one sends its energy there.
public abstract partial class WheelEventBar
{
    private const int MarkPool = 6;
    private const float MarkHeight = -30, MarkScale = .5f, PastMark = .01f, LongestWait = 10;

    [Child("Panel/Bar/Marks")] private Node _snoutkinBankScoreContainer = null!;
    [Child("Mark")] private Template _snoutkinBankScoreTemplate = null!;

    private readonly List<ProgressScoreInfo> _progressScoreInfoList = [];
    private ObjectPool _snoutkinbankPool = null!;
    private List<SnoutkinBankScoreInfo> _infoList = [];
    private float _snoutkinBankScoreContainerWidth;
    private long _totalScore;

    /// <summary>The level whose marks show, counted from 1.</summary>
    protected abstract int ShownLevel { get; }

    private static ActivityData? BankRecord => ActivityCenterMgr.Instance.GetActivityData(ActivityName.SnoutkinBank);
    private static bool IsBankOpen => BankRecord is { IsDone: false, LeftSecond: > 0 };

    private void AwakeBank()
    {
        _snoutkinBankScoreContainerWidth = _snoutkinBankScoreContainer.Width;
        _snoutkinbankPool = new ObjectPool(_snoutkinBankScoreTemplate, MarkPool, autoRecycle: false);
    }

    private void ListenToBank() => EventCenter.AddListener(EventNames.SnoutkinBankOnline, OnSnoutkinBankOnlineHandle);
    private void StopListeningToBank() => EventCenter.RemoveListener(EventNames.SnoutkinBankOnline, OnSnoutkinBankOnlineHandle);
    private void OnSnoutkinBankOnlineHandle(object? _) => CoroutineProxy.Start(CreateSnoutkinBankLevelInfo());

    protected override void OnDestroy() => _snoutkinbankPool.Destroy();

    private void TakeMarksAway()
    {
        _progressScoreInfoList.ForEach(mark => _snoutkinbankPool.Recycle(mark.go));
        _progressScoreInfoList.Clear();
        // The list came from the bank's level data, so it is exchanged for an empty one; clearing
        // it could empty that data.
        _infoList = [];
    }

    private IEnumerator CreateSnoutkinBankLevelInfo()
    {
        TakeMarksAway();
        // Looks every tenth of a second, for about 10 seconds at most. A closed bank, or data that
        // is there already, ends the wait at once.
        for (float waited = 0; IsBankOpen && SnoutkinBankMgr.Instance.Data == null && waited < LongestWait; waited += .1f)
            yield return Yielders.GetWaitForSeconds(.1f);
        // The bar or the bank may be gone after the wait, so both are checked again. A Score of 0
        // is refused because positions are divided by it.
        if (!this.IsAlive() || !IsBankOpen || SnoutkinBankMgr.Instance.Data?.LevelInfos.Find(level => level.Level == ShownLevel) is not { Score: > 0 } level)
            yield break;
        // Cleared a second time because another call may have placed its marks during the wait;
        // both sets would then stand on the bar.
        TakeMarksAway();
        (_infoList, _totalScore) = (level.ScoreInfos, level.Score);
        for (int i = 0; i < _infoList.Count; i++)
            if (!_infoList[i].Status)
                _progressScoreInfoList.Add(new ProgressScoreInfo(i, PlaceMark(_infoList[i]), _infoList[i]));
    }

    /// <summary>
    /// A mark stands at its share of the level's score: on a bar 400 wide, 50 of 200 gives x = 100.
    /// </summary>
    private Node PlaceMark(SnoutkinBankScoreInfo info)
    {
        var mark = _snoutkinbankPool.Retrive(out bool isNew);
        mark.SetParent(_snoutkinBankScoreContainer);
        (mark.LocalPosition, mark.Scale) = ((_snoutkinBankScoreContainerWidth * info.Score / _totalScore, MarkHeight), MarkScale);
        // A used mark still has its click handler, and one more would open the popup twice.
        if (isNew)
            mark.Get<Button>()!.OnClick += static () => UIManager.Open(WinID.SnoutkinBankPopup);
        return mark;
    }

    /// <summary>The bar stops at every mark that it passes.</summary>
    private List<ProgressSegmentsParams> GetProgressSegments(float start, float target)
    {
        var legs = new List<ProgressSegmentsParams>();
        foreach (var info in IsBankOpen ? _infoList : [])
        {
            // PastMark carries the bar just over the mark: 50 of 200 gives .26. From a start of .1
            // that leg takes .16 seconds, and a target of .8 adds a last leg of .5 seconds. A
            // target of .255 makes no stop for this mark, but the check after the last leg still
            // finds it.
            float end = (float)info.Score / _totalScore + PastMark;
            if (info.Status || target < end)
                continue;
            legs.Add(new ProgressSegmentsParams(end, Math.Max(0, end - start)));
            start = end;
        }
        legs.Add(new ProgressSegmentsParams(target));
        return legs;
    }

    private IEnumerator CheckSnoutkinBankReward(float progress)
    {
        if (!IsBankOpen || _progressScoreInfoList.Find(mark => !mark.scoreInfo.Status && (float)mark.scoreInfo.Score / _totalScore <= progress) is not { } passed)
            yield break;
        var known = SnoutkinBankMgr.Instance.Data;
        yield return ShowBankOnce();
        // The same object is in _infoList, so GetProgressSegments makes no further stop for it.
        passed.scoreInfo.Status = true;
        // The window has asked the server, which has counted this mark already.
        if (SnoutkinBankMgr.Instance.Data != known)
            SnoutkinBankMgr.Instance.Uncount(passed.scoreInfo.Tili);
        bool isBanked = false;
        EventCenter.Invoke(EventNames.SnoutkinBankAddScore, new SnoutkinBankAddScoreParams(passed.scoreInfo.Tili, passed.go, () => isBanked = true));
        yield return Wait.Until(() => isBanked);
        // TakeMarksAway may have recycled this mark during the waits. Remove then returns false,
        // and the mark does not go back to the pool twice.
        if (_progressScoreInfoList.Remove(passed))
            _snoutkinbankPool.Recycle(passed.go);
    }

    /// <summary>The first mark of each bank explains it.</summary>
    private static IEnumerator ShowBankOnce()
    {
        if (DevicePrefs.GetString(PrefsKeys.SnoutkinBankPopup) == (BankRecord?.UniqueID ?? ""))
            yield break;
        yield return UIManager.Instance.OpenWin(WinID.SnoutkinBankPopup);
        yield return Wait.While(static () => UIManager.Instance.IsWinOpened(WinID.SnoutkinBankPopup));
        FreeScreen.BeginPause();
    }
}
