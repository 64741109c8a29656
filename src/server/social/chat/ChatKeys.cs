using System.Security.Cryptography;
using System.Text;

namespace Snoutkin.Server;

public sealed class ChatSecretRecord
{
    public string Secret { get; set; } = "";
}

/// <summary>Clients hear their key to the chat once, at the login. It holds when their session is renewed, and when the servers are started again.</summary>
internal static class ChatKeys
{
    /// <summary>Nobody's number: what is kept under it belongs to the servers.</summary>
    private const long Servers = 0;

    public static string Of(World world, Session session)
    {
        ChatSecretRecord own = world.Player(Servers).Record<ChatSecretRecord>();
        if (own.Secret.Length == 0)
            own.Secret = Secrets.Text(32);
        return Convert.ToHexStringLower(HMACSHA256.HashData(Encoding.UTF8.GetBytes(own.Secret), Encoding.UTF8.GetBytes($"{session.Uid} {session.Device}")));
    }
}
