using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>From which island and energy on a multiplier is offered.</summary>
public sealed class BetMultipleConfig(JToken? row)
{
    public long MinEnergy { get; } = JsonUtils.GetLong(row, "minStamina");
    public int MinIsland { get; } = JsonUtils.GetInt(row, "minOrbelle");
    public int Multiple { get; } = JsonUtils.GetInt(row, "multiple");
}

/// <summary>With how much energy the player spins, and what else may be chosen.</summary>
public sealed class BetData
{
    private const string StoredMultiple = "BetCurrentMultiple";

    private int _curMultiple;
    private List<BetMultipleConfig> _multipleConfigList = [];

    public BetData(JToken? multipleJson)
    {
        _curMultiple = UserPrefs.GetInt(StoredMultiple, 1);
        ParseData(multipleJson);
    }

    public int CurMultiple
    {
        get => _curMultiple;
        set
        {
            _curMultiple = value;
            Debug.Log("[BetData] set _curMultiple: " + value);
            UserPrefs.SetInt(StoredMultiple, value);
        }
    }

    /// <summary>The highest one that enough energy brings on the player's island.</summary>
    public int MaxMultipleHere => _multipleConfigList.FindLast(IsOnIsland)?.Multiple ?? 1;

    public List<int> ValidMultipleList
    {
        get
        {
            var offered = _multipleConfigList.Where(IsOffered).Select(static row => row.Multiple).ToList();
            return offered.Count > 0 ? offered : [1];
        }
    }

    public int GetMaxValidMultipleValue() => _multipleConfigList.FindLast(IsOffered)?.Multiple ?? 1;

    private static bool IsOnIsland(BetMultipleConfig row) => Global.UserData.IslandData.IslandId >= row.MinIsland;
    private static bool IsOffered(BetMultipleConfig row) => IsOnIsland(row) && Global.UserData.Energy.Value >= row.MinEnergy;

    public void UpdateBetConfig(JToken? multipleJson) => ParseData(multipleJson);

    /// <summary>Without rows the ones in force stay.</summary>
    public void ParseData(JToken? multipleJson)
    {
        if (multipleJson is JArray rows)
            _multipleConfigList = rows.Select(static row => new BetMultipleConfig(row)).ToList();
    }
}
