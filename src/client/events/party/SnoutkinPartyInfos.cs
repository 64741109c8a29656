/*
 * Turns the server's messages about wins, ring cells and progress levels into the objects that the
 * party works with. Their values are read once, on construction; of those declared here only a
 * level's Status can be set later, and SnoutkinPartyData does so.
 */
using PartyMessages = Tarnwick.Com.Orbelle.Proto;

namespace Snoutkin.Client;

/// <summary>A win that all guests hear of.</summary>
public sealed class SnoutkinPartyBroadcastData(SnoutkinPartyBroadcastInfo info)
{
    public string Name { get; } = info.Name;
    public int Priority { get; } = info.Priority;
    public bool IsFinal { get; } = info.IsFinal;
    public List<RewardItemData> Rewards { get; } = new RewardData(info.Rewards).GetRewardItemList();
}

/// <summary>A cell of the ring.</summary>
public sealed class SnoutkinPartyWheelInfo(PartyMessages.SnoutkinPartyWheelInfo cell)
{
    public int Index { get; } = cell.Index;
    public int Priority { get; } = cell.Priority;

    /// <summary>The great prize.</summary>
    public bool IsFinal { get; } = cell.IsFinal;
    /// <summary>
    /// A cell without a prize gets a reward with an empty name and a count of 0, so readers need no
    /// null check.
    /// </summary>
    public RewardItemData Reward { get; } = cell.Reward is { } prize
        ? new RewardItemData(PropertyNames.GetPropertyName(prize.PropID), prize.Incr, prize.Incr, (int)prize.ID) : new RewardItemData("", 0, 0);
}

/// <summary>
/// For a level with Times 30, 29 draws give None; 30 give Reward, or Complete if HasReward is set.
/// </summary>
public enum SnoutkinPartyProgressItemStatus { None = 0, Reward = 1, Complete = 2 }

/// <summary>Presents for so many draws.</summary>
public sealed class SnoutkinPartyRewardData(PartyMessages.SnoutkinPartyProgressInfo info) : RewardTargetData
{
    public SnoutkinPartyProgressItemStatus Status { get; set; }
    public long Times { get; } = info.Times;
    public List<RewardItemData> Rewards { get; } = new RewardData(info.Rewards).GetRewardItemList();

    /// <summary>The server has paid it.</summary>
    public bool HasReward { get; } = info.HasReward;
}
