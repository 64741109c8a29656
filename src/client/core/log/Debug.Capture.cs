using System.Globalization;

namespace Snoutkin.Client;

// What the program wrote last, for the log viewer and for whoever looks after a crash.
public static partial class Debug
{
    private const int MostCaught = 200;
    private static readonly Queue<string> Caught = new();

    /// <summary>The latest lines, oldest first.</summary>
    public static string[] CaughtLines
    {
        get
        {
            lock (Caught)
                return [.. Caught];
        }
    }

    /// <param name="onlyerror">Asks for less than everything; all lines are caught all the same.</param>
    public static void CatchLog(bool onlyerror)
    {
        enabled = true;
        UnCatchErrorLog();
        Engine.Log.Received += OnLogMessageReceivedThreaded;
        AppDomain.CurrentDomain.UnhandledException += OnUnresolvedExceptionHandler;
    }

    public static void UnCatchErrorLog()
    {
        Engine.Log.Received -= OnLogMessageReceivedThreaded;
        AppDomain.CurrentDomain.UnhandledException -= OnUnresolvedExceptionHandler;
    }

    private static void OnLogMessageReceivedThreaded(LogLine line) => Keep($"{line.Text}\n{line.Trace}");

    private static void OnUnresolvedExceptionHandler(object sender, UnhandledExceptionEventArgs args) =>
        Keep($"Exception:{sender}:{args.ExceptionObject}");

    private static void Keep(string text)
    {
        var now = Clock.LocalNow;
        var line = string.Create(CultureInfo.InvariantCulture, $"[{now:HH:mm:ss}.{now.Millisecond:D3}#{GameTime.Frame}]{text}");
        lock (Caught)
        {
            if (Caught.Count == MostCaught)
                Caught.Dequeue();
            Caught.Enqueue(line);
        }
    }
}
