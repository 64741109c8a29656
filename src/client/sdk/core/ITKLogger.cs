namespace Snoutkin.Client;

/// <summary>One place of the kit that writes lines. Functions that make a text are only called when somebody will read it.</summary>
public interface ITKLogger
{
    ITKLogger WithExtraTag(string tag);
    ITKLogger WithPrefixTag(string tag);
    void Write(TKLogLevel level, string? message, Exception? exception);

    void Debug(Func<string> message) { if (canLogDebug) Debug(message()); }
    void Debug(string message) => Write(TKLogLevel.DEBUG, message, null);
    void Debug(Exception exception) => Write(TKLogLevel.DEBUG, null, exception);
    void Debug(string message, Exception exception) => Write(TKLogLevel.DEBUG, message, exception);

    void Info(Func<string> message) { if (canLogInfo) Info(message()); }
    void Info(string message) => Write(TKLogLevel.INFO, message, null);
    void Info(Exception exception) => Write(TKLogLevel.INFO, null, exception);
    void Info(string message, Exception exception) => Write(TKLogLevel.INFO, message, exception);

    void Event(Func<string> message) { if (canLogEvent) Event(message()); }
    void Event(string message) => Write(TKLogLevel.EVENT, message, null);
    void Event(Exception exception) => Write(TKLogLevel.EVENT, null, exception);
    void Event(string message, Exception exception) => Write(TKLogLevel.EVENT, message, exception);

    void Warn(Func<string> message) { if (canLogWarn) Warn(message()); }
    void Warn(string message) => Write(TKLogLevel.WARN, message, null);
    void Warn(Exception exception) => Write(TKLogLevel.WARN, null, exception);
    void Warn(string message, Exception exception) => Write(TKLogLevel.WARN, message, exception);

    void Error(Func<string> message) { if (canLogError) Error(message()); }
    void Error(string message) => Write(TKLogLevel.ERROR, message, null);
    void Error(Exception exception) => Write(TKLogLevel.ERROR, null, exception);
    void Error(string message, Exception exception) => Write(TKLogLevel.ERROR, message, exception);

    bool canLogDebug => TKLogger.GetLevel() <= TKLogLevel.DEBUG;
    bool canLogInfo => TKLogger.GetLevel() <= TKLogLevel.INFO;
    bool canLogWarn => TKLogger.GetLevel() <= TKLogLevel.WARN;
    bool canLogEvent => TKLogger.GetLevel() <= TKLogLevel.EVENT;
    bool canLogError => TKLogger.GetLevel() <= TKLogLevel.ERROR;
}
