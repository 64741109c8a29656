using System.Runtime.CompilerServices;
using System.Runtime.ExceptionServices;

namespace Snoutkin.Client;

/// <summary>Tells code that awaits a routine of its end, always on the main thread.</summary>
public class SimpleRoutineAwaiter : INotifyCompletion
{
    private readonly Lock _gate = new();
    private Action? _continuation;
    private Exception? _exception;
    private volatile bool _isDone;

    /// <summary>Elsewhere than on the main thread nobody simply goes on, however quick the routine was.</summary>
    public bool IsCompleted => _isDone && AsyncUtils.IsInMainThread;

    public void OnCompleted(Action continuation)
    {
        lock (_gate)
        {
            if (!_isDone)
            {
                _continuation = continuation;
                return;
            }
        }
        AsyncUtils.RunOnMainThread(continuation);
    }

    public void Complete(Exception? error)
    {
        lock (_gate)
            (_exception, _isDone) = (error, true);
        if (_continuation != null)
            AsyncUtils.RunOnMainThread(_continuation);
    }

    public void GetResult()
    {
        if (_exception != null)
            ExceptionDispatchInfo.Throw(_exception);
    }
}

public sealed class SimpleRoutineAwaiter<T> : SimpleRoutineAwaiter
{
    private T _result = default!;

    public void Complete(T result, Exception? error)
    {
        _result = result;
        Complete(error);
    }

    public new T GetResult()
    {
        base.GetResult();
        return _result;
    }
}
