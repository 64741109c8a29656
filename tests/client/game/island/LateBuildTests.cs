/*
 * Sends two builds in a row with the first one delayed, and checks that both levels remain and
 * that client and server agree on the coins.
 */
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

public sealed class LateBuildTests
{
    [Fact]
    public void ALateAnswerTakesNoBuildingAway()
    {
        using var game = GameRun.LoggedIn(coins: 9_000_000);
        game.Tap("SwitchToWheelButton");
        game.Until("the build button is there", () => game.Sees("UIBuildButton") && GameRun.CanTap);
        game.Faults.Set("userorbelle/buy", new Fault(FaultKind.Late, 4), times: 1);
        var parts = Global.UserData.IslandData.PartDataList;
        IslandMgr.Instance.RequestBuild(parts[0]);
        game.Seconds(.5f);
        IslandMgr.Instance.RequestBuild(parts[1]);
        // Long enough for both answers, so a late one with older parts would have done its harm by
        // now.
        game.Seconds(8);
        Assert.Equal((1, 1), (parts[0].Lv, parts[1].Lv));
        // `Change` serves only to read here: it returns what the function given to it returns.
        long coins = game.Server.Change(Global.UserData.Uid, static player => player.Amount(PropertyType.Money));
        Assert.Equal(coins, Global.UserData.Money.Value);
    }
}
