/*
 * Sends one kind of protobuf message to the log server and lets concurrent callers share a single
 * request. The factory, parser and handler have to be set before the first GetResultAsync; the
 * query string is optional. The first caller goes through Run, Send and OnRequestFinished, while
 * the others only await the shared completion source. That source is the one piece of state that
 * changes between requests, and _gate guards it.
 */
using Google.Protobuf;

namespace Snoutkin.Client;

/// <summary>
/// A question to the log server that many may wait for: those who ask while it is on its way share the answer. The login keeps
/// a good one for ever.
/// </summary>
public sealed class HublineRequest<T, R>(string tag, string urlPath, bool cacheSuccessResult)
    where T : class, IMessage<T> where R : class, IMessage<R>
{
    private static readonly ITKLogger s_logger = TKLogger.GetLogger("HublineRequest");

    private readonly Lock _gate = new();
    private Func<CancellationToken, Task<T>> reqDataFactory = null!;
    private MessageParser<R> parser = null!;
    private Func<R, Task<bool>> rspHandler = null!;
    private Func<string>? queryStringFactory;
    /// <summary>
    /// Null when no request is on its way and no good answer is kept.
    /// </summary>
    private TaskCompletionSource<(bool Success, R? Reply)>? taskCompletionSource;

    public HublineRequest<T, R> RequestParam(Func<CancellationToken, Task<T>> factory)
    {
        reqDataFactory = factory;
        return this;
    }

    public HublineRequest<T, R> ResponseParser(MessageParser<R> value)
    {
        parser = value;
        return this;
    }

    /// <param name="factory">Makes what stands behind the "?" of the address.</param>
    public HublineRequest<T, R> QueryString(Func<string> factory)
    {
        queryStringFactory = factory;
        return this;
    }

    /// <param name="handler">Judges the reply.</param>
    public HublineRequest<T, R> OnResponse(Func<R, Task<bool>> handler)
    {
        rspHandler = handler;
        return this;
    }

    public async Task<(bool Success, R? Reply)> GetResultAsync(CancellationToken token)
    {
        TaskCompletionSource<(bool, R?)> result;
        bool isFirst;
        lock (_gate)
        {
            isFirst = taskCompletionSource == null;
            // Waiters go on asynchronously, so their code doesn't run inside SetResult in Run.
            result = taskCompletionSource ??= new(TaskCreationOptions.RunContinuationsAsynchronously);
        }
        s_logger.Debug(() => $"[{tag}] {(isFirst ? "create" : "reuse")} completion source");
        // Only the first caller's token counts. If making the request throws, that caller gets the
        // exception and those who share get (false, null).
        if (isFirst)
            await Run(result, token);
        return await result.Task;
    }

    /// <summary>Whatever happens, whoever waits gets an end.</summary>
    private async Task Run(TaskCompletionSource<(bool, R?)> result, CancellationToken token)
    {
        (bool Success, R? Reply) answer = default;
        try
        {
            answer = await OnRequestFinished(await Send(token));
        }
        finally
        {
            // Cleared before the result is set, so a waiter that asks again after a failure starts
            // a new request instead of getting the finished one.
            if (!cacheSuccessResult || !answer.Success)
                lock (_gate)
                    taskCompletionSource = null;
            result.SetResult(answer);
        }
    }

    private async Task<HublineAnswer> Send(CancellationToken token)
    {
        // The token reaches only the making of the request; once sent, it runs until it ends or
        // its own time limit is up.
        var request = await reqDataFactory(token);
        s_logger.Info(() => $"[{tag}] send request... {MessageLog.Describe(request)}");
        string address = $"{HublineCoreConfig.CGI_ROOT}/{urlPath}";
        // Logged without the query string, because the pull puts its access token there.
        s_logger.Debug(() => $"[{tag}] url {address}");
        return await HublineAnswer.Post(queryStringFactory == null ? address : address + "?" + queryStringFactory(), HublineAnswer.Bytes(TKProtoUtils.EncodeMessage(request)));
    }

    private async Task<(bool Success, R? Reply)> OnRequestFinished(HublineAnswer answer)
    {
        // Read has already logged the reason; default means (false, null).
        if (answer.Read(parser, s_logger, tag) is not { } reply)
            return default;
        try
        {
            return (await rspHandler(reply), reply);
        }
        catch (Exception e)
        {
            s_logger.Error(e);
            // A handler that throws counts as a failure, so the reply is handed on but not kept.
            return (false, reply);
        }
    }
}
