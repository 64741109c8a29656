using System.Collections.Concurrent;
using System.Xml.Linq;

namespace Snoutkin.Content;

/// <summary>The pictures of one file, and the file whose bundle takes them: itself, or the sheet that they join.</summary>
internal sealed record PictureGroup(SourceFile Source, SourceFile Home, List<Picture> Pictures);

/// <summary>What is fetched by its address: a picture, or a file as it stands.</summary>
internal sealed record WebFile(string Address, SourceFile Source, Picture? Picture);

/// <summary>The files of the content folder, read as far as drawing and playing need it.</summary>
internal sealed class Sources
{
    /// <summary>What lies here is fetched by its address, not through bundles.</summary>
    private const string WebFolder = "Web/";

    /// <summary>The servers read their tables themselves.</summary>
    private const string TablesFolder = "tables/";

    private readonly SharedShapes _shared;

    public Sources(List<SourceFile> files)
    {
        All = files;
        // What lies beside the folders (fonts' packages, lists) is no asset.
        Assets = [.. files.Where(f => f.Kind != SourceKind.Ignored && f.Path.Contains('/') && !IsIn(f, WebFolder) && !IsIn(f, TablesFolder))];
        Parallel.ForEach(Assets.Where(f => f.Kind is SourceKind.Picture or SourceKind.Template or SourceKind.Clip or SourceKind.Sound),
            file => Guard(() => Xml[file] = Picture.ReadXml(file.Path, file.Read())));
        XElement Shared(string path) => Xml.FirstOrDefault(x => x.Key.Path == path).Value ?? new XElement("svg");
        _shared = new SharedShapes(Shared("Art/shared.svg"), Shared("Art/icons.svg"));
    }

    public List<SourceFile> All { get; }

    /// <summary>What is wrong with them, as far as anybody has looked.</summary>
    public ConcurrentBag<SourceProblem> Problems { get; } = [];

    /// <summary>What goes into bundles.</summary>
    public List<SourceFile> Assets { get; }

    public ConcurrentDictionary<SourceFile, XElement> Xml { get; } = [];

    public IEnumerable<SourceFile> Of(SourceKind kind) => Assets.Where(f => f.Kind == kind && (kind is SourceKind.Text or SourceKind.Font || Xml.ContainsKey(f)));

    /// <summary>The files of a folder as they are when this is asked.</summary>
    public static List<SourceFile> Scan(string folder)
    {
        if (!Directory.Exists(folder))
            throw new ContentException(folder, 0, "there is no content folder");
        var files = new List<SourceFile>();
        foreach (string top in Directory.EnumerateFileSystemEntries(folder))
        {
            // The program reads its texts itself.
            if (Path.GetFileName(top) is "node_modules" or "Localization")
                continue;
            var found = Directory.Exists(top) ? Directory.EnumerateFiles(top, "*", SearchOption.AllDirectories) : [top];
            files.AddRange(found.Select(f => new SourceFile(folder, Path.GetRelativePath(folder, f).Replace('\\', '/'))));
        }
        files.Sort((a, b) => string.CompareOrdinal(a.Path, b.Path));
        return files;
    }

    public List<PictureGroup> ReadPictures()
    {
        var read = new ConcurrentBag<PictureGroup>();
        Parallel.ForEach(Of(SourceKind.Picture), file => Guard(() =>
            read.Add(new PictureGroup(file, HomeOf(file, Xml[file]), Picture.Read(file.Path, file.AssetPath, Xml[file], WithLent(file, Xml[file]))))));
        return [.. read.OrderBy(r => r.Source.Path, StringComparer.Ordinal)];
    }

    public List<WebFile> ReadWeb()
    {
        var read = new ConcurrentBag<WebFile>();
        Parallel.ForEach(All.Where(f => IsIn(f, WebFolder) && Path.GetExtension(f.Path) != ".md"), file => Guard(() =>
        {
            if (file.Kind != SourceKind.Picture)
            {
                read.Add(new WebFile(file.Path[WebFolder.Length..], file, null));
                return;
            }
            var root = Picture.ReadXml(file.Path, file.Read());
            foreach (var picture in Picture.Read(file.Path, file.AssetPath, root, WithLent(file, root)))
                read.Add(new WebFile(picture.AssetPath[WebFolder.Length..] + ".png", file, picture));
        }));
        return [.. read];
    }

    /// <summary>Does it, and notes what is wrong with a source.</summary>
    public void Guard(Action read)
    {
        try
        {
            read();
        }
        catch (ContentException e)
        {
            foreach (var problem in e.Problems)
                Problems.Add(problem);
        }
    }

    private static bool IsIn(SourceFile file, string folder) => file.Path.StartsWith(folder, StringComparison.Ordinal);

    private SourceFile HomeOf(SourceFile file, XElement root)
    {
        if (Picture.SheetOf(root) is not { } sheet)
            return file;
        if (All.Find(f => f.Kind == SourceKind.Picture && f.AssetPath == sheet) is { } home)
            return home;
        Problems.Add(new SourceProblem(file.Path, SourcePlace.Line(root), $"data-atlas: there is no sheet \"{sheet}\""));
        return file;
    }

    /// <summary>A picture may name other files whose figures it uses.</summary>
    private SharedShapes WithLent(SourceFile file, XElement root)
    {
        string[] names = ((string?)root.Attribute("data-from"))?.Split(' ', StringSplitOptions.RemoveEmptyEntries) ?? [];
        return names.Length == 0 ? _shared : _shared.After([.. names.Select(name =>
        {
            var lender = All.Find(f => f.Kind == SourceKind.Picture && f.AssetPath == name)
                ?? throw new ContentException(file.Path, SourcePlace.Line(root), $"data-from: there is no picture \"{name}\"");
            return Picture.ReadXml(lender.Path, lender.Read());
        })]);
    }
}
