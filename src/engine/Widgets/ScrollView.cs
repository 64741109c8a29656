namespace Snoutkin.Engine;

/// <summary>
/// Moves a content that is larger than its window: by finger, wheel or code. Lets go with a swing, and gives way a little at the ends.
/// The window is the child "Viewport" or the own node; the content is the node "Content" below.
/// </summary>
public class ScrollView : Component, IDragHandler, IWheelHandler, IHitArea
{
    // Speed that is left after a second of gliding, and the stiffness with which an end pulls back.
    private const float SpeedLeft = .135f, Pull = 14;
    private const float WheelStep = 100, WheelShare = .3f;

    private Vec2 _speed, _wheel, _dragStart, _contentStart, _told = new(float.NaN, float.NaN);
    private Node? _viewport, _content;
    private Tween? _motion;
    private bool _isDragging;

    public Node? Viewport { get => _viewport ??= Node?.FindDeep("Viewport"); set => _viewport = value; }
    public Node? Content { get => _content ??= Node?.FindDeep("Content"); set => _content = value; }
    public bool Horizontal { get; set; }
    public bool Vertical { get; set; } = true;

    /// <summary>Whether the content can be drawn beyond its ends, to spring back.</summary>
    public bool Elastic { get; set; } = true;

    /// <summary>Whether it glides on when the finger leaves it.</summary>
    public bool Inertia { get; set; } = true;

    /// <summary>Takes fingers and wheel also where the content has gaps.</summary>
    public bool RaycastTarget { get; set; } = true;

    /// <summary>Called with the normalised position whenever that changes.</summary>
    public Action<Vec2>? OnValueChanged { get; set; }

    public Vec2 Speed { get => _speed; set => _speed = value; }

    private Node View => Viewport ?? Node;

    /// <summary>0 at the left end, 1 at the right one.</summary>
    public float HorizontalNormalizedPosition { get => Position(0); set => SetPosition(0, value); }

    /// <summary>1 at the top, 0 at the bottom.</summary>
    public float VerticalNormalizedPosition { get => Position(1); set => SetPosition(1, value); }

    public Vec2 NormalizedPosition
    {
        get => new(Position(0), Position(1));
        set
        {
            SetPosition(0, value.X);
            SetPosition(1, value.Y);
        }
    }

    /// <summary>Scrolls to a normalised position over time. Fingers and wheel wait until it has arrived.</summary>
    public Tween ScrollTo(float position, float seconds, bool isVertical = true, Ease ease = Ease.OutQuad)
    {
        int axis = isVertical ? 1 : 0;
        _motion?.Kill();
        return _motion = Tween.Of(this, position, seconds, () => Position(axis), v => SetPosition(axis, v), ease);
    }

    public void StopMovement() => (_speed, _wheel) = (Vec2.Zero, Vec2.Zero);

    public bool Contains(Vec2 world) => Node.Rect.Contains(Node.WorldToLocal(world));

    private bool Moves(int axis) => axis == 0 ? Horizontal : Vertical;

    /// <summary>The content's ends in the units of the window.</summary>
    private (float Min, float Max) Extent(int axis)
    {
        var (rect, view) = (Content!.Rect, View);
        Vec2 min, max;
        if (ReferenceEquals(Content.Parent, view))
            (min, max) = (Content.LocalPosition + rect.Min * Content.Scale, Content.LocalPosition + rect.Max * Content.Scale);
        else
            (min, max) = (view.WorldToLocal(Content.LocalToWorld(rect.Min)), view.WorldToLocal(Content.LocalToWorld(rect.Max)));
        return (min.Along(axis), max.Along(axis));
    }

    private float Position(int axis)
    {
        Layout.Run();
        if (Content == null)
            return axis;
        var (min, max) = Extent(axis);
        float room = max - min - View.Size.Along(axis);
        return room <= .01f ? axis : (View.Rect.Min.Along(axis) - min) / room;
    }

    private void SetPosition(int axis, float position)
    {
        Layout.Run();
        if (Content == null)
            return;
        var (min, max) = Extent(axis);
        float room = max - min - View.Size.Along(axis), start = View.Rect.Min.Along(axis);
        // A content that fits stands at its beginning: on the left, or at the top.
        float goal = room > 0 ? start - room * position : axis == 0 ? start : start - room;
        Shift(axis, goal - min);
        _speed = _speed.With(axis, 0);
        _wheel = _wheel.With(axis, 0);
    }

    private void Shift(int axis, float way)
    {
        if (MathF.Abs(way) > .001f)
            Content!.AnchoredPosition = Content.AnchoredPosition.With(axis, Content.AnchoredPosition.Along(axis) + way);
    }

    /// <summary>How far the content has left its place: the way that brings it back.</summary>
    private float WayBack(int axis)
    {
        var (min, max) = Extent(axis);
        var rect = View.Rect;
        float viewMin = rect.Min.Along(axis), viewMax = rect.Max.Along(axis);
        if (max - min <= viewMax - viewMin)
            return axis == 0 ? viewMin - min : viewMax - max;
        return min > viewMin ? viewMin - min : max < viewMax ? viewMax - max : 0;
    }

    public virtual void OnPress(PointerData pointer) => StopMovement();

    public bool Wants(Vec2 way) => Horizontal && Vertical || Horizontal == MathF.Abs(way.X) > MathF.Abs(way.Y);

    public virtual void OnBeginDrag(PointerData pointer)
    {
        if (Content == null || _motion?.IsPlaying == true)
            return;
        _isDragging = true;
        _dragStart = View.WorldToLocal(pointer.WorldPosition);
        _contentStart = Content.AnchoredPosition;
        for (int axis = 0; axis < 2; axis++)
        {
            // Caught while it springs back: it goes on from there without a jump.
            float back = WayBack(axis);
            _contentStart = _contentStart.With(axis, _contentStart.Along(axis) + back - Unbend(back, View.Size.Along(axis)));
        }
    }

    public virtual void OnDrag(PointerData pointer)
    {
        if (!_isDragging || Content == null)
            return;
        var way = View.WorldToLocal(pointer.WorldPosition) - _dragStart;
        var before = Content.AnchoredPosition;
        for (int axis = 0; axis < 2; axis++)
        {
            if (!Moves(axis))
                continue;
            Shift(axis, _contentStart.Along(axis) + way.Along(axis) - Content.AnchoredPosition.Along(axis));
            float back = WayBack(axis);
            Shift(axis, Elastic ? back - Bend(back, View.Size.Along(axis)) : back);
        }
        var now = (Content.AnchoredPosition - before) / GameTime.FrameSeconds;
        _speed = Vec2.Lerp(_speed, now, .5f);
        _lastMove = GameTime.Frame;
    }

    private int _lastMove;

    public virtual void OnEndDrag(PointerData pointer)
    {
        _isDragging = false;
        // A finger that rested before it left throws nothing.
        if (!Inertia || GameTime.Frame - _lastMove > 2)
            _speed = Vec2.Zero;
    }

    /// <summary>Beyond an end the content follows ever less, and never by more than half a window.</summary>
    private static float Bend(float way, float window) => window <= 0 ? 0 : way / (2 * (1 + MathF.Abs(way) / window));
    private static float Unbend(float bent, float window) => window <= 0 ? 0 : 2 * bent / Math.Max(.05f, 1 - 2 * MathF.Abs(bent) / window);

    public void OnWheel(PointerData pointer)
    {
        if (_motion?.IsPlaying == true)
            return;
        var turn = pointer.Wheel;
        if (!Vertical && turn.X == 0)
            turn = new Vec2(-turn.Y, 0);
        _wheel -= new Vec2(Horizontal ? turn.X : 0, Vertical ? turn.Y : 0) * WheelStep;
        _speed = Vec2.Zero;
    }

    protected internal override void LateUpdate()
    {
        if (Content == null)
            return;
        if (!_isDragging)
            for (int axis = 0; axis < 2; axis++)
                if (Moves(axis))
                    Glide(axis);
        TellPosition();
    }

    private void Glide(int axis)
    {
        const float dt = GameTime.FrameSeconds;
        float back = WayBack(axis), speed = _speed.Along(axis), wheel = _wheel.Along(axis);
        if (wheel != 0)
        {
            Shift(axis, wheel * WheelShare);
            Shift(axis, WayBack(axis));
            _wheel = _wheel.With(axis, MathF.Abs(wheel) < 1 ? 0 : wheel * (1 - WheelShare));
            return;
        }
        if (MathF.Abs(back) > .01f && Elastic)
        {
            // A damped spring that comes to rest without swinging.
            float fade = MathF.Exp(-Pull * dt), push = speed - Pull * back;
            float left = (-back + push * dt) * fade;
            speed = (speed - Pull * push * dt) * fade;
            if (MathF.Abs(left) < .2f)
                (left, speed) = (0, 0);
            Shift(axis, back + left);
        }
        else if (speed != 0)
        {
            speed *= MathF.Pow(SpeedLeft, dt);
            if (MathF.Abs(speed) < 4)
                speed = 0;
            Shift(axis, speed * dt);
        }
        if (!Elastic && WayBack(axis) is var beyond && beyond != 0)
        {
            Shift(axis, beyond);
            speed = 0;
        }
        _speed = _speed.With(axis, speed);
    }

    private void TellPosition()
    {
        var now = NormalizedPosition;
        if (now == _told)
            return;
        bool isFirst = float.IsNaN(_told.X);
        _told = now;
        if (!isFirst)
            Log.GuardAll(OnValueChanged, now, Node.Name);
    }

    protected internal override void OnDisable()
    {
        _isDragging = false;
        StopMovement();
    }
}
