namespace Snoutkin.Engine;

/// <summary>An object of the scene: a place in the tree, a rectangle, and the components that bring it to life.</summary>
public sealed partial class Node
{
    internal readonly List<Node> ChildList = [];
    internal readonly List<Component> ComponentList = [];
    internal Group? GroupPart;
    internal Canvas? CanvasPart;
    internal ClipArea? ClipPart;
    private bool _activeSelf = true;
    internal SizeFitter? FitterPart;
    private LayoutGroup? _layoutPart;
    private bool _isDoomed, _watchesSize;

    public Node(string name = "Node", Node? parent = null)
    {
        Name = name;
        if (parent != null)
            SetParent(parent);
    }

    public string Name { get; set; }
    public Node? Parent { get; private set; }

    /// <summary>The living children; a later one is drawn over an earlier one.</summary>
    public IReadOnlyList<Node> Children => ChildList;
    public IReadOnlyList<Component> Components => ComponentList;

    /// <summary>True from the call that destroys it, even if the frame's end is still to come.</summary>
    public bool IsDestroyed => _isDoomed || IsBuried || (Parent?.IsDestroyed ?? false);
    internal bool IsBuried { get; private set; }

    /// <summary>Its own switch; whether it is really shown depends on its parents too.</summary>
    public bool ActiveSelf => _activeSelf;

    /// <summary>Switched on, with all its parents, and part of the scene.</summary>
    public bool IsActive { get; private set; }

    public void SetActive(bool active)
    {
        if (_activeSelf == active || _isDoomed || IsBuried)
            return;
        _activeSelf = active;
        ChildrenChanged(Parent);
        UpdateActive();
    }

    private void UpdateActive()
    {
        bool active = _activeSelf && !IsBuried && (Parent?.IsActive ?? ReferenceEquals(this, Stage.Root));
        if (active == IsActive)
            return;
        Mark(active);
        SceneLife.RefreshTree(this);
    }

    private void Mark(bool active)
    {
        IsActive = active;
        foreach (var child in ChildList)
            if (child._activeSelf && child.IsActive != active)
                child.Mark(active);
    }

    internal void MakeRoot()
    {
        IsActive = true;
    }

    /// <param name="keepWorld">Stay at the same place on the screen; otherwise the local placement is kept.</param>
    public void SetParent(Node? parent, bool keepWorld = false)
    {
        if (ReferenceEquals(parent, Parent) || _isDoomed || IsBuried)
            return;
        if (parent is { IsBuried: true })
        {
            // Whoever comes too late for a closed window goes with it.
            Destroy();
            return;
        }
        for (var p = parent; p != null; p = p.Parent)
            if (ReferenceEquals(p, this))
                throw new InvalidOperationException($"{Name} cannot become a child of its own part {parent!.Name}");
        var place = keepWorld ? WorldPlace() : default;
        Parent?.ChildList.Remove(this);
        ChildrenChanged(Parent);
        Parent = parent;
        parent?.ChildList.Add(this);
        ChildrenChanged(parent);
        MarkMoved();
        if (keepWorld)
            RestoreWorldPlace(place);
        UpdateActive();
    }

    /// <summary>Place among its sisters; 0 is drawn first.</summary>
    public int SiblingIndex
    {
        get => Parent?.ChildList.IndexOf(this) ?? 0;
        set
        {
            if (Parent == null || !Parent.ChildList.Remove(this))
                return;
            Parent.ChildList.Insert(Math.Clamp(value, 0, Parent.ChildList.Count), this);
            ChildrenChanged(Parent);
        }
    }

    public void SetAsFirstSibling() => SiblingIndex = 0;
    public void SetAsLastSibling() => SiblingIndex = int.MaxValue;

    /// <summary>Finds a node below this one by its path: "Container/Text". Switched-off nodes count too.</summary>
    public Node? Find(string path)
    {
        var node = this;
        foreach (var part in path.AsSpan().Split('/'))
        {
            var name = path.AsSpan()[part];
            if (name.Length == 0)
                continue;
            node = node.ChildNamed(name);
            if (node == null)
                return null;
        }
        return node;
    }

    private Node? ChildNamed(ReadOnlySpan<char> name)
    {
        foreach (var child in ChildList)
            if (name.SequenceEqual(child.Name))
                return child;
        return null;
    }

    /// <summary>The first node of that name anywhere below this one.</summary>
    public Node? FindDeep(string name)
    {
        foreach (var child in ChildList)
            if (child.Name == name)
                return child;
        foreach (var child in ChildList)
            if (child.FindDeep(name) is { } found)
                return found;
        return null;
    }

    public T Add<T>() where T : Component, new() => (T)Add(new T());

    /// <summary>Adds a component made elsewhere (by the template loader, or with constructor values).</summary>
    public Component Add(Component component)
    {
        if (component.Node != null!)
            throw new InvalidOperationException($"{component.GetType().Name} already belongs to {component.Node.Name}");
        component.Node = this;
        component.Hooks = FrameHookTable.Of(component.GetType());
        ComponentList.Add(component);
        KeepParts();
        SceneLife.Refresh(component);
        return component;
    }

    /// <summary>Asked of every node in every frame or at every move, so they are looked up once.</summary>
    private void KeepParts()
    {
        (GroupPart, CanvasPart, ClipPart) = (Get<Group>(), Get<Canvas>(), Get<ClipArea>());
        (_layoutPart, FitterPart) = (Get<LayoutGroup>(), Get<SizeFitter>());
        _watchesSize = false;
        foreach (var component in ComponentList)
            _watchesSize |= (component.Hooks & FrameHooks.SizeChanged) != 0;
    }

    internal LayoutGroup? LayoutPart => _layoutPart is { Enabled: true } group ? group : null;

    private static void ChildrenChanged(Node? parent)
    {
        if (parent?.LayoutPart != null)
            Layout.Changed(parent);
    }

    public T? Get<T>() where T : class
    {
        foreach (var c in ComponentList)
            if (c is T found && !c.IsGone)
                return found;
        return null;
    }

    public T GetOrAdd<T>() where T : Component, new() => Get<T>() ?? Add<T>();

    public T? GetInParents<T>() where T : class
    {
        for (var node = this; node != null; node = node.Parent)
            if (node.Get<T>() is { } found)
                return found;
        return null;
    }

    public T? GetInChildren<T>() where T : class
    {
        if (Get<T>() is { } own)
            return own;
        foreach (var child in ChildList)
            if (child.GetInChildren<T>() is { } found)
                return found;
        return null;
    }

    public List<T> GetAllInChildren<T>(List<T>? into = null) where T : class
    {
        into ??= [];
        foreach (var c in ComponentList)
            if (c is T found && !c.IsGone)
                into.Add(found);
        foreach (var child in ChildList)
            child.GetAllInChildren(into);
        return into;
    }

    internal void RemoveComponent(Component component)
    {
        if (!ComponentList.Remove(component))
            return;
        component.IsRemoved = true;
        KeepParts();
        SceneLife.RemoveLater(component);
    }

    /// <summary>Takes it out of sight and out of all look-ups now; its components end with the frame.</summary>
    public void Destroy()
    {
        if (_isDoomed || IsBuried)
            return;
        _isDoomed = true;
        Parent?.ChildList.Remove(this);
        ChildrenChanged(Parent);
        SceneLife.DestroyLater(this);
    }

    /// <summary>Ends it inside this call.</summary>
    public void DestroyNow()
    {
        if (IsBuried)
            return;
        _isDoomed = true;
        Parent?.ChildList.Remove(this);
        ChildrenChanged(Parent);
        SceneLife.Bury(this);
    }

    public void DestroyChildren(bool now = false)
    {
        foreach (var child in ChildList.ToArray())
        {
            if (now)
                child.DestroyNow();
            else
                child.Destroy();
        }
    }

    internal void SetBuried()
    {
        IsBuried = true;
        IsActive = false;
    }

    public override string ToString() => Parent == null || ReferenceEquals(Parent, Stage.Root) ? Name : $"{Parent}/{Name}";
}
