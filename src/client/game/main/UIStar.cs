/*
 * Writes the player's star count into a text and plays a clip when it changes. Enabling refreshes
 * the number quietly; the StarChanged event refreshes it with the clip, if the node has a
 * ClipPlayer.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>A small star counter for windows.</summary>
public sealed class UIStar : Component
{
    private const float AnimSeconds = 0.8f;

    private Text _text = null!;
    private ClipPlayer? _animator;
    private Routine? _anim;

    protected override void Awake()
    {
        (_text, _animator) = (Get<Text>()!, Get<ClipPlayer>());
        this.Hear(EventNames.StarChanged, OnStarChanged);
    }

    protected override void OnEnable()
    {
        if (_animator != null)
            _animator.Enabled = false;
        SetNum(false);
    }

    private void OnStarChanged(object? _) => SetNum(true);

    public void SetNum(bool withAnim)
    {
        _text.Content = StringUtils.FormatNumberWithSplit(Global.UserData.Star.Value);
        if (!withAnim || _animator == null)
            return;
        // The earlier routine would otherwise switch the clip off in the middle of the new run:
        // started at 0 and 0.5 seconds, it would end at 0.8 and not at 1.3.
        _anim?.Stop();
        _anim = StartRoutine(PlayAnim(_animator));
    }

    private static IEnumerator PlayAnim(ClipPlayer animator)
    {
        animator.Enabled = true;
        yield return Yielders.GetWaitForSeconds(AnimSeconds);
        animator.Enabled = false;
    }
}
