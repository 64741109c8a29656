namespace Snoutkin.Client;

/// <summary>Reports how players come to the game.</summary>
public sealed class GameTrackerMgr : MonoSingleton<GameTrackerMgr>
{
    /// <summary>None: a desktop has no attribution service.</summary>
    public AdjustParams? AdjustParams { get; private set; }

    public void ExtractAdjustDeviceIDs() { }
    public void TrackNewUserConversion(string step, Dictionary<string, string>? parameters = null) { }
    public void TrackUserRegistration() { }
    public void TrackIslandUpgrade(int islandId) { }
}

/// <summary>What an attribution service calls this device.</summary>
public sealed record AdjustParams(string googleAdid = "", string idfa = "", string AdjustId = "", string trackerName = "");
