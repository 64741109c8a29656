using System.Globalization;
using Microsoft.AspNetCore.Http.Features;

namespace Snoutkin.Server;

/// <summary>Takes what clients tell beside the game: records for the data centre, which nobody here evaluates, and log files for support.</summary>
internal sealed class ReportSinks(ServerOptions options)
{
    /// <summary>A file of a client has a megabyte, and grows on the way.</summary>
    private const int LargestLog = 16 * 1024 * 1024;
    private const int MostLogs = 50;
    private const string FileEnd = ".txt";

    private readonly string _folder = Path.Combine(options.DataFolder, "logs");
    private readonly Lock _gate = new();

    private readonly SemaphoreSlim _turn = new(4);

    public void Map(WebApplication app)
    {
        app.MapPost("/report_cgi", static () => Results.Ok());
        app.MapPost("/api/log_report", (Delegate)TakeLog);
    }

    private async Task<IResult> TakeLog(HttpContext context)
    {
        // Clients need no session to send logs. A browser names the page that made it post, and no page has any.
        if (context.Request.Headers.Origin.Count > 0)
            return Results.StatusCode(StatusCodes.Status403Forbidden);
        context.Features.GetRequiredFeature<IHttpMaxRequestBodySizeFeature>().MaxRequestBodySize = LargestLog;
        await _turn.WaitAsync(context.RequestAborted);
        string coming = Path.Combine(_folder, Guid.NewGuid().ToString("N"));
        try
        {
            Directory.CreateDirectory(_folder);
            await using (FileStream file = File.Create(coming))
                await FormField.Save(context.Request.Body, "log", file, context.RequestAborted);
            return new FileInfo(coming).Length == 0 ? Results.BadRequest() : Results.Text(Store(coming).ToString(CultureInfo.InvariantCulture));
        }
        finally
        {
            File.Delete(coming);
            _turn.Release();
        }
    }

    /// <summary>Numbers go on rising while the oldest files make room.</summary>
    private int Store(string coming)
    {
        lock (_gate)
        {
            int[] numbers = [.. Directory.EnumerateFiles(_folder, "*" + FileEnd).Select(NumberOf).Order()];
            foreach (int old in numbers.SkipLast(MostLogs - 1))
                File.Delete(PathOf(old));
            int number = numbers.LastOrDefault() + 1;
            File.Move(coming, PathOf(number), overwrite: true);
            return number;
        }
    }

    private string PathOf(int number) => Path.Combine(_folder, number.ToString(CultureInfo.InvariantCulture) + FileEnd);

    private static int NumberOf(string path) => int.TryParse(Path.GetFileNameWithoutExtension(path), CultureInfo.InvariantCulture, out int number) ? number : 0;
}

/// <summary>Players tell which log files they have and under which numbers they were stored.</summary>
public sealed class LogReports : IFeature
{
    public void Register(Registry on)
    {
        on.Command<GameReportReq, GameReportRsp>(CMD.GameClientReportReq, static (_, _) => new GameReportRsp(), atOnce: true);
        on.Command<GameReportFileNameReq, GameReportFileNameRsp>(CMD.GameClientFileNamesReq, static (_, _) => new GameReportFileNameRsp(), atOnce: true);
    }
}
