/*
 * Grows the node from scale 0 to 1 after the delay, in four steps of 0.08 s that swing around the
 * final size; a repeated call ends the running tween and starts over.
 */
namespace Snoutkin.Client;

/// <summary>A speech bubble that pops up.</summary>
public sealed class MsgBubble : Component
{
    private const float StepSeconds = 0.08f;

    public void PlayAppearAnim(float delay)
    {
        Tween.KillOf(Node);
        Node.Scale = 0;
        Tween.Sequence(Step(1.1f, 0.96f), Step(0.95f, 1.02f), Step(1.08f, 0.98f), Step(1, 1)).After(delay);
    }

    private Tween Step(float x, float y) => Node.ScaleTo((x, y), StepSeconds);
}
