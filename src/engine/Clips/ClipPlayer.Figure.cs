namespace Snoutkin.Engine;

// The nodes that a player moves: those of the template, and those that the clip file brings along.
public sealed partial class ClipPlayer
{
    private readonly Dictionary<string, ClipPart> _parts = [];
    private readonly List<(ClipTrack Track, ClipPart Part)> _bound = [];
    private readonly List<Node> _figure = [];
    private readonly Dictionary<string, Sprite?> _pictures = [];
    private readonly List<(string Part, Node Node)> _attached = [];
    private readonly Dictionary<(string, string), float> _mixes = [];
    private ClipData? _data, _built;
    private SpriteAtlas? _sheet;
    private string _skin = "";
    private Color _tint = Color.White;

    /// <summary>The clip file. Another one builds the figure anew and stops it.</summary>
    public ClipData? Data
    {
        get => _data;
        set
        {
            if (ReferenceEquals(_data, value))
                return;
            _data = value;
            if (IsAwake)
                Initialize();
        }
    }

    /// <summary>Pictures of the same names in place of the file's own.</summary>
    public SpriteAtlas? Sheet
    {
        get => _sheet;
        set
        {
            if (ReferenceEquals(_sheet, value))
                return;
            _sheet = value;
            if (IsAwake)
                Initialize();
        }
    }

    /// <summary>Another set of pictures out of the clip file; an unknown one is the figure as it is.</summary>
    public string Skin
    {
        get => _skin;
        set
        {
            _skin = value ?? "";
            Build();
            // A skin also dresses parts that no clip moves.
            if (_data != null && _data.Skins.TryGetValue(_skin, out var dress))
                foreach (string part in dress.Keys)
                    PartFor(part);
            foreach (var (name, part) in _parts)
                part.RestPicture = PictureOf(name);
            Pose();
        }
    }

    /// <summary>Colours all pictures that clips move.</summary>
    public Color Tint
    {
        get => _tint;
        set
        {
            _tint = value;
            Pose();
        }
    }

    /// <summary>Fades the whole figure.</summary>
    public float Alpha { get => Node.Get<Group>()?.Alpha ?? 1; set => Node.GetOrAdd<Group>().Alpha = value; }

    /// <summary>Time for going over from one clip to another.</summary>
    public float DefaultMix { get; set; }
    public void SetMix(string from, string to, float seconds) => _mixes[(from, to)] = seconds;

    private float MixOf(string from, string to) =>
        _mixes.TryGetValue((from, to), out float seconds) || Data?.Mixes.TryGetValue((from, to), out seconds) == true ? seconds : DefaultMix;

    /// <summary>The node of a part: to follow it, or to hang things on it.</summary>
    public Node? Part(string name)
    {
        Build();
        return name == "." ? Node : Node.FindDeep(name);
    }

    /// <summary>Hangs an object on a part, so that it moves with it, also after the figure was built anew.</summary>
    public void Attach(string part, Node node)
    {
        _attached.RemoveAll(a => ReferenceEquals(a.Node, node));
        _attached.Add((part, node));
        if (Part(part) is { } holder)
            node.SetParent(holder);
        else
            Log.Warning($"[ClipPlayer] {Node} has no part \"{part}\"");
    }

    /// <summary>Gives a part a picture from elsewhere; none gives it back its own.</summary>
    public void SetPicture(string part, Sprite? sprite)
    {
        Build();
        if (PartFor(part) is not { } found)
            return;
        found.OwnSprite = sprite;
        Pose();
    }

    /// <summary>Starts anew from the present clip file and sheet.</summary>
    public void Initialize()
    {
        SetupPose();
        (_built, _now) = (null, default);
        Build();
        if (StartClip.Length > 0 && IsRunning)
            Play(StartClip, StartLoops);
    }

    private void Build()
    {
        if (_data == null || ReferenceEquals(_built, _data))
            return;
        _built = _data;
        _attached.RemoveAll(static a => !a.Node.IsAlive());
        foreach (var (_, node) in _attached)
            node.SetParent(Node);
        foreach (var node in _figure)
            node.DestroyNow();
        _figure.Clear();
        _parts.Clear();
        _bound.Clear();
        _pictures.Clear();
        foreach (var part in _data.Figure)
            _figure.Add(Make(part, Node));
        foreach (var node in _figure)
            KeepParts(node);
        foreach (var (part, node) in _attached)
            if (Node.FindDeep(part) is { } holder)
                node.SetParent(holder);
    }

    private void KeepParts(Node node)
    {
        PartFor(node.Name);
        foreach (var child in node.ChildList)
            KeepParts(child);
    }

    private Node Make(FigurePart part, Node parent)
    {
        var node = new Node(part.Name);
        if (part.Picture != null)
        {
            var image = node.Add<Image>();
            image.RaycastTarget = false;
            image.Sprite = FindPicture(PictureOf(part.Name) ?? part.Picture);
            part.Place.NativeSize = image.Sprite?.Size;
        }
        part.Place.Apply(node);
        node.SetActive(part.IsActive);
        foreach (var child in part.Children)
            Make(child, node);
        node.SetParent(parent);
        return node;
    }

    private string? PictureOf(string part) => _data != null && _data.Skins.TryGetValue(_skin, out var skin) && skin.TryGetValue(part, out string? own)
        ? own : PictureOf(part, _data?.Figure);

    private static string? PictureOf(string part, List<FigurePart>? among)
    {
        foreach (var p in among ?? [])
            if (p.Name == part)
                return p.Picture;
            else if (PictureOf(part, p.Children) is { } found)
                return found;
        return null;
    }

    /// <summary>Looks into the sheet first, then where the clip file says.</summary>
    internal Sprite? FindPicture(string name)
    {
        if (!_pictures.TryGetValue(name, out var found))
            _pictures[name] = found = LookForPicture(name);
        return found;
    }

    private Sprite? LookForPicture(string name)
    {
        if (_sheet.IsAlive() && _sheet.Get(name) is { } own)
            return own;
        return AssetPaths.Find<Sprite>(_data?.PathOf(name) ?? name);
    }

    private ClipPart? PartFor(string name)
    {
        if (_parts.TryGetValue(name, out var part) && part.Node.IsAlive())
            return part;
        if ((name == "." ? Node : Node.FindDeep(name)) is not { } node)
            return null;
        // Only what some clip changes is the player's; the rest may be moved by others.
        var channels = ClipChannels.None;
        foreach (var clip in _data?.All ?? [])
            foreach (var track in clip.Tracks)
                if (track.Part == name)
                    channels |= track.Channel;
        return _parts[name] = new ClipPart(node, channels) { RestPicture = PictureOf(name) };
    }

    private void Bind()
    {
        _bound.Clear();
        foreach (var track in _clip!.Tracks)
            if (PartFor(track.Part) is { } part)
                _bound.Add((track, part));
    }

    /// <summary>Remembers how everything stands, to go over from there.</summary>
    private void KeepPose()
    {
        foreach (var part in _parts.Values)
            part.From = part.Now;
    }

    private void Pose()
    {
        foreach (var part in _parts.Values)
            part.Now = ClipPose.Rest;
        if (_clip != null)
            foreach (var (track, part) in _bound)
                track.Sample(_time, ref part.Now);
        float mixed = _mixSeconds > 0 ? Math.Min(1, _mixTime / _mixSeconds) : 1;
        foreach (var part in _parts.Values)
        {
            if (mixed < 1)
                part.Now = ClipPose.Mix(part.From, part.Now, mixed);
            if (part.Node.IsAlive())
                part.Apply(part.Now, this);
        }
    }
}
