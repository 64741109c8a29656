/*
 * Declares a component that adds nothing to its base class.
 */
namespace Snoutkin.Client;

public sealed class RewardPreviewDetailTips : Component;
