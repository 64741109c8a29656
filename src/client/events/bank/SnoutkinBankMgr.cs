using System.Collections;

namespace Snoutkin.Client;

/// <summary>The bank that fills while wheel events are played, and is broken by whoever pays.</summary>
public sealed class SnoutkinBankMgr : MonoSingleton<SnoutkinBankMgr>
{
    private const string IconPath = "Assets/SnoutkinBank/SnoutkinBankIcon";
    private const float LongestStep = 2, LongestWait = 10;

    private readonly Queue<SnoutkinBankAddScoreParams> _startList = new();
    private readonly Turn _request = new();
    private Routine? _gainScoreId, _check;

    /// <summary>None until the server has told it.</summary>
    public SnoutkinBankData? Data { get; private set; }

    /// <summary>What is inside as far as the player has seen.</summary>
    public long AddEnergy { get; private set; }

    private static ActivityData? Record => ActivityCenterMgr.Instance.GetActivityData(ActivityName.SnoutkinBank);

    protected override (string Name, Action<object?> Handler)[] Listeners => [(EventNames.SnoutkinBankAddScore, OnSnoutkinBankAddScore)];

    /// <summary>Takes out what is about to be shown coming in.</summary>
    internal void Uncount(long energy) => AddEnergy = Math.Max(0, AddEnergy - energy);

    public bool IsScoreFull() => Data != null && AddEnergy >= Data.MaxTiliLimit;

    public IEnumerator RequestSnoutkinBankInfo(Action<SnoutkinBankData?>? callback, bool showTips) =>
        _request.Take(() => GameSocket.Ask<GameSnoutkinBankInfoRsp>(CMD.GameSnoutkinBankInfoReq, new GameSnoutkinBankInfoReq(), rsp =>
        {
            if (rsp != null)
                Take(new SnoutkinBankData(rsp));
            callback?.Invoke(rsp == null ? null : Data);
        }, showTips));

    private void Take(SnoutkinBankData data)
    {
        (Data, AddEnergy) = (data, data.RewardData.Total);
        if (Record is not { } record)
            return;
        data.UniqueID = record.UniqueID;
        if (data.BuyTimes >= data.BuyTimesLimit)
            record.SetDoneStatus(true);
    }

    private void OnSnoutkinBankAddScore(object? arg)
    {
        if (arg is not SnoutkinBankAddScoreParams gain)
            return;
        _startList.Enqueue(gain);
        if (_gainScoreId is not { IsDone: false })
            _gainScoreId = StartRoutine(PlayScore());
    }

    private IEnumerator PlayScore()
    {
        while (_startList.TryDequeue(out var gain))
        {
            // What does not fit in is lost, as on the server.
            AddEnergy = Math.Min(Data?.MaxTiliLimit ?? long.MaxValue, AddEnergy + gain.energy);
            StartRoutine(GainScore(gain.scoreTrans.IsAlive() ? gain.scoreTrans.Position : Vec2.Zero, gain));
            yield return null;
        }
        if (_check is not { IsDone: false })
            _check = StartRoutine(Check());
    }

    /// <summary>Marks are passed while a bar moves: when none does, the server's word holds all that was shown.</summary>
    private IEnumerator Check()
    {
        yield return Wait.While(static () => ActWheelEventMgr.Instance.IsActWheelEventAnimation);
        yield return RequestSnoutkinBankInfo(null, showTips: false);
    }

    private static bool ScorePredicate() => GameStateMgr.Instance.InputEnabled && GameSceneController.Instance.CurrentSceneType == GameSceneType.Wheel;

    /// <summary>
    /// The bar that was passed waits for this while its own task runs, which hides all lower ones from the task manager.
    /// So this task is offered again until it has begun.
    /// </summary>
    private IEnumerator GainScore(Vec2 startWorldPos, SnoutkinBankAddScoreParams gain)
    {
        Debug.Log(StringUtils.Format("[SnoutkinBankMgr] GainScore:{0}", gain.energy));
        Debug.Log("[AutoSpin] SnoutkinBankMgr PauseAutoSpin");
        WheelMgr.Instance.PauseAutoSpin();
        var task = new GameTask(static () => { }, TaskPriority.ActivityScrore, ScorePredicate) { enableOnPopupActive = true };
        try
        {
            for (float waited = 0; !task.isRunning && waited < LongestWait; waited += 1f / 45)
            {
                task.Invoke();
                if (!task.isRunning)
                    yield return null;
            }
            if (task.isRunning)
                yield return Show(startWorldPos, gain.energy);
        }
        finally
        {
            task.Complete();
            gain.Callback?.Invoke();
            Debug.Log("[AutoSpin] SnoutkinBankMgr ResumeAutoSpin");
            if (WheelMgr.Instance is { } wheel)
                wheel.ResumeAutoSpin();
        }
    }

    private static IEnumerator Show(Vec2 startWorldPos, long energy)
    {
        var entrance = ActivityCenterMgr.Instance.GetEntrance(ActivityName.SnoutkinBank);
        var item = entrance?.Get<MainEntranceItem_SnoutkinBank>();
        string skin = Record?.SkinName ?? "";
        yield return GameStateUtils.DisableContentUntil(skin.Length == 0
            ? CommonAnimationHelper.Instance.PlayIncreaseAnimat(1, IconPath, entrance, () => item?.PlayReceiveAction(), null, startWorldPos, .2f)
            : CommonAnimationHelper.Instance.PlayIncreaseAnimatWithSkin(1, skin + "_ScoreIcon", entrance, () => item?.PlayReceiveAction(), null, Vec2.Zero));
        if (item is not { Node.IsActive: true })
            yield break;
        EventCenter.Invoke(EventNames.PauseWheelEventReward);
        try
        {
            yield return UntilCalled(item.OnStrickeAction);
            Debug.Log(StringUtils.Format("[SnoutkinBankMgr] energy:{0}", energy));
            if (energy > 0)
                yield return UntilCalled(callback =>
                    EventCenter.Invoke(EventNames.AddScoreEvent, new AddScoreParams(ActivityName.SnoutkinBank, PropertyNames.Energy, (int)energy, callback)));
        }
        finally
        {
            EventCenter.Invoke(EventNames.ResumeWheelEventReward);
        }
    }

    /// <summary>An entrance that is hidden meanwhile never calls back.</summary>
    private static IEnumerator UntilCalled(Action<Action> start)
    {
        bool isCalled = false;
        start(() => isCalled = true);
        for (float waited = 0; !isCalled && waited < LongestStep; waited += .05f)
            yield return Yielders.GetWaitForSeconds(.05f);
    }
}
