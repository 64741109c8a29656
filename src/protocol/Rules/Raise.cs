namespace Snoutkin.Protocol;

/// <summary>What a membership adds to caps and points. Client and server must come to the same number.</summary>
public static class Raise
{
    /// <returns>The amount and so many per cent more, rounded up.</returns>
    public static long By(long percent, long amount) => (amount * (100 + percent) + 99) / 100;
}
