/*
 * Holds the moves of clouds, back button and content with which a view slides in and out, so that
 * its callers share the same timing.
 */
namespace Snoutkin.Client;

/// <summary>How the map and the gold mine come from above and go there again.</summary>
internal static class MapMinerMoves
{
    /// <summary>
    /// ExitSeconds is a little longer than Seconds, so a view closed after it has finished its
    /// slide.
    /// </summary>
    public const float Seconds = .75f, ExitSeconds = .8f;
    private const float BackShown = -4, BackHidden = -140;

    /// <summary>
    /// Clouds 400 high on a canvas of 1000 end at -1400.
    /// </summary>
    private static float Gone(Node clouds) => -clouds.Height - Global.CanvasSize.Y;

    public static void ShowAtOnce(Node clouds, Node back)
    {
        clouds.AnchoredPosition = (0, Gone(clouds));
        back.AnchoredPosition = (BackShown, back.AnchoredPosition.Y);
    }

    public static void SlideIn(Node clouds, Node back)
    {
        clouds.AnchoredPosition = Vec2.Zero;
        clouds.MoveYTo(Gone(clouds), Seconds, Ease.InOutSine);
        back.AnchoredPosition = (BackHidden, back.AnchoredPosition.Y);
        // Waits .55 and moves for .2 seconds, so the button arrives together with the clouds at
        // .75.
        back.MoveXTo(BackShown, .2f).After(.55f);
    }

    public static void SlideOut(Node clouds, Node back)
    {
        clouds.AnchoredPosition = (0, Gone(clouds));
        clouds.MoveYTo(0, Seconds, Ease.InOutSine);
        back.MoveXTo(BackHidden, .2f);
    }

    /// <summary>From above the screen to a height.</summary>
    public static void DropTo(this Node part, float height)
    {
        part.AnchoredPosition = (part.AnchoredPosition.X, Global.CanvasSize.Y);
        part.MoveYTo(height, Seconds, Ease.InOutSine);
    }
}
