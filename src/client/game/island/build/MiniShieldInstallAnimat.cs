/*
 * Flies a shield along the given points, replaces it with a landing clip and then destroys its own
 * node, so one instance serves one flight.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>A mini shield that flies to a part and lands there.</summary>
public sealed class MiniShieldInstallAnimat : Component
{
    [Child("Spine")] private ClipPlayer _spine = null!;
    [Child("Shield")] private Node _shieldGo = null!;
    private bool _isComplete;

    protected override void Awake()
    {
        _spine.Node.SetActive(false);
        _spine.OnComplete = _ =>
        {
            _spine.Node.SetActive(false);
            _isComplete = true;
        };
    }

    public IEnumerator ShowInstallAnimat(Vec2[] ctrlPoints, float time)
    {
        AudioPlayer.Play("Assets/Audio/MiniShield/ShieldFly");
        Node.Follow(ctrlPoints, time);
        // Growing takes .1 seconds and the wait takes the rest, so the swap comes as the flight
        // ends: for .6 seconds, .1 + .5.
        yield return Tween.Sequence(Node.ScaleTo(2, .1f), Tween.Wait(time - .1f));
        _shieldGo.SetActive(false);
        _spine.Node.SetActive(true);
        _spine.Play("animation");
        yield return Wait.Until(() => _isComplete);
        Node.Destroy();
    }
}
