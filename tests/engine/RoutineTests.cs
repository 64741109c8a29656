/*
 * Checks when the steps of a routine run, by having them write notes and comparing these after a
 * counted number of frames. Steps writes its name with 1 before its wait, with 2 after it and with
 * a dot when it is cleaned up, so one string shows order, timing and clean-up together.
 * RoutineHost starts the routines and Frames moves the game on.
 */
using System.Collections;

namespace Snoutkin.Engine.Tests;

public sealed class RoutineTests : SceneTest
{
    private readonly List<string> _notes = [];
    private string Notes => string.Join(" ", _notes);

    /// <summary>
    /// A dot without a 2 before it means that the routine was stopped while it waited.
    /// </summary>
    private IEnumerator Steps(string name, object? wait, Action? inside = null)
    {
        try
        {
            _notes.Add(name + "1");
            inside?.Invoke();
            yield return wait;
            _notes.Add(name + "2");
        }
        finally
        {
            _notes.Add(name + ".");
        }
    }

    [Fact]
    public void RunsAtOnceUpToItsFirstWaitAndNestedStepsReturnInTheSameFrame()
    {
        var host = NewNode().Add<RoutineHost>();
        host.Begin(Steps("a", Steps("b", null)));
        Assert.Equal("a1 b1", Notes);
        Frames(1);
        Assert.Equal("a1 b1 b2 b. a2 a.", Notes);
        Assert.Equal(0, Routines.Count);
    }

    [Fact]
    public void AMarkLiesOnAllThatWasStartedUnderIt()
    {
        var host = NewNode().Add<RoutineHost>();
        var seen = new List<object?>();
        Routine.Mark = "a";
        host.Begin(Outer());
        Routine.Mark = null;
        host.Begin(Look());
        Frames(5);
        // First comes the Look nested in Outer, then the one begun without a mark, and last the
        // one that Outer began on resuming, when the mark was "a" again for its turn.
        Assert.Equal(["a", null, "a"], seen);
        Assert.Null(Routine.Mark);

        IEnumerator Outer()
        {
            yield return Look();
            host.Begin(Look());
        }

        IEnumerator Look()
        {
            yield return null;
            seen.Add(Routine.Mark);
        }
    }

    [Fact]
    public void StoppingCleansUpTheInnermostFirst()
    {
        var host = NewNode().Add<RoutineHost>();
        host.Begin(Steps("a", Steps("b", Wait.Seconds(9))));
        _notes.Clear();
        host.Node.SetActive(false);
        Assert.Equal("b. a.", Notes);
    }

    [Fact]
    public void StoppingFromInsideLetsTheStepReachItsNextWait()
    {
        var host = NewNode().Add<RoutineHost>();
        Routine? own = null;
        own = host.Begin(Later());
        Frames(3);
        Assert.Equal("asked still here gone", Notes);
        Assert.True(own.IsDone);

        IEnumerator Later()
        {
            try
            {
                // Begin runs the steps up to this wait before it returns, so own is still null
                // until here and set when they go on.
                yield return null;
                own!.Stop();
                _notes.Add("asked");
                _notes.Add("still here");
                yield return null;
                _notes.Add("never");
            }
            finally
            {
                _notes.Add("gone");
            }
        }
    }

    [Fact]
    public void AFailureEndsOnlyItsOwnRoutineAndWhoeverWaitsGoesOn()
    {
        var host = NewNode().Add<RoutineHost>();
        var broken = host.Begin(Broken());
        host.Begin(Steps("a", broken));
        Frames(2);
        // The steps of a wait on the broken routine and must go on although it ended with an
        // exception.
        Assert.Equal("a1 a2 a.", Notes);
        Assert.Single(Failures);

        static IEnumerator Broken()
        {
            yield return null;
            throw new InvalidOperationException("on purpose");
        }
    }

    [Fact]
    public void TimeWaitsFollowTheGamesTime()
    {
        var host = NewNode().Add<RoutineHost>();
        host.Begin(Steps("a", Wait.Seconds(1)));
        GameTime.Scale = 0;
        Frames(100);
        Assert.Equal("a1", Notes);
        GameTime.Scale = 1;
        // One second takes 45 frames here, and the 100 frames at scale 0 have counted for nothing.
        Frames(44);
        Assert.Equal("a1", Notes);
        Frames(1);
        Assert.Equal("a1 a2 a.", Notes);
    }
}
