/*
 * Slides the cannon up while a shell arcs into it, then lets the finished clips of the spine drive
 * what follows. OnSpineAnimationComplete picks the next clip from the name of the one that ended,
 * and _attackResultData decides whether idling goes on. Once a result is there, _isReady is set at
 * the end of a clip, so no idle movement is cut short.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>The cannon on its raft: takes a shell, waits for the server's answer, and shows where the shell ends.</summary>
public sealed partial class AttackCannon : Component
{
    private const float LoadedY = -80, HiddenY = -400, ShellInside = -346, ShellInBarrel = 175;
    private const int IdleRounds = 2;

    [Child("Spine")] private ClipPlayer _spine = null!;

    /// <summary>What turns towards the target; carriage and raft stand still.</summary>
    [Child("Spine/Turret")] private Node _turret = null!;
    [Child("ShellMask")] private Node _maskImage = null!;
    [Child("ShellMask/CannonShell")] private ClipPlayer _shell = null!;
    [Child("ShellMask/CannonShell/Container/Shell")] private Image _shellImage = null!;
    private ShakeAnimator _shakeAnim = null!;
    private AttackResultData? _attackResultData;
    private int _loopCount;
    private bool _isReady;

    protected override void Awake()
    {
        _shakeAnim = _spine.Node.GetOrAdd<ShakeAnimator>();
        _spine.OnComplete = OnSpineAnimationComplete;
        _spine.Play("1");
        _spine.Node.LocalPosition = (0, HiddenY);
    }

    public IEnumerator PlayEnterAnimat()
    {
        AudioPlayer.Play(AudioNames.AttackCannonLoad, 1.3f);
        var shell = _shell.Node;
        shell.Scale = 0;
        shell.Position = Vec2.Zero;
        shell.ScaleTo(1, .4f).After(.5f);
        // The shell waits .5 s, rises for .4 s and falls for .7 s, so it is down at 1.6 s. The
        // routine goes on at 1.5 s, and clip "2" starts just before the mask is switched off.
        Tween.Sequence(
            Tween.Wait(.5f),
            shell.LocalMoveTo(shell.LocalPosition + (0, 200), .4f, Ease.OutSine),
            Tween.Call(() => _shell.Play("CannonShellFall")),
            shell.LocalMoveTo((0, ShellInside), .7f, Ease.InSine)).OnEnd(() => _maskImage.SetActive(false));
        _spine.Node.LocalMoveTo((0, LoadedY), .5f, Ease.OutSine);
        yield return Yielders.GetWaitForSeconds(1.5f);
        _spine.Play("2");
        _spine.Queue("3");
    }

    /// <summary>Idles three times, looks up once, and so on, until there is a result to be shown.</summary>
    private void OnSpineAnimationComplete(string track)
    {
        switch (track)
        {
            // Has to stand before the other cases: it starts no clip, which ends the idling.
            case "3" or "4" or "4a" when _attackResultData != null:
                _isReady = true;
                break;
            // With IdleRounds at 2, "4" ends with the count at 0, 1 and 2; the third end resets it
            // and plays "4a".
            case "4" when _loopCount == IdleRounds:
                _loopCount = 0;
                _spine.Play("4a");
                break;
            case "4":
                _loopCount++;
                _spine.Play("4");
                break;
            case "3" or "4a":
                _spine.Play("4");
                break;
            case "5":
                PlayLater("6", .2f);
                break;
            case "6":
                PlayLater("7", 1.3f);
                break;
        }
    }

    private void PlayLater(string clip, float delay) => Utils.DelayCall(() =>
    {
        // The cannon may be gone before the delay is over.
        if (this.IsAlive())
            _spine.Play(clip);
    }, delay);

    public void PlayExitAnimat() => Node.MoveYTo(HiddenY, .4f);

    public void Shake() => _shakeAnim.ShakeUpAndDown();
}
