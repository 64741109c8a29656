/*
 * Filters and sorts skins for a tab into a new list, leaving the source as it is; a tab without a
 * case of its own gets all skins.
 */
namespace Snoutkin.Client;

/// <summary>Which skins a tab of the collection shows, and in what order.</summary>
public static class ShieldSkinOrder
{
    public static List<ShieldSkinItem> Sort(IEnumerable<ShieldSkinItem> skins, UIShieldSkin.SortType tab) => [.. tab switch
    {
        UIShieldSkin.SortType.UnLock => BestFirst(skins.Where(static skin => skin.IsOwned())),
        UIShieldSkin.SortType.Normal => OwnedFirst(skins.Where(static skin => skin.Quality == 1)),
        UIShieldSkin.SortType.Rare => OwnedFirst(skins.Where(static skin => skin.Quality > 1)),
        _ => BestFirst(skins),
    }];

    /// <summary>
    /// Quality 1 with ID 3 and quality 2 with IDs 9 and 5 come out as 5, 9, 3.
    /// </summary>
    private static IEnumerable<ShieldSkinItem> BestFirst(IEnumerable<ShieldSkinItem> skins) =>
        skins.OrderByDescending(static skin => skin.Quality).ThenBy(static skin => skin.ID);

    /// <summary>
    /// True sorts above false here: with 4 and 7 owned and 2 locked, the order is 4, 7, 2.
    /// </summary>
    private static IEnumerable<ShieldSkinItem> OwnedFirst(IEnumerable<ShieldSkinItem> skins) =>
        skins.OrderByDescending(static skin => skin.IsOwned()).ThenBy(static skin => skin.ID);
}
