namespace Snoutkin.Client;

/// <summary>Reports how players come to the game.</summary>
public sealed class GameTrackerMgr : MonoSingleton<GameTrackerMgr>
{
    public void TrackNewUserConversion(string step, Dictionary<string, string>? parameters = null) { }
}
