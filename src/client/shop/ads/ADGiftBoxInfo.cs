using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>One box: what it can hold, and when it may be opened again.</summary>
public sealed class ADGiftBoxInfo
{
    public ADGiftBoxInfo(JToken json)
    {
        (GiftBoxID, GiftBoxCDTime, GiftBoxRewardNum) = (JsonUtils.GetString(json, "giftBoxID"), JsonUtils.GetLong(json, "giftBoxCDTime"), JsonUtils.GetInt(json, "giftBoxRewardNum"));
        foreach (var reward in JsonUtils.GetArray(json, "giftBoxRewardList"))
            GiftBoxRewardList.Add(new RewardItemData(JsonUtils.GetString(reward, "Key"), JsonUtils.GetLong(reward, "Num"), JsonUtils.GetLong(reward, "Num"), JsonUtils.GetInt(reward, "Param")));
        EndTimeStamp = Clock.UtcSeconds + GiftBoxCDTime;
    }

    public string GiftBoxID { get; }

    /// <summary>Seconds to wait, from when the server said so.</summary>
    public long GiftBoxCDTime { get; }
    public int GiftBoxRewardNum { get; }
    public List<RewardItemData> GiftBoxRewardList { get; } = [];

    /// <summary>On this device's clock.</summary>
    public long EndTimeStamp { get; }

    public long CountDowmTime() => EndTimeStamp - Clock.UtcSeconds;
}

/// <summary>Both boxes by their names.</summary>
public sealed class ADGiftBoxInfoData
{
    public ADGiftBoxInfoData(JToken? json) => Parse(json);

    public Dictionary<string, ADGiftBoxInfo> ADGiftBOxDict { get; } = [];
    public bool IsAnyReady => ADGiftBOxDict.Values.Any(static box => box.CountDowmTime() < 1);

    /// <summary>Boxes that the answer does not name stay as they are.</summary>
    public void Parse(JToken? json)
    {
        foreach (var info in JsonUtils.GetArray(json, "giftBoxInfo").Select(static box => new ADGiftBoxInfo(box)))
            ADGiftBOxDict[info.GiftBoxID] = info;
    }
}
