namespace Snoutkin.Engine;

/// <summary>Work on another thread whose end a routine waits for: <c>yield return work.Done</c>.</summary>
public sealed class Background<T>
{
    private volatile bool _isDone;

    public Background(Func<T> work)
    {
        Done = Wait.Until(() => _isDone);
        ThreadPool.QueueUserWorkItem(_ =>
        {
            try
            {
                Result = work();
            }
            catch (Exception e)
            {
                Error = e;
            }
            _isDone = true;
        });
    }

    public bool IsDone => _isDone;
    public Wait Done { get; }

    /// <summary>None until it is done, and after a failure.</summary>
    public T? Result { get; private set; }
    public Exception? Error { get; private set; }
}
