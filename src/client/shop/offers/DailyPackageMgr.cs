using System.Collections;
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>The package of the day, as the server offers it.</summary>
public sealed class DailyPackageData
{
    public string Pid { get; private set; } = "";
    public long BuyTimes { get; private set; }
    public long LimitTimes { get; private set; }

    /// <summary>How often a day the window may open by itself.</summary>
    public long Impressions { get; private set; }
    public long LevelId { get; private set; }
    public long ModelId { get; private set; }

    public void ParseData(GameDailyPackageInfoRsp rsp)
    {
        (Pid, BuyTimes, LimitTimes) = (rsp.Pid, rsp.BuyTimes, rsp.LimitTimes);
        (Impressions, LevelId, ModelId) = (rsp.Impressions, rsp.LevelId, rsp.ModelId);
        if (BuyTimes >= LimitTimes)
            DailyPackageMgr.Activity?.SetDoneStatus(true);
    }
}

/// <summary>The door to the package of the day.</summary>
public sealed class DailyPackageEntranceData : ActivityData
{
    protected override void SetOwnValues()
    {
        (ReportModule1ID, ReportModule2ID, ReportModule3ID) = ("6", "10", "3");
        Weight = -997;
    }

    protected override void onInitFinish() => Debug.Log("DailyPackageEntranceData onInitFinish");
    public override void HandleEntranceClick() => Jump(JumpType.DailyPackage);
}

/// <summary>Offers a package of the day, and shows it once by itself.</summary>
public sealed class DailyPackageMgr : MonoSingleton<DailyPackageMgr>
{
    private const string DayFormat = "yyyy-MM-dd";
    private const float LongestWait = 30, LongestWayIn = 2, PopupDelay = 0.5f;

    public DailyPackageData Data { get; private set; } = new();

    /// <summary>The window shows itself at this start of the game.</summary>
    public bool IsShownAtStart { get; private set; }

    internal static ActivityData? Activity => ActivityCenterMgr.Instance.GetActivityData(ActivityName.DailyPackage);

    protected override (string Name, Action<object?> Handler)[] Listeners => [(EventNames.OnPackageBonusChanged, OnPackageBonusChanged), (EventNames.NewDays, _ => Forget())];

    private static void OnPackageBonusChanged(object? change) => PackageBonusMgr.Instance.TakeNewPrices(change, ActivityName.DailyPackage, static () => { });

    public bool IsActOnline() => Activity is { IsActive: true };

    /// <summary>After a purchase and on a new day the server is asked anew.</summary>
    public void Forget() => Data = new DailyPackageData();

    public IEnumerator RequestData(Action<bool>? callback)
    {
        double end = GameTime.Now + LongestWait;
        while (PurchaseMgr.Instance.CurService == null && GameTime.Now < end)
            yield return null;
        yield return GameSocket.Ask<GameDailyPackageInfoRsp>(CMD.GameDailyPackageReq, new GameDailyPackageInfoReq(), rsp =>
        {
            if (rsp != null)
                Data.ParseData(rsp);
            callback?.Invoke(rsp != null);
        });
    }

    /// <summary>The window opens with today's package and its price in it; an answer that is late finds it open.</summary>
    public IEnumerator Enter()
    {
        Forget();
        var look = StartRoutine(LookAtOffer());
        double end = GameTime.Now + LongestWayIn;
        yield return Wait.Until(() => look.IsDone || GameTime.Now > end);
        yield return JumpInfoHelper.Open(WinID.DailyPackagePopup);
    }

    private IEnumerator LookAtOffer()
    {
        yield return RequestData(null);
        yield return PurchaseMgr.Instance.GetProductItemByProductId(Data.Pid, static _ => { });
    }

    /// <summary>Once at the start of the game, and no more often in a day than the server wants.</summary>
    public IEnumerator AutoPopup()
    {
        while (!ActivityCenterMgr.Instance.IsDataBack)
            yield return null;
        if (!IsActOnline() || Global.IsNoviceGuide())
            yield break;
        yield return RequestData(null);
        int count = ShownToday();
        Debug.Log(StringUtils.Format("[DailyPackageMgr] Impressions count: {0}  Impressions: {1}", count, Data.Impressions));
        IsShownAtStart = !Global.IsNoviceGuide() && count < Data.Impressions;
        if (IsShownAtStart)
            Utils.DelayCall(() => QueuePopup(count), PopupDelay);
    }

    private static int ShownToday() => UserPrefs.GetString(PrefsKeys.DailyPackageImpressionsCount).Split('|') is [var count, var day, ..]
        && Utils.IsSameDay(day) && int.TryParse(count, out int shown) ? shown : 0;

    private void QueuePopup(int count) => FreeScreen.WhenCalm(TaskPriority.Gift, CanShow, () =>
    {
        if (!IsActOnline() || !OpeningOffer.Take(ActivityName.DailyPackage))
            return null;
        UserPrefs.SetString(PrefsKeys.DailyPackageImpressionsCount,
            StringUtils.Format("{0}|{1}", count + 1, Clock.UtcNow.ToString(DayFormat, CultureInfo.InvariantCulture)));
        return JumpInfoHelper.Jump(JumpType.DailyPackage, JumpFormType.MainEntrance, null);
    });

    /// <summary>An offer that is over lets the next task have its turn.</summary>
    private bool CanShow() => !IsActOnline() || IsScreenFree();

    internal static bool IsScreenFree() =>
        !ModuleUnlockMgr.Instance.CheckIsUnlockGuide() && !GuideMgr.Instance.IsGuiding() && GameStateMgr.Instance.ContentEnabled && GameStateMgr.Instance.WheelButonEnabled;
}
