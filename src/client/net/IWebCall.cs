namespace Snoutkin.Client;

/// <summary>A body on its way to a web address. The seconds are its time for everything together.</summary>
public sealed record WebPost(string Address, byte[] Body, string ContentType, KeyValuePair<string, string>[] Headers, int Seconds);

/// <summary>One posted request, which whoever waits looks at once a frame.</summary>
public interface IWebCall : IDisposable
{
    bool IsDone { get; }

    /// <summary>0 without an answer.</summary>
    int Status { get; }
    string Error { get; }
    byte[] Bytes { get; }
}

/// <summary>A request over the real network.</summary>
public sealed class WebCall(WebPost post) : IWebCall
{
    private readonly WebRequest _request = WebRequest.Post(post.Address, post.Body, post.ContentType, post.Headers, post.Seconds);

    /// <summary>Sends all posts of the game. Tests put their own in its place.</summary>
    public static Func<WebPost, IWebCall> Send { get; set; } = static post => new WebCall(post);

    public bool IsDone => _request.IsDone;
    public int Status => _request.Status;
    public string Error => _request.Error;
    public byte[] Bytes => _request.Bytes;

    public void Dispose() => _request.Dispose();
}
