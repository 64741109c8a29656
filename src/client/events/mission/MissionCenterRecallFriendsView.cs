/*
 * Runs the page that calls friends back, with its rows, its reward boxes and the help window.
 * OnEnable has the manager ask the server, and ShowData then fills boxes, bar and list from the
 * manager's RecallFriendsData. A tick is kept in RecallItemData, not in the row, and rows and the
 * select-all button tell each other of changes through EventCenter. Recall sends a message to the
 * chosen friends; once it is out, OnSent records them, takes them off the list and reports them to
 * the server.
 */
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>Calls friends who have stopped playing.</summary>
public sealed class MissionCenterRecallFriendsView : Component
{
    private const float AllFriends = 10, TipSeconds = 2;
    private const string EnergyIcon = "<quadType=image id=EnergyIcon assetId=energy assetType=objCache w=30 h=30/>";

    [Child("Content")] private Node _contentView = null!;
    [Child("Content/Boxes/Gifts")] private Node _gifts = null!;
    [Child("Content/Boxes/Bar/Fill")] private UIFillSlicedImage _progressBar = null!;
    [Child("Content/List")] private VirtualList _vList = null!;
    [Child("Content/All")] private UICheckButton _selectAllBtn = null!;
    [Child("Content/Recall")] private Button _recallBtn = null!;
    [Child("Content/Help")] private Button _helpBtn = null!;
    [Child("Content/None")] private Node _tipsText = null!;
    [Child("Content/Reward/Num")] private Text _rewardNumText = null!;
    [Child("RewardTips")] private CommonRewardTipsViewContainer _rewardTipsView = null!;
    [Child("NoData")] private Node _noDataView = null!;

    private List<RecallFriendsGiftBox> _giftBoxs = [];

    private static MissionCenterMgr Mgr => MissionCenterMgr.Instance;
    /// <summary>
    /// Once data is there this is the manager's own list, so removing from it changes what the
    /// manager holds. Before that it is a new empty list at every call.
    /// </summary>
    private static List<RecallItemData> Friends => Mgr.RecallFriendsData?.Friends ?? [];

    protected override void Awake()
    {
        _giftBoxs = _gifts.GetAllInChildren<RecallFriendsGiftBox>();
        _tipsText.SetActive(false);
        _vList.OnRequestItem = static item =>
        {
            // Friends is read afresh for each row, because a new answer replaces it and OnSent
            // shortens it. A row asked for past the end is left as it is.
            if (item.Index < Friends.Count)
                item.gameObject.Get<RecallFriendsListItem>()!.SetData(Friends[item.Index]);
        };
        _selectAllBtn.SetValueChangeCallback(static isSelected =>
        {
            Mgr.SelectedAllFriendsHandle(isSelected);
            // The event reaches rows that already exist. Rows filled later take their tick from
            // RecallItemData.Selected in SetData.
            EventCenter.Invoke(EventNames.RecallSelectAllFriends, isSelected);
        });
        _recallBtn.OnClick += Recall;
        _helpBtn.OnClick += ShowHelp;
        this.Hear(EventNames.ShowRewardTipsEvent, tips => _rewardTipsView.Show(tips, (25, 0)));
        this.Hear(EventNames.UpdateCheckBtnStatus, isSelected => _selectAllBtn.SetCheckBtnStatus(isSelected is true));
    }

    protected override void OnEnable()
    {
        _contentView.SetActive(!Global.IsGuest);
        _noDataView.SetActive(Global.IsGuest);
        // Locked until ShowFriends knows whether there is anybody to call.
        Utils.SetButtonLocked(_recallBtn, true);
        StartRoutine(Mgr.RequestCallbackInfo(_ =>
        {
            // The answer can come after the view is gone, and then there is nothing left to fill.
            if (this.IsAlive())
                ShowData(Mgr.RecallFriendsData!);
        }));
    }

    protected override void OnDisable() => _selectAllBtn.SetCheckBtnStatus(false);

    private void ShowData(RecallFriendsData data)
    {
        for (int i = 0; i < _giftBoxs.Count; i++)
        {
            // Boxes in the view and boxes in the data may differ in number: with 5 in the view and
            // 3 in the data, the last two are hidden.
            _giftBoxs[i].Node.SetActive(i < data.GiftBoxData.Count);
            if (i < data.GiftBoxData.Count)
                _giftBoxs[i].SetData(data.GiftBoxData[i]);
        }
        // AllFriends is a float, so 3 friends who came back fill 0.3 of the bar. Dividing by an
        // int would give 0 until the tenth.
        _progressBar.sliceFillAmount = data.SuccCallbackNum / AllFriends;
        _rewardNumText.Content = StringUtils.Format("+{0}", data.RecallRewardNum);
        ShowFriends();
    }

    /// <summary>
    /// Runs after an answer and again after a sending, so that the list, the text for an empty list
    /// and the lock on the button agree.
    /// </summary>
    private void ShowFriends()
    {
        _vList.Rebuild(Friends.Count);
        _tipsText.SetActive(Friends.Count == 0);
        Utils.SetButtonLocked(_recallBtn, Friends.Count == 0);
    }

    private void Recall()
    {
        var friends = Mgr.GetSendFriendsData();
        if (friends.Count == 0)
        {
            TopTip.Show(Language.GetText("Recall.Not.Selected", true), TipSeconds);
            return;
        }
        QuietMgr.Instance.SendQuiet(QuietMessageType.ReCall, friends, result =>
        {
            // A success that reached nobody counts as a failure. Nothing is recorded then, and the
            // friends stay on offer.
            if (result is { IsSucc: true, SendCount: > 0 })
                OnSent(friends);
            else
                TopTip.Show(Language.GetText("UI.quietMessage.sendfail", true), TipSeconds);
        }, false);
    }

    /// <summary>The friends have been told; the game's servers pay for it, whether this view is still there or not.</summary>
    private void OnSent(List<GameFriendData> friends)
    {
        // The ids are written in the same culture-free form as RecallRecord.IdOf, because the
        // record is later compared with it as text.
        string[] ids = [.. friends.Select(static friend => friend.Uid.ToString(CultureInfo.InvariantCulture))];
        RecallRecord.Add(ids);
        // This stands outside the check for a living view, so the friends leave the manager's list
        // even if the page has been closed. RecallFriendsData keeps its full list apart from this
        // one.
        Friends.RemoveAll(row => friends.Contains(row.FriendData));
        if (this.IsAlive())
        {
            _selectAllBtn.SetCheckBtnStatus(false);
            ShowFriends();
        }
        CoroutineProxy.Start(MissionCenterMgr.RequestFriendsCallback(string.Join(',', ids), Mgr.IsSelectedAll() ? 1 : 0, null));
    }

    private static void ShowHelp()
    {
        // The numbers in the help text come from the server's answer, so without one no window
        // opens.
        if (Mgr.RecallFriendsData is not { } data)
            return;
        RecallRecord.ClearToday();
        RecallRecord.ClearTotal();
        UIManager.Open(WinID.RecallFriendsHelpPanel, new UICommonHelpPanelParam(
            Language.GetText("RecallFriend.Help.Title", true), StringUtils.FormatLanguage("RecallFriend.Help.Content", data.RecallRewardNum, EnergyIcon,
                data.FriendRewardNum, EnergyIcon, data.FriendRewardNum, data.Day, data.Day, data.Max, data.Len, data.Build)));
    }
}

/// <summary>One friend, with a mark when called.</summary>
public sealed class RecallFriendsListItem : Component
{
    [Child("Stripe")] private Node _bg = null!;
    [Child("CheckButton")] private UICheckButton _checkBtn = null!;
    [Child("Avatar")] private PlayerAvatar _avatar = null!;
    [Child("Name")] private Text _nameText = null!;
    [Child("Energy")] private Text _energyNumText = null!;

    private RecallItemData? _data;

    protected override void Awake()
    {
        _checkBtn.SetValueChangeCallback(OnChanged);
        this.Hear(EventNames.RecallSelectAllFriends, isSelected => _checkBtn.SetCheckBtnStatus(isSelected is true));
    }

    public void SetData(RecallItemData data)
    {
        // Set before the tick: should the button report that change, OnChanged has to write to
        // this friend and not to the one the row showed before.
        _data = data;
        _bg.SetActive(data.Idx % 2 == 0);
        _checkBtn.SetCheckBtnStatus(data.Selected);
        _avatar.SetPlayerData(data.FriendData);
        _nameText.Content = data.FriendData.Name;
        _energyNumText.Content = StringUtils.Format("+{0}", MissionCenterMgr.Instance.RecallFriendsData?.FriendRewardNum);
    }

    private void OnChanged(bool isSelected)
    {
        // A row that has not been filled yet has no friend to keep the tick for.
        if (_data == null)
            return;
        // Has to be read before Selected changes. With 5 friends all ticked, unticking one makes
        // hadAll true and sends false; ticking the fifth makes the second test true and sends
        // true. Going from 2 to 3 sends nothing, as the select-all button stays unticked.
        bool hadAll = MissionCenterMgr.Instance.IsSelectedAll();
        _data.Selected = isSelected;
        if (hadAll || MissionCenterMgr.Instance.IsSelectedAll())
            EventCenter.Invoke(EventNames.UpdateCheckBtnStatus, isSelected);
    }
}

/// <summary>A box on the way; holding it shows what is inside.</summary>
public sealed class RecallFriendsGiftBox : Component
{
    [Child("Day")] private Text _numText = null!;
    [Child("DotDone")] private Node _dotDone = null!;
    [Child("Box")] private ClipPlayer _spine = null!;

    private RecallFriendsGiftBoxData? _data;

    protected override void Awake()
    {
        Get<PointerHandle>()!.PointerEventCallback = OnPointer;
        // The same object is shown again, since its Status follows Step, which can change after a
        // claim. Before the first data this does nothing, because SetData returns on null.
        this.Hear(EventNames.RecallClaimedReward, _ => SetData(_data));
    }

    public void SetData(RecallFriendsGiftBoxData? data)
    {
        if (data == null)
            return;
        _data = data;
        _numText.Content = data.CallNum.ToString(CultureInfo.InvariantCulture) + Language.GetText("MissionCenter.Recall.Unit");
        // The dot marks a number that has been reached, so it stays on after the box is claimed.
        _dotDone.SetActive(data.Status != RecallFriendsGiftBoxStatus.Normal);
        _spine.Play(data.Status switch
        {
            RecallFriendsGiftBoxStatus.Complete => "huifu",
            RecallFriendsGiftBoxStatus.Claimed => "yikaiqi",
            _ => "weikaiqi",
        }, loop: true);
    }

    private void OnPointer(PointEventData pointer)
    {
        // Without data the status is null and no case fits, so _data is there in each case below.
        // A Normal box shows its rewards while held, a Complete one is claimed on release but not
        // on a cancelled press, and a Claimed one does not react.
        switch (_data?.Status, pointer.EventType)
        {
            case (RecallFriendsGiftBoxStatus.Normal, PointEventType.Down):
                EventCenter.Invoke(EventNames.ShowRewardTipsEvent, new CommonRewardTipsData(Screens.WorldToScreen(Node.Position), Node, _data.Rewards));
                break;
            case (RecallFriendsGiftBoxStatus.Normal, PointEventType.Up or PointEventType.Cancel):
                EventCenter.Invoke(EventNames.HideRewardTipsEvent);
                break;
            case (RecallFriendsGiftBoxStatus.Complete, PointEventType.Up):
                // Started on the proxy, not on this box, so the claim does not hang on the page
                // staying open. Idx counts from 0.
                CoroutineProxy.Start(MissionCenterMgr.Instance.RequestGetCallbackReward(_data.Idx, null));
                break;
        }
    }
}

/// <summary>How calling friends works.</summary>
public sealed class RecallFriendsHelpPanel : UIWin
{
    [Child("Panel/Ribbon/Title")] private Text _titleText = null!;
    [Child("Panel/Content/RichText")] private RichText _contentText = null!;

    protected override void OnOpen(object? openParams)
    {
        // Other parameters, or none, leave both texts as they were.
        if (openParams is UICommonHelpPanelParam param)
            (_titleText.Content, _contentText.Content) = (param.Title, param.Content);
        base.OnOpen(openParams);
    }
}
