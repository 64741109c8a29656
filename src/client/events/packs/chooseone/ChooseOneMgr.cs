using System.Collections;

namespace Snoutkin.Client;

/// <summary>Now and then the player may choose one of three packs.</summary>
public sealed class ChooseOneMgr : MonoSingleton<ChooseOneMgr>
{
    private const float ShowDelay = 1.5f, PopupDelay = 0.5f;

    public ChooseOneData Data { get; } = new();

    internal static ActivityData? Activity => ActivityCenterMgr.Instance.GetActivityData(ActivityName.ChooseOnePackage);
    private static bool IsOnline => Activity is { IsActive: true };

    protected override (string Name, Action<object?> Handler)[] Listeners =>
    [
        (EventNames.EnterMainScene, OnEnterMainSceneHandler),
        (EventNames.OnPackageBonusChanged, OnPackageBonusChanged),
    ];

    private void OnEnterMainSceneHandler(object? _)
    {
        if (Global.IsNoviceGuide() && IsOnline)
            StartRoutine(RequestData(0, null));
    }

    private void OnPackageBonusChanged(object? change) =>
        PackageBonusMgr.Instance.TakeNewPrices(change, ActivityName.ChooseOnePackage, () => StartRoutine(RequestData(0, null)));

    /// <param name="isAuto">1 when the window wants to open by itself: the server counts that.</param>
    public IEnumerator RequestData(int isAuto, Action<bool>? callback)
    {
        OneOfThreeInfoRsp? rsp = null;
        yield return GameSocket.Ask<OneOfThreeInfoRsp>(CMD.GameOneOfThreePackageReq, new OneOfThreeInfoReq { Login = isAuto }, answer => rsp = answer);
        if (rsp != null)
            yield return Data.Parse(rsp);
        callback?.Invoke(rsp != null);
    }

    /// <summary>Offers the choice at the start of the game.</summary>
    public IEnumerator ShowPopup()
    {
        yield return Yielders.GetWaitForSeconds(ShowDelay);
        if (IsOnline && !Global.IsNoviceGuide())
            yield return RequestData(1, isDone =>
            {
                if (isDone)
                    AutoPopup();
            });
    }

    public void AutoPopup()
    {
        if (!Global.IsNoviceGuide() && Data.IsComplete && (Data.PopLimit < 1 || Data.PopTimes < Data.PopLimit))
            Utils.DelayCall(QueuePopup, PopupDelay);
    }

    /// <summary>An offer that is over lets the next task have its turn.</summary>
    private static void QueuePopup() => FreeScreen.WhenCalm(TaskPriority.GameStart, static () => !IsOnline || DailyPackageMgr.IsScreenFree(),
        static () => IsOnline && OpeningOffer.Take(ActivityName.ChooseOnePackage) ? UIManager.Instance.OpenWin(WinID.ChooseOnePopup, null, 1) : null);
}
