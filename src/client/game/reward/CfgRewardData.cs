using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>What a downloaded table promises for one place or stage.</summary>
public sealed class CfgRewardData(JToken? json)
{
    public int Idx { get; } = JsonUtils.GetInt(json, "id");
    public int RewardId { get; } = JsonUtils.GetInt(json, "rewardId");
    public List<RewardItemData> RewardList { get; } = PropertyUtils.ParseRewardWithJson(JsonUtils.GetJson(json, "newRewardList"));
}
