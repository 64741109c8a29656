namespace Snoutkin.Engine;

/// <summary>A node in the list of things to draw, with what it inherits from above.</summary>
/// <param name="Fade">The nearest group, from the node itself up, that is not quite opaque.</param>
public readonly record struct DrawItem(Node Node, float Alpha, Look Look, bool CanBeHit, bool IsInteractable, ClipArea? Clip, Group? Fade);

/// <summary>
/// The scene flattened in the order in which it is drawn: by canvases and their sorting orders, then down the tree.
/// Drawing walks it forwards, hit tests backwards.
/// </summary>
public static class DrawOrder
{
    private sealed class Layer
    {
        public int Order;
        public readonly List<DrawItem> Items = [];
    }

    private static readonly List<Layer> Layers = [];
    private static readonly List<Layer> Spare = [];
    private static readonly List<DrawItem> List = [];

    /// <summary>Walks the scene anew. The list is used again by the next call.</summary>
    public static List<DrawItem> Build()
    {
        foreach (var layer in Layers)
            layer.Items.Clear();
        Spare.AddRange(Layers);
        Layers.Clear();
        Visit(Stage.Root, NewLayer(0), new DrawItem(Stage.Root, 1, Look.Normal, true, true, null, null), false);
        SortLayers();
        List.Clear();
        foreach (var layer in Layers)
            List.AddRange(layer.Items);
        return List;
    }

    private static Layer NewLayer(int order)
    {
        Layer layer;
        if (Spare.Count > 0)
        {
            layer = Spare[^1];
            Spare.RemoveAt(Spare.Count - 1);
        }
        else
        {
            layer = new Layer();
        }
        layer.Order = order;
        Layers.Add(layer);
        return layer;
    }

    private static void Visit(Node node, Layer layer, in DrawItem above, bool isInCanvas)
    {
        if (!node.IsActive)
            return;
        var item = above with { Node = node };
        if (node.GroupPart is { IsActiveAndEnabled: true } group)
        {
            item = item with
            {
                Alpha = above.Alpha * group.Alpha,
                Look = group.Look == Look.Normal ? above.Look : group.Look,
                CanBeHit = above.CanBeHit && group.BlocksRaycasts,
                IsInteractable = above.IsInteractable && group.Interactable,
                Fade = group.Alpha < 1 ? group : above.Fade,
            };
            if (item.Alpha <= 0.001f)
                return;
        }
        if (node.CanvasPart is { IsActiveAndEnabled: true } canvas)
        {
            if (canvas.OverrideSorting || !isInCanvas)
                layer = NewLayer(canvas.SortingOrder);
            isInCanvas = true;
        }
        layer.Items.Add(item);
        if (node.ClipPart is { IsActiveAndEnabled: true } clip)
        {
            clip.Outer = above.Clip;
            item = item with { Clip = clip };
        }
        var children = node.ChildList;
        for (int i = 0; i < children.Count; i++)
            Visit(children[i], layer, item, isInCanvas);
    }

    /// <summary>Few layers, mostly in order already, and equal orders must keep their places.</summary>
    private static void SortLayers()
    {
        for (int i = 1; i < Layers.Count; i++)
        {
            var layer = Layers[i];
            int at = i;
            for (; at > 0 && Layers[at - 1].Order > layer.Order; at--)
                Layers[at] = Layers[at - 1];
            Layers[at] = layer;
        }
    }
}
