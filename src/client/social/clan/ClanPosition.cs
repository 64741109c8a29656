namespace Snoutkin.Client;

/// <summary>What a member may do in the clan.</summary>
public enum ClanPosition { Chief = 1, ViceChief = 2, Manager = 3, Member = 4 }

/// <summary>A member's position has changed.</summary>
public sealed record OperationData(long Uid, int Position);

/// <summary>The chief hands the clan over.</summary>
public sealed record ResignData(long FromUid, long ToUid);
