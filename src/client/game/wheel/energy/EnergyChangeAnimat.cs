/*
 * Shows an energy gain as a rising "+n" in a window of its own. Show closes the window if need be
 * and opens it again with the amount and delay; OnOpen writes the text, and PlayAnimat runs one
 * sequence that ends by closing the window. ShowWithResumeValue works out the amount itself.
 */
using System.Collections;
using System.Globalization;

namespace Snoutkin.Client;

/// <param name="value">The change to show.</param>
/// <param name="delay">Seconds before it appears.</param>
public sealed class EnergyChangeAnimatParam(long value, float delay)
{
    public long value { get; } = value;
    public float delay { get; } = delay;
}

/// <summary>Shows energy that the player has gained, and lets the counters catch up.</summary>
public sealed class EnergyChangeAnimat : UIWin
{
    [Child("Content/Value")] private Text _valueText = null!;
    [Child("Content")] private Group _canvasGroup = null!;
    private EnergyChangeAnimatParam? _params;
    private Tween? _tween;

    /// <summary>
    /// Runs on the proxy, because the window that would own the coroutine is closed and reopened by
    /// it.
    /// </summary>
    public static void Show(long value, float delay) => CoroutineProxy.Start(Reopen(value, delay));

    private static IEnumerator Reopen(long value, float delay)
    {
        UIManager.Instance.CloseWin(WinID.EnergyChangeAnimat);
        yield return UIManager.Instance.OpenWin(WinID.EnergyChangeAnimat, null, new EnergyChangeAnimatParam(value, delay));
    }

    /// <summary>For energy that the server has already told: the gain is what the screen does not show yet.</summary>
    public static void ShowWithResumeValue()
    {
        var energy = Global.UserData.Energy;
        // With 40 on screen and 45 told by the server, "+5" appears. If the screen shows as much
        // or more, the counter is only brought into line.
        if (energy.ValueOnShow >= energy.Value)
            energy.ResumeValue();
        else
            Show(energy.Value - energy.ValueOnShow, 0);
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        _params = openParams as EnergyChangeAnimatParam;
        long value = _params?.value ?? 0;
        // Only gains need a sign added, since a negative number brings its own minus.
        _valueText.Content = (value >= 1 ? "+" : "") + value.ToString(CultureInfo.InvariantCulture);
        PlayAnimat();
    }

    private void PlayAnimat()
    {
        var content = _canvasGroup.Node;
        (content.LocalPosition, _canvasGroup.Alpha) = (Vec2.Zero, 0);
        // Comes before the sequence, so the counters do not wait for the delay.
        Global.UserData.Energy.ResumeValue();
        // An older sequence would go on moving the same content and close the window too early.
        _tween?.Kill();
        _tween = Tween.Sequence(
            Tween.Wait(_params?.delay ?? 0),
            Tween.Together(
                _canvasGroup.FadeTo(1, 0.2f, Ease.OutSine),
                content.LocalMoveTo(Global.CanvasSize * (0.14f, 0.1f) + (0, 60), 0.2f, Ease.OutSine)),
            Tween.Wait(1.5f),
            _canvasGroup.FadeTo(0, 0.3f)).OnEnd(CloseWithoutParam);
    }
}
