using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>However an attack or a raid is cut short, the player is back at the wheel.</summary>
public sealed class CutShortTests
{
    private static (string Target, WinID Window) Of(WheelResultType kind) =>
        kind == WheelResultType.Fire ? ("BtnBuilding", WinID.UIAttackView) : ("Slot2/Button", WinID.StealView);

    private static BattleRun Begin(WheelResultType kind)
    {
        var run = new BattleRun(kind);
        run.Game.Until("a target can be chosen", () => run.Game.Sees(Of(kind).Target), seconds: 40);
        run.Game.Seconds(1.5f);
        return run;
    }

    [Theory]
    [InlineData(WheelResultType.Fire, .5f)]
    [InlineData(WheelResultType.Fire, 3)]
    [InlineData(WheelResultType.Fire, 6)]
    [InlineData(WheelResultType.Steal, .5f)]
    [InlineData(WheelResultType.Steal, 4)]
    public void ALogoutInTheMiddleLeavesNothingBehind(WheelResultType kind, float seconds)
    {
        using var run = Begin(kind);
        run.Game.Tap(Of(kind).Target);
        run.Game.Seconds(seconds);
        run.Game.LogOut();
        run.Game.LogIn();
        run.BackAtTheWheel();
        Assert.Null(UIManager.Instance.GetWinInstance(Of(kind).Window));
    }

    [Theory]
    [InlineData(WheelResultType.Fire)]
    [InlineData(WheelResultType.Steal)]
    public void AWindowThatIsClosedBySomebodyElseLeadsBackToo(WheelResultType kind)
    {
        using var run = Begin(kind);
        UIManager.Instance.CloseWin(Of(kind).Window);
        run.BackAtTheWheel();
    }
}
