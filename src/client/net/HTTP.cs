using System.Collections;
using System.Runtime.CompilerServices;
using Google.Protobuf;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>Gets the result of a web request; both are missing after a failure.</summary>
public delegate void HTTPCallback(JToken? json, object? proto);

/// <summary>
/// Starts the web requests of all features. They go out at once; whoever wants the answer waits for the operation in a routine
/// and then reads its result.
/// </summary>
public static class HTTP
{
    /// <summary>Stands for a missing result code.</summary>
    public const int UnknowErrorCode = int.MinValue;

    /// <summary>What travels through the game socket instead, as the server wishes: paths, and older-style commands.</summary>
    public static IList<string> whiteStringList { get; private set; } = [];
    public static IList<int> whiteIntList { get; private set; } = [];

    [OverloadResolutionPriority(1)]
    public static HTTPOperation SendRequest(string url, WebForm? wwwForm = null, bool processErrorCodeByDefault = true, float timeout = GameConfig.DefaultTimeout) =>
        StartOperation(url, wwwForm, timeout, processErrorCodeByDefault);

    public static HTTPOperation SendRequest(Pb.CMD cmd, object? requestData, bool processErrorCodeByDefault = true, float timeout = GameConfig.DefaultTimeout) =>
        StartOperation(cmd, requestData, timeout, processErrorCodeByDefault);

    public static HTTPPbOperation SendRequest(string url, IMessage requestData, bool processErrorCodeByDefault = true, float timeout = GameConfig.DefaultTimeout) =>
        new(url, requestData, timeout, processErrorCodeByDefault);

    /// <summary>
    /// Asks once and hands over the answer of success, or none. No answer is not a refusal: what was asked for can have been done,
    /// so nothing is said here, and what the servers hold is asked again (<see cref="Recount"/>). The step belongs to the session:
    /// what the server has done counts here too, also when the window that asked has closed.
    /// </summary>
    /// <param name="isTold">Whether the player hears of a failure.</param>
    public static IEnumerator Ask(string url, WebForm? form, Action<JToken?> answer, bool isTold = true) =>
        Ask(url, form, (ret, reply) => answer(ret == 0 ? reply : null), isTold);

    /// <summary>For refusals with a meaning of their own: hands over whatever came, with its "ret"; without an answer that is <see cref="UnknowErrorCode"/>.</summary>
    /// <param name="ownCode">The refusal that the caller explains.</param>
    public static IEnumerator Ask(string url, WebForm? form, Action<int, JToken?> answer, bool isTold = true, int ownCode = 0)
    {
        JToken? reply = null;
        return CoroutineProxy.TakeAnswer(OwnQuestions.Ask(Send, () => reply == null ? null : JsonUtils.GetRequestRet(reply)), () => answer(JsonUtils.GetRequestRet(reply), reply));

        IEnumerator Send()
        {
            var operation = SendRequest(url, form == null ? null : [.. form], isTold);
            operation.OwnCode = ownCode;
            // Once is enough, however often the game asks by itself.
            isTold = false;
            yield return operation;
            reply = operation.GetJsonData();
        }
    }

    /// <summary>For answers that keep everything under "data": hands that over after a success, empty where it is missing.</summary>
    public static IEnumerator AskData(string url, WebForm? form, Action<JToken?> answer, bool isTold = true) =>
        AskData(url, form, (_, data) => answer(data), isTold);

    public static IEnumerator AskData(string url, WebForm? form, Action<int, JToken?> answer, bool isTold = true, int ownCode = 0) =>
        Ask(url, form, (ret, reply) => answer(ret, ret == 0 ? JsonUtils.GetJson(reply, "data") ?? new JObject() : null), isTold, ownCode);

    /// <summary>The same step for older-style commands.</summary>
    public static IEnumerator Ask<T>(Pb.CMD command, object request, Action<T?> answer, bool isTold = true) where T : class =>
        Ask<T>(command, request, (code, reply) => answer(code == 0 ? reply : null), isTold);

    public static IEnumerator Ask<T>(Pb.CMD command, object request, Action<int, T?> answer, bool isTold = true) where T : class
    {
        T? reply = null;
        return CoroutineProxy.TakeAnswer(OwnQuestions.Ask(Send, () => reply == null ? null : ProtocolHelper.GetRetCode(reply)), () => answer(ProtocolHelper.GetRetCode(reply), reply));

        IEnumerator Send()
        {
            var operation = SendRequest(command, request, isTold);
            isTold = false;
            yield return operation;
            reply = operation.GetProtoData() as T;
        }
    }

    /// <summary>For something that only a success changes.</summary>
    /// <param name="refused">Has more to say about a refusal. It never hears of a lost answer.</param>
    public static IEnumerator Take<T>(Pb.CMD command, object request, Action<T> onSuccess, bool isTold = true, Action<int>? refused = null) where T : class =>
        Ask<T>(command, request, (code, reply) =>
        {
            if (reply != null && code == 0)
                onSuccess(reply);
            else if (reply != null)
                refused?.Invoke(code);
        }, isTold);

    /// <summary>Sends a form and hands the result over, also after a failure.</summary>
    public static Routine Submit(string url, WebForm? wwwForm, HTTPCallback? callback, bool processErrorCodeByDefault = true) =>
        CoroutineProxy.Start(StartSubmit(url, wwwForm, callback, processErrorCodeByDefault));

    public static IEnumerator StartSubmit(string url, WebForm? wwwForm, HTTPCallback? callback, bool processErrorCodeByDefault = true)
    {
        var operation = SendRequest(url, wwwForm, processErrorCodeByDefault);
        yield return operation;
        callback?.Invoke(operation.GetJsonData(), operation.GetProtoData());
    }

    /// <summary>An empty list leaves the one in force.</summary>
    public static void UpdateWhiteList(IList<string> newStringList, IList<int> newIntList)
    {
        if (newStringList.Count > 0)
            whiteStringList = newStringList;
        if (newIntList.Count > 0)
            whiteIntList = newIntList;
    }

    private static HTTPOperation StartOperation(string url, WebForm? wwwForm, float timeout, bool processErrorCodeByDefault) =>
        HTTPFactory.CreateOperation(url, wwwForm, timeout, processErrorCodeByDefault);

    private static HTTPOperation StartOperation(Pb.CMD cmd, object? requestData, float timeout, bool processErrorCodeByDefault)
    {
        var packet = new Pb.Rpc();
        NetworkUtils.AddDefaultProtoFields(packet, cmd);
        packet.Body = ProtocolHelper.Serialize(requestData);
        if (Debug.enabled && ProtocolModeDefine.Instance.GetResultMessageType(cmd) is { } type)
            Debug.Log($"{cmd} requestData:({type}):{ProtocolHelper.ToString(type, requestData)}");
        if (whiteIntList.Contains((int)cmd))
            return HTTPFactory.CreateWebSocketOperation(NetworkParam.CommonPbUrl, packet, timeout);
        var form = NetworkUtils.AddDefaultFields(null);
        form.Add("rpcData", Convert.ToBase64String(ProtocolHelper.Serialize(packet)!));
        return HTTPFactory.CreateOperation(NetworkParam.CommonPbUrl, form, timeout, processErrorCodeByDefault, cmd);
    }
}
