using Newtonsoft.Json.Linq;

namespace Snoutkin.Server;

public sealed class VipRecord
{
    /// <summary>Unix seconds.</summary>
    public long Until { get; set; }
}

/// <summary>The small membership, sold by the week for diamonds: energy at once and each day, a golden name and a frame.</summary>
public sealed class Vip : IFeature
{
    private const long Week = 7 * 86400;
    private const int EnergyAtOnce = 30, PicFrame = 4;

    public void Register(Registry on) => on.Gives(PropertyType.Vip, static (player, bought) => Extend(player, bought.Incr));

    public static bool IsMember(Player player) => player.Record<VipRecord>().Until > player.World.Now;

    /// <returns>The weeks, with the seconds that are left in all. The energy is not named: clients show it by themselves.</returns>
    private static Reward Extend(Player player, long weeks)
    {
        VipRecord record = player.Record<VipRecord>();
        bool isNew = !IsMember(player);
        record.Until = Math.Max(record.Until, player.World.Now) + weeks * Week;
        PictureFrames.Lend(player, PicFrame, record.Until);
        if (isNew)
            player.Record<AccountRecord>().Frame = PicFrame;
        player.Give(PropertyType.Energy, weeks * EnergyAtOnce);
        return new Reward { PropID = PropertyType.Vip, Incr = weeks, Total = record.Until - player.World.Now };
    }

    public static JObject ToJson(Player player)
    {
        bool isMember = IsMember(player);
        return new JObject { ["isvip1"] = isMember ? 1 : 0, ["vip1_expire"] = isMember ? player.Record<VipRecord>().Until - player.World.Now : 0 };
    }
}
