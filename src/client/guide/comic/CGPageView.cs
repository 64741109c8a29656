/*
 * Animates one comic page, driven by CGPanel. Awake hides the bubbles and makes the picture
 * transparent and small; the first page then grows in place, while later ones need InitView before
 * PlayAppearAnim to slide in from the right. Either entrance ends by starting the bubbles, and
 * PlayDisppearAnim sends the page off to the left.
 */
namespace Snoutkin.Client;

/// <summary>A page of the opening comic: a picture, and bubbles that pop up one after the other.</summary>
public sealed class CGPageView : Component
{
    private static readonly float[] BubbleDelays = [.2f, 1.2f, 1.3f];

    [FromTemplate] private float imageScale = 1, duration = .5f;
    [Child("Picture")] private Node _bg = null!;
    [Child("Picture")] private Group _render = null!;
    private List<MsgBubble> _bubbleList = [];

    protected override void Awake()
    {
        // Takes no more bubbles than there are delays, which keeps BubbleDelays[i] in
        // PlayMovieClip within range.
        _bubbleList = [.. Node.GetAllInChildren<MsgBubble>().Take(BubbleDelays.Length)];
        foreach (var bubble in _bubbleList)
            bubble.Node.SetActive(false);
        (_render.Alpha, _bg.Scale) = (0, .5f);
    }

    /// <summary>Right of the screen, from where it slides in.</summary>
    public void InitView()
    {
        Node.SetActive(true);
        Node.LocalPosition = (1.5f * Global.CanvasSize.X, Node.LocalPosition.Y);
        Node.Scale = .7f;
    }

    public void PlayFirstPageAppearAnim() =>
        Tween.Together(_render.FadeTo(1, .25f), _bg.ScaleTo(imageScale, .5f, Ease.OutCubic)).OnEnd(PlayMovieClip);

    public void PlayAppearAnim() => Tween.Together(
        _render.FadeTo(1, duration, Ease.OutCubic),
        Node.LocalMoveTo((0, Node.LocalPosition.Y), duration, Ease.OutCubic),
        Node.ScaleTo(1, duration),
        _bg.ScaleTo(imageScale, duration)).OnEnd(PlayMovieClip);

    public void PlayDisppearAnim()
    {
        // The fade takes half the slide's time, .25 of .5 seconds by default, so the page is out
        // of sight before it stops moving.
        _render.FadeTo(0, duration * .5f);
        Node.LocalMoveTo((-Global.CanvasSize.X, Node.LocalPosition.Y), duration, Ease.OutCubic);
        _bg.ScaleTo(imageScale * .8f, duration * .5f);
    }

    public void PlayMovieClip()
    {
        for (int i = 0; i < _bubbleList.Count; i++)
        {
            _bubbleList[i].Node.SetActive(true);
            _bubbleList[i].PlayAppearAnim(BubbleDelays[i]);
        }
    }
}
