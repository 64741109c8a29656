namespace Snoutkin.Engine;

/// <summary>
/// One web request, sent at once and polled by whoever waits. Exactly the given headers go out: no cookies of its own,
/// no character set that nobody asked for.
/// </summary>
public sealed class WebRequest : IDisposable
{
    private const int BlockSize = 64 * 1024;

    private static readonly HttpClient Client = new(new SocketsHttpHandler
    {
        UseCookies = false,
        PooledConnectionLifetime = TimeSpan.FromMinutes(5),
        ConnectTimeout = TimeSpan.FromSeconds(15),
    })
    { Timeout = Timeout.InfiniteTimeSpan };

    private static int s_running;

    private readonly CancellationTokenSource _cancel = new();
    private readonly long _mostBytes;
    private readonly int _sentInFrame = GameTime.Frame;
    private long _loadedBytes;
    private volatile bool _isDone;

    private WebRequest(HttpMethod method, string address, HttpContent? body, IEnumerable<KeyValuePair<string, string>>? headers,
        float seconds, long mostBytes)
    {
        Address = address;
        _mostBytes = mostBytes;
        if (seconds > 0)
            _cancel.CancelAfter(TimeSpan.FromSeconds(seconds));
        Finished = Run(method, body, headers);
    }

    /// <param name="seconds">Time for everything together; 0 for no limit.</param>
    public static WebRequest Get(string address, float seconds = 0, long mostBytes = 256 << 20) =>
        new(HttpMethod.Get, address, null, null, seconds, mostBytes);

    public static WebRequest Post(string address, byte[] body, string contentType,
        IEnumerable<KeyValuePair<string, string>>? headers = null, float seconds = 0, long mostBytes = 64 << 20)
    {
        var content = new ByteArrayContent(body);
        content.Headers.TryAddWithoutValidation("Content-Type", contentType);
        return new(HttpMethod.Post, address, content, headers, seconds, mostBytes);
    }

    /// <summary>For what <see cref="Get"/> and <see cref="Post"/> do not cover: head requests, files sent as they are read, forms of several parts.</summary>
    /// <param name="body">Belongs to the request from now on.</param>
    public static WebRequest Send(HttpMethod method, string address, HttpContent? body = null,
        IEnumerable<KeyValuePair<string, string>>? headers = null, float seconds = 0, long mostBytes = 64 << 20) =>
        new(method, address, body, headers, seconds, mostBytes);

    /// <summary>Requests of the whole program that are under way.</summary>
    public static int Running => Volatile.Read(ref s_running);

    public string Address { get; }

    /// <summary>Never in the frame that sent it, however quick the answer is: callers finish their own step first.</summary>
    public bool IsDone => _isDone && GameTime.Frame != _sentInFrame;

    /// <summary>For work on other threads, which knows no frames: it ends as soon as everything else here can be read. It never fails.</summary>
    public Task Finished { get; }
    public long LoadedBytes => Interlocked.Read(ref _loadedBytes);

    /// <summary>0 when no answer came.</summary>
    public int Status { get; private set; }

    /// <summary>Why there is no answer, or none that was read to its end.</summary>
    public string Error { get; private set; } = "";
    public byte[] Bytes { get; private set; } = [];
    public string Text => System.Text.Encoding.UTF8.GetString(Bytes);

    /// <summary>An answer came whole, and it is no refusal.</summary>
    public bool IsSuccess => IsDone && Error.Length == 0 && Status is > 0 and (< 400 or > 599);

    private async Task Run(HttpMethod method, HttpContent? body, IEnumerable<KeyValuePair<string, string>>? headers)
    {
        Interlocked.Increment(ref s_running);
        try
        {
            using var ownBody = body;
            if (!Host.IsWebAddress(Address))
                throw new HttpRequestException("this is no web address");
            using var message = new HttpRequestMessage(method, Address) { Content = body };
            foreach (var (name, value) in headers ?? [])
                message.Headers.TryAddWithoutValidation(name, value);
            using var answer = await Client.SendAsync(message, HttpCompletionOption.ResponseHeadersRead, _cancel.Token).ConfigureAwait(false);
            Bytes = await Read(answer.Content).ConfigureAwait(false);
            Status = (int)answer.StatusCode;
        }
        catch (OperationCanceledException)
        {
            Error = "Request timeout";
        }
        catch (Exception e)
        {
            Error = e.Message.Length > 0 ? e.Message : e.GetType().Name;
        }
        _isDone = true;
        Interlocked.Decrement(ref s_running);
    }

    private async Task<byte[]> Read(HttpContent content)
    {
        using var all = new MemoryStream();
        await using var stream = await content.ReadAsStreamAsync(_cancel.Token).ConfigureAwait(false);
        var block = new byte[BlockSize];
        for (int n; (n = await stream.ReadAsync(block, _cancel.Token).ConfigureAwait(false)) > 0;)
        {
            all.Write(block, 0, n);
            Interlocked.Add(ref _loadedBytes, n);
            if (all.Length > _mostBytes)
                throw new HttpRequestException($"the answer is longer than {_mostBytes} bytes");
        }
        return all.ToArray();
    }

    /// <summary>Gives up waiting; the request then ends with an error.</summary>
    public void Cancel() => _cancel.Cancel();

    public void Dispose() => _cancel.Cancel();
}
