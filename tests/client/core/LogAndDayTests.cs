/*
 * Covers two things that depend on the clock: the time stamp and shape of Debug lines, and the day
 * change that NewDays derives from the server's login time. The test clock stands at Noon, so
 * stamps and midnights can be written as fixed offsets from it.
 */
namespace Snoutkin.Client.Tests;

public sealed class LogAndDayTests : ClientTest
{
    private static readonly string Prefix = $"[{Noon.ToUnixTimeSeconds()}]";

    [Fact]
    public void WritesOnlyErrorsWhileSwitchedOff()
    {
        Debug.Log("x");
        Debug.LogWarning("x", 1);
        Debug.LogFormat("{0}", 1);
        Debug.LogWithSegment("0123456789", 3);
        Assert.Empty(Lines);
        Debug.LogError("x");
        // An error is written even with logging off, and its message is followed by a trace that
        // names the calling test.
        Assert.StartsWith(Prefix + "x\n", Lines[0].Text);
        Assert.Contains(nameof(WritesOnlyErrorsWhileSwitchedOff), Lines[0].Text);
    }

    [Fact]
    public void PutsTheTimeInFront()
    {
        Debug.EnableDebugLog(true);
        Debug.Log("a", null, 3);
        Debug.LogWarning("a", null, 3);
        Debug.LogWithTag("tag", "text");
        Debug.LogWithSegment("0123456789", 3);
        // Null prints as nothing but keeps its space. Ten characters in segments of three make
        // three lines, the last one taking the remainder: "6789".
        Assert.Equal(
            [$"{Prefix}  a  3 ", $"{Prefix} a  3 ", $"{Prefix}[tag] text", $"{Prefix} 012", $"{Prefix} 345", $"{Prefix} 6789"],
            Lines.Select(l => l.Text));
    }

    [Fact]
    public void TheDayEndsAtMidnightOfTheServer()
    {
        NewDays.Forget();
        int posted = 0;
        EventCenter.AddListener(EventNames.NewDays, _ => posted++);
        // The player's clock says noon while the server's says 23:00.
        Global.UserData = new UserData { LoginTimeStamp = Noon.AddHours(11).ToUnixTimeSeconds() };
        NewDays.GameStartLocalTimeStamp = NewDays.LocalTimeStamp;
        // This second assignment must change nothing; the refresh time below still follows from
        // the first one.
        NewDays.GameStartLocalTimeStamp = 5;
        Assert.Equal(Noon.AddHours(1).ToUnixTimeSeconds(), NewDays.timeStampRefresh);
        // 22 hours before 23:00 is 01:00 of the same day, while 24 hours before is yesterday.
        Assert.True(NewDays.IsTodayForSecondBefore(22 * 3600));
        Assert.False(NewDays.IsTodayForSecondBefore(24 * 3600));
        NewDays.NewDay();
        NewDays.NewDay();
        // Each NewDay posts one event and moves the refresh on by 24 hours: 1 + 24 + 24 = 49.
        Assert.Equal((2, Noon.AddHours(49).ToUnixTimeSeconds()), (posted, NewDays.timeStampRefresh));
    }
}
