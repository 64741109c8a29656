using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>Reads the answers of web requests, and tells the player about their result codes when the feature wants that.</summary>
public sealed class HTTPCallbackDecoder : ObjectSingleton<HTTPCallbackDecoder>
{
    private const string DataKey = "_d", TsKey = "_t", logTag = "[HTTPCallbackDecoder]";

    /// <summary>The result is what lies under "_d", with the server's time beside it.</summary>
    public void JsonDecode(HTTPOperation operation)
    {
        string text = operation.Text;
        var json = JsonUtils.Parse(text);
        if (json == null)
            HandleException(false, operation.Url, text.Length, "no JSON");
        else if (Debug.enabled)
            Debug.Log($"{logTag}{operation.Url}:\n{JsonLog.Describe(json)}");
        var result = JsonUtils.GetJson(json, DataKey) as JObject;
        if (result != null)
            result[TsKey] = JsonUtils.GetJson(json, TsKey);
        Judge(operation, JsonUtils.GetRequestRet(result));
        operation.SetParsedJsonResult(result);
    }

    public void ProtoDecode(HTTPOperation operation)
    {
        var contract = ReadContract(operation.Bytes, operation.Url);
        Judge(operation, contract == null ? HTTP.UnknowErrorCode : ProtocolHelper.GetRetCode(contract));
        operation.SetParsedPBResult(contract);
    }

    /// <summary>The contract inside an envelope; none, with a log line, when there is none that can be read.</summary>
    public object? ReadContract(byte[]? envelope, string from)
    {
        try
        {
            if (ProtocolHelper.Deserialize<Pb.Rpc>(envelope) is not { Head: { } head } packet)
                throw new InvalidDataException("an envelope without a head");
            var type = ProtocolModeDefine.Instance.GetResultMessageType((Pb.CMD)head.Cmd) ?? throw new InvalidDataException($"unknown command {head.Cmd}");
            var contract = ProtocolHelper.Deserialize(type, packet.Body ?? []);
            if (Debug.enabled)
                Debug.Log($"{logTag}{(Pb.CMD)head.Cmd} ProtoDecode:({type}):{ProtocolHelper.ToString(type, contract)}");
            return contract;
        }
        catch (InvalidDataException e)
        {
            HandleException(true, from, envelope?.Length ?? 0, e.Message);
            return null;
        }
    }

    private static void Judge(HTTPOperation operation, int code)
    {
        if (operation.ProcessErrorCodeByDefault && code != 0 && code != operation.OwnCode)
            ErrorCodeHelper.ProcessErrorCodeGenerally(code, operation.GameUrl);
    }

    /// <summary>Nobody knows what an answer holds that cannot be read, so only its length is told.</summary>
    private static void HandleException(bool useProto, string url, int length, string reason) =>
        Debug.LogError(logTag, StringUtils.Format("exception on parsing rspdata(useProto:{0}) from {1}:{2}\n{3}", useProto, url, length, reason));
}
