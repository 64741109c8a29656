namespace Snoutkin.Engine;

/// <summary>Keeps the list of what has to be laid out, and of nodes whose size somebody watches.</summary>
public static class Layout
{
    // A layout that never comes to rest goes on in the next frame instead of stopping this one.
    private const int MostPasses = 12;

    private static readonly List<Node> Dirty = [];
    private static readonly List<Node> Watched = [];
    private static readonly List<Node> Current = [];
    private static bool _isRunning;

    /// <summary>Something about the node may want another size: the layouts around it work before the next picture.</summary>
    public static void Changed(Node node)
    {
        var root = node.LayoutPart != null || node.FitterPart != null ? node : null;
        for (var above = node.Parent; above?.LayoutPart != null; above = above.Parent)
            root = above;
        if (root == null || root.IsLayoutListed)
            return;
        root.IsLayoutListed = true;
        Dirty.Add(root);
    }

    internal static void Watch(Node node)
    {
        if (node.IsSizeListed)
            return;
        node.IsSizeListed = true;
        Watched.Add(node);
    }

    /// <summary>Lays out the node and everything below it inside this call, so that sizes and places can be read.</summary>
    public static void Now(Node node)
    {
        Arrange(node);
        Below(node);
    }

    private static void Below(Node node)
    {
        for (int i = 0; i < node.ChildList.Count; i++)
        {
            var child = node.ChildList[i];
            if (!child.ActiveSelf)
                continue;
            if (node.LayoutPart == null && (child.LayoutPart != null || child.FitterPart != null))
                Arrange(child);
            Below(child);
        }
    }

    /// <summary>Does what is due. Costs nothing when nothing has changed.</summary>
    public static void Run()
    {
        if (_isRunning || Dirty.Count + Watched.Count == 0)
            return;
        _isRunning = true;
        try
        {
            for (int pass = 0; pass < MostPasses && Dirty.Count + Watched.Count > 0; pass++)
            {
                TellSizes();
                Current.AddRange(Dirty);
                Dirty.Clear();
                foreach (var node in Current)
                {
                    node.IsLayoutListed = false;
                    // What is switched off is laid out when it comes back.
                    if (node.IsActive)
                        Arrange(node);
                }
                Current.Clear();
            }
        }
        finally
        {
            _isRunning = false;
        }
    }

    private static void TellSizes()
    {
        int count = Watched.Count;
        for (int i = 0; i < count; i++)
        {
            var node = Watched[i];
            node.IsSizeListed = false;
            if (!node.IsActive || node.Size == node.ToldSize)
                continue;
            node.ToldSize = node.Size;
            for (int c = 0; c < node.ComponentList.Count; c++)
            {
                var component = node.ComponentList[c];
                if ((component.Hooks & FrameHooks.SizeChanged) == 0 || !component.IsAwake)
                    continue;
                try
                {
                    component.OnSizeChanged();
                }
                catch (Exception e)
                {
                    Log.Exception(e, component.GetType().Name);
                }
            }
        }
        Watched.RemoveRange(0, count);
    }

    /// <summary>Widths first, from the leaves up and then down again; heights may depend on them.</summary>
    private static void Arrange(Node root)
    {
        for (int axis = 0; axis < 2; axis++)
        {
            Measure(root, axis);
            Apply(root, axis);
        }
    }

    private static void Measure(Node node, int axis)
    {
        if (node.LayoutPart is not { } group)
            return;
        for (int i = 0; i < node.ChildList.Count; i++)
            if (node.ChildList[i].ActiveSelf)
                Measure(node.ChildList[i], axis);
        group.Measure(axis);
    }

    private static void Apply(Node node, int axis)
    {
        if (node.FitterPart is { Enabled: true } fitter)
            fitter.Apply(axis);
        if (node.LayoutPart is not { } group)
            return;
        group.Arrange(axis);
        for (int i = 0; i < node.ChildList.Count; i++)
            if (node.ChildList[i].ActiveSelf)
                Apply(node.ChildList[i], axis);
    }

    internal static void Reset()
    {
        Dirty.Clear();
        Watched.Clear();
        Current.Clear();
    }
}
