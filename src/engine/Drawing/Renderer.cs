using System.Numerics;

namespace Snoutkin.Engine;

/// <summary>Draws the scene as it stands.</summary>
public sealed class Renderer : IDisposable
{
    private readonly Screen _screen;
    private readonly Painter _painter;
    private readonly DrawLayers _layers;
    private Matrix3x2 _toDevice;

    internal Renderer(Screen screen)
    {
        _screen = screen;
        _painter = new Painter(screen);
        _layers = new DrawLayers(screen, this);
    }

    /// <summary>Whether the last picture lacks something that is still being read.</summary>
    public bool IsWaiting => _painter.IsWaiting;

    /// <summary>Whether something is not in the last picture at all, because it is still being read.</summary>
    public bool HasGaps => _painter.HasGaps;

    public void Draw()
    {
        _screen.Begin();
        _painter.NextFrame();
        float scale = _screen.Scale / Stage.WorldPerUnit;
        _toDevice = new Matrix3x2(scale, 0, 0, -scale, _screen.Area.Width / 2f, _screen.Area.Height / 2f);
        _layers.Begin(_toDevice);
        var items = DrawOrder.Build();
        for (int i = 0; i < items.Count; i++)
            Draw(items[i]);
        _layers.End();
    }

    private void Draw(in DrawItem item)
    {
        var components = item.Node.ComponentList;
        for (int i = 0; i < components.Count; i++)
        {
            if (components[i] is not Graphic { IsActiveAndEnabled: true } graphic || item.Node.ClipPart is Mask { ShowGraphic: false, IsActiveAndEnabled: true })
                continue;
            float alpha = item.Alpha / _layers.Use(item);
            Draw(graphic, alpha, graphic.Look == Look.Normal ? item.Look : graphic.Look);
        }
    }

    internal void Draw(Graphic graphic, float alpha, Look look)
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

    public void Dispose() => _painter.Dispose();
}
