namespace Snoutkin.Engine;

/// <summary>The computer's date and time. Tests put a turned clock in its place.</summary>
public static class Clock
{
    public static TimeProvider Provider { get; set; } = TimeProvider.System;

    public static DateTime UtcNow => Provider.GetUtcNow().UtcDateTime;
    public static DateTime LocalNow => Provider.GetLocalNow().DateTime;
    public static long UtcSeconds => Provider.GetUtcNow().ToUnixTimeSeconds();
    public static long UtcMilliseconds => Provider.GetUtcNow().ToUnixTimeMilliseconds();

    /// <summary>Seconds that never jump back, also when the player changes the computer's time.</summary>
    public static double Uptime => Provider.GetElapsedTime(0).TotalSeconds;
}
