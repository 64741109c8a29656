namespace Snoutkin.Server;

/// <summary>What can be bought only while an offer or an event has it.</summary>
public static class Offers
{
    private static IEnumerable<Registry.Offer> With(Player player, SnoutkinProductConfig product) =>
        player.World.Features.Offers.Where(offer => offer.Has(player, product));

    public static bool IsOnSale(Player player, SnoutkinProductConfig product) => With(player, product).All(offer => offer.MayBuy(player, product));

    /// <summary>What the product would cost without the offer; 0 for most.</summary>
    public static long WorthOf(Player player, SnoutkinProductConfig product) =>
        With(player, product).Sum(offer => offer.Worth?.Invoke(player, product) ?? 0) is var worth && PackageBonus.IsBetter(player, product.Pid) ? PackageBonus.Worth(worth) : worth;

    /// <summary>Tells the offer that one of its products has been paid.</summary>
    public static void Count(Player player, SnoutkinProductConfig product)
    {
        foreach (Registry.Offer offer in With(player, product).ToList())
            offer.Paid?.Invoke(player, product);
    }
}
