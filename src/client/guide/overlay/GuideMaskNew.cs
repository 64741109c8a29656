/*
 * Lays four dark strips round a rectangle, the hole, and keeps that rectangle on a guide target.
 * Show picks target and darkness; afterwards LateUpdate has FollowTarget measure the target and
 * call Reposition when the hole or the mask's own size has changed. Reposition stores both for the
 * next comparison and places strips, hole and frame together. A top mask, of this same class,
 * follows a second target by itself.
 */
namespace Snoutkin.Client;

/// <summary>
/// Dims the screen but for a hole that follows a control. Taps get through the hole alone. A second mask can take the place of
/// the upper strip and have a hole of its own.
/// </summary>
public sealed class GuideMaskNew : Component
{
    public const float duration = .5f;

    /// <summary>Something that cannot be seen at all lets taps through.</summary>
    public const float minAlpha = .01f;

    /// <summary>The frame was drawn this high; a lower hole gets a smaller copy, so that its line keeps its shape.</summary>
    [FromTemplate] private float clickAreaChildImageHeight = 190;
    [FromTemplate] private List<Sprite> _clickAreaImageSpriteList = [];

    [Child("Top")] private Node top = null!;
    [Child("Bottom")] private Node bottom = null!;
    [Child("Left")] private Node left = null!;
    [Child("Right")] private Node right = null!;
    [Child("Hole")] private Node clickArea = null!;
    [Child("Hole/Frame")] private Image clickAreaImage = null!;
    [Child("TopMask", Optional = true)] private GuideMaskNew? topMask = null;
    private Group canvasGroup = null!;
    private GuideTarget? mTarget;
    private Tween? _fade;
    /// <summary>
    /// A size no node is expected to have, so that the first FollowTarget sees a change and lays
    /// out the strips.
    /// </summary>
    private Vec2 totalSize = -1;
    private Rect _hole;
    private bool isShowTopMask;

    protected override void Awake()
    {
        canvasGroup = Node.GetOrAdd<Group>();
        topMask?.Node.SetActive(false);
    }

    protected override void OnDisable() => target = null;

    public GuideTarget? target
    {
        get => mTarget;
        set
        {
            if (mTarget == value)
                return;
            mTarget = value;
            // An empty hole in the middle: the upper and lower strips meet there and cover the
            // screen until FollowTarget has measured the new target.
            Reposition(default);
        }
    }

    /// <summary>What shows through the hole cannot be tapped.</summary>
    public bool IsHeldUp => Node.IsActive && target is { IsHeldUp: true };

    public void Show(bool animation, GuideTargetID key, float maskAplha)
    {
        Node.SetActive(true);
        target = GuideMgr.Instance.GetTarget(key);
        // A fade still running would go on changing the alpha set below.
        _fade?.Kill();
        float alpha = Math.Max(maskAplha, minAlpha);
        if (animation)
            _fade = canvasGroup.FadeTo(alpha, duration);
        else
            canvasGroup.Alpha = alpha;
        SetClickAreaImage();
        FollowTarget();
    }

    public void Hide(bool animation)
    {
        target = null;
        _fade?.Kill();
        Deactive();
        Node.SetActive(false);
    }

    public void ActiveMask() => canvasGroup.Alpha = minAlpha;
    public void Deactive() => canvasGroup.Alpha = minAlpha;

    /// <summary>Whether the hole keeps taps for itself.</summary>
    public void SetCanClick(bool canClick) => clickAreaImage.RaycastTarget = canClick;

    public void SetClickAreaImage()
    {
        clickArea.SetActive(target != null);
        if (target is not { } followed)
            return;
        clickAreaImage.Sprite = _clickAreaImageSpriteList.ElementAtOrDefault(followed.maskImageType ? 0 : 1);
        clickAreaImage.Type = followed.maskImageType ? ImageType.Sliced : ImageType.Simple;
    }

    public void SetTopMaskActive(bool value, GuideTargetID key)
    {
        isShowTopMask = value && topMask != null;
        top.SetActive(!isShowTopMask);
        topMask?.Node.SetActive(isShowTopMask);
        if (isShowTopMask)
        {
            PlaceTopMask();
            topMask!.Show(false, key, 1);
        }
        if (!value)
            Hide(false);
    }

    /// <summary>
    /// The upper strip is switched off by then, but Reposition still lays it out, so it tells where
    /// the second mask belongs.
    /// </summary>
    private void PlaceTopMask()
    {
        topMask!.Node.SizeDelta = top.SizeDelta;
        topMask.Node.AnchoredPosition = top.AnchoredPosition;
    }

    protected override void LateUpdate() => FollowTarget();

    private void FollowTarget()
    {
        // A target that has died leaves the hole where it last was.
        var hole = mTarget is { } followed && followed.transform.IsAlive() ? HoleAround(followed) : _hole;
        if (hole != _hole || Node.Size != totalSize)
            Reposition(hole);
    }

    /// <summary>In this mask's own units, from its middle.</summary>
    private Rect HoleAround(GuideTarget followed)
    {
        var area = UIUtils.WorldSpaceToUISpace(followed.transform, Node);
        // Size and middle are rounded, not the edges: 101 by 50 at scale 1.1 becomes 111 by 55,
        // and round a middle at X 200 the left edge is 144.5.
        Vec2 size = Round(area.Size * followed.scale), middle = Round(area.Center + followed.screenOffset);
        return new Rect(middle.X - size.X / 2, middle.Y - size.Y / 2, size.X, size.Y);
    }

    private static Vec2 Round(Vec2 v) => (MathF.Round(v.X), MathF.Round(v.Y));

    private void Reposition(Rect hole)
    {
        (_hole, totalSize) = (hole, Node.Size);
        clickArea.SizeDelta = hole.Size;
        clickArea.AnchoredPosition = hole.Center;
        PlaceFrame(hole.Size);
        float halfWidth = totalSize.X / 2, halfHeight = totalSize.Y / 2;
        // Y grows upwards. In a mask of 1000 by 600, a hole of 200 by 100 with its lower left
        // corner at (100, -50) gives an upper strip of 1000 by 250 round (0, 175) and a left one
        // of 600 by 100 round (-200, 0).
        PlaceStrip(top, (-halfWidth, hole.Top), (halfWidth, halfHeight));
        PlaceStrip(bottom, (-halfWidth, -halfHeight), (halfWidth, hole.Y));
        PlaceStrip(right, (hole.Right, hole.Y), (halfWidth, hole.Top));
        PlaceStrip(left, (-halfWidth, hole.Y), (hole.X, hole.Top));
        if (isShowTopMask)
            PlaceTopMask();
    }

    private static void PlaceStrip(Node strip, Vec2 min, Vec2 max)
    {
        // A hole that reaches past the edge would give a negative size: from 320 to 300 makes 0,
        // not -20.
        strip.SizeDelta = (Math.Max(0, max.X - min.X), Math.Max(0, max.Y - min.Y));
        strip.AnchoredPosition = (min + max) / 2;
    }

    private void PlaceFrame(Vec2 hole)
    {
        bool isLow = hole.Y < clickAreaChildImageHeight && hole.X > hole.Y && hole.Y > 0;
        // A hole of 300 by 95 has a share of .5: the frame is made 600 by 190, then shrunk to
        // half. Asking for a height above 0 keeps an empty hole from dividing by 0.
        float share = isLow ? hole.Y / clickAreaChildImageHeight : 1;
        clickAreaImage.Node.SizeDelta = hole / share;
        clickAreaImage.Node.Scale = share;
    }
}
