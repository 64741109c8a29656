/*
 * Sends offers, gifts and answers, and fetches the message list, by one of three routes: web forms
 * for IndentMission, CoinMinerMgr for CoinMiner, and the game socket for any other source. New
 * offers and gifts choose the route by tradeSource, which must therefore be set by opening a
 * window first; answers go by the source inside their TradeInfo. A success closes the trade
 * windows, shows a tip and lets the feature's manager adjust its own state. The end of an answer
 * also raises the event that makes UITradeMsg reload.
 */
using System.Collections;
using System.Globalization;

namespace Snoutkin.Client;

// What the server is asked. The input rests meanwhile: a second tap is no second trade.
public sealed partial class TradeSystemMgr
{
    private static string Text(int uid) => uid.ToString(CultureInfo.InvariantCulture);
    /// <summary>
    /// Key and item number together give the property name, and that name gives the enum value the
    /// socket requests carry.
    /// </summary>
    private static PropertyType TypeOf(string key, int item) => PropertyNames.GetPropertyType(PropertyUtils.GetPropertyName(key, item));

    /// <summary>The friend gets only one, also when the answer is lost.</summary>
    private static void Give(IEnumerator request) =>
        GameStateUtils.ActiveLoadingUntil(UIManager.ActOnce(request, WinID.UITradeFriendList, WinID.UITradePanel, WinID.UIDonatePanel));

    /// <summary>Asks a friend to swap.</summary>
    public void RequestTrade(int fuid, int selfPropId, int friendPropId, string propertyKey)
    {
        // The route depends on tradeSource and not on propertyKey, so the caller must pass the key
        // of the same source.
        Give(tradeSource == TradeSource.IndentMission ? RequestFruitTrade(fuid, selfPropId, friendPropId)
            : tradeSource == TradeSource.CoinMiner
            ? CoinMinerMgr.Instance.RequestExchangeProp(fuid, PropertyUtils.GetPropertyName(propertyKey, selfPropId), PropertyUtils.GetPropertyName(propertyKey, friendPropId),
                isDone =>
                {
                    // After a failure both windows stay open with the choice still in them.
                    if (isDone)
                        End("TradeSys.TopTip.requestExchange", WinID.UITradeFriendList, WinID.UITradePanel);
                })
            : GameSocket.Take<GameExchangeRsp>(CMD.GameTradeExchangeReq, new GameExchangeReq
            {
                Scene = TradeScene.Piece, FUid = Text(fuid), PropId = TypeOf(propertyKey, selfPropId), ExpId = TypeOf(propertyKey, friendPropId),
            }, rsp =>
            {
                End("TradeSys.TopTip.requestExchange", WinID.UITradeFriendList, WinID.UITradePanel);
                // The offered piece leaves the count once the server has taken the offer, not when
                // the friend agrees: of three, two remain while the offer is open.
                PuzzleMgr.Instance.ModifyPuzzleNum(selfPropId, -1);
            }));
    }

    /// <summary>Agrees to a friend's offer or refuses it, or takes back the player's own.</summary>
    public void ChangTradeStatus(TradeInfo info, bool accept)
    {
        // Not accepting means Cancel for the player's own offer (TradeSend) and Refuse for a
        // friend's.
        var state = accept ? TradeOperateType.Agree : info.tradeType == TradeType.TradeSend ? TradeOperateType.Cancel : TradeOperateType.Refuse;
        Debug.Log($"ChangTradeStatus tradeSrc:{info.tradeSrc}, accept: {state}");
        GameStateUtils.ActiveLoadingUntil(Answer());

        IEnumerator Answer()
        {
            // Waits for the whole request; the success callbacks run within it, so the feature's
            // counts are up to date before the event below is raised.
            yield return info.tradeSrc == TradeSource.IndentMission ? AnswerFruitTrade(info, state)
                : info.tradeSrc == TradeSource.CoinMiner
                ? CoinMinerMgr.Instance.RequestOperate(info.friendData.Uid, info.MsgId, (int)state, isDone =>
                {
                    if (isDone)
                        OnTradeChangeSucc(info, accept);
                })
                : GameSocket.Take<GameOperateRsp>(CMD.GameTradeOperateReq, new GameOperateReq
                {
                    Scene = TradeScene.Piece, FUid = Text(info.friendData.Uid), MsgID = info.MsgId, State = state,
                }, _ => OnTradeChangeSucc(info, accept));
            // The friend may have been faster: then the offer is not open any more.
            UIManager.Instance.CloseWin(WinID.UITradePanel);
            // Raised after a failed answer too, so that an open message list drops an offer that
            // is already settled.
            EventCenter.Invoke(EventNames.TradeSystemExchangeStateChanged);
        }
    }

    /// <summary>
    /// Runs only on success. A false accept covers both refusing and taking back, which share one
    /// tip; the manager gets the whole info and can tell them apart by tradeType.
    /// </summary>
    private static void OnTradeChangeSucc(TradeInfo info, bool accept)
    {
        End(accept ? "TradeSys.TopTip.accept" : "TradeSys.TopTip.refuse", WinID.UITradePanel, WinID.UITradeFriendList);
        if (info.tradeSrc == TradeSource.IndentMission)
            IndentMissionMgr.Instance.OnMakeTradeStateChange(info, accept);
        else if (info.tradeSrc == TradeSource.CoinMiner)
            CoinMinerMgr.Instance.OnTradeChangeHandle(info, accept);
        else
            PuzzleMgr.Instance.OnTradeChangeHandle(info, accept);
    }

    public void SendFriendProp(int fuid, string propertyKey, int sendPropId)
    {
        // Same choice of route as in RequestTrade, again by tradeSource.
        Give(tradeSource == TradeSource.IndentMission ? SendFruit(fuid, sendPropId)
            : tradeSource == TradeSource.CoinMiner
            ? CoinMinerMgr.Instance.RequestSendProp(fuid, PropertyUtils.GetPropertyName(propertyKey, sendPropId), static isDone =>
            {
                if (isDone)
                    OnSendHandle();
            })
            : GameSocket.Take<GameSendRsp>(CMD.GameTradeSendReq, new GameSendReq { Scene = TradeScene.Piece, FUid = Text(fuid), PropId = TypeOf(propertyKey, sendPropId) },
                rsp =>
                {
                    // The count falls only in the handler of the answer, so a gift that fails
                    // costs nothing here.
                    PuzzleMgr.Instance.ModifyPuzzleNum(sendPropId, -1);
                    OnSendHandle();
                }));
    }

    private static void OnSendHandle() => End("TradeSys.TopTip.sendSucc", WinID.UIDonatePanel, WinID.UITradeFriendList);

    /// <summary>
    /// Closes just those windows that are showing, since a trade can start from different places:
    /// an offer answered from the message list has no friend list open. The tip appears in either
    /// case.
    /// </summary>
    private static void End(string tip, params ReadOnlySpan<WinID> windows)
    {
        foreach (var window in windows)
            if (UIManager.Instance.IsWinShowing(window))
                UIManager.Instance.CloseWin(window);
        TopTip.Show(Language.GetText(tip), TipSeconds);
    }

    /// <summary>A list that could not be had is empty.</summary>
    public static void RequestMessageList(TradeSource source, Action<List<TradeMsgData>> callback, bool showLoading)
    {
        // The caller names the source, so the list does not depend on which trade window was
        // opened last.
        var request = source switch
        {
            TradeSource.IndentMission => RequestFruitMessageList(callback),
            TradeSource.CoinMiner => CoinMinerMgr.Instance.RequestMessageList(callback),
            _ => RequestTradeMsgList(callback),
        };
        // Without the loading state the request runs in the background and the player can go on
        // tapping.
        if (showLoading)
            GameStateUtils.ActiveLoadingUntil(request);
        else
            CoroutineProxy.Start(request);
    }

    /// <summary>
    /// A null answer still reaches the callback, so the caller can end its waiting display.
    /// </summary>
    private static IEnumerator RequestTradeMsgList(Action<List<TradeMsgData>> callback) =>
        GameSocket.Ask<GameMsgRsp>(CMD.GameTradeMsgReq, new GameMsgReq { Scene = TradeScene.Piece },
            rsp => callback([.. (rsp?.List ?? []).Select(static item => new TradeMsgData(item))]));
}
