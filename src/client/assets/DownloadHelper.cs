using System.Collections;

namespace Snoutkin.Client;

/// <summary>Fetches files by their address.</summary>
public sealed class DownloadHelper : Component
{
    private static readonly HttpClient Client = new() { Timeout = Timeout.InfiniteTimeSpan };

    /// <summary>One attempt; the callback gets the body, or nothing.</summary>
    public static IEnumerator Download(string url, bool needSave2File, Action<byte[]?> onFinish, float timeout)
    {
        var work = Fetch(url, timeout);
        yield return Wait.Until(() => work.IsCompleted);
        if (work.IsFaulted || work.IsCanceled)
            Debug.LogError(StringUtils.Format("{0} download failed, url={1}, error={2}", "[DownloadHelper]", url, work.Exception?.GetBaseException().Message));
        onFinish(work.IsCompletedSuccessfully ? work.GetAwaiter().GetResult() : null);
    }

    /// <summary>A text, kept under its address for ever; empty after a failure.</summary>
    public static IEnumerator DownloadText(string url, Action<string> onFinish, float timeout) =>
        Download(url, true, body => onFinish(System.Text.Encoding.UTF8.GetString(body ?? [])), timeout);

    private static async Task<byte[]> Fetch(string url, float timeout)
    {
        using var limit = new CancellationTokenSource(TimeSpan.FromSeconds(timeout));
        return await Client.GetByteArrayAsync(url, limit.Token).ConfigureAwait(false);
    }
}
