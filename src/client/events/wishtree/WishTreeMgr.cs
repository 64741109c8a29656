using System.Collections;

namespace Snoutkin.Client;

/// <summary>The wish tree: every wish brings something, and counts for the player and for all players together.</summary>
public sealed partial class WishTreeMgr : MonoSingleton<WishTreeMgr>
{
    private const string Tag = "[WishTreeMgr]";
    private const float LookAfter = 2;

    private Routine? _treeCorId;

    /// <summary>None until the server has told it.</summary>
    public WishTreeData? wishTreeData { get; private set; }

    /// <summary>The player's own milestones.</summary>
    public List<WishTimesRewardBase> selfProgressInfoList { get; } = [];

    /// <summary>The milestones of all players together.</summary>
    public List<WishTimesRewardBase> entrieProgressInfoList { get; } = [];

    /// <summary>The player's milestones are shown page by page, from 1 on.</summary>
    public int curPage { get; set; } = 1;

    private static ActivityData? Record => ActivityCenterMgr.Instance.GetActivityData(ActivityName.WishTree);

    protected override (string Name, Action<object?> Handler)[] Listeners => [(EventNames.ActivityCenterInitComplete, OnActivityInitHandle)];

    private void OnActivityInitHandle(object? _) => StartRoutine(CheckActivityRedDot());

    /// <summary>The door is marked while a reward waits.</summary>
    private IEnumerator CheckActivityRedDot()
    {
        yield return Yielders.GetWaitForSeconds(LookAfter);
        if (Record == null)
            yield break;
        yield return RequestWishTreeData(null);
        if (wishTreeData is not { } data)
            Debug.Log(Tag + " wishTreeData is null");
        else if (data.PersonList.Exists(static stage => !stage.Status) || data.StaffList.Exists(static stage => stage is { IsMine: true, Status: false }))
            Record?.SetNoticeStatus(true);
    }

    public void Show()
    {
        if (_treeCorId is not { IsDone: false })
            _treeCorId = StartRoutine(ShowWishTree());
    }

    private IEnumerator ShowWishTree()
    {
        // The tables' milestones know nothing of the player until the server has told it.
        bool isTold = false;
        yield return GameStateUtils.ActiveLoadingUntil(Prepare(() => isTold = true));
        if (isTold)
            yield return UIManager.Instance.OpenWin(WinID.WishTreePopup);
    }

    private IEnumerator Prepare(Action onTold)
    {
        yield return LoadConfig();
        if (HasTables)
            yield return RequestWishTreeData(onTold);
    }

    /// <summary>Writes into the milestones how far they are.</summary>
    public void MergeData()
    {
        foreach (var info in wishTreeData!.PersonList)
            if (selfProgressInfoList.Find(stage => stage.ID == info.ID) is { } stage)
                (stage.IsReach, stage.Status) = (info.IsReach, info.Status);
        foreach (var info in wishTreeData.StaffList)
            if (entrieProgressInfoList.Find(stage => stage.ID == info.ID) is { } stage)
                (stage.IsReach, stage.Status, stage.Rewards) = (info.IsReach, info.Status, info.Rewards);
    }

    /// <summary>The page with the first reward that is not taken, else the last one.</summary>
    public void CountCurPage()
    {
        int first = selfProgressInfoList.FindIndex(static stage => !stage.Status);
        curPage = ((first < 0 ? selfProgressInfoList.Count - 1 : first) / pageCount) + 1;
    }

    private static void TellChange(int id, WishTreeTargetType type) =>
        EventCenter.Invoke(EventNames.WishTreeUpdateTargetRewardStatus, new WishTreeUpdateParams(id, type));
}
