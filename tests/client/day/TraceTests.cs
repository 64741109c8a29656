/*
 * Logs a returning player in and writes down, frame by frame, what decides whether SPIN can be
 * pressed. It has no assertions of its own: the timed lines and the pictures are there to be read.
 */
using Snoutkin.Engine;
using Snoutkin.Server;
using Xunit.Abstractions;
namespace Snoutkin.Client.Tests;
public sealed class TraceTests(ITestOutputHelper output)
{
    [Theory]
    [InlineData(8)]
    [InlineData(15)]
    public void Login(int island)
    {
        using var day = new DayRun(island);
        for (int spin = 0; spin < 2; spin++)
            day.Spin();
        day.Game.Seconds(10);
        day.UntilFree();
        double pressed = day.ComeBack(20);
        output.WriteLine($"playing after {GameTime.Now - pressed:0.00}");
        string last = "";
        for (int i = 0; i < 30 * 25; i++)
        {
            var s = GameStateMgr.Instance;
            string now = $"top {UIManager.Instance.GetTopWinID()} spin {DayRun.CanSpin} input {s.InputEnabled.Describe()} content {s.ContentEnabled.Describe()} wheel {s.WheelButonEnabled.Describe()} reward {RewardMgr.Instance.IsDisplayingReward} login {UIManager.Instance.GetWinInstance(WinID.UILoginLayer) != null}";
            // last is assigned inside the printed text, so a state that holds for many frames
            // gives a single line.
            if (now != last)
                output.WriteLine($"{GameTime.Now - pressed:0.00} {last = now}");
            day.Game.Frame();
            // Frames 0, 60 and 720 become login-00, login-02 and login-24.
            if (i % 60 == 0) day.Picture($"login-{i / 30:00}");
        }
    }
}
