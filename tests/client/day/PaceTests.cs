using Snoutkin.Engine;
using Snoutkin.Server;
using Xunit.Abstractions;

namespace Snoutkin.Client.Tests;

/// <summary>Nobody waits for the wheel: neither after a login nor after a battle, with every event of the calendar running.</summary>
public sealed class PaceTests(ITestOutputHelper output)
{
    private const double LoginSeconds = 15, BattleSeconds = 3, PrizeSeconds = 8;
    private const int LoginTaps = 3;

    [Theory]
    [InlineData(2)]
    [InlineData(8)]
    [InlineData(15)]
    [InlineData(30)]
    public void TheWheelIsSoonFree(int island)
    {
        using var day = new DayRun(island);
        // What is told only once has been told yesterday.
        for (int spin = 0; spin < 3; spin++)
            day.Spin();
        day.Game.Seconds(20);
        day.UntilFree();

        double pressed = day.ComeBack(hours: 20);
        int before = day.Taps.Count;
        // Long enough to see whether a present falls.
        day.Spin(look: 1.5);
        (double login, int taps) = (GameTime.Now - pressed, day.Taps.Count - before + 1);
        Tell(day, pressed, $"island {island}: login {login:0.0} s, {taps} taps");

        var battles = new List<double>();
        foreach (var type in (WheelResultType[])[WheelResultType.Fire, WheelResultType.Steal, WheelResultType.Fire, WheelResultType.Steal])
        {
            day.UntilFree();
            day.OnServer(player => player.Record<NextSpinRecord>().Slot = Snoutkin.Server.Wheel.SlotOf(player, type));
            day.Spin();
            double spun = GameTime.Now;
            day.PlayUntil("the battle is over", static () => UIManager.Instance.IsWinShowing(WinID.UIStealAttackResultPanel));
            day.PlayUntil("its result is read", static () => !UIManager.Instance.IsWinShowing(WinID.UIStealAttackResultPanel));
            double over = GameTime.Now;
            battles.Add(day.UntilFree() - over);
            Tell(day, over, $"island {island}: {type} took {over - spun:0.0} s, then SPIN was dead for {battles[^1]:0.0} s");
        }
        Assert.True(login <= LoginSeconds && taps <= LoginTaps, $"{login:0.0} s and {taps} taps from login to the first spin");
        // Up to half of them fill a step of an event, whose prize is shown afterwards.
        double usual = battles.Order().ElementAt((battles.Count - 1) / 2);
        Assert.True(usual <= BattleSeconds && battles.Max() <= PrizeSeconds, $"{usual:0.0} s from a battle to the next spin, and at most {battles.Max():0.0} s");
    }

    private void Tell(DayRun day, double since, string what)
    {
        output.WriteLine(what);
        foreach ((double time, string line) in day.Taps.Concat(day.Obstacles).Where(entry => entry.Time >= since).OrderBy(static entry => entry.Time))
            output.WriteLine($"    {time - since:0.0} s: {line}");
    }
}
