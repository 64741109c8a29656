namespace Snoutkin.Client;

/// <summary>Whether ordinary log lines carry their place in the code.</summary>
public sealed class GameCommandLoggingSetting : ObjectSingleton<GameCommandLoggingSetting>
{
    public void Handle(string status) => EnableStackTrace(status.Trim().Equals("on", StringComparison.OrdinalIgnoreCase));

    public void EnableStackTrace(bool status) => Log.TraceAll = status;
}
