using System.Collections;

namespace Snoutkin.Client;

/// <summary>The small things that happen when a session starts and when a day begins, and the switches that the server sets for everybody.</summary>
public sealed partial class GameGeneralMiniLogicMgr : MonoSingleton<GameGeneralMiniLogicMgr>
{
    private const string logTag = "[GameGeneralMiniLogicMgr]";
    private const string TodayKey = "Today_Timestamp";
    private SnoutkinClientGeneralConfigAry? _clientGeneralConfigAry;
    private GameState? _loadingActiveState;

    protected override (string Name, Action<object?> Handler)[] Listeners =>
    [
        (EventNames.ConfigChangeEvent, OnConfigChangeHandle),
        (EventNames.TaskProgressEvent, OnTaskProgressHandle),
        (EventNames.LoginSuccess, OnLoginSuccHandler),
    ];

    protected override void OnEnable()
    {
        _loadingActiveState = GameStateMgr.Instance.LoadingActive;
        _loadingActiveState.OnValueChanged += OnLoadingActiveChanged;
    }

    protected override void OnDisable()
    {
        _loadingActiveState!.OnValueChanged -= OnLoadingActiveChanged;
    }

    private void OnLoginSuccHandler(object? _) => StartRoutine(CheckIsNewDay());

    /// <summary>Days are those of the whole world: they change at the same moment for everybody.</summary>
    private IEnumerator CheckIsNewDay()
    {
        while (true)
        {
            yield return Yielders.GetWaitForSeconds(1);
            string today = Clock.UtcNow.ToString("yyyy-MM-dd", System.Globalization.CultureInfo.InvariantCulture);
            string seen = UserPrefs.GetString(TodayKey);
            if (today == seen)
                continue;
            UserPrefs.SetString(TodayKey, today);
            Debug.Log(logTag + " not the same day!");
            if (seen.Length == 0)
                continue;
            Debug.Log(logTag + " CheckIsNewDay is true");
            EventCenter.Invoke(EventNames.NewDays);
            // Gifts and tasks of the day come with the events.
            Recount.Everything();
        }
    }

    private void OnConfigChangeHandle(object? _) => LoadClientGeneralConfig();

    public void LoadClientGeneralConfig() => StartRoutine(ConfigCenterMgr.Instance.RequestConfig<SnoutkinClientGeneralConfigAry>(
        ConfigKeys.SnoutkinClientGeneralConfig, OnClientGeneralConfigHandle));

    public void OnClientGeneralConfigHandle(object? table)
    {
        _clientGeneralConfigAry = table as SnoutkinClientGeneralConfigAry;
        EventCenter.Invoke(EventNames.OnGeneralConfigBack);
    }

    /// <summary>A switch or a number that the server sets for everybody; empty when it says nothing.</summary>
    public string GetClientGeneralConfigByKey(string key) =>
        _clientGeneralConfigAry?.Ary.FirstOrDefault(row => row.Key == key)?.Value ?? "";

    public void SetAutoSpineGuide(bool isGuide, int guideCount)
    {
        UserPrefs.SetString(PrefsKeys.AutoSpinGuideInfo, StringUtils.Format("{0}|{1}", isGuide, guideCount));
        UserPrefs.Save();
    }

    /// <summary>Whether the player has found out how to let the wheel spin by itself.</summary>
    public bool GetAutoSpineGuide() => ReadAutoSpinRecord().IsKnown;
    public int GetAutoSpineGuideCount() => ReadAutoSpinRecord().Count;

    private static (bool IsKnown, int Count) ReadAutoSpinRecord() =>
        UserPrefs.GetString(PrefsKeys.AutoSpinGuideInfo).Split('|') is [var flag, var number, ..]
        && bool.TryParse(flag, out bool isKnown) && int.TryParse(number, out int count) ? (isKnown, count) : default;

    public void ShowQuitPanel() => StartRoutine(UIManager.Instance.OpenWin(WinID.QuitGameDialog));

    /// <summary>Tells the server a little later that the player has really arrived.</summary>
    public void OnEnterMainSceneHandler() => Utils.DelayCall(static () => HTTP.SendRequest("after/login"), 5);
}
