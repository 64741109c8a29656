namespace Snoutkin.Server;

public static class TreasureHunt
{
    public const string Id = "treasureHunt";
    public static long FirstIsland(World world) => long.MaxValue;
}
