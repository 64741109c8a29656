/*
 * Shows the rewards of the set given as open parameter and trades the set for them. OnOpen sets
 * the button's look from the pieces and trades the player has, and OnExchange checks both again at
 * the click. A successful answer raises CoinMinerExchangeEvent, on which CoinMinerExchangePanel
 * refreshes itself.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>What is in a set's box, and the button that trades the set for it.</summary>
public sealed class CoinMinerExchangeRewardPanel : UIWin
{
    [Child("Prizes/Take")] private Button _exchangeBtn = null!;
    [Child("Prizes/Show")] private PrizeShow _rewards = null!;
    private ExchangeItemData? _data;

    private static CoinMinerMgr Miner => CoinMinerMgr.Instance;
    /// <summary>
    /// Without a set this is false, so the button is locked and OnExchange stops before the
    /// request.
    /// </summary>
    private bool IsWhole => _data != null && Miner.CanExchangeItem(_data.pieceId);
    private static bool HasTradesLeft => Miner.Data.TradeNum < Miner.Data.MaxTradeNum;

    protected override void OnAwake()
    {
        base.OnAwake();
        _exchangeBtn.OnClick += OnExchange;
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        _data = openParams as ExchangeItemData;
        Utils.SetButtonLocked(_exchangeBtn, !IsWhole);
        if (IsWhole)
            Utils.SetGreyStatusRecursively(_exchangeBtn.Node, HasTradesLeft);
        _rewards.Show(_data?.rewards ?? []);
    }

    private void OnExchange()
    {
        // Checked first, so a used-up limit shows its tip even when pieces are missing too.
        if (!HasTradesLeft)
        {
            TopTip.Show(Language.GetText("CoinMiner.Exchange.LimitTips"));
            return;
        }
        if (_data == null || !IsWhole)
            return;
        // The panel can close before the request because Exchange is static and needs nothing but
        // the group ID.
        CloseWithoutParam();
        // Until the answer the pieces still lie there.
        GameStateUtils.ActiveLoadingUntil(Exchange(_data.groupId));
    }

    private static IEnumerator Exchange(string groupId) => Miner.RequestExchangeReward(groupId, static isDone =>
    {
        if (isDone)
            EventCenter.Invoke(EventNames.CoinMinerExchangeEvent);
    });
}
