using System.Globalization;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>What the player has in the gold mine. Between two answers of the server the box fills by itself.</summary>
public sealed class MinerData
{
    private const float SecondsPerDay = 86400;

    /// <summary>Stars that open the mine.</summary>
    public int unlockStar;

    private readonly Dictionary<int, IslandMinerData> _islandMinerDataDict = [];
    private long _curGoldNum, _dailyGlodNum, _timestamp;

    public bool HasFirstReward { get; private set; }

    /// <summary>How much the box is meant to hold; it takes more.</summary>
    public long MaxGoldNum { get; private set; }
    public int MinerGoldOpenIsland { get; private set; }
    public long FirstRewardMoney { get; private set; }
    public bool IsInitMinerGoldConfigSucc { get; private set; }
    public bool IsInitMinerGoldOptConfigSucc { get; private set; }

    private static long Now => Utils.ConvertUTCDateTimeMillisecond(Clock.UtcNow);

    /// <summary>Rounded up: the box may be a coin ahead of the server, never behind it.</summary>
    private long Dug => (long)MathF.Ceiling(_dailyGlodNum * Math.Max(0, Now - _timestamp) * .001f / SecondsPerDay);

    public long CurGoldNum
    {
        get => _curGoldNum + Dug;
        set => (_curGoldNum, _timestamp) = (value, Now);
    }

    /// <summary>What all miners dig in a day. What they dug until now stays as it was.</summary>
    public long DailyGlodNum
    {
        get => _dailyGlodNum;
        set
        {
            (_curGoldNum, _timestamp) = (CurGoldNum, Now);
            _dailyGlodNum = value;
        }
    }

    /// <summary>The miners never stop: a full box only looks full.</summary>
    public bool IsMoneyBoxFull => false;

    public bool IsCanUpgradeMiner => _islandMinerDataDict.Values.Any(static island => island.CanUpgradeCount > 0);

    public IslandMinerData? GetIslandMinerData(int islandId) => _islandMinerDataDict.GetValueOrDefault(islandId);

    public void ForgetConfigs() => IsInitMinerGoldConfigSucc = IsInitMinerGoldOptConfigSucc = false;

    public void InitMinerGoldConfig(Pb.UserGoldConfigAry? table)
    {
        if (table == null)
            return;
        _islandMinerDataDict.Clear();
        foreach (var row in table.ary)
        {
            var island = new IslandMinerData();
            island.SetMinerIslandConfig(row);
            _islandMinerDataDict[island.IslandId] = island;
        }
        IsInitMinerGoldConfigSucc = true;
    }

    public void InitMinerGoldOptConfig(Pb.UserGoldOptConfigAry? table)
    {
        if (table == null)
            return;
        if (table.ary.FirstOrDefault() is { } row)
            (MinerGoldOpenIsland, FirstRewardMoney) = ((int)row.open, row.firstOutPut);
        IsInitMinerGoldOptConfigSucc = true;
    }

    public void InitWithRspData(JToken? reply)
    {
        HasFirstReward = JsonUtils.GetInt(reply, "first") == 1;
        CurGoldNum = JsonUtils.GetLong(reply, "curGold");
        MaxGoldNum = JsonUtils.GetLong(reply, "maxGold");
        _dailyGlodNum = JsonUtils.GetLong(reply, "total");
        unlockStar = JsonUtils.GetInt(reply, "starLimit");
        if (JsonUtils.GetJson(reply, "island") is not JObject islands)
            return;
        foreach (var (id, island) in islands)
            if (int.TryParse(id, CultureInfo.InvariantCulture, out int islandId))
                GetIslandMinerData(islandId)?.SetIslandMinerData(island);
    }
}
