/*
 * Steps and ends the tweens in Running, the list that each tween joins in its constructor.
 * UpdateAll moves them by one frame and then drops the finished ones; parts are left to their
 * group.
 */
namespace Snoutkin.Engine;

// All tweens that play by themselves.
public abstract partial class Tween
{
    internal static void UpdateAll(float delta)
    {
        // Callbacks may make new tweens during the loop; the fixed count leaves those for the next
        // call.
        int count = Running.Count;
        for (int i = 0; i < count; i++)
        {
            var tween = Running[i];
            if (tween.IsPart || !tween.IsPlaying || tween._isPaused)
                continue;
            if (tween.IsTargetGone)
            {
                tween.Kill();
                continue;
            }
            try
            {
                // FrameSeconds ignores GameTime.Scale, so a real-time tween moves on even when
                // delta is 0.
                tween.Seek(tween._elapsed + (tween._isRealTime ? GameTime.FrameSeconds : delta));
            }
            catch (Exception e)
            {
                Log.Exception(e, "tween");
                tween.Kill();
            }
        }
        // Removal waits until here so that the indexes hold during the loop.
        Running.RemoveAll(static t => t.IsPart || !t.IsPlaying);
    }

    /// <summary>Whether something moves an object now.</summary>
    public static bool IsMoving(object target)
    {
        foreach (var tween in Running)
            if (ReferenceEquals(tween.Target, target) && tween is { IsPart: false, IsPlaying: true })
                return true;
        return false;
    }

    /// <summary>Ends all tweens of an object.</summary>
    public static void KillOf(object target, bool complete = false)
    {
        // Killing only marks a tween as ended and leaves it in the list, so no index shifts here.
        for (int i = 0; i < Running.Count; i++)
            if (ReferenceEquals(Running[i].Target, target) && !Running[i].IsPart)
                Running[i].Kill(complete);
    }

    public static void KillAll()
    {
        for (int i = 0; i < Running.Count; i++)
            if (!Running[i].IsPart)
                Running[i].Kill();
    }

    internal static void Reset()
    {
        KillAll();
        Running.Clear();
    }
}
