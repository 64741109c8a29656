/*
 * Moves a star along a circle, frame by frame, with pauses between the rounds. In Update a
 * startShow of zero or below means a pause and is only counted up; otherwise the star moves, fades
 * by its angle and uses up leftTime. InitStar must have found the image before anything moves.
 */
namespace Snoutkin.Client;

// The star that runs around the middle of the wheel now and then.
public sealed partial class WheelView
{
    /// <summary>
    /// A round is speed times showTime, 4π/5 * 2.5 = 2π: one full turn, which ends at the top,
    /// where the star is invisible.
    /// </summary>
    private const double r = 68, speed = 4 * Math.PI / 5, showTime = 2.5;

    private Image? _centerStar;
    private Node _centerStarTransform = null!;
    private Color _centerStarColor;
    private double rot, leftTime = showTime, startShow = 2;

    private void InitStar(Node wheel)
    {
        _centerStarTransform = wheel.Find("PointerBackNode/Image/centerstar")!;
        _centerStar = _centerStarTransform.Get<Image>();
        _centerStarColor = _centerStar?.Color ?? Color.White;
        startShow = Random.Shared.NextDouble() * 5 + 2;
    }

    protected override void Update()
    {
        double delta = GameTime.Delta;
        if (startShow <= 0)
        {
            startShow += delta;
            return;
        }
        if (_centerStar == null)
            return;
        leftTime -= delta;
        startShow -= delta;
        // The next pause gets a random length, from -2 down to -7.
        if (leftTime <= 0)
            (rot, leftTime, startShow) = (0, showTime, -Random.Shared.NextDouble() * 5 - 2);
        // The angle falls, and % keeps the sign of its left side in C#; adding 4π keeps the result
        // from going negative.
        rot = (rot - speed * delta + 4 * Math.PI) % (4 * Math.PI);
        _centerStarTransform.LocalPosition = ((float)(r * Math.Sin(rot)), (float)(r * Math.Cos(rot)));
        _centerStar.Color = _centerStarColor.WithAlpha(AlphaAt(rot));
    }

    /// <summary>Invisible at the top, full from a quarter turn on.</summary>
    private static float AlphaAt(double angle)
    {
        // Distance from the top as a share of a half turn, alike on both sides. At π/4 it is 0.25,
        // which gives 0.5 and, squared, an alpha of 0.25.
        double delta = Math.Abs((angle + Math.PI) % (2 * Math.PI) - Math.PI) / Math.PI;
        double alpha = Math.Min(1, 2 * delta);
        return (float)(alpha * alpha);
    }
}
