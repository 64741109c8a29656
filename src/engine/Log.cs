namespace Snoutkin.Engine;

public enum LogLevel { Log, Warning, Error, Exception }

/// <summary>One line of the log, with the place of an error if there is one.</summary>
public readonly record struct LogLine(LogLevel Level, string Text, string Trace);

/// <summary>Where every part of the program writes its lines. Listeners may be called on any thread.</summary>
public static class Log
{
    public static event Action<LogLine>? Received;

    /// <summary>Gives every line its place in the code, not only errors. Slow: for a tester who asks for it.</summary>
    public static bool TraceAll { get; set; }

    public static void Info(string text) => Write(LogLevel.Log, text);
    public static void Warning(string text) => Write(LogLevel.Warning, text);
    public static void Error(string text) => Write(LogLevel.Error, text, Environment.StackTrace);
    public static void Exception(Exception error, string where = "") =>
        Write(LogLevel.Exception, $"{where}{(where.Length > 0 ? ": " : "")}{error.GetType().Name}: {error.Message}", error.StackTrace ?? "");

    public static void Write(LogLevel level, string text, string trace = "")
    {
        var listeners = Received;
        if (listeners == null)
            return;
        if (TraceAll && trace.Length == 0)
            trace = Environment.StackTrace;
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
        {
            try
            {
                listener(new LogLine(level, text, trace));
            }
            catch (Exception e)
            {
                // A listener that fails must not bring down whoever writes a line.
                Console.Error.WriteLine($"log listener failed: {e.Message}");
            }
        }
    }

    /// <summary>Runs one of many independent actions: its failure is logged and stops nobody else.</summary>
    public static void Guard(Action action, string where)
    {
        try
        {
            action();
        }
        catch (Exception e)
        {
            Exception(e, where);
        }
    }

    /// <summary>Calls every listener, also after one that fails.</summary>
    public static void GuardAll(Action? listeners, string where)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
            Guard(listener, where);
    }

    public static void GuardAll<T>(Action<T>? listeners, T value, string where)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
        {
            try
            {
                listener(value);
            }
            catch (Exception e)
            {
                Exception(e, where);
            }
        }
    }
}
