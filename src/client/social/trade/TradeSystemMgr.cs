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
        if (p.triggerTimesAfterOpenWin <= 1 && AccountOfferMgr.Instance.Take())
        {
            // Whoever stays a guest trades all the same.
            CoroutineProxy.Start(UIGuideFacebookLogin.Show(new UIGuideFacebookLogin.OpenParam(LoginType.Guest, true, "15", "2", "1"), type =>
            {
                if (type is LoginType.Guest)
                    OpenFriendList(p);
            }));
            return;
        }
        OpenFriendList(p);
    }

    private void OpenFriendList(TradeFriendListParams p)
    {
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

    public static void OpenMsgListPanel(TradeSource source) => UIManager.Open(WinID.UITradeMsg, source);

    public static string GetTradePropertyKey(TradeSource source) => source switch
    {
        TradeSource.IndentMission => PropertyNames.IndentProp,
        TradeSource.CoinMiner => PropertyNames.MinePiece,
        TradeSource.Puzzle => PropertyNames.PuzzlePiece,
        _ => "",
    };

    public static string GetTradePropertyName(TradeSource source) => source switch
    {
        TradeSource.IndentMission => Language.GetText("Store.PropertyName.IndentMissionProp"),
        TradeSource.CoinMiner => Language.GetText("TradeSystem.MineBaby").Trim(),
        TradeSource.Puzzle => Language.GetText("TradeSystem.PuzzlePiece").Trim(),
        _ => "",
    };

    /// <summary>How many of them the player can trade.</summary>
    /// <param name="includeReceived">Counts also what friends gave and what therefore stays.</param>
    public static int GetPropNum(TradeSource source, int subKey, bool includeReceived = false) => source switch
    {
        TradeSource.IndentMission => IndentMissionMgr.Instance.GetPropNum(subKey)
            - (includeReceived ? 0 : IndentMissionMgr.Instance.tradeData?.GetFriendSendCount(subKey) ?? 0),
        TradeSource.CoinMiner => CoinMinerMgr.Instance.GetPropNumById(PropertyUtils.GetPropertyName(PropertyNames.MinePiece, subKey)),
        TradeSource.Puzzle => PuzzleMgr.Instance.GetTradePropNumById(subKey),
        _ => 0,
    };

    /// <summary>Old partners first, then whoever has more stars.</summary>
    public static void SortTradeFriendList(List<GameFriendData> friends, Dictionary<int, int> counts)
    {
        var sorted = friends.OrderByDescending(friend => counts.GetValueOrDefault(friend.Uid)).ThenByDescending(static friend => friend.StarNum).ToList();
        friends.Clear();
        friends.AddRange(sorted);
    }

    /// <summary>Only fruits are told about this way; a message that says too little is dropped.</summary>
    private static int[]? ParamsOf(JObject message, int count) =>
        JsonUtils.GetString(message, "modName") == PropertyNames.IndentProp && JsonUtils.GetArray(message, "params").Select(JsonUtils.ToInt).ToArray() is var p && p.Length >= count ? p : null;

    public void OnReceiveSendPropBroadcast(JObject message)
    {
        if (ParamsOf(message, 3) is { } p)
            IndentMissionMgr.Instance.OnReceiveFriendSend(p[0], p[2]);
    }

    /// <summary>Two players, what each of them gives, and how it stands.</summary>
    public void OnReceiveExchangePropBroadcast(JObject message)
    {
        if (ParamsOf(message, 5) is not { } p)
            return;
        (int other, int theirs, int own) = p[0] == Global.UserData.Uid ? (p[1], p[3], p[2]) : (p[0], p[2], p[3]);
        IndentMissionMgr.Instance.OnReceiveTradeStateChange((TradeSystemExchangeState)p[4], other, theirs, own);
    }
}
