/*
 * Flies coins from the miners into the box, and twelve from the box to the money counter after a
 * collection. That begins only when the server has agreed: the pile then sinks, its heaps vanish
 * and the counter is released. _isInCollectMoney is set from that moment until the last coin has
 * landed. Coins are children of _coins, so world positions are converted before use.
 */
using System.Collections;

namespace Snoutkin.Client;

// Coins that fly into the box, and out of it to the player.
public sealed partial class MinerMoneyBoxView
{
    private const int CollectedCoins = 12;
    private const float CoinEvery = .1f;

    [Child("Coins")] private Node _coins = null!;
    [Child("AnimationCoin")] private Template _animationCoinPrefab = null!;

    private Node CreateCoin(float scale, Vec2 place)
    {
        var coin = _animationCoinPrefab.Create(_coins);
        (coin.Scale, coin.LocalPosition) = (scale, place);
        return coin;
    }

    private void OnMinerMiningMoney(object? place)
    {
        if (place is Vec2 miner)
            PlayMiningMoneyAnimat(_coins.WorldToLocal(miner) + (0, 100));
    }

    private void PlayMiningMoneyAnimat(Vec2 start)
    {
        Vec2 over = (0, 370), inside = (0, 260);
        // Gives each coin the same average speed of 280 a second. 110 is the drop from 370 to 260:
        // a start 560 away from the upper point takes 670 / 280, about 2.4 seconds.
        float seconds = MathF.Ceiling((start - over).Length + 110) / 280;
        var coin = CreateCoin(.16f, start);
        coin.ScaleTo(.5f, .8f);
        Tween.Sequence(
            coin.Follow([start, over, inside], seconds, Ease.InSine),
            Tween.Together(coin.LocalMoveTo((0, 240), .2f), coin.Find("Coin")!.Get<Image>()!.FadeTo(0, .2f))).OnEnd(coin.Destroy);
    }

    private void OnCollectButtonClick() => GameStateUtils.ActiveLoadingUntil(MinerMgr.Instance.RequestGetGold(isSuccess =>
    {
        // If the view has gone before the answer, no coins fly, and the counter must be released
        // here or it would keep the old amount.
        if (isSuccess && this.IsAlive())
            PlayCollectAnimation();
        else if (isSuccess)
            Global.UserData.Money.ResumeValue();
    }));

    private void PlayCollectAnimation()
    {
        _isInCollectMoney = true;
        CoroutineProxy.Start(StartCollectMoney());
        _moneyImage.LocalMoveTo((0, -PileHeight), 1, Ease.Linear);
        for (int i = 0; i < _moneyGoList.Children.Count; i++)
        {
            var heap = _moneyGoList.Children[i];
            // Heaps vanish from the first on, .1 seconds apart; the third goes after .2. Each
            // closure has its own heap, since the variable is declared inside the loop.
            Tween.Wait(i * CoinEvery).OnEnd(() => heap.SetActive(false)).Of(heap);
        }
    }

    public IEnumerator StartCollectMoney()
    {
        AudioPlayer.Play("Assets/Audio/Miner/MinerCoinFly");
        float w = Global.CanvasSize.X, h = Global.CanvasSize.Y;
        Vec2 counter = _coins.WorldToLocal(UIMainMgr.Instance.GetCoinCollectPostion());
        Vec2[] way = [(0, 200), (-.2f * w, .4f * h), (-.35f * w, .7f * h), counter + (30, -20)];
        // Released before the first coin starts, so the amount no longer depends on whether the
        // view lives to the end of the flight.
        Global.UserData.Money.ResumeValue();
        Tween? last = null;
        // The view may be closed between two coins, and new ones need its _coins node.
        for (int i = 0; i < CollectedCoins && this.IsAlive(); i++)
        {
            last = TweenCoin(CreateCoin(.5f, way[0]), way);
            yield return Yielders.GetWaitForSeconds(CoinEvery);
        }
        // Each flight takes one second, so the last coin to start is the last to land, about 11 *
        // .1 + 1 = 2.1 seconds after the first began.
        yield return last;
        _isInCollectMoney = false;
    }

    public static Tween TweenCoin(Node trans, Vec2[] bezierPoint) => trans.Follow(bezierPoint, 1, Ease.InOutSine).OnEnd(() =>
    {
        trans.Destroy();
        AudioPlayer.Play("Assets/Audio/Miner/MinerCoinCollect");
    });
}
