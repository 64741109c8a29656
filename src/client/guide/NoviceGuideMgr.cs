namespace Snoutkin.Client;

/// <summary>Leads a new player through the first minutes.</summary>
public sealed class NoviceGuideMgr : ObjectSingleton<NoviceGuideMgr>
{
    public bool IsLockGesture { get; set; }

    public bool IsFingerEnable() => !IsLockGesture;
}
