/*
 * Pins down what the conversion helpers in Utils return for versions, names, amounts, times, chat
 * texts, digits and pictures, along with the file name check and delayed calls. Most tests compare
 * one input with one output. The time test sets GameConfig.TimeZone before each group of calls
 * that depends on it, and the delay test must let time pass with Seconds before its callbacks can
 * come.
 */
using Snoutkin.Engine;

namespace Snoutkin.Client.Tests;

public sealed class UtilsTests : ClientTest
{
    [Theory]
    [InlineData("1.2", 0)]
    [InlineData("1.2.3", 1020300)]
    [InlineData("1.2.3.4", 1020304)]
    public void VersionsBecomeNumbers(string version, int code) => Assert.Equal(code, Utils.GetVersionCode(version));

    /// <summary>
    /// The budget of 6 counts wide characters, and Latin letters cost half: 12 letters fit, or 6
    /// Chinese characters. A joined emoji counts as one wide character and is not cut apart.
    /// </summary>
    [Theory]
    [InlineData("abcdefghij", "abcdefghij")]
    [InlineData("abcdefghijklmn", "abcdefghijkl..")]
    [InlineData("一二三四五六七", "一二三四五六..")]
    [InlineData("👩‍🚀👩‍🚀👩‍🚀👩‍🚀👩‍🚀👩‍🚀x", "👩‍🚀👩‍🚀👩‍🚀👩‍🚀👩‍🚀👩‍🚀..")]
    public void NicknamesKeepToTheirBudget(string nick, string expected) => Assert.Equal(expected, Utils.ShortenNick(nick, 6));

    /// <summary>
    /// One decimal, rounded: 1.26K becomes 1.3K. 999950 would round up to 1000K but stays at 999K,
    /// and 5000T shows an amount growing past a thousand T without a further unit.
    /// </summary>
    [Theory]
    [InlineData(-5000, "-5000")]
    [InlineData(1000, "1K")]
    [InlineData(1260, "1.3K")]
    [InlineData(99949, "99.9K")]
    [InlineData(999950, "999K")]
    [InlineData(5_000_000_000_000_000, "5000T")]
    public void AmountsGetUnits(long amount, string expected) => Assert.Equal(expected, Utils.ShortenMoney(amount));

    [Fact]
    public void TimesKnowTheirZones()
    {
        GameConfig.TimeZone = 8;
        // Second 0 is eight in the morning at UTC+8, and 86400 seconds later it is 2 January.
        Assert.Equal(("1970-01-01 08:00:00", "01.02"), (Utils.FormatServerDate(0), Utils.FormatMMDDDate(86400)));
        GameConfig.TimeZone = 1;
        // 3725 seconds are 1 h 2 min 5 s. Without an hour field the hour goes into the minutes,
        // giving 62.
        Assert.Equal(("01:02:05", "62:05"), (Utils.GetCountdownString(3725, "hh:mm:ss"), Utils.GetCountdownString(3725, "mm:ss")));
        Assert.Equal((true, Noon.ToUnixTimeSeconds()), (Utils.IsSameDay("2026-03-14"), Utils.getTime(false)));
        Assert.Equal(new DateTime(2026, 3, 14, 12, 0, 0), Utils.StampToDateTime(Noon.ToUnixTimeMilliseconds().ToString()));
    }

    [Theory]
    [InlineData("hello")]
    [InlineData("猪鼻子 👩‍🚀 ünïcödé")]
    [InlineData("")]
    public void ChatTextsSurviveTheirCoding(string text)
    {
        Assert.Equal(text, Utils.DecodeChatData(Utils.EncodeChatData(text)));
        if (text.Length > 0)
            Assert.NotEqual(text, Utils.EncodeChatData(text));
    }

    [Fact]
    public void NumbersSplitIntoDigitsAndBack()
    {
        // The last argument is a minimum length: 123 is padded to five digits, but 5 in base 2
        // keeps its three digits although one was asked for.
        Assert.Equal([0, 0, 1, 2, 3], Utils.DivideByBase(123, 10, 5));
        Assert.Equal([1, 0, 1], Utils.DivideByBase(5, 2, 1));
        Assert.Equal((123, 0), (Utils.CombineByBase([0, 1, 2, 3], 10), Utils.CombineByBase([], 10)));
        // The first value of a repeated key wins, so a=3 is dropped.
        Assert.Equal("a=1 b=2", string.Join(" ", Utils.GetRequestParameters("a=1&b=2&a=3")!.Select(p => $"{p.Key}={p.Value}")));
    }

    [Fact]
    public void PicturesAndColoursAreRecognised()
    {
        Assert.Equal(("FFFFFFFF", new Color(1, 0, 0)), (Utils.ColorToHex(Color.White), Utils.HexValueToColor("FF0000")));
        Assert.True(Utils.CheckImageValid([0xFF, 0xD8, 0xFF, 0xE0, 0, 0, 0, 0]));
        // Eight zero bytes are refused too, so length alone does not make a picture.
        Assert.False(Utils.CheckImageValid(new byte[7]) || Utils.CheckImageValid(new byte[8]));
    }

    /// <summary>
    /// The refused names could lead out of a folder once joined to a path, or hold a control
    /// character or nothing but a blank.
    /// </summary>
    [Theory]
    [InlineData("patch.zip", true)]
    [InlineData("..", false)]
    [InlineData("a/b", false)]
    [InlineData("a\\b", false)]
    [InlineData("C:x", false)]
    [InlineData("line\nbreak", false)]
    [InlineData(" ", false)]
    public void OnlyPlainNamesBecomeFiles(string name, bool isPlain) => Assert.Equal(isPlain, FileNames.IsPlain(name));

    [Fact]
    public void DelayedCallsComeInTimeOrNever()
    {
        int calls = 0;
        // So short a delay returns no handle, yet its call is the one counted after 0.4 seconds.
        Assert.Null(Utils.DelayCall(() => calls++, 0.00005f));
        Utils.DelayCall(() => calls++, 0.5f);
        Utils.StopDelayCall(Utils.DelayCall(() => calls++, 0.5f));
        Seconds(0.4f);
        Assert.Equal(1, calls);
        Seconds(0.2f);
        // After 0.6 seconds the second call has come. The stopped one would have made it 3.
        Assert.Equal(2, calls);

        var amounts = new List<long>();
        CoroutineProxy.Start(Utils.LerpLong(100, 200, amounts.Add, 1));
        Seconds(1.2f);
        Assert.Equal(amounts.Order(), amounts);
        Assert.InRange(amounts.Count, 14, 16);
        // The last step may fall short of 200: with some 15 steps in a second, each is worth about
        // 7.
        Assert.InRange(amounts[^1], 190, 200);
    }
}
