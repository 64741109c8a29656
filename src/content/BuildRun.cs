/*
 * Turns the content sources into a table of assets and a plan for each bundle, checks them against
 * each other, and has the bundles and web files written. Read must run before Write, because it
 * fills _plans, _web and _dependencies, which Write uses as they stand. Assets are entered in
 * _assets, where others look them up by path, and in the plan of their bundle, which says what is
 * written. Most problems do not stop the work at once: they gather in _problems until
 * ThrowProblems ends the build with the whole list.
 */
using System.Collections.Concurrent;
using System.Xml.Linq;

namespace Snoutkin.Content;

/// <summary>One build: reads the sources, checks them against each other, and hands each bundle to the writer.</summary>
internal sealed class BuildRun(string contentFolder, string outputFolder, Sources sources, bool isForPlayers, Action<string> log)
{
    /// <summary>The bundle that the game opens first and keeps.</summary>
    private const string AlwaysOpen = "assets_common";

    /// <summary>
    /// Dresses excuses remote_wheel_x for needing assets_wheel, but not for needing assets_login.
    /// </summary>
    private static readonly (string Skins, string Part)[] s_dressed =
        [("remote_wheel_", "assets_wheel"), ("remote_playbutton_", "assets_playbutton"), ("remote_loginview_", "assets_login")];

    /// <summary>
    /// This is the bag that the sources fill themselves, so what they found also makes
    /// ThrowProblems throw. Templates add to it from several threads.
    /// </summary>
    private readonly ConcurrentBag<SourceProblem> _problems = sources.Problems;
    private readonly AssetTable _assets = new();
    private readonly TemplateExpander _expander = new();
    private readonly Dictionary<string, BundlePlan> _plans = [];
    private readonly NpmPackages _packages = new(contentFolder, log);
    private List<WebFile> _web = [];
    private Dictionary<string, string[]> _dependencies = [];

    /// <summary>Reads all sources and holds them against each other.</summary>
    public void Read()
    {
        if (sources.All.Exists(f => f.Kind is SourceKind.Font or SourceKind.Sound))
            _packages.Begin();
        _web = sources.ReadWeb();
        // Pictures go into the table before clips and templates are read, since both look up the
        // bundles of what they use there.
        AddPictures(sources.ReadPictures());
        var templates = SortOutBlocks();
        foreach (var file in sources.Assets.Where(f => f.Kind is SourceKind.Text or SourceKind.Font))
            Add(file, new RawPart(file.AssetPath, file, file.Kind == SourceKind.Font ? AssetKind.Font : AssetKind.Text));
        foreach (var file in sources.Of(SourceKind.Sound))
            Add(file, new SoundPart(file.AssetPath, file, sources.Xml[file]));
        var clips = new Dictionary<string, (SourceFile, ClipData)>();
        foreach (var file in sources.Of(SourceKind.Clip))
            if (AddClips(file, sources.Xml[file]) is { } data)
                clips[file.AssetPath] = (file, data);
        // All templates are entered before the first is read, so one may name another whatever
        // their order. The table has no lock: nothing may be added to it while the parallel loop
        // below looks things up.
        foreach (var file in templates)
            _assets.Add(AssetKind.Template, file.AssetPath, BundleName(file), file.Path, _problems);
        Parallel.ForEach(templates, file => AddTemplate(file, sources.Xml[file]));
        AddAwaitedClips(clips);
        AddLentFonts(sources.Of(SourceKind.Font));
        foreach (var problem in _expander.Problems)
            _problems.Add(problem);
        // Stops here if anything is wrong, so the dependencies below are taken from complete plans
        // only.
        ThrowProblems();

        // The parallel loop fills the plans in no fixed order; sorting by ordinal name gives the
        // same list for the same sources.
        _dependencies = _plans.Values.OrderBy(p => p.Name, StringComparer.Ordinal)
            .ToDictionary(p => p.Name, p => p.Dependencies.Order(StringComparer.Ordinal).ToArray());
        CheckRemote(_dependencies);
        ThrowProblems();
    }

    /// <summary>Makes what is new and writes all that has changed.</summary>
    public (int Bundles, int Built) Write()
    {
        // What was drawn and played once serves both kinds of output.
        string cache = Path.Combine(isForPlayers ? Folders.Output : outputFolder, "cache");
        var instruments = new Instruments(_packages, log);
        var makers = new PartMakers(new FontSource(_packages, log), new SoundMaker(cache, instruments));
        var output = new OutputFolder(outputFolder, new PageCache(cache), makers, isForPlayers, log);
        // The web files are written in the background while the bundles are made.
        var writingWeb = Task.Run(() => output.WriteWebFiles(_web, new WebPictures(cache, isForPlayers)));
        (int, int) result;
        try
        {
            result = output.Write([.. _plans.Values.OrderBy(p => p.Name, StringComparer.Ordinal)], _dependencies, _problems, ThrowProblems);
        }
        finally
        {
            // Nothing is written any more when the next one has its turn.
            Task.WaitAny(writingWeb);
        }
        // WaitAny does not throw when the task has failed, so a failure of the bundles is not
        // replaced by one of the web files. If the bundles went well, a failure of the web files
        // comes out here as the exception itself.
        writingWeb.GetAwaiter().GetResult();
        if (isForPlayers && _web.Find(f => ProgramIcon.Is(f.Source)) is { Picture: { } icon })
            ProgramIcon.Write(outputFolder, icon);
        if (instruments.Licence is { } licence)
            output.WriteShipped("licences/instruments.txt", licence);
        return result;
    }

    /// <summary>
    /// Does nothing while the bag is empty. BundleName records a bad path again at each call, and
    /// Distinct drops the equal ones.
    /// </summary>
    private void ThrowProblems()
    {
        if (!_problems.IsEmpty)
            throw new ContentException([.. _problems.Distinct()]);
    }

    /// <summary>
    /// A group without pictures gets neither an atlas nor a plan. The bundle follows from the path
    /// of the group's file, while a duplicate is reported against the source it was read from.
    /// </summary>
    private void AddPictures(List<PictureGroup> groups)
    {
        foreach (var (source, file, pictures) in groups.Where(g => g.Pictures.Count > 0))
        {
            // Only a source marked with data-atlas="1" can also be asked for as a whole atlas;
            // otherwise just its single pictures are known.
            if ((string?)sources.Xml[source].Attribute("data-atlas") == "1")
            {
                _assets.Add(AssetKind.Atlas, file.AssetPath, BundleName(file), file.Path, _problems);
                Plan(file).Atlases.Add(file.AssetPath);
            }
            foreach (var picture in pictures)
                _assets.Add(AssetKind.Sprite, picture.AssetPath, BundleName(file), source.Path, _problems);
            Plan(file).Pictures.AddRange(pictures);
        }
    }

    /// <summary>
    /// The name of the root element decides. Blocks and styles go to the expander and become no
    /// assets of their own; the rest is returned. This must be finished before any template is
    /// expanded.
    /// </summary>
    private List<SourceFile> SortOutBlocks()
    {
        var templates = new List<SourceFile>();
        foreach (var file in sources.Of(SourceKind.Template))
        {
            var root = sources.Xml[file];
            if (root.Name.LocalName == TemplateExpander.BlockRoot)
                _expander.AddBlock(file.Path, file.AssetPath, root);
            else if (root.Name.LocalName == TemplateExpander.StylesRoot)
                _expander.AddStyles(file.Path, root);
            else
                templates.Add(file);
        }
        return templates;
    }

    /// <summary>
    /// Runs on several threads at once. Expanding and reading happen outside the lock, and only
    /// filling the plan is done under it. A template with problems leaves nothing in the plan.
    /// </summary>
    private void AddTemplate(SourceFile file, XElement root)
    {
        var expanded = _expander.Expand(file.Path, root);
        string bundle = BundleName(file);
        var needs = new HashSet<string>();
        try
        {
            Template.Read(file.AssetPath, file.Path, expanded, (type, path) =>
            {
                // Only the bundle of each asset is wanted here, so no asset is loaded and null is
                // handed back.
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
        // Parts and Dependencies are plain collections that other templates of the same bundle
        // fill too. Plan takes the same lock again, which a thread that holds it may do.
        lock (_plans)
        {
            var plan = Plan(file);
            plan.Parts.Add(new XmlPart(file.AssetPath, AssetKind.Template, expanded.ToString(SaveOptions.DisableFormatting)));
            plan.Dependencies.UnionWith(needs);
            // A bundle need not wait for itself: a template in bundle a that uses pictures of a
            // and b leaves only b.
            plan.Dependencies.Remove(bundle);
        }
    }

    /// <summary>
    /// Gives null for a clip that cannot be read or that names a missing picture. The problem is
    /// recorded, and Read leaves the clip out of the check against the list.
    /// </summary>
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

    /// <summary>
    /// A font that is the same as another makes its bundle depend on the lender's. The lender is
    /// looked up in the table, so all fonts must have been added before.
    /// </summary>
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
        // Without a list in the sources there is nothing to check or to take along.
        if (sources.All.Find(f => f.Path == ClipEvents.ListName) is not { } list)
            return;
        ClipEvents.Check(list, clips, _problems);
        // The list goes into the bundle that is kept open, whatever bundle its own path would
        // give.
        Plan(AlwaysOpen).Parts.Add(new RawPart(list.AssetPath, list, AssetKind.Text));
    }

    /// <summary>
    /// A duplicate path is recorded as a problem, yet the part still joins the plan; ThrowProblems
    /// ends the build before it is written. The list of parts is filled without a lock, so this
    /// must not be called from the parallel loop.
    /// </summary>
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
                // A downloaded bundle that needs another downloaded one ends up here as well,
                // unless one of the exceptions holds. The second branch is only for bundles that
                // ship with the program.
                if (isRemote && !always.Contains(need) && !need.StartsWith("atlas_", StringComparison.Ordinal) && !Dresses(bundle, need))
                    _problems.Add(new SourceProblem(bundle, 0, $"a downloaded bundle cannot use pictures or templates of {need}"));
                else if (!isRemote && need.StartsWith(AssetBundleConst.RemoteBundlePrefix, StringComparison.Ordinal))
                    _problems.Add(new SourceProblem(bundle, 0, $"it ships with the program and cannot use the downloaded {need}"));
            }
    }

    /// <summary>Wheel, play button and login window are on the screen before their skins are: what they are made of is there.</summary>
    private static bool Dresses(string skin, string dressed) => s_dressed.Any(d => d.Part == dressed && skin.StartsWith(d.Skins, StringComparison.Ordinal));

    /// <summary>
    /// A path without a bundle gives an empty name instead of an exception, so the remaining files
    /// are still checked.
    /// </summary>
    private string BundleName(SourceFile file)
    {
        if (AssetPathRules.BundleOf(file.AssetPath) is { } name)
            return name;
        _problems.Add(new SourceProblem(file.Path, 0, "below Variants there are a kind, a language and a name at least"));
        return "";
    }

    private BundlePlan Plan(SourceFile file) => Plan(BundleName(file));

    /// <summary>
    /// Makes the plan at its first use. The lock covers the dictionary only: whoever fills the
    /// returned plan while other threads do so must hold it too.
    /// </summary>
    private BundlePlan Plan(string name)
    {
        lock (_plans)
        {
            if (!_plans.TryGetValue(name, out var plan))
                _plans[name] = plan = new BundlePlan(name);
            return plan;
        }
    }
}
