namespace Snoutkin.Client;

/// <summary>Lays an invisible area over the whole screen, so that a tap anywhere closes a tip.</summary>
public sealed class TipMask : Component
{
    private Node _mask = null!;
    private Action? _clickCallback;

    protected override void Awake()
    {
        _mask = new Node("MaskLayer", Node) { SizeDelta = Screens.Size };
        _mask.Add<HitArea>();
        var button = _mask.Add<Button>();
        button.Moves = false;
        button.OnClick += OnBtnClickHandlder;
        _mask.SetActive(false);
    }

    public void SetOnClickCallback(Action? callback) => _clickCallback = callback;

    public void SetStatus(bool isShow)
    {
        _mask.SetActive(isShow);
        Utils.DelayCall(CoverScreen, 0.1f);
    }

    /// <summary>The parent may stand anywhere.</summary>
    private void CoverScreen()
    {
        if (this.IsAlive())
            _mask.AnchoredPosition = -Node.AnchoredPosition;
    }

    private void OnBtnClickHandlder()
    {
        AudioPlayer.Play(AudioNames.UIClick);
        _clickCallback?.Invoke();
    }
}
