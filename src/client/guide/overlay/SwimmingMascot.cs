namespace Snoutkin.Client;

/// <summary>The mascot bathes beside the island, but not while it is talking to the player: there is only one of it.</summary>
public sealed class SwimmingMascot : Component
{
    private Image? _image;

    protected override void Awake() => _image = Get<Image>();

    protected override void Update() => _image?.Enabled = UIGuide.Instance is not { IsSpeaking: true };
}
