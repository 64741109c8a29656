/*
 * Swings the mascot back and forth in an endless loop while the hint is enabled.
 */
namespace Snoutkin.Client;

/// <summary>What an empty list shows in place of its rows.</summary>
public sealed class CommonNoDataHint : Component
{
    private const float Angle = 6, SwingSeconds = 0.8f;

    [Child("MailBox")] private Image _mailBox = null!;
    [Child("Snoutkin")] private Image _snoutkin = null!;
    private float _restAngle;

    public Image MailBox => _mailBox;

    protected override void OnEnable()
    {
        var mascot = _snoutkin.Node;
        _restAngle = mascot.Rotation;
        Tween.Sequence(mascot.RotateBy(-Angle, SwingSeconds, Ease.OutSine), mascot.RotateBy(Angle, SwingSeconds, Ease.OutSine)).Loop().Of(mascot);
    }

    protected override void OnDisable()
    {
        // Killed first, so that no step follows the reset. Without the reset, the next OnEnable
        // would take an angle from mid-swing for the resting one.
        Tween.KillOf(_snoutkin.Node);
        _snoutkin.Node.Rotation = _restAngle;
    }
}
