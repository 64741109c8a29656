namespace Snoutkin.Client;

// Fruits that go to friends and come from them.
public sealed partial class IndentMissionMgr
{
    /// <summary>None before the server has told what there is.</summary>
    public TradeData? tradeData { get; private set; }

    /// <summary>All that the player has of a kind were gifts.</summary>
    public bool IsAllFriendSendProp(int kind) => _dictPropNum.ContainsKey(kind) && GetPropNum(kind) - (tradeData?.GetFriendSendCount(kind) ?? 0) < 1;

    /// <summary>What is on the board now is a guess until the server has told its own count.</summary>
    private void ShowCounts()
    {
        RefreshPanel();
        StartRoutine(RequestData(true));
    }

    private void ChangePropNum(int kind, int change)
    {
        _dictPropNum[kind] = Math.Max(0, GetPropNum(kind) + change);
        Data.RefreshMissionStatus(kind);
    }

    private void ReceiveFrom(int friend, int kind)
    {
        tradeData?.Receive(friend, kind);
        ChangePropNum(kind, 1);
    }

    /// <summary>A fruit has left as a gift, or is kept aside for a swap.</summary>
    public void OnRequestTradeSuccess(GameFriendData friend, int kind, string quietType)
    {
        ChangePropNum(kind, -1);
        ShowCounts();
        EventCenter.Invoke(EventNames.IndentMissionNumChange);
        if (friend.FriendType != GameFriendType.Game)
            QuietMgr.Instance.SendQuiet(quietType, [friend], null, false);
    }

    /// <summary>The player has answered a friend, or taken an offer back.</summary>
    public void OnMakeTradeStateChange(TradeInfo trade, bool accept)
    {
        if (trade.tradeType == TradeType.TradeSend && !accept)
            ChangePropNum(trade.selfPropId, 1);
        else if (trade.tradeType == TradeType.TradeRecv && accept)
        {
            ReceiveFrom(trade.friendData.Uid, trade.friendPropId);
            ChangePropNum(trade.selfPropId, -1);
        }
        else
            return;
        ShowCounts();
    }

    /// <summary>A friend has asked for a swap, or answered one.</summary>
    public void OnReceiveTradeStateChange(TradeSystemExchangeState state, int friend, int friendKind, int ownKind)
    {
        HasNewMsg = true;
        if (!IsDataBack)
            return;
        if (state == TradeSystemExchangeState.Accept)
            ReceiveFrom(friend, friendKind);
        else if (state == TradeSystemExchangeState.Refuse)
            ChangePropNum(ownKind, 1);
        ShowCounts();
    }

    public void OnReceiveFriendSend(int friend, int kind)
    {
        // The mark also tells of gifts that the next look at the board will count.
        HasNewMsg = true;
        if (!IsDataBack)
            return;
        ReceiveFrom(friend, kind);
        ShowCounts();
    }
}
