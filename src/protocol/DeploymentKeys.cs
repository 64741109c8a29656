using System.Security.Cryptography;
using System.Text;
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

    /// <summary>By this the log server knows our clients. A deployment without one of its own gets one that tells nothing of the others.</summary>
    public string LogServerSecret { get => field.Length > 0 ? field : Derive(AccountKey, "log server"); init; } = "";

    /// <summary>
    /// Scrambles the log files on the disk: 32 hexadecimal digits. What one run has written the next one sends, so without a file
    /// of keys it belongs to the computer.
    /// </summary>
    public string LogScrambleKey { get => field is { Length: 32 } ? field : Derive(_isPassing ? Environment.MachineName + Environment.UserName : AccountKey, "log files"); init; } = "";

    private bool _isPassing;

    private static string Derive(string from, string purpose) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(from + purpose)))[..32];

    /// <summary>Signs what players pay through a provider. A deployment without one of its own derives it.</summary>
    public string MerchantKey { get => field is { Length: 32 } ? field : Derive(AccountKey, "merchant"); init; } = "";

    private static readonly Lazy<DeploymentKeys> s_current = new(Load);

    public static DeploymentKeys Current => s_current.Value;

    private static DeploymentKeys Load()
    {
        string file = Path.Combine(GameFiles.Folder, "keys.json");
        if (!File.Exists(file))
            return new DeploymentKeys(RandomNumberGenerator.GetHexString(32), RandomNumberGenerator.GetHexString(16), RandomNumberGenerator.GetHexString(30)) { _isPassing = true };
        using FileStream text = File.OpenRead(file);
        DeploymentKeys? keys = JsonSerializer.Deserialize<DeploymentKeys>(text);
        return keys is { AccountKey.Length: 32, PacketKey.Length: 16, ChatKey.Length: 30 }
            ? keys
            : throw new InvalidDataException($"{file} needs an AccountKey of 32, a PacketKey of 16 and a ChatKey of 30 characters.");
    }
}
