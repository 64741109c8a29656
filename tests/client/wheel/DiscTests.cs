/*
 * Spins a bare wheel, built by hand from the nodes the roll component works on, and checks where,
 * when and how it comes to rest. A spin is StartRotate, a wait that stands for the server, then
 * RotateResult with the slot and a callback for the end. Dice decides how a spin ends; a fixed
 * seed or a Loaded die makes each run repeatable.
 */
using Newtonsoft.Json.Linq;
using Snoutkin.Engine;

namespace Snoutkin.Client.Tests;

/// <summary>How the disc stops.</summary>
public sealed class DiscTests : ClientTest
{
    private readonly WheelRollAniamt _roll;
    private readonly Node _disc;

    public DiscTests()
    {
        var wheel = new Node("Wheel", Stage.Root);
        new Node("Blur", wheel).Add<Image>();
        _disc = new Node("DiscNode", wheel);
        _roll = wheel.Add<WheelRollAniamt>();
        _roll.InitView(wheel);
        // 36 degrees a slot make ten slots.
        _roll.SetDivAngle(36);
        _roll.Dice = new Random(3);
    }

    /// <param name="answer">Seconds until the server has answered.</param>
    [Theory]
    [InlineData(0, 1.4f, 5)]
    [InlineData(0.3f, 1.4f, 5)]
    [InlineData(0.6f, 1.7f, 5)]
    public void EveryStopIsOnItsSlotAndInGoodTime(float answer, float shortest, float longest)
    {
        var lengths = new List<double>();
        for (int i = 0; i < 60; i++)
        {
            string kind = i % 3 == 0 ? WheelEventType.Steal : WheelEventType.Money;
            // Every seventh spin gets no slot, and the others go through the indices 0 to 9.
            var slot = i % 7 == 6 ? null : new WheelItemData(new JObject { ["id"] = 1, ["type"] = kind }, i % 10);
            int ends = 0;
            double start = GameTime.Now;
            _roll.StartRotate();
            Seconds(answer);
            _roll.RotateResult(slot, () => ends++);
            Until("the disc stands still", () => ends > 0);
            lengths.Add(GameTime.Now - start);
            // The disc rests on the middle of a slot, turned backwards: slot 2 at -36 * 2.5 = -90
            // degrees. Without a slot it rests at 0.
            float rest = slot == null ? 0 : -36 * (slot.Index + 0.5f);
            Assert.Equal(0, Engine.Angles.Shortest(_disc.Rotation, rest), 0.01);
            // Time for a wrong second call of the callback to show itself.
            Seconds(0.3f);
            Assert.Equal(1, ends);
        }
        Assert.InRange(lengths.Min(), shortest, longest);
        Assert.InRange(lengths.Max(), shortest, longest);
        lengths.Sort();
        // The limits above hold for every spin, this one for the middle of the sorted lengths.
        Assert.InRange(lengths[lengths.Count / 2], 1.5, 3);
    }

    private sealed class Loaded(int always) : Random
    {
        /// <summary>
        /// Returns its number even where it is not below maxValue, so a test can force one way of
        /// stopping.
        /// </summary>
        public override int Next(int maxValue) => always;
    }

    [Theory]
    [InlineData("as usual", 99)]
    [InlineData("patiently", 2)]
    [InlineData("after one slot too many", 6)]
    public void ItIsHeardWhenTheDiscRests(string how, int dice)
    {
        var player = AudioPlayer.Instance;
        // Played once beforehand, so that loading does not count as lateness below.
        AudioPlayer.Play(AudioNames.WheelRest);
        Until("the sound is loaded", () => player.LastStart(AudioNames.WheelRest) > 0);
        _roll.Dice = new Loaded(dice);
        for (int slot = 0; slot < 10; slot += 3)
        {
            bool isOver = false;
            double moved = 0;
            float angle = 0;
            _roll.StartRotate();
            Seconds(0.3f);
            _roll.RotateResult(new WheelItemData(new JObject { ["type"] = WheelEventType.Money }, slot), () => isOver = true);
            Until("the disc stands still", () =>
            {
                // Turning by less than 0.15 degrees between two looks counts as rest, so moved is
                // the last time the disc was seen to turn.
                if (MathF.Abs(Engine.Angles.Shortest(angle, _disc.Rotation)) > 0.15f)
                    moved = GameTime.Now;
                angle = _disc.Rotation;
                return isOver;
            });
            Seconds(0.2f);
            // A sound left over from the spin before would give a negative number and fail.
            double late = player.LastStart(AudioNames.WheelRest) - moved;
            Assert.True(late is >= 0 and <= 0.05, $"{how}, slot {slot}: {late:0.000} s late");
        }
    }

    [Fact]
    public void AWheelThatIsHiddenWhileItRollsBackStillEndsItsSpin()
    {
        _roll.Dice = new Loaded(30);
        int ends = 0;
        _roll.StartRotate();
        Seconds(0.3f);
        _roll.RotateResult(new WheelItemData(new JObject { ["type"] = WheelEventType.Steal }, 4), () => ends++);
        // The target is slot 4, but this die lets the disc run on to slot 5, at -198 degrees,
        // before it rolls back to -162.
        Until("it has gone one slot too far", () => MathF.Abs(Engine.Angles.Shortest(_disc.Rotation, -36 * 5.5f)) < 0.01f);
        Seconds(0.5f);
        Assert.Equal(0, ends);
        // Hiding must finish the spin at once: one call, and the disc on its slot.
        _roll.Node.SetActive(false);
        Assert.Equal((1, 0), (ends, MathF.Round(Engine.Angles.Shortest(_disc.Rotation, -36 * 4.5f), 2)));
    }
}
