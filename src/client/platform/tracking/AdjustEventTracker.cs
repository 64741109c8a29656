using System.Globalization;

namespace Snoutkin.Client;

/// <summary>Knows the events that the attribution service wants to hear of. Without its tokens in the configuration there are none.</summary>
public sealed class AdjustEventTracker
{
    private const int SecondsPerDay = 86_400;

    private readonly Dictionary<string, string> _trackEventDict = GameConfig.AttributionEvents;

    public AdjustEventTracker() => Attribution.Service.Start(GameConfig.AttributionApp);

    public static AdjustEventReportParams ExtractDeviceIDs() =>
        new() { AdjustId = Attribution.Service.DeviceId, trackerName = Attribution.Service.TrackerName ?? "" };

    public void TrackEvent(string key, Dictionary<string, string>? eventParam = null)
    {
        if (!_trackEventDict.TryGetValue(key, out var token))
            return;
        var parameters = new Dictionary<string, string>(eventParam ?? []);
        if (key is GameTrackerEventName.CompletedRegistration or GameTrackerEventName.Login)
            parameters.TryAdd("userid", Global.UserData.Uid.ToString(CultureInfo.InvariantCulture));
        Attribution.Service.Track(new AttributionEvent(token, parameters));
        Debug.Log($"[AdjustEventTracker] {key}");
    }

    public void CompleteRegistration()
    {
        TrackEvent(GameTrackerEventName.CompletedRegistration);
        DevicePrefs.SetString(PrefsKeys.RegisterDate, Clock.UtcSeconds.ToString(CultureInfo.InvariantCulture));
    }

    /// <summary>Tells of players who are still there on the second and on the seventh day.</summary>
    public void Login()
    {
        if (!long.TryParse(DevicePrefs.GetString(PrefsKeys.RegisterDate), CultureInfo.InvariantCulture, out long registered))
            return;
        switch ((Clock.UtcSeconds - registered) / SecondsPerDay)
        {
            case 1:
                TrackEvent(GameTrackerEventName.D2Retention);
                break;
            case 6:
                TrackEvent(GameTrackerEventName.D7Retention);
                break;
        }
    }

    public void AchieveLevel() => TrackEvent(GameTrackerEventName.AchievedLevel);

    /// <param name="islandId">The island that the player has moved on to.</param>
    public void PassIsland(int islandId) => TrackEvent($"{GameTrackerEventName.PassIsland}{islandId - 1}");
}
