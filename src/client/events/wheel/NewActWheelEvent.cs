/*
 * Gives the bar below the wheel the wheel-score event's numbers, through overrides that read
 * NewWheelEventMgr on each access. Gains arrive through a listener that lives from OnEnable to
 * OnDisable. For payouts, CountFullStages starts a new round by clearing _marked, MarkStage flags
 * levels as taken before the server has answered, and Claim takes those flags back if the request
 * fails.
 */
using System.Collections;
using ProtoWheelEventType = Tarnwick.Com.Orbelle.Proto.WheelEventType;

namespace Snoutkin.Client;

/// <summary>The progress of the wheel-score event, below the wheel.</summary>
public sealed class NewActWheelEvent : WheelEventBar
{
    private const string EventIcon = "EventIcon";

    /// <summary>
    /// Indexes into LevelsList that MarkStage has flagged since the last count; Claim needs them to
    /// undo the flags.
    /// </summary>
    private readonly List<int> _marked = [];

    private static NewWheelEventMgr Manager => NewWheelEventMgr.Instance;
    private static NewWheelEventData? Data => Manager.newWheelEventData;

    protected override string ActivityId => ActivityName.NewWheelEvent;
    protected override JumpFormType Origin => JumpFormType.NewWheelEvent;
    protected override bool IsValid => Manager.IsValid() && !IsDone;
    /// <summary>
    /// Missing data counts as done, so IsValid stays false until the server's first answer has been
    /// parsed.
    /// </summary>
    protected override bool IsDone => Data?.IsDone() != false;
    protected override bool IsCanGetReward => Data?.IsCanGetReward() == true;
    protected override (long Score, long Need) Stage => Data?.GetCurrentLevelInfo() is { } level ? (level.Score, level.NeedScore) : default;
    protected override RewardItemData? StageReward => Data?.GetCurrentLevelInfo()?.Rewards.FirstOrDefault();

    protected override void OnEnable()
    {
        base.OnEnable();
        EventCenter.AddListener(EventNames.NewWheelEventScoreIncrease, OnScoreIncrease);
    }

    protected override void OnDisable()
    {
        EventCenter.RemoveListener(EventNames.NewWheelEventScoreIncrease, OnScoreIncrease);
        base.OnDisable();
    }

    public void SetWheelEventData() => Begin();

    private void OnScoreIncrease(object? arg)
    {
        if (arg is NewWheelEventScoreIncreaseParams gain)
            PresentGain(gain.score, GetIconSprite(gain.eventType));
    }

    /// <summary>What scores looks as on the wheel.</summary>
    public static Sprite? GetIconSprite(ProtoWheelEventType kind)
    {
        // Any other kind falls back to the first score icon, so the lookup below always has one of
        // three names.
        string name = kind is ProtoWheelEventType.WheelScore1 or ProtoWheelEventType.WheelScore2 or ProtoWheelEventType.WheelScore3
            ? kind.ToString() : WheelEventType.WheelScore1;
        // The event's own skin comes first; the common wheel sprite fills in when the skin has
        // none.
        return SkinUIMgr.Instance.GetSpriteFromImages(ActivityName.NewWheelEvent, name) ?? Global.Assets.GetWheelCommonSprite(EventIcon + name);
    }

    protected override int RoomId => Data?.RoomID ?? 0;
    protected override int ShownLevel => Data?.GetCurProgressLevel() ?? 1;

    protected override int CountFullStages()
    {
        _marked.Clear();
        // Counts only the unbroken run after the paid levels: paid, full, full, open gives 2. Data
        // must be loaded by then.
        return Data!.LevelsList.SkipWhile(static level => level.IsPaid).TakeWhile(static level => level is { IsComplete: true, HasReward: false }).Count();
    }

    protected override void MarkStage()
    {
        // Flagging a level makes it paid, so the next call finds the one after it.
        int at = Data!.LevelsList.FindIndex(static level => !level.IsPaid);
        _marked.Add(at);
        Data.SetLevelDone(at);
    }

    protected override IEnumerator Claim(int stages, Action<RewardData?> take) => Manager.GetWheelScoreReward(rsp =>
    {
        // A missing answer is a failure; an answer without a head, or with code 0, is a success.
        bool isPaid = rsp is { Head: null or { Code: 0 } };
        if (!isPaid)
            _marked.ForEach(static at => Data!.LevelsList[at].HasReward = false);
        take(isPaid ? new RewardData(rsp!.Rewards) : null);
    });

    protected override void OnAllPaid() => Record?.SetDoneStatus(true);
}
