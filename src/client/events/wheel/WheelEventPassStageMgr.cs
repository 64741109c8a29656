/*
 * Holds the stages that fill up as wheel stages are finished, and puts a banner on the screen when
 * they move. The activity's data calls Init, which fetches the list and claims the reward of a
 * stage that is already full. Later OnWheelEventPassStage runs ShowStep, which fetches again,
 * compares with the stage as it was, and either claims the reward or shows the step. That claim
 * and the steps go through one Turn, and banners wait in FreeScreen until the wheel can be used.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>The stages that grow with every stage finished in a wheel event.</summary>
public sealed class WheelEventPassStageData
{
    public List<AccumulateStageInfo> StageList { get; private set; } = [];

    /// <summary>The one that is being filled; none when all are paid.</summary>
    public AccumulateStageInfo? CurStage { get; set; }
    public bool IsDataParsed { get; private set; }
    /// <summary>
    /// Looks only at the last stage, which works because ParseData sorts the list. An empty list
    /// counts as finished, so nothing is shown before data has come.
    /// </summary>
    public bool IsFinishAllStage => StageList.Count == 0 || StageList[^1].HasReward;

    public void ParseData(AccumulateInfoRsp rsp)
    {
        StageList = [.. rsp.List.OrderBy(static stage => stage.Stage)];
        // The first unpaid stage in rising order: with 1 paid and 2 and 3 open, it is 2.
        CurStage = StageList.Find(static stage => !stage.HasReward);
        IsDataParsed = true;
    }
}

public sealed class WheelEventPassStageActData : ActivityData
{
    protected override void SetOwnValues() => IsStopDetail = true;

    protected override void onInitFinish()
    {
        base.onInitFinish();
        WheelEventPassStageMgr.Instance.Init();
    }

    public override bool IsShowNotice() => false;
}

/// <summary>Counts finished stages of wheel events, and shows a banner for each step.</summary>
public sealed class WheelEventPassStageMgr : MonoSingleton<WheelEventPassStageMgr>
{
    private const int StepPriority = 29, StartPriority = 49;

    private readonly Turn _turn = new();
    private bool _hasGreeted;

    public WheelEventPassStageData InfoData { get; } = new();
    public bool IsInfoDataBack { get; private set; }

    private static ActivityData? ActData => ActivityCenterMgr.Instance.GetActivityData(ActivityName.WheelEventPassStage);
    public bool IsShowItem => ActData is { IsActive: true } && IsInfoDataBack && !InfoData.IsFinishAllStage;

    protected override (string Name, Action<object?> Handler)[] Listeners => [(EventNames.ActivityCenterInitComplete, OnEnterMainSceneHandler)];

    public void Init() => StartRoutine(TakeUp());

    /// <summary>A stage can have been filled by a step whose answer was lost: then nobody has asked for its reward.</summary>
    private IEnumerator TakeUp()
    {
        yield return RequestInfo();
        if (InfoData.CurStage is { } stage && stage.Value >= stage.Need)
            yield return _turn.Take(RequestReward);
    }

    public IEnumerator RequestInfo() => GameSocket.Ask<AccumulateInfoRsp>(CMD.AccumulateInfoReq, new AccumulateInfoReq(), rsp =>
    {
        if (rsp != null)
            InfoData.ParseData(rsp);
        // Set after a failed request too, or the greeting at game start would wait forever.
        // Whether there is real data is told by IsDataParsed.
        IsInfoDataBack = true;
    });

    /// <summary>The server counts by itself: here the points only come to the screen, with the banner.</summary>
    public void OnWheelEventPassStage(int passStage)
    {
        // The number passed in only has to be above 0; it is not added to anything.
        if (ActData is { IsActive: true } && IsInfoDataBack && InfoData is { IsDataParsed: true, CurStage: not null } && passStage > 0)
            StartRoutine(_turn.Take(ShowStep));
    }

    private IEnumerator ShowStep()
    {
        // Taken before the request, since the answer puts another object into CurStage and the
        // banner has to start from the old value.
        var before = InfoData.CurStage?.Clone();
        yield return RequestInfo();
        if (before == null || InfoData.CurStage is not { } now)
            yield break;
        // From 3 of 5 points, an answer of 5 claims the reward and shows its banner from 3, an
        // answer of 4 shows a plain step, and an unchanged 3 shows nothing.
        if (now.Value >= now.Need)
            yield return RequestReward(before);
        else if (now.Stage != before.Stage || now.Value != before.Value)
            StartTopAniTask(new UIWheelEventPassStageOpenParam(before, now.Clone(), [], null, null));
    }

    public IEnumerator RequestReward() => RequestReward(InfoData.CurStage);

    private IEnumerator RequestReward(AccumulateStageInfo? before) => GameSocket.Ask<AccumulateStageRewardRsp>(CMD.AccumulateStageRewardReq, new AccumulateStageRewardReq(), rsp =>
    {
        // Without a paid stage the local state stays as it is and no banner appears.
        if (rsp is not { List.Count: > 0 })
            return;
        var rewards = new RewardData();
        var passed = new List<AccumulateStageInfo>();
        foreach (var paid in rsp.List)
        {
            rewards.Merge(new RewardData(paid.Rewards));
            // Rewards of a stage missing from the list are still merged; the stage is only left
            // out of the bars to fill.
            if (InfoData.StageList.Find(stage => stage.Stage == paid.Stage) is not { } stage)
                continue;
            // Marking the last stage makes IsFinishAllStage true, and with it IsShowItem false,
            // without another request.
            stage.HasReward = true;
            passed.Add(stage);
        }
        InfoData.CurStage = rsp.Stage;
        StartTopAniTask(new UIWheelEventPassStageOpenParam(before, rsp.Stage, passed, null, rewards));
    }, isTold: false);

    /// <summary>
    /// The banner is shown only while both the content and the wheel button are enabled.
    /// </summary>
    public static void StartTopAniTask(UIWheelEventPassStageOpenParam param, int priority = StepPriority) =>
        FreeScreen.WhenFree(priority, static () => GameStateMgr.Instance.ContentEnabled && GameStateMgr.Instance.WheelButonEnabled, () =>
        {
            UIWheelEventPassStage.Show(param, null);
            return null;
        });

    private void OnEnterMainSceneHandler(object? _) => StartRoutine(ShowToptipOnGameStart());

    private IEnumerator ShowToptipOnGameStart()
    {
        if (_hasGreeted)
            yield break;
        // Set before the first wait, so that a second ActivityCenterInitComplete during the wait
        // does not greet again.
        _hasGreeted = true;
        yield return Yielders.GetWaitForSeconds(1);
        if (ActData is not { LeftSecond: > 0 })
            yield break;
        yield return Wait.Until(() => IsInfoDataBack);
        var center = ActivityCenterMgr.Instance;
        // The newer wheel event is asked for only when there is no data for the first.
        var wheelEvent = center.GetActivityData(ActivityName.WheelEvent) ?? center.GetActivityData(ActivityName.NewWheelEvent);
        // An empty list and no final stage make WheelEventPassStage hold the bar still instead of
        // filling it.
        if (InfoData is { IsDataParsed: true, CurStage: { } stage } && wheelEvent is { IsActive: true, LeftSecond: >= 0 })
            StartTopAniTask(new UIWheelEventPassStageOpenParam(stage, null, [], null, null), StartPriority);
    }
}
