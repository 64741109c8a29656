/*
 * Fades two images in and out together and then runs the caller's callback, which is where the
 * disc's code destroys the node.
 */
namespace Snoutkin.Client;

/// <summary>The flash with which an automatic spin starts.</summary>
public sealed class SpeedUpEffect : Component
{
    private const float FullAlpha = 8 / 9f;

    [Child("Effect1")] private Image _effect1 = null!;
    [Child("Effect2")] private Image _effect2 = null!;

    protected override void Awake() => (_effect1.Alpha, _effect2.Alpha) = (0, 0);

    /// <summary>
    /// Takes 1.5 seconds in all: 0.2 in, 1 held, 0.3 out.
    /// </summary>
    public void PlayEffect(Action? callback) =>
        Tween.Sequence(Fade(FullAlpha, 0.2f), Tween.Wait(1), Fade(0, 0.3f)).OnEnd(() => callback?.Invoke());

    private Tween Fade(float alpha, float seconds) => Tween.Together(_effect1.FadeTo(alpha, seconds), _effect2.FadeTo(alpha, seconds));
}
