/*
 * Holds the gift tab and the tab for adding friends, and feeds both from FreeEnergyMgr and
 * AddFriendMgr. OnOpen resets the views and starts Load, which waits for the gift list and then
 * for the requests. OnRequestsChanged hands the results to both views; it also runs when a request
 * is rejected or a friend is added, so both tabs show the same state.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>Friends and their gifts, and those who could become friends.</summary>
public sealed class UIFriendPanel : UIWin
{
    private const int FreeEnergy = 0, AddFriend = 1;

    [Child("Panel/Content/Tabs")] private TabGroup _tabGroup = null!;
    [Child("Panel/Content/FreeEnergy")] private UIFreeEnergy _freeEnergyView = null!;
    [Child("Panel/Content/AddFriend")] private UIAddFriend _addFriendView = null!;
    [Child("Panel/Content/Loading")] private Node _loading = null!;
    [Child("Panel/Content/RequestMark")] private Node _newAddFriendApplyRedDot = null!;

    protected override void OnAwake()
    {
        base.OnAwake();
        this.Hear(EventNames.NewFriendAdd, _ => StartRoutine(WelcomeFriend()));
        this.Hear(EventNames.RejectFriendRequest, OnRequestsChanged);
        _tabGroup.onChanged = OnTabGroupChanged;
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        ActivityCenterMgr.Instance.GetActivityData(ActivityName.FriendEntrance)?.SetNoticeStatus(false);
        AddFriendMgr.Instance.NewRequests = 0;
        _tabGroup.SelectedIndex = FreeEnergy;
        SetLoadingVisible(true);
        _freeEnergyView.ResetView();
        _addFriendView.ResetView();
        _addFriendView.SetFriendPanel(this);
        // Called directly, so the views are right whether or not setting SelectedIndex has raised
        // onChanged.
        ShowTab(FreeEnergy);
        _newAddFriendApplyRedDot.SetActive(false);
        StartRoutine(Load());
    }

    /// <summary>Only for a list that was lost: a new one has other proposals, and forgets what is searched for.</summary>
    protected internal override void OnRenew()
    {
        // A claim limit of 0 is taken as the sign of a list that did not arrive; with any other
        // value the present one stays.
        if (FreeEnergyMgr.Instance.GetFreeEnergyData().ClaimLimit == 0)
            StartRoutine(Load());
    }

    private IEnumerator Load()
    {
        yield return FreeEnergyMgr.Instance.LoadFreeEnergyList(null);
        yield return AddFriendMgr.Instance.LoadData();
        OnRequestsChanged(null);
        SetLoadingVisible(false);
    }

    /// <summary>Only a new list knows that the player may send something already.</summary>
    private IEnumerator WelcomeFriend()
    {
        // Drawn once before the wait, so the request list is up to date at once, and again when
        // the new gift list is there.
        OnRequestsChanged(null);
        yield return FreeEnergyMgr.Instance.LoadFreeEnergyList(null);
        OnRequestsChanged(null);
    }

    private void OnRequestsChanged(object? _)
    {
        var list = AddFriendMgr.Instance.GetItemDataList();
        // The requests go in before the gift data, because only SetFreeEnergyData rebuilds the
        // rows; the other way round the tab would show the former requests.
        _freeEnergyView.SetAddFriendItemDataList(list);
        _freeEnergyView.SetFreeEnergyData(FreeEnergyMgr.Instance.GetFreeEnergyData());
        _addFriendView.SetAddFriendItemDataList(list);
        _newAddFriendApplyRedDot.SetActive(HasAddFriendApply() && _tabGroup.SelectedIndex != AddFriend);
    }

    public void SetLoadingVisible(bool visible) => _loading.SetActive(visible);

    /// <summary>
    /// The list can hold entries of other relation types, so its length alone does not tell whether
    /// a request waits.
    /// </summary>
    public static bool HasAddFriendApply() =>
        AddFriendMgr.Instance.GetItemDataList().Exists(static item => item.RlType == AddFriendItemData.RelationType.Request);

    private void OnTabGroupChanged(int index)
    {
        // Any other index would make ShowTab hide both views.
        if (index is not (FreeEnergy or AddFriend))
            return;
        ShowTab(index);
        if (index == AddFriend)
            _newAddFriendApplyRedDot.SetActive(false);
    }

    private void ShowTab(int index)
    {
        _freeEnergyView.Node.SetActive(index == FreeEnergy);
        _addFriendView.Node.SetActive(index == AddFriend);
    }
}
