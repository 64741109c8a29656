namespace Snoutkin.Engine;

/// <summary>A component that draws: it turns itself into quads whenever something about it has changed.</summary>
public abstract class Graphic : Component, IHitArea
{
    private static readonly List<Graphic> Dirty = [];
    private bool _isDirty, _isListed;
    private Color _color = Color.White;

    static Graphic() => Stage.BeforeDrawing += RebuildAll;

    /// <summary>Multiplies the colours of the picture.</summary>
    public Color Color
    {
        get => _color;
        set
        {
            HasColor = true;
            if (_color == value)
                return;
            _color = value;
            SetVerticesDirty();
        }
    }

    /// <summary>Whether somebody has chosen one, be it white.</summary>
    protected bool HasColor { get; private set; }

    public float Alpha { get => _color.A; set => Color = _color.WithAlpha(value); }

    /// <summary>Whether pointers stop here.</summary>
    public bool RaycastTarget { get; set; } = true;

    /// <summary>Changes this graphic alone; a <see cref="Group"/> changes everything under it.</summary>
    public Look Look { get; set; }

    protected Mesh Mesh { get; } = new();

    public virtual bool Contains(Vec2 world) => Node.Rect.Contains(Node.WorldToLocal(world));

    /// <summary>The mesh is made anew before the next picture.</summary>
    public void SetVerticesDirty()
    {
        _isDirty = true;
        if (_isListed || !IsRunning)
            return;
        _isListed = true;
        Dirty.Add(this);
    }

    /// <summary>Tells the layout that the preferred size may be another one.</summary>
    protected void SizeWishChanged()
    {
        if (Node != null!)
            Layout.Changed(Node);
    }

    protected internal override void OnEnable() => SetVerticesDirty();
    protected internal override void OnSizeChanged() => SetVerticesDirty();

    /// <summary>Fills the empty mesh.</summary>
    protected abstract void OnPopulateMesh(Mesh mesh);

    internal abstract void Draw(Painter painter);

    /// <summary>Makes the mesh now if it is out of date.</summary>
    public void Rebuild()
    {
        if (!_isDirty)
            return;
        _isDirty = false;
        Mesh.Clear();
        OnPopulateMesh(Mesh);
        for (int i = 0; i < Node.ComponentList.Count; i++)
            if (Node.ComponentList[i] is MeshEffect { IsActiveAndEnabled: true } effect)
                effect.ModifyMesh(Mesh.Vertices);
    }

    /// <summary>Runs without a window too: some components place things by what the mesh became.</summary>
    private static void RebuildAll()
    {
        // A rebuild may dirty others; those come in the same frame, but nobody twice.
        for (int i = 0; i < Dirty.Count; i++)
        {
            var graphic = Dirty[i];
            if (!graphic.IsRunning)
                continue;
            try
            {
                graphic.Rebuild();
            }
            catch (Exception e)
            {
                Log.Exception(e, graphic.GetType().Name);
            }
        }
        foreach (var graphic in Dirty)
            graphic._isListed = false;
        Dirty.Clear();
    }
}
