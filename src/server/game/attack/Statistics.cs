using Newtonsoft.Json.Linq;

namespace Snoutkin.Server;

/// <summary>How often a player did and suffered what, under the names that the statistics window asks for.</summary>
public sealed class StatisticsRecord
{
    public Dictionary<string, long> Counts { get; set; } = [];
}

public sealed class Statistics : IFeature
{
    public void Register(Registry on) => on.Form("userTj/get", (player, _) =>
        new JObject { ["tj"] = JObject.FromObject(player.Record<StatisticsRecord>().Counts) });

    public static void Count(Player player, string name, long by = 1)
    {
        Dictionary<string, long> counts = player.Record<StatisticsRecord>().Counts;
        counts[name] = counts.GetValueOrDefault(name) + by;
        ClanTasks.Count(player, name, by);
        PuzzleTasks.Count(player, name, by);
    }
}
