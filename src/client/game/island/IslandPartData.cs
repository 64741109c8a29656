using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

public enum IslandPartType { Scenery = 1, Airship, Animal, Building, Totem }

public enum IslandPartSt { Normal, Broken, Destroyed }

/// <summary>One of the five parts of an island.</summary>
public sealed class IslandPartData
{
    public const int MaxLevel = 5;

    private readonly List<long> _buyPriceList = [];
    private readonly List<long> _repairPriceList = [];

    public IslandPartData(JToken? part, int type)
    {
        Type = (IslandPartType)type;
        SetPartData(part);
    }

    public IslandPartData(int type, int level, int state) => (Type, Lv, St) = ((IslandPartType)type, level, (IslandPartSt)state);

    public IslandPartType Type { get; }
    public int Lv { get; private set; }
    public IslandPartSt St { get; private set; }

    /// <summary>The next attack on it costs its mini shield and nothing else.</summary>
    public bool IsMiProtected { get; set; }

    public bool IsBroken => Lv >= 0 && St == IslandPartSt.Broken;
    public bool IsDestroyed => Lv >= 0 && St == IslandPartSt.Destroyed;
    public bool IsUnbuilt => Lv == 0;
    public bool IsComplete => Lv == MaxLevel && St == IslandPartSt.Normal;

    /// <summary>There is something to see, and to shoot at.</summary>
    public bool IsStanding => !IsUnbuilt && !IsDestroyed;

    /// <summary>In the island's own art.</summary>
    public string PictureName => $"{(int)Type}_{Lv}_{(int)St}";

    public void SetPartData(JToken? part)
    {
        Lv = JsonUtils.GetInt(part, "lv");
        St = (IslandPartSt)JsonUtils.GetInt(part, "st");
        IsMiProtected = JsonUtils.GetInt(part, "mi") == 1;
    }

    /// <summary>What an attack leaves behind.</summary>
    public void SetState(int level, IslandPartSt state) => (Lv, St) = (level, state);

    public void SetPriceInfo(JToken[] prices, double repairRate)
    {
        foreach (var entry in prices)
        {
            long price = JsonUtils.ToLong(entry);
            _buyPriceList.Add(price);
            _repairPriceList.Add(IslandPrices.Repair(price, repairRate));
        }
    }

    /// <summary>What it costs to raise the part to a level.</summary>
    public long GetLevelBuyPrice(int level)
    {
        Debug.Log("购买建筑 " + level);
        if (level >= 1 && level <= _buyPriceList.Count)
            return _buyPriceList[level - 1];
        Debug.LogWarning("error island part level...GetLevelBuyPrice " + level);
        return 0;
    }

    /// <summary>What it costs to mend a part that broke at a level: a share of the next one's price, at the top of the last one's.</summary>
    public long GetLevelRepairPrice(int level)
    {
        if (level >= 0 && level < _repairPriceList.Count)
            return _repairPriceList[level];
        Debug.LogWarning($"error island part level...GetLevelRepairPrice {level} {_repairPriceList.Count}");
        return _repairPriceList.Count == 0 ? 0 : level < 0 ? _repairPriceList[0] : _repairPriceList[^1];
    }
}
