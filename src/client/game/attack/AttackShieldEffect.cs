/*
 * Shows a shield taking a shell: a bubble wobbles, a splash plays at the point of impact and a
 * ring of light spreads. PlayDefenseAnimat first loads the skin's sprite, and Defend then starts
 * the animations side by side. The last shield ends in Crack, while others just fade, so exactly
 * one of the two takes the bubble away.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>The bubble that stops a shell, in the owner's skin; the last one cracks.</summary>
public sealed class AttackShieldEffect : Component
{
    private const float SplashFrame = .1f;

    [Child("Bubble")] private Image _bubble = null!;
    [Child("Hola")] private Image _hola = null!;
    [Child("Splash")] private Image _splash = null!;
    [Child("Crack")] private Image _crack = null!;
    [FromTemplate] private List<Sprite> _splashSprites = [];

    protected override void Awake()
    {
        _bubble.Alpha = 0;
        _splash.Node.SetActive(false);
        _hola.Node.SetActive(false);
        _crack.Node.SetActive(false);
    }

    public void PlayDefenseAnimat(Vec2 bombPosition, bool isLastShield, int shieldSkinId) =>
        CoroutineProxy.Start(ShieldSkinMgr.Instance.LoadMainBubbleSprite(shieldSkinId, bubble =>
        {
            // Loading runs on CoroutineProxy and can outlast this component.
            if (this.IsAlive())
                Defend(bombPosition, isLastShield, bubble);
        }));

    private void Defend(Vec2 bombPosition, bool isLastShield, Sprite? bubble)
    {
        // Without a loaded sprite the bubble keeps the one it has.
        if (bubble != null)
            _bubble.Sprite = bubble;
        _bubble.Node.Scale = 2;
        _bubble.FadeTo(1, .2f);
        PlayScaleAnimat(_bubble.Node);
        _splash.Node.Position = bombPosition;
        StartRoutine(PlaySplashEffect());
        _hola.Node.SetActive(true);
        _hola.FadeTo(0, .5f, Ease.OutSine);
        _hola.Node.ScaleTo(3, .5f, Ease.OutSine);
        // The splash was placed in world coordinates just before; its local position now serves
        // the crack, so the order matters.
        _crack.Node.LocalPosition = _splash.Node.LocalPosition - (0, 20);
        if (isLastShield)
            Crack();
        else
            _bubble.FadeTo(0, .5f).After(1.5f);
        AudioPlayer.PlayAt(isLastShield ? "Assets/Audio/Attack/AttackShieldCrack" : "Assets/Audio/Attack/AttackHitSheild", _splash.Node);
    }

    private void Crack()
    {
        _crack.Alpha = 0;
        _crack.Node.SetActive(true);
        // The bubble goes last: the crack needs .2 + 1 + .5 s, so the bubble starts to fade at 1.7
        // s and is gone at 2.2 s.
        Tween.Sequence(_crack.FadeTo(1, .2f), Tween.Wait(1), _crack.FadeTo(0, .5f), _bubble.FadeTo(0, .5f));
    }

    /// <summary>
    /// Squashes and stretches around a scale of 2 and ends there after .55 s; a node of another
    /// scale would be left at 2.
    /// </summary>
    public static void PlayScaleAnimat(Node node) => Tween.Sequence(
        node.ScaleTo((2.1f, 1.9f), .15f, Ease.OutSine), node.ScaleTo((1.9f, 2.1f), .2f, Ease.InSine), node.ScaleTo(2, .2f, Ease.OutSine));

    public IEnumerator PlaySplashEffect()
    {
        _splash.Node.SetActive(true);
        // Five pictures take half a second; with an empty list the splash is hidden again at once.
        foreach (var picture in _splashSprites)
        {
            _splash.Sprite = picture;
            _splash.SetNativeSize();
            yield return Yielders.GetWaitForSeconds(SplashFrame);
        }
        _splash.Node.SetActive(false);
    }
}
