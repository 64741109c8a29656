namespace Snoutkin.Server;

public sealed class FindsRecord
{
    /// <summary>The day, counted since 1970, that the numbers belong to.</summary>
    public long Day { get; set; }
    public Dictionary<PropertyType, int> Found { get; set; } = [];
}

/// <summary>What players find for an event while they raid and build. A day has so many, or those who spin a thousand times for one energy each would never run out.</summary>
public static class Finds
{
    /// <returns>Whether there was still one.</returns>
    public static bool Find(this Player player, PropertyType type, int mostADay)
    {
        FindsRecord record = player.Record<FindsRecord>();
        if (record.Day != player.World.Day())
        {
            record.Day = player.World.Day();
            record.Found.Clear();
        }
        int found = record.Found.GetValueOrDefault(type);
        if (found >= mostADay)
            return false;
        record.Found[type] = found + 1;
        player.Give(type, 1);
        return true;
    }
}
