/*
 * Shows the stock of pieces, the sets they buy, the trades used and the time left, and leads to
 * friends and messages. OnAwake connects buttons, ad tag and listeners; OnOpen rebuilds the stock
 * and restarts the countdown. A finished exchange refreshes stock, sets and count. A changed piece
 * count redraws only the stock here, because each CoinMinerExchangeItem listens for that event
 * itself.
 */
namespace Snoutkin.Client;

/// <summary>The pieces found in the mine, and the boxes that whole sets of them buy.</summary>
public sealed class CoinMinerExchangePanel : UIWin
{
    /// <summary>
    /// Pieces are numbered 1 to 6, and CoinMinerFeature registers the same numbers; another kind
    /// has to be added in both places.
    /// </summary>
    private const int PieceKinds = 6;
    private const string MoreTrades = SceneSubsidyNames.CoinMinerExchangeNotEnough;

    [Child("Panel/Content/Trade")] private Button _exchangeBtn = null!;
    [Child("Panel/Content/Messages")] private Button _msgBtn = null!;
    [Child("Panel/Content/Messages/RedMark")] private Node _redDot = null!;
    /// <summary>
    /// Set to 1 on opening and raised before each use, so the first request for the friend list
    /// sends 2, the next 3.
    /// </summary>
    private int _friendsAsked;
    [Child("Panel/Content/Time/Text")] private Text _timeText = null!;
    [Child("Panel/Content/Count")] private Text _exchangeCountText = null!;
    [Child("Panel/Content/Sets")] private Node _sets = null!;
    [Child("Panel/Content/Stock")] private Node _stock = null!;
    [Child("Panel")] private Node _containerRT = null!;
    [Child("Tag")] private HangTagAnchor _hangTag = null!;
    [Child("AdView")] private Node _adView = null!;

    private CoinMinerExchangeItem[] _exchangeItems = [];
    private RewardPreviewItem[] _pieceList = [];
    private readonly List<RewardItemData> _rewardItems = [];
    private Routine? _countdown;

    private static CoinMinerMgr Miner => CoinMinerMgr.Instance;

    private (string Name, Action<object?> Handler)[] Listeners =>
    [
        (EventNames.CoinMinerExchangeEvent, OnExchange),
        (EventNames.MinePieceNumChange, OnPieceNumChange),
        (EventNames.CoinMinerTradeEvent, OnTrade),
    ];

    protected override void OnAwake()
    {
        base.OnAwake();
        _exchangeItems = [.. _sets.GetAllInChildren<CoinMinerExchangeItem>()];
        _pieceList = [.. _stock.GetAllInChildren<RewardPreviewItem>()];
        _exchangeBtn.OnClick += OnFriends;
        _msgBtn.OnClick += OnMessages;
        _hangTag.Init(_containerRT, OnAdBtnClickHandle);
        SceneSubsidyMgr.Instance.AddSceneSubsidyWatcher(MoreTrades, data =>
        {
            // Missing data counts as no offer. The tag is hidden only while it is active, since
            // the routine is started on the tag itself.
            if (data?.IsCanPopup() != true && _hangTag is { IsActiveAndEnabled: true })
                _hangTag.StartRoutine(_hangTag.HideTag());
        }, _adView);
        foreach (var (name, handler) in Listeners)
            this.Hear(name, handler);
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        _friendsAsked = 1;
        _redDot.SetActive(Miner.HadMessage);
        // Each kind starts with 0, so pieces the player does not own are listed as well; InitProps
        // then fills in the owned numbers. Refresh therefore has to follow the loop.
        _rewardItems.Clear();
        for (int kind = 1; kind <= PieceKinds; kind++)
            _rewardItems.Add(new RewardItemData(PropertyNames.MinePiece + kind, 0, 0));
        Refresh();
        // A countdown left from an earlier opening would go on writing to the same text beside the
        // new one.
        _countdown?.Stop();
        // Leaves the time blank if there is no activity data to count down from.
        _timeText.Content = "";
        if (ActivityCenterMgr.Instance.GetActivityData(ActivityName.CoinMiner) is { } activity)
            _countdown = this.CountDown(_timeText, () => activity.LeftSecond);
        if (SceneSubsidyMgr.Instance.IsTriggerEnable(MoreTrades))
            StartRoutine(_hangTag.ShowTag(0));
    }

    private void Refresh()
    {
        InitProps();
        InitExchangeItem();
        ShowCount();
    }

    private void ShowCount() => _exchangeCountText.Content = StringUtils.Format("{0}/{1}", Miner.Data.TradeNum, Miner.Data.MaxTradeNum);

    private void OnAdBtnClickHandle() => SceneSubsidyMgr.Instance.Trigger(MoreTrades, (_, isRewarded, answer) =>
    {
        // An ad that brought no reward, or an answer of another type, leaves the trade limit as it
        // was.
        if (!isRewarded || answer is not AdvertisingRewardRsp rsp)
            return;
        // The new limit is kept even if the panel is gone by now; only the text needs a living
        // panel.
        Miner.Data.MaxTradeNum = rsp.MiningTradeNum;
        if (this.IsAlive())
            ShowCount();
    });

    private void InitProps()
    {
        for (int i = 0; i < _rewardItems.Count; i++)
        {
            if (Miner.GetPropItem(_rewardItems[i].PropertyName) is { } owned)
                _rewardItems[i].SetNum(owned.Num);
            // The layout may have fewer places than there are kinds; those beyond it are counted
            // but not shown.
            if (i < _pieceList.Length)
                _pieceList[i].SetItem(_rewardItems[i]);
        }
    }

    private void InitExchangeItem()
    {
        // Items without a set get null and hide themselves; sets beyond the number of items are
        // not shown.
        for (int i = 0; i < _exchangeItems.Length; i++)
            _exchangeItems[i].SetData(Miner.exchangeItemData.ElementAtOrDefault(i));
    }

    private void OnMessages()
    {
        // Cleared in the manager as well as on screen, because OnOpen sets the mark from this
        // flag.
        Miner.HadMessage = false;
        _redDot.SetActive(false);
        TradeSystemMgr.OpenMsgListPanel(TradeSource.CoinMiner);
    }

    private void OnFriends() => TradeSystemMgr.Instance.ShowTradeFriendList(new TradeFriendListParams(TradeSource.CoinMiner, null, 0, ++_friendsAsked));

    private void OnExchange(object? _) => Refresh();
    private void OnPieceNumChange(object? _) => InitProps();
    private void OnTrade(object? _) => _redDot.SetActive(true);
}
