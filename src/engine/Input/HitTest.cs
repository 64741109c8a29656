namespace Snoutkin.Engine;

/// <summary>Finds what lies under a point, the top-most first.</summary>
public static class HitTest
{
    public static Node? At(Vec2 screen)
    {
        // What waits beside the picture, such as a menu that is closed, is not to be seen there.
        if (!Screens.Contains(screen))
            return null;
        var world = Screens.ScreenToWorld(screen);
        var items = DrawOrder.Build();
        for (int i = items.Count - 1; i >= 0; i--)
            if (items[i].CanBeHit && IsHit(items[i].Node, world) && IsInside(items[i].Clip, world))
                return items[i].Node;
        return null;
    }

    private static bool IsHit(Node node, Vec2 world)
    {
        foreach (var component in node.ComponentList)
            if (component is IHitArea { RaycastTarget: true } area && component.IsActiveAndEnabled && area.Contains(world))
                return true;
        return false;
    }

    private static bool IsInside(ClipArea? clip, Vec2 world)
    {
        for (; clip != null; clip = clip.Outer)
            if (!clip.Contains(world))
                return false;
        return true;
    }

    /// <summary>Whether no group above the node has switched off buttons and the like.</summary>
    public static bool IsInteractable(this Node node)
    {
        for (var n = node; n != null; n = n.Parent)
            if (n.GroupPart is { IsActiveAndEnabled: true, Interactable: false })
                return false;
        return true;
    }
}
