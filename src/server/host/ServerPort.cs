using System.Net;
using System.Net.Sockets;

namespace Snoutkin.Server;

/// <summary>Where the servers of this machine are found. Who comes before they are ready waits for his answer.</summary>
public sealed class ServerPort
{
    private ServerPort(int port)
    {
        Socket = new Socket(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);
        try
        {
            Socket.Bind(new IPEndPoint(IPAddress.Loopback, port));
            Socket.Listen();
            Addresses = new Addresses(Socket.LocalEndPoint!.ToString()!);
        }
        catch
        {
            Socket.Dispose();
            throw;
        }
    }

    internal Socket Socket { get; }

    public Addresses Addresses { get; }

    /// <param name="wanted">Another free one is taken when it is in use, and 0 asks for any.</param>
    public static ServerPort Open(int wanted)
    {
        try
        {
            return new ServerPort(wanted);
        }
        catch (SocketException) when (wanted != 0)
        {
            return new ServerPort(0);
        }
    }
}
