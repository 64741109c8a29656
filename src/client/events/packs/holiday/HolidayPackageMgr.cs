using System.Collections;
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>Offers three packages in a row, and shows them by itself once a day.</summary>
public sealed class HolidayPackageMgr : MonoSingleton<HolidayPackageMgr>
{
    private const string logTag = "[HolidayPackageMgr] ";
    private const string DayFormat = "yyyy-MM-dd";

    /// <summary>A package that the shop does not know must not close the door for good.</summary>
    private const float LongestWait = 10;

    private ActivityData? _actData;
    private bool needUpStage, _isRequesting, _uiChecked;
    private Routine? _holidayCorId;

    public HolidayPackageData HolidayPackData { get; } = new();

    protected override (string Name, Action<object?> Handler)[] Listeners =>
    [
        (EventNames.EnterMainScene, OnEnterMainScene),
        (EventNames.OnPackageBonusChanged, OnPackageBonusChanged),
    ];

    private void OnEnterMainScene(object? _)
    {
        if (!Global.IsNoviceGuide())
            StartRoutine(AutoShow());
    }

    private void OnPackageBonusChanged(object? change) => PackageBonusMgr.Instance.TakeNewPrices(change, ActivityName.HolidayPackage,
        () => HolidayPackData.stageDataList.ForEach(static stage => stage.SetProductData()));

    public void Init(ActivityData record)
    {
        _actData = record;
        RequestData();
    }

    public void RequestData()
    {
        if (!_isRequesting)
            StartRoutine(RequestHolidayPkgInfo());
    }

    /// <param name="callback">Gets whether the server has told the packages.</param>
    public IEnumerator RequestHolidayPkgInfo(Action<bool>? callback = null)
    {
        if (_isRequesting)
        {
            Debug.Log(logTag + "RequestHolidayPkgInfo rquesting return");
            yield break;
        }
        _isRequesting = true;
        yield return GameSocket.Ask<GameHolidayPackageRsp>(CMD.GameHolidayPackageReq, new GameHolidayPackageReq(), rsp =>
        {
            _isRequesting = false;
            if (rsp != null)
                HolidayPackData.Parse(rsp);
            callback?.Invoke(rsp != null && HolidayPackData.IsDataBack);
        });
    }

    public bool IsActActive() => _actData is { IsActive: true };
    public long LeftSeconds => _actData?.LeftSecond ?? 0;

    /// <summary>Takes the server's count after a purchase, and tells the window when the rewards have been shown.</summary>
    /// <param name="stage">The one that was bought: its new count may have come with the list of events already.</param>
    public void AddBuyTimes(int stage) => StartRoutine(TakeCount(stage));

    private IEnumerator TakeCount(int stage)
    {
        // Paid after the end: the goods are all there is.
        if (!IsActActive())
            yield break;
        // What was asked before the purchase does not know of it.
        yield return Wait.While(() => _isRequesting);
        yield return PurchaseCount.Take(RequestHolidayPkgInfo);
        needUpStage |= HolidayPackData.CurrentStage > stage;
        bool isLast = HolidayPackData.FinishAll;
        yield return PlayAnim();
        if (isLast)
            _actData?.SetDoneStatus(true);
    }

    public IEnumerator PlayAnim()
    {
        yield return Wait.While(static () => RewardMgr.Instance.IsDisplayingReward);
        var param = new HolidayPkgBuyTimesChangeParam(needUpStage);
        needUpStage = false;
        EventCenter.Invoke(EventNames.HolidayPkgBuyTimesChange, param);
    }

    public Routine Enter() => _holidayCorId is { IsDone: false } ? _holidayCorId : _holidayCorId = StartRoutine(ShowPopup());

    private IEnumerator FetchAll()
    {
        if (!HolidayPackData.IsDataBack)
            yield return RequestHolidayPkgInfo();
        double end = GameTime.Now + LongestWait;
        yield return Wait.Until(() => HolidayPackData.IsItemDetailBack() || (!HolidayPackData.IsDataBack && !_isRequesting) || GameTime.Now >= end);
    }

    public IEnumerator ShowPopup()
    {
        yield return GameStateUtils.ActiveLoadingUntil(FetchAll());
        if (!HolidayPackData.IsItemDetailBack())
        {
            TopTip.Show(Language.GetText("ERROR.155001"));
            yield break;
        }
        _uiChecked = true;
        yield return UIManager.Instance.OpenWin(WinID.UIHolidayPackage);
        _uiChecked = false;
    }

    public IEnumerator AutoShow()
    {
        if (IsTodayPoped())
            yield break;
        yield return Wait.Until(static () => ActivityCenterMgr.Instance.IsDataBack);
        _actData = ActivityCenterMgr.Instance.GetActivityData(ActivityName.HolidayPackage);
        if (!IsActActive())
            yield break;
        yield return FetchAll();
        if (!HolidayPackData.IsItemDetailBack() || HolidayPackData.FinishAll || _uiChecked)
            yield break;
        FreeScreen.WhenCalm(TaskPriority.Gift, static () => !GuideMgr.Instance.IsGuiding() && TaskPredicate.GameSceneAtPlay() && GameStateMgr.Instance.ContentEnabled, Show);

        IEnumerator Show()
        {
            if (_uiChecked || !IsActActive() || !OpeningOffer.Take(ActivityName.HolidayPackage))
                yield break;
            SetAutoPoped();
            yield return Enter();
        }
    }

    private static string Today => Clock.LocalNow.ToString(DayFormat, CultureInfo.InvariantCulture);

    /// <summary>The store holds the day and how often the window opened by itself on it.</summary>
    public static int GetHasPopTimesToday() => UserPrefs.GetString(PrefsKeys.HolidayPackageAutoPopTimes).Split('|') is [var day, var count]
        && day == Today && int.TryParse(count, CultureInfo.InvariantCulture, out int times) ? times : 0;

    public static bool IsTodayPoped() => GetHasPopTimesToday() != 0;

    public static void SetAutoPoped() => UserPrefs.SetString(PrefsKeys.HolidayPackageAutoPopTimes, StringUtils.Format("{0}|{1}", Today, GetHasPopTimesToday() + 1));
}
