/*
 * Shows a clan's card and members, and for its chief and vice chiefs a second tab with
 * applications. OnOpen takes the clan id and selects the members tab, whose handler requests the
 * clan; OnClanInfo then fills the card, sets what the player may do and builds the sorted list.
 * Both tabs share one virtual list, and _tabIndex decides which rows it uses. Answers can come
 * late, so they are checked against the window, the tab and, for clan details, _clanId. Later
 * changes by the menu and other windows arrive as events and are applied to _data.
 */
namespace Snoutkin.Client;

/// <summary>A clan's card and members; its leaders answer the applications here.</summary>
public sealed class UIClanMemberPanel : UIWin
{
    private const string Content = "Panel/Content/", Card = Content + "Card/";
    /// <summary>
    /// These are tab numbers and row template numbers at once, so the order of tabs and templates
    /// must agree.
    /// </summary>
    private const int Members = 0, Applications = 1;

    [Child("Panel/Ribbon/Title")] private Text _titleText = null!;
    [Child(Content + "InfoBar")] private ClanInfoBarView _infoBar = null!;
    [Child(Content + "List")] private VirtualList _vList = null!;
    [Child(Content + "Tabs")] private TabGroup _tabGroup = null!;
    [Child(Content + "Card")] private Node _card = null!;
    [Child(Card + "Setting")] private Button _settingBtn = null!;
    [Child(Card + "Name")] private Text _clanNameText = null!;
    [Child(Card + "NameEdit")] private Button _clanNameEditBtn = null!;
    [Child(Card + "SloganEdit")] private Button _sloganEditBtn = null!;
    [Child(Card + "Recruit")] private Button _recruitBtn = null!;
    [Child(Card + "Recruit/Text")] private Text _recruitText = null!;
    [Child(Card + "Quit")] private Button _quitBtn = null!;
    [Child(Card + "Slogan")] private Text _sloganText = null!;
    [Child(Card + "Input")] private InputField _inputField = null!;
    [Child(Card + "Members/Text")] private Text _memberNumText = null!;
    [Child(Card + "Icon")] private Image _clanIcon = null!;
    [Child(Content + "Other")] private ClanMemberOtherView _otherView = null!;
    [Child(Content + "NoDataHint")] private Node _noDataView = null!;
    [Child("MenuLayer")] private Button _operationMenuViewBtn = null!;
    [Child("MenuLayer/Menu")] private ClanOperationMenu _operationMenu = null!;

    private ClanData? _data;
    private List<PlayerBaseData> _applyList = [];

    /// <summary>What was answered since the list came, by player.</summary>
    private readonly Dictionary<int, string> _answers = [];
    /// <summary>
    /// The clan that was asked for; _data is the last one that arrived, so the two can differ while
    /// a request is running.
    /// </summary>
    private long _clanId;
    /// <summary>
    /// _curIndex is the chosen score: 0 for today, anything else for the week.
    /// </summary>
    private int _tabIndex, _curIndex;

    private static UserData Player => Global.UserData;

    private (string Name, Action<object?> Handler)[] Listeners =>
    [
        (EventNames.ShowClanOperationMenuEvent, OnShowMenu),
        (EventNames.HideClanOperationMenuEvent, OnHideMenu),
        (EventNames.ClanInfoChangeEvent, OnClanInfoChange),
        (EventNames.ExitClanMainViewEvent, OnClanInfoChange),
        (EventNames.ClanInfoUpdateEvent, OnClanInfoUpdate),
        (EventNames.KickOutMemberEvent, OnKickOut),
        (EventNames.ClanResignEvent, OnResign),
    ];

    protected override void OnAwake()
    {
        _clanNameText.Content = "";
        _settingBtn.OnClick += static () => Open(WinID.UIClanSettingPanel, null);
        _clanNameEditBtn.OnClick += static () => Open(WinID.UIClanChangeNamePanel, null);
        _sloganEditBtn.OnClick += EditSlogan;
        _recruitBtn.OnClick += Recruit;
        _quitBtn.OnClick += Quit;
        _operationMenuViewBtn.OnClick += HideMenu;
        _inputField.OnEndEdit += OnEndEditHandler;
        _inputField.Node.SetActive(false);
        _tabGroup.onChanged = OnChangedHandler;
        // The template follows the current tab, so _tabIndex must be set before the list is
        // rebuilt.
        _vList.GetItemPrefabIndex = _ => _tabIndex;
        _vList.OnRequestItem = OnRequestItem;
        _infoBar.OnDropDownListChange += OnDropDownListChangeHandler;
        _noDataView.SetActive(false);
        _otherView.Node.SetActive(false);
        // Card, visitor view and tabs stay hidden until CheckPermission knows whether the clan is
        // the player's own.
        _card.SetActive(false);
        _tabGroup.Node.SetActive(false);
        HideMenu();
        base.OnAwake();
        foreach (var (name, handler) in Listeners)
            this.Hear(name, handler);
    }

    private static void Open(WinID id, object? param) => UIManager.Open(id, param);

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        // Only a boxed long is accepted: null or a boxed int closes the window again.
        if (openParams is not long id)
        {
            CloseWithoutParam();
            return;
        }
        _clanId = id;
        ShowTitle();
        // A look at a member of this clan can lead to another clan.
        if (_tabGroup.SelectedIndex == Members)
            OnChangedHandler(Members);
        else
            _tabGroup.SelectedIndex = Members;
        // The red mark stays until the applications tab is opened, where OnChangedHandler clears
        // the flag.
        _tabGroup.Buttons[Applications].SetRedIconStatus(ClanMgr.Instance.HadNewApply);
    }

    private void OnChangedHandler(int index)
    {
        _tabIndex = index;
        _infoBar.Node.SetActive(index == Members);
        _vList.ClearList();
        if (index == Members)
        {
            // The id is copied because _clanId may name another clan by the time the failure is
            // reported.
            long clan = _clanId;
            var request = ClanMgr.Instance.GetClanInfo(clan, OnClanInfo, () => OnClanMissing(clan));
            UILoading.ShowLoading(this, () => request.IsDone);
            return;
        }
        ClanMgr.Instance.HadNewApply = false;
        ClanMgr.Instance.GetApplyList(players =>
        {
            // The player may have gone back to the members meanwhile, and these rows would then
            // replace theirs.
            if (!this.IsAlive() || _tabIndex != Applications)
                return;
            _applyList = players;
            // A new list starts without old answers; otherwise somebody who applies again would
            // appear as already answered.
            _answers.Clear();
            _noDataView.SetActive(players.Count == 0);
            _vList.Rebuild(players.Count);
        });
    }

    /// <summary>It may be gone. Nobody is held before an empty window.</summary>
    private void OnClanMissing(long clan)
    {
        // A failure no longer matters once the window is gone or closed, or shows another clan.
        if (!this.IsAlive() || !IsOpened || clan != _clanId)
            return;
        // If this clan is already on show from an earlier request, the window stays: with 7 in
        // _data and 7 missing nothing happens, with 9 missing it closes.
        if (_data?.familyId != clan)
            CloseWithoutParam();
    }

    private void OnClanInfo(ClanData clan)
    {
        if (!this.IsAlive() || _tabIndex != Members || clan.familyId != _clanId)
            return;
        _data = clan;
        FillCard(clan);
        CheckPermission(clan);
        ShowMembers(clan);
    }

    private void ShowMembers(ClanData clan)
    {
        // Rows are looked up by index in this same list, so it must be sorted in place before the
        // rebuild.
        clan.memberList.Sort(_curIndex == 0 ? SortByToday : SortByWeek);
        _vList.Rebuild(clan.memberList.Count);
    }

    /// <summary>
    /// Lower position numbers come first, and within a position the higher score does, because b is
    /// compared with a. Scores of 10 and 40 at position 3 come out as 40, 10, both after a position
    /// 1 with score 0.
    /// </summary>
    private static int SortByToday(ClanMemberInfoData a, ClanMemberInfoData b) =>
        a.position != b.position ? a.position.CompareTo(b.position) : b.todayRankScore.CompareTo(a.todayRankScore);

    private static int SortByWeek(ClanMemberInfoData a, ClanMemberInfoData b) =>
        a.position != b.position ? a.position.CompareTo(b.position) : b.weekRankScore.CompareTo(a.weekRankScore);

    private static bool IsOwn(ClanData clan) => Player.FamilyId == clan.familyId;
    private static bool IsChief(ClanData clan) => IsOwn(clan) && Player.FamilyPosition == (int)ClanPosition.Chief;

    /// <summary>
    /// The title uses _clanId rather than _data, because it is set before the clan's details
    /// arrive.
    /// </summary>
    private void ShowTitle() =>
        _titleText.Content = Language.GetText(Player.FamilyId == _clanId ? "Clan.MemberView.Self.Title" : "Clan.MemberView.Other.Title", true);

    private void FillCard(ClanData clan)
    {
        // The hint may still be visible from an empty list of applications.
        _noDataView.SetActive(false);
        _clanNameText.Content = clan.name;
        ShowSlogan(clan);
        _memberNumText.Content = StringUtils.Format("{0}/{1}", clan.memNum, ClanData.maxMem);
        _infoBar.SetData(clan);
        _clanIcon.Sprite = UserInfoPanel.ClanIcon(clan.icon);
        if (clan.recruited != 0)
            LockRecruit();
    }

    /// <summary>A chief who has said nothing yet sees what the pen is for.</summary>
    private void ShowSlogan(ClanData clan) =>
        _sloganText.Content = string.IsNullOrEmpty(clan.notice) && IsChief(clan) ? Language.GetText("Clan.MemberView.Slogan.Hint") : clan.notice;

    private void LockRecruit()
    {
        Utils.SetButtonLocked(_recruitBtn, true);
        _recruitText.Content = Language.GetText("Clan.MemberView.Recruited.Btn", true);
    }

    /// <summary>
    /// Besides the clan, this reads the player's own position, so it has to run again when that
    /// changes, as in OnResign.
    /// </summary>
    private void CheckPermission(ClanData clan)
    {
        bool isOwn = IsOwn(clan);
        var position = (ClanPosition)Player.FamilyPosition;
        bool isChief = IsChief(clan);
        _settingBtn.Node.SetActive(isChief);
        _clanNameEditBtn.Node.SetActive(isChief);
        _sloganEditBtn.Node.SetActive(isChief);
        _recruitBtn.Node.SetActive(isChief);
        // The position counts only in the own clan: a vice chief of clan 7 who looks at clan 9
        // gets no tabs.
        bool isLeader = isChief || isOwn && position == ClanPosition.ViceChief;
        _tabGroup.Node.SetActive(isLeader);
        _infoBar.ShowCount(!isLeader);
        _quitBtn.Node.SetActive(isOwn);
        _card.SetActive(isOwn);
        _otherView.Node.SetActive(!isOwn);
        if (!isOwn)
            _otherView.SetData(clan);
    }

    private void OnRequestItem(VirtualListItem item)
    {
        // Without data the comparison with null is false, so the row is left alone; the same holds
        // for an index past the end.
        if (item.PrefabIndex == Members && item.Index < _data?.memberList.Count)
            item.gameObject.Get<ClanMemberItem>()!.SetData(_data.memberList[item.Index], _curIndex);
        else if (item.PrefabIndex == Applications && item.Index < _applyList.Count)
            item.gameObject.Get<ClanApplyItem>()!.SetData(_applyList[item.Index], _answers);
    }

    private void OnDropDownListChangeHandler(object? choice)
    {
        if (choice is not DropDownListData data || data.index == _curIndex)
            return;
        // The choice is kept even before the clan has arrived, and OnClanInfo then sorts by it.
        _curIndex = data.index;
        if (_data is { } clan)
            ShowMembers(clan);
    }

    private void EditSlogan()
    {
        // The field opens over the present slogan, so that the chief edits it instead of starting
        // from nothing.
        _inputField.Node.SetActive(true);
        _inputField.Content = _data?.notice ?? "";
        _inputField.Select();
    }

    private void OnEndEditHandler(string text)
    {
        _inputField.Node.SetActive(false);
        if (_data is not { } clan)
            return;
        // The slogan is changed and shown before the request is sent; the clan's other settings go
        // along unchanged, as the update takes the whole setup.
        clan.notice = text;
        ShowSlogan(clan);
        ClanMgr.Instance.DoClanUpdate(clan.name, clan.icon, clan.joinOp, clan.joinStar, text, 0, 0, null);
    }

    /// <summary>
    /// The tip needs no window and is shown even after this one is gone; only the button has to be
    /// checked for.
    /// </summary>
    private void Recruit() => ClanMgr.Instance.DoRecruit(() =>
    {
        TopTip.Show(Language.GetText("Clan.MemberView.Recruit.Success", true), 2);
        if (this.IsAlive())
            LockRecruit();
    });

    private void Quit()
    {
        // A chief with other members gets only a message. Alone, with memNum 1, he goes on to the
        // quit window, as does a member who is not chief.
        if (Player.FamilyPosition == (int)ClanPosition.Chief && _data?.memNum > 1)
            UICommonDialogSnout.Show(new UICommonDialogSnoutParam(Language.GetText("Clan.MemberView.Quit.Chief.Confirm", true)));
        else
            Open(WinID.UIClanQuitPanel, _data);
    }

    private void OnShowMenu(object? args)
    {
        if (args is not OperationMenuData data)
            return;
        _operationMenuViewBtn.Node.SetActive(true);
        _operationMenu.SetData(data);
        var menu = _operationMenu.Node;
        // The menu's place comes in screen coordinates and LocalPosition is relative to the
        // parent, so it is converted to world and then to local.
        menu.LocalPosition = menu.Parent!.WorldToLocal(Screens.ScreenToWorld(data.menuPos));
    }

    private void OnHideMenu(object? _) => HideMenu();
    /// <summary>
    /// The menu is a child of this layer, so hiding the layer hides both, and a click on the layer
    /// closes the menu.
    /// </summary>
    private void HideMenu() => _operationMenuViewBtn.Node.SetActive(false);
    private void OnClanInfoChange(object? _) => CloseWithoutParam();

    /// <summary>
    /// The event's argument is not used: the card is redrawn from _data, while the list and the
    /// permissions stay as they are.
    /// </summary>
    private void OnClanInfoUpdate(object? _)
    {
        if (_data is { } clan)
            FillCard(clan);
    }

    private void OnKickOut(object? gone)
    {
        if (_data is not { } clan || gone is not ClanMemberInfoData member)
            return;
        // The member is matched by Uid, so the event may carry another object for the same player.
        // Removing one keeps the order, and no new sort is needed.
        clan.memberList.RemoveAll(other => other.baseData.Uid == member.baseData.Uid);
        FillCard(clan);
        _vList.Rebuild(clan.memberList.Count);
    }

    private void OnResign(object? args)
    {
        if (_data is not { } clan || args is not ResignData resign)
            return;
        // The one who resigns becomes a plain member and the successor chief; the others keep
        // their positions.
        foreach (var member in clan.memberList)
            if (member.baseData.Uid == resign.FromUid)
                member.position = (int)ClanPosition.Member;
            else if (member.baseData.Uid == resign.ToUid)
                member.position = (int)ClanPosition.Chief;
        // This must precede CheckPermission, which reads the player's position and then takes the
        // chief's buttons away.
        if (resign.FromUid == Player.Uid)
            Player.FamilyPosition = (int)ClanPosition.Member;
        CheckPermission(clan);
        // Position is the first sort key, so the new chief moves up only after sorting again.
        ShowMembers(clan);
    }
}
