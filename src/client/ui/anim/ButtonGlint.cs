namespace Snoutkin.Client;

/// <summary>The glint on a big button. A grey button that glitters would still call for a tap.</summary>
public sealed class ButtonGlint : Component
{
    [Child] private Image _glint = null!;
    private Button? _button;
    private Image? _ground;

    protected override void Awake() => (_button, _ground) = (Node.Parent!.Get<Button>(), Node.Parent.Get<Image>());

    protected override void Update() => _glint.Enabled = _button is { Enabled: true, Interactable: true } && _ground is { Look: Look.Normal };
}
