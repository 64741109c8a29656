using Newtonsoft.Json.Linq;
using Snoutkin.Protocol;

namespace Snoutkin.Server;

public sealed class MiniShieldRecord
{
    /// <summary>The day, counted since 1970, that the number belongs to.</summary>
    public long Day { get; set; }
    public int UsedToday { get; set; }
}

/// <summary>Building, repairing and moving on to the next island.</summary>
public sealed class Build : IFeature
{
    private const int DayLimitReached = -11;
    private const int IslandLimitReached = -2;

    public void Register(Registry on)
    {
        on.Form("userorbelle/buy", Buy);
        on.Form("userorbelle/repair", Repair);
        on.Form("userorbelle/fix", Protect);
        on.Form("userorbelle/next", MoveOn);
        on.Form("userorbelle/get", Look);
        on.Form("userorbelle/like", (_, _) => []);
        // Whoever left during the fireworks finds it at the next login.
        on.LoginReply(static (player, _) => LastIsland.Celebrate(player));
    }

    /// <summary>
    /// Buys the next level. The client names the level it wants, so a second tap finds the work done and pays nothing; so does
    /// a tap that comes after an attack which the client has not seen yet.
    /// </summary>
    private static JObject Buy(Player player, Form form)
    {
        IslandPart part = PartOf(player, form, out int index);
        int before = part.Level;
        if (part.Status != BuildingStatus.Damage)
            Raise(player, part, index, form.Number("index"), form);
        if (part.Level > before)
            BuildMadness.Count(player, isRepair: false);
        JObject answer = State(player);
        // Small finds come with a window of their own: once for a whole part is enough, and never over an island's feast.
        if (part.Level > before && part.Level == IslandRecord.MaxLevel && !player.Record<IslandRecord>().Parts.TrueForAll(static part => part.Level == IslandRecord.MaxLevel))
            MagicTree.DropSnowballs(player, answer, IslandRecord.MaxLevel);
        LastIsland.Celebrate(player);
        return answer;
    }

    /// <summary>Mends a damaged part; a destroyed one is built anew.</summary>
    private static JObject Repair(Player player, Form form)
    {
        IslandPart part = PartOf(player, form, out int index);
        if (part.Status != BuildingStatus.Normal)
            BuildMadness.Count(player, isRepair: true);
        if (part.Status == BuildingStatus.Destroy)
        {
            Raise(player, part, index, 1, form);
        }
        else if (part.Status == BuildingStatus.Damage)
        {
            player.Pay(PropertyType.Money, RepairPrice(player, index, part.Level, form), ERROR.ErrGameMoneyInsufficient);
            part.Status = BuildingStatus.Normal;
        }
        LastIsland.Celebrate(player);
        return State(player);
    }

    private static IslandPart PartOf(Player player, Form form, out int index)
    {
        index = (int)form.Number("id") - 1;
        return index is >= 0 and < IslandRecord.PartCount ? player.Record<IslandRecord>().Parts[index] : throw new Refusal((int)ERROR.ErrInvalidParam);
    }

    private static void Raise(Player player, IslandPart part, int index, long wanted, Form form)
    {
        if (wanted <= part.Level)
            return;
        if (wanted > part.Level + 1 || wanted > IslandRecord.MaxLevel)
            throw new Refusal((int)ERROR.ErrInvalidParam);
        player.Pay(PropertyType.Money, BuyPrice(player, index, part.Level + 1, form), ERROR.ErrGameMoneyInsufficient);
        part.Level++;
        part.Status = BuildingStatus.Normal;
        Statistics.Count(player, "build_total");
    }

    private static JObject State(Player player) => new()
    {
        ["money"] = player.Amount(PropertyType.Money),
        ["orbelle"] = player.Record<IslandRecord>().ToJson(player.Amount(PropertyType.Shield)),
    };

    private static long BuyPrice(Player player, int part, int level, Form form) => Discounted(player, Prices(player).Build[part].Price[level - 1], form);

    /// <summary>A part that broke at some level costs a share of the next one; at the top, of the last.</summary>
    private static long RepairPrice(Player player, int part, int level, Form form)
    {
        SnoutkinOrbelleBuildConfig row = Prices(player);
        var prices = row.Build[part].Price;
        return Discounted(player, IslandPrices.Repair(prices[Math.Min(level, prices.Count - 1)], IslandPrices.RepairRate(row.RepairRatio[0])), form);
    }

    /// <summary>The player pays what stood on the button, also when a sale begins or ends on the way here.</summary>
    private static long Discounted(Player player, long price, Form form)
    {
        if (Boosts.Promised(player, Boosts.Sale) is not { } sale)
            return price;
        int island = player.Record<IslandRecord>().Id;
        IslandDiscountConfig? row = player.World.Tables.Get<SnoutkinIslandDiscountConfigAry>("SnoutkinIslandDiscount").Ary
            .FirstOrDefault(row => row.SID == sale.Sid && row.Min <= island && island <= row.Max);
        long reduced = row == null ? price : IslandPrices.Discounted(price, (int)row.Discount), shown = form.Number("price");
        return shown == price || shown == reduced ? shown : Events.Running(player, Boosts.Sale) == null ? price : reduced;
    }

    private static SnoutkinOrbelleBuildConfig Prices(Player player)
    {
        int id = player.Record<IslandRecord>().Id;
        return player.World.Tables.Get<SnoutkinOrbelleBuildConfigAry>("SnoutkinOrbelleBuild").Ary.First(row => row.OrbelleID == id);
    }

    internal static long LastIslandId(World world) => world.Tables.Get<SnoutkinOrbelleConfigAry>("SnoutkinOrbelle").Ary[0].MaxOrbelle;

    private static SnoutkinOrbelleConfig Limits(Player player) => player.World.Tables.Get<SnoutkinOrbelleConfigAry>("SnoutkinOrbelle").Ary[0];

    /// <summary>So that players hear that an island has all the shields it may have before they are asked to confirm one more.</summary>
    internal static JObject ShieldLimits(Player player) => new() { ["spawnUseMax"] = Limits(player).MaxFixedMiniShield };

    private static JObject Protect(Player player, Form form)
    {
        SnoutkinOrbelleConfig limits = Limits(player);
        MiniShieldRecord record = player.Record<MiniShieldRecord>();
        long today = player.World.Day();
        if (record.Day != today)
            (record.Day, record.UsedToday) = (today, 0);
        List<IslandPart> parts = player.Record<IslandRecord>().Parts;
        int index = (int)form.Number("id") - 1;
        if (index is < 0 or >= IslandRecord.PartCount || !parts[index].Stands || parts[index].MiniShield)
            throw new Refusal((int)ERROR.ErrMiniShieldInvalidBuildStatus);
        if (record.UsedToday >= limits.MiniShieldDailyTimes)
            throw new Refusal(DayLimitReached);
        if (parts.Count(part => part.MiniShield) >= limits.MaxFixedMiniShield)
            throw new Refusal(IslandLimitReached);
        player.Pay(PropertyType.MiniShield, 1, ERROR.ErrPropsInsufficient);
        record.UsedToday++;
        parts[index].MiniShield = true;
        return new JObject { ["mini_s"] = player.Amount(PropertyType.MiniShield) };
    }

    /// <summary>Opens the next island when this one is finished. Asked again, it tells where the player is and gives nothing more.</summary>
    private static JObject MoveOn(Player player, Form form)
    {
        IslandRecord island = player.Record<IslandRecord>();
        long last = LastIslandId(player.World);
        List<Reward> rewards = [];
        if (island.Id < last && island.Parts.TrueForAll(part => part is { Level: IslandRecord.MaxLevel, Status: BuildingStatus.Normal }))
        {
            island.Id++;
            island.Parts = IslandRecord.NewParts();
            rewards = player.Give(Present(player));
        }
        // Who has built nothing yet may never have heard of the present.
        else if (island.Id > 1 && island.Parts.TrueForAll(static part => part.Level == 0))
        {
            rewards = [.. Present(player).Select(reward => new Reward(reward) { Total = player.Amount(reward.PropID) })];
        }
        SnoutkinOrbelleBuildConfig prices = Prices(player);
        return new JObject
        {
            ["data"] = new JObject
            {
                ["zhuanpan"] = Wheel.ToJson(player),
                ["orbelle"] = island.ToJson(player.Amount(PropertyType.Shield)),
                ["orbelleConfig"] = new JObject
                {
                    ["price"] = new JArray(prices.Build.Select(part => new JArray(part.Price))),
                    ["repairRate"] = IslandPrices.RepairRate(prices.RepairRatio[0]),
                },
                ["reward"] = new JObject { ["newReward"] = rewards.ToJsonRecords() },
            },
        };
    }

    private static Reward[] Present(Player player) =>
        [new() { PropID = PropertyType.Energy, Incr = 45 }, new() { PropID = PropertyType.Money, Incr = Coins.Scale(player, 500_000) }];

    /// <summary>Another player's island.</summary>
    private static JObject Look(Player player, Form form)
    {
        Player other = player.World.Player(form.Number("puid"));
        if (other.Record<AccountRecord>().Registered == 0)
            throw new Refusal((int)ERROR.ErrUserDataNotExist);
        return new JObject { ["orbelle"] = other.Record<IslandRecord>().ToJson(other.Amount(PropertyType.Shield)) };
    }
}
