/*
 * Holds the state of the card-flip game and decides which window the player is led to. InitMgr
 * takes the entrance and asks the server for the current state; Open asks again, and Enter then
 * picks the window by the status that came back. The windows read the same BetCardData through
 * Data, so a refresh here is what they show next.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>The card-flip game: tickets from the wheel open it, cards hold the prizes, and a joker stops it.</summary>
public sealed partial class BetCardMgr : MonoSingleton<BetCardMgr>
{
    private readonly BetCardData _betCardData = new();
    private ActivityData? _entranceData;
    private bool _isInRequestInfo;

    /// <summary>While it is off, the window that invites to play waits.</summary>
    public bool CanShow { get; set; } = true;
    public BetCardData Data => _betCardData;

    protected override (string Name, Action<object?> Handler)[] Listeners =>
    [
        (EventNames.LoginSuccess, OnLoginSucc),
        (EventNames.OnWheelRotateFinish, OnWheelRotateFinish),
    ];

    private void OnLoginSucc(object? _) => _betCardData.Reset();

    public BetCardData? GetBetCardData() => _betCardData;
    public ActivityData? GetActivityData() => _entranceData;

    /// <summary>
    /// Collecting with no ticket and in round 0 counts as having nothing; a single ticket, a later
    /// round or another status is enough.
    /// </summary>
    public bool hasData() => _entranceData != null
        && (_betCardData.CurStatus != BetCardStatus.InCollectingTicket || _betCardData.CurTicketNum > 0 || _betCardData.CurRound > 0);

    public void InitMgr(ActivityData entranceData)
    {
        _entranceData = entranceData;
        StartRoutine(RequestInfo(null, true));
    }

    /// <summary>Leads to wherever the player is in the game.</summary>
    /// <param name="callback">Runs when the way is known, also after a failure.</param>
    public Routine? Open(bool isFromEntrance, Action? callback)
    {
        // A second call while the request runs gets null, and its callback is not run.
        if (_isInRequestInfo)
            return null;
        WheelMgr.Instance.BreakAutoSpin();
        return StartRoutine(Ask());

        IEnumerator Ask()
        {
            bool isKnown = false;
            _isInRequestInfo = true;
            try
            {
                yield return RequestInfo(success => isKnown = success, false);
            }
            finally
            {
                // Cleared in the finally block, since a flag left set would make later calls of
                // Open return at once.
                _isInRequestInfo = false;
            }
            if (isKnown)
                Enter(isFromEntrance);
            callback?.Invoke();
        }
    }

    private void Enter(bool isFromEntrance)
    {
        EventCenter.Invoke(EventNames.BetCardInfoUpdate);
        switch (_betCardData.CurStatus)
        {
            case BetCardStatus.InCollectingTicket:
                UIManager.Open(WinID.UIBetCardDetailPanel, _betCardData);
                break;
            // Has to stand before the general WaitStart case below. Only a player who comes from
            // the entrance at level 1 sees the invitation; from level 2 on, or from another
            // window, the board opens directly.
            case BetCardStatus.WaitStart when isFromEntrance && _betCardData.CurLevel == 1:
                UIManager.Open(WinID.UIBetCardReadyGoPanel);
                break;
            case BetCardStatus.WaitStart or BetCardStatus.WaitRevive or BetCardStatus.ReviveSuccess:
                CoroutineProxy.Start(EnterGamePanel());
                break;
            case BetCardStatus.RemainReward:
                ExitGame(null, null);
                break;
        }
    }

    /// <summary>The board appears behind clouds.</summary>
    public IEnumerator EnterGamePanel()
    {
        // Creation is started without waiting, so it runs while the clouds close; OpenWin is then
        // awaited behind them.
        CoroutineProxy.Start(UIManager.Instance.CreateWin(WinID.UIBetCardGamePanel));
        yield return ScreenTransitionCloud.CloudShow();
        yield return UIManager.Instance.OpenWin(WinID.UIBetCardGamePanel, null, _betCardData);
        yield return ScreenTransitionCloud.CloudHide();
    }

    public IEnumerator ShowWillExpireTipsIfNeed()
    {
        const int Notice = 10;
        if (_entranceData is not { LeftSecond: > 0 } record)
            yield break;
        // With 35 seconds left the tip comes after 25; with 10 or fewer it comes at once, and with
        // none left the routine has already ended.
        if (record.LeftSecond > Notice)
            yield return Yielders.GetWaitForSeconds(record.LeftSecond - Notice);
        TopTip.Show(Language.GetText("BetCard.ActivityWillExpireTips"), 2);
    }
}
