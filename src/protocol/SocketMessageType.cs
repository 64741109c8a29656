/*
 * Names the kinds of message the server pushes, so that code can refer to a kind by constant
 * instead of repeating its text. The values follow no common pattern: some are words in differing
 * case, some are digits. Each must therefore be copied exactly as it stands.
 */
namespace Snoutkin.Protocol;

/// <summary>The "msgType" of the messages that the server pushes; compared exactly, the numbers too as text.</summary>
public static class SocketMessageType
{
    /// <summary>
    /// A lower-case first letter here and a capital in the next value are both part of the text;
    /// evening out the case would stop an exact comparison from matching.
    /// </summary>
    public const string GuardCard = "guardCard";
    public const string UserAttack = "UserAttack";
    public const string UserSteal = "UserSteal";
    public const string StarComp = "starComp";
    public const string AddFriend = "AddFriend";
    public const string MagicTree = "magicTree";
    public const string NewMessage = "NewMessage";
    public const string ReLogin = "ReLogin";
    public const string MtkeyError = "MtkeyError";
    public const string ServerMsg = "ServerMsg";
    public const string DungeonMsg = "dungeon";
    public const string PublicRewards = "PublicRewards";
    /// <summary>
    /// Six digits, kept as a string like the other kinds, so a single string comparison covers
    /// words and numbers alike.
    /// </summary>
    public const string MsgTypeTribeAppoint = "100000";
    public const string MsgTypeTribeResign = "100001";
    public const string MsgTypeTribeAgree = "100002";
    public const string MsgTypeTribeIgnore = "100003";
    public const string MsgTypeTribeKick = "100004";
    public const string MsgTypeTribeApply = "100005";
    public const string MsgTypeDungeonAssist = "100006";
    public const string MsgTypeDungeonReward = "100007";
    public const string MsgTypeDungeonShot = "100008";
    public const string MsgTypeDelivery = "100009";
    public const string WebShopDelivery = "800";
    public const string WebShopPass = "801";
    public const string CoinMinerTradeSend = "mining_trade_send";
    public const string CoinMinerTradeExchange = "mining_trade_exchange";
    public const string CoinMinerTradeAgree = "mining_trade_agree";
    public const string CoinMinerTradeRefuse = "mining_trade_refuse";
    public const string NewMail = "NewMail";
    public const string Blocked = "Blocked";
    public const string ClientReport = "ClientReport";
    /// <summary>
    /// The value differs from the constant's name, so searching for one does not find the other.
    /// </summary>
    public const string ReceiveFreeEnergy = "FriendSendEnergy";
    public const string GameTradeSend = "common_trade_send";
    public const string GameTradeExchange = "common_trade_exchange";
    public const string GameTradeAgree = "common_trade_agree";
    public const string GameTradeRefuse = "common_trade_refuse";
    /// <summary>
    /// Five digits: "10000" is also the beginning of "100000" to "100009" above, so matching by
    /// prefix instead of the whole text would confuse them.
    /// </summary>
    public const string ClanDonateMsgType = "10000";
    public const string BuildingScoreMsg = "BuildingScore";
    public const string SnoutkinPartyRewardMsg = "SnoutkinParty";
    public const string ScratchCard = "ScratchCard";
}
