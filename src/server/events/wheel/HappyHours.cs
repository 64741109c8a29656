namespace Snoutkin.Server;

/// <summary>Every fourth hour the stages of wheel events pay one more prize. Clients learn the hours from the table of activities.</summary>
public static class HappyHours
{
    private const long Hour = 3600, Apart = 4 * Hour, First = 2 * Hour;
    private const int Ahead = 60;

    /// <summary>The last spin of the hour may fill a stage, and its claim comes when the bar has shown it.</summary>
    private const int Afterglow = 30;
    private const string Id = "wheelEventLimitTime";
    private const int Sid = 1;

    private static bool IsOn(long now) => now % Apart is >= First and < First + Hour + Afterglow;

    /// <summary>Writes the hours of the coming days into the table.</summary>
    public static void AddTo(Tables tables, long now)
    {
        if (!tables.Has("SnoutkinActivity"))
            return;
        long day = now - now % (24 * Hour);
        tables.Get<SnoutkinActivityConfigAry>("SnoutkinActivity").Ary.AddRange(Enumerable.Range(0, Ahead).Select(i => new ActivityConfig
        {
            UniqueID = $"{Id}_{day / Hour + i * 4}", SID = Sid, StartTime = day + i * Apart + First, EndTime = day + i * Apart + First + Hour,
        }));
    }

    /// <summary>What a stage pays more, if it is finished now.</summary>
    public static IEnumerable<Reward> Extra(Player player, long level) => !IsOn(player.World.Now) ? []
        : player.World.Tables.Get<SnoutkinWheelEventLimitTimeConfigAry>("SnoutkinWheelEventLimitTime").Ary.FirstOrDefault(row => row.Level == level)?.Rewards ?? Enumerable.Empty<Reward>();
}
