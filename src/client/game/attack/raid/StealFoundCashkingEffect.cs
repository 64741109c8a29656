/*
 * Celebrates the cash king with two turning rays, a title that rises and a streak that runs across
 * its ribbon. Awake hides the parts and shrinks rays and title, so that PlayAnimat can let them
 * grow from there; OnDisable stops the title and the streak.
 */
namespace Snoutkin.Client;

/// <summary>Rays and a shining title over the island of the cash king.</summary>
public sealed class StealFoundCashkingEffect : Component
{
    private const float AnimatPositionY = 420;

    [Child("Light1")] private Node _light1 = null!;
    [Child("Light2")] private Image _imageLight2 = null!;
    [Child("Title")] private Node _title = null!;
    [Child("Title/Ribbon/FontLight")] private Node _fontLight = null!;
    private Tween? _titleTween, _fontLightTween;

    private Node _light2 => _imageLight2.Node;

    protected override void Awake()
    {
        foreach (var part in (ReadOnlySpan<Node>)[_light1, _light2, _fontLight, _title])
            part.SetActive(false);
        (_light1.Scale, _light2.Scale, _title.Scale) = (0, 0, .1f);
    }

    public void PlayAnimat()
    {
        Shine(_light1, 12);
        // A factor on the alpha already set: .8 becomes .24.
        _imageLight2.Alpha *= .3f;
        _light2.Rotation = -45;
        Shine(_light2, 30);
        _title.SetActive(true);
        _titleTween = Tween.Sequence(
            Tween.Together(_title.ScaleTo(.9f, .3f), _title.LocalMoveTo((_title.LocalPosition.X, AnimatPositionY), .3f)),
            _title.ScaleTo(1, .3f));
        _fontLight.SetActive(true);
        // One round takes four seconds (.4 + .6 + 3). The call puts the streak back to 240 each
        // time; without it the second round would start at -960, where the first one ended.
        _fontLightTween = Tween.Sequence(
            Tween.Call(() => _fontLight.LocalPosition = (240, 0)), Tween.Wait(.4f), _fontLight.LocalMoveTo((-960, 0), .6f), Tween.Wait(3)).Loop();
    }

    private static void Shine(Node light, float turnSeconds)
    {
        light.LocalPosition = (0, AnimatPositionY);
        light.SetActive(true);
        light.ScaleTo(2, .5f).After(.3f);
        light.RotateBy(-360, turnSeconds, Ease.Linear).Loop();
    }

    protected override void OnDisable()
    {
        // The streak loops without end, so it has to be killed here.
        _titleTween?.Kill();
        _fontLightTween?.Kill();
        (_titleTween, _fontLightTween) = (null, null);
    }
}
