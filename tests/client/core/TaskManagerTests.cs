/*
 * Checks when TaskManager starts game tasks: by priority group, one at a time in the group of
 * priority 0, and with failed or finished tasks out of the way. Tasks made by the helper write
 * their name into _ran when they start, and Ran returns that record and empties it, so each
 * assertion sees only what started since the last one. Invoke hands a task over, frames move the
 * queue on, and Complete ends a task.
 */
namespace Snoutkin.Client.Tests;

public sealed class TaskManagerTests : ClientTest
{
    private readonly List<string> _ran = [];
    private readonly TaskManager _tasks;

    public TaskManagerTests()
    {
        var session = NewNode("session");
        session.Add<GameStateMgr>();
        session.Add<UIManager>();
        session.Add<PopupMgr>();
        session.Add<RewardMgr>();
        _tasks = session.Add<TaskManager>();
    }

    private GameTask Task(string name, int priority, Func<bool>? predicate = null) => new(() => _ran.Add(name), priority, predicate, name);

    private string Ran()
    {
        string all = string.Join(" ", _ran);
        _ran.Clear();
        return all;
    }

    [Fact]
    public void LowerGroupsWaitForTheWholeHigherOne()
    {
        var (first, second, low) = (Task("first", 20), Task("second", 20), Task("low", 5));
        first.Invoke();
        second.Invoke();
        low.Invoke();
        Frames(3);
        // Both tasks of priority 20 start without waiting for each other, while the one of
        // priority 5 is held back.
        Assert.Equal("first second", Ran());
        // By now no group is current: the completion must find the task all the same.
        first.Complete();
        Frames(3);
        // One completion is not enough: "second" is still open and keeps "low" waiting.
        Assert.Equal("", Ran());
        second.Complete();
        Frames(1);
        Assert.Equal("low", Ran());
        // A new instance with the same name and priority is found, so the lookup does not go by
        // reference.
        Assert.True(_tasks.IsContainsTask(Task("low", 5)));
        low.Complete();
        Assert.False(_tasks.IsContainsTask(Task("low", 5)));
    }

    [Fact]
    public void TheDefaultGroupStartsOneAtATime()
    {
        foreach (string name in (string[])["a", "b", "c"])
            Task(name, 0).Invoke();
        // "a" starts within Invoke, before any frame. The others follow one per frame although
        // nothing was completed.
        Assert.Equal("a", Ran());
        Frames(1);
        Assert.Equal("b", Ran());
        Frames(1);
        Assert.Equal("c", Ran());
    }

    [Fact]
    public void NothingStartsWithoutInputExceptIntoAnIdleQueue()
    {
        GameStateMgr.Instance.InputEnabled.SetValue(false, GameStateChannel.Menu);
        bool isReady = false;
        Task("late", 5, () => isReady).Invoke();
        Task("now", 5).Invoke();
        isReady = true;
        Frames(3);
        // "now" starts although input is off, but "late", not ready when it was queued, must wait
        // for input even after its predicate turns true.
        Assert.Equal("now", Ran());
        GameStateMgr.Instance.InputEnabled.SetValue(true, GameStateChannel.Menu);
        Frames(1);
        Assert.Equal("late", Ran());
    }

    [Fact]
    public void FailuresAndFinishedTasksBlockNobody()
    {
        // The highest priority of this test, so if its exception left the group open, "done" and
        // "never" would be stuck behind it.
        new GameTask(() => throw new InvalidOperationException("on purpose"), 50).Invoke();
        Assert.Contains(Failures, e => e.Contains("GameTame Exception,task:") && e.Contains("priority:50"));
        var done = Task("done", 40);
        done.Invoke();
        done.Complete();
        // Invoking a completed task must not run its action again: the record below holds "done"
        // once.
        done.Invoke();
        Task("never", 30, () => throw new InvalidOperationException("test")).Invoke();
        Frames(3);
        Assert.Equal("done", Ran());
        // Three frames pass, yet the throwing predicate is reported a single time.
        Assert.Single(Failures, e => e.Contains("predicate of task"));
        // A task that is never ready does hold back lower ones: that is what its priority says.
        Assert.True(_tasks.IsContainsTask(Task("never", 30)));
    }
}
