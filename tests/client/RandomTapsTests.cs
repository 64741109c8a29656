/*
 * Plays at random and checks after each step that the game still lets the player in and has logged
 * no failure. The test's loop sometimes logs out and in again, then lets Act choose one input and
 * lets a little game time pass. What was done goes into a trail, whose last eight entries are part
 * of a failure's message.
 */
using Snoutkin.Engine;
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>Somebody who taps whatever there is, faster than any window comes or goes. For a longer look raise the number of taps.</summary>
public sealed class RandomTapsTests
{
    private const int Taps = 400;

    /// <summary>Somebody has asked for a player who had left.</summary>
    private const string WithoutSession = "ErrorCode:50";

    /// <summary>No view of the game holds input off for so long.</summary>
    private const float LongestHold = 25;

    private static readonly Key[] Arrows = [Key.Left, Key.Right, Key.Up, Key.Down];

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void NothingFailsAndInputAlwaysComesBack(int seed)
    {
        // The seed fixes the sequence of random numbers; it also picks the island, 5, 10 or 15.
        var random = new Random(seed);
        // With events and guides, which come when they like.
        using var game = GameRun.LoggedIn(energy: 500, coins: 50_000_000, neighbours: true, equip: player => player.Record<IslandRecord>().Id = 5 * seed);
        var trail = new List<string>();
        // Game time at which input was last seen enabled, looked at once per step. Had it been
        // 100, the test would fail at the first step that finds input off at 125 or later.
        double lastFree = GameTime.Now;
        for (int i = 0; i < Taps; i++)
        {
            // One step in fifty, so about eight new logins in 400 steps.
            if (random.Next(50) == 0)
            {
                EventCenter.Invoke(EventNames.Logout);
                game.LogIn();
                trail.Add("new login");
            }
            trail.Add(Act(game, random));
            game.Seconds(random.Next(8) == 0 ? 2 : .3f);
            if (GameStateMgr.Instance.InputEnabled)
                lastFree = GameTime.Now;
            string last = string.Join(", ", trail.TakeLast(8));
            Assert.True(GameTime.Now - lastFree < LongestHold, $"input stays off, {GameStateMgr.Instance.InputEnabled.Describe()}, after {last}");
            // Find gives a default value when no line matches; the pattern on Text sorts that out.
            if (game.Lines.Find(static l => l.Level == LogLevel.Exception || l.Text.EndsWith(WithoutSession, StringComparison.Ordinal)) is { Text.Length: > 0 } failure)
                Assert.Fail($"{failure.Text}\nafter {last}");
        }
    }

    /// <returns>What was done.</returns>
    private static string Act(GameRun game, Random random)
    {
        // Of twelve equal chances, 0 is back, 1 and 2 are arrows, 3 to 5 spin, 6 is any place, and
        // 7 to 11 are a button.
        int choice = random.Next(12);
        if (choice == 0)
        {
            game.Key(Key.Escape);
            return "back";
        }
        if (choice < 3)
        {
            var arrow = Arrows[random.Next(Arrows.Length)];
            game.Key(arrow);
            return arrow.ToString();
        }
        // Without a wheel in sight a 4, for example, falls through to the tap at any place, as it
        // is below 7.
        if (choice < 6 && game.Find("PointerHandle") is { } spin)
        {
            game.Tap(EngineRun.PlaceOf(spin));
            return "spin";
        }
        var buttons = Stage.Root.GetAllInChildren<Button>().Where(static b => b.IsActiveAndEnabled && b.Interactable).ToArray();
        if (choice < 7 || buttons.Length == 0)
        {
            var place = new Vec2(random.Next(640), random.Next(1140));
            game.Tap(place);
            return place.ToString();
        }
        var node = buttons[random.Next(buttons.Length)].Node;
        // Read before the tap, which may take the node away.
        string name = node.ToString();
        game.Tap(EngineRun.PlaceOf(node));
        return name;
    }
}
