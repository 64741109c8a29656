namespace Snoutkin.Client;

/// <summary>Shakes its node on request: what stands beside an explosion jumps, and each building in its own way.</summary>
public sealed class ShakeAnimator : Component
{
    private const float _frameTime = .035f;

    private Tween? _seq;

    public static float Random() => System.Random.Shared.NextSingle();

    public void ShakeUpAndDown() => Play(Move(-6, 1), Move(11, 1), Move(-8, 1), Move(7, 2), Move(-4, 2));

    /// <param name="style">1 to 5, as the parts of an island; any other one only ends the present shake.</param>
    public void ShakeRotateAndMove(int style)
    {
        float r = Random(), lean = 1 - 2 * r, jump = 20 * lean + 100;
        switch (style)
        {
            case 1:
                Play(First(Move(jump, 5), Turn(lean - 4, 5)), Both(Move(-jump, 4), Turn(0, 4)), TurnBy(r + 3.7f, 3), Turn(0, 3));
                break;
            case 2 or 3:
                Play(First(Move(60, 5), Turn(lean + 6.7f, 5)), Both(Move(-60, 5), Turn(0, 5)), Both(Move(20, 3), Turn(-2.7f, 3)), Both(Move(-20, 4), Turn(0, 4)));
                break;
            case 4:
                Play(First(Move(70, 4), Turn(lean + 6.9f, 4)), Both(Move(-70, 3), Turn(-5.2f, 3)), Turn(2.2f, 3), Turn(0, 3));
                break;
            case 5:
                Play(First(Move(100, 3), TurnBy(-2.5f, 3)), Both(Move(-100, 3), TurnBy(-3.7f, 3)), Turn(4.7f, 3), Turn(0, 3));
                break;
            default:
                _seq?.Kill();
                break;
        }
    }

    private void Play(params Tween[] parts)
    {
        _seq?.Kill();
        _seq = Tween.Sequence(parts);
    }

    /// <summary>The parts of an island must not all come down at once.</summary>
    private static Tween First(Tween move, Tween turn) => Tween.Together(move, turn, Tween.Wait(Random() * 4 * _frameTime));

    private static Tween Both(Tween move, Tween turn) => Tween.Together(move, turn);

    private Tween Move(float y, int frames) => Node.MoveBy((0, y), frames * _frameTime, y > 0 ? Ease.OutSine : Ease.InSine);
    private Tween Turn(float degrees, int frames) => Node.RotateTo(degrees, frames * _frameTime);
    private Tween TurnBy(float degrees, int frames) => Node.RotateBy(degrees, frames * _frameTime);
}
