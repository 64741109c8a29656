/*
 * Pins the rounding of island prices, where a different step or midpoint rule would change what
 * players pay.
 */
namespace Snoutkin.Protocol.Tests;

public sealed class IslandPriceTests
{
    /// <summary>
    /// 33,333 less 20% is 26,666.4 and becomes 26,700; 86,419,752.3 becomes 86,400,000, so larger
    /// prices round in larger steps.
    /// </summary>
    [Theory]
    [InlineData(12_000, 20, 12_000)]                // would fall under 10,000
    [InlineData(33_333, 20, 26_700)]
    [InlineData(12_345_678, 25, 9_259_300)]
    [InlineData(123_456_789, 30, 86_400_000)]
    [InlineData(60_000, 0, 60_000)]
    public void ADiscountKeepsAFewDigits(long price, int percentOff, long expected) =>
        Assert.Equal(expected, IslandPrices.Discounted(price, percentOff));

    /// <summary>
    /// Ratios count ten-thousandths: 2.5 goes to 2, 3.5 to 4.
    /// </summary>
    [Theory]
    [InlineData(15, 3000, 5)]                       // the rate is a little above three tenths
    [InlineData(5, 5000, 2)]
    [InlineData(7, 5000, 4)]
    [InlineData(170_000, 2500, 42_500)]
    public void ARepairRoundsHalvesToTheEvenCoin(long price, long ratio, long expected) =>
        Assert.Equal(expected, IslandPrices.Repair(price, IslandPrices.RepairRate(ratio)));
}
