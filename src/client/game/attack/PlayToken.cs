namespace Snoutkin.Client;

/// <summary>Marks the requests of one play for the server: it stays the same for ten minutes, or until the play is settled.</summary>
public sealed class PlayToken
{
    private const long Life = 600000;

    /// <summary>UTC milliseconds; 0 before the first request.</summary>
    public long Value { get; private set; }

    public long Renew()
    {
        long now = Utils.ConvertUTCDateTimeMillisecond(Clock.UtcNow);
        if (Value == 0 || now - Value > Life)
            Value = now;
        return Value;
    }

    public void Clear() => Value = 0;
}
