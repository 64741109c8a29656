/*
 * Runs the clan's chat tab: the head with level and sign-in box, the talk, and the buttons for
 * members and help. Each OnEnable resets the marks and, through the base class, calls GetData,
 * whose Load routine fetches the donation data, cleans the talk and draws the view before it
 * reports that it is done. Between loads, events redraw the head or the level alone. Load and
 * OnAsked write _energyDonateInfo, and CountDown turns it into the time left and the lock on the
 * energy button.
 */
using System.Collections;
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>The clan at a glance, its talk, and what members ask of each other.</summary>
public sealed class ClanChatRoomView : ClanTabView
{
    private const string BoxIdle = "huifu", BoxOpens = "kaiqi", BoxOpen = "yikaiqi";

    [Child("Head/Icon")] private Image _clanIcon = null!;
    [Child("Head/Name")] private Text _clanNameText = null!;
    [Child("Head/Id")] private Text _clanIdText = null!;
    [Child("Head/Level")] private Text _levelText = null!;
    [Child("Head/Stars/Text")] private Text _startText = null!;
    [Child("Head/Bar/Fill")] private UIFillSlicedImage _progressBar = null!;
    [Child("Head/Bar/Text")] private Text _progressText = null!;
    [Child("Head/Sign")] private Button _signBtn = null!;
    [Child("Head/Sign/Box")] private ClipPlayer _boxAnimation = null!;
    [Child("Talk")] private ClanChatComponent _chat = null!;
    [Child("Foot")] private UIChatFoot _foot = null!;
    [Child("Members")] private Button _memberBtn = null!;
    [Child("Members/RedMark")] private Node _redDot = null!;
    [Child("AskItems")] private Button _propsAskBtn = null!;
    [Child("AskItems/RedMark")] private Node _msgRedDot = null!;
    [Child("AskEnergy")] private Button _energyAskBtn = null!;
    [Child("AskEnergy/Text")] private Text _btnText = null!;
    [Child("AskEnergy/Time")] private Text _timeText = null!;
    [Child("OperationMenuView")] private FriendOperationMenu _operationMenu = null!;

    private ClanDonateInfo? _energyDonateInfo;
    private Routine? _countDown;
    private bool _isAsking;

    private static long Now => GameManager.Instance.gameSocket.GetServerTimeSeconds();

    private (string Name, Action<object?> Handler)[] _listeners = [];

    protected override void Awake()
    {
        _memberBtn.OnClick += () =>
        {
            _redDot.SetActive(false);
            Open(WinID.UIClanMemberPanel, Global.UserData.FamilyId);
        };
        _signBtn.OnClick += () => ClanMgr.Instance.GetSignReward(OnSigned);
        _energyAskBtn.OnClick += AskForEnergy;
        _propsAskBtn.OnClick += () =>
        {
            _msgRedDot.SetActive(false);
            CoroutineProxy.Start(OpenRequests());
        };
        _foot.SetChatType(MyChatMgr.RoomType.Union);
        _operationMenu.HideMenu();
        _listeners =
        [
            (EventNames.ClanActivenessChangeEvent, _ => InitLevelAndProgressView()),
            (EventNames.ClanInfoUpdateEvent, _ => InitHead()),
            (EventNames.ChatAvatarClicked, OnAvatarClicked),
            (EventNames.ClanDonateMsgUpdate, _ => _msgRedDot.SetActive(true)),
        ];
        foreach (var (name, handler) in _listeners)
            this.Hear(name, handler);
    }

    private static void Open(WinID id, object? param = null) => UIManager.Open(id, param);

    private static IEnumerator OpenRequests()
    {
        yield return ClanDonateMgr.Instance.RequestClanDonateInfo(Global.UserData.FamilyId, null);
        yield return UIManager.Instance.OpenWin(WinID.ClanDonatePopup);
    }

    protected override void OnEnable()
    {
        _isAsking = false;
        _redDot.SetActive(ClanMgr.Instance.HadNewApply);
        _msgRedDot.SetActive(false);
        // Only who comes here sees them at once: the talk is also filled anew while somebody is writing.
        if (ClanDonateMgr.Instance.isHadMessage)
            Open(WinID.ClanDonateMsg);
        MyChatMgr.Instance.IsUnionChating = true;
        // The base starts the loading from here, so the marks and IsUnionChating are set first.
        base.OnEnable();
    }

    protected override void OnDisable()
    {
        // The view can be disabled after the chat manager is gone, so the instance is tested
        // before it is written to.
        if (MyChatMgr.Instance != null)
            MyChatMgr.Instance.IsUnionChating = false;
    }

    protected override void GetData(Action onDone)
    {
        // Joining is started but not waited for. The chat reports through NeedWait4Rebuild whether
        // the room is ready, so the head and the energy button do not depend on it.
        MyChatMgr.Instance.CheckAndJoinRoom(MyChatMgr.RoomType.Union);
        StartRoutine(Load(onDone));
    }

    private IEnumerator Load(Action onDone)
    {
        var donations = ClanDonateMgr.Instance;
        yield return donations.RequestConfig();
        // Looks for the UserData entry for which help was already asked (helpTimestamp above 0).
        // If the reply is null or has no such entry, the value known so far stays, so that a
        // running countdown is not lost.
        yield return donations.RequestClanDonateInfo(Global.UserData.FamilyId, data =>
            _energyDonateInfo = data?.Infos.Find(static info => info is { moduleType: ModuleType.UserData, helpTimestamp: > 0 }) ?? _energyDonateInfo);
        // Cleaning comes before the next request, because Askers lists the senders of the requests
        // still in the room, and before RebuildContent, because the rows are read from the same
        // list by index.
        ClanRoomCleaner.Clean(Now);
        yield return donations.RequestQueryAskPropsInfo(Global.UserData.FamilyId, ClanRoomCleaner.Askers, null);
        ShowEnergyTime();
        _chat.RebuildContent();
        InitHead();
        onDone();
    }

    private void InitHead()
    {
        if (ClanMgr.Instance.SelfClanData is not { } clan)
            return;
        _signBtn.Enabled = !clan.isSigned;
        _clanNameText.Content = clan.name;
        _clanIcon.Sprite = UserInfoPanel.ClanIcon(clan.icon);
        _clanIdText.Content = StringUtils.Format("{0} {1}", Language.GetText("Clan.Chat.MemberInfo.ClanId", true), clan.familyId);
        _startText.Content = clan.totalStar.ToString(CultureInfo.InvariantCulture);
        _boxAnimation.Play(clan.isSigned ? BoxOpen : BoxIdle, loop: true);
        InitLevelAndProgressView();
    }

    private void InitLevelAndProgressView()
    {
        if (ClanMgr.Instance.SelfClanData is not { } clan)
            return;
        long gathered = clan.CurLevelActiveness;
        clan.SetUpgradeActiveness();
        // Read only after SetUpgradeActiveness, which sets the value anew for the clan.
        long needed = clan.UpgradeActiveness;
        _progressText.Content = needed < 0 ? Language.GetText("Clan.MemberView.Points.Max", true) : StringUtils.Format("{0}/{1}", gathered, needed);
        // A negative need shows the text for the highest level, and zero or less fills the bar,
        // which also avoids dividing by zero. With 150 gathered of 600 the bar stands at 0.25;
        // without the cast to float the whole-number division would give 0.
        _progressBar.sliceFillAmount = needed <= 0 ? 1 : gathered / (float)needed;
        _levelText.Content = StringUtils.FormatLanguage("Common.Level", clan.Level);
    }

    private void OnSigned()
    {
        if (!this.IsAlive())
            return;
        _signBtn.Enabled = false;
        _boxAnimation.Play(BoxOpens);
    }

    private void AskForEnergy()
    {
        // Without an earlier request endTimestamp is null, and a comparison with null is false, so
        // the first ask goes through. _isAsking stops a second tap while the answer is still out.
        if (_isAsking || !ClanRequests.CheckRoom() || _energyDonateInfo?.endTimestamp > Now)
            return;
        _isAsking = true;
        Utils.SetButtonLocked(_energyAskBtn, true);
        var request = new ClanDonateParam(ModuleType.UserData, PropertyNames.Energy, 0);
        CoroutineProxy.Start(ClanRequests.Ask(request, PropertyType.Energy, OnAsked));
    }

    /// <summary>
    /// A null reply means there is nothing new to record, yet the time is drawn all the same:
    /// CountDown is what unlocks the button again. The answer can come after the view is gone, so
    /// the record is updated first and the screen is touched only if the view is alive.
    /// </summary>
    private void OnAsked(FamilyHelpRsp? reply)
    {
        _isAsking = false;
        if (reply != null)
        {
            _energyDonateInfo ??= new ClanDonateInfo { moduleType = ModuleType.UserData };
            (_energyDonateInfo.helpTimestamp, _energyDonateInfo.helpInterval) = (reply.CreateTime, reply.HelpInterval);
        }
        if (this.IsAlive())
            ShowEnergyTime();
    }

    private void ShowEnergyTime()
    {
        // Only one countdown may run, or two would write to the same text and lock.
        StopRoutine(_countDown);
        if (Node.IsActive)
            _countDown = StartRoutine(CountDown());
    }

    private IEnumerator CountDown()
    {
        // The time left is worked out from the server's clock on each round, not counted down, so
        // late ticks do not add up. With an end of 1000 and a clock at 940 it shows 60 seconds.
        // Without a request the end counts as 0, the loop is skipped and the button is freed at
        // once.
        for (long left; (left = (_energyDonateInfo?.endTimestamp ?? 0) - Now) > 0;)
        {
            Show(StringUtils.SecondToHMS(left));
            yield return Yielders.GetWaitForSeconds(1);
        }
        Show("");

        void Show(string time)
        {
            _timeText.Content = time;
            _btnText.Node.SetActive(time.Length == 0);
            // An ask still on its way keeps the lock even when no time is running.
            Utils.SetButtonLocked(_energyAskBtn, time.Length > 0 || _isAsking);
        }
    }

    /// <summary>
    /// The pattern also turns away a null argument, missing player data and a uid of 0, so the menu
    /// opens only for a real player.
    /// </summary>
    private void OnAvatarClicked(object? argument)
    {
        // A talk with one friend may lie over the clan's.
        if (argument is UIChatCenterUserAvatarClickedParam { baseData.Uid: not 0 } tapped && UIManager.Instance.GetTopWinID() == WinID.UIClanMainPanel)
            _operationMenu.Show(new FriendOperationMenuParam(tapped.baseData, tapped.position, OprMenuFromType.Clan, tapped.content));
    }
}
