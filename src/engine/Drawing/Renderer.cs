using System.Numerics;

namespace Snoutkin.Engine;

/// <summary>Draws the scene as it stands.</summary>
public sealed class Renderer : IDisposable
{
    private readonly Screen _screen;
    private readonly Painter _painter;
    private readonly List<Mask> _openMasks = [];
    private readonly List<Mask> _wantedMasks = [];
    private Matrix3x2 _toDevice;
    private ClipArea? _clip;

    internal Renderer(Screen screen)
    {
        _screen = screen;
        _painter = new Painter(screen);
    }

    /// <summary>Whether the last picture lacks something that is still being read.</summary>
    public bool IsWaiting => _painter.IsWaiting;

    public void Draw()
    {
        _screen.Begin();
        _painter.NextFrame();
        float scale = _screen.Scale / Stage.WorldPerUnit;
        _toDevice = new Matrix3x2(scale, 0, 0, -scale, _screen.Area.Width / 2f, _screen.Area.Height / 2f);
        _clip = null;
        var items = DrawOrder.Build();
        for (int i = 0; i < items.Count; i++)
            Draw(items[i]);
        UseClip(null);
    }

    private void Draw(in DrawItem item)
    {
        var components = item.Node.ComponentList;
        for (int i = 0; i < components.Count; i++)
        {
            if (components[i] is not Graphic { IsActiveAndEnabled: true } graphic || item.Node.ClipPart is Mask { ShowGraphic: false, IsActiveAndEnabled: true })
                continue;
            if (!ReferenceEquals(item.Clip, _clip))
                UseClip(item.Clip);
            Draw(graphic, item.Alpha, graphic.Look == Look.Normal ? item.Look : graphic.Look);
        }
    }

    private void Draw(Graphic graphic, float alpha, Look look)
    {
        _painter.Begin(graphic.Node.World * _toDevice, alpha, look);
        try
        {
            graphic.Draw(_painter);
        }
        catch (Exception e)
        {
            // One broken picture must not take the others with it.
            Log.Exception(e, $"drawing {graphic.Node}");
            graphic.Enabled = false;
        }
    }

    /// <summary>Closes the masks that no longer hold and opens those that now do; rectangles only narrow the clip.</summary>
    private void UseClip(ClipArea? clip)
    {
        _clip = clip;
        _wantedMasks.Clear();
        if (!_screen.IsSoftware)
            for (var area = clip; area != null; area = area.Outer)
                if (area is Mask mask)
                    _wantedMasks.Insert(0, mask);
        int same = 0;
        while (same < _openMasks.Count && same < _wantedMasks.Count && _openMasks[same] == _wantedMasks[same])
            same++;
        while (_openMasks.Count > same)
            CloseMask();
        for (int i = same; i < _wantedMasks.Count; i++)
        {
            _screen.Clip(BoxOf(_wantedMasks[i]));
            _screen.BeginLayer();
            _openMasks.Add(_wantedMasks[i]);
        }
        _screen.Clip(BoxOf(clip));
    }

    private void CloseMask()
    {
        var mask = _openMasks[^1];
        _openMasks.RemoveAt(_openMasks.Count - 1);
        _screen.Clip(BoxOf(mask));
        _screen.BeginLayer();
        foreach (var component in mask.Node.ComponentList)
            if (component is Graphic { IsActiveAndEnabled: true } shape)
                Draw(shape, 1, Look.Normal);
        _screen.EndMaskLayer();
        _screen.EndLayer();
    }

    /// <summary>The device pixels in which something can be seen through all areas from this one up.</summary>
    private PixelBox BoxOf(ClipArea? clip)
    {
        var box = new PixelBox(0, 0, _screen.Area.Width, _screen.Area.Height);
        for (; clip != null; clip = clip.Outer)
            box = box.Cut(BoxOf(clip.Node));
        return box;
    }

    private PixelBox BoxOf(Node node)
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

    public void Dispose() => _painter.Dispose();
}
