using System.ComponentModel;
using System.Globalization;
using System.Text;

namespace Snoutkin.Client;

/// <summary>From the least to the most important: events pass where warnings do not.</summary>
public enum TKLogLevel
{
    [Description("Debug")] DEBUG = 1,
    [Description("Info")] INFO = 2,
    [Description("Warning")] WARN = 4,
    [Description("Event")] EVENT = 5,
    [Description("Error")] ERROR = 6,
}

public interface ITKLoggerOutput
{
    void Log(TKLogLevel level, string text);
}

/// <summary>Writes everything as ordinary lines: a fault of the kit is none of the game.</summary>
public sealed class TKConsoleLoggerOutput : ITKLoggerOutput
{
    public void Log(TKLogLevel level, string text) => Engine.Log.Info(text);
}

/// <summary>The log lines of the maker's kit, each with its time and where it comes from.</summary>
public sealed class TKLogger(string tag) : ITKLogger
{
    private const int MAX_STACKTRACE_LENGTH = 4096, ANDROID_PAGE_LENGTH = 900, BuilderCapacity = 8192, MostBuilders = 100;
    private const string DATE_TIME_FORMAT = "HH:mm:ss.fff";

    private static readonly Lock s_gate = new();
    private static readonly ITKPool<StringBuilder> StringBuilderPool =
        new TKPool<StringBuilder>(new ConstructorFactory<StringBuilder>().WithArgs(BuilderCapacity), 0, MostBuilders).SetOnRecycleProcessor(static text =>
        {
            text.Clear();
            return true;
        });

    // A new one for each output: others may be writing.
    private static volatile ITKLoggerOutput[] s_outputList = [new TKConsoleLoggerOutput()];
    private static volatile TKLogLevel s_level = TKLogLevel.WARN;
    private static volatile bool s_logThreadIdEnabled, s_logFrameSeqNumberEnabled;

    private string? _extraTag, _prefixTag;

    public string Tag { get; } = tag;

    /// <summary>Called like the class that writes.</summary>
    public static ITKLogger GetLogger<T>() => GetLogger(typeof(T).Name);
    public static ITKLogger GetLogger<T>(T writer) where T : class => GetLogger(writer.GetType().Name);
    public static ITKLogger GetLogger(string tag) => new TKLogger(tag).WithPrefixTag("Hubline");

    public static TKLogLevel GetLevel() => s_level;

    public static void SetLevel(TKLogLevel level)
    {
        Engine.Log.Warning($"Set Log level to ==> {level}");
        s_level = level;
    }

    /// <summary>The same one twice counts once.</summary>
    public static void AddLoggerOutput(ITKLoggerOutput output)
    {
        lock (s_gate)
            if (!s_outputList.Contains(output))
                s_outputList = [.. s_outputList, output];
    }

    public static void SetLogThreadIdEnable(bool isEnabled) => s_logThreadIdEnabled = isEnabled;
    public static void SetLogFrameSeqNumberEnable(bool isEnabled) => s_logFrameSeqNumberEnabled = isEnabled;

    public ITKLogger WithExtraTag(string tag)
    {
        _extraTag = tag;
        return this;
    }

    public ITKLogger WithPrefixTag(string tag)
    {
        _prefixTag = tag;
        return this;
    }

    public void Write(TKLogLevel level, string? message, Exception? exception)
    {
        if (level < s_level)
            return;
        var text = StringBuilderPool.Retrive()!;
        AppendHead(text, level);
        if (!string.IsNullOrWhiteSpace(message))
            text.Append(' ').Append(message);
        if (exception != null)
        {
            string trace = exception.StackTrace ?? "";
            text.Append('\n').Append(exception.GetType().Name).Append(':').Append(exception.Message).Append('\n')
                .Append(trace, 0, Math.Min(trace.Length, MAX_STACKTRACE_LENGTH));
        }
        Deliver(level, text);
        StringBuilderPool.Recycle(text);
    }

    private void AppendHead(StringBuilder text, TKLogLevel level)
    {
        var offset = Clock.Provider.LocalTimeZone.GetUtcOffset(Clock.UtcNow);
        text.Append(CultureInfo.InvariantCulture, $"{Clock.UtcNow.ToString(DATE_TIME_FORMAT, CultureInfo.InvariantCulture)}{(offset < TimeSpan.Zero ? '-' : '+')}{Math.Abs(offset.Hours):D2}")
            .Append('[').Append(level.GetDescription()).Append(']');
        if (s_logFrameSeqNumberEnabled)
            text.Append("[F:").Append(GameTime.Frame).Append(']');
        if (s_logThreadIdEnabled)
            text.Append("[T:").Append(Environment.CurrentManagedThreadId).Append(']');
        foreach (string? tag in (ReadOnlySpan<string?>)[_prefixTag, Tag, _extraTag])
            if (!string.IsNullOrWhiteSpace(tag))
                text.Append('[').Append(tag).Append(']');
    }

    /// <summary>Long texts go out in pages, because some system logs cut them off.</summary>
    private static void Deliver(TKLogLevel level, StringBuilder text)
    {
        int pages = (text.Length + ANDROID_PAGE_LENGTH - 1) / ANDROID_PAGE_LENGTH;
        for (int page = 0; page < pages; page++)
        {
            int start = page * ANDROID_PAGE_LENGTH;
            string part = text.ToString(start, Math.Min(ANDROID_PAGE_LENGTH, text.Length - start));
            foreach (var output in s_outputList)
                output.Log(level, pages == 1 ? part : $"[{page + 1}/{pages}]{part}");
        }
    }
}
