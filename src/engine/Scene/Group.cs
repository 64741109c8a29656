namespace Snoutkin.Engine;

/// <summary>How pictures and texts are coloured as a whole: as drawn, drained of colour, or as a blue sketch of what is to come.</summary>
public enum Look : byte { Normal, Grey, Sketch, Far }

/// <summary>Fades a whole subtree, changes its look, and decides whether it takes part in hit tests.</summary>
public sealed class Group : Component
{
    public float Alpha { get; set; } = 1;

    /// <summary>Whether pointers can hit what lies under it. An invisible group is never hit.</summary>
    public bool BlocksRaycasts { get; set; } = true;

    /// <summary>Whether buttons and the like under it react; they still stop the pointer when they do not.</summary>
    public bool Interactable { get; set; } = true;

    public Look Look { get; set; }
}
