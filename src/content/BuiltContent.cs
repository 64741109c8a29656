using System.Xml.Linq;

namespace Snoutkin.Content;

/// <summary>The built content for tests and tools that have no game around them: every bundle is open.</summary>
public static class BuiltContent
{
    private static readonly Lock Opening = new();
    private static bool _isOpen;

    /// <summary>Builds what is out of date and opens all bundles, once for the process.</summary>
    public static void Open()
    {
        lock (Opening)
        {
            if (_isOpen)
                return;
            ContentBuilder.Build(Folders.Content, Folders.Output, Console.WriteLine);
            foreach (string file in Bundles())
                AssetBundle.Open(Path.GetFileName(file), file);
            _isOpen = true;
        }
    }

    /// <summary>Gives texts their letters: the game's own font, and stand-ins for Chinese and Thai.</summary>
    public static void UseFonts()
    {
        Open();
        Font.Default ??= AssetPaths.Find<Font>("Assets/Fonts/NumberFont");
        foreach (string path in (string[])["Assets/Fonts/ChineseFont", "Assets/Fonts/ThaiFont"])
            if (AssetPaths.Find<Font>(path) is { } font)
                Font.AddFallback(font);
    }

    /// <summary>Whether fonts and instruments are here or can be fetched. Without them others stand in.</summary>
    public static bool CanHavePackages => NpmPackages.StateOf(Folders.Content) != NpmPackages.Never;

    /// <summary>For words before there is any content: from the packages if they are there, or from the system.</summary>
    public static Font? FirstFont()
    {
        var packages = new NpmPackages(Folders.Content, static _ => { });
        byte[]? font = new FontSource(packages, static _ => { }).ReadHere(new SourceFile(Folders.Content, "Assets/Fonts/NumberFont.font"));
        return font == null ? null : Font.Load("First", font);
    }

    private static IEnumerable<string> Bundles() =>
        ((string[])[Path.Combine(Folders.Shipped, AssetBundleConst.AssetBundleFolder), Path.Combine(Folders.Server, AssetBundleConst.AssetBundleFolder)])
        .Where(Directory.Exists)
        .SelectMany(f => Directory.EnumerateFiles(f, "*", SearchOption.AllDirectories))
        .Where(f => Path.GetExtension(f) != ".txt")
        .DistinctBy(Path.GetFileName);

    /// <summary>Reads a template that is no part of the content, with its styles and blocks, from a file.</summary>
    public static Template ReadTemplate(string file) => ReadTemplate(file, File.ReadAllBytes(file));

    public static Template ReadTemplate(string name, byte[] xml)
    {
        Open();
        var expander = new TemplateExpander();
        foreach (string path in Directory.EnumerateFiles(Path.Combine(Folders.Content, "Assets"), "*.xml", SearchOption.AllDirectories))
        {
            var source = new SourceFile(Folders.Content, Path.GetRelativePath(Folders.Content, path).Replace('\\', '/'));
            if (source.Kind != SourceKind.Template)
                continue;
            var root = Picture.ReadXml(source.Path, source.Read());
            if (root.Name.LocalName == TemplateExpander.BlockRoot)
                expander.AddBlock(source.Path, source.AssetPath, root);
            else if (root.Name.LocalName == TemplateExpander.StylesRoot)
                expander.AddStyles(source.Path, root);
        }
        XElement expanded = expander.Expand(name, Picture.ReadXml(name, xml));
        if (expander.Problems.Count > 0)
            throw new ContentException(expander.Problems);
        return Template.Read(Path.GetFileNameWithoutExtension(name), name, expanded, static (type, path) =>
            AssetPaths.Find(path, type) ?? throw new FormatException($"there is no {type.Name} \"{path}\""));
    }
}
