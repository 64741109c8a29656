using System.Collections;

namespace Snoutkin.Client;

/// <summary>Waits that are made once and shared, and routines that wait for several others.</summary>
public static class Yielders
{
    private static readonly Wait _fixedUpdate = Wait.Seconds(0);
    private static readonly Dictionary<float, Wait> _waitForSecondsYielders = new(100);

    public static bool Enabled { get; set; } = true;

    public static Wait EndOfFrame => Wait.EndOfFrame;

    /// <summary>The next frame: all steps of the game's time are frames.</summary>
    public static Wait FixedUpdate => Enabled ? _fixedUpdate : Wait.Seconds(0);

    public static Wait GetWaitForSeconds(float seconds)
    {
        if (!Enabled)
            return Wait.Seconds(seconds);
        if (!_waitForSecondsYielders.TryGetValue(seconds, out var wait))
            _waitForSecondsYielders[seconds] = wait = Wait.Seconds(seconds);
        return wait;
    }

    public static void ClearWaitForSeconds() => _waitForSecondsYielders.Clear();

    public static IEnumerator WaitCoroutineFinish(IEnumerator routine, Action? callback)
    {
        yield return routine;
        callback?.Invoke();
    }

    /// <summary>Runs them side by side. One that fails counts as finished, so that nobody waits for ever.</summary>
    public static IEnumerator WaitAllFinish(List<IEnumerator> routines)
    {
        var running = routines.ConvertAll(CoroutineProxy.Start);
        yield return Wait.Until(() => running.TrueForAll(static r => r.IsDone));
    }

    public static void WaitAllFinish(List<IEnumerator> routines, Action? callback) =>
        CoroutineProxy.Start(WaitCoroutineFinish(WaitAllFinish(routines), callback));

    public static IEnumerator WaitAnyFinish(List<IEnumerator> routines)
    {
        var running = routines.ConvertAll(CoroutineProxy.Start);
        yield return Wait.Until(() => running.Count == 0 || running.Exists(static r => r.IsDone));
    }
}
