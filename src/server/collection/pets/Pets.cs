using Newtonsoft.Json.Linq;
using Tarnwick.Com.Orbelle.Proto;

namespace Snoutkin.Server;

/// <summary>The pets that live with a player, and the energy that each has left.</summary>
public sealed class PetsRecord
{
    public SortedDictionary<int, int> Energy { get; set; } = [];
}

/// <summary>Pets and what they can do in an attack or a raid.</summary>
public sealed class Pets : IFeature
{
    public const int Elephant = 1, Dog = 2, Cat = 3, Bear = 4, Dragon = 5;
    public const int SkillCost = 20;
    private const int MaxEnergy = 100;
    private const string Module = "pet";

    private static readonly int[] s_attackers = [Elephant, Bear, Dragon], s_raiders = [Dog, Cat];

    public void Register(Registry on)
    {
        on.Form("pet/get", (player, _) => new JObject
        {
            ["skillCost"] = SkillCost,
            ["skillMap"] = new JObject { ["ATTACK"] = new JArray(s_attackers), ["STEAL"] = new JArray(s_raiders) },
            ["pets"] = new JArray(Of(player).Energy.Select(pet => new JObject { ["id"] = pet.Key, ["currentEnergy"] = pet.Value, ["maxEnergy"] = MaxEnergy })),
        }, atOnce: true);
        on.Form("pet/cashKing", FindKing);
    }

    /// <summary>The first pet comes when the feature opens.</summary>
    private static PetsRecord Of(Player player)
    {
        PetsRecord record = player.Record<PetsRecord>();
        if (record.Energy.Count == 0 && Modules.IsOpen(player, Module))
            Give(player, Dog);
        return record;
    }

    public static void Give(Player player, int pet)
    {
        if (pet is >= Elephant and <= Dragon)
            player.Record<PetsRecord>().Energy[pet] = MaxEnergy;
    }

    /// <summary>Takes what a skill costs.</summary>
    /// <returns>Whether the pet is there and strong enough.</returns>
    public static bool UseSkill(Player player, int pet)
    {
        SortedDictionary<int, int> energy = player.Record<PetsRecord>().Energy;
        if (energy.GetValueOrDefault(pet) < SkillCost)
            return false;
        energy[pet] -= SkillCost;
        return true;
    }

    public static int EnergyOf(Player player, int pet) => player.Record<PetsRecord>().Energy.GetValueOrDefault(pet);

    public static bool IsAttacker(int pet) => s_attackers.Contains(pet);

    private static JObject FindKing(Player player, Form form)
    {
        RaidRecord raid = player.Record<RaidRecord>();
        int slot = raid.Targets.IndexOf(player.Record<CashKingRecord>().Uid);
        if (raid.Bet == 0 || slot < 0 || form.Number("petId") != Dog || !UseSkill(player, Dog))
            throw new Refusal((int)ERROR.ErrInvalidParam);
        return new JObject { ["ck"] = slot, ["currentEnergy"] = EnergyOf(player, Dog) };
    }
}
