using Newtonsoft.Json.Linq;

namespace Snoutkin.Server;

/// <summary>Events that run from an island on and begin anew when their rest is over.</summary>
public static class LastingEvents
{
    private const long Day = 86400;

    /// <summary>The event's entry in the activity list.</summary>
    public static JObject? Entry(Player player, string id, int firstIsland, int days)
    {
        if (Calendar.Reaches(player, firstIsland) && Programme.MayBegin(player, id))
            Events.Start(player, id, days * Day);
        return Events.Entry(player, id);
    }
}
