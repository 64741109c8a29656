/*
 * Shows a won prize travelling from its card into the tray. The shared data already holds the new
 * total, so GainReward first shows it, which creates the slot, then sets the slot back to the
 * amount before this prize. PlayReciveRewardAnim restores the total when the flight should have
 * landed. Both effects start without being waited for, so GainReward returns after a brief pause.
 */
using System.Collections;

namespace Snoutkin.Client;

// A prize flies from its card to the others that were won.
public sealed partial class UIBetCardGamePanel
{
    private const float NearSeconds = 1.2f, FarSeconds = 1.4f, PopSeconds = 0.15f, PulseSeconds = 0.06f;
    private const int Icons = 10, Pulses = 3;

    /// <summary>The upper cards are farther away.</summary>
    private static float GetCollectAnimatDuration(UIBetCardCard card) => card.CardPos < 2 ? FarSeconds : NearSeconds;

    /// <summary>
    /// The same property with another SubKey is a different prize and has its own slot.
    /// </summary>
    private RewardPreviewItem? FindCollectRewardTrans(RewardItemData reward) =>
        _totalItems.Find(item => item.Node.ActiveSelf && item.RewardItemData is { } held && held.PropertyName == reward.PropertyName && held.SubKey == reward.SubKey);

    private IEnumerator GainReward(UIBetCardCard openedCard)
    {
        SetTotalReward();
        if (openedCard.reward.RewardItemData is not { } reward || FindCollectRewardTrans(reward) is not { } slot)
            yield break;
        // Works on a clone, so that subtracting leaves the slot's own object as it was. With a
        // total of 500 and a prize of 200 the slot shows 300 until the icons arrive.
        var before = slot.RewardItemData!.Clone();
        before.ModifyNum(-reward.Num);
        slot.SetItem(before);
        // Nothing held before means a new kind of prize, whose slot pops up from size 0 in 0.45
        // seconds.
        if (before.Num == 0)
        {
            slot.Node.Scale = 0;
            Tween.Sequence(slot.Node.ScaleTo(1.12f, PopSeconds, Ease.OutSine), slot.Node.ScaleTo(0.96f, PopSeconds), slot.Node.ScaleTo(1, PopSeconds));
        }
        StartRoutine(PlayReciveRewardAnim(slot.Node, GetCollectAnimatDuration(openedCard)));
        yield return Yielders.GetWaitForSeconds(0.01f);
        PlayRewardCollectEfftect(reward, slot.Node, openedCard.Node);
    }

    private IEnumerator PlayReciveRewardAnim(Node slot, float duration)
    {
        yield return Yielders.GetWaitForSeconds(duration);
        slot.Scale = 0.86f;
        // Three pulses of 0.12 seconds take 0.36; OnGone then puts the size back to 1, as the last
        // pulse ends at 0.86.
        Tween.Sequence(Enumerable.Range(0, Pulses).SelectMany(_ => new[] { slot.ScaleTo(1.05f, PulseSeconds), slot.ScaleTo(0.86f, PulseSeconds) }))
            .OnGone(() => slot.Scale = 1);
        yield return Yielders.GetWaitForSeconds(0.3f);
        // For an upper card this comes at 1.7 seconds, before the tray could be refreshed by the
        // next level.
        SetTotalReward();
    }

    private void PlayRewardCollectEfftect(RewardItemData reward, Node slot, Node card)
    {
        if (reward.PropertyName == PropertyNames.Money)
        {
            AudioPlayer.Play(AudioNames.MagicTreeMoneyReward);
            CoinParticleEffect.PlayEffect(new CoinParticleConfig
            {
                ContainerTrans = Node, StartPosition = card.Position, EndPosition = slot.Position, EmitSpeed = 120, StartScale = 0.38f, EndScale = 0.43f,
                CollectDelay = 0.5f, Gravity = -1000, EmitAreaWidth = 80, EmitAreaHeight = 50, XMaxSpeed = 150, YSpeedAdjust = -900,
                CollectEaseType = Ease.InSine,
                Callback = static (tag, effect) =>
                {
                    if (tag == CoinParticleEffect.End)
                        effect.Destroy();
                },
            });
            return;
        }
        AudioPlayer.Play(AudioNames.WheelEnergyTransform);
        var sprite = PropertyUtils.GetPropertySprite(reward.PropertyName, reward.SubKey);
        // The ten icons leave 0.06 seconds apart, the last at 0.54, whatever the amount won.
        for (int i = 0; i < Icons; i++)
            CommonAnimationHelper.FlyIcon(sprite, i * 0.06f, slot, static () => { }, Node, card.Position);
    }
}
