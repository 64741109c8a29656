using System.Globalization;
using Snoutkin.Engine;
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

public sealed class SpinTests : SpinRun
{
    private int _results;

    public SpinTests() => EventCenter.AddListener(EventNames.OnWheelRotateFinish, _ => _results++);

    private static Vec2 PlayButton => PlaceOf(Stage.Root.FindDeep("PointerHandle")!);
    private static bool CanPress => GameStateMgr.Instance.WheelButonEnabled && GameStateMgr.Instance.InputEnabled;

    /// <summary>How many spins a run takes; thousands when it is started by hand with SPINS=3000.</summary>
    private static int Count(int usual) =>
        int.TryParse(Environment.GetEnvironmentVariable("SPINS"), NumberStyles.None, CultureInfo.InvariantCulture, out int count) ? count : usual;

    private void SetEnergy(long amount)
    {
        Give(PropertyType.Energy, amount);
        Player.Energy.Value = amount;
    }

    private void Spin()
    {
        Until("the button can be pressed", () => CanPress);
        Press(PlayButton);
        Frames(3);
        Release(PlayButton);
        Assert.True(WheelMgr.Instance.IsInSpin);
        Until("the button comes back", () => CanPress, seconds: 30);
    }

    private void StartAutomatic()
    {
        Until("the button can be pressed", () => CanPress);
        Press(PlayButton);
        Seconds(1);
        Release(PlayButton);
        Assert.True(WheelMgr.Instance.IsWheelModeAuto());
    }

    private void StopAutomatic()
    {
        Tap(new Vec2(320, 600));
        Assert.False(WheelMgr.Instance.IsWheelModeAuto());
        Until("the last spin ends", () => CanPress, seconds: 30);
        Seconds(5);
    }

    private void CheckBalances() => Assert.Equal(
        (OnServer(PropertyType.Energy), OnServer(PropertyType.Money), OnServer(PropertyType.Shield)),
        (Player.Energy.ValueOnShow, Player.Money.ValueOnShow, Player.Shield.ValueOnShow));

    [Fact]
    public void HoldingTheButtonSpinsOnAndOnUntilATap()
    {
        int count = Count(25);
        SetEnergy(count * 2);
        StartAutomatic();
        Until("the spins", () => _results >= count, seconds: count * 9);
        StopAutomatic();
        int results = _results;
        CheckBalances();
        Assert.Empty(Faults);
        Seconds(4);
        Assert.Equal((results, false), (_results, WheelMgr.Instance.IsInSpin));
    }

    [Fact]
    public void AfterLostAndRefusedSpinsBothSidesAgreeAgain()
    {
        var dice = new Random(5);
        FaultKind[] kinds = [FaultKind.Refuse, FaultKind.Ignore, FaultKind.LoseAnswer, FaultKind.Late];
        int count = Count(8);
        SetEnergy(count * 2 + 100);
        for (int i = 0; i < count; i++)
        {
            if (i % 20 == 3 || count < 20)
                Server.Faults.Set((int)CMD.GameSpinWheelReq, new Fault(kinds[i % kinds.Length], dice.Next(4, 12)), times: 1);
            Spin();
        }
        Server.Faults.Clear();
        Spin();
        Seconds(5);
        CheckBalances();
    }
}
