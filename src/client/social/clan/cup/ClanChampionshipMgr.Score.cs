/*
 * Turns a wheel result into championship points and shows them flying to the entrance. The
 * manager's listeners pass the score from GetWheelEventScore to OnWheelEventHandler, which starts
 * CountScore if the match has time left. CountScore holds the automatic spin, asks the server
 * whether the player has joined, and if so waits for GainScore and ShowGain before the spin goes
 * on.
 */
using System.Collections;

namespace Snoutkin.Client;

// From a good spin to the points at the entrance. The server counts by itself; this is the show.
public sealed partial class ClanChampionshipMgr
{
    private const int FlyingIcons = 8;
    private const float IconInterval = .2f;

    public int GetWheelEventScore(string key)
    {
        // The key must name a WheelEventType, or Enum.Parse throws. Until the table and a match
        // are known, an empty list and SID 0 go in.
        long score = SpinPoints.InClanCup(_configAry?.Ary ?? [], actData?.SID ?? 0, Enum.Parse<Tarnwick.Com.Orbelle.Proto.WheelEventType>(key), WheelMgr.Instance.LastMultiple);
        return (int)(Global.UserData.IsSVIP ? Raise.By(SVIPMgr.Instance.svipData.FamilyCompPercent, score) : score);
    }

    private void OnWheelEventHandler(int addScore)
    {
        actData = ActivityCenterMgr.Instance.GetActivityData(ActivityName.ClanChampionship);
        if (actData is { LeftSecond: > 0 } record)
            StartRoutine(CountScore(record, addScore));
    }

    private IEnumerator CountScore(ActivityData record, int addScore)
    {
        Debug.Log("[AutoSpin] [ClanChampionshipMgr] PauseAutoSpin");
        WheelMgr.Instance.PauseAutoSpin();
        try
        {
            bool isJoined = false;
            // A failed request leaves isJoined false, so no points are shown.
            yield return RequestActivityInfoReq(record.SID, reply => isJoined = reply is { IsJoin: true } && Global.UserData.FamilyId > 0);
            if (isJoined)
                yield return GainScore(addScore);
        }
        finally
        {
            // The spin must resume on the way out even if the player has not joined or a step has
            // thrown.
            Debug.Log("[AutoSpin] [ClanChampionshipMgr] ResumeAutoSpin");
            if (WheelMgr.Instance is { } wheel)
                wheel.ResumeAutoSpin();
        }
    }

    private static bool ScorePredicate() => !ActWheelEventMgr.Instance.IsActWheelEventAnimation && GameStateMgr.Instance.InputEnabled
        && GameSceneController.Instance.CurrentSceneType == GameSceneType.Wheel;

    private IEnumerator GainScore(int addScore)
    {
        bool isShown = false;
        FreeScreen.WhenFree(TaskPriority.TournamentScore, ScorePredicate, () => ShowGain(addScore, () => isShown = true));
        // ShowGain may start much later, when the screen is free and ScorePredicate holds; the
        // automatic spin stays paused until then.
        yield return Wait.Until(() => isShown);
    }

    private static IEnumerator ShowGain(int addScore, Action onEnd)
    {
        try
        {
            // Without an entrance of its own the championship uses the clan's. Both may be
            // missing, hence the null checks on item.
            var entrance = ActivityCenterMgr.Instance.GetEntrance(ActivityName.ClanChampionship) ?? ActivityCenterMgr.Instance.GetEntrance(ActivityName.Clan);
            var item = entrance?.Get<MainEntrancePanelItem>();
            yield return GameStateUtils.DisableContentUntil(ContentBlocker.LeaveTaps(CommonAnimationHelper.Instance.PlayAddScoreFlyAnimat(
                ActivityName.ClanChampionship, addScore, entrance, () => item?.PlayReceiveAction(), null, Vec2.Zero, IconInterval, FlyingIcons)));
        }
        finally
        {
            // GainScore waits for this call, so it stands in finally: without it the automatic
            // spin would stay paused.
            onEnd();
        }
    }
}
