/*
 * Posts one protobuf message to the account service and keeps the decrypted answer for whoever
 * asked. The constructor stores the message and starts the request; SetupPostData encrypts it, and
 * OnRequestFinish decrypts the reply with the same key into _protoData. GetProtoData parses those
 * bytes only when it is called, so it gives null until a reply has been decrypted.
 */
using System.Security.Cryptography;
using Google.Protobuf;

namespace Snoutkin.Client;

/// <summary>A message for the account service. It goes and comes encrypted, before there is a session.</summary>
public sealed class HTTPPbOperation : WebOperation
{
    private readonly IMessage _requestData;
    private byte[]? _protoData;

    protected override string logTag => "[HTTPPbOperation]";

    private static string key => DeploymentKeys.Current.AccountKey;

    public HTTPPbOperation(string gameUrl, IMessage requestData, float timeout, bool processErrorCodeByDefault)
        : base(gameUrl, GetFinalUrl(gameUrl), timeout, processErrorCodeByDefault)
    {
        // Must be stored before SendRequest, because SetupPostData builds the body from it.
        _requestData = requestData;
        if (Debug.enabled)
            Debug.Log($"{logTag} url: {Url} data:{MessageLog.Describe(requestData)}");
        SendRequest();
    }

    /// <summary>The first question goes to the configured address; its answer names the one for all others.</summary>
    private static string GetFinalUrl(string path)
    {
        // The fallback is written to GameConfig itself, so later requests use it too until
        // something replaces it. A slash is added only when the domain lacks one; the path is
        // taken as it is.
        if (GameConfig.DomainUrl.Length == 0)
            GameConfig.DomainUrl = GameConfig.CgiBaseUrl;
        return GameConfig.DomainUrl + (GameConfig.DomainUrl.EndsWith('/') ? "" : "/") + path;
    }

    /// <summary>The answer as a message; none after a failure.</summary>
    public T? GetProtoData<T>(MessageParser<T> parser) where T : class, IMessage<T>
    {
        if (_protoData == null)
            return null;
        try
        {
            var message = parser.Read(_protoData);
            if (Debug.enabled)
                Debug.Log($"{logTag}{Url}:{MessageLog.Describe(message)}");
            return message;
        }
        catch (InvalidDataException e)
        {
            Debug.LogError(logTag, Url, e.Message);
            return null;
        }
    }

    protected override string SetupRequestHeader(List<KeyValuePair<string, string>> headers) => "application/text";

    protected override byte[] SetupPostData() => AESPacketCrypto.Encrypt(_requestData.ToByteArray(), key);

    protected override void OnRequestFinish()
    {
        if (Bytes is not { } reply)
        {
            if (ProcessErrorCodeByDefault)
                NetworkUtils.BadNetwork();
            return;
        }
        try
        {
            _protoData = AESPacketCrypto.Decrypt(reply, key);
        }
        catch (CryptographicException e)
        {
            Debug.LogError(logTag, Url, reply.Length, e.Message);
            return;
        }
        // Raised after _protoData is set, so a listener can call GetProtoData at once. It tells
        // that decryption worked, not that the bytes parse as the expected message.
        EventCenter.Invoke(EventNames.RequestSuccess);
    }

    protected override string DescribeError(string error) => error.Length > 0 ? $"code: {Status} err:{error}" : base.DescribeError(error);

    protected override string DescribeFailure() => $"{Error},code={Status}";
}
