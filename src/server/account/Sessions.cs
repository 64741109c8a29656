using System.Security.Cryptography;

namespace Snoutkin.Server;

/// <summary>What the account service handed to one client: who it is, and the keys with which it speaks.</summary>
public sealed class Session(long uid, string device, TimeProvider time)
{
    public long Uid { get; } = uid;
    public string Device { get; } = device;
    public string Id { get; } = Secrets.Text(32);
    public string PacketKey { get; } = Secrets.Text(32);
    public string MtKey { get; } = Secrets.Text(32);
    public string SKey { get; } = Secrets.Text(32);
    public AnswerLine Answers { get; } = new(time);
}

public static class Secrets
{
    /// <summary>A text that nobody guesses: letters and digits, so that it fits into any message as it is.</summary>
    public static string Text(int length) =>
        RandomNumberGenerator.GetString("ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789", length);
}

/// <summary>The clients that are logged in. A player has one session; a new login ends the one before.</summary>
public sealed class Sessions(TimeProvider time)
{
    private readonly Lock _gate = new();
    private readonly Dictionary<string, Session> _byId = [];
    private readonly Dictionary<long, Session> _byUid = [];

    /// <returns>The new session and the one that it replaces.</returns>
    public (Session New, Session? Old) Open(long uid, string device)
    {
        var session = new Session(uid, device, time);
        lock (_gate)
        {
            if (_byUid.TryGetValue(uid, out Session? old))
                _byId.Remove(old.Id);
            _byUid[uid] = session;
            _byId[session.Id] = session;
            return (session, old);
        }
    }

    /// <summary>Nobody speaks for this player any more.</summary>
    public void Close(long uid)
    {
        lock (_gate)
            if (_byUid.Remove(uid, out Session? session))
                _byId.Remove(session.Id);
    }

    public Session? ById(string id)
    {
        lock (_gate)
            return _byId.GetValueOrDefault(id);
    }

    /// <summary>The player's session if both web keys are right.</summary>
    public Session? ByKeys(long uid, string mtKey, string sKey)
    {
        Session? session = Of(uid);
        return session != null && Same(session.MtKey, mtKey) && Same(session.SKey, sKey) ? session : null;
    }

    public Session? Of(long uid)
    {
        lock (_gate)
            return _byUid.GetValueOrDefault(uid);
    }

    internal static bool Same(string expected, string given) =>
        CryptographicOperations.FixedTimeEquals(System.Text.Encoding.UTF8.GetBytes(expected), System.Text.Encoding.UTF8.GetBytes(given));
}
