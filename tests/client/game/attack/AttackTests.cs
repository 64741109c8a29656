/*
 * Plays a won attack through the client against a test server, from the choice of a building to
 * the return to the wheel, with and without faults on the attack request. AtTheIsland starts a
 * BattleRun and hands it to AimAtIsland, which waits for the targets before it sets the victim's
 * shields on the server. Faults on the request have to be set before the tap that sends it. A run
 * starts with 1,000,000 coins, so more than that means the shot was paid, and exactly that means
 * it was not.
 */
using Newtonsoft.Json.Linq;
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>From a spin that lands on an attack back to the wheel, whatever the server does.</summary>
public sealed class AttackTests
{
    private const string Path = "userweapon/attack";

    private static BattleRun AtTheIsland(int shields = 0, int bet = 1)
    {
        var run = new BattleRun(WheelResultType.Fire, bet);
        AimAtIsland(run, shields);
        return run;
    }

    /// <summary>
    /// Also serves after a second login, when the waiting attack comes back without a spin. The
    /// victim is read from the AttackRecord, so the shields can only be set once the attack is
    /// open.
    /// </summary>
    private static void AimAtIsland(BattleRun run, int shields)
    {
        run.Game.Until("the targets are shown", () => run.Game.Sees("BtnBuilding"), seconds: 40);
        run.OnServer(player =>
        {
            player.World.Player(player.Record<AttackRecord>().Target).SetAmount(PropertyType.Shield, shields);
            return true;
        });
        run.Game.Seconds(1.5f);
    }

    /// <summary>
    /// The words are both the text looked for on the screen and a part of the picture names. A shot
    /// that a shield stops still has to pay something.
    /// </summary>
    [Theory]
    [InlineData(0, 2, "house")]
    [InlineData(1, 1, "shield")]
    public void AShotPaysAndLeadsBackToTheWheel(int shields, int bet, string words)
    {
        using var run = AtTheIsland(shields, bet);
        run.Pictures($"attack-{words}", 0);
        run.Game.Tap("BtnBuilding");
        run.Pictures($"attack-{words}-shot", .5f, 1.5f, 1.8f, 2.1f, 2.4f, 2.7f, 3f, 3.3f, 3.6f, 4f, 4.5f);
        run.Game.Until("the result is told", () => run.Game.Sees(words), seconds: 10);
        run.Game.Seconds(1);
        run.Pictures($"attack-{words}-result", 0, .3f, .6f, .9f, 1.2f);
        // With a bet of 2 the result must show "×2"; with a bet of 1 there must be no "×1".
        Assert.Equal(bet > 1, run.Game.Sees("×" + bet));
        run.Game.Tap("Confirm");
        run.Pictures($"attack-{words}-exit", .2f, .4f, .6f, .8f, 1, 1.2f, 1.4f, 1.6f, 1.8f, 2, 2.2f, 2.5f, 3);
        run.BackAtTheWheel();
        Assert.True(Global.UserData.Money.Value > 1_000_000);
        // Money is won without a fight, so the next spin ends at the wheel without another tap.
        run.OnServer(static player => player.Record<NextSpinRecord>().Slot = Wheel.SlotOf(player, WheelResultType.Money));
        run.Game.Tap("PointerHandle");
        run.Game.Until("the next spin ends", static () => BattleRun.IsAtTheWheel, seconds: 120);
        run.Game.CheckLog();
    }

    [Theory]
    [InlineData(FaultKind.Refuse)]
    [InlineData(FaultKind.Ignore)]
    public void WithoutAnAnswerThePlayerComesBackAndTheAttackWaits(FaultKind kind)
    {
        using var run = AtTheIsland();
        // Without a number of times the fault lasts until Clear, so the attack stays unpaid and is
        // offered again after the login.
        run.Game.Faults.Set(Path, new Fault(kind, 500));
        run.Game.Tap("BtnBuilding");
        run.BackAtTheWheel();
        Assert.Equal(1_000_000, Global.UserData.Money.Value);

        run.Game.Faults.Clear();
        run.Game.LogOut();
        run.Game.LogIn();
        AimAtIsland(run, 0);
        run.Game.Tap("BtnBuilding");
        run.BackAtTheWheel();
        Assert.True(Global.UserData.Money.Value > 1_000_000);
    }

    [Fact]
    public void AnAnswerThatWasLostComesWithTheNextRequest()
    {
        using var run = AtTheIsland();
        // Only the first answer is lost; the result has to come with a later request, without
        // another tap.
        run.Game.Faults.Set(Path, new Fault(FaultKind.LoseAnswer), times: 1);
        run.Game.Tap("BtnBuilding");
        run.Game.Until("the result is told", () => run.Game.Sees("house"), seconds: 40);
        run.BackAtTheWheel();
        Assert.True(Global.UserData.Money.Value > 1_000_000);
    }

    [Fact]
    public void AShotThatNobodyHeardOfIsNotCalledAMiss()
    {
        using var run = AtTheIsland();
        // Here the loss goes on, so the client cannot tell the result, yet the server has carried
        // out the shot and the money must arrive.
        run.Game.Faults.Set(Path, new Fault(FaultKind.LoseAnswer));
        run.Game.Tap("BtnBuilding");
        run.Game.Until("the player hears of it", () => run.Game.Sees("TopTip"), seconds: 40);
        Assert.NotEqual(Language.GetText("Attack.BuildingDestroyed"), run.Game.TextOf("TopTip/Panel/Mask/Text"));
        run.BackAtTheWheel();
        Assert.True(Global.UserData.Money.Value > 1_000_000);
    }

    /// <summary>Raids on the last islands take billions.</summary>
    [Fact]
    public void WhatWasStolenIsNeverTooMuchToTell()
    {
        // The sum is above int.MaxValue (2,147,483,647), so it would not survive a 32-bit int on
        // its way from the JSON.
        var enemy = new AttackTargetData(new JObject { ["uid"] = 20001, ["steal"] = true, ["stealMoney"] = 4_040_551_888 }, AttackTargetType.Revenge);
        Assert.Equal(4_040_551_888, enemy.StealMoney);
    }
}
