/*
 * Describes the raid target as the server last sent it. The constructor and later refreshes both
 * go through SetCashkingData, which overwrites the fields in place, so a holder keeps its
 * reference while the player behind it changes.
 */
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>The player whose coins the next raid is after.</summary>
public sealed class WheelCashkingData : PlayerBaseData
{
    public WheelCashkingData(JToken? json) => SetCashkingData(json);

    /// <summary>
    /// A refresh leaves this as it was, since SetCashkingData does not write it.
    /// </summary>
    public bool IsChanged { get; set; }
    public long Money { get; set; }

    public void SetCashkingData(JToken? json)
    {
        Uid = JsonUtils.GetInt(json, "uid");
        Name = JsonUtils.GetString(json, "name");
        HeadUrl = JsonUtils.GetString(json, "fbpic");
        Sex = SexClassify.Sex.female;
        HeadDefaultId = GetNumber(json, "cur_pic");
        IsVip = JsonUtils.GetBool(json, "isvip1");
        IsSVIP = JsonUtils.GetBool(json, "isSvip");
        PicFrameId = GetNumber(json, "picFrameId");
        Money = JsonUtils.GetLong(json, "money");
    }
}
