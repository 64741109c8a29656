namespace Snoutkin.Client;

/// <summary>What the toy machine gave: a toy, or something to make toys better with.</summary>
/// <param name="ToyUpgradeItemId">1 for magic sticks, 2 for muppets.</param>
public sealed record UIPetToyRewardViewParam(Sprite? Icon, string Title, int? Num, int? ToyId, int? ToyUpgradeItemId);
