using System.Collections;

namespace Snoutkin.Client;

/// <summary>A table's file on its way from the content server. It goes on through a logout, as a load does.</summary>
internal sealed class TableFetch
{
    public TableFetch(string url, int attempts) => Way = CoroutineProxy.StartWithoutStop(Fetch(url, attempts));

    public Routine Way { get; }

    /// <summary>There when the way is done, if an attempt brought them.</summary>
    public byte[]? Bytes { get; private set; }

    private IEnumerator Fetch(string url, int attempts)
    {
        for (int attempt = 0; Bytes == null && attempt < attempts; attempt++)
            yield return DownloadHelper.Download(url, false, body => Bytes = body, 7 + 2 * attempt);
    }
}
