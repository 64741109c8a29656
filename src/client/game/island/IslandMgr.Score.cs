namespace Snoutkin.Client;

// The event that counts builds and repairs.
public sealed partial class IslandMgr
{
    public bool CanBuildCheck() => true;
    public void SetBuildMadnessEntranceStatus(bool isShow) { }
}
