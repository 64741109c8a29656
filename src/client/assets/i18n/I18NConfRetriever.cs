/*
 * Downloads the bytes or text behind a path, trying again after a failed attempt, and hands the
 * outcome to a callback. Failure shows only in the value: Retrive passes null and RetrieveText an
 * empty string, so callers must test for these.
 */
using System.Collections;
using System.Text;

namespace Snoutkin.Client;

/// <summary>Fetches what a language needs, with some more attempts after a failure.</summary>
public sealed class I18NConfRetriever_HTTP(int retryTimes)
{
    private const float Timeout = 12;

    private readonly int _retryTimes = Math.Max(0, retryTimes);

    public IEnumerator Retrive(string resourcePath, Action<byte[]?> onComplete)
    {
        byte[]? bytes = null;
        // The first attempt is no retry: with _retryTimes 2 there are up to three downloads. A
        // body that is not null, even an empty one, ends the loop.
        for (int i = 0; i <= _retryTimes && bytes == null; i++)
        {
            yield return DownloadHelper.Download(resourcePath, true, body => bytes = body, Timeout);
            if (bytes == null)
                Debug.LogError("[I18NConfRetriever_HTTP] Failed: path = " + resourcePath);
        }
        if (bytes == null)
            yield return null;
        onComplete(bytes);
    }

    public IEnumerator RetrieveText(string resourcePath, Action<string> onComplete) =>
        Retrive(resourcePath, bytes => onComplete(Encoding.UTF8.GetString(bytes ?? [])));
}

public static class I18NConfRetrieveFactory
{
    public static I18NConfRetriever_HTTP? GetRetriever(string retrieverType)
    {
        if (retrieverType == I18NConstDefine.I18NRetrieverType_Http)
            return new I18NConfRetriever_HTTP(I18NConstDefine.HttpRetryTimes);
        Debug.LogError("[I18NConfRetrieveFactory] not soppurted retrieverType:" + retrieverType);
        return null;
    }

    /// <summary>
    /// A type without a retriever still reaches onFinish, with null.
    /// </summary>
    public static IEnumerator RetrieveData(string path, string type, Action<byte[]?> onFinish)
    {
        if (GetRetriever(type) is { } retriever)
            yield return retriever.Retrive(path, onFinish);
        else
            onFinish(null);
    }
}
