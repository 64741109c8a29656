/*
 * Plays whole spins in a logged-in GameRun by pressing the real button, and compares what the
 * client shows with what the server holds. Press starts a spin, CanPress and Results are the
 * conditions to wait for, and CheckBalances waits for the end and compares both sides. EventCenter
 * raises the count of results, and SpinTimes measures each turn of the disc in the same run.
 * Faults are set before the request they are meant for, so their order relative to Press is part
 * of each test.
 */
using System.Globalization;
using Snoutkin.Engine;
using Snoutkin.Protocol;
using Snoutkin.Server;
using Xunit.Abstractions;

namespace Snoutkin.Client.Tests;

/// <summary>Spins by press and by themselves, with the whole game around them.</summary>
public sealed class SpinTests : IDisposable
{
    private readonly GameRun _game = GameRun.LoggedIn(energy: 40);
    private readonly SpinTimes _times = new();
    private readonly ITestOutputHelper _output;
    private int _results;

    public SpinTests(ITestOutputHelper output)
    {
        _output = output;
        EventCenter.AddListener(EventNames.OnWheelRotateFinish, _ => _results++);
    }

    public void Dispose()
    {
        // SpinTimes lets go of Stage.BeforeDrawing first, so nothing drawn while the game closes
        // reaches it.
        _times.Dispose();
        _game.Dispose();
    }

    private static UserData Player => Global.UserData;
    private static Vec2 PlayButton => EngineRun.PlaceOf(Stage.Root.FindDeep("PointerHandle")!);

    /// <summary>
    /// Each check also calls BattleRun.PlayAlong, so waiting for this condition acts on the game
    /// and does not only look at it.
    /// </summary>
    private bool CanPress()
    {
        BattleRun.PlayAlong(_game);
        return GameRun.CanTap && GameStateMgr.Instance.WheelButonEnabled;
    }

    private bool Results(int count)
    {
        BattleRun.PlayAlong(_game);
        return _results >= count;
    }

    /// <summary>How many spins a run takes; thousands when it is started by hand with SPINS=3000.</summary>
    private static int Count(int usual) =>
        int.TryParse(Environment.GetEnvironmentVariable("SPINS"), NumberStyles.None, CultureInfo.InvariantCulture, out int count) ? count : usual;

    private long OnServer(PropertyType type) => _game.Server.Change(Player.Uid, player => player.Amount(type));

    /// <summary>
    /// Writes the amount on both sides, so that they start equal and CheckBalances sees only what
    /// the spins did.
    /// </summary>
    private void SetEnergy(long amount)
    {
        _game.Server.Change(Player.Uid, player => player.SetAmount(PropertyType.Energy, amount));
        Player.Energy.Value = amount;
    }

    /// <summary>
    /// The length of the press chooses the mode: .1 seconds gives a single spin, one second turns
    /// on the automatic mode. The last check catches a press that started nothing.
    /// </summary>
    private void Press(float seconds)
    {
        _game.Until("the button can be pressed", CanPress, seconds: 60);
        // Nobody is quicker: a spin given back has the amounts counted anew, and their answer comes before the next one's.
        _game.Seconds(.1f);
        _game.Press(PlayButton);
        _game.Seconds(seconds);
        _game.Release(PlayButton);
        Assert.True(WheelMgr.Instance.IsInSpin);
    }

    /// <summary>
    /// Compares the amounts on show, which may lag behind the values, hence the five extra seconds.
    /// As tuples, a failure prints all four amounts of both sides at once.
    /// </summary>
    private void CheckBalances()
    {
        _game.Until("the last spin ends", CanPress, seconds: 60);
        _game.Seconds(5);
        Assert.Equal(
            (OnServer(PropertyType.Energy), OnServer(PropertyType.Money), OnServer(PropertyType.Shield), OnServer(PropertyType.Star)),
            (Player.Energy.ValueOnShow, Player.Money.ValueOnShow, Player.Shield.ValueOnShow, Player.Star.ValueOnShow));
    }

    /// <summary>What a long run could leave behind. Pools keep as much as the greatest win needed.</summary>
    private static (int Routines, int Tweens, int Nodes) Alive => (Routines.Count, Tween.Count, CountNodes(Stage.Root));

    /// <summary>
    /// A pool counts as 0 with everything below it. A node with two plain children and a pool of
    /// fifty gives 3.
    /// </summary>
    private static int CountNodes(Node node) => node.Name == "UndestoryObjectPool" ? 0 : 1 + node.Children.Sum(CountNodes);

    [Fact]
    public void HoldingTheButtonSpinsOnAndOnUntilATap()
    {
        int count = Count(25);
        SetEnergy(count * 2);
        Press(seconds: 0.1f);
        CheckBalances();
        // Taken after one complete spin, so that what the first spin creates once and keeps is not
        // mistaken for something left behind.
        var before = Alive;
        Press(seconds: 1);
        Assert.True(WheelMgr.Instance.IsWheelModeAuto());
        // Allows 20 seconds for each spin, 500 for the usual 25.
        _game.Until("the spins", () => Results(count), seconds: count * 20);
        _game.Tap(new Vec2(320, 600));
        Assert.False(WheelMgr.Instance.IsWheelModeAuto());
        CheckBalances();
        // Four more seconds must bring no further result, which shows that the tap ended the
        // automatic mode for good.
        int results = _results;
        _game.Seconds(4);
        Assert.Equal((results, false), (_results, WheelMgr.Instance.IsInSpin));
        var after = Alive;
        _output.WriteLine($"{results} spins; routines, tweens, nodes before {before}, after {after}; {_times}");
        // Only growth is limited; fewer than before is fine.
        Assert.InRange(after.Routines, 0, before.Routines + 2);
        Assert.InRange(after.Tweens, 0, before.Tweens + 4);
        Assert.InRange(after.Nodes, 0, before.Nodes + 10);
        Assert.InRange(_times.Shortest, 1, 5.8);
        Assert.InRange(_times.Longest, 1, 5.8);
        Assert.InRange(_times.Usual, 1, 2.6);
        // A disc that rolls back seems to stand before it does.
        Assert.InRange(_times.LatestThump, 0, 0.18);
    }

    [Fact]
    public void AfterLostAndRefusedSpinsBothSidesAgreeAgain()
    {
        // The fixed seed gives the same delays in every run.
        var dice = new Random(5);
        FaultKind[] kinds = [FaultKind.Refuse, FaultKind.Ignore, FaultKind.LoseAnswer, FaultKind.Late];
        // Up to 20 spins each get a fault; in longer runs only every twentieth does, so that
        // undisturbed spins lie between them.
        int count = Count(8), often = count > 20 ? 20 : 1;
        SetEnergy(count * 2 + 100);
        for (int i = 0; i < count; i++)
        {
            // The kinds take turns: i / often counts the faults so far. With 8 spins, i = 5 gives
            // kinds[1], Ignore; with a fault every 20 spins, i = 60 gives kinds[3], Late. The
            // second number is 4 to 11, since the upper bound of Next is excluded.
            if (i % often == 0)
                _game.Faults.Set((int)CMD.GameSpinWheelReq, new Fault(kinds[i / often % kinds.Length], dice.Next(4, 12)), times: 1);
            Press(seconds: 0.1f);
            _game.Until("the button comes back", CanPress, seconds: 60);
        }
        // Takes away any fault that was not used up, so the last spin runs undisturbed before the
        // two sides are compared.
        _game.Faults.Clear();
        Press(seconds: 0.1f);
        CheckBalances();
        _output.WriteLine($"{count} spins, each {often}. with a fault; energy {Player.Energy.Value}, coins {Player.Money.Value}; {_times}");
    }

    [Fact]
    public void AnOldTotalThatComesLateDoesNotUndoASpin()
    {
        SetEnergy(50);
        // The fault must stand before Recount asks, and Recount must ask before the press. Only
        // then can the answer with the old total arrive after the spin has begun.
        _game.Faults.Set("props/getAll", new Fault(FaultKind.Late, 1.5), times: 1);
        Recount.Amounts();
        Press(seconds: 0.1f);
        CheckBalances();
    }

    /// <summary>The servers are silent about it.</summary>
    [Fact]
    public void NoSpinWaitsForThePictureOfAShield()
    {
        // The next spin is fixed on the shield, and the shields start at 0, so exactly 1 must be
        // on show at the end.
        _game.Server.Change(Player.Uid, static player =>
        {
            player.Record<NextSpinRecord>().Slot = Wheel.SlotOf(player, WheelResultType.Shield);
            player.SetAmount(PropertyType.Shield, 0);
        });
        // With the stored files deleted and the requests for new ones ignored, the picture cannot
        // come. The spin must still end within its 12 seconds.
        foreach (string file in Directory.GetFiles(Path.Combine(Utils.GetPersistentDataURL(), AssetBundleConst.AssetBundleFolder), "remote_shieldskin*"))
            File.Delete(file);
        _game.Faults.Sometimes(1, static what => what.Contains("shieldskin"), new Fault(FaultKind.Ignore));
        Press(seconds: .1f);
        _game.Until("the spin ends", static () => !WheelMgr.Instance.IsInSpin, seconds: 12);
        Assert.Equal(1, Player.Shield.ValueOnShow);
    }

    /// <summary>The table's minimum decides what is offered, not what may be played on.</summary>
    [Fact]
    public void AChosenBetStaysGoodWhileItCanBePaid()
    {
        using var game = GameRun.LoggedIn(energy: 41, bet: 2);
        for (int spins = 1; spins <= 3; spins++)
        {
            // Set anew before each spin. A win of money leaves the energy alone, so each spin
            // takes exactly 2 from it: 39, 37, 35.
            game.Server.Change(Global.UserData.Uid, static player => player.Record<NextSpinRecord>().Slot = Wheel.SlotOf(player, WheelResultType.Money));
            game.Until("the next spin can begin", static () => GameRun.CanTap && GameStateMgr.Instance.WheelButonEnabled && !WheelMgr.Instance.IsInSpin, seconds: 30);
            WheelMgr.Instance.OnPlayButtonClick();
            game.Until("the spin ends", static () => !WheelMgr.Instance.IsInSpin, seconds: 30);
            game.Check("energy after spin " + spins, static () => Global.UserData.Energy.Value, 41L - 2 * spins);
        }
    }
}
