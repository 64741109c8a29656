using System.Collections;

namespace Snoutkin.Client;

/// <summary>The door to the long trail of packages.</summary>
public sealed class SixStagePackEntranceData : ActivityData
{
    protected override void SetOwnValues()
    {
        (ReportModule1ID, ReportModule2ID, ReportModule3ID) = ("2", "10", "23");
        IsStopDetail = true;
    }

    public override void HandleEntranceClick() => Jump(JumpType.SixStagePack);
}

/// <summary>Sells packages one after the other, and opens the offer by itself as often as the server wants.</summary>
public sealed class SixStagePackMgr : MonoSingleton<SixStagePackMgr>
{
    private const float PopupDelay = 2;

    /// <summary>None until the server has told about the trail.</summary>
    public SixStagePackData? StagePackData { get; private set; }

    internal static ActivityData? Activity => ActivityCenterMgr.Instance.GetActivityData(ActivityName.SixStagePack);

    protected override (string Name, Action<object?> Handler)[] Listeners =>
    [
        (EventNames.EnterMainScene, OnEnterMainSceneHandler),
        (EventNames.OnPackageBonusChanged, OnPackageBonusChanged),
    ];

    private void OnEnterMainSceneHandler(object? _) => StartRoutine(AutoPopup());

    /// <param name="callback">Gets whether the trail is known.</param>
    /// <param name="isLogin">1 when the window wants to open by itself: the server counts that.</param>
    public IEnumerator RequestInfo(Action<bool>? callback, int isLogin) =>
        GameSocket.Ask<SixPackInfoRsp>(CMD.SixPackInfoReq, new SixPackInfoReq { Login = isLogin }, rsp =>
        {
            if (rsp != null && StagePackData is { } data)
                data.Parse(rsp);
            else if (rsp != null)
                StagePackData = new SixStagePackData(rsp);
            callback?.Invoke(rsp != null);
        });

    /// <summary>Has the server count the points of a package. The callback gets nothing after a failure.</summary>
    public static IEnumerator RequestAddScore(int level, Action<SixPackAddScoreRsp?> callback) =>
        GameSocket.Ask(CMD.SixPackAddScoreReq, new SixPackAddScoreReq { Level = level }, callback);

    /// <summary>The server counts a purchase and its points, and the window hears of it.</summary>
    public IEnumerator AddBuyTimes(StagePackItemData stage)
    {
        // Paid after the end: the goods are all there is.
        if (!IsOnSale)
            yield break;
        long score = StagePackData!.accumulateInfo.Score;
        List<RewardData> prizes = [];
        yield return GameStateUtils.DisableInputUntil(Count());
        if (!UIManager.Instance.IsWinShowing(WinID.UISixStagePack))
            prizes.ForEach(Purchase.Show);
        EventCenter.Invoke(EventNames.SixStagePackBuyTimeChange, new MultiStagePackBuyTimeChangeParam((int)(StagePackData.accumulateInfo.Score - score), prizes)
        {
            IsUpgradeStage = stage.IsComplete && stage.Idx + SixStagePackData.PageCount < StagePackData.itemList.Count,
        });

        IEnumerator Count()
        {
            yield return RequestAddScore((int)stage.LevelId, rsp => prizes = SixPackPrizes.Read(rsp?.Rewards));
            yield return PurchaseCount.Take(callback => RequestInfo(callback, 0));
            // Prizes that the first answer owed came with this one, without a word.
            if (prizes.Count == 0)
                Recount.Amounts();
        }
    }

    private IEnumerator AutoPopup()
    {
        yield return Yielders.GetWaitForSeconds(PopupDelay);
        if (Activity is not { LeftSecond: > 0 })
            yield break;
        yield return RequestInfo(isBack =>
        {
            if (!isBack)
                return;
            if (StagePackData!.isFinishAll)
                Activity?.SetDoneStatus(true);
            else
                PopupCheck();
        }, 1);
    }

    private void PopupCheck()
    {
        if (Global.IsNoviceGuide() || StagePackData is not { PopSwitch: true } data || data.PopTimes >= data.PopLimit || ModuleUnlockMgr.Instance.CheckIsUnlockGuide())
            return;
        FreeScreen.WhenCalm(TaskPriority.Gift, () => !IsOnSale || DailyPackageMgr.IsScreenFree()
            && UIManager.Instance.GetTopWinID() is not (WinID.MessageCenterPanel or WinID.UIMultiStagePack), () =>
        {
            if (!IsOnSale || !OpeningOffer.Take(ActivityName.SixStagePack))
                return null;
            data.PopTimes++;
            return JumpInfoHelper.Jump(JumpType.SixStagePack, JumpFormType.None, null);
        });
    }

    private static bool IsOnSale => Activity is { IsActive: true };

    private void OnPackageBonusChanged(object? change) => PackageBonusMgr.Instance.TakeNewPrices(change, ActivityName.SixStagePack, OnProductRequestServerBack);

    /// <summary>The shop has its new prices.</summary>
    private void OnProductRequestServerBack()
    {
        foreach (var stage in StagePackData?.itemList ?? [])
            StartRoutine(stage.GetProduceData(null));
    }
}
