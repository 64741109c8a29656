using System.Text;
using System.Xml;
using System.Xml.Linq;

namespace Snoutkin.Engine;

/// <summary>A tree of nodes as people wrote it, from which any number of copies can be made.</summary>
public sealed class Template : Asset
{
    private readonly TemplateNode _root;
    private Node? _original;

    internal Template(string name, TemplateNode root) : base(name)
    {
        _root = root;
    }

    /// <summary>The pictures, atlases, clips and other templates that its copies begin with.</summary>
    internal IReadOnlyList<Asset> Shown { get; private set; } = [];

    /// <summary>
    /// A copy that never comes to life: to ask what stands in the template, such as a window's skin or shared pictures.
    /// </summary>
    public Node Original => _original ??= Make();

    public T? Get<T>() where T : class => _root.Offers(typeof(T)) ? Original.Get<T>() : null;

    /// <summary>Makes a copy. Its components come to life inside this call if the parent is active.</summary>
    public Node Create(Node? parent = null)
    {
        var node = Make();
        if (parent != null)
            node.SetParent(parent);
        return node;
    }

    /// <summary>Makes a copy and hands out the component of its root, or of the first node that has one.</summary>
    public T Create<T>(Node? parent = null) where T : class =>
        Create(parent).GetInChildren<T>() ?? throw new InvalidOperationException($"template {Name} has no {typeof(T).Name}");

    private Node Make()
    {
        var links = new List<TemplateLink>();
        var node = _root.Create(links);
        foreach (var (target, from, member, path) in links)
            member.Set(target, NodeLinks.Find(from, path, member.Type));
        BindAll(node);
        return node;
    }

    private static void BindAll(Node node)
    {
        for (int i = 0; i < node.ComponentList.Count; i++)
            ChildField.Bind(node.ComponentList[i]);
        foreach (var child in node.ChildList)
            BindAll(child);
    }

    protected override void OnDestroy()
    {
        _original?.DestroyNow();
        _original = null;
    }

    /// <summary>Reads a template whose styles and blocks are already in place. Throws a <see cref="TemplateException"/>.</summary>
    /// <param name="file">Named in messages.</param>
    /// <param name="find">Answers asset paths; throws a <see cref="FormatException"/> for one that leads nowhere.</param>
    public static Template Read(string name, string file, XElement root, Func<Type, string, Asset?> find)
    {
        var reader = new TemplateReader(file, find);
        var template = reader.ReadTemplate(name, root);
        return reader.Problems.Count == 0 ? template : throw new TemplateException(reader.Problems);
    }

    /// <summary>Reads the plain XML of a bundle.</summary>
    internal static Template Read(string path, byte[] xml)
    {
        XElement root;
        try
        {
            root = XElement.Parse(Encoding.UTF8.GetString(xml), LoadOptions.SetLineInfo);
        }
        catch (XmlException e)
        {
            throw new TemplateException([new SourceProblem(path, e.LineNumber, e.Message)]);
        }
        var shown = new List<Asset>();
        var template = Read(path[(path.LastIndexOf('/') + 1)..], path, root, (type, asset) =>
        {
            shown.Add(AssetPaths.Find(asset, type) ?? throw new FormatException($"there is no {type.Name} \"{asset}\""));
            return shown[^1];
        });
        template.Shown = shown;
        return template;
    }
}
