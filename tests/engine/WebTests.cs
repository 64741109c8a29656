/*
 * Sends real requests to an HttpListener on the local machine. A test starts Answer, sends its
 * request, lets Finish step the stage until the request is done, and then compares what Answer
 * heard. Each test has its own port and temporary file, which Dispose gives up.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Snoutkin.Engine.Tests;

public sealed class WebTests : IDisposable
{
    private readonly HttpListener _server = new();
    private readonly string _address = $"http://127.0.0.1:{FreePort()}/";
    private readonly string _file = Path.GetTempFileName();

    public WebTests()
    {
        _server.Prefixes.Add(_address);
        _server.Start();
    }

    public void Dispose()
    {
        _server.Close();
        File.Delete(_file);
    }

    private static int FreePort()
    {
        // Port 0 lets the system choose. The number is read while the probe still listens, and
        // disposing the probe frees the port for the server.
        using var probe = new TcpListener(IPAddress.Loopback, 0);
        probe.Start();
        return ((IPEndPoint)probe.LocalEndpoint).Port;
    }

    /// <summary>Answers one request and tells what came.</summary>
    private async Task<(string Method, string Type, long Length, string Body)> Answer(int status)
    {
        var call = await _server.GetContextAsync();
        using var reader = new StreamReader(call.Request.InputStream, Encoding.UTF8);
        // The whole body is read before the reply, so the sender can finish its upload first.
        string body = await reader.ReadToEndAsync();
        call.Response.StatusCode = status;
        call.Response.Close();
        return (call.Request.HttpMethod, call.Request.ContentType ?? "", call.Request.ContentLength64, body);
    }

    private static async Task Finish(WebRequest request)
    {
        using var patience = new CancellationTokenSource(TimeSpan.FromSeconds(20));
        // Waits for a status or an error without stepping the stage, since the request may only be
        // done once a frame has run.
        while (request.Status == 0 && request.Error.Length == 0)
            await Task.Delay(5, patience.Token);
        // However quick it was, the frame that sent it does not see the answer.
        Assert.False(request.IsDone);
        while (!request.IsDone)
        {
            await Task.Delay(5, patience.Token);
            Stage.Step();
        }
    }

    [Fact]
    public async Task AFileGoesOutAsOnePartOfAForm()
    {
        await File.WriteAllTextAsync(_file, "first line\nlast line");
        var form = new MultipartFormDataContent { { new StringContent("7"), "seq" }, { new StreamContent(File.OpenRead(_file)), "file", "a.log" } };
        // Not awaited here, because it would wait for a request that has not been sent.
        var heard = Answer(200);
        using var request = WebRequest.Send(HttpMethod.Post, _address, form, seconds: 15);
        await Finish(request);
        var (method, type, length, body) = await heard;
        Assert.Equal(("POST", true), (method, request.IsSuccess));
        Assert.StartsWith("multipart/form-data; boundary=", type, StringComparison.Ordinal);
        // Characters and bytes agree because all that is sent is ASCII.
        Assert.Equal(body.Length, length);
        Assert.Matches("name=seq\r\n\r\n7\r\n(.|\r|\n)*filename=a.log(.|\r|\n)*\r\n\r\nfirst line\nlast line\r\n", body);
        // The file is free again.
        await using var own = new FileStream(_file, FileMode.Open, FileAccess.Write, FileShare.None);
    }

    [Theory]
    [InlineData(204, true)]
    [InlineData(404, false)]
    public async Task AHeadRequestTellsOnlyTheStatus(int status, bool isSuccess)
    {
        var heard = Answer(status);
        using var request = WebRequest.Send(HttpMethod.Head, _address, seconds: 15);
        await Finish(request);
        Assert.Equal("HEAD", (await heard).Method);
        // A 404 is an answer too: its status is kept, only the success is missing.
        Assert.Equal((status, isSuccess, 0), (request.Status, request.IsSuccess, request.Bytes.Length));
    }
}
