using System.Collections.Concurrent;
using Pb;
using Snoutkin.Protocol;

namespace Snoutkin.Server;

/// <summary>A player on the chat's connection.</summary>
internal sealed class Talker(long uid, SocketWriter writer)
{
    private const int MostInARow = 8;
    private static readonly TimeSpan s_row = TimeSpan.FromSeconds(10), s_silence = TimeSpan.FromSeconds(30);

    private readonly Queue<DateTimeOffset> _said = [];
    private DateTimeOffset _mutedUntil;

    public long Uid => uid;

    /// <summary>The rooms the player is in, each with the client's name for it: that depends on the server's address.</summary>
    public ConcurrentDictionary<string, string> Rooms { get; } = [];

    public Task Send(SERVER_CMD command, object message) => writer.Send(ChatFormat.Frame(uid, command, message));

    public void Post(SERVER_CMD command, object message) => writer.Post(ChatFormat.Frame(uid, command, message));

    /// <summary>Counts one more message; who floods the room has to be quiet for a while.</summary>
    public MuteInfo? Speak(TimeProvider time)
    {
        DateTimeOffset now = time.GetUtcNow();
        if (Mute(time) is { } muted)
            return muted;
        _said.Enqueue(now);
        while (now - _said.Peek() > s_row)
            _said.Dequeue();
        if (_said.Count <= MostInARow)
            return null;
        _said.Clear();
        _mutedUntil = now + s_silence;
        return Mute(time);
    }

    public MuteInfo? Mute(TimeProvider time)
    {
        double left = Math.Ceiling((_mutedUntil - time.GetUtcNow()).TotalSeconds);
        return left > 0 ? new MuteInfo { BanTTL = (long)left, BanExpired = _mutedUntil.ToUnixTimeSeconds() } : null;
    }
}
