namespace Snoutkin.Client;

/// <summary>Whose numbered things are traded.</summary>
public enum TradeSource { None, Scowlwing, GuardCard, IndentMission, CoinMiner, Puzzle }

/// <summary>What a trade window shows: an open offer of the player's or of a friend's, or something new.</summary>
public enum TradeType
{
    None = -1,
    TradeSend = 0,
    TradeRecv = 1,
    TradeSucc = 2,
    TradeRecvSucc = 3,
    TradeExpire = 4,
    TradeRefuse = 5,
    SendFriend = 10,
    FriendSend = 11,
    TradeStart = 100,
    TradeCancel = 200,
}

/// <summary>One trade between the player and a friend.</summary>
public sealed class TradeInfo(int myPropId, GameFriendData friend, TradeType tradeType, int friendPropId, TradeSource tradeSrc, long msgId)
{
    public readonly TradeSource tradeSrc = tradeSrc == TradeSource.None ? TradeSystemMgr.Instance.tradeSource : tradeSrc;
    public readonly TradeType tradeType = tradeType;
    public readonly int friendPropId = friendPropId, selfPropId = myPropId;
    public readonly GameFriendData friendData = friend;
    public long MsgId { get; } = msgId;
    public long NewMsgId { get; set; }
}

/// <param name="tradeSource">Whose things.</param>
/// <param name="onClose">Called when the list closes.</param>
/// <param name="extraInt">Kept for the caller.</param>
/// <param name="triggerTimesAfterOpenWin">How often the player has asked for the list; a guest hears of accounts first.</param>
/// <param name="noDataTipsKey">What an empty list says.</param>
public sealed class TradeFriendListParams(TradeSource tradeSource, Action<object?>? onClose, int extraInt, int triggerTimesAfterOpenWin = 1, string noDataTipsKey = "")
{
    public readonly TradeSource tradeSource = tradeSource;
    public readonly Action<object?>? onClose = onClose;
    public readonly int extraInt = extraInt, triggerTimesAfterOpenWin = triggerTimesAfterOpenWin;
    public readonly string noDataTipsKey = noDataTipsKey;
}

/// <summary>Knows who can be traded with.</summary>
public sealed class TradeFriendsInfo(TradeSource tradeSource, string noDataTipsKey = "")
{
    public readonly TradeSource _tradeSource = tradeSource;
    public readonly string noDataTipsKey = noDataTipsKey;

    public System.Collections.IEnumerator GetTradeFriendList(Action<List<GameFriendData>> callback)
    {
        if (_tradeSource == TradeSource.Puzzle)
            yield return PuzzleMgr.Instance.RequestTradeFriendList(callback);
        else
            callback(GameFriendMgr.Instance.GetFriendDataList());
    }

    /// <summary>How often the player has traded with each friend, as far as that is known.</summary>
    public Dictionary<int, int> GetTradeCountDict() =>
        _tradeSource == TradeSource.IndentMission && IndentMissionMgr.Instance.tradeData is { } trades ? trades.tradeCountDict : [];
}
