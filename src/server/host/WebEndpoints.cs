/*
 * Turns web requests into calls on the services. Map builds the pipeline once: a request passes
 * the refusal wrapper and the content faults, then the static files if there is a content folder,
 * then the routes. Account calls, game commands and log calls read their body and hand a delegate
 * to Answer, which asks for a fault first and runs the work only if that fault allows it. Socket
 * routes go through Accept, which keeps the request open while the serving task runs. Requests
 * share one changing number, the count of withheld answers.
 */
using System.Net.WebSockets;
using System.Security.Cryptography;
using Google.Protobuf;
using Microsoft.AspNetCore.Http.Features;
using Microsoft.Extensions.FileProviders;
using Snoutkin.Protocol;

namespace Snoutkin.Server;

/// <summary>Everything that begins as a web request: account service, forms, content and the openings of the three sockets.</summary>
internal sealed class WebEndpoints(Services services, Dispatcher dispatcher, LegacyRpc legacy, ServerOptions options)
{
    /// <summary>No honest form comes near it.</summary>
    public const int MaxBody = 1024 * 1024;

    /// <summary>Logs come while the disk is full, too.</summary>
    private static readonly FormOptions s_inMemory = new() { MemoryBufferThreshold = LogServer.LargestLog };

    /// <summary>
    /// MisbehaveWithContent tests this prefix alone, so requests under PicturePath take no fault
    /// there.
    /// </summary>
    private const string ContentPath = "/cdn";

    /// <summary>Some pictures are asked for beside the rest of the content.</summary>
    private const string PicturePath = "/app";

    /// <summary>
    /// Changed only in Withhold, whose finally block also counts down a wait that was cancelled.
    /// Requests run side by side, hence the interlocked access.
    /// </summary>
    private int _withheld;

    /// <summary>Requests whose answers will not come, or only when the clock has gone on. For tests: they need not wait for these.</summary>
    internal int Withheld => Volatile.Read(ref _withheld);

    public void Map(WebApplication app)
    {
        // Accept depends on this middleware: without it no request would count as a socket
        // request.
        app.UseWebSockets();
        // Stands around all that follows, so that a BadHttpRequestException from a later step ends
        // as its own status code.
        app.Use(RefuseBadRequests);
        // Before the static files, or a file on disk would be sent without a fault having its
        // turn.
        app.Use(MisbehaveWithContent);
        if (options.ContentFolder != null)
        {
            Serve(app, options.ContentFolder, ContentPath);
            // The leading slash has to go: Path.Combine drops the first part when the second is
            // rooted, and would give "/app" instead of a folder within the content.
            Serve(app, Path.Combine(options.ContentFolder, PicturePath[1..]), PicturePath);
        }
        // After the files: else a path that takes only posts would hide them.
        app.UseRouting();
        // Runs only when no static file answered that path, so a file on disk under "config" wins
        // over these bytes.
        app.MapGet(ContentPath + "/config/{file}", (string file) =>
            services.Content.File(file) is { } bytes ? Results.Bytes(bytes) : Results.NotFound());
        app.MapGet(ContentPath + "/img/{name}", SharedPicture);
        app.MapGet("/shareNew/share", (HttpContext context, string? time) => Results.Content(SharedPosts.Page(services.World, GameWords.Of(context), time ?? ""), "text/html; charset=utf-8"));
        // Each pass has its own page variable, so each handler keeps the page it was mapped with.
        foreach (var (path, page) in (ReadOnlySpan<(string, Func<GameWords, string>)>)[("/privacy", WebPages.Privacy), ("/news", WebPages.News), ("/store/apps/details", WebPages.Rating)])
            app.MapGet(path, (HttpContext context) => Results.Content(page(GameWords.Of(context)), "text/html; charset=utf-8"));
        CancellationToken stopping = app.Lifetime.ApplicationStopping;
        app.MapGet("/gateway", context => Accept(context, services.Gateway.Serve, stopping));
        app.MapGet("/broadcast", context => Accept(context, services.Broadcast.Serve, stopping));
        app.MapGet("/chat", context => Accept(context, services.Chat.Serve, stopping));
        app.MapPost("/accsrv/app_update", context => Account(context, services.Accounts.AppUpdate));
        app.MapPost("/accsrv/pre_login", context => Account(context, services.Accounts.PreLogin));
        new ReportSinks(options).Map(app);
        app.MapPost("/logsrv/api/{call}", AskLogServer);
        new CheckoutPages(services.World, options).Map(app);
        // A catch-all ranks below more specific routes whatever the order of the calls here, so it
        // gets the posts that none of them takes.
        app.MapPost("/{**path}", Post);
    }

    private static void Serve(WebApplication app, string folder, string path)
    {
        // PhysicalFileProvider throws when its folder does not exist.
        Directory.CreateDirectory(folder);
        // The provider needs an absolute path. Files whose ending has no known content type would
        // give 404 without ServeUnknownFileTypes.
        app.UseStaticFiles(new StaticFileOptions
        {
            FileProvider = new PhysicalFileProvider(Path.GetFullPath(folder)),
            RequestPath = path,
            ServeUnknownFileTypes = true,
        });
    }

    /// <summary>Pictures of what is shared are asked for by what it is; what has none of its own shows the islands.</summary>
    private IResult SharedPicture(string name)
    {
        // Made absolute because Results.File looks up a relative path in the web root.
        string folder = Path.Combine(Path.GetFullPath(options.ContentFolder ?? "."), "img");
        // "x.jpg" looks for "x.png", then for "Common.png"; a folder part in the name is dropped.
        // The empty default means that neither exists.
        string file = new[] { Path.GetFileNameWithoutExtension(name), "Common" }.Select(picture => Path.Combine(folder, picture + ".png")).FirstOrDefault(File.Exists, "");
        return file == "" ? Results.NotFound() : Results.File(file, "image/png");
    }

    /// <param name="stopping">Players are not waited for when the servers end.</param>
    private static async Task Accept(HttpContext context, Func<WebSocket, CancellationToken, Task> serve, CancellationToken stopping)
    {
        // A plain GET on a socket address gets 400, as accepting it would throw.
        if (!context.WebSockets.IsWebSocketRequest)
        {
            context.Response.StatusCode = StatusCodes.Status400BadRequest;
            return;
        }
        using WebSocket socket = await context.WebSockets.AcceptWebSocketAsync();
        // Either a lost connection or the end of the application cancels the serving.
        using var end = CancellationTokenSource.CreateLinkedTokenSource(context.RequestAborted, stopping);
        // Has to be awaited: the socket and the token source are disposed when this method
        // returns.
        await serve(socket, end.Token);
    }

    /// <summary>
    /// Decrypting happens within the work, so a fault that ignores or refuses the call acts even on
    /// an unreadable body. The garbled answer is a request message sealed with the right key: it
    /// decrypts, but is of the wrong type. A refusal has the form of AccPreLoginRsp for both
    /// account calls.
    /// </summary>
    private async Task Account(HttpContext context, Func<byte[], IMessage> handle)
    {
        byte[] body = await ReadBody(context);
        // Unreadable bodies throw while the work runs, before anything is written, so the status
        // can still be set.
        try
        {
            await Answer(context, NameOf(context),
                () =>
                {
                    IMessage reply = handle(PacketCipher.Decrypt(body, DeploymentKeys.Current.AccountKey));
                    // Has to come before Seal: afterwards the reply is only encrypted bytes.
                    services.Faults.Apply(reply.Descriptor.Name, reply);
                    return (Seal(reply), Task.CompletedTask);
                },
                code => Seal(new AccPreLoginRsp { Head = new RspHead { Code = code } }),
                Seal(new AccPreLoginReq()));
        }
        catch (Exception e) when (e is CryptographicException or InvalidProtocolBufferException)
        {
            options.Log($"[AccountService] unreadable body of {body.Length} bytes refused");
            context.Response.StatusCode = StatusCodes.Status400BadRequest;
        }
    }

    /// <summary>What the maker's kit in the clients tells and asks.</summary>
    private async Task AskLogServer(HttpContext context)
    {
        string call = (string)context.Request.RouteValues["call"]!;
        // Has to be set before the first read of the body; after that the limit can no longer be
        // changed.
        context.Features.GetRequiredFeature<IHttpMaxRequestBodySizeFeature>().MaxRequestBodySize = LogServer.LargestLog;
        IFormCollection? form = context.Request.HasFormContentType ? await context.Request.ReadFormAsync(s_inMemory, context.RequestAborted) : null;
        // Reading a form uses up the body, so the raw bytes are read only when there is no form,
        // and are empty otherwise.
        byte[] body = form == null ? await ReadBody(context) : [];
        try
        {
            // The garbled answer 0xFF announces a further byte that never comes, so it cannot be
            // parsed as a message.
            await Answer(context, NameOf(context),
                () => (services.Logs.Answer(call, context.Request.Query, form, body).ToByteArray(), Task.CompletedTask),
                static code => LogServer.Refuse(code).ToByteArray(), [0xFF]);
        }
        catch (InvalidProtocolBufferException e)
        {
            // This constructor sets status 400, which RefuseBadRequests then sends.
            throw new BadHttpRequestException(e.Message);
        }
    }

    private static byte[] Seal(IMessage message) => PacketCipher.Encrypt(message.ToByteArray(), DeploymentKeys.Current.AccountKey);

    private async Task Post(HttpContext context)
    {
        string path = NameOf(context);
        Form form = Form.Parse(await ReadBody(context));
        // A missing session is not answered here but within the work below, so that faults act on
        // such requests too.
        Session? session = services.Sessions.ByKeys(form.Number("_uid"), form.Text("_mtkey"), form.Text("_skey"));
        if (session == null)
            options.Log($"[WebEndpoints] {path} with wrong keys refused");
        // All older-style commands share one address; faults tell them apart by number.
        await Answer(context, path == LegacyRpc.Path ? $"rpc/{legacy.CommandOf(form)}" : path,
            () => session == null ? (Refuse((int)BASE_ERROR_CODE.ErrCodeServerAuth), Task.CompletedTask)
                : path == LegacyRpc.Path ? legacy.Run(session, form)
                : dispatcher.Run(session, path, form),
            Refuse,
            "{}"u8.ToArray());
    }

    private byte[] Refuse(int code) => dispatcher.Envelope(Dispatcher.Refuse(code));

    /// <summary>Sends what the work gives, unless this request is one that shall go wrong.</summary>
    private async Task Answer(HttpContext context, string what, Func<(byte[] Answer, Task Leaves)> work, Func<int, byte[]> refuse, byte[] garbled)
    {
        // Asked for once in a request, under the trimmed path or, for older-style commands, "rpc/"
        // and the number.
        Fault? fault = services.Faults.Take(what);
        // These two end the request before the work runs, so it changes nothing. LoseAnswer,
        // further down, loses the reply only after the work has taken effect.
        if (fault?.Kind is FaultKind.Ignore or FaultKind.Cut)
        {
            await Misbehave(context, fault);
            return;
        }
        (byte[] answer, Task leaves) = fault?.Kind == FaultKind.Refuse ? (refuse((int)fault.Value), Task.CompletedTask) : work();
        // The work has run by now; only its answer is held back until this task is done.
        await Withhold(leaves);
        // Late waits and gives false, so the answer still goes out below. LoseAnswer and Rubbish
        // give true and end here.
        if (fault?.Kind is FaultKind.LoseAnswer or FaultKind.Late or FaultKind.Rubbish && await Misbehave(context, fault))
            return;
        // Garble keeps the effects of the work and exchanges only the bytes sent.
        await context.Response.Body.WriteAsync(fault?.Kind == FaultKind.Garble ? garbled : answer, context.RequestAborted);
    }

    private async Task MisbehaveWithContent(HttpContext context, RequestDelegate next)
    {
        // The prefix is cut off: a fault for "/cdn/config/a" is taken under the name "config/a".
        Fault? fault = context.Request.Path.StartsWithSegments(ContentPath, out PathString file) ? services.Faults.Take(file.Value!.Trim('/')) : null;
        if (fault == null || !await Misbehave(context, fault))
            await next(context);
    }

    /// <summary>Does what a fault asks for on the level of a web request.</summary>
    /// <returns>True when the request is over.</returns>
    private async Task<bool> Misbehave(HttpContext context, Fault fault)
    {
        switch (fault.Kind)
        {
            case FaultKind.Cut:
                context.Abort();
                return true;
            case FaultKind.Ignore or FaultKind.LoseAnswer:
                // Lasts until the client gives up. The continuation swallows the cancellation, so
                // the wait ends normally and the request counts as over.
                await Withhold(Task.Delay(Timeout.InfiniteTimeSpan, context.RequestAborted).ContinueWith(_ => { }, TaskScheduler.Default));
                return true;
            case FaultKind.Late:
                // Runs on the server's own clock, which a test may have to move on. If the client
                // leaves first, the cancellation is thrown and RefuseBadRequests catches it.
                await Withhold(Task.Delay(TimeSpan.FromSeconds(fault.Value), options.Time, context.RequestAborted));
                return false;
            // Garble gets here only for content, since Answer has garbled bytes of its own and
            // does not call this method for it.
            case FaultKind.Rubbish or FaultKind.Garble:
                await context.Response.WriteAsync("no answer that anybody understands", context.RequestAborted);
                return true;
            case FaultKind.Refuse:
                // For content only, as Answer builds its own refusals. A value of 503 is sent as
                // it is, while 7 becomes 404.
                context.Response.StatusCode = fault.Value is >= 400 and < 600 ? (int)fault.Value : StatusCodes.Status404NotFound;
                return true;
            default:
                return false;
        }
    }

    private async Task Withhold(Task wait)
    {
        // Finished tasks are not counted, so Withheld shows only requests that really wait.
        if (wait.IsCompleted)
            return;
        Interlocked.Increment(ref _withheld);
        try
        {
            await wait;
        }
        finally
        {
            Interlocked.Decrement(ref _withheld);
        }
    }

    private async Task RefuseBadRequests(HttpContext context, RequestDelegate next)
    {
        try
        {
            await next(context);
        }
        catch (BadHttpRequestException e)
        {
            options.Log($"[WebEndpoints] {NameOf(context)} refused: {e.Message}");
            context.Response.StatusCode = e.StatusCode;
        }
        catch (OperationCanceledException) when (context.RequestAborted.IsCancellationRequested)
        {
            // The client did not wait for the answer.
        }
    }

    /// <summary>
    /// "/feedbackv2/get/" becomes "feedbackv2/get", the form in which features register their
    /// addresses.
    /// </summary>
    private static string NameOf(HttpContext context) => context.Request.Path.Value!.Trim('/');

    /// <summary>
    /// Gives an empty array for an empty body. A body over the size limit makes the copy throw,
    /// which RefuseBadRequests turns into a status.
    /// </summary>
    internal static async Task<byte[]> ReadBody(HttpContext context)
    {
        using var body = new MemoryStream();
        await context.Request.Body.CopyToAsync(body, context.RequestAborted);
        return body.ToArray();
    }
}
