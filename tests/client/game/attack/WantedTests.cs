/*
 * Follows a bad guy from the list through the use of a warrant to the attack that earns the
 * bounty, and checks what the player is told when an answer is lost on the way. Harm prepares the
 * attackers and the warrants on the server before the login. Some tests open the warrant panel
 * directly, others start from a wheel that has just paid money. AtAWantedTarget goes straight into
 * an attack with a warrant already issued, for the tests about finding and hitting the target.
 */
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>Those who have done harm, from the list to the warrant to the shell.</summary>
public sealed class WantedTests
{
    /// <summary>
    /// The places matter: Harm gives each of them a different history, and the tests refer to them
    /// by index.
    /// </summary>
    private static readonly long[] Guys = [20010, 20042, 20077];

    /// <summary>Under an open window only the window can be tapped.</summary>
    private static bool CanTap => GameStateMgr.Instance.InputEnabled;

    /// <summary>Three bad guys: one has attacked often, one has raided, one did both long ago.</summary>
    private static void Harm(Player player)
    {
        BadGuysRecord record = player.Record<BadGuysRecord>();
        long now = player.World.Now;
        // Thirty days back, in seconds: old enough to be missing from the week's list but still
        // counted in the one for all time.
        record.RememberAttack(Guys[2], now - 30 * 86400);
        record.RememberRaid(Guys[2], now - 30 * 86400, 40_000);
        record.RememberAttack(Guys[0], now);
        // Three raids against the single attack of Guys[0] put Guys[1] at the top of the week's
        // list.
        for (int i = 0; i < 3; i++)
            record.RememberRaid(Guys[1], now, 125_000);
        player.SetAmount(PropertyType.Wanted, 2);
    }

    /// <summary>An answer that was lost is not told as "Nobody has attacked you".</summary>
    [Fact]
    public void AListThatDoesNotComeSaysNothing()
    {
        using var game = GameRun.LoggedIn();
        // Ignored until Clear, so the list stays without an answer however often it is asked for.
        game.Faults.Set("tongji/list", new Fault(FaultKind.Ignore));
        CoroutineProxy.Start(JumpInfoHelper.Jump(JumpType.BadGuys, null));
        game.Until("the player hears of it", () => game.Sees("TopTip"), seconds: 40);
        game.Seconds(.5f);
        game.SavePicture("badguys-lost");
        Assert.False(game.Sees("BadGuysPanel/NoDataHint"));
        game.Faults.Clear();
        // This player has no bad guys, so the same hint is now right. It has to appear without the
        // player opening the list again.
        game.Until("it comes when the line is back", () => game.Sees("NoDataHint"), seconds: 40);
    }

    [Fact]
    public void AWarrantWhoseAnswerWasLostIsNotCalledUsed()
    {
        using var game = GameRun.LoggedIn();
        // Two times, for the request and its repetition; the client is then left not knowing
        // whether the warrant was used.
        game.Faults.Set("tongji/use", new Fault(FaultKind.Ignore), times: 2);
        UIManager.Open(WinID.WantedBadGuysPanel, new PlayerBaseData((int)Guys[0], "Tilda Puddle", "", SexClassify.Sex.female));
        // Set in the client only, which is enough for the panel to offer the warrant for use.
        Global.UserData.WantedSmall.Value = 1;
        game.Until("a warrant is chosen", () => game.Sees("Content/Wanted") && CanTap);
        game.Seconds(1);
        game.Tap("Content/Wanted");
        game.Until("the player hears of it", () => game.Sees("TopTip"), seconds: 40);
        Assert.NotEqual(Language.GetText("BadGuys.Warrant.BadGuy.Wanted"), game.TextOf("TopTip/Panel/Mask/Text"));
    }

    /// <summary>The last one is used by then, and another would be bought for nothing.</summary>
    [Fact]
    public void AWarrantWhoseAnswerWasLostIsNotSoldAgain()
    {
        using var game = GameRun.LoggedIn(equip: static player =>
        {
            Harm(player);
            // Comes after Harm, which gives two: with just one warrant, using it leaves none.
            player.SetAmount(PropertyType.Wanted, 1);
        });
        // Unlike an ignored request, this one is carried out by the server and only its answers
        // are lost, so the count must drop to 0 by another way.
        game.Faults.Set("tongji/use", new Fault(FaultKind.LoseAnswer), times: 2);
        UIManager.Open(WinID.WantedBadGuysPanel, new PlayerBaseData((int)Guys[0], "Tilda Puddle", "", SexClassify.Sex.female));
        game.Until("a warrant is chosen", () => game.Sees("Content/Wanted") && CanTap);
        game.Seconds(1);
        game.Tap("Content/Wanted");
        game.Until("it is known to be used", static () => Global.UserData.WantedSmall.Value, 0, seconds: 40);
        game.Seconds(2);
        // With none left the panel could turn to selling, so the wait before this gives a wrong
        // button time to appear.
        Assert.False(game.Sees("Content/Buy"));
    }

    [Fact]
    public void AWarrantMakesABadGuyATargetWithABounty()
    {
        // The first spin wins only money, so the list can be opened from a quiet wheel; the attack
        // comes with a second spin.
        using var run = new BattleRun(WheelResultType.Money, equip: Harm);
        var game = run.Game;
        game.Until("the spin ends", static () => BattleRun.IsAtTheWheel, seconds: 30);
        CoroutineProxy.Start(JumpInfoHelper.Jump(JumpType.BadGuys, null));
        game.Until("the list is there", () => game.Sees("0/Wanted") && CanTap);
        game.Seconds(2);
        game.SavePicture("badguys");
        // The worst comes first: three raids make 3, one attack makes 1. The deeds of thirty days
        // ago are left out, while the list for all time below has all three.
        Assert.Equal(["3", "1"], BadGuysMgr.Instance.weekList.Select(static guy => guy.Hatred.ToString()));
        // Kept because the island is later recognised by this name, long after the list has been
        // closed.
        string worst = BadGuysMgr.Instance.weekList[0].Name;
        game.Tap("0/PlayerInfo/Button");
        game.Seconds(.5f);
        game.SavePicture("badguys-menu");
        game.Tap("MenuLayer");
        game.Tap("All time");
        game.Seconds(2);
        game.SavePicture("badguys-ever");
        Assert.Equal(3, BadGuysMgr.Instance.totalList.Count);

        game.Tap("0/Wanted");
        game.Until("a warrant is chosen", () => game.Sees("Content/Wanted") && CanTap);
        game.Seconds(1);
        game.SavePicture("badguys-wanted");
        // Harm gives no large warrants, so this choice has to offer a purchase. The test then
        // returns to the small one, which the player owns.
        game.Tap("Large/Icon");
        game.Seconds(1);
        Assert.True(game.Sees("Content/Buy"));
        game.Tap("Small/Icon");
        game.Seconds(.5f);
        game.Tap("Content/Wanted");
        // One of the two warrants is gone, and the counter on show has to say so.
        game.Until("the warrant is used", static () => Global.UserData.WantedSmall.ValueOnShow, 1);
        game.Seconds(1);
        game.Tap("Panel/CloseButton");
        game.Seconds(2);

        // Has to be set before the pointer is tapped, because that spin must land on an attack.
        run.OnServer(static player => player.Record<NextSpinRecord>().Slot = Wheel.SlotOf(player, WheelResultType.Fire));
        game.Until("the wheel is free", static () => BattleRun.IsAtTheWheel, seconds: 20);
        game.Tap("PointerHandle");
        game.Until("the targets are shown", () => game.Sees("BtnBuilding"), seconds: 40);
        game.Seconds(2);
        game.Tap("REVENGE");
        game.Seconds(2);
        game.SavePicture("attack-targets");
        // The wheel has picked a victim of its own; this tap exchanges it for the one with the
        // warrant.
        game.Tap("1/BtnWanted");
        // A building can still be seen on the island being left, so the name has to match as well.
        // It is shortened to 8 as the display does it, and an empty name does not count.
        game.Until("another island stands there", () => game.Sees("BtnBuilding") && game.TextOf("Top/Name").Length > 0
            && game.TextOf("Top/Name") == Utils.ShortenNick(worst, 8), seconds: 30);
        game.Seconds(4);
        game.SavePicture("attack-wanted");
        // The other island need not have a building that can be hit, so the first part on offer is
        // taken.
        var part = Enum.GetNames<IslandPartType>().First(name => game.Sees("Btn" + name));
        game.Tap("Btn" + part);
        game.Until("the bounty is paid", () => game.Sees("The bounty is yours"), seconds: 20);
        game.Seconds(1);
        game.SavePicture("attack-bounty");
        run.BackAtTheWheel();
        game.CheckLog();
    }

    [Fact]
    public void FriendsAreToldAboutAWarrant()
    {
        using var run = new BattleRun(WheelResultType.Money, equip: Harm);
        var game = run.Game;
        game.Until("the spin ends", static () => BattleRun.IsAtTheWheel, seconds: 30);
        var guy = new PlayerBaseData((int)Guys[0], "Tilda Puddle", "", SexClassify.Sex.female);
        var about = new Dictionary<string, object> { ["userData"] = guy, ["propsData"] = Global.UserData.WantedSmall };
        bool isUsed = false;
        // The warrant is used without the panel; the callback only sets a flag, which the loop
        // below waits for.
        CoroutineProxy.Start(BadGuysMgr.WarrantUse(guy.Uid, Protocol.PropertyNames.WantedSmall, done => isUsed = done));
        game.Until("the warrant is used", () => isUsed);
        UIManager.Open(WinID.WantedInviteFriendsDialog, about);
        game.Until("the question is there", () => game.Sees("WantedInviteFriendsDialog/Panel/Content/Confirm") && CanTap);
        game.Seconds(1);
        game.SavePicture("badguys-invite");
        game.Tap("WantedInviteFriendsDialog/Panel/Content/Confirm");
        // The bad guy himself can be one of the four.
        game.Until("friends are listed", () => game.Sees("2/CheckButton") && CanTap);
        game.Seconds(1);
        // Nobody is ticked yet, so this tap must not tell anyone.
        game.Tap("Send");
        Assert.Equal(0, run.OnServer(static player => Told(player)));
        game.Tap("0/CheckButton");
        game.Tap("2/CheckButton");
        game.Seconds(1);
        game.SavePicture("badguys-friends");
        game.Tap("Send");
        // Exactly the two that were ticked must have a warrant by now; a third would mean that the
        // first tap had counted after all.
        game.Until("two friends hunt along", () => run.OnServer(static player => Told(player)), 2);
        game.CheckLog();
    }

    /// <summary>
    /// Counts the player's friends who hold a warrant issued by the player, whoever it is aimed at.
    /// </summary>
    private static int Told(Player player) =>
        Friends.Of(player).Friends.Count(uid => player.World.Player(uid).Record<WarrantsRecord>().Warrants.Exists(warrant => warrant.By == player.Uid));

    /// <summary>
    /// Starts an attack with a warrant for Guys[1] and then points it at whomever the test names.
    /// That happens after the targets are shown, because only then can the AttackRecord tell whom
    /// the wheel has chosen.
    /// </summary>
    private static BattleRun AtAWantedTarget(Func<Player, long> whom)
    {
        var run = new BattleRun(WheelResultType.Fire, equip: static player =>
        {
            Harm(player);
            player.Record<WarrantsRecord>().Warrants.Add(new Warrant { Target = Guys[1], By = player.Uid, Kind = PropertyType.Wanted, Until = player.World.Now + 86400, AttacksLeft = 5 });
        });
        run.Game.Until("the targets are shown", () => run.Game.Sees("Top/Name") && Enum.GetNames<IslandPartType>().Any(part => run.Game.Sees("Btn" + part)), seconds: 40);
        run.OnServer(player => player.Record<WarrantsRecord>().Warrants[0].Target = whom(player));
        run.Game.Seconds(2);
        return run;
    }

    [Fact]
    public void AWarrantWhoseCheckWasLostIsNotCalledClosed()
    {
        using var run = AtAWantedTarget(static _ => Guys[1]);
        var game = run.Game;
        // Both tries go unanswered, after which the fault is used up and the next tap gets
        // through.
        game.Faults.Set("tongji/get", new Fault(FaultKind.Ignore), times: 2);
        game.Tap("REVENGE");
        game.Seconds(2);
        game.Tap("1/BtnWanted");
        // Waits for either message, so that the wrong one fails at the check below instead of
        // running out of time.
        game.Until("the player hears of it", () => game.Sees("TopTip") || game.Sees("Too late"), seconds: 40);
        game.Seconds(1);
        Assert.False(game.Sees("Too late"));
        game.Seconds(3);
        game.Tap("1/BtnWanted");
        string name = run.OnServer(static player => player.World.Player(Guys[1]).Record<AccountRecord>().Name);
        game.Until("the next tap leads there", () => game.TextOf("Top/Name"), Utils.ShortenNick(name, 8), seconds: 20);
    }

    [Fact]
    public void OfTwoTargetsTheOneThatWasTappedLastIsShown()
    {
        using var run = AtAWantedTarget(static _ => Guys[1]);
        var game = run.Game;
        game.Tap("REVENGE");
        game.Seconds(2);
        // Only the first tap's answer is held back. The second tap comes 4 seconds later, so the
        // older answer can arrive after the newer one.
        game.Faults.Set("userorbelle/get", new Fault(FaultKind.Late, 8), times: 1);
        game.Tap("2/BtnAttack");
        game.Seconds(4);
        game.Tap("1/BtnWanted");
        string name = Utils.ShortenNick(run.OnServer(static player => player.World.Player(Guys[1]).Record<AccountRecord>().Name), 8);
        game.Until("the second island comes", () => game.TextOf("Top/Name"), name, seconds: 20);
        // Leaves time for the late answer to come in; it must not replace the island that was
        // tapped last.
        game.Seconds(10);
        game.Check("and stays", () => game.TextOf("Top/Name"), name);
    }

    [Fact]
    public void AWantedPlayerWhomTheWheelHasChosenPaysTheBountyToo()
    {
        // The warrant is aimed at the wheel's own choice, so the bounty has to be paid without a
        // visit to the list of targets.
        using var run = AtAWantedTarget(static player => player.Record<AttackRecord>().Target);
        run.Game.Tap("Btn" + Enum.GetNames<IslandPartType>().First(name => run.Game.Sees("Btn" + name)));
        run.Game.Until("the bounty is paid", () => run.Game.Sees("The bounty is yours"), seconds: 20);
    }
}
