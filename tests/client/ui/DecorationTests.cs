/*
 * Checks the helpers that hide, remove or move ornaments as time goes by. The tests let a set time
 * pass with Seconds and look shortly before and shortly after something is due, so their numbers
 * depend on the delays set in them.
 */
using Snoutkin.Engine;

namespace Snoutkin.Client.Tests;

public sealed class DecorationTests : ClientTest
{
    /// <summary>
    /// The particles sit in a child, so the helper on the returned node must look below itself.
    /// Half a second of emitting and half a second of life make about one second until the last is
    /// gone.
    /// </summary>
    private static (Node Node, Particles Effect) NewEffect(bool loops)
    {
        var node = new Node("Effect", Stage.Root);
        var effect = new Node("Dust", node).Add<Particles>();
        (effect.Loops, effect.Duration, effect.Life) = (loops, .5f, .5f);
        return (node, effect);
    }

    [Fact]
    public void EffectsGoWhenTheirLastParticleIsGone()
    {
        var (hidden, _) = NewEffect(false);
        hidden.Add<AutoDeactiveParticle>();
        var (removed, _) = NewEffect(false);
        removed.Add<AutoDestoryParticle>();
        Seconds(.4f);
        Assert.True(hidden.IsActive && removed.IsAlive());
        Seconds(1.5f);
        Assert.Equal((false, false), (hidden.IsActive, removed.IsAlive()));
    }

    [Fact]
    public void EndlessEffectsAreAMistakeButEndAtLast()
    {
        var (hidden, _) = NewEffect(true);
        hidden.Add<AutoDeactiveParticle>();
        var (removed, _) = NewEffect(true);
        removed.Add<AutoDestoryParticle>().maxLifetime = 3;
        Seconds(2);
        Assert.True(hidden.IsActive && removed.IsAlive());
        Assert.Equal(2, Failures.Count(f => f.Contains("Loop particle can't be auto")));
        Seconds(1.2f);
        // After 3.2 seconds the limit of 3 has removed the one. The other has no such limit set
        // and stays visible, though both were reported.
        Assert.Equal((true, false), (hidden.IsActive, removed.IsAlive()));
    }

    [Fact]
    public void AnObjectThatComesBackHasItsWholeTimeAgain()
    {
        var node = NewNode();
        node.Add<AutoDeactive>().deactiveDelay = 1;
        Seconds(.8f);
        node.SetActive(false);
        node.SetActive(true);
        Seconds(.8f);
        // 1.6 seconds have passed in all, but just .8 since it came back, which is below the delay
        // of 1. With .4 more it is 1.2, and it goes.
        Assert.True(node.IsActive);
        Seconds(.4f);
        Assert.False(node.IsActive);
    }

    [Fact]
    public void OrnamentsMove()
    {
        var (turning, floating, spinning) = (NewNode(), NewNode(), NewNode());
        turning.Add<ItemRotate>();
        // Starts away from zero to show that floating begins where the object stands: X stays 5,
        // and Y rises from 7 to about 15.
        floating.AnchoredPosition = (5, 7);
        floating.Add<ItemFloat>();
        spinning.Add<AutoRotation>().eulerAnglesVelocity = Angles.Parse("0 0 -2");
        Seconds(2);
        Assert.Equal((240f, -180f), (MathF.Round(turning.Rotation), spinning.Rotation));
        Assert.Equal(5, floating.AnchoredPosition.X);
        Assert.InRange(floating.AnchoredPosition.Y, 14, 15.1f);         // eight units up after two seconds
    }
}
