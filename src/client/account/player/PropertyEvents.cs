namespace Snoutkin.Client;

/// <summary>Which event tells that a property has changed.</summary>
internal static class PropertyEvents
{
    /// <summary>Empty for a property that changes silently.</summary>
    public static string GetChangeEventName(string key) => Features.All.PropertyEvents.GetValueOrDefault(key, "");
}
