namespace Snoutkin.Client;

/// <summary>Which rewards of a level have been taken.</summary>
public sealed record GetPassRewardParams(int Id, bool isPayReward, bool isFreeReward);

/// <summary>The reward that was tapped.</summary>
public sealed record PassMedalGetRewardPopupParams(int levelId, bool isFree, RewardData rewardData);
