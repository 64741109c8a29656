using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>Gives pieces to friends and swaps them. The features keep their own counts and hear how a trade went.</summary>
public sealed partial class TradeSystemMgr : MonoSingleton<TradeSystemMgr>
{
    private const float TipSeconds = 2;

    /// <summary>Of the window that was opened last.</summary>
    public TradeSource tradeSource { get; private set; }

    /// <summary>A guest hears once what an account is good for.</summary>
    public void ShowTradeFriendList(TradeFriendListParams p)
    {
        if (Global.IsGuest && p.triggerTimesAfterOpenWin <= 1 && !Global.IsAppStoreVerify)
        {
            CoroutineProxy.Start(UIGuideFacebookLogin.Show(new UIGuideFacebookLogin.OpenParam(0, true, "15", "2", "1"), null));
            return;
        }
        tradeSource = p.tradeSource;
        StartRoutine(UIManager.Instance.OpenWin(WinID.UITradeFriendList, p.onClose, new TradeFriendsInfo(p.tradeSource, p.noDataTipsKey)));
    }

    public void ShowTradePanel(TradeInfo info) => Open(WinID.UITradePanel, info);
    public void ShowDonatePanel(TradeInfo info) => Open(WinID.UIDonatePanel, info);

    private void Open(WinID window, TradeInfo info)
    {
        tradeSource = info.tradeSrc;
        StartRoutine(UIManager.Instance.OpenWin(window, null, info));
    }

    public static void OpenMsgListPanel(TradeSource source) => CoroutineProxy.Start(UIManager.Instance.OpenWin(WinID.UITradeMsg, null, source));

    public static string GetTradePropertyKey(TradeSource source) => source switch
    {
        TradeSource.CoinMiner => PropertyNames.MinePiece,
        TradeSource.Puzzle => PropertyNames.PuzzlePiece,
        _ => "",
    };

    public static string GetTradePropertyName(TradeSource source) => source switch
    {
        TradeSource.CoinMiner => Language.GetText("TradeSystem.MineBaby").Trim(),
        TradeSource.Puzzle => Language.GetText("TradeSystem.PuzzlePiece").Trim(),
        _ => "",
    };

    /// <summary>How many of them the player can trade.</summary>
    public static int GetPropNum(TradeSource source, int subKey) => source switch
    {
        TradeSource.CoinMiner => CoinMinerMgr.Instance.GetPropNumById(PropertyUtils.GetPropertyName(PropertyNames.MinePiece, subKey)),
        TradeSource.Puzzle => PuzzleMgr.Instance.GetTradePropNumById(subKey),
        _ => 0,
    };

    /// <summary>Whoever has more stars first.</summary>
    public static void SortTradeFriendList(List<GameFriendData> friends)
    {
        var sorted = friends.OrderByDescending(static friend => friend.StarNum).ToList();
        friends.Clear();
        friends.AddRange(sorted);
    }

    /// <summary>Things of features that are not traded here.</summary>
    public void OnReceiveSendPropBroadcast(JObject message) => Debug.Log($"trade: {message}");
    public void OnReceiveExchangePropBroadcast(JObject message) => Debug.Log($"trade: {message}");
}
