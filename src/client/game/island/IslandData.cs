using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>An island: the player's own, or another player's that is attacked, raided or looked at.</summary>
public sealed class IslandData
{
    public const int PartCount = 5;

    private readonly List<IslandPartData> _partDataList = [];
    private int _islandId = 1;

    public IslandData() { }

    public IslandData(JToken? record, bool isSelf) => InitIslandData(record, null, isSelf);

    public IslandData(JToken? record, JToken? prices, bool isSelf) => InitIslandData(record, prices, isSelf);

    public int IslandId => _islandId;

    /// <summary>Only the player's own island has prices.</summary>
    public bool IsSelf { get; private set; }

    /// <summary>In the order of their types, which begin at 1.</summary>
    public List<IslandPartData> PartDataList => _partDataList;

    public bool IsEmpty => !_partDataList.Exists(static p => p.Lv > 0 && p.St != IslandPartSt.Destroyed);
    public bool IsCanInstallMiniShield => _partDataList.Exists(static p => p is { Lv: > 0, IsDestroyed: false, IsMiProtected: false });
    public bool IsComplete => _partDataList.Count > 0 && _partDataList.TrueForAll(static p => p.IsComplete);

    /// <summary>Parts that the record leaves out are unbuilt.</summary>
    public void InitIslandData(JToken? record, JToken? prices, bool isSelf)
    {
        IsSelf = isSelf;
        _islandId = JsonUtils.GetInt(record, "cur_orbelle");
        var building = JsonUtils.GetArray(record, "building");
        _partDataList.Clear();
        for (int i = 0; i < PartCount; i++)
            _partDataList.Add(new IslandPartData(building.ElementAtOrDefault(i), i + 1));
        if (prices != null)
            SetPrices(JsonUtils.GetArray(prices, "price"), JsonUtils.GetFloat(prices, "repairRate"));
    }

    private void SetPrices(JToken[] prices, float repairRate)
    {
        for (int i = 0; i < Math.Min(prices.Length, _partDataList.Count); i++)
            _partDataList[i].SetPriceInfo(JsonUtils.ToArray(prices[i]), repairRate);
    }

    /// <summary>Takes over what the server says. An incomplete record changes nothing.</summary>
    /// <returns>Whether the record was complete.</returns>
    public bool RefreshWithJsonData(JToken? record)
    {
        var building = JsonUtils.GetArray(record, "building");
        if (building.Length < _partDataList.Count)
        {
            Debug.LogError($"island record with {building.Length} parts, the island keeps its state");
            return false;
        }
        _islandId = JsonUtils.GetInt(record, "cur_orbelle");
        for (int i = 0; i < _partDataList.Count; i++)
            _partDataList[i].SetPartData(building[i]);
        if (IsSelf)
        {
            Global.UserData.Shield.Value = JsonUtils.GetInt(record, "shield");
            Global.UserData.Star.Value = JsonUtils.GetInt(record, "star");
        }
        return true;
    }

    public IslandPartData GetIslandPartData(int partType) => _partDataList[partType - 1];

    public IslandPartData? GetIslandBuildPartItem(int partType) => _partDataList.Find(p => (int)p.Type == partType);

    /// <summary>The coins that the next step of a part costs at a level: mending it when it is broken, else the next level.</summary>
    public long GetIslandBuildPartItemPrice(int partType, int level) => GetIslandBuildPartItem(partType) switch
    {
        null => 0,
        { IsBroken: true } broken => broken.GetLevelRepairPrice(level),
        { } part => part.GetLevelBuyPrice(level + 1),
    };
}

/// <summary>The name of an island.</summary>
public sealed class IslandConfigData(int id, string name)
{
    public IslandConfigData(Pb.IslandOnlineNameListConfig row) : this(row.id, row.trans) { }

    public int Id { get; } = id;
    public string Name { get; } = name;
}
