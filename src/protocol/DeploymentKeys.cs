using System.Security.Cryptography;
using System.Text.Json;

namespace Snoutkin.Protocol;

/// <summary>
/// The key texts that clients and servers of one deployment share. They stand in "keys.json" beside the program;
/// the first build makes one with fresh keys, and whoever plays against other servers puts theirs in its place. An installed
/// program comes without: its own servers live and end with it, so keys for one run will do.
/// </summary>
public sealed record DeploymentKeys(string AccountKey, string PacketKey, string ChatKey)
{
    private const int FriendSecretLength = 20;

    /// <summary>Signs requests for friendship. A deployment without one of its own takes a part of another key.</summary>
    public string AddFriendSecret { get => field is { Length: FriendSecretLength } ? field : AccountKey[..FriendSecretLength]; init; } = "";

    private static readonly Lazy<DeploymentKeys> s_current = new(Load);

    public static DeploymentKeys Current => s_current.Value;

    private static DeploymentKeys Load()
    {
        string file = Path.Combine(AppContext.BaseDirectory, "keys.json");
        if (!File.Exists(file))
            return new DeploymentKeys(RandomNumberGenerator.GetHexString(32), RandomNumberGenerator.GetHexString(16), RandomNumberGenerator.GetHexString(30));
        using FileStream text = File.OpenRead(file);
        DeploymentKeys? keys = JsonSerializer.Deserialize<DeploymentKeys>(text);
        return keys is { AccountKey.Length: 32, PacketKey.Length: 16, ChatKey.Length: 30 }
            ? keys
            : throw new InvalidDataException($"{file} needs an AccountKey of 32, a PacketKey of 16 and a ChatKey of 30 characters.");
    }
}
