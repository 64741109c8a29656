/*
 * Holds the state that the pet windows read and merges server answers into it. ParseData takes a
 * whole answer: plain numbers fall back to their present value, and each nested part goes to its
 * own setter, which leaves its fields alone when the part is missing. The public setters take
 * single parts in the same form, for answers that bring no more than that. Toys keep their objects
 * across answers, while a new pet list replaces the whole dictionary. Food counts are kept in
 * Global.UserData instead.
 */
using System.Globalization;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>The player's pets and toys as the server last told them. What an answer leaves out stays as it was.</summary>
public sealed class PetRuntimeData
{
    public bool HasRedDot { get; private set; }

    /// <summary>The energy that one use of a skill takes.</summary>
    public int SkillCost { get; private set; }
    public bool IsToyGuide { get; private set; }
    public bool IsSkillGuide { get; private set; }
    public int EnergyPerHour { get; private set; }
    public PetConditionConf? PetUnlockConfig { get; private set; }
    public int WheelAddExp { get; private set; }
    public int WheelLimit { get; private set; }

    /// <summary>0 while the player has no pet.</summary>
    public int FollowPetID { get; set; }
    public int FollowPetIndex { get; private set; }
    public int FollowPetWheelCount { get; private set; }
    public int FollowPetWheelTime { get; private set; }
    public int StartLimit { get; private set; }
    public int ToyItemCountMagicSticks { get; private set; }
    public int ToyItemCountMuppet { get; private set; }
    public List<PetToyData> Toys { get; } = [];
    public Dictionary<int, PetData> Pets { get; private set; } = [];

    /// <summary>Who can help in an attack, and who in a raid.</summary>
    public List<int> SkillPetIDListAttack { get; private set; } = [];
    public List<int> SkillPetIDListSteal { get; private set; } = [];

    /// <summary>When the next pet hatches without diamonds.</summary>
    public DateTime FreePetTime { get; private set; } = Clock.UtcNow;
    /// <summary>
    /// Worked out anew at each reading, in whole seconds: 90.7 s left gives 90, and a time that has
    /// passed gives 0.
    /// </summary>
    public int FreePetLeftTime => PetClock.LeftUntil(FreePetTime);
    public List<int> petIds { get; } = [];

    /// <summary>Nothing for a number without a pet.</summary>
    public PetData? GetPetData(int petId) => Pets.GetValueOrDefault(petId);
    public PetToyData? GetPetToyData(int toyId) => Toys.Find(toy => toy.Id == toyId);

    /// <summary>
    /// Pets still in their egg have a record too, so having one is not enough. An empty list of
    /// numbers gives false.
    /// </summary>
    public bool IsAnyUnlocked(params ReadOnlySpan<int> petIds)
    {
        foreach (int id in petIds)
            if (GetPetData(id) is { IsUnlock: true })
                return true;
        return false;
    }

    /// <summary>Every pet that the server lists has a place here, hatched or not.</summary>
    public bool GetUnlockAllPets() => petIds.TrueForAll(Pets.ContainsKey);

    public void ParseData(JToken? json)
    {
        // The present value goes in as 1 or 0, so an answer without the key changes nothing.
        HasRedDot = JsonUtils.GetInt(json, "redDot", HasRedDot ? 1 : 0) > 0;
        IsToyGuide = JsonUtils.GetInt(json, "isToyGuide", IsToyGuide ? 1 : 0) > 0;
        IsSkillGuide = JsonUtils.GetInt(json, "isSkillGuide", IsSkillGuide ? 1 : 0) > 0;
        SkillCost = JsonUtils.GetInt(json, "skillCost", SkillCost);
        EnergyPerHour = JsonUtils.GetInt(json, "energyPerHour", EnergyPerHour);
        if (JsonUtils.GetJson(json, "petConditionCfg") is { } condition)
            PetUnlockConfig = new PetConditionConf(condition);
        WheelAddExp = JsonUtils.GetInt(json, "zpAddExp", WheelAddExp);
        WheelLimit = JsonUtils.GetInt(json, "zpLimit", WheelLimit);
        StartLimit = JsonUtils.GetInt(json, "starLimit", StartLimit);
        SetFeedItems(JsonUtils.GetJson(json, "feedItems"));
        SetFollowPet(JsonUtils.GetJson(json, "follow"));
        SetToyItems(JsonUtils.GetJson(json, "toyItems"));
        SetActivePetsInfo(JsonUtils.GetArray(json, "activePetsNew"));
        SetPetIds(JsonUtils.GetJson(json, "list"));
        SetSkillMap(JsonUtils.GetJson(json, "skillMap"));
        // A missing list leaves the toys alone, while an empty one removes them all.
        if (JsonUtils.GetJson(json, "toys") is JArray toys)
        {
            // An open window holds one of them.
            List<PetToyData> known = [.. Toys];
            Toys.Clear();
            // A toy already known is updated in place and the rest are made new; the result has
            // the order of the answer. The copy in known is needed because Toys has just been
            // cleared.
            foreach (var entry in toys)
                if (known.Find(toy => toy.Id == JsonUtils.GetInt(entry, "id")) is { } toy)
                {
                    toy.ParseData(entry);
                    Toys.Add(toy);
                }
                else
                    AddPetToyData(entry);
        }
        if (JsonUtils.GetJson(json, "pets") is JArray pets)
            SetPets(pets);
        // Has to come last: it needs the new FollowPetID, and SetPets may just have made new pets
        // that follow nobody yet.
        foreach (var pet in Pets.Values)
            pet.SetIsFollow(pet.Id == FollowPetID);
    }

    /// <summary>
    /// Each count is written only if its key is there, so an answer about one food leaves the other
    /// as it is.
    /// </summary>
    public void SetFeedItems(JToken? json)
    {
        if (JsonUtils.GetJson(json, PropertyNames.PetFeedEnergy) is { } snacks)
            Global.UserData.PetFeedEnergy.Value = JsonUtils.ToLong(snacks);
        if (JsonUtils.GetJson(json, PropertyNames.PetFeedExp) is { } cakes)
            Global.UserData.PetFeedExp.Value = JsonUtils.ToLong(cakes);
    }

    public void SetFollowPet(JToken? json)
    {
        // Without this check an answer with no "follow" part would make the elephant the follower,
        // since that is the fallback for a missing "petId".
        if (json is not JObject)
            return;
        (FollowPetID, FollowPetIndex) = (JsonUtils.GetInt(json, "petId", PetIds.Elephant), JsonUtils.GetInt(json, "index"));
        (FollowPetWheelCount, FollowPetWheelTime) = (JsonUtils.GetInt(json, "zpCount"), JsonUtils.GetInt(json, "zpTime"));
    }

    public void SetToyItems(JToken? json)
    {
        // Both counts are replaced together once the object is there.
        if (json is JObject)
            (ToyItemCountMagicSticks, ToyItemCountMuppet) = (JsonUtils.GetInt(json, "magicSticks"), JsonUtils.GetInt(json, "muppet"));
    }

    public void SetMagicSticksCount(int count) => ToyItemCountMagicSticks = count;
    public void SetMuppetCount(int count) => ToyItemCountMuppet = count;

    public void SetActivePetsInfo(JToken[] waits)
    {
        // The server sends seconds left, and the first entry alone is used. Stored as a point in
        // time, 3600 becomes one hour from now and runs down without further answers.
        if (waits.Length > 0)
            FreePetTime = PetClock.In(JsonUtils.GetInt(waits[0], "time"));
    }

    public void SetPetIds(JToken? json) => petIds.AddRange(JsonUtils.GetArray(json, "id").Select(JsonUtils.ToInt));

    private void SetSkillMap(JToken? json)
    {
        // The lists may name pets that are locked or frozen; UIPetUseSkillView filters those out.
        if (json is not JObject)
            return;
        SkillPetIDListAttack = [.. JsonUtils.GetArray(json, "ATTACK").Select(JsonUtils.ToInt)];
        SkillPetIDListSteal = [.. JsonUtils.GetArray(json, "STEAL").Select(JsonUtils.ToInt)];
    }

    private void SetPets(JArray pets)
    {
        // Starts from nothing, so the answer must list all hatched pets: one it leaves out goes
        // back to its egg, and a PetData held from before gets no more updates.
        Pets = [];
        foreach (var row in PetMgr.Instance.PetMgrConfAry?.ary ?? [])
            if (int.TryParse(row.id, NumberStyles.None, CultureInfo.InvariantCulture, out int id))
                Pets.TryAdd(id, new PetData(id));
        foreach (var pet in pets)
            if (JsonUtils.GetInt(pet, "id") is >= PetIds.Elephant and <= PetIds.Dragon)
                SetPetInfo(pet);
    }

    /// <summary>Nothing when there is no record.</summary>
    public PetData? SetPetInfo(JToken? json)
    {
        if (json is not JObject)
            return null;
        int id = JsonUtils.GetInt(json, "id");
        // A known pet keeps its object, so an icon that holds it sees the new values when it next
        // redraws.
        if (!Pets.TryGetValue(id, out var pet))
            Pets[id] = pet = new PetData(id);
        pet.ParseData(json);
        return pet;
    }

    /// <summary>
    /// Does not look for a toy with the same number, and GetPetToyData would go on finding the
    /// older one; ParseData therefore searches the known toys first.
    /// </summary>
    public PetToyData AddPetToyData(JToken? json)
    {
        var toy = new PetToyData(json);
        Toys.Add(toy);
        return toy;
    }
}
