/*
 * Works out the reply to a wheel spin from the current guide step, whose parameters name the
 * reward type and the slot. CreateWheelPlayData picks the builder for that type, and the money,
 * energy and shield builders fill in the common body through Result. They put the total after the
 * win into it, live amount plus slot value, and leave the player's data alone.
 */
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

// What a spin gives: the step of the guide says so.
public sealed partial class NoviceGuideMgr
{
    private const int StealSlot = 2, EnergySlot = 4, ShieldSlot = 7, AttackSlot = 9;

    private JObject CreateWheelPlayData()
    {
        var parameters = ParametersOf(GetCurrentStepData());
        string rewardType = JsonUtils.GetString(parameters, "rewardType");
        int rewardId = JsonUtils.GetInt(parameters, "rewardId");
        Debug.Log($"[NoviceGuide] step {GuideStep} spins for {rewardType}");
        // A reward type outside these five pays money from slot 1, whatever rewardId says.
        return rewardType switch
        {
            WheelEventType.Money => GetWheelMoneyData(rewardId),
            WheelEventType.Energy => GetWheelEnergyData(rewardId),
            WheelEventType.Shield => GetWheelShieldData(rewardId),
            WheelEventType.Attack => GetWheelFireData(),
            WheelEventType.Steal => GetWheelStealData(),
            _ => GetWheelMoneyData(1),
        };
    }

    private static JObject Result(string rewardType, int rewardId, long money, long energy, int time = 0) => new()
    {
        ["ret"] = 0,
        ["data"] = new JObject
        {
            ["fullShield"] = 0,
            ["money"] = money,
            ["multiple"] = 1,
            ["rewardId"] = rewardId,
            ["rewardType"] = rewardType,
            ["tili"] = energy,
            ["time"] = time,
        },
    };

    /// <summary>
    /// Holding 20000 when slot 3 pays 84000 gives 104000. A rewardId outside the wheel adds 0.
    /// </summary>
    private static JObject GetWheelMoneyData(int rewardId) =>
        Result(WheelEventType.Money, rewardId, Player.Money.realValue + GetWheelItemRewardNum(rewardId), Player.Energy.realValue);

    /// <summary>
    /// The reply names EnergySlot, while the amount is looked up at the step's rewardId; both mean
    /// the same slot only if the step says 4.
    /// </summary>
    private static JObject GetWheelEnergyData(int rewardId) =>
        Result(WheelEventType.Energy, EnergySlot, Player.Money.realValue, Player.Energy.realValue + GetWheelItemRewardNum(rewardId), time: 3264);

    private static JObject GetWheelShieldData(int rewardId)
    {
        var reply = Result(WheelEventType.Shield, ShieldSlot, Player.Money.realValue, Player.Energy.realValue);
        reply["data"]!["preShield"] = 3;
        reply["data"]!["shield"] = Player.Shield.realValue + GetWheelItemRewardNum(rewardId);
        return reply;
    }

    /// <summary>What the slot at a position pays.</summary>
    public static int GetWheelItemRewardNum(int rewardId) => Player.WheelInfoData.GetItems().ElementAtOrDefault(rewardId - 1)?.Value ?? 0;
}
