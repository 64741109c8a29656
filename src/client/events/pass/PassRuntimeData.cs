using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>The season pass as far as it is known: its levels, the player's medals, and what has been taken.</summary>
public sealed partial class PassRuntimeData
{
    private static readonly Dictionary<Tarnwick.Com.Orbelle.Proto.WheelEventType, string> s_channelNames = new()
    {
        [Tarnwick.Com.Orbelle.Proto.WheelEventType.Energy] = "ManorCardIconTili",
        [Tarnwick.Com.Orbelle.Proto.WheelEventType.Fire] = "ManorCardIconFire",
        [Tarnwick.Com.Orbelle.Proto.WheelEventType.Steal] = "ManorCardIconSteal",
        [Tarnwick.Com.Orbelle.Proto.WheelEventType.Shield] = "ManorCardIconShield",
    };

    private SnoutkinPassRewardConfigAry? _rewardConfigAry;
    private long _currentLevel;
    private LastWord _told;

    /// <summary>The gold track is the player's for this season.</summary>
    public bool PassUnlock { get; set; }

    /// <summary>Medals of the whole season.</summary>
    public long TotalExp { get; private set; }

    /// <summary>Medals on the level that is being filled, and what it needs.</summary>
    public long CurrentExp { get; private set; }
    public long NeedExp { get; private set; }

    /// <summary>
    /// How many levels are reached. Takes the server's count, in which the level being filled is included; at the last one
    /// both counts are the same, and whether it is reached its medals say.
    /// </summary>
    public long CurrentLevel { get => _currentLevel; set => _currentLevel = value >= MaxLevel ? value : value - 1; }

    /// <summary>Before the last change: the window shows the way from there.</summary>
    public long LastLevel { get; set; }
    public long LastExp { get; private set; }
    public long MaxPopTime { get; private set; }
    public bool IsNeedShowLvUp { get; set; }
    public int LastShowLv { get; set; }

    /// <summary>How often the pass was offered today, and how often it may be.</summary>
    public int PopTimes { get; private set; }
    public int PopLimit { get; private set; }

    public List<PassLevelData> LevelData { get; } = [];
    public RewardData AllPassReward { get; private set; } = new();

    /// <summary>What the offer shows off.</summary>
    public RewardData ShowPassReward { get; private set; } = new();

    /// <summary>Which slots of the wheel bring medals, and how many.</summary>
    public List<JObject> ExpConfigData { get; } = [];
    internal IReadOnlyList<SnoutkinPassChannelMedalConfig> MedalRows { get; private set; } = [];
    public SnoutkinCoefficientConfigAry? CoefficientConfig { get; private set; }

    public long MaxLevel => LevelData.Count;
    public bool IsLvUp => LastLevel < CurrentLevel;

    /// <summary>Every level is reached, also the last.</summary>
    public bool IsCompleted => MaxLevel > 0 && CurrentLevel >= MaxLevel && CurrentExp >= NeedExp;

    /// <summary>Levels whose rewards can be taken.</summary>
    public int ReachedLevels => (int)Math.Min(MaxLevel, CurrentLevel >= MaxLevel && !IsCompleted ? MaxLevel - 1 : CurrentLevel);

    public PassLevelData? CurrentLevelData => GetCurrentLevelData();
    public PassLevelData? GetCurrentLevelData() => LevelData.ElementAtOrDefault((int)CurrentLevel - 1);
    public PassLevelData? NextLevelData => LevelData.ElementAtOrDefault((int)CurrentLevel);

    public bool IsReached(PassLevelData level) => level.ID <= ReachedLevels;

    public void ParseCoefficientConfig(object? table) => CoefficientConfig = table as SnoutkinCoefficientConfigAry;

    public void ParseRewardConfig(object? table)
    {
        _rewardConfigAry = table as SnoutkinPassRewardConfigAry;
        LevelData.Clear();
        LevelData.AddRange((_rewardConfigAry?.Ary ?? []).Select(static row => new PassLevelData(row)).OrderBy(static level => level.ID));
    }

    /// <summary>Needs the levels.</summary>
    public void ParseBaseConfig(object? table)
    {
        ShowPassReward = new RewardData();
        var all = GetAllRewardByLevel(MaxLevel, 0, false, false).GetRewardItemList();
        if (table is not SnoutkinPassBaseConfigAry { Ary: [var row, ..] })
            return;
        MaxPopTime = row.PopLimit;
        foreach (var shown in row.Show)
            ShowPassReward.AddRewardItem(all.Find(item => item.PropertyName == PropertyNames.GetPropertyName(shown.PropID)));
    }

    public void ParseExpConfig(object? table)
    {
        ExpConfigData.Clear();
        MedalRows = [.. (table as SnoutkinPassChannelMedalConfigAry)?.Ary.Where(static row => row.Switch) ?? []];
        foreach (var row in MedalRows)
            ExpConfigData.Add(new JObject { ["idx"] = (int)row.Channel, ["name"] = s_channelNames.GetValueOrDefault(row.Channel, ""), ["num"] = row.Count });
    }

    public void ParseData(PassInfoRsp reply)
    {
        PassUnlock = reply.PurchasePass;
        TakeProgress(reply.CurrentLevel, reply.CollectMedal, reply.NeedMedal, reply.LevelInfo);
        AllPassReward = GetAllRewardByLevel(MaxLevel, 0, false, true);
        ApplyLevelAndExp();
        if (LastShowLv < 1)
            LastShowLv = (int)CurrentLevel;
        (PopTimes, PopLimit) = (reply.PopTimes, reply.PopLimit);
    }

    /// <summary>What went before stays known, so that the window shows the rise.</summary>
    public void UpdateLevelAndExp(PassQuickBuyRsp reply) => TakeProgress(reply.CurrentLevel, reply.CollectMedal, reply.NeedMedal, reply.LevelInfo);

    private void TakeProgress(long level, long medals, long need, IEnumerable<PassLevelInfo> taken)
    {
        _told.Hear();
        (CurrentExp, CurrentLevel, NeedExp) = (medals, level, need);
        CalculateTotalExp();
        foreach (var info in taken)
            if (LevelData.Find(row => row.ID == info.ID) is { } row)
                (row.GotFreeReward, row.GotPassReward) = (info.FreeReceived, info.PayReceived);
    }

    public void CalculateTotalExp() =>
        TotalExp = CurrentExp + LevelData.Take((int)Math.Min(CurrentLevel, MaxLevel - 1)).Sum(static level => level.NeedExp);

    /// <summary>Counts a gain ahead of the server, as the server will.</summary>
    public void CalculateLevelAndExp(long gain, long word = long.MaxValue)
    {
        if (gain <= 0 || LevelData.Count == 0 || _told.Holds(word))
            return;
        CalculateTotalExp();
        TotalExp += gain;
        (LastExp, LastLevel) = (CurrentExp + gain, CurrentLevel);
        long left = TotalExp;
        int done = 0;
        for (; done < LevelData.Count - 1 && left >= LevelData[done].NeedExp; done++)
            left -= LevelData[done].NeedExp;
        (CurrentExp, CurrentLevel, NeedExp) = (left, done + 1, LevelData[done].NeedExp);
        Debug.Log(StringUtils.Format("CalculateLevelAndExp CurrentExp:{0} CurrentLevel:{1} NeedExp:{2}", CurrentExp, CurrentLevel, NeedExp));
    }

    public void ApplyLevelAndExp() => (LastLevel, LastExp) = (CurrentLevel, CurrentExp);
    public void ActivePass() => PassUnlock = true;
    public void UpdateAllLevelData() => LevelData.ForEach(static level => level.UpdateLevelData());
}
