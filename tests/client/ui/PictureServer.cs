/*
 * Runs a small HTTP server on a free local port for tests that load texts and pictures. The
 * constructor starts the answering loop without awaiting it, and Dispose closes the listener.
 * Requests are noted in Asked before they are answered, so a test can count them.
 */
using System.Collections.Concurrent;
using System.Net;
using System.Text;
using Snoutkin.Engine;

namespace Snoutkin.Client.Tests;

/// <summary>Answers addresses with the texts given to it, "missing" with a refusal, and all others with a picture of 400 x 300.</summary>
public sealed class PictureServer : IDisposable
{
    private const string Folder = "cdn/";

    private static readonly byte[] Picture = PictureFile.WritePng(new Pixels(400, 300, [.. Enumerable.Repeat((byte)200, 400 * 300 * 4)]));
    private readonly HttpListener _listener;

    public PictureServer()
    {
        (_listener, Address) = FreePort.Listen(Folder);
        _ = SmallServer.Run(_listener, Answer);
    }

    public string Address { get; }
    public ConcurrentQueue<string> Asked { get; } = [];
    public ConcurrentDictionary<string, string> Texts { get; } = [];

    public void Dispose() => _listener.Close();

    private async Task Answer(HttpListenerContext call)
    {
        // Drops the leading slash and the folder: "/cdn/a/b.png" becomes "a/b.png", the form that
        // Texts uses for its keys.
        string path = call.Request.Url!.AbsolutePath[(1 + Folder.Length)..];
        Asked.Enqueue(path);
        // Looked up first, so a text is served even if its path contains "missing".
        if (Texts.TryGetValue(path, out var text))
            await call.Response.OutputStream.WriteAsync(Encoding.UTF8.GetBytes(text));
        else if (path.Contains("missing"))
            call.Response.StatusCode = 404;
        else
            await call.Response.OutputStream.WriteAsync(Picture);
        call.Response.Close();
    }
}
