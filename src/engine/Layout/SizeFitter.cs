/*
 * Gives a node the minimum or preferred size that SizeWish finds for it, one axis at a time, and
 * reports the node to Layout when a fit or its size changes or it is switched on.
 */
namespace Snoutkin.Engine;

public enum Fit { None, Min, Preferred }

/// <summary>Makes the node as large as its text, picture or layout asks for.</summary>
public sealed class SizeFitter : Component
{
    private Fit _width, _height;

    public Fit Width { get => _width; set { _width = value; Mark(); } }
    public Fit Height { get => _height; set { _height = value; Mark(); } }

    internal bool Fits(int axis) => (axis == 0 ? _width : _height) != Fit.None;

    internal void Apply(int axis)
    {
        var fit = axis == 0 ? _width : _height;
        if (fit == Fit.None)
            return;
        var wish = SizeWish.Of(Node, axis);
        Node.SetSizeAlong(axis, fit == Fit.Min ? wish.Min : wish.Preferred);
    }

    private void Mark()
    {
        // Node is null until the component is attached, so a fit set earlier marks nothing;
        // OnEnable does it later.
        if (Node != null!)
            Layout.Changed(Node);
    }

    protected internal override void OnEnable() => Mark();
    protected internal override void OnSizeChanged() => Mark();
}
