/*
 * Connects the general WheelEventBar to the data of the wheel event. The overrides read their
 * values afresh from the manager's data; CountFullStages, MarkStage and Claim deal with paying
 * stages, and _paidBefore lets a failed claim undo the marks.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>The progress of the wheel event, below the wheel.</summary>
public sealed class ActWheelEvent : WheelEventBar
{
    private static ActWheelEventMgr Manager => ActWheelEventMgr.Instance;
    private static ActWheelEventData Data => Manager.GetActWheelEventData();

    private long _paidBefore;

    protected override string ActivityId => ActivityName.WheelEvent;
    protected override JumpFormType Origin => JumpFormType.WheelEvent;
    protected override bool IsValid => Manager.IsValid();
    protected override bool IsDone => Data.IsDone;
    protected override bool IsCanGetReward => Data.IsCanGetReward;
    protected override (long Score, long Need) Stage => (Data.GetCurStageValidScore(), Data.GetCurStageLimitScore());
    protected override RewardItemData? StageReward => Data.GetCurStageReward();

    protected override void OnEnable()
    {
        base.OnEnable();
        EventCenter.AddListener(EventNames.WheelEventScoreIncrease, OnScoreIncrease);
    }

    protected override void OnDisable()
    {
        EventCenter.RemoveListener(EventNames.WheelEventScoreIncrease, OnScoreIncrease);
        base.OnDisable();
    }

    /// <summary>
    /// The argument only says that an event is there; the bar reads its values through Data.
    /// </summary>
    public void SetWheelEventData(ActWheelEventData? data)
    {
        if (data != null)
            Begin();
    }

    private void OnScoreIncrease(object? arg)
    {
        if (arg is int score)
            PresentGain(score);
    }

    protected override int RoomId => Data.RoomId;
    protected override int ShownLevel => Data.GetCurStage() + 1;

    protected override int CountFullStages()
    {
        Data.BitDone = Data.GetBitDone();
        // Has to be kept before MarkStage changes the mask. With stages of 100 each, a score of
        // 250 and one stage paid, two are passed, so one is to be claimed.
        _paidBefore = Data.Bitecv;
        return Data.GetDoneStage() - Data.GetCurStage();
    }

    /// <summary>
    /// Adds the next bit, so the mask goes from 1 to 3 and the stage after it becomes the current
    /// one.
    /// </summary>
    protected override void MarkStage() => Data.AddBitecv();

    protected override IEnumerator Claim(int stages, Action<RewardData?> take) => Manager.RequestReward(0, isPaid =>
    {
        if (isPaid)
            WheelEventPassStageMgr.Instance.OnWheelEventPassStage(stages);
        else
            Data.Bitecv = _paidBefore;
        // On success the server's own masks are already in Data when this runs; on failure the
        // stages become claimable again.
        take(isPaid ? Manager.actWheelRewardData : null);
    });
}
