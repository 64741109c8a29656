using Newtonsoft.Json.Linq;

namespace Snoutkin.Server;

public sealed class DailyRecord
{
    /// <summary>Days since 1970 on which the player was last seen and last got each gift.</summary>
    public long Seen { get; set; }
    public long Gift { get; set; }
    public long VipGift { get; set; }

    /// <summary>A player who was away for long has a welcome waiting.</summary>
    public bool WelcomeWaits { get; set; }
}

/// <summary>What a player is given for coming: every day, after a long absence, and for a membership.</summary>
public sealed class DailyChecks : IFeature
{
    private const int LongAbsence = 7;
    private const int VipEnergy = 30;

    public void Register(Registry on)
    {
        on.LoginReply((player, reply) =>
        {
            See(player);
            reply.HasVipReward = VipGiftWaits(player);
        });
        on.LoginData((player, data) =>
        {
            data["isDiligent"] = GiftWaits(player) ? 1 : 0;
            data["isBackUser"] = player.Record<DailyRecord>().WelcomeWaits ? 1 : 0;
        });
        on.Form("userprotect/diligent", Gift);
        on.Form("userprotect/backuser", Welcome);
        on.Form("props/reward", VipGift);
    }

    private static long Today(Player player) => player.World.Day();

    private static void See(Player player)
    {
        DailyRecord daily = player.Record<DailyRecord>();
        long today = Today(player);
        // A clock that was ahead once costs today's gifts, not all until that day.
        (daily.Gift, daily.VipGift) = (Math.Min(daily.Gift, today), Math.Min(daily.VipGift, today));
        // Nothing is given on the first day: the tutorial gives enough.
        if (daily.Seen == 0)
            daily.Gift = today;
        else if (today - daily.Seen >= LongAbsence)
            daily.WelcomeWaits = true;
        daily.Seen = today;
    }

    private static bool GiftWaits(Player player) => player.Record<DailyRecord>().Gift < Today(player);

    private static bool VipGiftWaits(Player player) =>
        Vip.IsMember(player) && !Membership.IsMember(player) && player.Record<DailyRecord>().VipGift < Today(player);

    private static JObject Gift(Player player, Form form)
    {
        if (!GiftWaits(player))
            throw new Refusal((int)ERROR.ErrCodeRewardAlreadyRewarded);
        player.Record<DailyRecord>().Gift = Today(player);
        return Give(player, energy: 15, money: 500_000);
    }

    private static JObject Welcome(Player player, Form form)
    {
        DailyRecord daily = player.Record<DailyRecord>();
        if (!daily.WelcomeWaits)
            throw new Refusal((int)ERROR.ErrCodeRewardAlreadyRewarded);
        daily.WelcomeWaits = false;
        return Give(player, energy: 60, money: 5_000_000);
    }

    private static JObject VipGift(Player player, Form form)
    {
        if (!VipGiftWaits(player))
            throw new Refusal((int)ERROR.ErrCodeRewardAlreadyRewarded);
        player.Record<DailyRecord>().VipGift = Today(player);
        return new JObject { ["data"] = new JObject { ["tili"] = player.Give(PropertyType.Energy, VipEnergy).Total } };
    }

    private static JObject Give(Player player, long energy, long money) => new()
    {
        ["data"] = new List<Reward> { player.Give(PropertyType.Energy, energy), player.Give(PropertyType.Money, Coins.Scale(player, money)) }.ToJson(),
    };
}
