namespace Snoutkin.Client;

/// <summary>A cell of the daily draw.</summary>
public sealed class SVIPLotteryItemData(SvipIndexInfo cell)
{
    public int idx { get; } = cell.Index;
    public List<RewardItemData> rewards { get; } = new RewardData(cell.Rewards).GetRewardItemList();
}

/// <summary>The premium membership, as the server told it last. Until then what is usual.</summary>
public sealed class SVIPData
{
    private const long daySeconds = 86400;

    private long _remainTimes;

    /// <summary>What non-members buy, and with what members renew.</summary>
    public string PID { get; private set; } = "";
    public string DiscountPID { get; private set; } = "";

    /// <summary>The island from which on it is sold.</summary>
    public long Orbelle { get; private set; } = 50;
    public long DiscountPercent { get; private set; }
    public long DailySendTimes { get; private set; }
    public long DailySendLimit { get; private set; } = 1;
    public long DailyDrawTimes { get; private set; }
    public long DailyDrawLimit { get; private set; } = 1;
    public long TradeTimesPercent { get; private set; }
    public long FamilyScorePercent { get; private set; }
    public long AddEnergyPercent { get; private set; }
    public long MaxEnergyPercent { get; private set; }
    public long MaxShield { get; private set; } = 5;

    /// <summary>Server time in seconds, from which its days count.</summary>
    public long BuyTime { get; private set; }
    public long ExpireDay { get; private set; }
    public long FamilyCompPercent { get; private set; }
    public List<SVIPLotteryItemData> GridItemList { get; } = [];
    public bool HasBuy { get; private set; }

    /// <summary>With so few days left a member can renew, and is reminded.</summary>
    public long RemainRenewalDay { get; private set; } = 2;
    public long PopupExpireDay { get; private set; } = 2;
    public long RemainExpireDay { get; private set; }
    public List<RewardItemData> ReturnRewards { get; } = [];

    /// <summary>The cap of the energy with the membership, and without it.</summary>
    public int AddEnergy { get; private set; } = 5;
    public int OriginMaxEnergy { get; private set; } = 60;

    /// <summary>Draws that are left today.</summary>
    public long RemainTimes
    {
        get => _remainTimes;
        private set
        {
            _remainTimes = value;
            EventCenter.Invoke(EventNames.SVIPLotteryTimesChange, value);
        }
    }

    /// <summary>Server time in seconds at which the membership ends.</summary>
    public long EndTime => BuyTime + ExpireDay * daySeconds;

    public void Parse(SvipInfoRsp rsp)
    {
        var info = rsp.Base ?? new SvipBaseInfo();
        (PID, DiscountPID, Orbelle, DiscountPercent) = (rsp.PID, rsp.DiscountPID, rsp.Orbelle, rsp.DiscountPercent);
        (DailySendTimes, DailySendLimit, DailyDrawTimes, DailyDrawLimit) = (info.DailySendTimes, info.DailySendLimit, info.DailyDrawTimes, info.DailyDrawLimit);
        (TradeTimesPercent, FamilyScorePercent, FamilyCompPercent) = (info.TradeTimesPercent, info.FamilyScorePercent, info.FamilyCompPercent);
        (AddEnergyPercent, MaxEnergyPercent, MaxShield) = (info.AddEnergyPercent, info.MaxEnergyPercent, info.MaxShield);
        (BuyTime, ExpireDay, HasBuy) = (info.BuyTime, info.ExpireDay, info.HasBuy);
        (RemainRenewalDay, PopupExpireDay) = (info.RemainRenewalDay, info.PopupExpireDay);
        OriginMaxEnergy = Global.UserData.WheelInfoData.OriginMaxEnergy;
        AddEnergy = (int)Raise.By(MaxEnergyPercent, OriginMaxEnergy);
        RemainExpireDay = Math.Max(0, ExpireDay - (Global.UserData.ServerTime - BuyTime) / daySeconds);
        GridItemList.Clear();
        GridItemList.AddRange(info.Indexs.Select(static cell => new SVIPLotteryItemData(cell)));
        ReturnRewards.Clear();
        ReturnRewards.AddRange(new RewardData(rsp.Rewards).GetRewardItemList());
        RemainTimes = DailyDrawLimit - DailyDrawTimes;
    }
}
