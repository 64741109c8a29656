using System.Collections.Concurrent;
using System.Text;
using System.Xml.Linq;

namespace Snoutkin.Content;

/// <summary>One build: reads the sources, checks them against each other, and hands each bundle to the writer.</summary>
internal sealed class BuildRun(string contentFolder, string outputFolder, List<SourceFile> files, bool isForPlayers, Action<string> log)
{
    /// <summary>What lies here is fetched by its address, not through bundles.</summary>
    private const string WebFolder = "Web/";

    /// <summary>The servers read their tables themselves.</summary>
    private const string TablesFolder = "tables/";

    /// <summary>The bundle that the game opens first and keeps.</summary>
    private const string AlwaysOpen = "assets_common";

    private static readonly (string Skins, string Part)[] s_dressed =
        [("remote_wheel_", "assets_wheel"), ("remote_playbutton_", "assets_playbutton"), ("remote_loginview_", "assets_login")];

    private readonly ConcurrentBag<SourceProblem> _problems = [];
    private readonly AssetTable _assets = new();
    private readonly TemplateExpander _expander = new();
    private readonly Dictionary<string, BundlePlan> _plans = [];
    private readonly ConcurrentDictionary<string, byte[]> _web = [];

    public (int Bundles, int Built) Build()
    {
        var packages = new NpmPackages(contentFolder, log);
        if (files.Exists(f => f.Kind is SourceKind.Font or SourceKind.Sound))
            packages.Begin();
        // What lies beside the folders (fonts' packages, lists) is no asset.
        var sources = files.Where(f => f.Kind != SourceKind.Ignored && f.Path.Contains('/') && !f.Path.StartsWith(WebFolder, StringComparison.Ordinal)
            && !f.Path.StartsWith(TablesFolder, StringComparison.Ordinal)).ToList();
        var xml = ReadXml(sources.Where(f => f.Kind is SourceKind.Picture or SourceKind.Template or SourceKind.Clip or SourceKind.Sound));
        AddPictures(sources, xml);
        var templates = SortOutBlocks(sources, xml);
        foreach (var file in sources.Where(f => f.Kind is SourceKind.Text or SourceKind.Font))
            Add(file, new RawPart(file.AssetPath, file, file.Kind == SourceKind.Font ? AssetKind.Font : AssetKind.Text));
        foreach (var file in sources.Where(f => f.Kind == SourceKind.Sound && xml.ContainsKey(f)))
            Add(file, new SoundPart(file.AssetPath, file, xml[file]));
        var clips = new Dictionary<string, (SourceFile, ClipData)>();
        foreach (var file in sources.Where(f => f.Kind == SourceKind.Clip && xml.ContainsKey(f)))
            if (AddClips(file, xml[file]) is { } data)
                clips[file.AssetPath] = (file, data);
        foreach (var file in templates)
            _assets.Add(AssetKind.Template, file.AssetPath, BundleName(file), file.Path, _problems);
        Parallel.ForEach(templates, file => AddTemplate(file, xml[file]));
        AddAwaitedClips(clips);
        AddLentFonts(sources.Where(f => f.Kind == SourceKind.Font));
        foreach (var problem in _expander.Problems)
            _problems.Add(problem);
        ThrowProblems();

        var dependencies = _plans.Values.OrderBy(p => p.Name, StringComparer.Ordinal)
            .ToDictionary(p => p.Name, p => p.Dependencies.Order(StringComparer.Ordinal).ToArray());
        CheckRemote(dependencies);
        ThrowProblems();
        // What was drawn and played once serves both kinds of output.
        string cache = Path.Combine(isForPlayers ? Folders.Output : outputFolder, "cache");
        var instruments = new Instruments(packages, log);
        var makers = new PartMakers(new FontSource(packages, log), new SoundMaker(Path.Combine(cache, "sounds"), instruments));
        var output = new OutputFolder(outputFolder, new PageCache(cache), makers, isForPlayers, log);
        output.WriteWebFiles(_web);
        var result = output.Write([.. _plans.Values.OrderBy(p => p.Name, StringComparer.Ordinal)], dependencies, _problems, ThrowProblems);
        if (instruments.Licence is { } licence)
            output.WriteShipped("licences/instruments.txt", licence);
        return result;
    }

    private void ThrowProblems()
    {
        if (!_problems.IsEmpty)
            throw new ContentException([.. _problems.Distinct()]);
    }

    private ConcurrentDictionary<SourceFile, XElement> ReadXml(IEnumerable<SourceFile> sources)
    {
        var found = new ConcurrentDictionary<SourceFile, XElement>();
        Parallel.ForEach(sources, file => Guard(() => found[file] = Picture.ReadXml(file.Path, file.Read())));
        return found;
    }

    private void AddPictures(List<SourceFile> sources, ConcurrentDictionary<SourceFile, XElement> xml)
    {
        XElement Shared(string path) => xml.FirstOrDefault(x => x.Key.Path == path).Value ?? new XElement("svg");
        var shared = new SharedShapes(Shared("Art/shared.svg"), Shared("Art/icons.svg"));
        ReadWebFiles(shared);
        var read = new ConcurrentDictionary<SourceFile, List<Picture>>();
        Parallel.ForEach(sources.Where(f => f.Kind == SourceKind.Picture && xml.ContainsKey(f)), file =>
            Guard(() => read[file] = Picture.Read(file.Path, file.AssetPath, xml[file], WithLent(file, xml[file], shared))));
        foreach (var (source, pictures) in read.OrderBy(r => r.Key.Path, StringComparer.Ordinal))
        {
            var file = HomeOf(source, xml[source]);
            bool isAtlas = (string?)xml[source].Attribute("data-atlas") == "1";
            if (isAtlas && pictures.Count > 0)
            {
                _assets.Add(AssetKind.Atlas, file.AssetPath, BundleName(file), file.Path, _problems);
                Plan(file).Atlases.Add(file.AssetPath);
            }
            foreach (var picture in pictures)
                _assets.Add(AssetKind.Sprite, picture.AssetPath, BundleName(file), source.Path, _problems);
            if (pictures.Count > 0)
                Plan(file).Pictures.AddRange(pictures);
        }
    }

    /// <summary>The file whose bundle takes the pictures: its own, or the sheet that they join.</summary>
    private SourceFile HomeOf(SourceFile file, XElement root)
    {
        if (Picture.SheetOf(root) is not { } sheet)
            return file;
        if (files.Find(f => f.Kind == SourceKind.Picture && f.AssetPath == sheet) is { } home)
            return home;
        _problems.Add(new SourceProblem(file.Path, SourcePlace.Line(root), $"data-atlas: there is no sheet \"{sheet}\""));
        return file;
    }

    private void ReadWebFiles(SharedShapes shared)
    {
        Parallel.ForEach(files.Where(f => f.Path.StartsWith(WebFolder, StringComparison.Ordinal) && Path.GetExtension(f.Path) != ".md"), file => Guard(() =>
        {
            if (file.Kind != SourceKind.Picture)
            {
                _web[file.Path[WebFolder.Length..]] = file.Read();
                return;
            }
            var root = Picture.ReadXml(file.Path, file.Read());
            foreach (var picture in Picture.Read(file.Path, file.AssetPath, root, WithLent(file, root, shared)))
            {
                _web[picture.AssetPath[WebFolder.Length..] + ".png"] = Baker.ToFile(picture, isForPlayers);
                if (isForPlayers && ProgramIcon.Is(file))
                    ProgramIcon.Write(outputFolder, picture);
            }
        }));
    }

    /// <summary>A picture may name other files whose figures it uses.</summary>
    private SharedShapes WithLent(SourceFile file, XElement root, SharedShapes shared)
    {
        string[] names = ((string?)root.Attribute("data-from"))?.Split(' ', StringSplitOptions.RemoveEmptyEntries) ?? [];
        return names.Length == 0 ? shared : shared.After([.. names.Select(name =>
        {
            var lender = files.FirstOrDefault(f => f.Kind == SourceKind.Picture && f.AssetPath == name)
                ?? throw new ContentException(file.Path, SourcePlace.Line(root), $"data-from: there is no picture \"{name}\"");
            return Picture.ReadXml(lender.Path, lender.Read());
        })]);
    }

    private List<SourceFile> SortOutBlocks(List<SourceFile> sources, ConcurrentDictionary<SourceFile, XElement> xml)
    {
        var templates = new List<SourceFile>();
        foreach (var file in sources.Where(f => f.Kind == SourceKind.Template && xml.ContainsKey(f)))
        {
            var root = xml[file];
            if (root.Name.LocalName == TemplateExpander.BlockRoot)
                _expander.AddBlock(file.Path, file.AssetPath, root);
            else if (root.Name.LocalName == TemplateExpander.StylesRoot)
                _expander.AddStyles(file.Path, root);
            else
                templates.Add(file);
        }
        return templates;
    }

    private void AddTemplate(SourceFile file, XElement root)
    {
        var expanded = _expander.Expand(file.Path, root);
        string bundle = BundleName(file);
        var needs = new HashSet<string>();
        try
        {
            Template.Read(file.AssetPath, file.Path, expanded, (type, path) =>
            {
                needs.Add(_assets.BundleOf(type, path));
                return null;
            });
        }
        catch (TemplateException e)
        {
            foreach (var problem in e.Problems)
                _problems.Add(problem);
            return;
        }
        lock (_plans)
        {
            var plan = Plan(file);
            plan.Parts.Add(new XmlPart(file.AssetPath, AssetKind.Template, expanded.ToString(SaveOptions.DisableFormatting)));
            plan.Dependencies.UnionWith(needs);
            plan.Dependencies.Remove(bundle);
        }
    }

    private ClipData? AddClips(SourceFile file, XElement root)
    {
        try
        {
            var data = ClipData.Read(file.AssetPath, file.Path, root);
            foreach (string picture in data.PicturePaths)
                Plan(file).Dependencies.Add(_assets.BundleOf(typeof(Sprite), picture));
            Plan(file).Dependencies.Remove(BundleName(file));
            Add(file, new XmlPart(file.AssetPath, AssetKind.Clip, root.ToString(SaveOptions.DisableFormatting)));
            return data;
        }
        catch (FormatException e)
        {
            _problems.Add(new SourceProblem(file.Path, 0, e.Message));
        }
        catch (TemplateException e)
        {
            foreach (var problem in e.Problems)
                _problems.Add(problem);
        }
        return null;
    }

    private void AddLentFonts(IEnumerable<SourceFile> fonts)
    {
        foreach (var file in fonts)
            try
            {
                if (FontSource.SameAs(file) is { } lender)
                    Plan(file).Dependencies.Add(_assets.BundleOf(typeof(Font), lender));
            }
            catch (FormatException e)
            {
                _problems.Add(new SourceProblem(file.Path, 1, e.Message));
            }
    }

    /// <summary>The game takes the list along: a clip that is not drawn yet still sends what it says.</summary>
    private void AddAwaitedClips(Dictionary<string, (SourceFile File, ClipData Data)> clips)
    {
        if (files.Find(f => f.Path == ClipEvents.ListName) is not { } list)
            return;
        ClipEvents.Check(list, clips, _problems);
        Plan(AlwaysOpen).Parts.Add(new RawPart(list.AssetPath, list, AssetKind.Text));
    }

    private void Add(SourceFile file, BundlePart part)
    {
        _assets.Add(part.Kind, part.Path, BundleName(file), file.Path, _problems);
        Plan(file).Parts.Add(part);
    }

    /// <summary>A downloaded bundle is opened alone, so it can use only its own things and what is always there.</summary>
    private void CheckRemote(Dictionary<string, string[]> dependencies)
    {
        var always = new HashSet<string>(new BundleManifest("", dependencies).GetAllDependencies(AlwaysOpen)) { AlwaysOpen };
        foreach (var (bundle, needs) in dependencies)
            foreach (string need in needs)
            {
                bool isRemote = bundle.StartsWith(AssetBundleConst.RemoteBundlePrefix, StringComparison.Ordinal);
                if (isRemote && !always.Contains(need) && !need.StartsWith("atlas_", StringComparison.Ordinal) && !Dresses(bundle, need))
                    _problems.Add(new SourceProblem(bundle, 0, $"a downloaded bundle cannot use pictures or templates of {need}"));
                else if (!isRemote && need.StartsWith(AssetBundleConst.RemoteBundlePrefix, StringComparison.Ordinal))
                    _problems.Add(new SourceProblem(bundle, 0, $"it ships with the program and cannot use the downloaded {need}"));
            }
    }

    /// <summary>Wheel, play button and login window are on the screen before their skins are: what they are made of is there.</summary>
    private static bool Dresses(string skin, string dressed) => s_dressed.Any(d => d.Part == dressed && skin.StartsWith(d.Skins, StringComparison.Ordinal));

    private string BundleName(SourceFile file)
    {
        if (AssetPathRules.BundleOf(file.AssetPath) is { } name)
            return name;
        _problems.Add(new SourceProblem(file.Path, 0, "below Variants there are a kind, a language and a name at least"));
        return "";
    }

    private BundlePlan Plan(SourceFile file) => Plan(BundleName(file));

    private BundlePlan Plan(string name)
    {
        lock (_plans)
        {
            if (!_plans.TryGetValue(name, out var plan))
                _plans[name] = plan = new BundlePlan(name);
            return plan;
        }
    }

    private void Guard(Action read)
    {
        try
        {
            read();
        }
        catch (ContentException e)
        {
            foreach (var problem in e.Problems)
                _problems.Add(problem);
        }
    }
}
