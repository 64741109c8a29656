using Newtonsoft.Json.Linq;

namespace Snoutkin.Server;

/// <summary>Where an entry of the activity list shows.</summary>
public enum ActivityPlace { Activity, Left, Right, Mission, Gift }

/// <summary>What runs for a player right now. Each feature adds its own entry; the client builds its icons from the list.</summary>
public sealed class ActivityList : IFeature
{
    /// <summary>Places that entries of the kind Activity can name, as clients number them.</summary>
    public const int BottomRight = 5, BottomLeft = 6, Nowhere = 9;

    public void Register(Registry on)
    {
        on.Form("activity/list", (player, _) => List(on, player));
        on.Form("action/detail", (player, form) => new JObject { ["data"] = on.Details.TryGetValue(form.Text("id"), out var data) ? data(player) : [] });
    }

    private static JObject List(Registry on, Player player)
    {
        Calendar.Fill(player);
        // Empty lists count too: entries that are always there hang on them.
        var data = new JObject();
        foreach (ActivityPlace place in Enum.GetValues<ActivityPlace>())
            data[place.ToString().ToLowerInvariant()] = new JArray();
        foreach ((ActivityPlace place, Func<Player, JObject?> entry) in on.Activities)
            if (entry(player) is { } json)
                ((JArray)data[place.ToString().ToLowerInvariant()]!).Add(json);
        // What is new today is known when everybody has begun.
        if (Notices.Entry(player) is { } post)
            ((JArray)data["activity"]!).Add(post);
        MainScreen.Arrange(player, data);
        // The door to the pages of running events.
        if (data["activity"]!.Any(static entry => entry["location"] == null))
            ((JArray)data["right"]!).Add(new JObject { ["id"] = "activity" });
        if (Modules.Next(player) is { } next)
            data["unlock"] = next;
        return new JObject { ["data"] = data };
    }
}
