namespace Snoutkin.Client;

/// <summary>
/// All managers of one login session in the order in which they come to life. A logout ends them together and makes them anew.
/// </summary>
internal static class SessionManagers
{
    public static readonly Action<Node>[] All = [.. Features.All.Managers.OrderBy(static manager => manager.Place).Select(static manager => manager.Add)];

    /// <summary>Once in the run: managers that others miss from then on were never registered.</summary>
    public static bool AreMade { get; set; }
}
