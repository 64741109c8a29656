/*
 * Brings the chosen island forward and later pays out its haul. ShowWinner calls BringNear at the
 * start of its sequence and PlayPayOff at the end; in between, ShowSlotDetails stores in _sum the
 * label from which the coins fly.
 */
namespace Snoutkin.Client;

// The chosen island comes near. When the sheet tells of the haul its coins jump and fly to the counter.
public sealed partial class StealView
{
    private const float IslandGrowth = 1.52f, WinnersSum = 1.85f, WinnersBadge = 1.1f;
    private static readonly Vec2 IslandPlace = new(0, 95), SumPlace = new(0, -117), WinnersBadgePlace = new(0, 240);

    [Child("Light")] private Group _light = null!;
    [Child("Coins")] private Node _coins = null!;
    [Child("Coins/Sparks")] private Particles _sparks = null!;
    private StealTargetMoney? _sum;

    private void BringNear(int index)
    {
        // Growth multiplies the present scale, so ShowWinner has to work out the slot's size
        // before this call starts changing it.
        var island = _containers[index];
        island.ScaleTo(island.Scale * IslandGrowth, .4f);
        island.LocalMoveTo(IslandPlace, .4f);
        _effectContainers[index].LocalPosition = SumPlace;
        _light.FadeTo(1, .6f);
    }

    private void PlayPayOff(StealResultData result)
    {
        // With no label or no money counter there is nowhere to throw from or to, so the counter
        // is merely released to show its value.
        if (_sum is not { } sum || CommonAnimationHelper.Instance.GetTarget(PropertyNames.Money) is not { } counter)
        {
            Global.UserData.Money.ResumeValue();
            return;
        }
        CoinHaul.Throw(_coins, sum.Node.Position, counter);
        Global.UserData.Money.ResumeValue();
        // When a pet has taken a part back (PetSubMoney above 0) the label gets 0 instead of the
        // chosen target's money.
        sum.PlayHaul(result.PetSubMoney > 0 ? 0 : result.TargetOf(result.StealIndex).MoneyValue);
        _sparks.Node.LocalPosition = _coins.WorldToLocal(sum.Node.Position) + (0, 90);
        Utils.DelayCall(() => _sparks.Node.SetActive(true), CoinHaul.JumpAfter);
        Tween.Sequence(_light.Node.ScaleTo(1.12f, .2f, Ease.OutSine), _light.Node.ScaleTo(1, .4f));
    }
}
