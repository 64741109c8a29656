using System.Collections.Concurrent;
using System.Net;
using System.Text;
using Snoutkin.Engine;

namespace Snoutkin.Client.Tests;

/// <summary>Answers addresses with the texts given to it, "missing" with a refusal, and all others with a picture of 400 x 300.</summary>
public sealed class PictureServer : IDisposable
{
    private const string Folder = "/cdn/";

    private static readonly byte[] Picture = PictureFile.WritePng(new Pixels(400, 300, [.. Enumerable.Repeat((byte)200, 400 * 300 * 4)]));
    private readonly HttpListener _listener;

    public PictureServer()
    {
        (_listener, Address) = Listen(attempts: 20);
        _ = Answer();
    }

    /// <summary>Any port may be taken by somebody else.</summary>
    private static (HttpListener, string) Listen(int attempts)
    {
        while (true)
        {
            string address = $"http://127.0.0.1:{Random.Shared.Next(20000, 32000)}{Folder}";
            var listener = new HttpListener();
            listener.Prefixes.Add(address);
            try
            {
                listener.Start();
                return (listener, address);
            }
            catch (HttpListenerException) when (--attempts > 0)
            {
                // The next port may be free.
            }
        }
    }

    public string Address { get; }
    public ConcurrentQueue<string> Asked { get; } = [];
    public ConcurrentDictionary<string, string> Texts { get; } = [];

    public void Dispose() => _listener.Close();

    private async Task Answer()
    {
        while (_listener.IsListening)
        {
            HttpListenerContext call;
            try
            {
                call = await _listener.GetContextAsync();
            }
            catch (Exception e) when (e is HttpListenerException or ObjectDisposedException)
            {
                return;
            }
            string path = call.Request.Url!.AbsolutePath[Folder.Length..];
            Asked.Enqueue(path);
            if (Texts.TryGetValue(path, out var text))
                await call.Response.OutputStream.WriteAsync(Encoding.UTF8.GetBytes(text));
            else if (path.Contains("missing"))
                call.Response.StatusCode = 404;
            else
                await call.Response.OutputStream.WriteAsync(Picture);
            call.Response.Close();
        }
    }
}
