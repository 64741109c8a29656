/*
 * Builds the window of the treasure hunt, opens and closes it, and leads a new player through the
 * guide. OnAwake binds the buttons and events once; OnOpen then loads activity, bets and cells,
 * and starts the guide for newcomers. The state of the hunt itself lives in the manager's Data,
 * which the spin, bet and stage code reads and changes too. When the window is disabled, LeavePlay
 * ends whatever is still running.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>The hunt's board: twelve cells round the grand prize, the bet, and the stage that the points fill.</summary>
public sealed partial class UITreasureHuntMainView : UIWin
{
    private const string logTag = "[UITreasureHuntMainView]";

    [Child("CloseButton")] private Button _closeBtn = null!;
    [Child("Help")] private Button _helpBtn = null!;
    [Child("Board/Center/CardButton")] private Button _cardBtn = null!;
    [Child("Board/Center/Card")] private RewardPreviewItem _centerRewardItem = null!;
    [Child("Board/Cells")] private Node _cells = null!;
    [Child("Time/Text")] private Text _leftTimeText = null!;
    [Child("Complete")] private Text _completeTipText = null!;
    [Child("Progress")] private TreasureHuntProgress _progressbar = null!;
    [Child("Money")] private UserAssetNode _money = null!;
    [Child("Diamond")] private UserAssetNode _diamond = null!;
    [Child("Money/Icon")] private Node _moneyTrans = null!;
    [Child("Progress/Score")] private Node _scoreTrans = null!;

    private List<TreauserHuntGirdItem> _girdItems = [];
    private ActivityData? actData;
    private RewardItemData? _centerRewardData;
    /// <summary>
    /// _isScoreGuideComplete is false only while the guide has the light held; _isStartGuide is
    /// true from the start of the guide until its complete event.
    /// </summary>
    private bool _isScoreGuideComplete = true, _isStartGuide;

    private static TreasureHuntData _data => TreasureHuntMgr.Instance.Data;

    protected override void OnAwake()
    {
        base.OnAwake();
        // BindPlay builds the light from the count of these cells, so they must be found before it
        // is called.
        _girdItems = _cells.GetAllInChildren<TreauserHuntGirdItem>();
        _closeBtn.OnClick += OnCloseBtnClickHandle;
        _helpBtn.OnClick += OnHelpBtnHandle;
        _cardBtn.OnClick += OnCardBtnClickHandle;
        _centerRewardItem.DisableClick();
        BindBets();
        BindPlay();
        CommonAnimationHelper.Instance.RegisterDynamicTarget(PropertyNames.Money, _moneyTrans);
        CommonAnimationHelper.Instance.RegisterDynamicTarget(PropertyNames.TreasureHuntScore, _scoreTrans);
        this.Hear(EventNames.MoneyChanged, _ => _money.TweenTo(Global.UserData.Money.ValueOnShow));
        this.Hear(EventNames.DiamondChanged, _ => _diamond.TweenTo(Global.UserData.Diamond.ValueOnShow));
        this.Hear(EventNames.TreasureHuntScoreGuideComplete, _ => _isScoreGuideComplete = true);
        this.Hear(EventNames.TreasureHuntGuideCompleteEvent, _ =>
        {
            _isStartGuide = false;
            // NewGuide decides between price and free label, so they are set again when the guide
            // ends.
            InitCostMoneyView();
        });
        this.Hear(EventNames.ReceiveGuardCardEvent, _ => StartRoutine(InitGuardCardInfo()));
    }

    protected override void OnWinEnable()
    {
        base.OnWinEnable();
        Host.Current.KeepAwake = true;
    }

    protected override void OnWinDisable()
    {
        base.OnWinDisable();
        LeavePlay();
        Host.Current.KeepAwake = false;
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        // InitView reads one entry of Cells for each place on the board, so eleven entries for
        // twelve places would run past the end.
        if (_data.Cells.Count < _girdItems.Count)
        {
            CloseWithoutParam();
            return;
        }
        actData = ActivityCenterMgr.Instance.GetActivityData(ActivityName.TreasureHunt);
        // The bet has to be known first, because InitView hands _betNum to the cells.
        InitBet();
        InitView();
        // The routine runs on CoroutineProxy, not on the window, so closing the window does not
        // cut it off while the clouds are shut.
        if (_data.NewGuide)
            CoroutineProxy.Start(Welcome());
    }

    private void InitView()
    {
        _centerRewardData = _data.GetCenterRewardItemData();
        for (int i = 0; i < _girdItems.Count; i++)
            _girdItems[i].SetData(i, _data.Cells[i], _betNum);
        RefreshView();
        _completeTipText.Node.SetActive(false);
        _progressbar.Node.SetActive(true);
        _progressbar.SetData();
        _money.SetValue(Global.UserData.Money.ValueOnShow);
        _diamond.SetValue(Global.UserData.Diamond.ValueOnShow);
        InitCostMoneyView();
        // Stages that were full but unpaid when the window last closed are claimed now. No spin
        // can start until that is done, and a hunt already complete goes straight to Finish.
        StartRoutine(GetStageReward());
        this.CountDown(_leftTimeText, () => actData?.LeftSecond ?? 0, write: StringUtils.SecondToHMS);
        StartRoutine(InitGuardCardInfo());
    }

    /// <summary>The clouds open again whatever becomes of the window.</summary>
    private IEnumerator Welcome()
    {
        _isScoreGuideComplete = false;
        yield return ScreenTransitionCloud.CloudShow();
        try
        {
            bool isRead = false;
            yield return UIManager.Instance.OpenWin(WinID.SnoutTipsDialog, _ => isRead = true, new SnoutTipsDialogData(tips2: Language.GetText("TreasureHunt.Guide.Tips1")));
            // The second condition covers a dialog that goes away without its callback; otherwise
            // the clouds would stay closed.
            yield return Wait.Until(() => isRead || !UIManager.Instance.IsWinShowing(WinID.SnoutTipsDialog));
        }
        finally
        {
            ScreenTransitionCloud.HideCloud();
        }
        // Since the routine outlives the window, it has to see for itself whether there is still
        // something to guide through.
        if (!this.IsAlive() || !Node.IsActive)
            yield break;
        GuideMgr.Instance.ActiveGuide(GuideID.TreasureHunt);
        _isStartGuide = true;
    }

    /// <summary>What the guide waits for will not come.</summary>
    private void BreakGuide()
    {
        // Both flags are needed: NewGuide can be off already while the guide that Welcome started
        // is still on the screen. Once neither is set, another call does nothing.
        if (!_data.NewGuide && !_isStartGuide)
            return;
        (_data.NewGuide, _isScoreGuideComplete) = (false, true);
        GuideMgr.Instance.StopGuide(GuideID.TreasureHunt);
        // The flags are changed before the event goes out, because its listener calls
        // InitCostMoneyView, which reads NewGuide.
        EventCenter.Invoke(EventNames.TreasureHuntGuideCompleteEvent);
    }

    private IEnumerator InitGuardCardInfo()
    {
        // The request belongs to GuardCardMgr, so it goes on if the window closes; this routine
        // only waits for the result and then fills the centre.
        if (!GuardCardMgr.Instance.HasInitGuardCardInfo)
            GuardCardMgr.Instance.StartRoutine(GuardCardMgr.Instance.RequestGuardCardInfo(null));
        yield return Wait.Until(static () => GuardCardMgr.Instance.HasInitGuardCardInfo);
        if (_centerRewardData != null)
            _centerRewardItem.SetItem(_centerRewardData);
    }

    public override void HandlerForBackButton() => OnCloseBtnClickHandle();

    private void OnCloseBtnClickHandle()
    {
        // Closing is refused while the light runs or the guide is on, but not while a reward is
        // being collected. IsBusy covers that time as well.
        if (!_run.IsRunning && !_data.NewGuide)
            CloseWithoutParam();
    }

    protected internal override bool IsBusy => _run.IsRunning || _isGetRewarding;

    private void OnHelpBtnHandle()
    {
        if (!_data.NewGuide)
            UIManager.Open(WinID.UICommonHelpPanel, new UICommonHelpPanelParam(Language.GetText("TreasureHunt.HelpContent")));
    }

    private void OnCardBtnClickHandle()
    {
        if (IsBusy || _data.NewGuide || _centerRewardData is not { } prize)
            return;
        var card = GuardCardMgr.Instance.GetGuardCardCardDataById(prize.SubKey);
        // The card shows the points still missing for the last stage: 900 needed and 640 reached
        // leaves 260, and a higher score leaves 0.
        UIManager.Open(WinID.UIFinalCardDetail, new FinalCardShowParam(card, Math.Max(0, _data.Awards[^1].Score - _data.Score)));
    }
}
