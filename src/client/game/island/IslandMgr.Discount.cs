namespace Snoutkin.Client;

// Building is cheaper for a while, by a percentage that depends on the island.
public sealed partial class IslandMgr
{
    public bool IsIslandDiscount() => false;
}
