namespace Snoutkin.Client;

/// <summary>What the window for a single reward shows.</summary>
public sealed class SingleRewardParams
{
    public RewardDisplayInfo rewardDisplayInfo = null!;
    public string title = "", desc = "", extraPrefabPath = "";
}

/// <summary>An amount that is about to rise from an event's entrance.</summary>
public sealed record ScoreAnimationParams(RewardItemData ItemData, Action? Callback);

/// <summary>Something was gained for an event; its entrance shows it.</summary>
public sealed record AddScoreParams(string id, string propertyName, int propertyNum, Action? callback);

/// <summary>How far an event has come, from 0 to 1.</summary>
public sealed record ShowProgressParams(string id, float endValue);

/// <summary>A row of the list of things that the player can use now.</summary>
public sealed record RewardJumpInfo(RewardItemData Reward);
