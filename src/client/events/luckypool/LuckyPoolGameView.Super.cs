using System.Collections;

namespace Snoutkin.Client;

// The great prize: its key flies to the mascot, and on into the chest.
public sealed partial class LuckyPoolGameView
{
    private const float DimAlpha = .6f;

    [Child("Great")] private Node _bigRewardEffectNode = null!;
    [Child("Great/Key")] private Node _bigRewardKeyNode = null!;
    [Child("Great/Key")] private Group _keyGroup = null!;
    [Child("Great/Mask")] private Group _bigRewardMask = null!;
    [Child("Great/Light")] private Group _bigRewardLight = null!;
    private Tween? _lightTurn;

    /// <summary>The pool is over, and nothing more can be thrown at.</summary>
    private bool _isWinning;

    private IEnumerator PlaySuperRewardAnim(LuckyPoolGameViewBallItem balloon, LuckyPoolShootBalloonResult result)
    {
        AudioPlayer.Play(AudioNames.LuckyPoolGotSuperKey);
        var key = _bigRewardKeyNode;
        _bigRewardEffectNode.SetActive(true);
        key.SetActive(true);
        var from = key.Parent!.WorldToLocal(balloon.Node.Position);
        var mascot = key.Parent!.WorldToLocal(_snoutkin.Node.Position);
        (key.LocalPosition, key.Scale, key.Rotation, _keyGroup.Alpha) = (from, .2f, -45, 0);
        (_bigRewardMask.Alpha, _bigRewardLight.Alpha) = (0, 0);
        _bigRewardMask.FadeTo(DimAlpha, .6f);
        _bigRewardLight.FadeTo(1, .1f);
        _lightTurn?.Kill();
        _lightTurn = _bigRewardLight.Node.RotateBy(-360, 4, Ease.Linear).Loop();
        _keyGroup.FadeTo(1, .1f);
        key.ScaleTo(1, .8f);
        yield return BezierTo(key, [from, (from.X + MathF.Abs(from.X - mascot.X) / 2, from.Y + 400), mascot], .8f);
        yield return key.JumpTo(Vec2.Zero, 20, 1, 1);
        _bigRewardMask.FadeTo(0, .3f);
        _bigRewardLight.FadeTo(0, .3f);
        key.ScaleTo(.4f, 1.2f);
        Tween.Sequence(key.RotateBy(-157, .6f), key.RotateBy(-158, .6f));
        yield return BezierTo(key, [Vec2.Zero, (-500, 500), (-128, 428)], 1.2f);
        key.SetActive(false);
        _treasure.Play("3");
        yield return Yielders.GetWaitForSeconds(1);
        _bigRewardEffectNode.SetActive(false);
        if (_pending.Remove(result))
            ShowSuperReward(result);
    }

    private static Tween BezierTo(Node node, Vec2[] points, float seconds) => TweenUtils.BezierTo(node, points, seconds);

    private void ShowSuperReward(LuckyPoolShootBalloonResult result)
    {
        var display = result.rewardDisplay.SetIsPlaySpecialBox(true).SetCompleteCallback(() =>
        {
            CloseIfOpen();
            TopTip.Show(Language.GetText("LuckyPool.Pool.Close"));
        });
        if (Global.IsCanShare())
            display.SetShareCallback(static () =>
                PlatformSocialMgr.Instance.Share(new ShareParam(ShareType.LuckyPoolSuperReward, ShareOpenType.Initiative, ShareWay.Dialogue, channelParamProcessor: ShareMoment.TakePicture)));
        display.Display();
    }
}
