namespace Snoutkin.Client;

public enum TKLogLevel { DEBUG, INFO, WARN, ERROR }

public static class TKLogger
{
    public static void SetLevel(TKLogLevel level) { }
}
