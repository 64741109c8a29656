using System.Net;
using System.Net.Sockets;

namespace Snoutkin.Client;

using Tarnwick.Hubline.Proto;

/// <summary>Where a server's name leads, and how many milliseconds it took to learn that. Empty when nobody knows.</summary>
public readonly record struct ServerAddress(string IP, long Milliseconds)
{
    private static readonly ITKLogger s_logger = TKLogger.GetLogger<ServerAddress>();

    /// <summary>Never fails.</summary>
    public static Task<ServerAddress> Find(string host) =>
        IPAddress.TryParse(host, out var known) ? Task.FromResult(new ServerAddress(known.ToString(), 0)) : Task.Run(() => LookUp(host));

    private static async Task<ServerAddress> LookUp(string host)
    {
        try
        {
            var watch = new TKStopWatch().Start();
            var found = await Dns.GetHostAddressesAsync(host, AddressFamily.InterNetwork);
            return new ServerAddress(found.Length > 0 ? found[0].ToString() : "", watch.Stop().GetTotalTimeMillis());
        }
        catch (Exception e) when (e is SocketException or ArgumentException)
        {
            s_logger.Debug(e);
            return new ServerAddress("", 0);
        }
    }
}

public static class ProtoExtensions
{
    /// <summary>Says which server an address belongs to. What stands behind the "?" is nobody's business.</summary>
    /// <returns>The server's own address, which comes later.</returns>
    public static Task<ServerAddress> SetUrlInfo(this NetworkEvent evt, Uri address)
    {
        (evt.URL, evt.ProtoType, evt.SrvDomain) = (address.GetLeftPart(UriPartial.Path), address.Scheme, address.Host);
        return ServerAddress.Find(address.Host);
    }
}
