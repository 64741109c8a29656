namespace Snoutkin.Client;

public enum ShareType { FindIsland = 11 }
public enum ShareOpenType { Default = 0 }
public enum ShareWay { Either = 4 }

/// <summary>What is shared, and who wants to know how it went.</summary>
public sealed record ShareParam(ShareType Type, ShareOpenType OpenType, ShareWay Way, Action<bool>? Callback);
