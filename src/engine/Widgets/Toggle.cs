namespace Snoutkin.Engine;

/// <summary>A switch with two states. The child "Mark" is seen while it is on, the child "Off" while it is not, unless other nodes are given.</summary>
[With(typeof(Image))]
public sealed class Toggle : Selectable, IPointerClick
{
    private bool _isOn;

    public Node? Mark { get; set; }
    public Node? OffMark { get; set; }

    /// <summary>Called at every change, by whomever.</summary>
    public Action<bool>? OnChanged { get; set; }

    public bool IsOn
    {
        get => _isOn;
        set
        {
            if (_isOn == value)
                return;
            SetQuietly(value);
            Log.GuardAll(OnChanged, value, Node?.Name ?? nameof(Toggle));
        }
    }

    /// <summary>Shows a state without telling anybody.</summary>
    public void SetQuietly(bool isOn)
    {
        _isOn = isOn;
        Mark?.SetActive(isOn);
        OffMark?.SetActive(!isOn);
    }

    public void OnPointerClick(PointerData pointer)
    {
        if (CanBeUsed)
            IsOn = !IsOn;
    }

    protected internal override void Awake()
    {
        base.Awake();
        Mark ??= Node.FindDeep("Mark");
        OffMark ??= Node.Find("Off");
        SetQuietly(_isOn);
    }
}
