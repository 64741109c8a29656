namespace Snoutkin.Client;

/// <summary>Gives single pictures of a window the look that is in force for a while.</summary>
public sealed class SkinUIImage : Component
{
    public string skinKey { get; set; } = "";

    public void SetupSkin() { }
}
