namespace Snoutkin.Client;

/// <summary>Where the small menu about a player opens, as a place on the screen.</summary>
public sealed record OperationMenuData(Vec2 menuPos, PlayerBaseData baseData);
