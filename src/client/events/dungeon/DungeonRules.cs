namespace Snoutkin.Client;

/// <summary>What a shot does, by the place where the needle stopped.</summary>
public static class DungeonRules
{
    private const float PerfectFrom = -77, PerfectTo = -60, Left = 90, WholeDial = 180;

    public static bool IsPerfect(float angle) => angle is >= PerfectFrom and <= PerfectTo;

    /// <summary>Before rage and weakness double it.</summary>
    public static float Damage(Pb.DungeonNewAttackConfig cannon, float angle)
    {
        float raw = IsPerfect(angle)
            ? MathF.Abs(angle - PerfectTo) / (PerfectTo - PerfectFrom) * (cannon.maxPerfectDamage - cannon.minPerfectDamage) + cannon.minPerfectDamage
            : MathF.Abs(angle - Left) / WholeDial * (cannon.maxDamage - cannon.minDamage) + cannon.minDamage;
        return (float)Math.Round((double)raw);
    }

    /// <summary>Whole percents of the boss's points.</summary>
    public static long Percentage(long damage, long hp) => hp > 0 ? damage * 100 / hp : 0;

    /// <summary>Ranks by damage; the player's own row stands on top with its real rank.</summary>
    public static void Sort(List<Pb.DungeonRankEntry> ranking, long player)
    {
        var sorted = ranking.OrderByDescending(static row => row.damage).ToList();
        for (int i = 0; i < sorted.Count; i++)
            sorted[i].rank = i + 1;
        ranking.Clear();
        ranking.AddRange(sorted.OrderByDescending(row => row.uid == player));
    }
}
