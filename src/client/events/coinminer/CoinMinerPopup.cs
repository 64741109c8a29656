/*
 * Runs the mine's window: it asks CoinMinerMgr for the state, then lets InitView show either the
 * map or the countdown between rounds. OnOpen asks once, while OnRenew goes through AskAnew, which
 * repeats the request if the player dug meanwhile. The first InitView also starts the greeting
 * with gift and guide. Map, countdown and window talk through events, which OnAwake subscribes to.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>The mine: dig down to the lucky box at its bottom.</summary>
public sealed class CoinMinerPopup : UIWin
{
    [Child("Help")] private Button _helpBtn = null!;
    [Child("Exchange")] private Button _exchangeBtn = null!;
    [Child("Exchange/RedMark")] private Node _redDot = null!;
    [Child("Rank")] private Button _rankBtn = null!;
    [Child] private CoinMinerMap _minerMap = null!;
    [Child("Mine/Root/NextRound")] private CoinMinerNextRound _nextRound = null!;
    [Child("Snow")] private Node _snowEffect = null!;

    /// <summary>
    /// Set by the first InitView, so that later ones redraw the mine without repeating the
    /// greeting.
    /// </summary>
    private bool _isGreeted;

    private (string Name, Action<object?> Handler)[] Listeners =>
    [
        (EventNames.CoinMinerNextRoundEvent, OnNextRound),
        (EventNames.CoinMinerNextRoundStartEvent, OnNextRoundStart),
        (EventNames.CoinMinerTradeEvent, OnTrade),
        (EventNames.CoinMinerSnowEffect, OnSnowEffect),
    ];

    protected override void OnAwake()
    {
        base.OnAwake();
        _helpBtn.OnClick += () => OpenOver(WinID.UICommonHelpPanel,
            new UICommonHelpPanelParam(Language.GetText("CoinMiner.Help.Title"), Language.GetText("CoinMiner.Help.Content")));
        _rankBtn.OnClick += () => OpenOver(WinID.CoinMinerRankPanel);
        _exchangeBtn.OnClick += () =>
        {
            _redDot.SetActive(false);
            OpenOver(WinID.CoinMinerExchangePanel);
        };
        foreach (var (name, handler) in Listeners)
            this.Hear(name, handler);
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        AudioPlayer.Play(AudioNames.CoinMiner);
        // Nothing is drawn before the answer, because InitView reads the manager's data. If the
        // request fails, the view stays as it is.
        StartRoutine(CoinMinerMgr.Instance.RequestCoinMinerInfo(isHere =>
        {
            if (isHere)
                InitView();
        }));
    }

    /// <summary>Whoever is led to his first dig sees nothing else: another window over the guide would hold both.</summary>
    private bool IsLed => _isGreeted && CoinMinerMgr.Instance.Data.NewGuild;

    protected internal override void OnRenew()
    {
        // Checked here before asking and again after the answer, since the guide may have become
        // due in between.
        if (!IsLed)
            StartRoutine(AskAnew());
    }

    /// <summary>An answer that was on its way during a dig would bring the ice back.</summary>
    private IEnumerator AskAnew()
    {
        bool isHere = false;
        int digs;
        do
        {
            yield return Wait.Until(static () => GameStateMgr.Instance.InputEnabled);
            // Noted just before the request. If Digs goes from 7 to 8 while the answer is on its
            // way, that answer may show the mine before the dig, so the loop asks again. A failed
            // request ends the loop instead of repeating it.
            digs = _minerMap.Digs;
            yield return CoinMinerMgr.Instance.RequestCoinMinerInfo(ok => isHere = ok);
        }
        while (isHere && digs != _minerMap.Digs);
        if (!isHere || IsLed)
            yield break;
        InitView();
        // The window of the swaps may lie over the mine.
        EventCenter.Invoke(EventNames.CoinMinerExchangeEvent);
    }

    protected override void OnClose()
    {
        base.OnClose();
        // The activity's notice is worked out afresh on leaving, from the sets that can be swapped
        // and from HadMessage.
        CoinMinerMgr.Instance.CheckRedDot();
    }

    private void InitView()
    {
        var data = CoinMinerMgr.Instance.Data;
        _redDot.SetActive(CoinMinerMgr.Instance.CheckHadRedDot());
        if (!_isGreeted)
            StartRoutine(StartCheck(data));
        _isGreeted = true;
        _minerMap.SetExchangeBtnTransform(_exchangeBtn.Node);
        // A FlushTime of 1 or more means that the next round is still being waited for, so the
        // countdown takes the place of the map.
        if (data.FlushTime >= 1)
            _minerMap.ShowCountDownView();
        else
        {
            // After a wait the ice lies behind its sign.
            _nextRound.Node.SetActive(false);
            _minerMap.CreateMap(data.mapData.maps);
        }
    }

    /// <summary>First the gift, then how to use it.</summary>
    private IEnumerator StartCheck(CoinMinerData data)
    {
        // Starts as true so that without a gift the wait below passes at once. With a gift, only
        // the callback given to OpenWin lets the guide begin, which keeps the guide from lying
        // under the gift window.
        bool isFreeRewardClosed = true;
        if (data.freeRewardList.Count > 0)
        {
            isFreeRewardClosed = false;
            yield return UIManager.Instance.OpenWin(WinID.CoinMinerFreeReward, _ => isFreeRewardClosed = true);
        }
        yield return null;
        yield return Wait.Until(() => isFreeRewardClosed);
        if (data.NewGuild)
            GuideMgr.Instance.ActiveGuide(GuideID.CoinMiner);
    }

    /// <summary>It stops snowing while another window lies over the mine.</summary>
    private void OpenOver(WinID id, object? openParams = null)
    {
        _snowEffect.SetActive(false);
        // The callback brings the snow back, so each window that should stop it has to be opened
        // through here.
        StartRoutine(UIManager.Instance.OpenWin(id, _ => _snowEffect.SetActive(true), openParams));
    }

    private void OnNextRound(object? _) => _nextRound.SetData();
    private void OnNextRoundStart(object? _) => _minerMap.StartNewRound();
    private void OnSnowEffect(object? isOn) => _snowEffect.SetActive(isOn is true);

    private void OnTrade(object? _)
    {
        _redDot.SetActive(true);
        // No callback is needed: the mark is already on, and redrawing the map here could disturb
        // a dig.
        StartRoutine(CoinMinerMgr.Instance.RequestCoinMinerInfo(null));
    }
}
