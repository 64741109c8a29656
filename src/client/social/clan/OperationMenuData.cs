namespace Snoutkin.Client;

/// <summary>Where the small menu about a player opens, as a place on the screen.</summary>
/// <param name="memberData">Only for members of a clan.</param>
public sealed record OperationMenuData(Vec2 menuPos, PlayerBaseData baseData, ClanMemberInfoData? memberData = null);
