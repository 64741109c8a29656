/*
 * Turns the server's reply into the stops, the boxes' contents, the parts of the island to build
 * and a first present. The constructor reads position, type and stops before the parts, because
 * the island's id is looked up from them. Later replies reach the same object through
 * ParseBuildPartList; after a change of CurPos, UpdateType must run before it, or the id is sought
 * for the wrong stop.
 */
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>How far the player is on the voyage, as the server has told last.</summary>
public sealed class SnoutAdventureData
{
    /// <summary>
    /// Found on demand by GetIslandId; 0 means not found yet, so it is looked for again at the next
    /// call.
    /// </summary>
    private int _islandId;

    public SnoutAdventureData(JToken? data)
    {
        (CurPos, Type) = (JsonUtils.GetInt(data, "pos"), JsonUtils.GetInt(data, "type"));
        var steps = JsonUtils.GetArray(data, "posCfg");
        for (int i = 0; i < steps.Length; i++)
        {
            int type = JsonUtils.GetInt(steps[i], "type"), id = JsonUtils.GetInt(steps[i], "id");
            // The index is the place in the array, and CurPos is compared with it. Whatever is not
            // a gate becomes box data; the map checks its type later.
            StepItemList.Add(type == (int)SnoutAdventurePosType.Gate ? new SnoutAdventureGateItemData(i, type, id) : new SnoutAdventureTreasureBoxData(i, type, id));
        }
        // Only box stops are searched, so a gate with the same id is not mistaken for one. Entries
        // without a matching stop are passed over.
        foreach (var box in JsonUtils.GetArray(data, "boxCfg"))
            if (StepItemList.OfType<SnoutAdventureTreasureBoxData>().FirstOrDefault(step => step.Id == JsonUtils.GetInt(box, "id")) is { } step)
            {
                step.BoxType = JsonUtils.GetInt(box, "type");
                step.Rewards.Clear();
                step.Rewards.AddRange(PropertyUtils.ParseRewardWithJson(JsonUtils.GetJson(box, "newRewards")));
            }
        ParseBuildPartList(data);
        ParseGuideReward(data);
    }

    public int CurPos { get; set; }

    /// <summary>Of the stop where the player is, as a <see cref="SnoutAdventurePosType"/>.</summary>
    public int Type { get; private set; }
    public List<SnoutAdventureStepItemData> StepItemList { get; } = [];

    /// <summary>The island of the present gate; at a box, of the next one.</summary>
    public List<SnoutAdventureBuildItemData> BuildPartList { get; private set; } = [];
    public IslandData AdventureIslandData { get; private set; } = new();

    /// <summary>A present for the first visit, until it has been shown.</summary>
    public List<RewardItemData> guideRewards { get; private set; } = [];

    public SnoutAdventureStepItemData? CurrentStep => StepItemList.Find(step => step.Index == CurPos);

    /// <summary>
    /// Past the last stop there is no current step, and Type stays as it was.
    /// </summary>
    public void UpdateType() => Type = (int)(CurrentStep?.Type ?? (SnoutAdventurePosType)Type);

    /// <summary>0 when no gate is left.</summary>
    public int GetIslandId()
    {
        if (_islandId == 0)
        {
            // At a gate with CurPos 2 the target is 2; at a box with CurPos 3 it is 4. A target
            // that is no gate gives 0.
            int target = Type == (int)SnoutAdventurePosType.Gate ? CurPos : CurPos + 1;
            _islandId = (StepItemList.Find(step => step.Index == target) as SnoutAdventureGateItemData)?.OrbelleId ?? 0;
        }
        return _islandId;
    }

    public void ParseBuildPartList(JToken? json)
    {
        // A reply without the array leaves the former parts and island id in place.
        if (JsonUtils.GetJson(json, "orbelle") is not JArray parts)
            return;
        _islandId = 0;
        int id = GetIslandId();
        AdventureIslandData = new IslandData(new JObject { ["cur_orbelle"] = id, ["building"] = parts }, isSelf: false);
        // The order in the array names the part: the first entry is part type 1, which is why the
        // manager looks up a buildId at buildId - 1.
        BuildPartList = [.. parts.Select((part, i) => new SnoutAdventureBuildItemData
        {
            PartType = (IslandPartType)(i + 1),
            IslandId = id,
            Lv = JsonUtils.GetInt(part, "lv"),
            St = (IslandPartSt)JsonUtils.GetInt(part, "st"),
            Money = JsonUtils.GetLong(part, "money"),
        })];
    }

    public void ParseGuideReward(JToken? json)
    {
        if (JsonUtils.GetJson(json, "guideReward") is not { } present)
            return;
        guideRewards = PropertyUtils.ParseRewardJson(JsonUtils.GetJson(present, "reward"));
        foreach (var reward in guideRewards)
            if (reward.PropertyName == PropertyNames.Money)
                Global.UserData.Money.Foretell(reward.Num);
    }
}
