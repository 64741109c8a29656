/*
 * Orders players by where nick begins in their names: for "an", "Anna" (0) comes before "Joanna"
 * (2).
 */
namespace Snoutkin.Client;

/// <summary>Puts names first in which the searched text comes earlier.</summary>
public sealed class SortNick(string nick) : IComparer<PlayerBaseData>
{
    public int Sort(string a, string b) => PlaceIn(a).CompareTo(PlaceIn(b));

    public int Sort<T>(T a, T b) where T : PlayerBaseData => Sort(a.Name, b.Name);

    public int Compare(PlayerBaseData? x, PlayerBaseData? y) => Sort(x?.Name ?? "", y?.Name ?? "");

    /// <summary>
    /// The name alone is lowered, so nick has to arrive in lower case.
    /// </summary>
    private int PlaceIn(string name) => name.ToLowerIgnoreLocation().IndexOf(nick, StringComparison.Ordinal);
}
