namespace Snoutkin.Client;

/// <summary>What a <see cref="UIShaker"/> does with its element.</summary>
public enum ShakeType
{
    None = 0,
    /// <summary>A pulse every few seconds while the element's red mark shows.</summary>
    gapScaleWithRedPoint = 1,
    /// <summary>Grows into its place.</summary>
    listItemAppearScale = 2,
    UIMainAppear = 3,
    /// <summary>Pops up, then pulses.</summary>
    ActiveButtonEffect = 4,
    /// <summary>Grows, and ends larger than it was.</summary>
    WheelEnergyText = 5,
    /// <summary>The first pulse comes soon.</summary>
    ButtonBreathAnimation = 6,
    /// <summary>Its first child drops into place.</summary>
    listItemAppearDrop = 7,
    /// <summary>Plays another object's clip.</summary>
    Animation = 8,
}
