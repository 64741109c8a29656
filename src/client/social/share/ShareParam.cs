namespace Snoutkin.Client;

public enum ShareType { Common = 2, FindIsland = 11, LuckyPoolSuperReward = 12, AttackPetShield = 13, AttackShield = 14, AttackDamage = 15, AttackDestroy = 16, Steal = 17 }
public enum ShareOpenType { Default = 0, Initiative = 1, Auto = 2 }
public enum ShareWay { Dialogue = 1, Either = 4 }

/// <summary>What is shared, and who wants to know how it went.</summary>
public sealed record ShareParam(ShareType Type, ShareOpenType OpenType, ShareWay Way, Action<bool>? Callback);
