using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>One of the player's pets, or one that is still in its egg.</summary>
public sealed class PetData(int id)
{
    private int _maxLevel;
    private Pb.PetManagerLevelConfig? _levelConfig;

    public int Id { get; private set; } = id;
    public int Level { get; private set; } = 1;

    /// <summary>Within the level.</summary>
    public int Exp { get; private set; }
    public int CurEnergy { get; private set; }
    public int MaxEnergy { get; private set; }

    /// <summary>What the skill that works by itself is worth now, and one level higher. Toys come on top.</summary>
    public float CurSkillInfo { get; private set; }
    public float NextSkillInfo { get; private set; }

    public bool IsUnlock { get; private set; }
    public bool IsFollow { get; private set; }

    /// <summary>It sleeps in the ice and helps nobody.</summary>
    public bool IsFreeze { get; private set; }
    public bool IsHungry => CurEnergy == 0;

    public string Name => Language.GetText("Pet.PetName." + Id);

    public int MaxLevel
    {
        get
        {
            if (_maxLevel == 0 && GetConfig() is { levels.Count: > 0 } config)
                _maxLevel = (int)config.levels.Max(static row => row.level);
            return _maxLevel;
        }
    }

    public int ExpNeed
    {
        get
        {
            if (_levelConfig?.level != Level)
                _levelConfig = GetLevelConfig() ?? _levelConfig;
            return (int)(_levelConfig?.expNeed ?? 0);
        }
    }

    public Pb.PetManagerConfig? GetConfig() => PetMgr.Instance.GetPetConf(Id);
    public Pb.PetManagerLevelConfig? GetLevelConfig() => GetConfig()?.levels.Find(row => row.level == Level);

    /// <summary>Rows count by their place here, and the last one holds for all higher levels.</summary>
    public int GetSkinId() => GetConfig() is { levels: { Count: > 0 } levels }
        ? (int)levels[Math.Min(Math.Max(Level, 1), levels.Count) - 1].picId
        : 1;

    public void ParseData(JToken? json)
    {
        Id = JsonUtils.GetInt(json, "id", Id);
        Level = JsonUtils.GetInt(json, "lv", Level);
        Exp = JsonUtils.GetInt(json, "exp", Exp);
        CurEnergy = JsonUtils.GetInt(json, "currentEnergy", CurEnergy);
        MaxEnergy = JsonUtils.GetInt(json, "maxEnergy", MaxEnergy);
        var skill = JsonUtils.GetJson(json, "autoSkillData");
        CurSkillInfo = JsonUtils.GetFloat(skill, "cur", CurSkillInfo);
        NextSkillInfo = JsonUtils.GetFloat(skill, "next", NextSkillInfo);
        IsFreeze = JsonUtils.GetInt(json, "status", 1) == 0;
        IsUnlock = true;
    }

    public void SetIsFollow(bool isFollow) => IsFollow = isFollow;
    public void SetIsFreeze(bool isFreeze) => IsFreeze = isFreeze;

    public void SetCurEnergy(int energy)
    {
        CurEnergy = Math.Min(energy, MaxEnergy);
        EventCenter.Invoke(EventNames.PetRefreshPetEntrance);
    }
}
