namespace Snoutkin.Client;

/// <summary>What is shared. The names are keys of tables and texts.</summary>
public enum ShareType
{
    None = 0,
    Invite = 1,
    Common = 2,
    WheelMinCoin = 3,
    WheelMaxCoin = 4,
    SnowBallNotEnough = 5,
    DungeonGunNotEnough = 6,
    WantedFire = 7,
    StealCK = 8,
    ContinutyDefense = 9,
    Destroyed = 10,
    FindIsland = 11,
    LuckyPoolSuperReward = 12,
    AttackPetShield = 13,
    AttackShield = 14,
    AttackDamage = 15,
    AttackDestroy = 16,
    Steal = 17,
}

/// <summary>A page to post on, a card to one friend, a link for any program, or the first of them that is open.</summary>
public enum ShareWay { None = 0, Dialogue = 1, ShareAll = 2, ShareLocal = 3, Either = 4 }

public enum ShareOpenType { Default = 0, Initiative = 1, Auto = 2 }

/// <summary>Where it went.</summary>
public enum SocialDestination { Session = 1, Friend = 2, Space = 3, Messenger = 4, Local = 5, None = 999 }

public enum SocialResult { Cancel = 1, Fail = 2, Success = 3, ExternalPull = 4 }

/// <summary>Kinds of rows in the tables about sharing.</summary>
public enum SocialType { Share = 0, Quiet = 1, None = 100 }

public enum ReportSocialType { None = 0, Share = 1, Quiet = 2 }
public enum ShareResultFlag { None = 0, Succ = 1, Fail = 2, Cancel = 3 }

public delegate void ShareCallback(FriendShareResult result);

/// <summary>Lets whoever shares change the link, the words or the picture.</summary>
public delegate void ShareChannelParamProcessor(ShareParam param, PlatformSocialChannelParam channel);

public delegate void ShareHandlerByWay(ShareDataBase data);
public delegate void PlatformSocialCallback(bool isSucc, bool isCancel, IReadOnlyList<string>? to, string error);
