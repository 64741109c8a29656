using System.Collections;

namespace Snoutkin.Client;

// Things that happen later or bit by bit.
public static partial class Utils
{
    private const float AtOnce = 0.0001f;

    /// <summary>Seconds of game time. A logout drops the call.</summary>
    public static Routine? DelayCall(Action? action, float delay)
    {
        if (delay >= AtOnce)
            return CoroutineProxy.Start(CallAfter(action, delay));
        action?.Invoke();
        return null;
    }

    private static IEnumerator CallAfter(Action? action, float delay)
    {
        yield return Wait.Seconds(delay);
        action?.Invoke();
    }

    public static void StopDelayCall(Routine? handle) => CoroutineProxy.Stop(handle);

    /// <summary>Reports the way from one amount to another, every third frame. The caller sets the last value.</summary>
    public static IEnumerator LerpLong(long start, long target, Action<long> onUpdate, float duration)
    {
        for (float t = 0; t < duration; t += GameTime.Delta)
        {
            if (GameTime.Frame % 3 == 0)
                onUpdate(start + (long)((target - start) * (double)Math.Clamp(t / duration, 0, 1)));
            yield return null;
        }
    }
}
