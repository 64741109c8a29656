namespace Snoutkin.Client;

/// <summary>The player's mine as the server last told it, and what the grid has found out about it.</summary>
public sealed class CoinMinerData
{
    public CoinMinerMapData mapData { get; } = new();

    /// <summary>Dug out, and everything hollow or waiting behind it.</summary>
    public List<CoinMiner.Point> openPosList { get; } = [];

    /// <summary>Ice that light falls on: it may be dug.</summary>
    public List<CoinMiner.Point> lightPosList { get; } = [];

    /// <summary>When the next round begins, in Unix seconds.</summary>
    public long EndTimeStamp { get; set; }

    /// <summary>What it costs not to wait.</summary>
    public long FlushDiamond { get; set; }

    /// <summary>Seconds between two rounds; above 0 while the player waits.</summary>
    public long FlushTime { get; set; }

    /// <summary>The player has not dug yet.</summary>
    public bool NewGuild { get; set; }
    public long TradeNum { get; set; }
    public long MaxTradeNum { get; set; }
    public List<RewardItemData> propsList { get; } = [];
    public List<RewardItemData> freeRewardList { get; } = [];

    public long LeftTime => EndTimeStamp - NewDays.LocalTimeStamp;

    /// <param name="cellKinds">How many kinds of cells the table has.</param>
    public void Parse(GameMiningDetailRsp rsp, int cellKinds)
    {
        SetWait(rsp.FlushTime);
        (FlushDiamond, NewGuild) = (rsp.FlushDiamond, rsp.NewGuild);
        (TradeNum, MaxTradeNum) = (rsp.TradeNum, rsp.MaxTradeNum);
        ParseProps(rsp.Items);
        ParseFreeReward(rsp.NewGuideRewards);
        mapData.ParseMap(rsp.Cells, cellKinds);
        if (!mapData.IsAnother)
            return;
        openPosList.Clear();
        lightPosList.Clear();
        mapData.ResetMapData();
    }

    public void SetWait(long seconds) => (FlushTime, EndTimeStamp) = (seconds, NewDays.LocalTimeStamp + seconds);

    public void ParseProps(IEnumerable<Reward> rewards)
    {
        propsList.Clear();
        foreach (var reward in rewards)
        {
            var item = new RewardItemData(reward);
            item.SetNum(reward.Total);
            propsList.Add(item);
            Global.UserData.GetUserPropertyData(item.PropertyName).Value = reward.Total;
        }
    }

    public void ParseFreeReward(IEnumerable<Reward> rewards)
    {
        freeRewardList.Clear();
        freeRewardList.AddRange(rewards.Select(static reward => new RewardItemData(reward)));
    }
}
