/*
 * One virtual list shows the friends' gift rows first and up to two request rows after them. Each
 * kind has a full list and a _vL list of what is shown; FilterList puts filtered copies into the
 * _vL lists and an empty text restores the full ones. The panel hands over the requests and then
 * the gift data, which redraws rows, tip and red mark. Claiming and sending run on CoroutineProxy,
 * and a successful answer comes back to SetContent, provided the tab still lives.
 */
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>All friends with their gifts, and the newest requests below them.</summary>
public sealed class UIFreeEnergy : Component
{
    private const string Texts = "Friend.FreeEnergy.";
    private const int MostRequests = 2;

    [Child("Search")] private SearchField _search = null!;
    [Child("NotFoundView")] private Node _notFoundGo = null!;
    [Child("Bottom/ButtonSendClaim")] private Button _btnClaimSendAll = null!;
    [Child("Bottom/RedMark")] private Node _claimRedDot = null!;
    [Child("Bottom/Tip")] private Text _tips = null!;
    [Child("Invite")] private Node _invite = null!;
    [Child("Invite/Button")] private Button _btnInviteFriend = null!;
    [Child("Invite/Reward")] private Text _rewardEnergy = null!;
    [Child("List")] private VirtualList _vList = null!;
    [Child("OperationMenuView")] private FriendOperationMenu _operationMenu = null!;

    private FreeEnergyData _freeEnergyData = new();
    private List<AddFriendItemData> _addFriendItemDataList = [], _vLAddFriendItemDataList = [];
    private List<FreeEnergyItemData> _itemDatas = [], _vLFreeEnergyItemDataList = [];

    protected override void Awake()
    {
        _search.OnChanged = FilterList;
        _btnClaimSendAll.OnClick += OnBtnClaimSendAllClick;
        _btnInviteFriend.OnClick += OnInvite;
        _claimRedDot.SetActive(false);
        if (Global.IsAppStoreVerify)
            HideInvite();
        // With 3 friends and 2 requests, indexes 0 to 2 take prefab 0 and indexes 3 and 4 take
        // prefab 1. OnRequestItem has to split at the same place, because it looks for the row
        // component that belongs to the prefab.
        _vList.GetItemPrefabIndex = i => i < _vLFreeEnergyItemDataList.Count ? 0 : 1;
        _vList.OnRequestItem = OnRequestItem;
        this.Hear(EventNames.DelFriendEvent, OnDelFriendEvent);
    }

    /// <summary>The list takes its place.</summary>
    private void HideInvite()
    {
        _invite.SetActive(false);
        // The height of the hidden node goes into both position and size: a height of 120 adds 120
        // to the list's y and to its height.
        var room = new Vec2(0, _invite.Height);
        (_vList.Node.AnchoredPosition, _vList.Node.SizeDelta) = (_vList.Node.AnchoredPosition + room, _vList.Node.SizeDelta + room);
    }

    protected override void OnEnable() => Rebuild();

    public void ResetView()
    {
        _notFoundGo.SetActive(false);
        _operationMenu.HideMenu();
        (_tips.Content, _rewardEnergy.Content) = ("", "+20");
        _search.Clear();
        // Only the rows go. The lists keep their items, and the next Rebuild shows them again.
        _vList.Rebuild(0);
    }

    public void SetFreeEnergyData(FreeEnergyData data)
    {
        _freeEnergyData = data;
        // Both fields take the same object, so new data is shown whole and an earlier filtered
        // copy is dropped.
        _itemDatas = _vLFreeEnergyItemDataList = data.GetFreeEnergyItemDataList();
        SetContent();
    }

    /// <summary>
    /// Copies the first two entries, so a removal here does not touch the list that the other tab
    /// was given. Nothing is drawn yet: the caller follows with SetFreeEnergyData, which rebuilds.
    /// </summary>
    public void SetAddFriendItemDataList(List<AddFriendItemData> list) =>
        _addFriendItemDataList = _vLAddFriendItemDataList = [.. list.Take(MostRequests)];

    private void SetContent()
    {
        if (!this.IsAlive())
            return;
        Rebuild();
        _tips.Content = StringUtils.FormatLanguage(Texts + "GetLimitTip", _freeEnergyData.CurClaimCount, _freeEnergyData.ClaimLimit);
        // Once the button for all gifts has been tapped, IsHadClick keeps the mark hidden here,
        // even if there are still gifts to take.
        _claimRedDot.SetActive(!FreeEnergyMgr.Instance.IsHadClick && FreeEnergyMgr.Instance.IsFreeEnergyNotice());
        // A newer list may have marked the door while the player was taking them.
        if (!FreeEnergyMgr.Instance.IsFreeEnergyNotice())
            ActivityCenterMgr.Instance.GetActivityData(ActivityName.FriendEntrance)?.SetNoticeStatus(false);
    }

    private void Rebuild() => _vList.Rebuild(_vLFreeEnergyItemDataList.Count + _vLAddFriendItemDataList.Count);

    private void OnRequestItem(VirtualListItem item)
    {
        int friends = _vLFreeEnergyItemDataList.Count;
        if (item.Index < friends)
        {
            var row = item.gameObject.Get<FreeEnergyListItem>()!;
            row.SetItemData(_vLFreeEnergyItemDataList[item.Index], item.Index);
            row.SetItemClickCallback(OnFreeEnergyItemClick);
            row.SetAvatarClickCallback(OnItemAvatarClick);
        }
        else if (item.Index - friends < _vLAddFriendItemDataList.Count)
        {
            // With 3 friends, index 4 is request number 1 of the zero-based request list, while
            // the row itself is told its place in the whole list, 4.
            var row = item.gameObject.Get<AddFriendListItem>()!;
            row.SetItemData(_vLAddFriendItemDataList[item.Index - friends], item.Index);
            row.SetAnsweredCallback(RemoveRequest);
        }
    }

    private void RemoveRequest(AddFriendItemData request)
    {
        _addFriendItemDataList.Remove(request);
        _vLAddFriendItemDataList.Remove(request);
        if (this.IsAlive())
            Rebuild();
    }

    private void OnDelFriendEvent(object? uid)
    {
        int number = Convert.ToInt32(uid, CultureInfo.InvariantCulture);
        // While nothing is looked for, both are the same list.
        _itemDatas.RemoveAll(item => item.FriendData.Uid == number);
        // With a filter on, this is a list of its own, and the friend would stay on screen without
        // the second removal.
        _vLFreeEnergyItemDataList.RemoveAll(item => item.FriendData.Uid == number);
        Rebuild();
    }

    private void FilterList(string text)
    {
        string wanted = text.ToLowerIgnoreLocation();
        bool isAll = wanted.Length == 0;
        // FindAll makes a new list and leaves the full one intact for the empty text to restore.
        // Both sides are lowered first, so the case of letters does not matter.
        _vLFreeEnergyItemDataList = isAll ? _itemDatas : _itemDatas.FindAll(item => item.FriendData.Name.ToLowerIgnoreLocation().Contains(wanted, StringComparison.Ordinal));
        _vLAddFriendItemDataList = isAll ? _addFriendItemDataList : _addFriendItemDataList.FindAll(item => item.PlayerData.Name.ToLowerIgnoreLocation().Contains(wanted, StringComparison.Ordinal));
        // A list that is empty without any filter does not count as a failed search and shows no
        // notice.
        _notFoundGo.SetActive(!isAll && _vLFreeEnergyItemDataList.Count + _vLAddFriendItemDataList.Count == 0);
        Rebuild();
    }

    private void OnFreeEnergyItemClick(FreeEnergyItemData item)
    {
        // Taking goes before sending. A gift that can be taken while the energy is full ends in
        // the tip, and the tap sends nothing either.
        if (item.IsCanGet && Global.UserData.IsWheelEnergyFull)
            TopTip.Show(Language.GetText(Texts + "EnergyFull"), 2);
        else if (item.IsCanGet)
            CoroutineProxy.Start(FreeEnergyMgr.Instance.GetFreeEnergy(item.Uid, -1, isDone =>
            {
                if (!isDone)
                    return;
                item.OnGot();
                // Taking a custom item turns HasFree to false; after any other item it keeps its
                // value.
                _freeEnergyData.HasFree &= !item.IsCustomData;
                SetContent();
            }));
        else if (item.IsCanSend)
            CoroutineProxy.Start(FreeEnergyMgr.Instance.SendFreeEnergy(item.Uid, isDone =>
            {
                if (!isDone)
                    return;
                item.OnSent();
                SetContent();
            }));
    }

    private void OnBtnClaimSendAllClick()
    {
        // Set before the energy check, so even a tap that ends in the tip puts the red mark away.
        FreeEnergyMgr.Instance.IsHadClick = true;
        _claimRedDot.SetActive(false);
        // Looks through the full list, whatever the filter shows. One gift to take is enough to
        // stop here; with none, the request goes out even at full energy, since there may still be
        // something to send.
        if (Global.UserData.IsWheelEnergyFull && _itemDatas.Exists(static item => item.IsCanGet))
        {
            TopTip.Show(Language.GetText(Texts + "EnergyFull"), 2);
            return;
        }
        // Not on this tab: it may be left before the server has answered.
        CoroutineProxy.Start(FreeEnergyMgr.Instance.GetSendAllFreeEnergy(isDone =>
        {
            if (!isDone)
                Debug.Log("get send free energy fail....");
            else if (this.IsAlive())
                SetFreeEnergyData(_freeEnergyData);
        }));
    }

    private void OnItemAvatarClick(PlayerBaseData player, Vec2 position)
    {
        // An entry with uid 0 has no menu to open.
        if (player.Uid != 0)
            _operationMenu.Show(new FriendOperationMenuParam(player, position, OprMenuFromType.Friend, ""));
    }

    private void OnInvite()
    {
        if (Global.IsGuest)
            CoroutineProxy.Start(UIGuideFacebookLogin.Show(new UIGuideFacebookLogin.OpenParam(LoginType.Guest, true, "9", "2", "1"), null));
        else
            StartRoutine(JumpInfoHelper.Jump(JumpType.Invite, JumpFormType.FreeEnergy, null));
    }
}
