/*
 * Draws the presents of one tree and finds out what a point in the world hits. Pictures and marks
 * are collected once in Awake by number, and the box list from InitUI says which of them are
 * visible. The list is shared with its owner and not copied, so after a change to its boxes
 * UpdateGiftBoxs brings the pictures in line. PlayMagicRefresh does the same with growing
 * presents, at once or after the water animation has called back.
 */
namespace Snoutkin.Client;

/// <summary>The tree with its presents: knows what a snowball hits, shakes, and grows new presents.</summary>
public sealed class PineTree : Component
{
    /// <summary>
    /// MarkSize is half a side: a present is hit within 80 by 80 units around its mark. EdgeArea is
    /// an area and not a distance.
    /// </summary>
    private const float MarkSize = 40, EdgeArea = 100;

    /// <summary>
    /// Corners in the tree node's own space; points are converted to it before the test.
    /// </summary>
    private static readonly Vec2[] _treeTrianglePoints = [(-220, 60), (0, 560), (220, 60)];

    [Child("Tree")] private ClipPlayer _tree = null!;
    [Child("Tree/Crown/GiftBoxs")] private Node _giftBoxsTrans = null!;
    [Child("Water")] private Template _water = null!;
    private readonly Dictionary<int, Image> _boxDict = [];
    private readonly Dictionary<int, Node> _markTransDict = [];
    private List<MagicTreeBoxItemData> _boxItemList = [];
    private SpriteAtlas? _atlas;

    protected override void Awake()
    {
        // Counts up from Box1 and stops at the first number that is missing, so a gap hides the
        // boxes after it. The numbers must agree with the Index of the box data.
        for (int k = 1; _giftBoxsTrans.Find("Box" + k) is { } box; k++)
        {
            _boxDict[k] = box.Find("Container/Box")!.Get<Image>()!;
            _markTransDict[k] = box.Find("Container/Mark")!;
        }
        _tree.OnComplete = clip =>
        {
            // The loop "huxi" isn't restarted here; the two short clips lead back to it.
            if (clip is "new" or "hit")
                _tree.Play("huxi", loop: true);
        };
    }

    public void InitUI(SpriteAtlas? atlas, List<MagicTreeBoxItemData> boxes)
    {
        _atlas = atlas ?? _atlas;
        _boxItemList = boxes;
        _tree.Play("huxi", loop: true);
        // UpdateGiftBoxs touches only boxes in the list, so pictures left from the last tree have
        // to be hidden first.
        foreach (var picture in _boxDict.Values)
            picture.Node.SetActive(false);
        UpdateGiftBoxs();
    }

    public void UpdateGiftBoxs()
    {
        foreach (var box in _boxItemList)
        {
            if (!_boxDict.TryGetValue(box.Index, out var picture))
                continue;
            picture.Node.SetActive(box.IsVisisble);
            // Without a sprite the picture keeps the one it has.
            if (_atlas?.Get("gift_box_" + box.Index) is { } sprite)
                picture.Sprite = sprite;
        }
    }

    /// <summary>
    /// An index without a mark gives the zero position.
    /// </summary>
    public Vec2 GetBoxMarkPosition(int index) => _markTransDict.GetValueOrDefault(index)?.Position ?? 0;

    /// <param name="point">In the world.</param>
    public MagicTeeHitResult CalculateHitResult(Vec2 point)
    {
        // Presents are tested before the crown, since a point on one usually lies in the triangle
        // too. The first match in list order wins. The offset is measured in the mark's own space:
        // 39 is a hit, 40 is not.
        foreach (var box in _boxItemList)
            if (box.IsVisisble && _markTransDict.TryGetValue(box.Index, out var mark) && mark.WorldToLocal(point) is var place
                && Math.Abs(place.X) < MarkSize && Math.Abs(place.Y) < MarkSize)
                return new MagicTeeHitResult(MagicTeeHitResultType.HitGiftBox, box);
        return new MagicTeeHitResult(CheckIsTriangleContainsPoint(_treeTrianglePoints, _tree.Node.WorldToLocal(point)) ? MagicTeeHitResultType.HitTree : MagicTeeHitResultType.Miss);
    }

    /// <summary>A little beyond the edges counts too.</summary>
    public static bool CheckIsTriangleContainsPoint(Vec2[] corners, Vec2 point)
    {
        if (corners is not [var a, var b, var c])
            return false;
        // Inside, the three parts add up to the whole triangle; outside they add up to more. The
        // tree's triangle has 110000: a point .2 below the middle of its base gives 110088 and
        // still counts, one .3 below gives 110132 and doesn't.
        float parts = Area(point, a, b) + Area(point, b, c) + Area(point, c, a);
        return Math.Abs(parts - Area(a, b, c)) < EdgeArea;
    }

    /// <summary>
    /// Half the cross product of two sides; the absolute value makes the order of the corners
    /// irrelevant.
    /// </summary>
    private static float Area(Vec2 a, Vec2 b, Vec2 c) => Math.Abs((b.X - a.X) * (c.Y - a.Y) - (c.X - a.X) * (b.Y - a.Y)) / 2;

    public void OnHit()
    {
        _tree.Play("hit");
        AudioPlayer.Play(MagicTreeAssetsMgr.Instance.GetWaggleAudioName());
    }

    /// <summary>New presents grow, after the magic water if it was used.</summary>
    public void PlayMagicRefresh(bool noWaterAnimat)
    {
        if (noWaterAnimat)
            ShowGiftRefresh();
        else
            _water.Create<MagicWaterTreeAnimat>(Node).PlayMagic(ShowGiftRefresh);
    }

    private void ShowGiftRefresh()
    {
        // After the water this is a late call, and the tree may be gone.
        if (!this.IsAlive())
            return;
        // Must come before the loop below, which picks the pictures to grow by whether they are
        // active.
        UpdateGiftBoxs();
        _tree.Play("new");
        foreach (var picture in _boxDict.Values.Where(static picture => picture.Node.ActiveSelf))
        {
            picture.Node.Scale = 0;
            // Each takes between .35 and .45 seconds, so the presents don't all finish together.
            picture.Node.ScaleTo(1, .35f + Random.Shared.NextSingle() * .1f, Ease.OutBack);
        }
    }
}

/// <summary>The magic bottle empties itself over the tree.</summary>
public sealed class MagicWaterTreeAnimat : Component
{
    [Child] private ClipPlayer _player = null!;

    public void PlayMagic(Action completeCallback)
    {
        AudioPlayer.Play(AudioNames.UseMagicBottle);
        _player.OnComplete = _ =>
        {
            // The water is removed first, so it doesn't hang over the presents that the callback
            // makes grow.
            Node.Destroy();
            completeCallback();
        };
        _player.Play("animation");
    }
}
