/*
 * Animates the indicator's fill from one energy level to another, in percent. TweenEnergyTo starts
 * at _currentPercent and chooses Slosh, where the halves swing against each other, or the plain
 * Rise. In both, the right half's tween lasts longer than the left's and alone leads to OnChanged,
 * which brings back the still surface and calls the caller's callback. ShowBubble runs beside them
 * as a coroutine and does not hold them up.
 */
using System.Collections;

namespace Snoutkin.Client;

// The way from one level to another.
public sealed partial class WheelIndicator
{
    public void TweenEnergyTo(float percentage, Action? completeCallback)
    {
        float from = _currentPercent;
        // Without a change there is no tween and no bubble, but the caller is still told that it
        // is done.
        if (percentage == from)
        {
            completeCallback?.Invoke();
            return;
        }
        SetOnUpdateEnable(true);
        SetPercentage(from);
        PlaySurfacefaceAnimat();
        _surfaceStaticTrans.SetActive(false);
        float change = percentage - from;
        // Near the bottom and the top there is no room for waves.
        bool isSlosh = from is > MinAnimPercent and < MaxAnimPercent && from + 2 * change is > MinAnimPercent and < MaxAnimPercent;
        // Twice the change is the widest swing in Slosh: going from 40 to 50, the right half first
        // climbs to 60, so 60 must lie within the limits too.
        if (isSlosh)
            Slosh(from, change, percentage, completeCallback);
        else
            Rise(percentage, completeCallback);
        // Set at once and not when the tweens end, so a call made meanwhile starts from this
        // target.
        _currentPercent = percentage;
        StartRoutine(ShowBubble());
    }

    private void Slosh(float from, float change, float percentage, Action? completeCallback)
    {
        // Waits while the right half climbs, then moves against it. From 40 to 50 the left goes
        // 57.1, 45, 43.5, 47.5, 50, while the right, after its 60, goes 42.9, 55, 46.5, 52.5, 50.
        _progressLTween = Tween.Sequence(
            Tween.Wait(1),
            FillTo(_progressLeft, from + 1.71f * change, 0.3f),
            FillTo(_progressLeft, from + 0.5f * change, 0.3f),
            FillTo(_progressLeft, from + 0.35f * change, 0.3f),
            FillTo(_progressLeft, from + 0.75f * change, 0.3f),
            FillTo(_progressLeft, percentage, 0.3f));
        // Lasts 1 + 5 × 0.3 + 0.5 = 3 seconds against 2.5 on the left, so both halves are at rest
        // when OnChanged runs.
        _progressRTween = Tween.Sequence(
            FillTo(_progressRight, from + 2 * change, 1),
            FillTo(_progressRight, from + 0.29f * change, 0.3f),
            FillTo(_progressRight, from + 1.5f * change, 0.3f),
            FillTo(_progressRight, from + 0.65f * change, 0.3f),
            FillTo(_progressRight, from + 1.25f * change, 0.3f),
            FillTo(_progressRight, percentage, 0.3f),
            Tween.Wait(0.5f)).OnEnd(() => OnChanged(completeCallback));
        ShowWave(_surfaceLeft, (0.5f, 0.5f), 1, 2);
        ShowWave(_surfaceRight, (0.5f, 0.5f), 1, 2);
    }

    private void Rise(float percentage, Action? completeCallback)
    {
        _progressLTween = FillTo(_progressLeft, percentage, 1);
        // The extra second lets the waves fade out, 0.5 + 1 + 0.5 seconds, before the still
        // surface returns.
        _progressRTween = Tween.Sequence(FillTo(_progressRight, percentage, 1), Tween.Wait(1)).OnEnd(() => OnChanged(completeCallback));
        ShowWave(_surfaceLeft, (0.5f, 1), 0.5f, 1);
        ShowWave(_surfaceRight, (1, 1), 0.5f, 1);
    }

    private static Tween FillTo(Image half, float percent, float seconds) => half.FillTo(percent * 0.01f, seconds, Ease.OutSine);

    private static void ShowWave(Node surface, Vec2 scale, float growSeconds, float holdSeconds)
    {
        var group = surface.GetOrAdd<Group>();
        // A wave still running from an earlier change would pull at the same alpha and scale.
        Tween.KillOf(group);
        Tween.KillOf(surface);
        (group.Alpha, surface.Scale) = (0, (1, 0.2f));
        Tween.Sequence(group.FadeTo(1, 0.5f), Tween.Wait(holdSeconds), group.FadeTo(0, 0.5f));
        Tween.Sequence(surface.ScaleTo(scale, growSeconds), Tween.Wait(holdSeconds), surface.ScaleTo((1, 0.2f), 0.5f));
    }

    private void OnChanged(Action? completeCallback)
    {
        StopSurfaceAnimat();
        _surfaceStaticTrans.SetActive(true);
        UpdateStaticSurfaceTrans();
        SetOnUpdateEnable(false);
        // Comes last, so that a callback which starts the next change does not have its updates
        // switched off again.
        completeCallback?.Invoke();
    }

    private IEnumerator ShowBubble()
    {
        // The request is kept, so later bubbles reuse the loaded template.
        _energyAnimatRequest ??= GameAssetsManager.LoadAsset<Template>("Assets/WheelCommon/IndicatorEnergyAnimat");
        yield return Wait.Until(_energyAnimatRequest.IsLoadComplete);
        if (!_energyAnimatGo.IsAlive())
        {
            _energyAnimatGo = (_energyAnimatRequest.GetAsset(0) as Template)?.Create(_indicator);
            // The node is hidden and not destroyed, ready for the next change.
            if (_energyAnimatGo?.Find("Bubble")?.Get<ClipPlayer>() is { } player)
                player.OnComplete = _ => _energyAnimatGo?.SetActive(false);
        }
        if (_energyAnimatGo == null)
            yield break;
        _energyAnimatGo.SetActive(true);
        // The clamp keeps level / Radius between -1 and 1, outside of which Asin gives no number.
        _energyAnimatGo.LocalPosition = BubblePlace(Math.Clamp(_surfaceRight.LocalPosition.Y, -Radius, Radius));
    }

    /// <summary>
    /// Between the two limits the bubble follows the right-hand curve of a circle: level 0 gives
    /// (50, -10). Above and below them it sits in the centre at a fixed height.
    /// </summary>
    private static Vec2 BubblePlace(float level) => level switch
    {
        > 40.96f => (0, 40.96f),
        > -43.52f => (MathF.Cos(MathF.Asin(level / Radius)) * 50, level - 10),
        _ => (0, -Radius),
    };
}
