using Tarnwick.Com.Orbelle.Proto;

namespace Snoutkin.Server;

/// <summary>What can be bought only while an offer or an event has it.</summary>
public static class Offers
{
    public static bool IsOnSale(Player player, SnoutkinProductConfig product) =>
        !(Bank.IsProduct(player, product.Pid) && !Bank.MayBreak(player))
        && !(product.BuyType == BuyType.PassMedal && !SeasonPass.MayBuy(player))
        // Levels of the season are bought where they are counted.
        && product.BuyType != BuyType.PassMedalBoost
        && !(DailyPackage.IsProduct(product.Pid) && !DailyPackage.MayBuy(player, product.Pid))
        && !(HolidayPackage.IsProduct(product.Pid) && !HolidayPackage.MayBuy(player, product.Pid))
        && !(ChoiceOfPacks.IsProduct(product.Pid) && !ChoiceOfPacks.MayBuy(player))
        && !(ThemePacks.IsProduct(product.Pid) && !ThemePacks.MayBuy(player, product.Pid))
        && !(StagePack.IsProduct(player, product.Pid) && !StagePack.MayBuy(player, product.Pid));

    /// <summary>Tells the offer that one of its products has been paid.</summary>
    public static void Count(Player player, SnoutkinProductConfig product)
    {
        if (product.BuyType == BuyType.PassMedal)
            SeasonPass.Unlock(player);
        if (DailyPackage.IsProduct(product.Pid))
            DailyPackage.Count(player);
        HolidayPackage.Count(player, product.Pid);
        if (ChoiceOfPacks.IsProduct(product.Pid))
            ChoiceOfPacks.Take(player);
        if (ThemePacks.IsProduct(product.Pid))
            ThemePacks.Count(player, product.Pid);
        if (StagePack.IsProduct(player, product.Pid))
            StagePack.Count(player, product.Pid);
    }
}
