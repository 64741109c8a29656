/*
 * Runs the toy machine, playing with toys, and their upgrades. Draw is free once a day and
 * otherwise costs diamonds; it yields a toy, kept in the player's PetsRecord under its pet's
 * number, or wands and puppets, which Upgrade spends on levels. Play gives the pet energy through
 * Pets.Strengthen and makes the toy wait. Pets in turn asks SkillOf for the percent that a toy
 * adds to its pet's skill.
 */
using Newtonsoft.Json.Linq;
using Snoutkin.Protocol;

namespace Snoutkin.Server;

/// <summary>The toy machine, and what pets do with its toys. A toy has the number of its pet.</summary>
public sealed class PetToys : IFeature
{
    /// <summary>Clocks differ a little; what a client sees as free is free.</summary>
    internal const int Grace = 2;
    private const int Price = 30, FreeEvery = 24 * 3600, PlayEvery = 8 * 3600, PlayEnergy = 30;
    private const int HighestLevel = 3, GivesToy = 1, GivesItem = 2;

    /// <summary>What a toy adds to its pet's skill, in percent, and what each next level takes.</summary>
    private static readonly float[] s_skill = [0, 1.5f, 3, 5];
    /// <summary>
    /// The index is the level being left: going from 1 to 2 takes 4 wands, from 2 to 3 takes 6
    /// puppets. The entry for level 3 is only shown, since Upgrade refuses there.
    /// </summary>
    private static readonly (int Wands, int Puppets)[] s_needs = [(0, 0), (4, 0), (0, 6), (0, 0)];

    public void Register(Registry on)
    {
        on.Form(URLs.PetToyInit, (player, _) => new JObject
        {
            ["freeCount"] = Wait(player) > 0 ? 0 : 1, ["cost"] = new JObject { [PropertyNames.Diamond] = Price }, ["cdTime"] = Wait(player),
        }, atOnce: true);
        on.Form(URLs.PetToyPick, Draw);
        on.Form(URLs.PetToyApply, Play);
        on.Form(URLs.PetToyUpgrade, Upgrade);
    }

    /// <summary>
    /// Seconds until the next free draw, 0 once it is due.
    /// </summary>
    private static long Wait(Player player) => Math.Max(0, Pets.Of(player).FreeToy - player.World.Now);

    /// <summary>
    /// A pet without a toy counts as level 0, which adds nothing.
    /// </summary>
    internal static float SkillOf(PetsRecord record, int toy) => s_skill[record.Toys.GetValueOrDefault(toy)?.Level ?? 0];

    internal static JObject ToJson(Player player, int toy)
    {
        Toy its = Pets.Of(player).Toys[toy];
        return new JObject
        {
            ["id"] = toy, ["lv"] = its.Level, ["maxLv"] = HighestLevel, ["leftTime"] = Math.Max(0, its.Ready - player.World.Now), ["items"] = Needs(its),
            ["skillInfo"] = new JObject { ["cur"] = s_skill[its.Level], ["next"] = s_skill[Math.Min(its.Level + 1, HighestLevel)] },
        };
    }

    private static JObject Needs(Toy toy) => new() { ["magicSticks"] = s_needs[toy.Level].Wands, ["muppet"] = s_needs[toy.Level].Puppets };

    /// <summary>The first draw gives the dog's toy; later ones give toys that are missing or what toys grow with.</summary>
    private static JObject Draw(Player player, Form form)
    {
        PetsRecord record = Pets.Of(player);
        // Kept in a variable because FreeToy moves on right below, while the end of the method
        // still has to know whether the draw was paid for.
        bool isFree = Wait(player) <= Grace;
        if (isFree)
            record.FreeToy = player.World.Now + FreeEvery;
        else
            player.Pay(PropertyType.Diamond, Price, ERROR.ErrPublicNotEnough);
        Random dice = player.World.Dice;
        // The second argument of Range is a count: 1 and 5 give the pets 1 to 5 only because
        // Elephant is 1.
        int[] missing = [.. Enumerable.Range(Pets.Elephant, Pets.Dragon).Where(toy => !record.Toys.ContainsKey(toy))];
        // After the first toy, 35 draws in 100 give a missing one, each equally likely, so with
        // two missing each has 17.5 percent. When none is missing the result is 0, which stands
        // for an item instead of a toy.
        int found = record.Toys.Count == 0 ? Pets.Dog : missing.Length > 0 && dice.Next(100) < 35 ? missing[dice.Next(missing.Length)] : 0;
        JObject answer = found > 0 ? GiveToy(player, found) : GiveItem(record, dice);
        answer["cdTime"] = Wait(player);
        if (!isFree)
            answer["data"]![PropertyNames.Diamond] = player.Amount(PropertyType.Diamond);
        return answer;
    }

    private static JObject GiveToy(Player player, int toy)
    {
        Toy its = Pets.Of(player).Toys[toy] = new Toy();
        return new JObject { ["type"] = GivesToy, ["data"] = ToJson(player, toy), ["items"] = Needs(its) };
    }

    private static JObject GiveItem(PetsRecord record, Random dice)
    {
        // Gives 1 to 3, as the upper bound is exclusive.
        int count = dice.Next(1, 4);
        bool isWand = dice.Next(2) == 0;
        string name = isWand ? "magicSticks" : "muppet";
        int total = isWand ? record.Wands += count : record.Puppets += count;
        return new JObject { ["type"] = GivesItem, ["data"] = new JObject { [name] = total, ["reward"] = new JObject { [name] = count } } };
    }

    private static JObject Play(Player player, Form form)
    {
        int pet = Pets.Owned(player, form);
        // Owned has checked the pet; this refuses when its toy is missing or still waiting by more
        // than the two seconds of Grace.
        if (!Pets.Of(player).Toys.TryGetValue(pet, out Toy? toy) || toy.Ready > player.World.Now + Grace)
            throw new Refusal((int)ERROR.ErrPublicLocked);
        toy.Ready = player.World.Now + PlayEvery;
        Pets.Strengthen(player, pet, PlayEnergy);
        return new JObject { ["petInfo"] = Pets.ToJson(player, pet), ["toyInfo"] = ToJson(player, pet) };
    }

    private static JObject Upgrade(Player player, Form form)
    {
        PetsRecord record = Pets.Of(player);
        int id = (int)form.Number("toyId");
        if (!record.Toys.TryGetValue(id, out Toy? toy) || toy.Level >= HighestLevel)
            throw new Refusal((int)ERROR.ErrInvalidParam);
        (int wands, int puppets) = s_needs[toy.Level];
        // Both are checked before either is taken, so a refusal leaves the stock and the level as
        // they were.
        if (record.Wands < wands || record.Puppets < puppets)
            throw new Refusal((int)ERROR.ErrPublicNotEnough);
        record.Wands -= wands;
        record.Puppets -= puppets;
        toy.Level++;
        // Built after the level has gone up, so its items are what the following level takes.
        JObject answer = ToJson(player, id);
        (answer["magicSticks"], answer["muppet"]) = (record.Wands, record.Puppets);
        return answer;
    }
}
