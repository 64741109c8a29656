namespace Snoutkin.Engine;

/// <summary>What buttons, toggles, sliders and text fields share: they can be switched off, and then look so.</summary>
public abstract class Selectable : Component
{
    private bool _interactable = true, _showsDisabled;

    /// <summary>Switched off it still stops the pointer, but does nothing.</summary>
    public bool Interactable
    {
        get => _interactable;
        set
        {
            if (_interactable == value)
                return;
            _interactable = value;
            OnInteractableChanged();
        }
    }

    /// <summary>How it looks while it is switched off.</summary>
    public Look DisabledLook { get; set; } = Look.Grey;

    /// <summary>Also asks the groups above.</summary>
    public bool CanBeUsed => _interactable && IsActiveAndEnabled && Node.IsInteractable();

    protected virtual void OnInteractableChanged() => ShowLook();

    private void ShowLook()
    {
        bool show = !_interactable && DisabledLook != Look.Normal;
        if (Node == null! || show == _showsDisabled)
            return;
        _showsDisabled = show;
        Node.GetOrAdd<Group>().Look = show ? DisabledLook : Look.Normal;
    }

    protected internal override void Awake() => ShowLook();
}
