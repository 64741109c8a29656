using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>
/// One thing that the player is given: what, how much, and what came with it. Its total takes its place among all others when this is made:
/// at the answer, never at the show.
/// </summary>
public sealed class RewardItemData
{
    private long _expireTimestamp;
    private long _word = UserPropertyData.NextWord();

    public RewardItemData(string propertyName, long minNum, long maxNum, int specificParam = 0, bool isNew = false)
    {
        (PropertyName, MinNum, MaxNum, SubKey, IsNew) = (propertyName, minNum, maxNum, specificParam, isNew);
        OnConstruct();
    }

    public RewardItemData(Reward reward)
    {
        PropertyName = PropertyNames.GetPropertyName(reward.PropID);
        (MinNum, MaxNum, SubKey) = (reward.Min, reward.Max, unchecked((int)reward.ID));
        (CurTick, TotalTick, Incr, Total, IsNew) = (reward.CurTick, reward.TotalTick, reward.Incr, reward.Total, reward.IsNew);
        SetExpireTimestamp(reward.Expire);
        TakeIncrement();
        InnerRewardList.AddRange(reward.InnerReward.Select(static inner => new RewardItemData(inner)));
        OriginRewardList.AddRange(reward.OriginReward.Select(static origin => new RewardItemData(origin)));
        OnConstruct();
    }

    public RewardItemData(JToken? json)
    {
        PropertyName = PropertyNames.GetPropertyName((PropertyType)JsonUtils.GetInt(json, "PropID"));
        (MinNum, MaxNum, SubKey) = (JsonUtils.GetLong(json, "Min"), JsonUtils.GetLong(json, "Max"), JsonUtils.GetInt(json, "ID"));
        (CurTick, TotalTick) = (JsonUtils.GetLong(json, "CurTick"), JsonUtils.GetLong(json, "TotalTick"));
        (Incr, Total, IsNew) = (JsonUtils.GetLong(json, "Incr"), JsonUtils.GetLong(json, "Total"), JsonUtils.GetBool(json, "IsNew"));
        SetExpireTimestamp(JsonUtils.GetLong(json, "Expire"));
        TakeIncrement();
        InnerRewardList.AddRange(JsonUtils.GetArray(json, "InnerReward").Select(static inner => new RewardItemData(inner)));
        OriginRewardList.AddRange(JsonUtils.GetArray(json, "OriginReward").Select(static origin => new RewardItemData(origin)));
        OnConstruct();
    }

    public string PropertyName { get; }

    /// <summary>Which one, for things that come in kinds: a card, a box, a frame, a shield skin.</summary>
    public int SubKey { get; }
    public long MinNum { get; private set; }
    public long MaxNum { get; private set; }
    public long Num => MinNum;
    public long CurTick { get; private set; }
    public long TotalTick { get; private set; }

    /// <summary>By how much the player's property grows.</summary>
    public long Incr { get; private set; }

    /// <summary>What the player has afterwards, as the server counts.</summary>
    public long Total { get; private set; }

    /// <summary>When the server said so, see <see cref="UserPropertyData.Receive"/>.</summary>
    public long Word => _word;
    public bool IsNew { get; }
    public int Priority { get; private set; }

    /// <summary>What this was exchanged from.</summary>
    public List<RewardItemData> OriginRewardList { get; } = [];

    /// <summary>The player had it already, and gets something else for it.</summary>
    public bool IsExchanged { get; set; }

    /// <summary>What is in the box.</summary>
    public List<RewardItemData> InnerRewardList { get; } = [];

    /// <summary>Itself, or those in the box and in the boxes therein.</summary>
    public IEnumerable<RewardItemData> Cards => PropertyName == PropertyNames.GuardCard ? [this] : InnerRewardList.SelectMany(static inner => inner.Cards);

    public bool HasExpireTime => _expireTimestamp != 0;
    public long LeftSecond => _expireTimestamp - NewDays.LocalTimeStamp;

    /// <summary>The older form of the web's replies.</summary>
    public static RewardItemData CreateByOldJson(JToken? json)
    {
        long num = JsonUtils.GetLong(json, "num");
        var item = new RewardItemData(JsonUtils.GetString(json, "type"), num, JsonUtils.GetLong(json, "maxNum", num), JsonUtils.GetInt(json, "param"));
        item.SetExpireTimestamp(JsonUtils.GetLong(json, "expire"));
        item.InnerRewardList.AddRange(JsonUtils.GetArray(json, "innerReward").Select(CreateByOldJson));
        item.OnConstruct();
        return item;
    }

    private void TakeIncrement()
    {
        if (MinNum == 0 && Incr > 0)
            SetNum(Incr);
    }

    private void OnConstruct()
    {
        RewardDataStageEventHandler.Instance.OnRewardConstruct(this);
        if (InnerRewardList.Find(static inner => RewardMgr.IsMagicCardType(inner.PropertyName)) is { } card)
            (CurTick, TotalTick) = (card.CurTick, card.TotalTick);
    }

    public void SetExpireTimestamp(long leftSecond) => _expireTimestamp = leftSecond + NewDays.LocalTimeStamp;

    public bool IsRangeValue() => MinNum < MaxNum;

    public RewardItemData Clone()
    {
        var copy = new RewardItemData(PropertyName, MinNum, MaxNum, SubKey, IsNew)
        {
            CurTick = CurTick, TotalTick = TotalTick, Incr = Incr, Total = Total,
        };
        (copy._expireTimestamp, copy._word) = (_expireTimestamp, _word);
        copy.InnerRewardList.AddRange(InnerRewardList.Select(static inner => inner.Clone()));
        copy.OnConstruct();
        return copy;
    }

    public bool Merge(RewardItemData? reward)
    {
        if (reward == null || reward.SubKey != SubKey || reward.PropertyName != PropertyName)
            return false;
        MinNum += reward.MinNum;
        MaxNum += reward.MaxNum;
        // The later total holds the earlier gain.
        if (reward.Total != 0 && (Total == 0 || reward._word > _word))
            (Total, _word) = (reward.Total, reward._word);
        return true;
    }

    public void ModifyNum(long numOffset) => (MinNum, MaxNum) = (Math.Max(0, MinNum + numOffset), Math.Max(0, MaxNum + numOffset));
    public void SetNum(long num) => (MinNum, MaxNum) = (num, num);
    public void ClearTotal() => Total = 0;
    public void SetPriority(int priority) => Priority = priority;

    /// <summary>Coins grow with the island that the player is on.</summary>
    public void ConversionCoefficient()
    {
        if (PropertyName != PropertyNames.Money)
            return;
        var shop = PurchaseMgr.Instance;
        (MinNum, MaxNum, Incr) = (shop.ConversionCoefficient(MinNum), shop.ConversionCoefficient(MaxNum), shop.ConversionCoefficient(Incr));
    }
}
