namespace Snoutkin.Client;

/// <summary>
/// All managers of one login session in the order in which they come to life. A logout ends them together and makes them anew.
/// </summary>
internal static class SessionManagers
{
    private static readonly (int Place, Action<Node> Add)[] s_others =
    [
        (68, Add<TreasureHuntMgr>),
        (91, Add<TreasureDrawMgr>),
    ];

    /// <summary>Those of the features stand among them at their own places.</summary>
    public static readonly Action<Node>[] All = [.. s_others.Concat(Features.All.Managers).OrderBy(static manager => manager.Place).Select(static manager => manager.Add)];

    /// <summary>Once in the run: managers that others miss from then on were never registered.</summary>
    public static bool AreMade { get; set; }

    private static void Add<T>(Node session) where T : Component, new() => session.Add<T>();
}
