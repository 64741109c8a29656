using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

// What runs for the player for a while, and has a door on the main screen or a page in the activity centre.
public sealed partial class Features
{
    internal List<string> EventIds { get; } = [];
    internal Dictionary<string, Func<JToken?, ActivityData>> EventKinds { get; } = [];
    internal Dictionary<string, ActivityCenterConfigData> CenterPages { get; } = [];
    internal Dictionary<string, string> Entrances { get; } = [];
    internal Dictionary<string, string[]> CollectedProperties { get; } = [];
    internal Dictionary<string, ActivityPosition> OfferPlaces { get; } = [];
    internal List<string> TimedEvents { get; } = [];

    /// <summary>Things that are of use in one event only, and that event.</summary>
    internal Dictionary<string, string> Supplies { get; } = [];

    /// <summary>Windows that are about one event only, and that event.</summary>
    internal Dictionary<WinID, string> EventWindows { get; } = [];

    /// <summary>An activity that the client takes from a server's list.</summary>
    /// <param name="kind">Makes its record; a plain one without.</param>
    /// <param name="center">Its page in the activity centre.</param>
    /// <param name="entrance">The door's template, if it has one of its own: what follows "MainEntranceItem_".</param>
    /// <param name="collects">Rewards that fly to the door instead of a counter.</param>
    /// <param name="supplies">Things that are of use in this event only: the shop has them while it runs.</param>
    /// <param name="isListed">False for one that only the client itself starts.</param>
    /// <param name="beginsByTable">The client brings it online when the table's time has come, without a new list.</param>
    /// <param name="offerAt">Where it stands when it comes as an offer.</param>
    /// <param name="windows">Windows about nothing but this event. They close when it ends, with all that was opened from them.</param>
    public void Event(string id, Func<JToken?, ActivityData>? kind = null, ActivityCenterConfigData? center = null, string? entrance = null,
        string[]? collects = null, string[]? supplies = null, bool isListed = true, bool beginsByTable = false, ActivityPosition offerAt = ActivityPosition.Default, WinID[]? windows = null)
    {
        if (isListed)
            EventIds.Add(id);
        if (kind != null)
            EventKinds.Add(id, kind);
        if (center != null)
            CenterPages.Add(id, center);
        if (entrance != null)
            Entrances.Add(id, entrance);
        if (collects != null)
            CollectedProperties.Add(id, collects);
        foreach (string property in supplies ?? [])
            Supplies.Add(property, id);
        if (beginsByTable)
            TimedEvents.Add(id);
        if (offerAt != ActivityPosition.Default)
            OfferPlaces.Add(id, offerAt);
        foreach (var window in windows ?? [])
            EventWindows.Add(window, id);
    }

    /// <summary>An activity whose door leads straight to a window.</summary>
    public void Event(string id, WinID opens) => Event(id, JumpEntranceData.To(opens), windows: [opens]);
}
