/*
 * Places quads and underline bars from the finished mesh and answers taps. OnPopulateMesh only
 * works out positions, bar segments and tap areas, and sets _needFresh; the next Update moves and
 * shows the nodes. Each letter or box has four corners in the mesh, in the order top left, top
 * right, bottom right, bottom left, which is why indexes go in steps of four.
 */
namespace Snoutkin.Client;

// Where pictures and underlines stand, and what a tap on the text means.
public sealed partial class RichText
{
    /// <summary>Corners lie close around the ink; a line right there would touch the letters.</summary>
    private const float UnderlineGap = 0.07f;

    private readonly RichTextContentParser _underlineTextParser = new();
    /// <summary>
    /// A pool of bars: the first _underlineCount entries are in use, the rest are hidden and wait
    /// to be used again.
    /// </summary>
    private readonly List<RichTextUnderlineImageInfo> _underLineInfoList = [];
    private readonly List<RichTextEvent> _eventList = [];
    private int _underlineCount;
    private bool _needFresh;

    protected override void OnPopulateMesh(Mesh mesh)
    {
        base.OnPopulateMesh(mesh);
        var corners = mesh.Vertices;
        var middle = Node.Rect.Center;
        foreach (var tag in _quadInfoList)
            PlaceQuad(tag, corners, middle);
        _eventList.Clear();
        _underlineCount = 0;
        // Content already holds boxes in place of quad markup, so the corner indexes found here
        // agree with the mesh.
        _underlineTextParser.Parse(Content, out var tags);
        foreach (var tag in tags)
            if (tag is RichTextUnderlineTag underline)
                ApplyUnderlineEffect(underline, corners, middle);
        // Counts the whole pool and not just the bars in use, so that Update also runs when bars
        // are left over and must be hidden.
        _needFresh = _quadInfoList.Count + _underLineInfoList.Count > 0;
    }

    /// <summary>
    /// A tag whose corners are not in the mesh keeps its old place. A box meant to be 24 high but
    /// drawn 18 high gives a shrink of 0.75.
    /// </summary>
    private static void PlaceQuad(QuadTag tag, ReadOnlySpan<Vertex> corners, Vec2 middle)
    {
        if (tag.startVertex + 3 >= corners.Length)
            return;
        Vec2 min = corners[tag.startVertex + 3].Position, max = corners[tag.startVertex + 1].Position;
        tag.position = (min + max) / 2 - middle;
        tag.shrink = tag.height > 0 ? (max.Y - min.Y) / tag.height : 1;
    }

    /// <summary>One bar for each line on which underlined letters stand.</summary>
    private void ApplyUnderlineEffect(RichTextUnderlineTag tag, ReadOnlySpan<Vertex> corners, Vec2 middle)
    {
        // endVertex is the first corner of the last letter, so 4 more reaches past it.
        int end = Math.Min(tag.endVertex + 4, corners.Length), first = tag.startVertex;
        for (int i = tag.startVertex; i < end; i += 4)
        {
            // With three letters of which the third wraps, the corners 0 to 7 make one bar and 8
            // to 11 a second.
            if (i + 4 < end && !StartsNewLine(corners, i + 4))
                continue;
            AddSegment(tag, corners[first..(i + 4)], middle);
            first = i + 4;
        }
    }

    /// <summary>
    /// Compares the letter's centre with the bottom right corner of the letter before. It must lie
    /// both further left and lower; a low comma is lower but not further left. Needs a letter
    /// before it, so at is 4 or more.
    /// </summary>
    private static bool StartsNewLine(ReadOnlySpan<Vertex> corners, int at)
    {
        var (center, before) = ((corners[at].Position + corners[at + 2].Position) / 2, corners[at - 2].Position);
        return center.X < before.X && center.Y < before.Y;
    }

    private void AddSegment(RichTextUnderlineTag tag, ReadOnlySpan<Vertex> letters, Vec2 middle)
    {
        float left = letters[3].Position.X, right = letters[^2].Position.X, bottom = float.MaxValue, top = float.MinValue;
        for (int i = 0; i < letters.Length; i += 4)
            (bottom, top) = (Math.Min(bottom, letters[i + 2].Position.Y), Math.Max(top, letters[i].Position.Y));
        if (_underlineCount == _underLineInfoList.Count)
            _underLineInfoList.Add(new RichTextUnderlineImageInfo());
        var line = _underLineInfoList[_underlineCount++];
        line.size = (right - left, tag.height);
        // At font size 20 and height 2 the bar's centre lies 1 + 1.4 = 2.4 below the lowest
        // letter. Nodes are placed from the rectangle's middle, while the tap area below keeps the
        // mesh's own coordinates.
        line.position = new Vec2((left + right) / 2, bottom - tag.height / 2 - FontSize * UnderlineGap) - middle;
        line.color = tag.color;
        if (tag.eventName.Length > 0)
            _eventList.Add(new RichTextEvent(new Rect(left, bottom, right - left, top - bottom), tag.eventName, tag.eventParameter));
    }

    protected override void Update()
    {
        if (!_needFresh)
            return;
        _needFresh = false;
        foreach (var tag in _quadInfoList)
        {
            if (!tag.canShow || tag.holderObject is not { } holder)
                continue;
            holder.Scale = tag.GetHolderScale();
            holder.AnchoredPosition = tag.GetHolderPosition();
            holder.SetActive(true);
        }
        for (int i = 0; i < _underLineInfoList.Count; i++)
            ShowLine(_underLineInfoList[i], i < _underlineCount);
    }

    private void ShowLine(RichTextUnderlineImageInfo info, bool isUsed)
    {
        if (info.lineObject == null)
        {
            info.lineObject = RichTextAssetsMgr.CreateLine();
            info.lineObject.Node.SetParent(Node);
        }
        var node = info.lineObject.Node;
        node.SetActive(isUsed);
        (node.AnchoredPosition, node.SizeDelta, info.lineObject.Color) = (info.position, info.size, info.color);
    }

    public void OnPointerClick(PointerData pointer)
    {
        var place = Node.WorldToLocal(pointer.WorldPosition);
        // Where areas overlap, the last one wins. Of nested underlines that is the outer one, as
        // its closing tag comes later.
        int hit = _eventList.FindLastIndex(e => e.rect.Contains(place));
        if (hit >= 0)
            _clickAction?.Invoke(_eventList[hit].name, _eventList[hit].parameter);
    }
}
