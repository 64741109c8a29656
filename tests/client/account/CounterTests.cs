/*
 * Runs the animated amount of the Counter template through time and checks its text, its scale and
 * its copy at chosen moments. The constructor sets new user data, shows the template and takes the
 * counter and both texts from it. xUnit builds a new instance for each test, so no count carries
 * over to the next one.
 */
using Snoutkin.Engine;

namespace Snoutkin.Client.Tests;

public sealed class CounterTests : PictureTest
{
    private readonly UserAssetNode _counter;
    private readonly Text _number, _copy;

    public CounterTests()
    {
        // Comes before the template, because the counter follows a property of the user data that
        // is global.
        Global.UserData = new UserData();
        var node = ShowTemplate("Counter");
        _counter = node.GetInChildren<UserAssetNode>()!;
        (_number, _copy) = (node.FindDeep("Display")!.Get<Text>()!, node.FindDeep("Animat")!.Get<Text>()!);
    }

    [Fact]
    public void CountsUpAndThrobs()
    {
        _counter.SetValue(1000);
        // Counting to the amount that is already there must neither change the text nor start the
        // throb.
        _counter.TweenTo(1000);
        Seconds(.1f);
        Assert.Equal(("1,000", 1), (_number.Content, _number.Node.Scale.X));

        _counter.TweenTo(5000);
        Seconds(.45f);
        // In the middle of the count the text is enlarged and the number lies between both ends.
        Assert.InRange(_number.Node.Scale.X, 1.25f, 1.4f);
        Assert.InRange(int.Parse(_number.Content, System.Globalization.NumberStyles.AllowThousands), 1500, 4500);

        // The next count begins at the amount that was reached last.
        _counter.TweenTo(9000);
        Seconds(.1f);
        // A jump to 5000, the target that was given up, would fall outside this range.
        Assert.InRange(int.Parse(_number.Content, System.Globalization.NumberStyles.AllowThousands), 1000, 4500);
        Seconds(.5f);
        Assert.Equal((true, _number.Content), (_copy.Node.ActiveSelf, _copy.Content));
        Seconds(1);
        Assert.Equal(("9,000", 1, false), (_number.Content, _number.Node.Scale.X, _copy.Node.ActiveSelf));
    }

    [Fact]
    public void ARefusedPriceComesBack()
    {
        _counter.SetValue(1000);
        _counter.TweenTo(500);
        Seconds(.3f);
        // The way down to 500 is given up for the old amount, and text and scale must still come
        // to rest.
        _counter.TweenTo(1000);
        Seconds(2);
        Assert.Equal(("1,000", 1), (_number.Content, _number.Node.Scale.X));
    }

    [Fact]
    public void FollowsItsPropertyWhileItIsSeen()
    {
        var node = _counter.Node.Parent!;
        Global.UserData.SnowBall.Value = 5;
        Seconds(2);
        Assert.Equal("5", _number.Content);
        node.SetActive(false);
        Global.UserData.SnowBall.Value = 8;
        node.SetActive(true);
        // No time passes after the node is shown again, so the counter must take the 8 at once
        // instead of counting up from 5.
        Assert.Equal("8", _number.Content);
    }

    [Fact]
    public void IsHitOnceForEveryIcon()
    {
        var hit = _counter.Node.Parent!.GetInChildren<PropertyFlyHitHandler>()!;
        int hits = 0;
        hit.Get<ClipPlayer>()!.OnComplete = _ => hits++;
        // This call names a foreign node and must add no hit; the next one names the handler's own
        // node and brings all three.
        EventCenter.Invoke(EventNames.PropertyFlyHitBegin, new PropertyFlyHitParam("money", NewNode(), 3));
        EventCenter.Invoke(EventNames.PropertyFlyHitBegin, new PropertyFlyHitParam("money", hit.Node, 3));
        Seconds(2);
        Assert.Equal(3, hits);
    }
}
