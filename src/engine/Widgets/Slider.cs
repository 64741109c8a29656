namespace Snoutkin.Engine;

/// <summary>
/// A value on a line that a finger moves. The child "Fill" is stretched up to the value and the child "Handle" stands on it,
/// unless other nodes are given.
/// </summary>
[With(typeof(Image))]
public sealed class Slider : Selectable, IPointerDown, IDragHandler
{
    private float _value, _min, _max = 1;

    public Node? Fill { get; set; }
    public Node? Handle { get; set; }
    public bool WholeNumbers { get; set; }
    public float Min { get => _min; set { _min = value; Value = _value; } }
    public float Max { get => _max; set { _max = value; Value = _value; } }

    /// <summary>Called at every change, by whomever.</summary>
    public Action<float>? OnChanged { get; set; }

    public float Value
    {
        get => _value;
        set
        {
            value = Math.Clamp(WholeNumbers ? MathF.Round(value) : value, _min, Math.Max(_min, _max));
            bool isNew = value != _value;
            _value = value;
            Show();
            if (isNew)
                Log.GuardAll(OnChanged, value, Node?.Name ?? nameof(Slider));
        }
    }

    private float Share => _max > _min ? (_value - _min) / (_max - _min) : 0;

    private void Show()
    {
        if (Fill != null)
            Fill.AnchorMax = (Share, Fill.AnchorMax.Y);
        if (Handle != null)
            (Handle.AnchorMin, Handle.AnchorMax) = ((Share, Handle.AnchorMin.Y), (Share, Handle.AnchorMax.Y));
    }

    private void Follow(PointerData pointer)
    {
        // The knob stands on the value, so its own line counts where the slider is wider.
        var line = Handle?.Parent ?? Node;
        var rect = line.Rect;
        if (CanBeUsed && rect.Width > 0)
            Value = _min + (line.WorldToLocal(pointer.WorldPosition).X - rect.X) / rect.Width * (_max - _min);
    }

    public void OnPointerDown(PointerData pointer) => Follow(pointer);
    public void OnBeginDrag(PointerData pointer) { }
    public void OnDrag(PointerData pointer) => Follow(pointer);
    public void OnEndDrag(PointerData pointer) { }

    protected internal override void Awake()
    {
        base.Awake();
        Fill ??= Node.FindDeep("Fill");
        Handle ??= Node.FindDeep("Handle");
        Show();
    }
}
