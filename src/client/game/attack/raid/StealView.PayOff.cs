namespace Snoutkin.Client;

// The chosen island comes near. When the sheet tells of the haul its coins jump and fly to the counter.
public sealed partial class StealView
{
    private const float IslandGrowth = 1.52f, WinnersSum = 1.85f, WinnersBadge = 1.1f;
    private const int FlyingCoins = 9;
    private const float JumpAfter = .1f, JumpSeconds = .45f, FirstLanding = .9f, LandingEvery = .07f, JumpHeight = 310;
    private static readonly Vec2 IslandPlace = new(0, 95), SumPlace = new(0, -117), WinnersBadgePlace = new(0, 240);

    [Child("Light")] private Group _light = null!;
    [Child("Coins")] private Node _coins = null!;
    [Child("Coins/Sparks")] private Particles _sparks = null!;
    [Child("Coin")] private Template _coinPrefab = null!;
    private StealTargetMoney? _sum;

    private void BringNear(int index)
    {
        var island = _containers[index];
        island.ScaleTo(island.Scale * IslandGrowth, .4f);
        island.LocalMoveTo(IslandPlace, .4f);
        _effectContainers[index].LocalPosition = SumPlace;
        _light.FadeTo(1, .6f);
    }

    private void PlayPayOff(StealResultData result)
    {
        if (_sum is not { } sum || CommonAnimationHelper.Instance.GetTarget(PropertyNames.Money) is not { } counter)
        {
            Global.UserData.Money.ResumeValue();
            return;
        }
        UIMainMgr.Instance.GetUIMain()?.ExpectCoins(FirstLanding);
        Global.UserData.Money.ResumeValue();
        AudioPlayer.Play(AudioNames.MagicTreeMoneyReward, FirstLanding - .3f);
        sum.PlayHaul(result.PetSubMoney > 0 ? 0 : result.TargetOf(result.StealIndex).MoneyValue, FirstLanding, FlyingCoins * LandingEvery);
        _sparks.Node.LocalPosition = _coins.WorldToLocal(sum.Node.Position) + (0, 90);
        Utils.DelayCall(() => _sparks.Node.SetActive(true), JumpAfter);
        Tween.Sequence(_light.Node.ScaleTo(1.12f, .2f, Ease.OutSine), _light.Node.ScaleTo(1, .4f));
        for (int i = 0; i < FlyingCoins; i++)
            ThrowCoin(i, sum.Node.Position, counter);
    }

    /// <summary>Up from the heap, a turn at the top, and in a bent line into the counter.</summary>
    private void ThrowCoin(int index, Vec2 heap, Node counter)
    {
        var coin = _coinPrefab.Create(_coins);
        var start = _coins.WorldToLocal(heap) + ((index * 4 % FlyingCoins - 4) * 30, 60);
        var top = start + ((start.X - _coins.WorldToLocal(heap).X) * .5f, JumpHeight - index * 53 % 170);
        var end = _coins.WorldToLocal(counter.Position);
        Vec2[] way = [top, top + (-60, 60), (end.X - 10, top.Y - 60), end];
        float landing = FirstLanding + index * LandingEvery, flight = Math.Min(.3f + index * .05f, .6f);
        (coin.LocalPosition, coin.Scale) = (start, 0);
        Tween.Sequence(
            Tween.Wait(JumpAfter),
            Tween.Together(coin.LocalMoveTo(top, JumpSeconds, Ease.OutQuad), coin.ScaleTo(.86f, .15f), coin.TurnTo(index % 2 * 360, JumpSeconds)),
            Tween.Wait(Math.Max(0, landing - flight - JumpAfter - JumpSeconds)),
            Tween.Value(0, 1, flight, t =>
            {
                coin.LocalPosition = Engine.Bezier.At(way, t);
                coin.Scale = .86f - .4f * t;
                coin.Rotation = 170 * t;
            }, Ease.InSine, coin)).OnGone(() =>
            {
                coin.Destroy();
                CommonAnimationHelper.Throb(counter);
            });
    }
}
