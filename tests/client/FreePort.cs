using System.Net;

namespace Snoutkin.Client.Tests;

/// <summary>For small servers on this machine.</summary>
public static class FreePort
{
    private const int First = 20000, Last = 32000, Attempts = 50;

    /// <summary>Any port may be taken by somebody else.</summary>
    /// <param name="folder">What the server answers for, with a slash at its end.</param>
    public static (HttpListener Server, string Address) Listen(string folder = "")
    {
        for (int attempt = 1; ; attempt++)
        {
            string address = $"http://127.0.0.1:{Random.Shared.Next(First, Last)}/{folder}";
            var server = new HttpListener();
            server.Prefixes.Add(address);
            try
            {
                server.Start();
                return (server, address);
            }
            catch (HttpListenerException) when (attempt < Attempts)
            {
                // The next port may be free.
            }
        }
    }
}
