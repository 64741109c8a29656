/*
 * Fixes the exact text that number, time and date formatting produces, and how JSON values are
 * converted when their type is not the one asked for. Most cases are plain input and output pairs
 * against StringUtils, Utils, JsonUtils and JsonPrettyPrinter. The language cases also switch the
 * global language, which has to be undone afterwards.
 */
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client.Tests;

public sealed class FormattingTests : ClientTest
{
    [Theory]
    [InlineData(999, "999")]
    [InlineData(1000, "1,000")]
    [InlineData(1234567, "1,234,567")]
    [InlineData(-123456, "-123,456")]
    public void GroupsDigits(long number, string expected) => Assert.Equal(expected, StringUtils.FormatNumberWithSplit(number));

    /// <summary>
    /// Below 10,000 the number is only grouped. Above that it is divided by its unit, rounded and
    /// stripped of trailing zeros: 12345 / 1000 = 12.345 gives 12.35K, and 10.00 gives 10K. The
    /// unit is chosen before rounding, so 999999 becomes 999.999 and then 1000K, not 1M.
    /// </summary>
    [Theory]
    [InlineData(9999, 2, "9,999")]
    [InlineData(10000, 2, "10K")]
    [InlineData(12345, 2, "12.35K")]
    [InlineData(12345, 0, "12K")]
    [InlineData(999999, 1, "1000K")]
    [InlineData(1234567, 2, "1.23M")]
    [InlineData(2_500_000_000, 2, "2.5B")]
    [InlineData(7_000_000_000_000, 2, "7T")]
    public void ShortensBigNumbers(long number, int decimals, string expected) =>
        Assert.Equal(expected, StringUtils.FormatBigNumber(number, decimals));

    /// <summary>
    /// The units here are 10,000 and 100,000,000, so 123456 / 10,000 = 12.3456 becomes 12.35; the
    /// TW variant differs in the character it writes.
    /// </summary>
    [Fact]
    public void ShortensInChineseUnits() => Assert.Equal(
        ["12.35万", "1亿", "12.35萬"],
        [StringUtils.FormatBigNumberCN(123456), StringUtils.FormatBigNumberCN(100000000), StringUtils.FormatBigNumberTW(123456)]);

    /// <summary>
    /// The rows cover plural rules as well as separators: French treats 0 as singular, while
    /// Romanian has one form for 1, another for 119 and a third with "de" for 20. The date is
    /// requested with one pattern but comes out in the order of the language, and Thai keeps the
    /// Gregorian year.
    /// </summary>
    [Theory]
    [InlineData("English", 1, "1 day left", "1,234,567", "1.2M", "2026-03-14")]
    [InlineData("German", 2, "noch 2 Tage", "1.234.567", "1,2M", "14.03.2026")]
    [InlineData("French", 0, "0 jour restant", "1\u00a0234\u00a0567", "1,2M", "14/03/2026")]
    [InlineData("Romanian", 1, "încă 1 zi", "1.234.567", "1,2M", "14.03.2026")]
    [InlineData("Romanian", 119, "încă 119 zile", "1.234.567", "1,2M", "14.03.2026")]
    [InlineData("Romanian", 20, "încă 20 de zile", "1.234.567", "1,2M", "14.03.2026")]
    [InlineData("Thai", 1, "เหลือ 1 วัน", "1,234,567", "1.2M", "14/03/2026")]
    public void WritesAsTheLanguageDoes(string language, int days, string left, string number, string shortened, string date)
    {
        try
        {
            Language.CurrentLanguage = language;
            Language.Initialize();
            Assert.Equal([left, number, shortened, date], [
                StringUtils.FormatLanguage("Common.LeftTimeStr.Days", days), StringUtils.FormatNumberWithSplit(1_234_567), StringUtils.FormatBigNumber(1_234_567, 1),
                Utils.FormatDateTime(Noon.ToUnixTimeSeconds(), "yyyy-MM-dd"),
            ]);
        }
        finally
        {
            // Runs even when the assertion fails, so the language picked by one row does not stay
            // in the preferences for the next test.
            DevicePrefs.DeleteKey(PrefsKeys.Language);
        }
    }

    /// <summary>
    /// 90061 is 86400 + 3600 + 60 + 1. HMS lets the hours run past 24 (25:01:01), DH cuts off
    /// minutes and seconds, and DHMS leaves out the day part while it is zero.
    /// </summary>
    [Theory]
    [InlineData(0, "00:00:00", "0d 00h", "00:00:00")]
    [InlineData(35999, "09:59:59", "0d 09h", "09:59:59")]
    [InlineData(90061, "25:01:01", "1d 01h", "1d 01h:01m:01s")]
    [InlineData(360000, "100:00:00", "4d 04h", "4d 04h:00m:00s")]
    public void SplitsSeconds(long seconds, string hms, string dh, string dhms) => Assert.Equal(
        [hms, dh, dhms], [StringUtils.SecondToHMS(seconds), StringUtils.SecondToDH(seconds), StringUtils.SecondToDHMS(seconds)]);

    [Fact]
    public void ReadsWhateverTheServerMeant()
    {
        var json = JsonUtils.Parse("""{"text":"12","half":12.5,"big":5000000000,"halfText":"12.7","yes":"TRUE","one":1,"none":null,"empty":"","day":"2026-03-14T12:00:00Z","whole":12.0}""");
        // Text holding a whole number is converted. A fraction or a value beyond the int range
        // gives 0, and null or a missing key gives the passed default.
        Assert.Equal((12, 0, 0, 0, 7), (JsonUtils.GetInt(json, "text"), JsonUtils.GetInt(json, "half"), JsonUtils.GetInt(json, "big"),
            JsonUtils.GetInt(json, "none", 7), JsonUtils.GetInt(json, "missing", 7)));
        // Only two of the five reads above are logged; falling back to a default for null or a
        // missing key is not a failure.
        Assert.Equal(2, Failures.Count());
        Assert.Equal((12L, 5000000000L, 12.5), (JsonUtils.GetLong(json, "halfText"), JsonUtils.GetLong(json, "big"), JsonUtils.GetDouble(json, "half")));
        Assert.Equal((true, false), (JsonUtils.GetBool(json, "yes"), JsonUtils.GetBool(json, "one")));
        // An empty string counts as absent and gives the default. The day has to come back exactly
        // as it was sent, not reformatted as a parsed date, and 12.0 loses its fraction.
        Assert.Equal(("none", "2026-03-14T12:00:00Z", "12"),
            (JsonUtils.GetString(json, "empty", "none"), JsonUtils.GetString(json, "day"), JsonUtils.GetString(json, "whole")));
        Assert.Equal(int.MinValue, JsonUtils.GetRequestRet(new JArray()));
        Assert.Null(JsonUtils.Parse("{broken"));
    }

    /// <summary>
    /// The comma, braces and escaped quotes inside the string value must not cause line breaks.
    /// ReplaceLineEndings gives the expected text the line ends of the platform.
    /// </summary>
    [Fact]
    public void BreaksJsonIntoLines() => Assert.Equal(
        """
        {
            "a": [
                1,
                2
            ],
            "b": "x,{\"y\"}\\"
        }
        """.ReplaceLineEndings(),
        JsonPrettyPrinter.FormatJson("""{"a":[1,2],"b":"x,{\"y\"}\\"}"""));
}
