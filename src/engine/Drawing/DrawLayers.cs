using System.Numerics;

namespace Snoutkin.Engine;

/// <summary>
/// Follows the clips, masks and fades that hold for what is drawn. Rectangles only narrow the clip. Under a mask, and in a
/// group that fades as a whole, things are drawn onto a layer of their own first.
/// </summary>
internal sealed class DrawLayers(Screen screen, Renderer renderer)
{
    /// <summary>Further groups fade each part by itself: cheaper, but what lies behind shows through.</summary>
    private const int MostFades = 4;

    private readonly List<Component> _open = [];
    private readonly List<Component> _wanted = [];
    private readonly List<Group> _fades = [];
    private Matrix3x2 _toDevice;
    private ClipArea? _clip;
    private Group? _fade;
    private float _alpha;

    public void Begin(in Matrix3x2 toDevice)
    {
        (_toDevice, _clip, _fade, _alpha) = (toDevice, null, null, 1);
        _fades.Clear();
    }

    public void End() => Close(0);

    /// <returns>The opacity that the open layers see to.</returns>
    public float Use(in DrawItem item)
    {
        if (ReferenceEquals(item.Clip, _clip) && ReferenceEquals(item.Fade, _fade))
            return _alpha;
        (_clip, _fade) = (item.Clip, item.Fade);
        FindWanted(item.Node);
        int same = 0;
        while (same < _open.Count && same < _wanted.Count && ReferenceEquals(_open[same], _wanted[same]))
            same++;
        Close(same);
        for (int i = same; i < _wanted.Count; i++)
        {
            screen.Clip(ClipOf(_wanted[i]));
            screen.BeginLayer();
            _open.Add(_wanted[i]);
        }
        screen.Clip(BoxOf(_clip));
        return _alpha;
    }

    /// <summary>The layers from the outermost to the one that the node is drawn on.</summary>
    private void FindWanted(Node node)
    {
        _wanted.Clear();
        _alpha = 1;
        if (screen.IsSoftware)
            return;
        for (var n = node; n != null; n = n.Parent)
        {
            if (n != node && n.ClipPart is Mask { IsActiveAndEnabled: true } mask)
                _wanted.Add(mask);
            if (n.GroupPart is not { Alpha: < 1, IsActiveAndEnabled: true } group || !IsFadedAsWhole(group))
                continue;
            _wanted.Add(group);
            _alpha *= group.Alpha;
        }
        _wanted.Reverse();
    }

    private bool IsFadedAsWhole(Group group)
    {
        if (_fades.Contains(group))
            return true;
        if (_fades.Count == MostFades || !HasSeveral(group.Node))
            return false;
        _fades.Add(group);
        return true;
    }

    private static bool HasSeveral(Node node)
    {
        int count = 0;
        Count(node, ref count);
        return count > 1;
    }

    private static void Count(Node node, ref int count)
    {
        for (int i = 0; i < node.ComponentList.Count; i++)
            if (node.ComponentList[i] is Graphic { IsActiveAndEnabled: true } graphic)
                count += graphic is Text ? 2 : 1; // letters and their outlines overlap each other
        for (int i = 0; i < node.ChildList.Count && count < 2; i++)
            Count(node.ChildList[i], ref count);
    }

    private void Close(int keep)
    {
        while (_open.Count > keep)
        {
            var layer = _open[^1];
            _open.RemoveAt(_open.Count - 1);
            screen.Clip(ClipOf(layer));
            if (layer is Group group)
            {
                screen.EndLayer(group.Alpha);
                continue;
            }
            screen.BeginLayer();
            foreach (var component in layer.Node.ComponentList)
                if (component is Graphic { IsActiveAndEnabled: true } shape)
                    renderer.Draw(shape, 1, Look.Normal);
            screen.EndMaskLayer();
            screen.EndLayer();
        }
    }

    private PixelBox ClipOf(Component layer)
    {
        if (layer is ClipArea area)
            return BoxOf(area);
        for (var n = layer.Node.Parent; n != null; n = n.Parent)
            if (n.ClipPart is { IsActiveAndEnabled: true } clip)
                return BoxOf(clip);
        return BoxOf(null);
    }

    /// <summary>The device pixels in which something can be seen through all areas from this one up.</summary>
    private PixelBox BoxOf(ClipArea? clip)
    {
        var box = new PixelBox(0, 0, screen.Area.Width, screen.Area.Height);
        for (; clip != null; clip = clip.Outer)
            box = box.Cut(CoverOf(clip.Node));
        return box;
    }

    private PixelBox CoverOf(Node node)
    {
        var place = node.World * _toDevice;
        var rect = node.Rect;
        Vector2 a = Vector2.Transform(rect.Min, place), b = Vector2.Transform(rect.Max, place);
        Vector2 c = Vector2.Transform(new Vec2(rect.X, rect.Top), place), d = Vector2.Transform(new Vec2(rect.Right, rect.Y), place);
        Vector2 min = Vector2.Min(Vector2.Min(a, b), Vector2.Min(c, d)), max = Vector2.Max(Vector2.Max(a, b), Vector2.Max(c, d));
        int left = Pixel(min.X), top = Pixel(min.Y);
        return new PixelBox(left, top, Pixel(max.X) - left, Pixel(max.Y) - top);
    }

    private static int Pixel(float place) => (int)MathF.Round(Math.Clamp(place, -1e6f, 1e6f));
}
