namespace Snoutkin.Server;

/// <summary>What a member may do. The numbers are those of the messages.</summary>
public enum ClanRank { Chief = 1, ViceChief = 2, Member = 4 }

/// <summary>How players get in.</summary>
public enum ClanDoor { Asks = 1, Open = 2, Closed = 3 }

/// <summary>A clan, kept under its own number as a player's records are under theirs.</summary>
public sealed class ClanRecord
{
    public string Name { get; set; } = "";
    public int Icon { get; set; } = 1;
    public ClanDoor Door { get; set; } = ClanDoor.Open;
    public int JoinStar { get; set; }
    public string Notice { get; set; } = "";
    public long Creator { get; set; }
    public long Founded { get; set; }
    public long Activeness { get; set; }

    /// <summary>The day, counted since 1970, on which it last called for members.</summary>
    public long Recruited { get; set; }
    public Dictionary<long, ClanMember> Members { get; set; } = [];

    /// <summary>Who would like to join, and since when.</summary>
    public Dictionary<long, long> Applications { get; set; } = [];

    /// <summary>Up to when the other inhabitants' doings have been played.</summary>
    public long LivedUntil { get; set; }

    /// <summary>The week that the scores belong to.</summary>
    public long Week { get; set; }
    public long Score { get; set; }
    public long LastScore { get; set; }
}

public sealed class ClanMember
{
    public ClanRank Rank { get; set; } = ClanRank.Member;
    public long Joined { get; set; }

    /// <summary>All activeness that the clan owes to this member.</summary>
    public long Contribution { get; set; }
    public long Day { get; set; }
    public long Today { get; set; }
    public long Week { get; set; }
    public long ThisWeek { get; set; }
}

/// <summary>A player's side of it.</summary>
public sealed class MembershipRecord
{
    public long ClanId { get; set; }

    /// <summary>What can be spent in the clan's store; it stays when the player changes the clan.</summary>
    public long Points { get; set; }
    public long SignedDay { get; set; }
    public long LeftDay { get; set; }
    public long LeftClan { get; set; }
    public long AppliedDay { get; set; }
    public int Applied { get; set; }

    /// <summary>The week whose rank reward was taken last.</summary>
    public long RewardedWeek { get; set; }
}
