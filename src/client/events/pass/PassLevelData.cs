/*
 * Holds one row of the reward table together with what the player has taken of it. The constructor
 * fills both displays through UpdateLevelData, and PassRuntimeData calls that again for its rows
 * when the coins have to be counted anew.
 */
namespace Snoutkin.Client;

/// <summary>One level of the season pass: its price in medals and the rewards of both tracks.</summary>
public sealed class PassLevelData
{
    private readonly SnoutkinPassRewardConfig _pbData;

    public PassLevelData(SnoutkinPassRewardConfig row)
    {
        _pbData = row;
        (ID, NeedExp, IsBigReward) = (row.ID, row.NeedMedal, row.IsBigPrize);
        UpdateLevelData();
    }

    public int ID { get; }
    public long NeedExp { get; }
    public bool GotFreeReward { get; set; }
    public bool GotPassReward { get; set; }
    public bool IsBigReward { get; }

    /// <summary>In coins of the player's island, as the other track's.</summary>
    public RewardDisplayInfo FreeRewardData { get; } = new();
    public RewardDisplayInfo PassRewardData { get; } = new();

    public void SetGotReward(bool isFree)
    {
        if (isFree)
            GotFreeReward = true;
        else
            GotPassReward = true;
    }

    public void UpdateLevelData()
    {
        // A row without rewards gives an empty list, so RewardData is never left null here; the
        // sums in PassRuntimeData rely on that.
        FreeRewardData.RewardData = RewardMultiplyByCoefficient(_pbData.Rewards?.Free ?? []);
        PassRewardData.RewardData = RewardMultiplyByCoefficient(_pbData.Rewards?.Pay ?? []);
    }

    private static RewardData RewardMultiplyByCoefficient(IEnumerable<Reward> rewards)
    {
        // Built from the table row each time, so a repeated update does not convert coins that
        // were converted before.
        var data = new RewardData(rewards);
        data.GetRewardItemList().ForEach(static item => item.ConversionCoefficient());
        return data;
    }
}
