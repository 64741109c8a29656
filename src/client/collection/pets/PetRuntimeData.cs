using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>The player's pets as they are now.</summary>
public sealed class PetRuntimeData
{
    private readonly Dictionary<int, PetData> _pets = [];

    public int FollowPetID { get; set; }

    /// <summary>The energy that one use of a skill takes.</summary>
    public int SkillCost { get; private set; }

    /// <summary>Who can help in an attack, and who in a raid.</summary>
    public List<int> SkillPetIDListAttack { get; private set; } = [];
    public List<int> SkillPetIDListSteal { get; private set; } = [];

    /// <summary>Nothing for a number without a pet.</summary>
    public PetData? GetPetData(int petId) => _pets.GetValueOrDefault(petId);

    public bool IsAnyUnlocked(params ReadOnlySpan<int> petIds)
    {
        foreach (int id in petIds)
            if (GetPetData(id) is { IsUnlock: true })
                return true;
        return false;
    }

    public void ParseData(JToken? json)
    {
        SkillCost = JsonUtils.GetInt(json, "skillCost", SkillCost);
        foreach (var pet in JsonUtils.GetArray(json, "pets"))
            if (JsonUtils.GetInt(pet, "id") is >= PetIds.Elephant and <= PetIds.Dragon and var id)
                (_pets.GetValueOrDefault(id) ?? (_pets[id] = new PetData(id))).ParseData(pet);
        if (JsonUtils.GetJson(json, "skillMap") is not { } skills)
            return;
        SkillPetIDListAttack = [.. JsonUtils.GetArray(skills, "ATTACK").Select(JsonUtils.ToInt)];
        SkillPetIDListSteal = [.. JsonUtils.GetArray(skills, "STEAL").Select(JsonUtils.ToInt)];
    }
}
