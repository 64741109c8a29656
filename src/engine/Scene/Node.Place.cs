using System.Numerics;

namespace Snoutkin.Engine;

// The rectangle of a node. Y grows upwards; anchors are shares of the parent's rectangle, from its lower left corner.
public sealed partial class Node
{
    private Vec2 _anchorMin = Vec2.Half, _anchorMax = Vec2.Half, _pivot = Vec2.Half;
    private Vec2 _anchoredPosition, _sizeDelta, _scale = Vec2.One;
    private float _rotation, _turnX, _turnY;
    private bool _isMoved = true;
    private Vec2 _size, _localPosition;
    private Matrix3x2 _local = Matrix3x2.Identity, _world = Matrix3x2.Identity;

    public Vec2 AnchorMin { get => _anchorMin; set { if (_anchorMin != value) { _anchorMin = value; MarkMoved(); } } }
    public Vec2 AnchorMax { get => _anchorMax; set { if (_anchorMax != value) { _anchorMax = value; MarkMoved(); } } }

    /// <summary>The point that position, rotation and scale refer to, as a share of the node's own rectangle.</summary>
    public Vec2 Pivot { get => _pivot; set { if (_pivot != value) { _pivot = value; MarkMoved(); } } }

    /// <summary>The pivot's place relative to the anchors.</summary>
    public Vec2 AnchoredPosition { get => _anchoredPosition; set { if (_anchoredPosition != value) { _anchoredPosition = value; MarkMoved(); } } }

    /// <summary>The size beyond what the anchors span; with both anchors at one point, the size itself.</summary>
    public Vec2 SizeDelta
    {
        get => _sizeDelta;
        set
        {
            if (_sizeDelta == value)
                return;
            _sizeDelta = value;
            MarkMoved();
            if (Parent?.LayoutPart != null)
                Layout.Changed(Parent);
        }
    }

    public Vec2 Scale { get => _scale; set { if (_scale != value) { _scale = value; MarkMoved(); } } }

    /// <summary>Degrees, counter-clockwise.</summary>
    public float Rotation { get => _rotation; set { if (_rotation != value) { _rotation = value; MarkMoved(); } } }

    /// <summary>Degrees about the upright axis, as a card that is turned over: only the width shrinks.</summary>
    public float TurnY { get => _turnY; set { if (_turnY != value) { _turnY = value; MarkMoved(); } } }

    /// <summary>Degrees about the level axis.</summary>
    public float TurnX { get => _turnX; set { if (_turnX != value) { _turnX = value; MarkMoved(); } } }

    public Vec2 Size { get { Place(); return _size; } }
    public float Width { get => Size.X; set => SizeDelta = new Vec2(value - Size.X + _sizeDelta.X, _sizeDelta.Y); }
    public float Height { get => Size.Y; set => SizeDelta = new Vec2(_sizeDelta.X, value - Size.Y + _sizeDelta.Y); }

    /// <summary>The own rectangle with the pivot at (0, 0).</summary>
    public Rect Rect { get { var s = Size; return new Rect(-_pivot.X * s.X, -_pivot.Y * s.Y, s.X, s.Y); } }

    /// <summary>The pivot's place relative to the parent's pivot.</summary>
    public Vec2 LocalPosition
    {
        get { Place(); return _localPosition; }
        set { Place(); AnchoredPosition = _anchoredPosition + value - _localPosition; }
    }

    /// <summary>The pivot's place in the world.</summary>
    public Vec2 Position
    {
        get => World.Translation;
        set => LocalPosition = Parent == null ? value : Parent.WorldToLocal(value);
    }

    /// <summary>From this node's own units to the world's.</summary>
    public Matrix3x2 World { get { Place(); return _world; } }

    public Vec2 LocalToWorld(Vec2 local) => Vector2.Transform(local, World);

    public Vec2 WorldToLocal(Vec2 world) =>
        Matrix3x2.Invert(World, out var back) ? (Vec2)Vector2.Transform(world, back) : Vec2.Zero;

    /// <summary>Fills its parent: anchors in the corners, no margin.</summary>
    public void Stretch()
    {
        (AnchorMin, AnchorMax, AnchoredPosition, SizeDelta) = (Vec2.Zero, Vec2.One, Vec2.Zero, Vec2.Zero);
    }

    /// <summary>Sets a fixed size whatever the anchors are.</summary>
    public void SetSize(Vec2 size)
    {
        var now = Size;
        SizeDelta = _sizeDelta + size - now;
    }

    /// <summary>A place given by the layout: a distance from the parent's left or upper edge, and a size.</summary>
    internal void SetPlaceAlong(int axis, float distance, float size)
    {
        float edge = axis;
        float place = axis == 0 ? distance + size * _pivot.X : -distance - size * (1 - _pivot.Y);
        if (_anchorMin.Along(axis) == edge && _anchorMax.Along(axis) == edge
            && _sizeDelta.Along(axis) == size && _anchoredPosition.Along(axis) == place)
            return;
        (_anchorMin, _anchorMax) = (_anchorMin.With(axis, edge), _anchorMax.With(axis, edge));
        (_sizeDelta, _anchoredPosition) = (_sizeDelta.With(axis, size), _anchoredPosition.With(axis, place));
        MarkMoved();
    }

    /// <summary>A size given by the layout, whatever the anchors are.</summary>
    internal void SetSizeAlong(int axis, float size)
    {
        float change = size - Size.Along(axis);
        if (change == 0)
            return;
        _sizeDelta = _sizeDelta.With(axis, _sizeDelta.Along(axis) + change);
        MarkMoved();
    }

    internal Vec2 ToldSize = new(-1, -1);
    internal bool IsSizeListed, IsLayoutListed;

    private void MarkMoved()
    {
        if (_watchesSize)
            Layout.Watch(this);
        if (_isMoved)
            return;
        _isMoved = true;
        foreach (var child in ChildList)
            child.MarkMoved();
    }

    private void Place()
    {
        if (!_isMoved)
            return;
        Parent?.Place();
        _isMoved = false;
        var parentRect = Parent?.Rect ?? default;
        var span = (_anchorMax - _anchorMin) * parentRect.Size;
        var size = span + _sizeDelta;
        var anchor = parentRect.Min + parentRect.Size * (_anchorMin + (_anchorMax - _anchorMin) * _pivot);
        _localPosition = anchor + _anchoredPosition;
        float sx = _scale.X, sy = _scale.Y;
        if (_turnY != 0)
            sx *= MathF.Cos(_turnY * MathF.PI / 180);
        if (_turnX != 0)
            sy *= MathF.Cos(_turnX * MathF.PI / 180);
        _local = Matrix3x2.CreateScale(sx, sy);
        if (_rotation != 0)
            _local *= Matrix3x2.CreateRotation(_rotation * MathF.PI / 180);
        _local.Translation = _localPosition;
        _world = Parent == null ? _local : _local * Parent._world;
        _size = size;
    }

    private (Vec2 Position, float Rotation, Vec2 Scale) WorldPlace()
    {
        var m = World;
        return (m.Translation, WorldRotation, WorldScale);
    }

    private void RestoreWorldPlace((Vec2 Position, float Rotation, Vec2 Scale) place)
    {
        var parentScale = Parent?.WorldScale ?? Vec2.One;
        Rotation = place.Rotation - (Parent?.WorldRotation ?? 0);
        Scale = new Vec2(
            parentScale.X == 0 ? _scale.X : place.Scale.X / parentScale.X,
            parentScale.Y == 0 ? _scale.Y : place.Scale.Y / parentScale.Y);
        Position = place.Position;
    }

    public float WorldRotation
    {
        get
        {
            float sum = 0;
            for (var n = this; n != null; n = n.Parent)
                sum += n._rotation;
            return sum;
        }
        set => Rotation = value - (Parent?.WorldRotation ?? 0);
    }

    public Vec2 WorldScale
    {
        get
        {
            var product = Vec2.One;
            for (var n = this; n != null; n = n.Parent)
                product *= n._scale;
            return product;
        }
    }
}
