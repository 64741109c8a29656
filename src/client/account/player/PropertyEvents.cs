namespace Snoutkin.Client;

/// <summary>Which event tells that a property has changed.</summary>
internal static class PropertyEvents
{
    private static readonly Dictionary<string, string> Names = new(Features.All.PropertyEvents)
    {
        [PropertyNames.DungeonGun] = EventNames.DungeonGunChanged,
    };

    /// <summary>Empty for a property that changes silently.</summary>
    public static string GetChangeEventName(string key) => Names.GetValueOrDefault(key, "");
}
