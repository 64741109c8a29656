using Newtonsoft.Json.Linq;
using Snoutkin.Protocol;

namespace Snoutkin.Server;

/// <summary>The attack that a spin has won and that is not played yet.</summary>
public sealed class AttackRecord
{
    /// <summary>The multiple of the spin; 0 when nothing is owed.</summary>
    public long Bet { get; set; }
    public long Target { get; set; }
}

/// <summary>What stopped a shell, in the numbers of the notice.</summary>
public enum Defense { None = 0, Shield = 1, Pet = 2, MiniShield = 3 }

/// <summary>One shell at one part of somebody's island.</summary>
public sealed class Attack : IFeature
{
    private const long HitMoney = 250_000;
    private const long BlockedMoney = 100_000;
    private const int BearShare = 5;
    private const int LastNewIsland = 4;
    private const string Stranger = "???";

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
        Player target = Bots.Near(player, 1)[0];
        // Whoever is new shall see islands burn; a shot that is stopped stays the exception.
        if (player.Record<IslandRecord>().Id <= LastNewIsland && target.Amount(PropertyType.Shield) > 0)
            target = Bots.Near(player, 1)[0];
        AttackRecord record = player.Record<AttackRecord>();
        // One whose answer was lost is played together with this one.
        record.Bet += bet;
        record.Target = target.Uid;
        return ToJson(player, target);
    }

    private static JObject ToJson(Player player, Player target)
    {
        // An attack may be taken up days later, and only a shot leads away from an island.
        if (!target.Record<IslandRecord>().Parts.Exists(part => part.Stands))
            Bots.Build(target, player.World.Dice);
        JObject json = Entry(target);
        json["orbelle"] = target.Record<IslandRecord>().ToJson(target.Amount(PropertyType.Shield));
        JArray wanted = Warrants.ToJson(player, target.Uid);
        json["revenge"] = new JObject
        {
            ["tongji"] = wanted,
            ["tongji_reward"] = new JObject { ["money"] = wanted.Count == 0 ? 0 : Warrants.Bounty(player) },
            ["list"] = new JArray(BadGuysRecord.Of(player).Where(guy => guy.Uid != target.Uid && !Warrants.IsWanted(player, guy.Uid)).OrderByDescending(guy => guy.Last).Take(20).Select(guy =>
            {
                JObject entry = Entry(player.World.Player(guy.Uid));
                entry["attack"] = guy.Attacks;
                entry["steal"] = guy.Raids > 0;
                entry["stealMoney"] = guy.Money;
                return entry;
            })),
        };
        long[] listed = [target.Uid, .. wanted.Concat(json["revenge"]!["list"]!).Select(entry => (long)entry["uid"]!)];
        json["friend"] = new JArray(Friends.Of(player).Friends.Except(listed).Select(uid => Entry(player.World.Player(uid))));
        return json;
    }

    internal static JObject Entry(Player target)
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
        if (!target.Record<IslandRecord>().Parts[index].Stands)
            throw new Refusal((int)ERROR.ErrBuildingStatusInvalid);

        int sent = (int)form.Number("petId");
        int pet = Pets.IsAttacker(sent) && Pets.UseSkill(player, sent) ? sent : 0;
        Defense defense = Strike(player, target, index, pet);
        if (defense == Defense.None)
            player.World.Words.Remark(player, target, ChatTalks.For(player).Hit, index);
        long reward = Coins.InStepWithWheel(player, defense == Defense.None ? HitMoney : BlockedMoney) * record.Bet;
        reward += Pets.Share(player, Pets.Dragon, reward);
        // The bear loots on its own, and throws a shell at something else.
        long loot = pet == Pets.Bear ? reward / BearShare : 0;
        int another = pet == Pets.Bear ? StrikeAnother(player, target, index) : 0;
        long bounty = Warrants.Collect(player, target, hasHit: defense == Defense.None);
        long money = player.Earn(PropertyType.Money, reward + loot + bounty).Total;
        Statistics.Count(player, "attack_total");
        Statistics.Count(player, "attack_money", reward);
        Statistics.Count(player, "get_money", reward + loot + bounty);
        long bet = record.Bet;
        record.Bet = 0;
        SpinScores.Count(player, defense == Defense.None ? SpinOutcome.AttackHit : SpinOutcome.AttackBlocked, bet);
        var answer = new JObject
        {
            ["ret"] = defense == Defense.None ? 1 : 0,
            ["maxFire"] = bet,
            ["reward"] = reward,
            ["tongjiReward"] = bounty,
            ["money"] = money,
            ["shield"] = target.Amount(PropertyType.Shield),
            ["hasShield"] = defense == Defense.Shield ? 1 : 0,
            ["petId"] = defense == Defense.Pet ? Pets.Elephant : 0,
            ["mini"] = defense == Defense.MiniShield ? 1 : 0,
            ["shieldSkinId"] = ShieldSkins.Worn(target),
            ["attackPetId"] = pet,
            ["attackPetAddMoney"] = loot,
            ["anotherBuilding"] = another,
        };
        if (sent > 0)
            answer["currentEnergy"] = Pets.EnergyOf(player, sent);
        return answer;
    }

    /// <returns>The number of the part, from 1; 0 when nothing else stands there.</returns>
    private static int StrikeAnother(Player player, Player target, int index)
    {
        List<IslandPart> parts = target.Record<IslandRecord>().Parts;
        List<int> standing = [.. Enumerable.Range(0, parts.Count).Where(i => i != index && parts[i].Stands)];
        if (standing.Count == 0)
            return 0;
        int chosen = standing[player.World.Dice.Next(standing.Count)];
        Hit(parts[chosen]);
        Messages.AddSecondHit(target, chosen);
        return chosen + 1;
    }

    /// <summary>One shell hits a part or what protects it, and the owner hears of it.</summary>
    /// <param name="pet">Who helps the attacker: the dragon's fire goes through shields, and whom the elephant hides is not remembered.</param>
    public static Defense Strike(Player attacker, Player target, int index, int pet = 0)
    {
        IslandPart part = target.Record<IslandRecord>().Parts[index];
        long shields = target.Amount(PropertyType.Shield);
        Defense defense = part.MiniShield ? Defense.MiniShield
            : shields > 0 && pet != Pets.Dragon ? Defense.Shield
            : Pets.GuardsIsland(target) ? Defense.Pet : Defense.None;
        if (defense == Defense.MiniShield)
            part.MiniShield = false;
        else if (defense == Defense.Shield)
            target.SetAmount(PropertyType.Shield, shields - 1);
        else if (defense == Defense.None)
            Hit(part);

        string outcome = defense != Defense.None ? "defense" : part.Status == BuildingStatus.Destroy ? "destroy" : "damage";
        if (defense == Defense.None)
            Statistics.Count(attacker, "attack_" + outcome);
        Statistics.Count(target, "attacked_" + outcome);
        if (pet != Pets.Elephant)
            target.Record<BadGuysRecord>().RememberAttack(attacker.Uid, attacker.World.Now);
        Messages.TellAttack(target, attacker, index, defense, pet);
        attacker.World.Notify(target.Uid, new JObject
        {
            ["msgType"] = "UserAttack",
            ["name"] = pet == Pets.Elephant ? Stranger : attacker.Record<AccountRecord>().Name,
            ["id"] = index + 1,
            ["result"] = outcome,
            ["dfType"] = (int)defense,
            // The notice names the guardian by the same key as an attacker's pet.
            ["attackPetId"] = defense == Defense.Pet ? Pets.Elephant : pet,
            ["orbelle"] = target.Record<IslandRecord>().ToJson(target.Amount(PropertyType.Shield)),
        });
        return defense;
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
}
