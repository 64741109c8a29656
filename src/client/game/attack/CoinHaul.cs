namespace Snoutkin.Client;

/// <summary>What a raid or a shot has won on its way to the counter.</summary>
internal static class CoinHaul
{
    public const float JumpAfter = .1f, FirstLanding = .9f, LandingSeconds = Coins * LandingEvery;
    private const int Coins = 9;
    private const float JumpSeconds = .45f, LandingEvery = .07f, JumpHeight = 310;

    /// <param name="heap">Where the coins lie, in the world.</param>
    public static void Throw(Node layer, Vec2 heap, Node counter)
    {
        UIMainMgr.Instance.GetUIMain()?.ExpectCoins(FirstLanding);
        AudioPlayer.Play(AudioNames.MagicTreeMoneyReward, FirstLanding - .3f);
        for (int i = 0; i < Coins; i++)
            ThrowCoin(i, layer, layer.WorldToLocal(heap), counter);
    }

    /// <summary>Up from the heap, a turn at the top, and in a bent line into the counter, which may come back only meanwhile.</summary>
    private static void ThrowCoin(int index, Node layer, Vec2 heap, Node counter)
    {
        var image = new Node("Coin", layer).Add<Image>();
        (image.Sprite, image.RaycastTarget) = (counter.Get<Image>()?.Sprite, false);
        image.SetNativeSize();
        var coin = image.Node;
        // Behind a page that shares them.
        coin.SetAsFirstSibling();
        var start = heap + ((index * 4 % Coins - 4) * 30, 60);
        var top = start + ((start.X - heap.X) * .5f, JumpHeight - index * 53 % 170);
        Vec2[] way = [];
        float landing = FirstLanding + index * LandingEvery, flight = Math.Min(.3f + index * .05f, .6f);
        (coin.LocalPosition, coin.Scale) = (start, 0);
        Tween.Sequence(
            Tween.Wait(JumpAfter),
            Tween.Together(coin.LocalMoveTo(top, JumpSeconds, Ease.OutQuad), coin.ScaleTo(.86f, .15f), coin.TurnTo(index % 2 * 360, JumpSeconds)),
            Tween.Wait(Math.Max(0, landing - flight - JumpAfter - JumpSeconds)),
            Tween.Call(() => way = WayTo(layer.WorldToLocal(counter.Position), top)),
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

    private static Vec2[] WayTo(Vec2 end, Vec2 top) => [top, top + (-60, 60), (end.X - 10, top.Y - 60), end];
}
