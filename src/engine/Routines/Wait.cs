namespace Snoutkin.Engine;

/// <summary>
/// What a routine can yield besides null (the next frame), another IEnumerator (runs as part of this routine)
/// a <see cref="Routine"/> or a <see cref="Tween"/> (waits until that one has ended). Values can be kept and used again.
/// </summary>
public abstract class Wait
{
    /// <summary>Goes on after all frame work of this frame, just before the picture is drawn.</summary>
    public static readonly Wait EndOfFrame = new FrameEnd();

    /// <summary>Seconds of game time.</summary>
    public static Wait Seconds(float seconds) => new ForTime(seconds, false);

    /// <summary>Seconds that also pass while the game's time stands still.</summary>
    public static Wait RealSeconds(float seconds) => new ForTime(seconds, true);

    /// <summary>Tests at once, then once a frame.</summary>
    public static Wait Until(Func<bool> condition) => new ForCondition(condition, true);
    public static Wait While(Func<bool> condition) => new ForCondition(condition, false);

    internal sealed class FrameEnd : Wait;

    internal sealed class ForTime(float seconds, bool real) : Wait
    {
        public double Start => real ? GameTime.UnscaledNow : GameTime.Now;
        public bool IsOver(double start) => Start - start >= seconds - 1e-6;
    }

    internal sealed class ForCondition(Func<bool> condition, bool goal) : Wait
    {
        public bool IsOver() => condition() == goal;
    }
}
