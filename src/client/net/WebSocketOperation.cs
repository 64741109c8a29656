/*
 * Sends a web request as a GameModActReq over the game socket and returns the answer as an
 * HTTPOperation result. The constructor sends at once; a routine then steps MoveNext until an
 * answer comes or the last attempt times out, and OnRequestFinish turns the bytes into a protobuf
 * or JSON result. If nobody steps it, there is no retry and the answer is not parsed.
 */
using System.Text;
using Google.Protobuf;

namespace Snoutkin.Client;

/// <summary>A web request that travels through the game socket. Its feature does not notice.</summary>
public sealed class WebSocketOperation : HTTPOperation
{
    private readonly bool _isCmd;
    private readonly object? _param;
    private readonly float _timeout;
    private ModActRsp? _res;
    private double _requestStartTime;
    private int _retryTimes = 1;
    private bool _isTimedOut;

    protected override string logTag => "[WebSocketOperation]";

    /// <param name="param">The feature's form, or the envelope of an older-style command.</param>
    public WebSocketOperation(string gameUrl, object? param, float timeout) : base(gameUrl, timeout)
    {
        (_param, _timeout) = (param, timeout);
        _isCmd = gameUrl == URLs.GatewayRpc;
        // Comes last because MakeRequest reads _param and _isCmd.
        SendRequest();
    }

    protected override void SendRequest()
    {
        _requestStartTime = GameTime.Now;
        // A null or a message of another type leaves _res as it was. Attempts share the field, so
        // a late answer to the first one also completes the second.
        CoroutineProxy.Start(GameSocket.SendProto((int)CMD.GameModActReq, MakeRequest(), (_, message) => _res = message as ModActRsp ?? _res));
    }

    private ModActReq MakeRequest()
    {
        // A gateway call whose parameter is no Pb.Rpc is sent as a form instead.
        if (_isCmd && _param is Pb.Rpc packet)
        {
            Debug.Log(logTag, $"send request, cmd={packet.Head.Cmd}", packet.Body?.Length);
            return new ModActReq { RPCCMD = packet.Head.Cmd, ReqBytes = ByteString.CopyFrom(packet.Body ?? []) };
        }
        var form = _param as WebForm;
        Debug.Log(logTag, $"send request, url={GameUrl}", form?.Describe());
        return new ModActReq { ModAct = GameUrl, ReqBytes = ByteString.CopyFrom(form?.ToBytes() ?? []) };
    }

    public override bool MoveNext()
    {
        if (_isDone)
            return false;
        // Counted from the latest attempt, as SendRequest resets the start.
        _isTimedOut = GameTime.Now - _requestStartTime > _timeout;
        if (!_isTimedOut && _res == null)
            return true;
        // The first timeout finds 1, sends again and leaves 0; the second finds 0 and gives up. A
        // timeout of 10 thus fails after about 20 seconds.
        if (_isTimedOut && _retryTimes-- > 0)
        {
            SendRequest();
            return true;
        }
        _isDone = true;
        OnRequestFinish();
        // Without a timeout, the early return above guarantees that _res is set.
        if (!_isTimedOut)
            NetStatPlugin.GetShortConnectionStat().ReportAPICallSuccess(NetworkUtils.GetFinalUrl(GameUrl), _res!.RspBytes.Length, (int)((GameTime.Now - _requestStartTime) * 1000));
        return false;
    }

    protected override void OnRequestFinish()
    {
        if (_isTimedOut || _res == null)
            NetworkUtils.BadNetwork();
        else if (_isCmd)
            SetParsedPBResult(HTTPCallbackDecoder.Instance.ReadContract(_res.RspBytes.ToByteArray(), logTag));
        else
            ReadJson(_res.RspBytes.ToString(Encoding.UTF8));
    }

    private void ReadJson(string text)
    {
        SetParsedJsonResult(JsonUtils.Parse(text));
        if (Debug.enabled)
            Debug.Log($"{logTag} [{GameUrl}] response: {JsonLog.Describe(_jsonData)}");
    }
}
