/*
 * Turns a raw JSON entry of the message list into the record class for its type number. Create
 * looks up a constructor in s_kinds, makes a new record and lets it read its own fields through
 * ParseData. MessageCenterPanel calls it for each row it fills, and MessageForm then chooses words
 * and button by the record's class.
 */
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>Makes the record that fits an entry.</summary>
public static class MessageFactory
{
    /// <summary>
    /// Holds functions and not ready records, because ParseData writes into the record and each
    /// message needs its own. A new kind needs an entry here, and an arm in MessageForm.Of unless
    /// the arm of its base class already suits it.
    /// </summary>
    private static readonly Dictionary<MessageCenterType, Func<MessageData>> s_kinds = new()
    {
        [MessageCenterType.WantedFinish] = static () => new MessageData_WantedFinish(),
        [MessageCenterType.AttackDefense] = static () => new MessageData_AttackDefense(),
        [MessageCenterType.AttackDamage] = static () => new MessageData_AttackDamage(),
        [MessageCenterType.AttackDestroy] = static () => new MessageData_AttackDestroy(),
        [MessageCenterType.Stole] = static () => new MessageData_Stole(),
        [MessageCenterType.WantedByOthers] = static () => new MessageData_WantedByOthers(),
        [MessageCenterType.SomeoneHelpWanted] = static () => new MessageData_SomeoneHelpWanted(),
        [MessageCenterType.FriendsWanted] = static () => new MessageData_FriendsWanted(),
        [MessageCenterType.InviteReward] = static () => new MessageData_InviteReward(),
        [MessageCenterType.SystemReward1] = static () => new MessageData_SystemReward1(),
        [MessageCenterType.SystemReward2] = static () => new MessageData_SystemReward2(),
        [MessageCenterType.RecallReward] = static () => new MessageData_RecallReward(),
        [MessageCenterType.PetDefense] = static () => new MessageData_PetDefense(),
        [MessageCenterType.PetStrikeBack] = static () => new MessageData_PetStrikeBack(),
        [MessageCenterType.MondayReward] = static () => new MessageData_MondayReward(),
        [MessageCenterType.LuckPoolReward] = static () => new MessageData_LuckPoolReward(),
        [MessageCenterType.ClanRankReward] = static () => new MessageData_ClanRankReward(),
        [MessageCenterType.KickOutClan] = static () => new MessageData_KickOutClan(),
        [MessageCenterType.ClanApplyPass] = static () => new MessageData_ClanApplyPass(),
        [MessageCenterType.CodaShopDelivery] = static () => new MessageData_CodaShopDelivery(),
        [MessageCenterType.CoinMinerPropsBack] = static () => new MessageData_CoinMinerPropsBack(),
        [MessageCenterType.CoinMinerRankReward] = static () => new MessageData_CoinMinerRankReward(),
        [MessageCenterType.WebShopDelivery] = static () => new MessageData_WebShopDelivery(),
        [MessageCenterType.WebShopPass] = static () => new MessageData_WebShopPass(),
        [MessageCenterType.DungeonInviteNew] = static () => new MessageData_DungeonInviteNew(),
        [MessageCenterType.DungeonRewardNew] = static () => new MessageData_DungeonRewardNew(),
    };

    /// <summary>Unknown kinds give a record without a form.</summary>
    public static MessageData Create(JToken entry)
    {
        // The cast accepts any number, even one the enum does not name; such a number simply
        // misses in the table.
        var type = (MessageCenterType)JsonUtils.GetInt(entry, "type");
        // The plain MessageData still reads type, time and id, and MessageForm.Of gives it an
        // empty text without a button or an age.
        var message = s_kinds.TryGetValue(type, out var create) ? create() : new MessageData();
        // Virtual, so each class reads its own fields besides the common ones. Until this has run
        // the record holds default values.
        message.ParseData(entry);
        return message;
    }
}
