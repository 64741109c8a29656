namespace Snoutkin.Client;

/// <summary>A tap on the background does what the back key does, at most once in four seconds.</summary>
public sealed class BackAreaClick : Component
{
    private long lastClickTime;
    private Button _button = null!;

    protected override void Awake()
    {
        _button = Node.GetOrAdd<Button>();
        _button.Moves = false;
    }

    protected override void OnEnable()
    {
        // A window that comes back does not wait for its last tap.
        lastClickTime = 0;
        _button.OnClick += OnClickArea;
    }

    protected override void OnDisable() => _button.OnClick -= OnClickArea;

    private void OnClickArea()
    {
        long now = NewDays.LocalTimeStamp;
        if (now - lastClickTime <= 4)
            return;
        lastClickTime = now;
        PhysicalBtnBack.OnClick();
    }
}
