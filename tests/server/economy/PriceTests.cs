namespace Snoutkin.Server.Tests;

public sealed class PriceTests
{
    private const int Shelf = 1, BestValue = 1;

    /// <summary>On each shelf more never costs more for one, every pack has its own picture, and the ribbon hangs where one is cheapest.</summary>
    [Fact]
    public void LargerPacksAreCheaperAndTheRibbonTellsTheTruth()
    {
        var tables = new Tables(Path.Combine(AppContext.BaseDirectory, "tables"));
        var shelves = tables.Get<SnoutkinProductConfigAry>("SnoutkinProduct").Ary
            .Where(static product => product.ShowType == Shelf && product.Rewards.Count == 1)
            .GroupBy(static product => (product.TakeType, product.Rewards[0].PropID, product.Rewards[0].ID)).Where(static shelf => shelf.Count() > 1).ToList();
        Assert.NotEmpty(shelves);
        foreach (var shelf in shelves)
        {
            SnoutkinProductConfig[] packs = [.. shelf.OrderBy(static product => product.Rewards[0].Incr)];
            for (int i = 1; i < packs.Length; i++)
                Assert.True(PriceOfOne(packs[i]) <= PriceOfOne(packs[i - 1]), $"{packs[i].Pid} is dearer than {packs[i - 1].Pid}");
            Assert.Distinct(packs.Select(static product => product.Image));
            Assert.DoesNotContain(packs[..^1], static product => product.Flag == BestValue);
        }
    }

    /// <summary>Products without a picture of their own are shown by what they bring.</summary>
    [Fact]
    public void NothingIsSoldUnderThePictureOfSomethingElse()
    {
        var tables = new Tables(Path.Combine(AppContext.BaseDirectory, "tables"));
        Assert.All(tables.Get<SnoutkinProductConfigAry>("SnoutkinProduct").Ary.Where(static product => product.Image != 0 && product.Rewards.Count == 1).GroupBy(static product => product.Image),
            static picture => Assert.Single(picture.Select(static product => product.Rewards[0].PropID).Distinct()));
    }

    /// <summary>Two products under one number are one in the reports.</summary>
    [Fact]
    public void EveryProductIsReportedUnderItsOwnNumber() => Assert.Distinct(new Tables(Path.Combine(AppContext.BaseDirectory, "tables"))
        .Get<SnoutkinProductConfigAry>("SnoutkinProduct").Ary.Select(static product => product.ReportProductId).Where(static number => number != 0));

    /// <summary>A slot that pays for each star has a show of its own: even whoever has just come to the island gets more than from all but one of the others.</summary>
    [Fact]
    public void StarSlotsAreWorthTheirShow()
    {
        var tables = new Tables(Path.Combine(AppContext.BaseDirectory, "tables"));
        var wheels = tables.Get<SnoutkinWheelGridContentConfigAry>("SnoutkinWheelGridContent").Ary
            .Select(static wheel => (wheel.Orbelle, Star: wheel.Grids.FirstOrDefault(static slot => slot.ResultType == WheelResultType.StarMul), Coins: wheel.Grids.Where(static slot => slot.ResultType == WheelResultType.Money)))
            .Where(static wheel => wheel.Star != null).ToList();
        Assert.NotEmpty(wheels);
        Assert.All(wheels, static wheel => Assert.True(
            wheel.Star!.Count * (wheel.Orbelle - 1) * IslandRecord.PartCount * IslandRecord.MaxLevel > wheel.Coins.OrderByDescending(static slot => slot.Count).ElementAt(1).Count, $"island {wheel.Orbelle}"));
    }

    private static double PriceOfOne(SnoutkinProductConfig product) => product.TakePrice / (double)product.Rewards[0].Incr;
}
