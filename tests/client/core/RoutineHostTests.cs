/*
 * Checks the helpers that run work over several frames: the two hosts of CoroutineProxy, the
 * combined waits of Yielders, the Loom queue for other threads and the Delay component. Lasts
 * counts its normal end in _ended, and Fails throws one step after its start, so a failure occurs
 * while others are waiting.
 */
using System.Collections;

namespace Snoutkin.Client.Tests;

public sealed class RoutineHostTests : ClientTest
{
    private int _ended;

    private IEnumerator Lasts(float seconds)
    {
        yield return Yielders.GetWaitForSeconds(seconds);
        _ended++;
    }

    private static IEnumerator Fails()
    {
        yield return null;
        throw new InvalidOperationException("on purpose");
    }

    [Fact]
    public void ALogoutStopsOnlyTheFirstHost()
    {
        CoroutineProxy.Start(Lasts(0.1f));
        CoroutineProxy.StartWithoutStop(Lasts(0.1f));
        CoroutineProxy.StopAll();
        Seconds(0.2f);
        // The one that ended is the routine from StartWithoutStop; StopAll ended the other before
        // its time.
        Assert.Equal(1, _ended);
    }

    [Fact]
    public void WaitsForAllOrForOneAlsoWhenOneFails()
    {
        bool all = false;
        Yielders.WaitAllFinish([Lasts(0.1f), Fails(), Lasts(0.5f)], () => all = true);
        var any = CoroutineProxy.Start(Yielders.WaitAnyFinish([Lasts(0.1f), Lasts(5)]));
        Seconds(0.3f);
        // After 0.3 seconds the shortest routine has ended, which satisfies the wait for any, but
        // the one of 0.5 seconds still holds up the wait for all. The failed routine counts as
        // finished.
        Assert.Equal((false, true), (all, any.IsDone));
        Seconds(0.3f);
        Assert.True(all);
        // An empty list is done within Start, without a frame passing.
        Assert.True(CoroutineProxy.Start(Yielders.WaitAllFinish([])).IsDone);
    }

    [Fact]
    public void WorkOfOtherThreadsRunsInOrderAndOutlivesTheRebuild()
    {
        var done = new List<object?>();
        var session = NewNode();
        session.Add<Loom>();
        Loom.QueueOnMainThread(done.Add, "late", 0.5f);
        Loom.QueueOnMainThread(_ => throw new InvalidOperationException("on purpose"));
        Loom.QueueOnMainThread(_ => Loom.QueueOnMainThread(done.Add, "nested"));
        Loom.QueueOnMainThread(done.Add, 1);
        Frames(1);
        // "late" still has its delay to wait out and the throwing action does not stop the queue.
        // "nested" was queued while the queue was being worked off, so its turn comes a frame
        // later.
        Assert.Equal([1], done);
        Frames(1);
        Assert.Equal([1, "nested"], done);
        Seconds(0.5f);
        Assert.Equal([1, "nested", "late"], done);

        session.DestroyNow();
        // No Loom exists at this moment. The entry has to wait in the queue until the next Loom
        // picks it up.
        Loom.QueueOnMainThread(done.Add, "between");
        NewNode().Add<Loom>();
        Frames(1);
        Assert.Equal("between", done[^1]);
    }

    [Fact]
    public void ADelayedChildAppearsLater()
    {
        var node = NewNode();
        var child = new Engine.Node("child", node);
        node.SetActive(false);
        node.Add(new Delay { child = child, delayTime = 0.5f });
        node.SetActive(true);
        // The checks at 0.4 and 0.6 seconds lie on either side of the delay of 0.5, counted from
        // the activation of the node.
        Seconds(0.4f);
        Assert.False(child.ActiveSelf);
        Seconds(0.2f);
        Assert.True(child.ActiveSelf);
    }
}
