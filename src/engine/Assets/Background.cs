namespace Snoutkin.Engine;

/// <summary>How work beside the main thread is done.</summary>
public static class BackgroundWork
{
    /// <summary>For runs with a turned clock: the work is done inside the call, so that no frame passes without it.</summary>
    public static bool RunsAtOnce { get; set; }

    internal static void Start(Action work)
    {
        if (RunsAtOnce)
            work();
        else
            ThreadPool.QueueUserWorkItem(static w => ((Action)w!)(), work);
    }
}

/// <summary>Work on another thread whose end a routine waits for: <c>yield return work.Done</c>.</summary>
public sealed class Background<T>
{
    private volatile bool _isDone;

    public Background(Func<T> work)
    {
        Done = Wait.Until(() => _isDone);
        BackgroundWork.Start(() =>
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
