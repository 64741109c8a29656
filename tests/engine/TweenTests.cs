/*
 * Runs tweens frame by frame and checks the values, the callbacks and the number of tweens still
 * alive. The frame counts assume 45 frames a second, so 9 frames are .2 seconds.
 */
namespace Snoutkin.Engine.Tests;

public sealed class TweenTests : SceneTest
{
    [Fact]
    public void ASequencePlaysItsPartsInTurnAndEndsExactlyOnTheGoal()
    {
        var node = NewNode();
        string notes = "";
        // The move ends at .2, the wait at .4, the second move at .6 and the delayed scaling at
        // 1.0 seconds. The checks fall on frames 9, 27 and 47.
        Tween.Sequence(
            node.MoveTo((100, 0), .2f, Ease.Linear).OnEnd(() => notes += "there "),
            Tween.Wait(.2f),
            Tween.Call(() => notes += "call "),
            Tween.Together(node.MoveTo((0, 50), .2f), node.ScaleTo(2, .4f).After(.2f)))
            .OnEnd(() => notes += "end").OnGone(() => notes += "!");
        Frames(9);
        Assert.Equal(100, node.AnchoredPosition.X, 3);
        Frames(18);
        Assert.Equal(new Vec2(0, 50), node.AnchoredPosition);
        Frames(20);
        Assert.Equal(new Vec2(2, 2), node.Scale);
        Assert.Equal("there call end!", notes);
        Assert.Equal(0, Tween.Count);
    }

    [Fact]
    public void KillingRunsNoEndButAlwaysSaysGone()
    {
        var node = NewNode();
        int ended = 0, gone = 0;
        node.MoveTo(9, 1).OnEnd(() => ended++).OnGone(() => gone++).Kill();
        node.MoveTo(9, 1).OnEnd(() => ended++).OnGone(() => gone++);
        Frames(2);
        // The first tween was killed by hand; the second must go because its node does.
        node.DestroyNow();
        Frames(1);
        Assert.Equal((0, 2, 0), (ended, gone, Tween.Count));

        var other = NewNode();
        // Completing puts the node on the goal and runs the end, unlike a plain kill.
        other.MoveTo(9, 1).OnEnd(() => ended++).Kill(complete: true);
        Assert.Equal((1, new Vec2(9, 9)), (ended, other.AnchoredPosition));
    }

    [Fact]
    public void EndlessLoopsStartAgainFromTheFirstValues()
    {
        var node = NewNode();
        var loop = Tween.Sequence(node.MoveXTo(90, 1, Ease.Linear), node.MoveYTo(90, 1, Ease.Linear)).Loop();
        // 135 frames are 3 seconds, one round of 2 and half of the next. Y is 0 again because the
        // second round starts from the first values.
        Frames(45 + 90);
        Assert.Equal(90, node.AnchoredPosition.X, 2);
        Assert.Equal(0, node.AnchoredPosition.Y, 2);
        loop.Kill();

        var back = NewNode();
        back.MoveXTo(90, 1, Ease.Linear).Loop(-1, backAndForth: true);
        // After 1.33 seconds it is a third of the way back: 90 - 30 = 60.
        Frames(45 + 15);
        Assert.Equal(60, back.AnchoredPosition.X, 2);
    }

    [Fact]
    public void ThingsThatFollowACurvePassAllOfIt()
    {
        var node = NewNode();
        // The three points form a quadratic curve. At t = 1/3, X is 90/9 = 10 and Y is 2 · 1/3 ·
        // 2/3 · 100 = 44.44.
        node.Follow([(0, 0), (0, 100), (90, 0)], 1, Ease.Linear);
        Frames(15);
        Assert.Equal(10, node.LocalPosition.X, 2);
        Assert.Equal(44.44f, node.LocalPosition.Y, 2);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(-1)]
    public void WithoutLengthItJumpsToItsEnd(float seconds)
    {
        var node = NewNode();
        int updates = 0, ends = 0;
        node.MoveTo(5, seconds).OnUpdate(() => updates++).OnEnd(() => ends++);
        Frames(1);
        Assert.Equal((new Vec2(5, 5), 1, 1), (node.AnchoredPosition, updates, ends));
    }
}
