/*
 * Shows on a card what its first copy pays, and slides through the rewards if there are several.
 * SetReward stops any running carousel, fills the strip and starts a new one if needed; OnDisable
 * stops it too.
 */
using System.Collections;

namespace Snoutkin.Client;

// What the first copy of a card pays, one reward after the other.
public sealed partial class GuardCardItem
{
    private const float RewardWidth = 60;

    [Child("Reward")] private Node _rewardAreaGo = null!;
    [Child("Reward/Strip")] private Node _rewardParentTrans = null!;
    [Child("Reward/Item")] private Template _rewardItemPrefab = null!;
    private readonly List<RewardPreviewItem> _rewardItemList = [];
    private Routine? _rewardCarouselCoroutine;

    private void StopCarousel()
    {
        _rewardCarouselCoroutine?.Stop();
        _rewardCarouselCoroutine = null;
    }

    public void SetReward(bool needShow)
    {
        StopCarousel();
        // Data must be set before this call, as it picks the card whose reward is looked up.
        var reward = needShow && Data != null ? GuardCardMgr.Instance.Data?.GetCardReward(Data.Id) : null;
        _rewardAreaGo.SetActive(reward is { RewardCount: > 0 });
        if (reward is not { RewardCount: > 0 })
            return;
        reward.ShowByAutoLoadPreviewItem(_rewardItemPrefab, _rewardParentTrans, _rewardItemList);
        MoveStrip(0);
        // A single reward has nothing to slide to.
        if (reward.RewardCount > 1 && IsActiveAndEnabled)
            _rewardCarouselCoroutine = StartRoutine(DoCarousel(reward.RewardCount));
    }

    private void MoveStrip(float x) => _rewardParentTrans.AnchoredPosition = (x, _rewardParentTrans.AnchoredPosition.Y);

    /// <summary>
    /// Runs until stopped. With three rewards the strip stands at 0, -60 and -120, waiting 1.5, 1.5
    /// and 2 seconds, then jumps back to 0 without sliding.
    /// </summary>
    private IEnumerator DoCarousel(int count)
    {
        for (int shown = 0; ; shown = (shown + 1) % count)
        {
            if (shown == 0)
                MoveStrip(0);
            else
                yield return _rewardParentTrans.MoveXTo(-RewardWidth * shown, 0.5f);
            yield return Yielders.GetWaitForSeconds(shown == count - 1 ? 2 : 1.5f);
        }
    }
}
