namespace Snoutkin.Client;

/// <summary>What pets wait for runs on the clock of this machine.</summary>
internal static class PetClock
{
    public static DateTime In(int seconds) => Clock.UtcNow.AddSeconds(seconds);

    /// <summary>Whole seconds, and never less than none.</summary>
    public static int LeftUntil(DateTime time) => (int)Math.Max(0, (time - Clock.UtcNow).TotalSeconds);
}
