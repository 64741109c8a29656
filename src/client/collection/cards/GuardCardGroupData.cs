namespace Snoutkin.Client;

/// <summary>A set of cards that belong together.</summary>
public sealed class GuardCardGroupData
{
    public int GroupId { get; set; }
}

/// <summary>A set of cards as a tile.</summary>
public sealed class GuardCardGroupItem : Component
{
    [Child("Name")] private Text _nameText = null!;

    public void SetData(GuardCardGroupData group) => _nameText.Content = StringUtils.FormatLanguage("Reward.CardSet", group.GroupId);
}

/// <summary>What the window for a gained card is opened with.</summary>
public sealed record GainGuardCardShowParam(RewardItemData cardReward, bool isAutoClose = false, Action<RewardItemData>? storeCardHandler = null);
