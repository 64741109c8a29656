using Tarnwick.Com.Orbelle.Proto;

namespace Snoutkin.Server;

public sealed class FindsRecord
{
    /// <summary>The day, counted since 1970, that the numbers belong to.</summary>
    public long Day { get; set; }
    public Dictionary<PropertyType, int> Found { get; set; } = [];
}

/// <summary>What players bring home from raids for an event. A day has so many, or those who spin a thousand times for one energy each would never run out.</summary>
public static class Finds
{
    public static void Find(this Player player, PropertyType type, int mostADay)
    {
        FindsRecord record = player.Record<FindsRecord>();
        if (record.Day != player.World.Day())
        {
            record.Day = player.World.Day();
            record.Found.Clear();
        }
        int found = record.Found.GetValueOrDefault(type);
        if (found >= mostADay)
            return;
        record.Found[type] = found + 1;
        player.Give(type, 1);
    }
}
