namespace Snoutkin.Engine;

/// <summary>
/// A layer of its own. A canvas outside all others, or one that overrides the sorting, is drawn by its order,
/// whatever stands beside it in the tree; any other one stays where the tree puts it.
/// </summary>
public sealed class Canvas : Component
{
    /// <summary>Higher is drawn later and hit first.</summary>
    public int SortingOrder { get; set; }

    public bool OverrideSorting { get; set; }
}
