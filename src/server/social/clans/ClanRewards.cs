/*
 * Pays a reward to a player and describes it for the client in one go, with the new totals beside
 * it; ClanTasks uses it for its tasks and for the stages of the bar.
 */
using Snoutkin.Protocol;

namespace Snoutkin.Server;

/// <summary>Rewards as clans give them: something for the purse, and activeness for the clan.</summary>
internal static class ClanRewards
{
    public static Pb.CommonRewardItem Item(PropertyType type, long amount) =>
        new() { type = PropertyNames.GetPropertyName(type), num = amount, maxNum = amount };

    public static Pb.CommonRewardData Give(Player player, int activeness, params (PropertyType Type, long Amount)[] things)
    {
        var data = new Pb.CommonRewardData();
        foreach ((PropertyType type, long amount) in things)
        {
            long total = player.Give(type, amount).Total;
            data.reward.Add(Item(type, amount));
            data.amount.Add(new Pb.CommonAmountItem { type = PropertyNames.GetPropertyName(type), num = total });
        }
        // The reply shows what Earn returns, not the activeness asked for, and a player without a
        // clan gets the things alone.
        if (activeness > 0 && Clan.Of(player) is { } clan)
            data.reward.Add(Item(PropertyType.Activeness, clan.Earn(player.Uid, activeness)));
        return data;
    }
}
