/*
 * Fills one row of the trade message list and opens the trade panel from it. SetItem keeps the
 * message and its source for the check button, then derives texts, arrows and visibility from the
 * message's type, state and side. It switches nodes off as well as on, so a row filled again shows
 * nothing of its former message.
 */
namespace Snoutkin.Client;

/// <summary>One gift or swap, with what came of it.</summary>
public sealed class TradeMsgItem : Component
{
    [Child("Flag")] private Node _propFlagGO = null!;
    [Child("Flag/Item")] private RewardPreviewItem _propPreviewItem = null!;
    [Child("Flag/SendArrow")] private Node _sendArrowGO = null!;
    [Child("Flag/ReceiveArrow")] private Node _receiveArrowGO = null!;
    [Child("PlayerInfo")] private PlayerInfoNode _playerInfo = null!;
    [Child("Content")] private Text _contentText = null!;
    [Child("CheckButton")] private Button _checkButtonGO = null!;
    [Child("RemainTime")] private Text _remainTimeText = null!;
    [Child("refused")] private Node _refusedTip = null!;
    private TradeMsgData? _data;
    private TradeSource _source;

    protected override void Awake() => _checkButtonGO.OnClick += OnClickCheck;

    public void SetItem(TradeMsgData data, TradeSource source)
    {
        (_data, _source) = (data, source);
        SetPlayerInfo(data);
        _contentText.Content = data.GetContent();
        bool isGift = data.Type == TradeMsgType.SendProp, isDone = data.ExchangeState == TradeSystemExchangeState.Accept;
        _checkButtonGO.Node.SetActive(data.IsOpen);
        _refusedTip.SetActive(!isGift && data.ExchangeState == TradeSystemExchangeState.Refuse);
        _propFlagGO.SetActive(isGift || isDone);
        _sendArrowGO.SetActive(isGift && data.IsSourceByMe);
        // A swap points inwards whoever began it, because the piece shown is the one the player
        // gets.
        _receiveArrowGO.SetActive(!isGift || !data.IsSourceByMe);
        // If the player offers 3 for 7, the row shows 7; if a friend offers 3 for 7, it shows 3. A
        // gift shows the piece given.
        int item = isGift || !data.IsSourceByMe ? data.SourcerPropId : data.ReceiverPropId;
        _propPreviewItem.SetItem(new RewardItemData(PropertyUtils.GetPropertyName(TradeSystemMgr.GetTradePropertyKey(source), item), 1, 1));
        // Worked out once per SetItem, it does not count down by itself; an offer past its expiry
        // shows zero, not a negative time.
        _remainTimeText.Content = data.IsOpen
            ? Utils.GetLeftTimeString(Math.Max(0, data.ExpireTimestamp - GameManager.Instance.gameSocket.GetServerTimeSeconds()))
            : isGift ? Utils.FormatServerDate(data.CreateTimestamp) : "";
    }

    /// <summary>Whoever did the last thing.</summary>
    private void SetPlayerInfo(TradeMsgData data)
    {
        // Only a refusal shows the receiver; an accepted swap still shows the sourcer.
        int uid = data.ExchangeState == TradeSystemExchangeState.Refuse ? data.ReceiverUid : data.SourcerUid;
        if (uid == Global.UserData.Uid)
        {
            _playerInfo.SetPlayerData(Global.UserData);
            return;
        }
        GameFriendMgr.Instance.GetFriendData(uid, out var friend);
        _playerInfo.SetPlayerData(friend);
    }

    private void OnClickCheck()
    {
        if (_data is not { } data)
            return;
        bool isMine = data.IsSourceByMe;
        GameFriendMgr.Instance.GetFriendData(isMine ? data.ReceiverUid : data.SourcerUid, out var friend);
        // TradeInfo is told from the player's side, so a friend's offer is turned round: sourcer 3
        // and receiver 7 become own 7 and friend's 3.
        TradeSystemMgr.Instance.ShowTradePanel(isMine
            ? new TradeInfo(data.SourcerPropId, friend, TradeType.TradeSend, data.ReceiverPropId, _source, data.MsgId) { NewMsgId = data.NewMsgId }
            : new TradeInfo(data.ReceiverPropId, friend, TradeType.TradeRecv, data.SourcerPropId, _source, data.MsgId) { NewMsgId = data.NewMsgId });
    }
}
