/*
 * Holds the rules for pets: hatching, following, feeding, levels, and the help they give. The
 * state is the player's PetsRecord. No timer lowers energy; Of works off the hours that have
 * passed when it is called, so the methods here reach the record through it. Pets help in two
 * ways: UseSkill spends energy on request, while Help, with Share and GuardsIsland on top of it,
 * gives a percentage for the pet at the player's side. The form handlers check the request, change
 * the record and answer with JSON built from it.
 */
using System.Globalization;
using Newtonsoft.Json.Linq;
using Snoutkin.Protocol;

namespace Snoutkin.Server;

/// <summary>Pets: how they come to a player, what they eat, and what they can do.</summary>
public sealed class Pets : IFeature
{
    /// <summary>
    /// These numbers also lead to the table rows and to the toys, and run without gaps. The range
    /// checks depend on that, and Enumerable.Range(Elephant, Dragon) also on Elephant being 1,
    /// since its second argument is a count.
    /// </summary>
    public const int Elephant = 1, Dog = 2, Cat = 3, Bear = 4, Dragon = 5;
    public const int SkillCost = 20;
    private const string Module = "pet";
    private const int EnergyPerHour = 2, CakeExp = 20, SnackEnergy = 50, FirstEnergy = 40;
    private const int EggPrice = 200, EggWait = 3 * 24 * 3600, PaidWay = 2;
    private const int FirstCakes = 5, FirstSnacks = 3;

    /// <summary>
    /// Wake picks its candidates from one of these groups, and State sends them to the client as
    /// ATTACK and STEAL.
    /// </summary>
    private static readonly int[] s_attackers = [Elephant, Bear, Dragon], s_raiders = [Dog, Cat];

    public void Register(Registry on)
    {
        on.Form(URLs.PetGet, (player, _) => State(player), atOnce: true);
        on.Form(URLs.PetHatch, Hatch);
        on.Form(URLs.PetFollow, Follow);
        on.Form(URLs.PetFeed, Feed);
        on.Form(URLs.PetFindCashKing, FindKing);
        on.LoginReply((player, reply) =>
        {
            PetsRecord record = Of(player);
            if (record.Follower > 0)
                reply.PetInfo = new LoginPetInfo { PetId = record.Follower, Status = EnergyOf(player, record.Follower) > 0 ? PetStatus.Energetic : PetStatus.Exhausted };
        });
    }

    /// <summary>The one at the player's side gets tired with time.</summary>
    public static PetsRecord Of(Player player)
    {
        PetsRecord record = player.Record<PetsRecord>();
        // Only whole hours count. After two and a half hours a pet with 50 energy has 46, and
        // WalkedUntil moves on by two hours, so that the remaining half hour counts next time. A
        // second call at the same moment changes nothing.
        long hours = (player.World.Now - record.WalkedUntil) / 3600;
        // Without a follower WalkedUntil stays as it is; Lead sets it when a pet takes the place.
        if (hours <= 0 || !record.Pets.TryGetValue(record.Follower, out Pet? pet))
            return record;
        pet.Energy = (int)Math.Max(0, pet.Energy - hours * EnergyPerHour);
        record.WalkedUntil += hours * 3600;
        return record;
    }

    private static void Lead(Player player, int pet)
    {
        // Of settles the hours of the pet that leaves before the clock starts anew for the next
        // one; in the other order they would never be taken off.
        PetsRecord record = Of(player);
        (record.Follower, record.WalkedUntil) = (pet, player.World.Now);
    }

    public static void Give(Player player, int pet)
    {
        if (pet is < Elephant or > Dragon)
            return;
        PetsRecord record = Of(player);
        // Replaces a pet that is already there together with its progress, which is why Hatch
        // refuses one that the player has.
        record.Pets[pet] = new Pet { Energy = (int)LevelOf(player, pet, 1).totalEnergy };
        // The first pet goes to the player's side by itself; later ones get there through Follow.
        if (record.Follower == 0)
            Lead(player, pet);
    }

    /// <summary>
    /// The table's ids are text, hence the conversion. Every pet needs a row, as callers use the
    /// result without a check for null.
    /// </summary>
    private static Pb.PetManagerConfig RowOf(Player player, int pet) =>
        player.World.Tables.Get<Pb.PetManagerConfigAry>("PetManager").ary.Find(row => row.id == pet.ToString(CultureInfo.InvariantCulture))!;

    private static Pb.PetManagerLevelConfig LevelOf(Player player, int pet, int level)
    {
        List<Pb.PetManagerLevelConfig> levels = RowOf(player, pet).levels;
        // Level 1 is at index 0, and a level outside the list gets the nearest one.
        return levels[Math.Clamp(level, 1, levels.Count) - 1];
    }

    /// <summary>Takes what a skill costs.</summary>
    /// <returns>Whether the pet is there and strong enough.</returns>
    public static bool UseSkill(Player player, int pet)
    {
        // Exactly 20 energy is enough and leaves 0. A refusal changes nothing and is told by the
        // result, not by an exception.
        if (!Of(player).Pets.TryGetValue(pet, out Pet? helper) || helper.Energy < SkillCost)
            return false;
        helper.Energy -= SkillCost;
        PuzzleTasks.Count(player, PuzzleTasks.PetHelped, 1);
        return true;
    }

    public static int EnergyOf(Player player, int pet) => Of(player).Pets.GetValueOrDefault(pet)?.Energy ?? 0;

    public static bool IsAttacker(int pet) => s_attackers.Contains(pet);

    /// <summary>What the pet's second skill is worth in percent at a level, without its toy.</summary>
    private static float SkillAt(Player player, int pet, int level)
    {
        // A pet's second skill has twice the pet's number: the cat, 3, finds it under 6.
        string id = (2 * pet).ToString(CultureInfo.InvariantCulture);
        List<Pb.PetSkillManagerLevel> levels = player.World.Tables.Get<Pb.PetSkillManagerConfigAry>("PetSkillManager").ary.Find(row => row.id == id)!.levels;
        // The table counts in tenths of a percent, so 25 means 2.5. The clamp matters to ToJson,
        // which also asks for the next level: at the highest one it gets the same value again.
        return levels[Math.Clamp(level, 1, levels.Count) - 1].data / 10f;
    }

    /// <summary>Percent by which the pet helps without being asked: only at the player's side, and not on an empty stomach.</summary>
    public static float Help(Player player, int pet)
    {
        PetsRecord record = Of(player);
        // The toy's percent is added to the skill's, not multiplied: 10 from the skill and 3 from
        // a toy at level 2 make 13. A pet with no energy left loses the toy's part as well.
        return record.Follower == pet && record.Pets.TryGetValue(pet, out Pet? helper) && helper.Energy > 0
            ? SkillAt(player, pet, helper.Level) + PetToys.SkillOf(record, pet)
            : 0;
    }

    /// <summary>Whether the elephant stops a shell that nothing else has stopped.</summary>
    public static bool GuardsIsland(Player player) =>
        Help(player, Elephant) is > 0 and var chance && player.World.Dice.NextDouble() * 100 < chance;

    /// <summary>The share of an amount that the pet's help is worth.</summary>
    public static long Share(Player player, int pet, long amount) => PetRules.Share(Help(player, pet), amount);

    private static JObject State(Player player)
    {
        PetsRecord record = Of(player);
        var state = new JObject
        {
            ["skillCost"] = SkillCost,
            ["energyPerHour"] = EnergyPerHour,
            ["petConditionCfg"] = new JObject { ["cdTime"] = EggWait, ["petFeedExp"] = CakeExp, ["petCost"] = EggPrice },
            ["skillMap"] = new JObject { ["ATTACK"] = new JArray(s_attackers), ["STEAL"] = new JArray(s_raiders) },
            ["feedItems"] = Food(player),
            ["toyItems"] = new JObject { ["magicSticks"] = record.Wands, ["muppet"] = record.Puppets },
            ["activePetsNew"] = Wait(player),
            ["toys"] = new JArray(record.Toys.Select(toy => PetToys.ToJson(player, toy.Key))),
            ["pets"] = new JArray(record.Pets.Keys.Select(pet => ToJson(player, pet))),
            ["list"] = new JObject { ["id"] = new JArray(Enumerable.Range(Elephant, Dragon)) },
        };
        // The key is left out when no pet follows, since 0 is not a pet.
        if (record.Follower > 0)
            state["follow"] = new JObject { ["petId"] = record.Follower };
        return state;
    }

    internal static JObject ToJson(Player player, int pet)
    {
        // Throws for a pet the player does not have, so callers check it first or take it from the
        // record's own keys.
        Pet its = Of(player).Pets[pet];
        return new JObject
        {
            ["id"] = pet, ["lv"] = its.Level, ["exp"] = its.Exp, ["currentEnergy"] = its.Energy, ["maxEnergy"] = LevelOf(player, pet, its.Level).totalEnergy,
            ["autoSkillData"] = new JObject { ["cur"] = SkillAt(player, pet, its.Level), ["next"] = SkillAt(player, pet, its.Level + 1) },
        };
    }

    private static JObject Food(Player player) => new()
    {
        [PropertyNames.PetFeedExp] = player.Amount(PropertyType.PetExp), [PropertyNames.PetFeedEnergy] = player.Amount(PropertyType.PetSnacks),
    };

    private static JArray Wait(Player player) => new(new JObject { ["time"] = Math.Max(0, Of(player).FreeEgg - player.World.Now) });

    /// <summary>The first egg is a present and holds the dog; all others are chosen.</summary>
    private static JObject Hatch(Player player, Form form)
    {
        PetsRecord record = Of(player);
        // Settled before Give adds the pet, because payment, presents and starting energy all
        // depend on it.
        bool isFirst = record.Pets.Count == 0;
        int pet = isFirst ? Dog : (int)form.Number("petId");
        if (!Modules.IsOpen(player, Module))
            throw new Refusal((int)ERROR.ErrPublicLocked);
        if (pet is < Elephant or > Dragon || record.Pets.ContainsKey(pet))
            throw new Refusal((int)ERROR.ErrInvalidParam);
        if (isFirst)
        {
            player.Give(PropertyType.PetExp, FirstCakes);
            player.Give(PropertyType.PetSnacks, FirstSnacks);
        }
        else
        {
            // Comes after the checks on the module and the pet, so nothing is paid and no wait
            // begins for an egg that is refused there.
            PayForEgg(player, pet, form.Number("activeWay") == PaidWay);
        }
        Give(player, pet);
        // Whoever has just come out of an egg is hungry, and the guide shows what to do about it.
        if (isFirst)
            record.Pets[pet].Energy = FirstEnergy;
        return new JObject
        {
            ["petInfo"] = ToJson(player, pet), ["follow"] = new JObject { ["petId"] = record.Follower }, ["feedItems"] = Food(player), ["activePetsNew"] = Wait(player),
        };
    }

    /// <summary>
    /// A paid egg leaves the wait for the free one as it is. A free one starts a wait of three
    /// days, and the dragon cannot be had that way.
    /// </summary>
    private static void PayForEgg(Player player, int pet, bool isPaid)
    {
        PetsRecord record = Of(player);
        if (isPaid)
            player.Pay(PropertyType.Diamond, EggPrice, ERROR.ErrPublicNotEnough);
        else if (pet == Dragon || record.FreeEgg > player.World.Now + PetToys.Grace)
            throw new Refusal((int)ERROR.ErrPublicLocked);
        else
            record.FreeEgg = player.World.Now + EggWait;
    }

    private static JObject Follow(Player player, Form form)
    {
        // Owned runs first and refuses a pet the player does not have before Lead changes
        // anything.
        Lead(player, Owned(player, form));
        return State(player);
    }

    internal static int Owned(Player player, Form form)
    {
        int pet = (int)form.Number("petId");
        return Of(player).Pets.ContainsKey(pet) ? pet : throw new Refusal((int)ERROR.ErrInvalidParam);
    }

    private static JObject Feed(Player player, Form form)
    {
        int pet = Owned(player, form);
        string food = form.Text("itemId");
        PropertyType type = food switch
        {
            PropertyNames.PetFeedExp => PropertyType.PetExp,
            PropertyNames.PetFeedEnergy => PropertyType.PetSnacks,
            _ => throw new Refusal((int)ERROR.ErrInvalidParam),
        };
        // Comes before the effect, so that a refusal leaves the pet as it was.
        player.Pay(type, 1, ERROR.ErrPublicNotEnough);
        if (type == PropertyType.PetExp)
            Learn(player, pet, CakeExp);
        else
            Strengthen(player, pet, SnackEnergy);
        return new JObject { ["item"] = new JObject { [food] = player.Amount(type) }, ["petInfo"] = ToJson(player, pet) };
    }

    /// <summary>What is beyond a level counts for the next; at the highest one it stays full.</summary>
    private static void Learn(Player player, int pet, int exp)
    {
        Pet its = Of(player).Pets[pet];
        int highest = RowOf(player, pet).levels.Count;
        its.Exp += exp;
        // The ++ hands over the old level and then raises it, so what is taken off is the need of
        // the level just left. With 25 experience, a need of 30 and a cake worth 20, the pet has
        // 45, rises one level and keeps 15. The loop lets one cake pass several levels.
        while (its.Level < highest && its.Exp >= LevelOf(player, pet, its.Level).expNeed)
            its.Exp -= (int)LevelOf(player, pet, its.Level++).expNeed;
        if (its.Level == highest)
            its.Exp = (int)Math.Min(its.Exp, LevelOf(player, pet, highest).expNeed);
    }

    internal static void Strengthen(Player player, int pet, int energy)
    {
        Pet its = Of(player).Pets[pet];
        // What goes beyond the level's total is cut off, so callers can add more than fits.
        its.Energy = (int)Math.Min(its.Energy + energy, LevelOf(player, pet, its.Level).totalEnergy);
    }

    /// <summary>Gives the tiredest of those who can help all its energy back.</summary>
    public static AdvertisingPetInfo Wake(Player player, bool isForRaid)
    {
        PetsRecord record = Of(player);
        // The pets of the group that the player has, in the group's order. MinBy below needs at
        // least one, and on equal energy takes the first.
        int[] helpers = [.. (isForRaid ? s_raiders : s_attackers).Where(record.Pets.ContainsKey)];
        if (helpers.Length == 0)
            throw new Refusal((int)ERROR.ErrInvalidParam);
        int tired = helpers.MinBy(pet => record.Pets[pet].Energy);
        // Meant to reach the cap in Strengthen. It is halved because adding the pet's energy to
        // int.MaxValue would overflow into a negative number.
        Strengthen(player, tired, int.MaxValue / 2);
        Pet its = record.Pets[tired];
        return new AdvertisingPetInfo { PetID = tired, Exp = its.Exp, Level = its.Level, Energy = its.Energy };
    }

    private static JObject FindKing(Player player, Form form)
    {
        RaidRecord raid = player.Record<RaidRecord>();
        // The place of the king among the raid's targets, or -1 when he is not one of them, which
        // the check below refuses.
        int slot = raid.Targets.IndexOf(player.Record<CashKingRecord>().Uid);
        // UseSkill takes energy, so it stands last and runs only when everything else holds. While
        // IsKingSought is set it is skipped, and asking again gives the same answer without a
        // further cost.
        if (raid.Bet == 0 || slot < 0 || form.Number("petId") != Dog || !raid.IsKingSought && !UseSkill(player, Dog))
            throw new Refusal((int)ERROR.ErrInvalidParam);
        raid.IsKingSought = true;
        return new JObject { ["ck"] = slot, ["currentEnergy"] = EnergyOf(player, Dog) };
    }
}
