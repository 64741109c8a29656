/*
 * Plays a throw from the dart's flight to the prize, and hands the prize over. PlayDartAnimation
 * puts a dart on the balloon; the "go" event of its clip bursts the balloon and calls ShowReward,
 * which starts the great show or lets a small prize fly and gives it. A result stays in _pending
 * until it is given, and Give pays only what it can take out of there. GiveTheRest pays what is
 * left, and a later Give then finds nothing.
 */
using System.Collections;
using System.Globalization;

namespace Snoutkin.Client;

// From the dart's flight to the prize. The server has long decided; what is on its way is given at the latest when the window closes.
public sealed partial class LuckyPoolGameView
{
    private const string Idle = "0";
    private const int Step = 45, FirstAngle = -90, WheelStart = -135;

    private static readonly string[] Bursts = ["hong", "lv", "zi", "lv", "hong", "lv", "zi"];
    private static readonly string[] Frights = [AudioNames.LuckyPoolSnoutkinFrightened1, AudioNames.LuckyPoolSnoutkinFrightened2, AudioNames.LuckyPoolSnoutkinFrightened3];

    [Child("Snoutkin")] private ClipPlayer _snoutkin = null!;
    [Child("Treasure")] private ClipPlayer _treasure = null!;
    [Child("Title")] private ClipPlayer _ribbon = null!;
    [Child("Rewards")] private Node _rewardTrans = null!;
    [Child("Dart")] private Template _dart = null!;
    [Child("Burst")] private Template _burst = null!;
    [Child("Money")] private Template _moneyText = null!;
    [Child("Item")] private Template _item = null!;
    private readonly List<LuckyPoolShootBalloonResult> _pending = [];

    private void ShowPopupAnim()
    {
        Node.Scale = 0;
        Node.ScaleTo(1, .3f, Ease.OutSine);
        _wheelNode.Rotation = WheelStart;
        _wheelNode.RotateTo(0, 1.2f, Ease.OutBack);
        // The figure comes in while the wheel still turns, the wheel's text at 1.4, after the turn
        // of 1.2 has ended.
        Appear(_snoutkin.Node, .2f);
        Appear(_wheelInfoNode, 1.4f);
        PlayThenLoop(_treasure, "1", "2");
        PlayThenLoop(_ribbon, "1", "2");
        AudioPlayer.Play(AudioNames.LuckyPoolPoolShowing);
    }

    private static void Appear(Node node, float after)
    {
        // Shrunk at once and not after the delay, or the node would stand there in full size until
        // its turn.
        node.Scale = 0;
        node.ScaleTo(1, .5f, Ease.OutBack).After(after);
    }

    private static void PlayThenLoop(ClipPlayer player, string once, string loop)
    {
        player.Play(once);
        player.Queue(loop, loop: true);
    }

    /// <summary>
    /// Balloons and prizes hang under different nodes, so the place goes through world coordinates.
    /// </summary>
    private Vec2 InRewards(LuckyPoolGameViewBallItem balloon) => _rewardTrans.WorldToLocal(balloon.Node.Position);

    private IEnumerator PlayDartAnimation(LuckyPoolGameViewBallItem balloon, LuckyPoolShootBalloonResult result)
    {
        // Only ever switched on here, so a small prize thrown after a great one does not end the
        // winning state.
        _isWinning |= result.isBig;
        yield return null;
        var dart = _dart.Create<ClipPlayer>(_rewardTrans);
        dart.Node.LocalPosition = InRewards(balloon);
        // Balloons count from 1 and lie 45 degrees apart: balloon 1 gives -90, balloon 3 gives 0,
        // balloon 7 gives 180.
        dart.Node.Rotation = (balloon.BallonId - 1) * Step + FirstAngle;
        dart.OnEvent = (name, _) =>
        {
            if (name != "go")
                return;
            PlayBalloonBurstAnimation(balloon);
            ShowReward(balloon, result);
        };
        dart.OnComplete = _ => dart.Node.Destroy();
        dart.Play("animation");
    }

    private void PlayBalloonBurstAnimation(LuckyPoolGameViewBallItem balloon)
    {
        var burst = _burst.Create<ClipPlayer>(_rewardTrans);
        burst.Node.LocalPosition = InRewards(balloon);
        burst.OnComplete = _ => burst.Node.Destroy();
        // The first balloon takes the entry at index 0. A number outside the table gets "lv"
        // instead of an exception.
        burst.Play(Bursts.ElementAtOrDefault(balloon.BallonId - 1) ?? "lv");
        // The figure has a clip named after each balloon's number; the idle clip "0" follows it.
        PlayThenLoop(_snoutkin, balloon.BallonId.ToString(CultureInfo.InvariantCulture), Idle);
        AudioPlayer.PlayAt(AudioNames.LuckyPoolBalloonBoom, balloon.Node);
        AudioPlayer.Play(Frights[Random.Shared.Next(Frights.Length)]);
        balloon.HideBalloon();
        balloon.ShowAvatar();
    }

    private void ShowReward(LuckyPoolGameViewBallItem balloon, LuckyPoolShootBalloonResult result)
    {
        // A great prize is not given at this point but left to its show.
        if (result.isBig)
            StartRoutine(PlaySuperRewardAnim(balloon, result));
        else
        {
            // Only the first item is shown, but Give hands over the whole result, also when there
            // is no item to show.
            if (result.rewardDisplay.RewardData?.GetRewardByIndex(0) is { } item)
                if (item.PropertyName == PropertyNames.Money)
                    ShowMoneyReward(item.MaxNum, balloon);
                else
                    ShowPropertyReward(item, balloon);
            Give(result);
        }
        RefreshUI();
    }

    private void ShowMoneyReward(long amount, LuckyPoolGameViewBallItem balloon)
    {
        var text = _moneyText.Create<Text>(_rewardTrans);
        var group = text.Node.GetOrAdd<Group>();
        text.Content = "+" + StringUtils.FormatNumberWithSplit(amount);
        text.Node.Scale = 0;
        // Waits 1, grows for .25, stays for 2 and fades for .25: after 3.5 the text destroys
        // itself.
        Tween.Sequence(Tween.Wait(1), text.Node.ScaleTo(.75f, .25f, Ease.OutSine), Tween.Wait(2), group.FadeTo(0, .25f)).Of(text.Node).OnEnd(text.Node.Destroy);
        CoinParticleEffect.PlayEffect(new CoinParticleConfig
        {
            EmitDegree = 0, MaxCoinNum = 50, MinCoinNum = 30, EmitSpeed = 200, StartScale = .3f, YSpeedAdjust = 200, EndScale = 1.8f,
            ContainerTrans = _rewardTrans, StartPosition = balloon.Node.Position,
            Callback = static (what, coins) =>
            {
                if (what == CoinParticleEffect.End)
                    coins.Destroy();
            },
        });
        AudioPlayer.Play(AudioNames.MagicTreeMoneyReward);
    }

    /// <summary>The thing jumps out of its box and bounces in place.</summary>
    private void ShowPropertyReward(RewardItemData reward, LuckyPoolGameViewBallItem balloon)
    {
        var item = _item.Create<RewardPreviewItem>(_rewardTrans);
        var group = item.Node.GetOrAdd<Group>();
        item.SetItem(new RewardItemData(reward.PropertyName, reward.MaxNum, reward.MaxNum));
        var place = InRewards(balloon);
        (item.Node.LocalPosition, item.Node.Scale, group.Alpha) = (place, .2f, 0);
        Tween.Sequence(group.FadeTo(1, .1f), item.Node.ScaleTo(.7f, .8f), Jump(280, 1, .8f), Jump(20, 3, 3), group.FadeTo(0, .2f)).Of(item.Node).OnEnd(item.Node.Destroy);
        AudioPlayer.Play(AudioNames.MagicTreeGamePropReward);

        Tween Jump(float height, int jumps, float seconds) => item.Node.JumpTo(item.Node.AnchoredPosition, height, jumps, seconds);
    }

    private void Give(LuckyPoolShootBalloonResult result)
    {
        // Removal is the test: a result that GiveTheRest has already paid is no longer in the
        // list, so it is not paid twice.
        if (_pending.Remove(result))
            result.rewardDisplay.ModifyPropertyDirectly();
    }

    private void GiveTheRest()
    {
        _isWinning = false;
        // Does not go through Give, which would remove entries from the list during this loop and
        // make it throw.
        foreach (var result in _pending)
            GiveUnseen(result);
        _pending.Clear();
    }

    /// <summary>The great prize has its own show, wherever the player is.</summary>
    private static void GiveUnseen(LuckyPoolShootBalloonResult result)
    {
        if (result.isBig)
            result.rewardDisplay.SetIsPlaySpecialBox(true).Display();
        else
            result.rewardDisplay.ModifyPropertyDirectly();
    }
}
