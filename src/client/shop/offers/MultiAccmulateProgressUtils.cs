/*
 * Drives a score bar that is divided into parts, each with its own needed score and prize. Init
 * takes an AccumulateInfo and draws its current part; PlayFly lets icons land on the bar's icon,
 * and FillToEndAsync carries the score on through the parts. The growing score is written into the
 * AccumulateInfo that Init was given, and the current part is read from it again after every step.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>The bar of a pack: points fly into it, and every part that is full pays.</summary>
public sealed class MultiAccmulateProgressUtils : Component
{
    private const float PlayInterval = 0.075f;

    [Child("Item")] private RewardPreviewItem _rewardPre = null!;
    [Child("Bar/Fill")] private UIFillSlicedImage _fillSlider = null!;
    [Child("Bar/Text")] private Text _text = null!;
    [Child("Icon")] private Node _iconTrans = null!;

    /// <summary>Seconds for the whole bar.</summary>
    [FromTemplate] private float _fillDuration = 0.8f;

    private AccumulateInfo? _info;

    public void Init(AccumulateInfo? info)
    {
        if (info is not { ValidInfos.Count: > 0 })
        {
            // The bar keeps its earlier info and drawing. If it never had one, FillToEndAsync ends
            // at once.
            Debug.Log("[MultiAccmulateProgressUtils] accumulateInfo is null");
            return;
        }
        _info = info;
        InitProgress();
    }

    private void InitProgress()
    {
        var part = _info!.GetCurInfo()!;
        _rewardPre.SetItem(part.Rewards.GetRewardByIndex(0));
        Draw(_info.IsFinishAll ? part.NeedScore : _info.GetCurInfoScore(), part.NeedScore);
        if (_info.IsFinishAll)
            _text.Content = Language.GetText("SixStagePack.Tips.CompleteAllLevel");
    }

    private void Draw(long score, long need)
    {
        _fillSlider.sliceFillAmount = Math.Clamp((float)score / need, 0, 1);
        _text.Content = StringUtils.Format("{0}/{1}", Math.Min(score, need), need);
    }

    /// <summary>Fills part after part; between them their prizes are shown.</summary>
    public IEnumerator FillToEndAsync(MultiStagePackBuyTimeChangeParam param)
    {
        if (_info is not { } info)
            yield break;
        long final = info.Score + param.AddScore;
        for (int filled = 0; info.Score < final && !info.IsFinishAll;)
        {
            var part = info.GetCurInfo()!;
            // A step stops at the end of the part or at the final score, whichever is nearer. With
            // 7 of 10 held and 5 points added, the first step is 3 and takes 0.8 * 3 / 10 = 0.24
            // seconds; the other 2 go to the next part.
            long held = info.GetCurInfoScore(), step = Math.Min(final - info.Score, part.NeedScore - held);
            yield return Tween.Value(held, held + step, _fillDuration * step / part.NeedScore, score => Draw((long)score, part.NeedScore), target: this);
            info.Score += step;
            // The index moves with each full part, so a part without an entry in Rewards shows no
            // prize and the later ones keep their place.
            if (held + step >= part.NeedScore && param.Rewards.ElementAtOrDefault(filled++) is { } rewards)
                yield return new RewardDisplayInfo(rewards).Display().WaitForComplete();
            InitProgress();
        }
        // Points left over when the last part is full are still booked.
        info.Score = final;
        InitProgress();
    }

    public IEnumerator PlayFly(Sprite? sprite, int flyNum, Vec2 startPos)
    {
        int arrived = 0;
        for (int i = 0; i < flyNum; i++)
            CommonAnimationHelper.FlyIcon(sprite, i * PlayInterval, _iconTrans, OnArrived, Global.Canvas.Top.Node, startPos);
        yield return Wait.Until(() => arrived >= flyNum);

        void OnArrived()
        {
            // Counted before the check, so that the wait above ends even when the icon's node is
            // gone.
            arrived++;
            if (!_iconTrans.IsAlive())
                return;
            // Icons set off 0.075 seconds apart but a pulse lasts 0.14, so a running pulse is
            // stopped before the next begins.
            Tween.KillOf(_iconTrans);
            Tween.Sequence(_iconTrans.ScaleTo(1.25f, 0.06f), _iconTrans.ScaleTo(1, 0.08f)).Of(_iconTrans);
        }
    }
}
