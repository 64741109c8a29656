namespace Snoutkin.Client;

/// <summary>An offer of energy for a video or a share.</summary>
public sealed class SceneSubsidyData
{
    public bool IsCanPopup() => false;
    public RewardItemData? Reward => null;
}
