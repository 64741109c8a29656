/*
 * Turns a user message about a gift or an exchange into typed fields, the sentence shown for it
 * and its place in a list. The fields are filled from the item once, so a later change of its
 * status does not show here; that takes a new object. GetContent picks its text by type, state and
 * the side the player is on, and Sort compares two messages for ordering.
 */
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>
/// MsgType and Status are cast straight to these two enums, so the numbers here and the order of
/// the states must stay.
/// </summary>
public enum TradeMsgType { SendProp = 1, ExchangeProp = 2 }
public enum TradeSystemExchangeState { UnResponse, Accept, Refuse }

/// <summary>What became of a gift or an offer between two players.</summary>
public sealed class TradeMsgData(UserMsgItem item)
{
    private const string Texts = "UI.TradeSystem.MsgList.";

    public readonly string ModName = item.ModName;
    public readonly long MsgId = item.MsgID;
    public readonly TradeMsgType Type = (TradeMsgType)item.MsgType;
    /// <summary>
    /// ValidTime is a length, not a moment: created at 1000 and valid for 600, the offer expires at
    /// 1600.
    /// </summary>
    public readonly long CreateTimestamp = item.CreateTime, ExpireTimestamp = item.CreateTime + item.ValidTime;
    public readonly int SourcerUid = Number(item.UID), SourcerPropId = Number(item.SrcParam);
    public readonly int ReceiverUid = Number(item.FUID), ReceiverPropId = Number(item.DstParam);
    public readonly TradeSystemExchangeState ExchangeState = (TradeSystemExchangeState)item.Status;

    /// <summary>The number by which web forms know it; 0 for what came over the socket.</summary>
    public long NewMsgId { get; init; }

    public bool IsSourceByMe => SourcerUid == Global.UserData.Uid;
    /// <summary>
    /// A gift never counts as open, whatever its state; only an unanswered exchange does.
    /// </summary>
    public bool IsOpen => Type == TradeMsgType.ExchangeProp && ExchangeState == TradeSystemExchangeState.UnResponse;

    /// <summary>
    /// Text that is no whole number gives 0 instead of failing the whole message.
    /// </summary>
    private static int Number(string text) => int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out int number) ? number : 0;

    private static string NameOf(int uid)
    {
        GameFriendMgr.Instance.GetFriendData(uid, out var friend);
        return friend.Name;
    }

    private TradeSource Source => ModName switch
    {
        ActivityName.CoinMiner => TradeSource.CoinMiner,
        ActivityName.Puzzle => TradeSource.Puzzle,
        _ => TradeSource.IndentMission,
    };

    /// <summary>Only puzzle pieces are known by their numbers: "Fruit 3" would read as three of them.</summary>
    public string GetPropName(int propId) => Source switch
    {
        TradeSource.IndentMission => PropertyUtils.GetShopProductName(PropertyNames.IndentProp, propId),
        TradeSource.CoinMiner => PropertyUtils.GetShopProductName(PropertyNames.MinePiece, propId),
        _ => $"{TradeSystemMgr.GetTradePropertyName(Source)} {propId.ToString(CultureInfo.InvariantCulture)}",
    };

    public string GetContent()
    {
        string given = GetPropName(SourcerPropId);
        if (Type == TradeMsgType.SendProp)
            return IsSourceByMe ? StringUtils.FormatLanguage(Texts + "SendFriend", NameOf(ReceiverUid), given) : StringUtils.FormatLanguage(Texts + "SendMe", given);
        string key = (ExchangeState, IsSourceByMe) switch
        {
            (TradeSystemExchangeState.UnResponse, true) => "ExchangeFriending",
            (TradeSystemExchangeState.UnResponse, false) => "ExchangeMeing",
            (TradeSystemExchangeState.Accept, true) => "ExchangeFriendAccept",
            (TradeSystemExchangeState.Accept, false) => "ExchangeMeAccept",
            (TradeSystemExchangeState.Refuse, _) => "ExchangeFriendRefuse",
            _ => "",
        };
        // The texts are filled with the offered thing, the other player's name and the thing
        // wanted in return. A state outside the enum gives an empty text.
        return key.Length == 0 ? "" : StringUtils.FormatLanguage(Texts + key, given, NameOf(IsSourceByMe ? ReceiverUid : SourcerUid), GetPropName(ReceiverPropId));
    }

    /// <summary>Open offers come first, those that stay longest before the others; then the newest.</summary>
    public static int Sort(TradeMsgData a, TradeMsgData b)
    {
        if (a.MsgId == b.MsgId)
            return 0;
        if (a.IsOpen != b.IsOpen)
            return a.IsOpen ? -1 : 1;
        // Comparing b with a puts the larger time first: open offers that expire at 500 and 300
        // stand in that order.
        return a.IsOpen ? b.ExpireTimestamp.CompareTo(a.ExpireTimestamp) : b.CreateTimestamp.CompareTo(a.CreateTimestamp);
    }
}
