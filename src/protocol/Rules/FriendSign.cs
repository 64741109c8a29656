/*
 * Signs a friend request with two chained MD5 digests in lowercase hex; changing the order in
 * which the parts are joined changes the signature.
 */
using System.Globalization;
using System.Security.Cryptography;
using System.Text;

namespace Snoutkin.Protocol;

/// <summary>How a request for friendship is signed.</summary>
public static class FriendSign
{
    private const int Turn = 12;

    public static string Of(long uid, long fuid, string source, string secret)
    {
        string friend = fuid.ToString(CultureInfo.InvariantCulture);
        string first = Digest(uid.ToString(CultureInfo.InvariantCulture) + secret + friend + source);
        // The first 12 of the 32 hex characters move behind the other 20.
        return Digest(first[Turn..] + first[..Turn] + secret + friend);
    }

    private static string Digest(string text) => Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(text)));
}
