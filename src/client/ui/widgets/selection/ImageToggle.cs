namespace Snoutkin.Client;

public delegate void ImageToggleEvent(bool isSelected);

/// <summary>Shows one of two pictures.</summary>
public sealed class ImageToggle : Component
{
    [Child] private Image _image = null!;
    [FromTemplate] private Sprite? _selSprite;
    [FromTemplate] private Sprite? _unselSprite;
    private bool _isSelected;

    /// <summary>Called whenever a state is set, changed or not.</summary>
    public ImageToggleEvent? onValueChanged;

    public bool IsSelected
    {
        get => _isSelected;
        set
        {
            _isSelected = value;
            ShowState();
            onValueChanged?.Invoke(value);
        }
    }

    protected override void Awake() => ShowState();

    private void ShowState()
    {
        // The template's own value comes before its parts.
        if (_image.IsAlive())
            _image.Sprite = _isSelected ? _selSprite : _unselSprite;
    }
}
