using Newtonsoft.Json.Linq;
using Tarnwick.Com.Orbelle.Proto;

namespace Snoutkin.Server;

/// <summary>The attack that a spin has won and that is not played yet.</summary>
public sealed class AttackRecord
{
    /// <summary>The multiple of the spin; 0 when nothing is owed.</summary>
    public long Bet { get; set; }
    public long Target { get; set; }
}

/// <summary>One shell at one part of somebody's island.</summary>
public sealed class Attack : IFeature
{
    private const long HitMoney = 250_000;
    private const long BlockedMoney = 100_000;
    private const int DefendedByShield = 1;
    private const int DefendedByMiniShield = 3;

    public void Register(Registry on)
    {
        on.Form("userweapon/attack", Shoot);
        on.LoginData((player, data) =>
        {
            AttackRecord owed = player.Record<AttackRecord>();
            if (owed.Bet > 0)
                data["fireTarget"] = ToJson(player, player.World.Player(owed.Target));
        });
    }

    /// <summary>Chooses a target for the attack that was just won.</summary>
    public static JObject Begin(Player player, long bet)
    {
        World world = player.World;
        Player target = Bots.Random(world);
        if (!target.Record<IslandRecord>().Parts.Exists(part => part.Stands))
            Bots.Build(target, world.Dice);
        AttackRecord record = player.Record<AttackRecord>();
        record.Bet = bet;
        record.Target = target.Uid;
        return ToJson(player, target);
    }

    private static JObject ToJson(Player player, Player target)
    {
        JObject json = Entry(target);
        json["orbelle"] = target.Record<IslandRecord>().ToJson(target.Amount(PropertyType.Shield));
        json["revenge"] = new JObject
        {
            ["tongji"] = new JArray(),
            ["list"] = new JArray(player.Record<BadGuysRecord>().Guys.Where(guy => guy.Uid != target.Uid).OrderByDescending(guy => guy.Last).Take(20).Select(guy =>
            {
                JObject entry = Entry(player.World.Player(guy.Uid));
                entry["attack"] = guy.Attacks;
                entry["steal"] = guy.Raids > 0;
                entry["stealMoney"] = guy.Money;
                return entry;
            })),
        };
        json["friend"] = new JArray();
        return json;
    }

    private static JObject Entry(Player target)
    {
        JObject json = PlayerCard.ToJson(target);
        json["flag"] = target.Record<IslandRecord>().Parts.Exists(part => part.Stands) ? 1 : 0;
        json["shieldSkinId"] = ShieldSkins.Worn(target);
        return json;
    }

    private static JObject Shoot(Player player, Form form)
    {
        AttackRecord record = player.Record<AttackRecord>();
        int index = (int)form.Number("id") - 1;
        Player target = player.World.Player(form.Number("puid"));
        if (record.Bet == 0 || index is < 0 or >= IslandRecord.PartCount || target.Uid == player.Uid || target.Record<AccountRecord>().Registered == 0)
            throw new Refusal((int)ERROR.ErrInvalidParam);
        IslandPart part = target.Record<IslandRecord>().Parts[index];
        if (!part.Stands)
            throw new Refusal((int)ERROR.ErrBuildingStatusInvalid);

        long shields = target.Amount(PropertyType.Shield);
        bool mini = part.MiniShield;
        bool blocked = mini || shields > 0;
        if (mini)
            part.MiniShield = false;
        else if (blocked)
            target.SetAmount(PropertyType.Shield, --shields);
        else
            Hit(part);
        Tell(player, target, index, part, !blocked ? 0 : mini ? DefendedByMiniShield : DefendedByShield);

        long reward = Coins.Scale(player, blocked ? BlockedMoney : HitMoney) * record.Bet;
        long money = player.Give(PropertyType.Money, reward).Total;
        Statistics.Count(player, "attack_total");
        Statistics.Count(player, "attack_money", reward);
        Statistics.Count(player, "get_money", reward);
        long bet = record.Bet;
        record.Bet = 0;
        return new JObject
        {
            ["ret"] = blocked ? 0 : 1,
            ["maxFire"] = bet,
            ["reward"] = reward,
            ["tongjiReward"] = 0,
            ["money"] = money,
            ["shield"] = shields,
            ["hasShield"] = blocked && !mini ? 1 : 0,
            ["mini"] = mini ? 1 : 0,
            ["shieldSkinId"] = ShieldSkins.Worn(target),
        };
    }

    /// <summary>A sound part breaks; a broken one falls only when there is nothing left to lose.</summary>
    private static void Hit(IslandPart part)
    {
        if (part.Status == BuildingStatus.Normal)
        {
            part.Status = BuildingStatus.Damage;
        }
        else if (part.Level == 1)
        {
            part.Level = 0;
            part.Status = BuildingStatus.Destroy;
        }
    }

    private static void Tell(Player player, Player target, int index, IslandPart part, int defense)
    {
        target.Record<BadGuysRecord>().Remember(player.Uid, player.World.Now).Attacks++;
        string outcome = defense != 0 ? "defense" : part.Status == BuildingStatus.Destroy ? "destroy" : "damage";
        Statistics.Count(target, "attacked_" + outcome);
        if (defense == 0)
            Statistics.Count(player, "attack_" + outcome);
        player.World.Notify(target.Uid, new JObject
        {
            ["msgType"] = "UserAttack",
            ["name"] = player.Record<AccountRecord>().Name,
            ["id"] = index + 1,
            ["result"] = outcome,
            ["dfType"] = defense,
            ["orbelle"] = target.Record<IslandRecord>().ToJson(target.Amount(PropertyType.Shield)),
        });
    }
}
