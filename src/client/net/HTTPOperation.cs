using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>A posted form. Its answer is JSON, or an older-style contract from the address that takes those.</summary>
public class HTTPOperation : WebOperation
{
    private readonly WebForm _wwwForm;
    private readonly Pb.CMD _cmd;
    private long _requestTimestamp;
    private object? _protoData;

    protected JToken? _jsonData;

    protected override string logTag => "[HTTPOperation]";

    /// <param name="cmd">The command inside a form for the older-style contracts.</param>
    public HTTPOperation(string gameUrl, WebForm? wwwForm, float timeout, bool processErrorCodeByDefault, Pb.CMD cmd = default)
        : base(gameUrl, NetworkUtils.GetFinalUrl(gameUrl), timeout, processErrorCodeByDefault)
    {
        _wwwForm = wwwForm ?? [];
        _cmd = cmd;
        SendRequest();
    }

    /// <summary>For requests that take another way: they have no address, and send themselves.</summary>
    protected HTTPOperation(string gameUrl, float timeout) : base(gameUrl, "", timeout, false) => _wwwForm = [];

    protected WebForm Form => _wwwForm;

    /// <summary>A result code whose words the feature has: nothing else is said about it.</summary>
    public int OwnCode { get; set; }

    /// <summary>The result with "ret" and the data; none after a failure.</summary>
    public JToken? GetJsonData() => _jsonData;
    public object? GetProtoData() => _protoData;

    public void SetParsedJsonResult(JToken? json) => _jsonData = json;
    public void SetParsedPBResult(object? data) => _protoData = data;

    protected override void SendRequest()
    {
        base.SendRequest();
        if (Debug.enabled)
            Debug.Log($"{logTag} send request, url={Url}{NameOfCommand()} {Form.Describe()}");
    }

    private string NameOfCommand() => _cmd == default ? "" : $" [{_cmd}]";

    protected override string SetupRequestHeader(List<KeyValuePair<string, string>> headers)
    {
        headers.Add(new KeyValuePair<string, string>("Cookie", $"deviceToken={GameConfig.DeviceToken};"));
        return "application/x-www-form-urlencoded";
    }

    /// <summary>By the time field the server knows the second copy of a request, so both carry the same.</summary>
    protected override byte[] SetupPostData()
    {
        if (_requestTimestamp == 0)
        {
            _requestTimestamp = Utils.ConvertUTCDateTimeMillisecond(Clock.UtcNow);
            _wwwForm.Add("time", _requestTimestamp);
        }
        return _wwwForm.ToBytes();
    }

    protected override void OnRequestFinish()
    {
        if (!IsRequestSuccess())
        {
            if (ProcessErrorCodeByDefault)
                NetworkUtils.BadNetwork();
            Recount.AfterLostAnswer();
            return;
        }
        Recount.AfterAnswer(SecondsOnTheWay);
        if (GameUrl == URLs.GatewayRpc)
            HTTPCallbackDecoder.Instance.ProtoDecode(this);
        else
            HTTPCallbackDecoder.Instance.JsonDecode(this);
        if (_jsonData == null && _protoData == null)
            Recount.AfterLostAnswer();
        EventCenter.Invoke(EventNames.RequestSuccess);
    }

    protected override string DescribeFailure() => $"{NameOfCommand()} {Error}";
}
