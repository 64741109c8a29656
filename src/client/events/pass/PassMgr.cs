using System.Collections;
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>The season pass: medals from the wheel, levels that they open, and a gold track for those who buy it.</summary>
public sealed partial class PassMgr : MonoSingleton<PassMgr>
{
    private const string DayFormat = "yyyy-MM-dd";

    private bool isLoadedConfig;

    public ActivityData? ActData { get; private set; }
    public PassRuntimeData Data { get; } = new();

    /// <summary>What the shop asks for the gold track.</summary>
    public ProductItemData? CurProductItemData { get; private set; }

    /// <summary>Rows open one after the other: how long the next one waits.</summary>
    public float RefreshListItemDelay { get; set; }

    // Rows come and go while the list moves; a new one joins in what is going on.
    public bool IsPlayingBoostAction { get; set; }
    public bool IsPlayingUnlockPassAction { get; set; }
    public bool HideItemLight { get; set; }
    public bool DontPlayListEnter { get; set; }

    protected override (string Name, Action<object?> Handler)[] Listeners =>
    [
        (EventNames.LoginSuccess, OnLoginSuccess),
        (EventNames.OnWheelRotateFinish, OnWheelRotateFinish),
        (EventNames.OpenNextOrbelleEvent, _ => Data.UpdateAllLevelData()),
        (EventNames.ConfigChangeEvent, _ => isLoadedConfig = false),
    ];

    public void InitMgr(ActivityData record)
    {
        ActData = record;
        StartRoutine(Prepare());

        IEnumerator Prepare()
        {
            yield return LoadConfig();
            yield return RequestPassInfo(null, false);
            record.RefreshNoticeStatus();
            // After a lost answer, or when the next season has begun, an open window shows what is true now.
            EventCenter.Invoke(EventNames.PassClaimAllRewards);
        }
    }

    private void OnLoginSuccess(object? _)
    {
        if (ActData is { IsActive: true })
            StartRoutine(LoadConfig());
    }

    private IEnumerator LoadConfig()
    {
        if (isLoadedConfig)
            yield break;
        // The rewards' coins are counted with the shop's copy of this table.
        yield return PurchaseMgr.Instance.GetCoefficientConfig(static _ => { });
        foreach (var (table, handler) in new (string, Action<object>)[]
        {
            (ConfigKeys.SnoutkinCoefficientConfig, Data.ParseCoefficientConfig),
            (ConfigKeys.SnoutkinPassRewardConfig, Data.ParseRewardConfig),
            (ConfigKeys.SnoutkinPassBaseConfig, Data.ParseBaseConfig),
            (ConfigKeys.SnoutkinPassChannelMedalConfig, Data.ParseExpConfig),
        })
            yield return ConfigCenterMgr.Instance.RequestConfig(table, handler);
        isLoadedConfig = true;
    }

    public bool IsEventOnline => ActData is { LeftSecond: > 0 };

    public void ShowPass()
    {
        if (!Global.IsNoviceGuide())
            StartRoutine(Show());

        IEnumerator Show()
        {
            yield return LoadConfig();
            yield return RequestPassInfo(null, false);
            yield return UIManager.Instance.OpenWin(WinID.UIPass);
        }
    }

    /// <summary>Offers the gold track, as often as the server wants it.</summary>
    public void ShowUnlockPass()
    {
        if (!Global.IsNoviceGuide() && ActivityCenterMgr.Instance.GetActivityData(ActivityName.Pass) is { IsActive: true })
            StartRoutine(Offer());

        IEnumerator Offer()
        {
            yield return LoadConfig();
            yield return RequestPassInfo(null, true);
            if (!Data.PassUnlock && Data.PopLimit > 0 && Data.PopTimes < Data.PopLimit)
                FreeScreen.WhenFree(0, null, static () => UIManager.Instance.OpenWin(WinID.UnlockPassMedalPopup, static _ => FreeScreen.BeginPause()));
        }
    }

    public void DoActivePass()
    {
        Data.ActivePass();
        EventCenter.Invoke(EventNames.PassActivePass);
    }

    public void DelayDo(Action? action, float seconds)
    {
        StartRoutine(Wait());

        IEnumerator Wait()
        {
            yield return Yielders.GetWaitForSeconds(seconds);
            action?.Invoke();
        }
    }

    public static void ShowTips(string text) => PopupTip.Show(text);

    public static void ShowEventEndTips(Action? callback) =>
        UICommonDialog.Show(Language.GetText("UIPass.ActEnd.Content"), Language.GetText("UIPass.ActEnd.Title"), callback);

    private static string BuyTipsKey => StringUtils.Format("BuyPassTipsPopup_{0}_{1}", Clock.LocalNow.ToString("yyyyMMdd", CultureInfo.InvariantCulture), Global.UserData.Uid);

    public bool CanPopupBuyPassTipsToday()
    {
        int popupToday = UserPrefs.GetInt(BuyTipsKey, 0);
        Debug.Log(StringUtils.Format("key: {0} popupToday: {1} MaxPopTime: {2}", BuyTipsKey, popupToday, Data.MaxPopTime));
        return popupToday < Data.MaxPopTime;
    }

    public void ShowBuyPassTips()
    {
        UserPrefs.SetInt(BuyTipsKey, UserPrefs.GetInt(BuyTipsKey, 0) + 1);
        UserPrefs.Save();
        UIManager.Open(WinID.UIPassBuyPassTips);
    }

    private static string Today => Clock.LocalNow.ToString(DayFormat, CultureInfo.InvariantCulture);
    public static bool IsFreshDay(string key) => UserPrefs.GetString(key) != Today;
    public static void SetFinishDay(string key) => UserPrefs.SetString(key, Today);
}
