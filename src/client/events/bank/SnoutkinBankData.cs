namespace Snoutkin.Client;

/// <summary>A mark on a wheel event's bar; who passes it fills the bank.</summary>
public sealed class SnoutkinBankScoreInfo(ScoreInfo info)
{
    /// <summary>Where it stands, in points of the level.</summary>
    public long Score { get; } = info.Score;
    public long Tili { get; } = info.Tili;

    /// <summary>It has been passed.</summary>
    public bool Status { get; set; } = info.Status;
}

/// <summary>The marks of one level of the wheel event.</summary>
public sealed class SnoutkinBankLevelInfo(LevelInfo info)
{
    public long Level { get; } = info.Level;

    /// <summary>The whole length of the level's bar.</summary>
    public long Score { get; } = info.Score;
    public List<SnoutkinBankScoreInfo> ScoreInfos { get; } = [.. info.Infos.Select(static mark => new SnoutkinBankScoreInfo(mark))];
}

/// <summary>What the bank holds, and what it costs to break it.</summary>
public sealed class SnoutkinBankData(GameSnoutkinBankInfoRsp rsp)
{
    /// <summary>The least for which it can be bought, and what fits in.</summary>
    public long MinTiliLimit { get; } = rsp.MinTiliLimit;
    public long MaxTiliLimit { get; } = rsp.MaxTiliLimit;
    public long BuyTimes { get; set; } = rsp.BuyTimes;
    public long BuyTimesLimit { get; } = rsp.BuyTimesLimit;
    public string ProductID { get; } = rsp.ProductID;

    /// <summary>Of the run to which it belongs.</summary>
    public string UniqueID { get; set; } = "";

    /// <summary>Its total is the energy inside.</summary>
    public RewardItemData RewardData { get; } = new(rsp.Reward ?? new Reward { PropID = PropertyType.Energy });
    public List<SnoutkinBankLevelInfo> LevelInfos { get; } = [.. rsp.Levels.Select(static level => new SnoutkinBankLevelInfo(level))];
}

/// <summary>A mark has been passed.</summary>
/// <param name="energy">What it sends to the bank.</param>
/// <param name="scoreTrans">Where that starts.</param>
/// <param name="Callback">Hears when the bank has it.</param>
public sealed record SnoutkinBankAddScoreParams(long energy, Node scoreTrans, Action? Callback);
