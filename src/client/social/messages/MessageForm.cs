/*
 * Decides how each message looks in its row: text, pictures, and what the button does. Of chooses
 * by the class of the record and hands the larger families to OfPlayer, OfInvite, OfAmount and
 * OfRewards, which return a finished form. The result is an immutable description, and nothing is
 * drawn or requested here. AgeText stands apart and words the age of a message.
 */
namespace Snoutkin.Client;

/// <summary>What the button of a row does.</summary>
internal enum MessageAction { None, Collect, CollectInvite, Collected, CollectPass, EnterDungeon, DungeonReward }

/// <summary>How a row shows a message: its words, its pictures, its button.</summary>
internal sealed record MessageForm(string Text, MessageAction Action = MessageAction.None)
{
    private const string Prefix = "MessageCenter.";
    /// <summary>
    /// The highest clan icon number. Of clamps the id of an accepted application to 1 to 29, so 0
    /// gives icon 1 and 40 gives 29.
    /// </summary>
    private const int ClanIcons = 29;

    public PlayerBaseData? Player { get; init; }
    public bool HasStars { get; init; } = true;

    /// <summary>Tells at a glance what has happened.</summary>
    public string? StatusIcon { get; init; }

    /// <summary>The player's own shield takes the place of the icon.</summary>
    public bool ShowsShield { get; init; }

    /// <summary>More than one, and a box stands for them.</summary>
    public List<RewardItemData> Rewards { get; init; } = [];
    public bool HasBox { get; init; }
    /// <summary>
    /// 0, the default, for messages that are not about joining or leaving a clan.
    /// </summary>
    public int ClanIcon { get; init; }
    public bool HasAge { get; init; } = true;

    /// <summary>
    /// The first matching arm wins. Invites are kept out of the player arm to reach OfInvite, and
    /// the special reward kinds must stay above the general RewardMessageData arm. A kind that
    /// matches nothing gets an empty text.
    /// </summary>
    public static MessageForm Of(MessageData message) => message switch
    {
        PlayerMessageData player and not MessageData_InviteReward => OfPlayer(player),
        MessageData_InviteReward invite => OfInvite(invite),
        MessageData_SystemReward1 system => OfAmount(system),
        MessageData_WebShopPass => new(Format("WebShop.Delivery", Language.GetText("UIPass.Title.Pass")), MessageAction.CollectPass) { HasBox = true },
        RewardMessageData reward => OfRewards(reward),
        MessageData_MondayReward => new($"{Language.GetText(Prefix + "MondayReward.Title1")}\n{Language.GetText(Prefix + "MondayReward.Msg")}", MessageAction.Collect)
            { HasBox = true, HasAge = false },
        MessageData_ClanRankReward clan => new(Format("Clan.RankReward", clan.rank), MessageAction.Collect) { HasBox = true, HasAge = false },
        MessageData_KickOutClan clan => new(Format("Clan.KickedOut", clan.name)) { ClanIcon = 1, HasAge = false },
        MessageData_ClanApplyPass clan => new(Format("Clan.ApplyPass", clan.name)) { ClanIcon = Math.Clamp(clan.id, 1, ClanIcons), HasAge = false },
        MessageData_DungeonInviteNew => new(Language.GetText(Prefix + "Dungeon.Invite"), MessageAction.EnterDungeon),
        MessageData_DungeonRewardNew dungeon => new(OfDungeon(dungeon), MessageAction.DungeonReward) { HasBox = true, HasAge = false },
        _ => new("") { HasAge = false },
    };

    /// <summary>
    /// Adds the common prefix, so keys passed here go without it; the keys in OfDungeon are
    /// complete and do not pass through here.
    /// </summary>
    private static string Format(string key, params object?[] args) => StringUtils.FormatLanguage(Prefix + key, args);

    private static string Amount(long number) => StringUtils.FormatNumberWithSplit(number);

    private static MessageForm OfPlayer(PlayerMessageData message)
    {
        // The arm for a helper with money above 0 must stand before the one without the condition:
        // 500 gives the GetMoney text, 0 the Defense text. A player kind not listed gets no text
        // and no icon.
        var (text, icon) = message switch
        {
            MessageData_WantedFinish => (Format("Wanted.Result", message.name), "IconWantedResult"),
            MessageData_AttackDefense attack => (AttackTexts.Of(attack), "IconAttackedShield"),
            MessageData_PetDefense attack => (AttackTexts.Of(attack), "IconAttackPetShield"),
            MessageData_AttackDestroy attack => (AttackTexts.Of(attack), "IconDestory"),
            MessageData_AttackDamage attack => (AttackTexts.Of(attack), "IconBreak"),
            MessageData_Stole raid => (OfRaid(raid), "IconStolen"),
            MessageData_PetStrikeBack raid => (Format(raid.isFriend ? "PetStrikeBack.Friend" : "PetStrikeBack.SomeBoby", Amount(raid.petSubMoney), raid.name, Amount(raid.money)), "IconStealRecapture"),
            MessageData_WantedByOthers => (Format("Warrant.Tip", message.name), "IconWanted"),
            MessageData_SomeoneHelpWanted { money: > 0 } help =>
                (Format("Warrant.SomeOneHelp.GetMoney", help.name, help.tName, StringUtils.FormatBigNumber(help.money, 1)), "IconFriendHelp"),
            MessageData_SomeoneHelpWanted help => (Format("Warrant.SomeOneHelp.Defense", help.name, help.tName), "IconFriendHelp"),
            MessageData_FriendsWanted wanted => (Format("Warrant.Friends.Warrant", wanted.name, wanted.tName, Amount(wanted.rewards.FirstOrDefault()?.Num ?? 0)), "IconWanted"),
            MessageData_LuckPoolReward => (Format("LuckyPool.Reward", message.name), "IconFriendHelp"),
            MessageData_RecallReward recall => (Format("Invite.Callback", recall.name, recall.tili), null),
            _ => ("", null),
        };
        // An anonymous attack, one with attackPetId 1, shows no stars. A finished warrant or a
        // lucky pool reward shows them only from one star up.
        bool hasStars = message switch
        {
            MessageData_WantedFinish or MessageData_LuckPoolReward => message.star > 0,
            MessageData_PetStrikeBack => message.star < 1,
            MessageData_RecallReward => false,
            AttackMessageData attack => !attack.IsAnonymous,
            _ => true,
        };
        // Of the player messages handled here, the recall reward alone has something to collect.
        return new(text, message is MessageData_RecallReward ? MessageAction.Collect : MessageAction.None)
        {
            Player = message.userBaseData, HasStars = hasStars, StatusIcon = icon, ShowsShield = message is MessageData_AttackDefense,
        };
    }

    /// <summary>Large sums are told in millions, in Chinese in ten thousands.</summary>
    private static string OfRaid(MessageData_Stole raid)
    {
        bool isChinese = Language.CurrentLanguage is SupportedLanguages.Chinese or SupportedLanguages.ChineseSimplified or SupportedLanguages.ChineseTraditional;
        // Whole units, the remainder dropped: in English 2,900,000 gives 2 and 1,999,999 gives 1,
        // in Chinese 25,000 gives 2.
        long units = raid.money / (isChinese ? 10_000 : 1_000_000);
        string by = raid.isFriend ? "ByFriend" : "ByPlayer";
        // Below two units the full sum is told, so 1,999,999 appears whole and 2,000,000 as 2.
        // Both unit sizes use the same key, so the translation has to name the right unit.
        return units >= 2 ? Format("Stole.Million." + by, raid.name, Amount(units)) : Format("Stole." + by, raid.name, Amount(raid.money));
    }

    private static MessageForm OfInvite(MessageData_InviteReward invite)
    {
        string text = Format("Invite.Reward", invite.name);
        // The slice needs at least one reward, which the count check ensures. An invite that can
        // be collected but lists no reward keeps its button without the extra words; one that
        // cannot be collected is shown as Collected.
        return invite.CanCollect && invite.rewards.Count > 0
            ? new(text + Language.GetText(Prefix + "Invite.GetReward"), MessageAction.CollectInvite) { Rewards = invite.rewards[..1] }
            : new(text, invite.CanCollect ? MessageAction.CollectInvite : MessageAction.Collected);
    }

    private static MessageForm OfAmount(MessageData_SystemReward1 message)
    {
        // Matches only a list with at least one reward; otherwise the row has no text and no
        // button.
        if (message.rewards is not [var first, ..])
            return new("");
        // Anything but energy and diamonds is worded as coins.
        string kind = first.PropertyName switch { PropertyNames.Energy => "Energy", PropertyNames.Diamond => "Diamond", _ => "Coins" };
        return new(Format("SystemReward." + kind, Amount(first.Num)), MessageAction.Collect) { Rewards = [first] };
    }

    private static MessageForm OfRewards(RewardMessageData message)
    {
        // Without rewards there is nothing to name or collect. The check also keeps the slice
        // below within range.
        if (message.rewards.Count == 0)
            return new("");
        string key = message switch
        {
            MessageData_SystemReward2 => "SystemReward.Props",
            MessageData_CoinMinerPropsBack => "CoinMiner.PropsReturn",
            MessageData_CoinMinerRankReward => "CoinMiner.RankReward",
            _ => "WebShop.Delivery",
        };
        // SystemReward2 tells of its first reward only; the other kinds tell of all. Text and
        // pictures use the same list, so they agree.
        var rewards = message is MessageData_SystemReward2 ? message.rewards[..1] : message.rewards;
        string list = PropertyUtils.ListText(rewards);
        return new(Format(key, list), MessageAction.Collect) { Rewards = rewards };
    }

    /// <summary>
    /// Any other relation gives the general text, with the player's own name in it.
    /// </summary>
    private static string OfDungeon(MessageData_DungeonRewardNew dungeon) => dungeon.relation switch
    {
        "DungeonShotSceneFriend" => Language.GetText("DUNGEON.HELP.BY.FRIEND.INFO"),
        "DungeonShotSceneFamily" => Language.GetText("DUNGEON.HELP.BY.CLAN.INFO"),
        _ => StringUtils.FormatLanguage("DUNGEON.REWARD.DESC", Global.UserData.Name),
    };

    /// <summary>"5 min ago", in the largest unit that fits.</summary>
    public static string AgeText(int time)
    {
        // Largest first, because FindIndex takes the first unit that fits.
        int[] units = [86400, 3600, 60];
        int unit = Array.FindIndex(units, seconds => time >= seconds);
        // 7200 fits 3600 at index 1 and gives TimeText2 with 2; 90 gives TimeText3 with 1. Below
        // 60 nothing fits, the index is -1, and 45 gives TimeText4 with 45 seconds. A change in
        // the order of units would need the text keys renumbered.
        return unit < 0 ? Format("TimeText4", time) : Format("TimeText" + (unit + 1), time / units[unit]);
    }
}
