/*
 * Sends the mine's requests and brings the answers into Data and the player's props. In general a
 * method builds the request and returns the socket's coroutine; on success the handler first
 * stores what the server said, then calls back, so callers find the new state in place. A failed
 * request leaves the state as it was and is reported as false, null or an empty list. Gifts and
 * trades change counts by one instead of taking a total.
 */
using System.Collections;
using System.Globalization;

namespace Snoutkin.Client;

// What the mine asks the server. Its totals always hold.
public sealed partial class CoinMinerMgr
{
    public IEnumerator RequestCoinMinerInfo(Action<bool>? callback) =>
        GameSocket.Ask<GameMiningDetailRsp>(CMD.GameMiningDetailReq, new GameMiningDetailReq(), rsp =>
        {
            if (rsp == null)
                Debug.Log("GameMiningDetailRsp is null!");
            else
                Data.Parse(rsp, CellKinds);
            callback?.Invoke(rsp != null);
        });

    /// <param name="cells">The cells that the tool breaks.</param>
    /// <param name="addRow">Rows by which the mine still has to move.</param>
    public IEnumerator RequestUseProp(PropertyType propertyType, List<int> cells, long addRow, Action<bool, GameMiningUseItemRsp?> callback)
    {
        var request = new GameMiningUseItemReq { ItemType = propertyType, AddRow = addRow };
        request.DestroyCells.AddRange(cells);
        return GameSocket.Ask<GameMiningUseItemRsp>(CMD.GameMiningUseItemReq, request, rsp =>
        {
            // What was used up is booked before what was found, and both before the callback, so
            // totals are right before the digging is shown.
            if (rsp?.Consume != null)
                UpdateProps([rsp.Consume]);
            if (rsp != null)
                UpdateProps(rsp.UpdateItems.Values);
            callback(rsp != null, rsp);
        });
    }

    /// <summary>Opens the lucky box, and learns what the next round's mine looks like.</summary>
    public IEnumerator RequestFinalReward(Action<GameMiningRewardRsp?> callback) =>
        GameSocket.Ask<GameMiningRewardRsp>(CMD.GameMiningFinalAwardReq, new GameMiningRewardReq(), rsp =>
        {
            if (rsp != null)
            {
                Data.SetWait(rsp.FlushTime);
                // Replaces the cells at once, while startRow and the open cells still belong to
                // the finished round. The map has to reset these before it draws again.
                Data.mapData.ParseMap(rsp.Cells, CellKinds);
                UpdateProps(rsp.Rewards);
            }
            callback(rsp);
        });

    /// <summary>Pays for the next round. After a failure the player simply waits on.</summary>
    public IEnumerator RequestRefresh(Action<GameMiningFlushRsp> callback) =>
        GameSocket.Take<GameMiningFlushRsp>(CMD.GameMiningFlushReq, new GameMiningFlushReq(), rsp =>
        {
            // The balance is replaced by the server's total, not reduced by the price; an answer
            // without one leaves it alone.
            if (rsp.Diamond != null)
                Global.UserData.Diamond.Value = rsp.Diamond.Total;
            (Data.FlushTime, Data.FlushDiamond) = (rsp.FlushTime, rsp.FlushDiamond);
            callback(rsp);
        });

    public IEnumerator RequestAddRow(int addLine, Action<bool>? callback) =>
        GameSocket.Ask<GameMiningAddRowRsp>(CMD.GameMiningAddRowReq, new GameMiningAddRowReq { AddRow = addLine }, rsp => callback?.Invoke(rsp != null));

    /// <summary>Trades a whole set of pieces for its box.</summary>
    public IEnumerator RequestExchangeReward(string groupId, Action<bool>? callback) =>
        GameSocket.Ask<GameMiningBabyTradeRsp>(CMD.GameMiningTradeReq, new GameMiningBabyTradeReq { GroupId = groupId }, rsp =>
        {
            // Items and trade counters are stored before the reward is displayed and the caller
            // told.
            if (rsp != null)
            {
                UpdateProps(rsp.Items);
                (Data.MaxTradeNum, Data.TradeNum) = (rsp.MaxTradeNum, rsp.TradeNum);
                new RewardDisplayInfo(rsp.Rewards).Display();
            }
            callback?.Invoke(rsp != null);
        });

    public IEnumerator RequestSendProp(int fuid, string propsName, Action<bool>? callback)
    {
        var type = PropertyNames.GetPropertyType(propsName);
        Debug.Log($"GameMiningSendReq propsName: {propsName}  {type}");
        // The piece is taken away when the server has agreed, not when the request is sent.
        return GameSocket.Ask<GameMiningSendRsp>(CMD.GameMiningSendReq, new GameMiningSendReq { FUid = Text(fuid), PropId = type },
            rsp => GiveAway(propsName, rsp != null, callback));
    }

    /// <summary>Offers one piece for another. It is out of the player's hands until the friend has answered.</summary>
    public IEnumerator RequestExchangeProp(int fuid, string propsName, string exchangeName, Action<bool>? callback)
    {
        var request = new GameMiningExchangeReq
        {
            FUid = Text(fuid), PropId = PropertyNames.GetPropertyType(propsName), ExpId = PropertyNames.GetPropertyType(exchangeName),
        };
        return GameSocket.Ask<GameMiningExchangeRsp>(CMD.GameMiningExchangeReq, request, rsp => GiveAway(propsName, rsp != null, callback));
    }

    private void GiveAway(string propsName, bool isDone, Action<bool>? callback)
    {
        // Shared by gift and exchange: one piece goes on success, none on failure, and the caller
        // hears either way.
        if (isDone)
            ModifyPropsNum(propsName, -1);
        callback?.Invoke(isDone);
    }

    public IEnumerator RequestOperate(int fuid, long msgId, int state, Action<bool>? callback)
    {
        // The state is cast without a check, so it must be a number that TradeOperateType knows.
        // No props are changed here.
        var request = new GameMiningOperateReq { FUid = Text(fuid), MsgID = msgId, State = (TradeOperateType)state };
        return GameSocket.Ask<GameMiningOperateRsp>(CMD.GameMiningOperateReq, request, rsp => callback?.Invoke(rsp != null));
    }

    /// <summary>A list that could not be had is empty.</summary>
    public IEnumerator RequestMessageList(Action<List<TradeMsgData>> callback) =>
        GameSocket.Ask<GameMiningMsgRsp>(CMD.GameMiningMsgReq, new GameMiningMsgReq(),
            rsp => callback([.. (rsp?.List ?? []).Select(static item => new TradeMsgData(item))]));

    /// <summary>Whoever agrees gives and gets; an offer taken back returns what lay in it.</summary>
    public void OnTradeChangeHandle(TradeInfo info, bool accept)
    {
        // The prop's name is the piece prefix followed by its id, so id 7 gives the prefix and
        // then 7.
        string own = PropertyNames.MinePiece + Text(info.selfPropId);
        if (accept)
            ModifyPropsNum(PropertyNames.MinePiece + Text(info.friendPropId), 1);
        // On acceptance the friend's piece adds one and the own piece loses one. Without it, a
        // TradeSend gives the own piece back, as GiveAway took it when the offer was made; other
        // types change nothing.
        if (accept || info.tradeType == TradeType.TradeSend)
            ModifyPropsNum(own, accept ? -1 : 1);
    }

    /// <summary>
    /// The invariant culture keeps ids the same whatever the language of the device.
    /// </summary>
    private static string Text(int uid) => uid.ToString(CultureInfo.InvariantCulture);
}
