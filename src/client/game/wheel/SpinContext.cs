namespace Snoutkin.Client;

/// <summary>One spin, from the press to its end. What the player changes on the way counts from the next one on.</summary>
internal sealed class SpinContext(int multiple, FunctionCardData? card, List<WheelItemData> slots)
{
    private readonly List<WheelItemData> _slots = [.. slots];

    public int Multiple { get; } = multiple;
    public FunctionCardData? Card { get; } = card;

    public PlayResultData? Result { get; set; }

    /// <summary>The disc knows where to stop.</summary>
    public bool IsLanding { get; set; }

    public WheelItemData? SlotOf(int rewardId) => _slots.Find(slot => slot.RewardId == rewardId);
}
