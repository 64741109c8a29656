using System.Net.Http.Headers;
using Google.Protobuf;

namespace Snoutkin.Client;

/// <summary>What came back for a message to the log server.</summary>
public readonly record struct HublineAnswer(int Status, string Error, byte[] Body)
{
    private const int UsualSeconds = 60, MostBytes = 1 << 20;

    public bool IsSuccess => IsGood(Status) && Error.Length == 0 && Body.Length > 0;

    public static bool IsGood(int status) => status is (>= 200 and < 300) or 304;

    /// <param name="body">Belongs to the request from now on.</param>
    public static async Task<HublineAnswer> Post(string address, HttpContent body, float seconds = UsualSeconds)
    {
        using var own = body;
        if (!HublineCoreConfig.IsSafe(address))
            return new HublineAnswer(0, "this address may not have it", []);
        using var request = WebRequest.Send(HttpMethod.Post, address, body, seconds: seconds, mostBytes: MostBytes);
        await request.Finished;
        return new HublineAnswer(request.Status, request.Error, request.Bytes);
    }

    public static HttpContent Bytes(byte[] bytes) => new ByteArrayContent(bytes) { Headers = { ContentType = new MediaTypeHeaderValue("application/octet-stream") } };

    /// <summary>Reads the reply, or says in the log why there is none.</summary>
    public T? Read<T>(MessageParser<T> parser, ITKLogger logger, string what) where T : class, IMessage<T>
    {
        if (IsSuccess)
        {
            try
            {
                var reply = parser.ParseFrom(Body);
                logger.Info(() => $"{what} response: {MessageLog.Describe(reply)}");
                return reply;
            }
            catch (InvalidProtocolBufferException e)
            {
                logger.Warn(e);
            }
        }
        else
        {
            logger.Warn(Status == 0 ? $"{what} response is null" : $"{what} failed. status code: {Status}, msg: {Error}");
        }
        return null;
    }
}

/// <summary>
/// A question to the log server that many may wait for: those who ask while it is on its way share the answer. The login keeps
/// a good one for ever.
/// </summary>
public sealed class HublineRequest<T, R>(string tag, string urlPath, bool cacheSuccessResult, MessageParser<R> parser)
    where T : class, IMessage<T> where R : class, IMessage<R>
{
    private static readonly ITKLogger s_logger = TKLogger.GetLogger("HublineRequest");

    private readonly Lock _gate = new();
    private TaskCompletionSource<(bool Success, R? Reply)>? taskCompletionSource;

    public required Func<Task<T>> RequestParam { get; init; }

    /// <summary>Judges the reply.</summary>
    public required Func<R, Task<bool>> OnResponse { get; init; }

    /// <summary>What stands behind the "?" of the address.</summary>
    public Func<string>? QueryString { get; init; }

    public async Task<(bool Success, R? Reply)> GetResultAsync()
    {
        TaskCompletionSource<(bool, R?)> result;
        bool isFirst;
        lock (_gate)
        {
            isFirst = taskCompletionSource == null;
            result = taskCompletionSource ??= new(TaskCreationOptions.RunContinuationsAsynchronously);
        }
        if (isFirst)
            await Run(result);
        return await result.Task;
    }

    /// <summary>Whatever happens, whoever waits gets an end.</summary>
    private async Task Run(TaskCompletionSource<(bool, R?)> result)
    {
        (bool Success, R? Reply) answer = default;
        try
        {
            answer = await Exchange();
        }
        finally
        {
            if (!cacheSuccessResult || !answer.Success)
                lock (_gate)
                    taskCompletionSource = null;
            result.SetResult(answer);
        }
    }

    private async Task<(bool Success, R? Reply)> Exchange()
    {
        var request = await RequestParam();
        s_logger.Info(() => $"[{tag}] send request... {MessageLog.Describe(request)}");
        string address = $"{HublineCoreConfig.CGI_ROOT}/{urlPath}{(QueryString == null ? "" : "?" + QueryString())}";
        var answer = await HublineAnswer.Post(address, HublineAnswer.Bytes(request.ToByteArray()));
        if (answer.Read(parser, s_logger, tag) is not { } reply)
            return default;
        try
        {
            return (await OnResponse(reply), reply);
        }
        catch (Exception e)
        {
            s_logger.Error(e);
            return (false, reply);
        }
    }
}
