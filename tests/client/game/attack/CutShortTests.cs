/*
 * Breaks into an attack or a raid with a logout, a closed window, a prize or a celebration, and
 * checks that the fight ends properly all the same. Begin starts a BattleRun of the given kind and
 * waits until its target can be tapped; Of supplies that target and the fight's window, so one
 * test body can serve both kinds. Most of the checks ask whether that window is gone and whether
 * the wheel returns.
 */
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>However an attack or a raid is cut short, the player is back at the wheel.</summary>
public sealed class CutShortTests
{
    /// <summary>
    /// Anything but Fire is taken for a raid, so a further kind of fight would need its own case
    /// here.
    /// </summary>
    private static (string Target, WinID Window) Of(WheelResultType kind) =>
        kind == WheelResultType.Fire ? ("BtnBuilding", WinID.UIAttackView) : ("Slot2/Button", WinID.StealView);

    private static BattleRun Begin(WheelResultType kind)
    {
        var run = new BattleRun(kind);
        run.Game.Until("a target can be chosen", () => run.Game.Sees(Of(kind).Target), seconds: 40);
        run.Game.Seconds(1.5f);
        return run;
    }

    /// <summary>
    /// The seconds count from the tap on the target, so the logout falls into different stages of
    /// the fight. Nothing is tapped after the login: the wheel has to come by itself.
    /// </summary>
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
        // No target has been chosen yet, so the way back cannot depend on a shot or a raid having
        // been made.
        UIManager.Instance.CloseWin(Of(kind).Window);
        run.BackAtTheWheel();
    }

    [Fact]
    public void AFullSetIsCelebratedAfterTheFight()
    {
        using var run = Begin(WheelResultType.Fire);
        run.Game.Server.Change(Global.UserData.Uid, static player =>
        {
            // Gives the nine cards from 100 to 108 on the server, behind the client's back.
            for (int card = 100; card <= 108; card++)
                CardBoxes.Add(player, CardTables.Find(player.World, card)!);
        });
        // The client learns of the cards only through this request, and its callback starts the
        // check for a full set while the attack is still open. Four seconds later the building
        // must still take a tap, so the celebration may not have pushed in.
        GuardCardMgr.Instance.GetGuardCardInfo(static _ => CoroutineProxy.Start(GuardCardMgr.Instance.CheckAndGetGroupReward(null)), false);
        run.Game.Seconds(4);
        run.Game.Tap("BtnBuilding");
        run.Game.Until("the full set is celebrated", static () => UIManager.Instance.IsWinShowing(WinID.UIGuardCardGroupRewardAnimat), seconds: 60);
        Assert.Null(UIManager.Instance.GetWinInstance(WinID.UIAttackView));
    }

    /// <summary>On a slow line it can have been asked for before the spin.</summary>
    [Theory]
    [InlineData(WheelResultType.Fire)]
    [InlineData(WheelResultType.Steal)]
    public void APrizeWaitsForTheEndOfTheFight(WheelResultType kind)
    {
        using var run = Begin(kind);
        run.Game.Tap(Of(kind).Target);
        // Displayed right after the tap, while the fight is running. By the time the prize is
        // seen, the fight's window must be gone.
        new RewardDisplayInfo(new RewardData(new RewardItemData(Protocol.PropertyNames.Energy, 5, 5))).Display();
        run.Game.Until("the prize is shown", () => run.Game.Sees("SingleRewardPopup/Panel/Confirm"), seconds: 60);
        Assert.Null(UIManager.Instance.GetWinInstance(Of(kind).Window));
        run.Game.TakeRewards();
        run.BackAtTheWheel();
    }

    /// <summary>Who waits on that island for the player's return may have moved to a bare one meanwhile.</summary>
    [Fact]
    public void AnAttackOfYesterdayStillFindsSomethingToHit()
    {
        using var run = Begin(WheelResultType.Fire);
        // Noted before the logout, because the island is changed while the player is away.
        long uid = Global.UserData.Uid;
        run.Game.LogOut();
        run.Game.Server.Change(uid, static player =>
        {
            // The AttackRecord still names the same victim after the logout. With every part at
            // level 0 there is no building left, and yet at least one part has to be offered as a
            // target after the login.
            foreach (IslandPart part in player.World.Player(player.Record<AttackRecord>().Target).Record<IslandRecord>().Parts)
                (part.Level, part.Status) = (0, BuildingStatus.Normal);
            return true;
        });
        run.Game.LogIn();
        run.Game.Until("a part can be hit", () => Enum.GetNames<IslandPartType>().Any(part => run.Game.Sees("Btn" + part)), seconds: 40);
    }
}
