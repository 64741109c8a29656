namespace Snoutkin.Protocol;

/// <summary>
/// What building costs. The client shows these prices and the server takes them, so both must round in the same way to the
/// last coin: that is why parts of it are in single precision.
/// </summary>
public static class IslandPrices
{
    /// <summary>The repair rate of a table's ratio, which is in ten-thousandths.</summary>
    public static float RepairRate(long ratio) => (float)ratio / 10000;

    /// <summary>The share of a building price that a repair costs.</summary>
    public static long Repair(long price, double repairRate) => (long)Math.Round(price * repairRate, MidpointRounding.ToEven);

    /// <summary>The price while islands are cheaper. Prices that would fall under 10,000 stay as they are.</summary>
    /// <param name="percentOff">0 without a discount.</param>
    public static long Discounted(long price, int percentOff)
    {
        float reduced = (float)((100 - percentOff) * price) / 100;
        int digits = 0;
        for (float rest = reduced; rest >= 10; rest /= 10)
            digits++;
        if (digits < 4)
            return price;
        float divisor = digits switch
        {
            <= 6 => 100f,
            <= 9 => 100_000f,
            <= 12 => 100_000_000f,
            _ => 100_000_000_000f,
        };
        return (long)(divisor * Math.Round((double)(reduced / divisor), MidpointRounding.ToEven));
    }
}
