using System.Globalization;
using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Snoutkin.Client;

using Tarnwick.Hubline.Proto;

/// <summary>One kind of connection, tried once for each call. Every try leaves a record.</summary>
public sealed class NetworkProbe(NetworkDetectTaskConfig task)
{
    private const int UsualTimeout = 10_000, MostBytes = 16 << 20;

    private readonly int _timeout = task.Timeout > 0 ? task.Timeout : UsualTimeout;
    private readonly byte[] _toSend = DecodeData(task.SendDataType, task.SendData), _expected = DecodeData(task.ExpectDataType, task.ExpectData);

    public Task<bool> Run(string destination, CancellationToken token) => task.DetectType switch
    {
        NetworkDetectType.DetectTypeTcpconnect => TCPConnect(destination, token),
        NetworkDetectType.DetectTypeTcpdata => TCPData(destination, token),
        NetworkDetectType.DetectTypeHttphead => DoHTTPRequest(destination, HttpMethod.Head),
        NetworkDetectType.DetectTypeHttpget => DoHTTPRequest(destination, HttpMethod.Get),
        NetworkDetectType.DetectTypeHttppost => DoHTTPRequest(destination, HttpMethod.Post),
        NetworkDetectType.DetectTypeDnsresolve => DNSResolve(destination),
        _ => Task.FromResult(false),
    };

    internal static byte[] DecodeData(DataEncodeType encodeType, string text) => encodeType switch
    {
        DataEncodeType.Raw => Encoding.UTF8.GetBytes(text),
        DataEncodeType.Base64 => TKCryptoUtils.Base64Decode(text),
        DataEncodeType.Hex => TKCryptoUtils.HexStringDecode(text),
        _ => [],
    };

    private NetworkEvent CreateNetworkEvent(string domain) => new() { TaskID = task.ID, SrvDomain = domain };

    private Task<bool> TCPConnect(string endPoint, CancellationToken token) => Connect(endPoint, static (_, _) => Task.FromResult(true), token);
    private Task<bool> TCPData(string endPoint, CancellationToken token) => Connect(endPoint, Exchange, token);

    private async Task<bool> Connect(string endPoint, Func<Socket, CancellationToken, Task<bool>> then, CancellationToken token)
    {
        if (endPoint.Split(':') is not [var host, var port, ..])
            throw new FormatException($"{endPoint} names no port");
        var ip = IPAddress.Parse(await Host2IPAddress(host));
        using var end = CancellationTokenSource.CreateLinkedTokenSource(token);
        end.CancelAfter(_timeout);
        using var socket = new Socket(ip.AddressFamily, SocketType.Stream, ProtocolType.Tcp) { NoDelay = true };
        var watch = new TKStopWatch().Start();
        bool isSuccess = false;
        try
        {
            await socket.ConnectAsync(ip, int.Parse(port, CultureInfo.InvariantCulture), end.Token);
            isSuccess = await then(socket, end.Token);
        }
        catch (Exception e) when (e is SocketException or OperationCanceledException && !token.IsCancellationRequested)
        {
            // That is the answer.
        }
        var evt = CreateNetworkEvent(ip.ToString());
        (evt.SrvIP, evt.ConnectTime, evt.Success) = (ip.ToString(), watch.Stop().GetTotalTimeMillis(), isSuccess);
        MsgQueue.Instance.AddNetworkEvent(evt);
        return isSuccess;
    }

    private static async Task<string> Host2IPAddress(string host) => (await ServerAddress.Find(host)).IP;

    private async Task<bool> Exchange(Socket socket, CancellationToken token)
    {
        for (int sent = 0; sent < _toSend.Length;)
            sent += await socket.SendAsync(_toSend.AsMemory(sent), token);
        byte[] answer = new byte[_expected.Length];
        for (int read = 0; read < answer.Length;)
        {
            int count = await socket.ReceiveAsync(answer.AsMemory(read), token);
            if (count == 0)
                return false;
            read += count;
        }
        return answer.AsSpan().SequenceEqual(_expected);
    }

    private async Task<bool> DoHTTPRequest(string dest, HttpMethod method)
    {
        var evt = CreateNetworkEvent("");
        var address = evt.SetUrlInfo(new Uri(dest));
        var watch = new TKStopWatch().Start();
        using var request = Engine.WebRequest.Send(method, dest, _toSend.Length > 0 ? new ByteArrayContent(_toSend) : null, [new("Connection", "close")], _timeout / 1000f, MostBytes);
        await request.Finished;
        evt.DownloadTime = watch.Stop().GetTotalTimeMillis();
        evt.FileSize = request.Bytes.Length;
        evt.DownloadSpeed = evt.DownloadTime > 0 ? evt.FileSize * 1000 / evt.DownloadTime : 0;
        bool isExpected = task.ExceptHTTPCode.Length > 0 && int.Parse(task.ExceptHTTPCode, CultureInfo.InvariantCulture) is > 0 and var code
            ? request.Status == code : HublineAnswer.IsGood(request.Status);
        evt.Success = isExpected && request.Error.Length == 0 && (_expected.Length == 0 || request.Bytes.AsSpan().SequenceEqual(_expected));
        MsgQueue.Instance.AddNetworkEvent(evt, address);
        return evt.Success;
    }

    private async Task<bool> DNSResolve(string host)
    {
        var address = ServerAddress.Find(host);
        var evt = CreateNetworkEvent(host);
        evt.URL = host;
        evt.Success = (await address).IP.Length > 0;
        MsgQueue.Instance.AddNetworkEvent(evt, address);
        return evt.Success;
    }
}
