namespace Snoutkin.Client;

/// <summary>A living row of a <see cref="VirtualList"/>, and the data item that it shows at the moment.</summary>
public sealed class VirtualListItem(Node _node, int _prefabIndex)
{
    public int Index { get; internal set; }
    public int PrefabIndex => _prefabIndex;

    /// <summary>Along the list, with the spacing behind it.</summary>
    public float Size { get; internal set; }
    public Node gameObject => _node;
    public Node rectTransform => _node;
}
