using System.Collections;

namespace Snoutkin.Engine;

/// <summary>Steps that go on over many frames. Holds the chain of enumerators that wait for one another.</summary>
public sealed class Routine
{
    private readonly Stack<IEnumerator> _steps = new();
    private readonly Component? _host;
    private readonly object? _mark = Mark;
    private object? _waitingFor;
    private double _waitStart;
    private int _frame;
    private bool _isInStep, _isStopAsked;
    private List<Routine>? _followers;

    internal Routine(Component? host, IEnumerator steps)
    {
        _host = host;
        _steps.Push(steps);
    }

    /// <summary>What lies on all that happens right now. A routine keeps the mark under which it was started, to its end, and so do those that it starts.</summary>
    public static object? Mark { get; set; }

    public bool IsDone { get; private set; }

    internal Component? Host => _host;

    /// <summary>
    /// Ends it here: what its steps have in finally runs, the innermost first. Called from inside its own step,
    /// that step still goes on to its next wait.
    /// </summary>
    public void Stop()
    {
        if (IsDone)
            return;
        if (_isInStep)
            _isStopAsked = true;
        else
            End();
    }

    internal void Resume(bool atFrameEnd)
    {
        if (IsDone || _isInStep || !IsReady(atFrameEnd))
            return;
        Run();
    }

    private bool IsReady(bool atFrameEnd) => _waitingFor switch
    {
        Wait.FrameEnd => atFrameEnd,
        _ when atFrameEnd || _frame == GameTime.Frame => false,
        null => true,
        Wait.ForTime time => time.IsOver(_waitStart),
        Wait.ForCondition condition => IsOver(condition),
        Routine other => other.IsDone,
        Tween tween => !tween.IsPlaying,
        _ => true,
    };

    private bool IsOver(Wait.ForCondition condition)
    {
        try
        {
            return condition.IsOver();
        }
        catch (Exception e)
        {
            Log.Exception(e, "routine condition");
            End();
            return false;
        }
    }

    internal void Run()
    {
        _isInStep = true;
        object? before = Mark;
        Mark = _mark;
        try
        {
            while (_steps.Count > 0)
            {
                var top = _steps.Peek();
                if (!top.MoveNext())
                {
                    (_steps.Pop() as IDisposable)?.Dispose();
                    continue;
                }
                if (_isStopAsked)
                    break;
                if (top.Current is IEnumerator inner)
                {
                    _steps.Push(inner);
                    continue;
                }
                if (MustWait(top.Current))
                    break;
            }
        }
        catch (Exception e)
        {
            Log.Exception(e, "routine");
            _isStopAsked = true;
        }
        finally
        {
            _isInStep = false;
            Mark = before;
        }
        if (_isStopAsked || _steps.Count == 0)
            End();
    }

    private bool MustWait(object? wait)
    {
        _waitingFor = wait;
        _frame = GameTime.Frame;
        switch (wait)
        {
            case Wait.ForTime time:
                _waitStart = time.Start;
                return true;
            case Wait.ForCondition condition:
                return !condition.IsOver();
            case Routine { IsDone: true } or Tween { IsPlaying: false }:
                return false;
            case Routine other:
                (other._followers ??= []).Add(this);
                return true;
            default:
                return true;
        }
    }

    private void End()
    {
        if (IsDone)
            return;
        IsDone = true;
        while (_steps.Count > 0)
        {
            var step = _steps.Pop();
            if (step is IDisposable disposable)
                Log.Guard(disposable.Dispose, "routine clean-up");
        }
        Routines.Forget(this);
        if (_followers == null)
            return;
        // Whoever waited goes on in this very frame.
        foreach (var follower in _followers)
            if (!follower.IsDone && !follower._isInStep && ReferenceEquals(follower._waitingFor, this))
                follower.Run();
    }
}
