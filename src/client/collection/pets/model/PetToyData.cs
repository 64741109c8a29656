/*
 * Keeps one toy's level, upgrade needs, skill values and cooldown, filled from JSON. Construction
 * and later updates both go through ParseData, which hands the "items" part to ParseItems. Each
 * read passes the present value as its fallback, so a partial answer changes just the fields that
 * it carries.
 */
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>A toy, known by the number of the pet that plays with it.</summary>
public sealed class PetToyData
{
    public PetToyData(JToken? json) => ParseData(json);

    public int Id { get; private set; }

    /// <summary>0 while the player does not have it.</summary>
    public int Level { get; private set; }
    public int MaxLevel { get; private set; } = 3;
    public int UpgradeNeedMagicSticks { get; private set; }
    public int UpgradeNeedMuppet { get; private set; }
    public float CurSkillInfo { get; private set; }
    public float NextSkillInfo { get; private set; }
    public DateTime CdTime { get; private set; } = Clock.UtcNow;
    public int LeftTime => PetClock.LeftUntil(CdTime);

    public void ParseData(JToken? json)
    {
        Id = JsonUtils.GetInt(json, "id", Id);
        Level = JsonUtils.GetInt(json, "lv", Level);
        MaxLevel = JsonUtils.GetInt(json, "maxLv", MaxLevel);
        // The JSON gives seconds left, but the end moment is stored, so LeftTime counts down
        // without further updates. When "leftTime" is missing, the time still left is put back in.
        CdTime = PetClock.In(JsonUtils.GetInt(json, "leftTime", LeftTime));
        ParseItems(JsonUtils.GetJson(json, "items"));
        var skill = JsonUtils.GetJson(json, "skillInfo");
        CurSkillInfo = JsonUtils.GetFloat(skill, "cur", CurSkillInfo);
        NextSkillInfo = JsonUtils.GetFloat(skill, "next", NextSkillInfo);
    }

    /// <summary>What the next level takes.</summary>
    public void ParseItems(JToken? json)
    {
        UpgradeNeedMagicSticks = JsonUtils.GetInt(json, "magicSticks", UpgradeNeedMagicSticks);
        UpgradeNeedMuppet = JsonUtils.GetInt(json, "muppet", UpgradeNeedMuppet);
    }
}
