/*
 * Draws the extra prize of the hour and the time left for it, both read from
 * WheelEventLimitTimesMgr. Enabling the component starts the countdown, while SetData and
 * UpdateStageReward both lead to SetStageReward, which sets the prize and plays the burst. The
 * manager must have found a row first: without one only a log line is written.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>The prize of the hour beside that of the stage, with the time that is left to win it.</summary>
public sealed class WheelEventLimitTimeItem : Component
{
    private const string BurstClip = "baozha";

    [Child("Time/Text")] private Text _timeText = null!;
    [Child("Item")] private RewardPreviewItem _rewardItem = null!;
    [Child("Burst")] private ClipPlayer _skeleton = null!;

    protected override void Awake()
    {
        _skeleton.Node.SetActive(false);
        _skeleton.OnComplete = clip => _skeleton.Node.SetActive(clip != BurstClip);
    }

    protected override void OnEnable() => StartRoutine(CountDown());

    public void SetData() => SetStageReward();

    private IEnumerator CountDown()
    {
        // The hours are read anew on each pass, so a later search is followed. Once they are null
        // the routine ends, and the next OnEnable starts another.
        while (WheelEventLimitTimesMgr.Instance.LimitTargetItem is { } hours)
        {
            _timeText.Content = StringUtils.SecondToHMS(Math.Max(0, hours.EndTime - ActivityData.ServerSeconds));
            yield return Yielders.GetWaitForSeconds(1);
        }
    }

    public void UpdateStageReward() => SetStageReward();

    public void SetStageReward()
    {
        if (WheelEventLimitTimesMgr.Instance.LimitTimeConfig is not { } row)
        {
            Debug.Log(" WheelEventLimitTimesMgr.LimitTimeConfig == null");
            return;
        }
        if (row.Rewards.Count > 0)
        {
            var reward = new RewardItemData(row.Rewards[0]);
            reward.ConversionCoefficient();
            _rewardItem.SetItem(reward);
            Debug.Log(StringUtils.Format("SetStageReward: {0}:{1}", reward.PropertyName, reward.Num));
        }
        Utils.DelayCall(() =>
        {
            // The component can be destroyed during the delay, so it is checked before its nodes
            // are touched.
            if (!this.IsAlive())
                return;
            _skeleton.Node.SetActive(true);
            _skeleton.Play(BurstClip);
        }, .1f);
    }
}
