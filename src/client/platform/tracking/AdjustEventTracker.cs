using System.Globalization;

namespace Snoutkin.Client;

/// <summary>Knows the events that the attribution service wants to hear of. Without its tokens in the configuration there are none.</summary>
public sealed class AdjustEventTracker
{
    private const int SecondsPerDay = 86_400;

    private string _appToken = "";
    private Dictionary<string, string> _trackEventDict = [];

    public AdjustEventTracker()
    {
        SetupBrevixEvent();
        Attribution.Service.Start(_appToken);
    }

    private void SetupBrevixEvent() => (_appToken, _trackEventDict) = (GameConfig.AttributionApp, GameConfig.AttributionEvents);

    public static AdjustEventReportParams ExtractDeviceIDs() =>
        new() { AdjustId = Attribution.Service.DeviceId, trackerName = Attribution.Service.TrackerName ?? "" };

    public void TrackEvent(string key, Dictionary<string, string>? eventParam = null)
    {
        if (!_trackEventDict.TryGetValue(key, out var token))
            return;
        var parameters = new Dictionary<string, string>(eventParam ?? []);
        var trackedEvent = new AttributionEvent(token, parameters);
        OnEventTracking(trackedEvent, key);
        Attribution.Service.Track(trackedEvent);
        Debug.Log($"[AdjustEventTracker] {key}");
    }

    /// <summary>Two events say whose they are.</summary>
    private static void OnEventTracking(AttributionEvent trackedEvent, string eventName)
    {
        if (eventName is GameTrackerEventName.CompletedRegistration or GameTrackerEventName.Login)
            trackedEvent.CallbackParameters.TryAdd("userid", Global.UserData.Uid.ToString(CultureInfo.InvariantCulture));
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
