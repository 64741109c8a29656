namespace Snoutkin.Client;

/// <summary>Dresses a window in a skin that is in force for a while.</summary>
public sealed class SkinUI : Component
{
    public string skinKey { get; set; } = "";

    public void SetupSkin() { }
}
