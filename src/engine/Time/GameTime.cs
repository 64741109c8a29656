namespace Snoutkin.Engine;

/// <summary>The game's own time: it moves by one frame at a time and can be slowed or stopped.</summary>
public static class GameTime
{
    public const int FramesPerSecond = 45;
    public const float FrameSeconds = 1f / FramesPerSecond;

    /// <summary>Speed of the game's time; 0 stops waits, tweens and clips but not the frames.</summary>
    public static float Scale { get; set; } = 1;

    public static int Frame { get; private set; }

    /// <summary>Seconds of this frame, scaled.</summary>
    public static float Delta { get; private set; } = FrameSeconds;

    /// <summary>Seconds since the start, scaled.</summary>
    public static double Now { get; private set; }

    /// <summary>Seconds since the start, as if nothing had ever been slowed.</summary>
    public static double UnscaledNow { get; private set; }

    internal static void NextFrame()
    {
        Frame++;
        Delta = FrameSeconds * Scale;
        Now += Delta;
        UnscaledNow += FrameSeconds;
    }

    internal static void Reset()
    {
        (Frame, Now, UnscaledNow, Scale, Delta) = (0, 0, 0, 1, FrameSeconds);
    }
}
