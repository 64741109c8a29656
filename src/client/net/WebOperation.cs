using System.Collections;
using System.Globalization;
using System.Text;

namespace Snoutkin.Client;

/// <summary>
/// A web request from its first attempt to its result, for a routine to wait on. A failed attempt is repeated once; without
/// anybody waiting it is sent once and nobody looks at the answer.
/// </summary>
public abstract class WebOperation(string gameUrl, string url, float timeout, bool processErrorCodeByDefault) : IEnumerator, IDisposable
{
    private readonly int _timeout = (int)timeout;
    private IWebCall? _webRequest;
    private readonly double _firstStart = GameTime.Now;
    private double _requestStartTime;
    private bool _isRetry, _isTimeout;

    protected bool _isDone;

    protected abstract string logTag { get; }

    /// <summary>Whether the player hears of a failure.</summary>
    public bool ProcessErrorCodeByDefault { get; } = processErrorCodeByDefault;

    /// <summary>The path as the feature knows it.</summary>
    public string GameUrl { get; } = gameUrl;
    public string Url { get; } = url;

    public object? Current => null;
    public void Reset() { }

    /// <summary>The answer stays readable.</summary>
    public virtual void Dispose()
    {
        _webRequest?.Dispose();
        GC.SuppressFinalize(this);
    }

    public string Text => Bytes is { } bytes ? Encoding.UTF8.GetString(bytes) : "";
    public byte[]? Bytes => IsRequestSuccess() ? _webRequest!.Bytes : null;

    /// <summary>Since the first attempt: a second one only gets the first one's answer again.</summary>
    protected double SecondsOnTheWay => GameTime.Now - _firstStart;

    protected int Status => _webRequest?.Status ?? 0;

    public string Error =>
        IsRequestSuccess() ? ""
        : _isTimeout ? "Timeout"
        : _webRequest == null ? "_webRequest is null"
        : DescribeError(_webRequest.Error);

    protected virtual string DescribeError(string error) => error.Length > 0 ? error : Status.ToString(CultureInfo.InvariantCulture);

    public bool IsRequestSuccess() => !_isTimeout && NetworkUtils.IsWebRequestSuccess(_webRequest);

    protected virtual void SendRequest()
    {
        _isTimeout = false;
        var headers = new List<KeyValuePair<string, string>>();
        string contentType = SetupRequestHeader(headers);
        _webRequest = WebCall.Send(new WebPost(Url, SetupPostData(), contentType, [.. headers], _timeout));
        _requestStartTime = GameTime.Now;
    }

    /// <returns>The type of the body.</returns>
    protected abstract string SetupRequestHeader(List<KeyValuePair<string, string>> headers);
    protected abstract byte[] SetupPostData();

    /// <summary>Reads the answer, or tells the player that there is none.</summary>
    protected abstract void OnRequestFinish();

    public virtual bool MoveNext()
    {
        if (_isDone)
            return false;
        if (_webRequest is { IsDone: false })
        {
            _isTimeout = GameTime.Now - _requestStartTime >= _timeout;
            if (!_isTimeout)
                return true;
        }
        if (IsRequestSuccess())
        {
            _isDone = true;
            OnRequestFinish();
            NetStatPlugin.GetShortConnectionStat().ReportAPICallSuccess(Url, _webRequest!.Bytes.Length, (int)((GameTime.Now - _requestStartTime) * 1000));
            return false;
        }
        if (!_isRetry)
        {
            Debug.LogError($"{logTag} Retry: url={GameUrl}, error={DescribeFailure()}");
            _isRetry = true;
            _webRequest?.Dispose();
            SendRequest();
            return true;
        }
        _isDone = true;
        OnRequestFinish();
        Debug.LogError($"{logTag} Error: url={GameUrl}, error={DescribeFailure()}");
        return false;
    }

    protected virtual string DescribeFailure() => Error;
}
