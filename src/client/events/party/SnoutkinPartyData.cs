using PartyMessages = Tarnwick.Com.Orbelle.Proto;

namespace Snoutkin.Client;

/// <summary>The party as the server tells it: the ring of prizes, the star, the way to the presents, and what others have won.</summary>
public sealed class SnoutkinPartyData
{
    /// <summary>Stages on a page.</summary>
    public const int PageCount = 3;

    private int _progress;

    /// <summary>Pages count from 1.</summary>
    public int CurrentPage { get; set; } = 1;
    public int TotalPage { get; set; } = 1;
    public int Luck { get; set; }
    public int MaxLuck { get; set; } = 15;

    /// <summary>The pack that is sold at the party.</summary>
    public GiftPackageItem? PackInfo { get; private set; }
    public List<SnoutkinPartyBroadcastData> Broadcasts { get; } = [];

    /// <summary>In the order of the ring.</summary>
    public List<SnoutkinPartyWheelInfo> Wheels { get; } = [];
    public List<SnoutkinPartyRewardData> progressRewardList { get; } = [];
    public RewardItemData? FinalRewardItem { get; private set; }
    public int SingleCostCoin { get; set; } = 1;
    public int MultipleCostCoin { get; set; } = 9;

    /// <summary>What the shop sells as party coins.</summary>
    public List<string> Pids { get; set; } = [];

    private static UserPropertyData Purse => Global.UserData.SnoutkinPartyCoin;

    /// <summary>The player's party coins, with one account for all who give and take them. A change tells "SnoutkinPartyCoinChanged".</summary>
    public long Coin
    {
        get => Purse.ValueOnShow;
        set => Purse.Value = value;
    }

    /// <summary>Draws so far.</summary>
    public int Progress
    {
        get => _progress;
        set
        {
            _progress = value;
            CheckRewardStatus();
            EventCenter.Invoke(EventNames.UpdateProgressEvent, value);
        }
    }

    public void Parse(SnoutkinPartyInfoRsp? reply)
    {
        if (reply == null)
            return;
        (Coin, Luck, PackInfo) = (reply.Coin, reply.Luck, reply.PackInfo);
        ParseBroadcasts(reply.Broadcasts);
        ParseWheelInfo(reply.Wheels);
        ParseLevels(reply);
    }

    public void ParseBroadcasts(IEnumerable<SnoutkinPartyBroadcastInfo>? list)
    {
        if (list == null)
            return;
        Broadcasts.Clear();
        Broadcasts.AddRange(list.Select(static info => new SnoutkinPartyBroadcastData(info)));
    }

    public void ParseWheelInfo(IReadOnlyList<PartyMessages.SnoutkinPartyWheelInfo>? list)
    {
        if (list == null)
            return;
        FindChangeWheelInfo(list);
        Wheels.Clear();
        Wheels.AddRange(list.Select(static cell => new SnoutkinPartyWheelInfo(cell)));
        FinalRewardItem = Wheels.FindLast(static cell => cell.IsFinal)?.Reward ?? FinalRewardItem;
    }

    /// <summary>Tells of each cell that gets another prize.</summary>
    public void FindChangeWheelInfo(IReadOnlyList<PartyMessages.SnoutkinPartyWheelInfo> list)
    {
        for (int i = 0; i < Math.Min(Wheels.Count, list.Count); i++)
        {
            var cell = new SnoutkinPartyWheelInfo(list[i]);
            if (KeyOf(cell.Reward) != KeyOf(Wheels[i].Reward) || cell.Reward.Num != Wheels[i].Reward.Num)
                EventCenter.Invoke(EventNames.WheelInfoChangeEvent, new WheelInfoChangeParam { idx = i, wheelInfo = cell });
        }
    }

    private static string KeyOf(RewardItemData reward) => PropertyUtils.GetPropertyName(reward.PropertyName, reward.SubKey);

    public void ParseLevels(SnoutkinPartyInfoRsp reply)
    {
        progressRewardList.Clear();
        progressRewardList.AddRange(reply.Levels.Select(level => new SnoutkinPartyRewardData(level)
        {
            Status = reply.Progress < level.Times ? SnoutkinPartyProgressItemStatus.None
                : level.HasReward ? SnoutkinPartyProgressItemStatus.Complete : SnoutkinPartyProgressItemStatus.Reward,
        }));
        CountPage();
        Progress = reply.Progress;
    }

    public void CheckRewardStatus()
    {
        foreach (var level in progressRewardList.Where(level => Progress >= level.Times && level.Status == SnoutkinPartyProgressItemStatus.None))
            level.Status = SnoutkinPartyProgressItemStatus.Reward;
    }

    /// <summary>The page stays within those that were known before.</summary>
    public void CountPage()
    {
        int claimed = progressRewardList.Count(static level => level.Status == SnoutkinPartyProgressItemStatus.Complete);
        CurrentPage = Math.Max(1, Math.Min(TotalPage, PagesFor(claimed + 1)));
        TotalPage = PagesFor(progressRewardList.Count);
    }

    private static int PagesFor(int levels) => (levels + PageCount - 1) / PageCount;

    public bool HasReward() => progressRewardList.Exists(static level => level.Status == SnoutkinPartyProgressItemStatus.Reward);
    public bool CanLottery() => Coin >= SingleCostCoin || Coin >= MultipleCostCoin;
}
