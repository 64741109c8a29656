/*
 * Runs the stage bar at the head of the skin collection: a count against the next goal, a fill and
 * the rewards of one stage. HideRewards has to come first, as it fills the slot list that the
 * other methods loop over. CheckShowStageInfo then picks the case: no stages, all received,
 * nothing new, a claim or a plain count-up. A claim goes through ClaimStages, which plays the
 * received stages one by one and then stores the owned count from which SeenCount starts next
 * time.
 */
using System.Collections;

namespace Snoutkin.Client;

// The bar that rewards how many skins the player owns.
public sealed partial class UIShieldSkin
{
    private const float FillSeconds = 2, CountSeconds = 0.4f;

    [Child("Panel/Content/Head/Stage/Bar/Fill")] private UIFillSlicedImage _stageRewardSliced = null!;
    [Child("Panel/Content/Head/Stage/Bar/Text")] private Text _stageRewardText = null!;
    [Child("Panel/Content/Head/Stage/Rewards")] private Node _stageRewards = null!;
    private readonly List<RewardPreviewItem> _stageReward = [];

    private Node MarkOf(RewardPreviewItem slot) => slot.Node.Find("Mark")!;

    private void HideRewards()
    {
        _stageRewards.GetAllInChildren(_stageReward);
        _stageReward.ForEach(static slot => slot.Node.SetActive(false));
    }

    /// <summary>Counts up from what the player saw last, and claims what has become due.</summary>
    public IEnumerator CheckShowStageInfo()
    {
        var data = Mgr.Data;
        long owned = data.UnlockShieldNum;
        // The last entry is taken as the final stage and Find below takes the first match, so the
        // list has to run in ascending order. With an empty list Math.Max keeps the goal at 1 or
        // more.
        if (data.LeveRewardDataList is not [.., var last])
        {
            ShowProgress(owned, Math.Max(1, data.AllShieldNum));
            yield break;
        }
        if (data.IsFinishAllStageReward())
        {
            ShowProgress(owned, last.Num);
            // More skins may be owned than the last goal asks: 35 of 30 would give 1.17, so the
            // fill is set back to 1.
            _stageRewardSliced.sliceFillAmount = 1;
            SetStageRewards(last);
            SetStagesRewardMard(true);
            yield break;
        }
        SetStagesRewardMard(false);
        long seen = SeenCount();
        if (data.LeveRewardDataList.Find(stage => stage.Num >= seen && !stage.IsReceived) is not { } shown)
            yield break;
        ShowProgress(seen, shown.Num);
        if (seen >= owned)
        {
            SetStageRewards(shown);
        }
        else if (data.IsNeedRequestStageReward())
        {
            SetStageRewards(shown);
            // The gain counts, whether the window stays open or not.
            yield return CoroutineProxy.Start(ClaimStages(owned, last));
        }
        else
        {
            SetStageRewards(shown);
            yield return Utils.LerpLong(seen, owned, count => ShowProgress(count, shown.Num), CountSeconds);
            ShowProgress(owned, shown.Num);
        }
    }

    private static long SeenCount()
    {
        int seen = UserPrefs.GetInt(PrefsKeys.ShieldSkinStageRecordNum);
        // Without a stored count, the goal of the stage below the current one stands in: at level
        // 3 the count starts from the Num of stage 2.
        if (seen == 0 && Mgr.Data.GetCurrentLeveStage() is { Level: not 1 } current)
            seen = StageAt(current.Level - 1)?.Num ?? 0;
        return seen;
    }

    private static ShieldSkinLevelReward? StageAt(int level) => Mgr.Data.LeveRewardDataList.Find(stage => stage.Level == level);

    private IEnumerator ClaimStages(long owned, ShieldSkinLevelReward last)
    {
        ShieldSkinRewardRsp? reply = null;
        yield return Mgr.RequestSkinReward(rsp => reply = rsp);
        // What was not claimed stays due: the next opening asks again.
        if (reply == null)
            yield break;
        foreach (var received in reply.ReceivedLevelRewards)
        {
            float from = _stageRewardSliced.sliceFillAmount;
            yield return Tween.Value(from, 1, FillSeconds, value => _stageRewardSliced.sliceFillAmount = value, Ease.OutQuad, _stageRewardSliced);
            ShowNextStage(received, owned, last);
        }
        UserPrefs.SetInt(PrefsKeys.ShieldSkinStageRecordNum, (int)owned);
        UserPrefs.Save();
        yield return new RewardDisplayInfo(new RewardData(reply.MergeRewards)).Display().WaitForComplete();
    }

    private void ShowNextStage(ShieldSkinLevelReward received, long owned, ShieldSkinLevelReward last)
    {
        if (received.Level >= last.Level)
        {
            ShowProgress(owned, received.Num);
            SetStageRewards(received);
            SetStagesRewardMard(true);
        }
        else if (StageAt(received.Level + 1) is { } next)
        {
            // With 25 owned and a next goal of 20 this reads 20/20; with 12 owned it reads 12/20
            // and the fill rests at 0.6, from where the next received stage would go on.
            ShowProgress(Math.Min(owned, next.Num), next.Num);
            SetStageRewards(next);
        }
    }

    private void ShowProgress(long count, long needed)
    {
        _stageRewardText.Content = StringUtils.Format("{0}/{1}", count, needed);
        _stageRewardSliced.sliceFillAmount = needed > 0 ? (float)count / needed : 1;
    }

    public void SetStageRewards(ShieldSkinLevelReward stage)
    {
        for (int i = 0; i < _stageReward.Count; i++)
            _stageReward[i].SetItem(i < stage.Rewards.Count ? new RewardItemData(stage.Rewards[i]) : null);
    }

    /// <summary>
    /// A mark is shown only on a slot whose own node is active, so the rewards have to be set
    /// before the marks are turned on.
    /// </summary>
    public void SetStagesRewardMard(bool show) => _stageReward.ForEach(slot => MarkOf(slot).SetActive(show && slot.Node.ActiveSelf));
}
