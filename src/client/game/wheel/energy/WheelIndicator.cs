/*
 * Keeps the liquid and its surface lines at the height of a percentage. SetPercentage jumps to a
 * value: it stops running tweens, fills both halves and places the lines. When the fill of a half
 * is moved over time, OnUpdate reads it back and shifts that half's surface to match; LateUpdate
 * calls it while enabled. At rest one static line is shown, and the rippling surfaces are switched
 * on by PlaySurfacefaceAnimat and off by StopSurfaceAnimat. InitView has to run first, since the
 * rest works on the nodes it finds.
 */
namespace Snoutkin.Client;

/// <summary>
/// The glass in the middle of the wheel: its liquid stands as high as the energy. Each half is filled by itself,
/// so that a change slops from side to side. Fills are in percent.
/// </summary>
public sealed partial class WheelIndicator : Component
{
    private const float Radius = 64;
    private const float MinAnimPercent = 16, MaxAnimPercent = 82;

    private Node _indicator = null!, _clipLeft = null!, _clipRight = null!, _surfaceStaticTrans = null!;
    private Node _surfaceLeft = null!, _surfaceRight = null!, _surfaceAnimLeft = null!, _surfaceAnimRight = null!;
    private Image _progressLeft = null!, _progressRight = null!;
    /// <summary>
    /// The last percents are what Follow compares the fill with, so that a half at rest is not
    /// placed again.
    /// </summary>
    private float _currentPercent, _lastPercentL, _lastPercentR;
    private Tween? _progressLTween, _progressRTween, _surfaceLAnimTween, _surfaceRAnimTween;
    private bool _isOnUpdateEnable;
    private Node? _energyAnimatGo;
    private GameAssetRequest? _energyAnimatRequest;

    public void InitView(Node wheel)
    {
        _indicator = wheel.Find("Indicator")!;
        var container = _indicator.Find("Container")!;
        (_clipLeft, _clipRight) = (container.Find("ClipLeft")!, container.Find("ClipRight")!);
        _surfaceStaticTrans = container.Find("SurfaceStatic")!;
        (_surfaceLeft, _surfaceRight) = (_clipLeft.Find("Surface")!, _clipRight.Find("Surface")!);
        (_surfaceAnimLeft, _surfaceAnimRight) = (_surfaceLeft.Find("SurfaceAnim")!, _surfaceRight.Find("SurfaceAnim")!);
        _progressLeft = container.Find("ProgressLeft")!.Get<Image>()!;
        _progressRight = container.Find("ProgressRight")!.Get<Image>()!;
        _clipLeft.SetActive(false);
        _clipRight.SetActive(false);
        SetPercentage(0);
    }

    /// <summary>
    /// Out of range input is clamped, so 130 fills the glass and -5 empties it. Tweens are stopped
    /// first, or they would go on writing the fill set here.
    /// </summary>
    public void SetPercentage(float percent)
    {
        _currentPercent = Math.Clamp(percent, 0, 100);
        StopAnimat();
        (_lastPercentL, _lastPercentR) = (_currentPercent, _currentPercent);
        SetProgess(_currentPercent * 0.01f, _currentPercent * 0.01f);
        float level = LevelOf(_currentPercent);
        _surfaceLeft.LocalPosition = (_surfaceLeft.LocalPosition.X, level);
        _surfaceRight.LocalPosition = (_surfaceLeft.LocalPosition.X, level);
        OnUpdate();
        // Has to come last, as the static line copies its height from the right surface.
        UpdateStaticSurfaceTrans();
    }

    public void SetProgess(float percentL, float percentR) => (_progressLeft.FillAmount, _progressRight.FillAmount) = (percentL, percentR);

    /// <summary>How high the liquid stands above the middle of the glass.</summary>
    private static float LevelOf(float percent) => Math.Clamp(percent, 0, 100) * 2 * Radius / 100 - Radius;

    /// <summary>
    /// Ends the motion of both halves and their ripples, then shows the static line. It does not
    /// place that line; UpdateStaticSurfaceTrans does.
    /// </summary>
    public void StopAnimat()
    {
        _progressLTween?.Kill();
        _progressRTween?.Kill();
        (_progressLTween, _progressRTween) = (null, null);
        StopSurfaceAnimat();
        _surfaceStaticTrans.SetActive(true);
    }

    protected override void LateUpdate()
    {
        if (_isOnUpdateEnable)
            OnUpdate();
    }

    public void SetOnUpdateEnable(bool enable) => _isOnUpdateEnable = enable;

    /// <summary>The surfaces ride on their halves.</summary>
    public void OnUpdate()
    {
        Follow(_progressLeft, _surfaceLeft, ref _lastPercentL);
        Follow(_progressRight, _surfaceRight, ref _lastPercentR);
    }

    private void Follow(Image progress, Node surface, ref float lastPercent)
    {
        float percent = progress.FillAmount * 100;
        // Exact comparison is enough here: a fill that was not written gives the same float again.
        if (percent == lastPercent)
            return;
        lastPercent = percent;
        surface.LocalPosition = (_surfaceLeft.LocalPosition.X, LevelOf(percent));
    }

    /// <summary>At rest one line lies on the liquid, as wide as the glass is there.</summary>
    public void UpdateStaticSurfaceTrans()
    {
        // The half width of a circle at a given height follows from Pythagoras. At 75 percent the
        // level is 32, so half is the root of 4096 - 1024, about 55.4, and the scale is about
        // 0.86. At 0 and 100 percent the line shrinks to nothing.
        float level = LevelOf(_currentPercent);
        // Max keeps a rounding error at the rim from giving the root of a negative number, which
        // is NaN.
        float half = MathF.Sqrt(Math.Max(0, Radius * Radius - level * level));
        _surfaceStaticTrans.Scale = (2 * half / 129, 1);
        _surfaceStaticTrans.LocalPosition = (_surfaceStaticTrans.LocalPosition.X, _surfaceRight.LocalPosition.Y);
    }

    public void PlaySurfacefaceAnimat()
    {
        _clipLeft.SetActive(true);
        _clipRight.SetActive(true);
        // The old ripples loop, so without this two tweens would write the same X.
        _surfaceLAnimTween?.Kill();
        _surfaceRAnimTween?.Kill();
        _surfaceLAnimTween = Ripple(_surfaceAnimLeft);
        _surfaceRAnimTween = Ripple(_surfaceAnimRight);
    }

    private static Tween Ripple(Node ripple)
    {
        ripple.LocalPosition = (-66, ripple.LocalPosition.Y);
        // X runs from -66 to -198 in 0.6 seconds and back again. Y is read anew at each step, so
        // the ripple leaves it alone.
        return Tween.Value(0f, 1f, 0.6f, t => ripple.LocalPosition = (-66 - 132 * t, ripple.LocalPosition.Y), Ease.Linear, ripple)
            .Loop(-1, backAndForth: true);
    }

    public void StopSurfaceAnimat()
    {
        _surfaceLAnimTween?.Kill();
        _surfaceRAnimTween?.Kill();
        (_surfaceLAnimTween, _surfaceRAnimTween) = (null, null);
        _clipLeft.SetActive(false);
        _clipRight.SetActive(false);
    }

    protected override void OnDestroy() => _energyAnimatRequest?.Unload();
}
