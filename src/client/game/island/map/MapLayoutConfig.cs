/*
 * Turns the number of an island or line into its point on the map and, for lines, a sprite name.
 * The first eight have tables of their own; later ones go round a table of twelve, moved right by
 * LoopWidth with each round.
 */
namespace Snoutkin.Client;

/// <summary>Where islands and path lines stand on the world map. After the eighth island the way repeats itself.</summary>
public static class MapLayoutConfig
{
    public const int CommonCount = 8, LoopCount = 12;
    private const float LoopWidth = 1157.5f;

    private static readonly Vec2[] LinePositionCommonDict =
        [(116, 58), (164, 216), (4, 367), (-24, 546), (155, 653), (293, 528), (337, 336), (511, 308)];
    private static readonly Vec2[] LinePositionLoopDict =
    [
        (665, 228), (718, 42), (900, 31), (1028, 183), (940, 359), (797, 518),
        (978, 636), (1185, 600), (1295, 459), (1264, 226), (1422, 119), (1640, 251),
    ];
    private static readonly Vec2[] IslandPositionCommonDict =
        [(0, 0), (220, 118), (90, 308), (-74, 442), (36, 640), (270, 648), (293, 400), (416, 282)];
    private static readonly Vec2[] IslandPositionLoopDict =
    [
        (607, 332), (648, 114), (806, -16), (994, 75), (1014, 300), (854, 408),
        (871, 628), (1084, 638), (1286, 565), (1256, 345), (1310, 120), (1528, 163),
    ];

    /// <param name="k">From 1 on.</param>
    public static Vec2 GetLinePositon(int k) => At(k, LinePositionCommonDict, LinePositionLoopDict);
    public static Vec2 GetIslandPositon(int k) => At(k, IslandPositionCommonDict, IslandPositionLoopDict);

    /// <summary>
    /// For island 21, 21 - 8 - 1 is 12, which gives round 1 and slot 0: (607, 332) moved by 1157.5
    /// is (1764.5, 332). A k below 1 runs out of the table and throws.
    /// </summary>
    private static Vec2 At(int k, Vec2[] common, Vec2[] loop)
    {
        if (k <= CommonCount)
            return common[k - 1];
        var (round, slot) = Math.DivRem(k - CommonCount - 1, LoopCount);
        return loop[slot] + (LoopWidth * round, 0);
    }

    /// <summary>
    /// Uses the same rounds as At: 8 gives line_8, 9 gives loop_1, 20 gives loop_12 and 21 gives
    /// loop_1 again.
    /// </summary>
    public static string GetLineSprite(int k) => k <= CommonCount ? "line_" + k : "loop_" + ((k - CommonCount - 1) % LoopCount + 1);
}
