/*
 * Checks how Looks.AddTo turns the month-and-day spans of the skin table into timestamps that hold
 * in several years. The table is filled once, as of 5 January 2027, and then asked for moments
 * from November 2026 to March 2028.
 */
using System.Globalization;
using Pb;

namespace Snoutkin.Server.Tests;

public sealed class LooksTests
{
    /// <summary>Every look has its days in each year, also when they go on after New Year's Eve.</summary>
    [Theory]
    [InlineData("2026-11-30 23:59", "")]
    [InlineData("2026-12-01 00:00", "winter")]
    [InlineData("2027-01-31 23:59", "winter")]
    [InlineData("2027-02-01 00:00", "carnival")]
    [InlineData("2028-03-09 23:59", "carnival")]
    [InlineData("2028-03-10 00:00", "")]
    public void ALookBeginsAndEndsOnItsDay(string moment, string expected)
    {
        long now = DateTimeOffset.Parse(moment, CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal).ToUnixTimeSeconds();
        var table = new CommonSkinKeyNameConfigAry
        {
            ary =
            {
                new CommonSkinKeyNameConfig { skinkey = "wheel", skinname = "winter", startTime = "12-01", endTime = "02-01" },
                new CommonSkinKeyNameConfig { skinkey = "wheel", skinname = "carnival", startTime = "02-01", endTime = "03-10" },
            },
        };
        var tables = new Tables("");
        tables.Set("CommonSkinKeyName", table);
        // On this day the winter that began in December 2026 is still running, so the year before
        // counts too.
        Looks.AddTo(tables, DateTimeOffset.Parse("2027-01-05 08:00", CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal).ToUnixTimeSeconds());
        // The start belongs to the span and the end does not: at 2027-02-01 00:00 only carnival is
        // left.
        Assert.Equal(expected, string.Join(',', table.ary.Where(row => row.startTimestamp <= now && now < row.endTimestamp).Select(static row => row.skinname)));
    }
}
