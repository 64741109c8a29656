namespace Snoutkin.Client;

/// <summary>One toast that waits or is shown.</summary>
public sealed class TopTipData(string message, float stayTime, Action? callback)
{
    public string message = message;

    /// <summary>Seconds between sliding in and out; cut while others wait.</summary>
    public float stayTime = stayTime;

    /// <summary>Goes by itself; otherwise it stays until it is told to hide.</summary>
    public bool autoHide = true;

    /// <summary>What a tap does.</summary>
    public Action? callback = callback;
}
