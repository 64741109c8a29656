namespace Snoutkin.Client;

/// <summary>Leads a new player through the first minutes.</summary>
public sealed class NoviceGuideMgr : ObjectSingleton<NoviceGuideMgr>
{
    public bool IsLockGesture { get; set; }

    /// <summary>The first star has just been explained: the wheel names its energy instead of a time.</summary>
    public bool isStarGuide { get; set; }

    public bool IsFingerEnable() => !IsLockGesture;
}
