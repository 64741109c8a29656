using System.Diagnostics;
using System.Text;
using EngineLog = Snoutkin.Engine.Log;

namespace Snoutkin.Client;

/// <summary>
/// Where the game writes its log lines. Ordinary lines only while <see cref="enabled"/> is on: callers test it
/// themselves before they build an expensive text. Errors always.
/// </summary>
public static partial class Debug
{
    public static bool enabled;

    private static readonly HashSet<string> s_told = [];

    [ThreadStatic] private static StringBuilder? _builderCache;

    private static int Now => NewDays.UnixTimeStampUTC(Clock.UtcNow);

    public static void Log(object? message)
    {
        if (enabled)
            EngineLog.Info($"[{Now}] {message}");
    }

    public static void Log(params object?[] messages)
    {
        if (enabled)
            EngineLog.Info($"[{Now}]  {BuildParamString(messages)}");
    }

    public static void LogWarning(object? message)
    {
        if (enabled)
            EngineLog.Warning($"[{Now}] {message}");
    }

    public static void LogWarning(params object?[] messages)
    {
        if (enabled)
            EngineLog.Warning($"[{Now}] {BuildParamString(messages)}");
    }

    public static void LogWithTag(string tag, object? msg)
    {
        if (enabled)
            EngineLog.Info(StringUtils.Format("[{0}][{1}] {2}", Now, tag, msg));
    }

    /// <summary>For mistakes that would be made again and again.</summary>
    public static void LogErrorOnce(string message)
    {
        if (s_told.Add(message))
            LogError(message);
    }

    public static void LogError(object? message) => WriteError(message?.ToString(), new StackTrace(1, true));

    public static void LogError(params object?[] messages) => WriteError(BuildParamString(messages), new StackTrace(1, true));

    private static void WriteError(string? message, StackTrace trace) =>
        EngineLog.Write(LogLevel.Error, $"[{Now}]{message}\n{trace}");

    private static string BuildParamString(object?[] messages)
    {
        var text = (_builderCache ??= new StringBuilder(4096)).Clear();
        foreach (var message in messages)
            text.Append(message).Append(' ');
        return text.ToString();
    }

    public static void LogInfo(object? message, object? context = null)
    {
        if (enabled)
            EngineLog.Info(About(context, message?.ToString()));
    }

    public static void LogFormat(string format, params object?[] args) => LogFormat(null, format, args);

    public static void LogFormat(Component? context, string format, params object?[] args)
    {
        if (enabled)
            EngineLog.Info(About(context, StringUtils.Format(format, args)));
    }

    public static void LogWarningFormat(string format, params object?[] args) => LogWarningFormat(null, format, args);

    public static void LogWarningFormat(Component? context, string format, params object?[] args)
    {
        if (enabled)
            EngineLog.Warning(About(context, StringUtils.Format(format, args)));
    }

    public static void LogErrorFormat(string format, params object?[] args) => LogErrorFormat(null, format, args);

    public static void LogErrorFormat(Component? context, string format, params object?[] args) =>
        EngineLog.Error(About(context, StringUtils.Format(format, args)));

    public static void LogException(Exception exception, object? context = null) =>
        EngineLog.Exception(exception, context?.ToString() ?? "");

    /// <summary>The place in the scene that a line is about stands in front of it.</summary>
    private static string About(object? context, string? text) => context switch
    {
        null => text ?? "",
        Component component => $"({component.Node}) {text}",
        _ => $"({context}) {text}",
    };

    /// <summary>Writes a text that is too long for one line as several.</summary>
    public static void LogWithSegment(string content, int section)
    {
        if (section < 1 || !enabled)
            return;
        int length = content.Length / section;
        for (int i = 0; i < section - 1; i++)
            LogWarning(content.Substring(i * length, length));
        LogWarning(content[((section - 1) * length)..]);
    }

    public static void EnableDebugLog(bool status) => enabled = status;
}
