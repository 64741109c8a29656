/*
 * Builds the bundles whose inputs changed, then writes the lists that name them and deletes what
 * those lists no longer cover. Write drives it: each plan is either taken over from the list kept
 * in the cache folder or packed and saved, on several threads. Only when no problem was thrown do
 * the manifest, the cache list, the client lists and the clean-up follow, in that order. All paths
 * to be kept are gathered in one shared set, which the clean-up at the end reads.
 */
using System.Collections.Concurrent;
using System.Text;

namespace Snoutkin.Content;

/// <summary>Writes bundles and their lists: the folder that ships with the program and the one of the content server.</summary>
/// <param name="isForPlayers">Makes files that are small instead of quickly made.</param>
internal sealed class OutputFolder(string folder, PageCache pages, PartMakers makers, bool isForPlayers, Action<string> log)
{
    private const string Platform = "Android";

    /// <summary>To be raised when the same content should give other bundle files.</summary>
    private const string Version = "4";

    /// <summary>
    /// Goes into each plan's key, so switching between quick and small files makes the remembered
    /// keys differ and the bundles are built again.
    /// </summary>
    private readonly string _version = Version + (isForPlayers ? " for players" : "");
    private readonly string _shipped = Path.Combine(folder, "shipped");
    private readonly string _server = Path.Combine(folder, "server");
    /// <summary>
    /// A set of paths; the byte means nothing. Paths must be put together from the same folder as
    /// in RemoveOld, since they are compared as text.
    /// </summary>
    private readonly ConcurrentDictionary<string, byte> _written = [];

    private sealed record Listed(string Name, string Key, string Hash, long Size)
    {
        public string SignedName => AssetBundleConst.SignedName(Name, Hash);
        /// <summary>
        /// One line of the lists and the start of each line in the cache list; ReadKnown relies on
        /// this order of fields.
        /// </summary>
        public override string ToString() => $"{Name}|{Hash}|{Size}";
    }

    public (int Bundles, int Built) Write(List<BundlePlan> plans, Dictionary<string, string[]> dependencies, ConcurrentBag<SourceProblem> problems, Action throwProblems)
    {
        string known = Path.Combine(folder, "cache", "bundles.txt");
        var before = ReadKnown(known);
        var listed = new ConcurrentBag<Listed>();
        var progress = new Progress(plans.Count, log);
        // More bundles at once than cores would only take more memory.
        var few = new ParallelOptions { MaxDegreeOfParallelism = Environment.ProcessorCount };
        // Without buffering each thread takes one plan at a time, so plans start in the order of
        // Turn instead of being handed out in blocks.
        Parallel.ForEach(Partitioner.Create(plans.OrderBy(Turn), EnumerablePartitionerOptions.NoBuffering), few, plan =>
        {
            string key = plan.Key(_version, makers);
            // Every copy must still be there with its old size: a bundle kept in both folders is
            // built again when one copy is gone. The content is not hashed again.
            if (before.TryGetValue(plan.Name, out var old) && old.Key == key && Places(old).All(p => File.Exists(p) && new FileInfo(p).Length == old.Size))
            {
                listed.Add(old);
                progress.Skip();
                return;
            }
            // A part that fails is left out of these bytes and noted in problems, so they may be
            // saved only while problems is empty.
            byte[] bytes = Pack(plan, problems);
            // Fonts and instruments may have been fetched only now.
            if (problems.IsEmpty)
                listed.Add(Save(plan.Name, plan.Key(_version, makers), bytes));
            progress.Step();
        });
        // A throw here leaves the cache list and the client lists as they were and deletes
        // nothing. Bundles already saved are not remembered and get built again next time.
        throwProblems();

        var manifest = new BundleWriter();
        manifest.Add(AssetBundleConst.BundleManifestAsset, AssetKind.Manifest, BundleManifest.ToBytes(dependencies));
        // The manifest has no plan and is written each time, so ten unchanged plans give 11
        // bundles, 0 of them new.
        listed.Add(Save(AssetBundleConst.BundleManifestName, "", manifest.ToBytes()));
        // Threads finish in any order; sorting gives the same list text, and so the same hash, for
        // the same bundles.
        var all = listed.OrderBy(l => l.Name, StringComparer.Ordinal).ToList();
        SafeFile.Write(known, string.Concat(all.Select(l => $"{l}|{l.Key}\n")));
        // Bundles taken over unchanged must be marked too, or RemoveOld would delete them.
        foreach (var bundle in all)
            foreach (string place in Places(bundle))
                _written[place] = 0;
        WriteLists(all);
        RemoveOld();
        log($"{all.Count} bundles, {progress.Done} of them new");
        return (all.Count, progress.Done);
    }

    /// <summary>What waits for fonts or instruments comes last, as they may still be on their way; but first of that the music, which takes longest.</summary>
    private static int Turn(BundlePlan plan) =>
        !plan.Parts.Exists(static p => p.Kind is AssetKind.Font or AssetKind.Sound) ? 0 : plan.Parts.Exists(static p => p is SoundPart { IsMusic: true }) ? 1 : 2;

    /// <summary>A file that goes with the program beside the bundles.</summary>
    public void WriteShipped(string name, byte[] bytes) => SafeFile.Write(Path.Combine(_shipped, name), bytes);

    public void WriteWebFiles(List<WebFile> web, WebPictures pictures) => Parallel.ForEach(web, file =>
    {
        string to = Path.Combine(_server, file.Address);
        byte[] bytes = file.Picture == null ? file.Source.Read() : pictures.Draw(file.Picture);
        // Compares content, so an unchanged file is not written again.
        if (!File.Exists(to) || !File.ReadAllBytes(to).AsSpan().SequenceEqual(bytes))
            SafeFile.Write(to, bytes);
    });

    private static Dictionary<string, Listed> ReadKnown(string file)
    {
        if (!File.Exists(file))
            return [];
        // The fields are name, hash, size and key. The manifest's empty key still gives four
        // pieces; a line with another count or no number as size is dropped, and its bundle is
        // built anew.
        return File.ReadLines(file).Select(l => l.Split('|')).Where(p => p.Length == 4 && long.TryParse(p[2], out _))
            .ToDictionary(p => p[0], p => new Listed(p[0], p[3], p[1], long.Parse(p[2], System.Globalization.CultureInfo.InvariantCulture)));
    }

    private byte[] Pack(BundlePlan plan, ConcurrentBag<SourceProblem> problems)
    {
        var writer = new BundleWriter(isForPlayers);
        if (plan.Pictures.Count > 0)
        {
            var baked = pages.Get(plan.Name, plan.Pictures, (picture, e) => problems.Add(new SourceProblem(picture.AssetPath + ".svg", 0, e.Message)));
            // Pages are packed in parallel, but AsOrdered keeps them in the order of the baked
            // pages.
            foreach (byte[] page in isForPlayers ? [.. baked.Pages.AsParallel().AsOrdered().Select(PageFormat.PackForPlayers)] : baked.Pages)
                writer.AddPage(page);
            foreach (var (path, sprite) in baked.Sprites)
                writer.AddSprite(path, sprite);
        }
        foreach (string atlas in plan.Atlases.Order(StringComparer.Ordinal))
            writer.AddAtlas(atlas);
        // Sorted so that the order of parts within the plan does not change the bundle's bytes.
        var parts = plan.Parts.OrderBy(p => p.Path, StringComparer.Ordinal).ThenBy(p => p.Kind).ToList();
        // Each thread fills only its own slot, which needs no lock; the loop below then adds the
        // parts in sorted order and passes over empty slots.
        var made = new byte[]?[parts.Count];
        Parallel.For(0, made.Length, i => made[i] = Make(parts[i], problems));
        for (int i = 0; i < made.Length; i++)
            if (made[i] is { } data)
                writer.Add(parts[i].Path, parts[i].Kind, data);
        return writer.ToBytes();
    }

    private byte[]? Make(BundlePart part, ConcurrentBag<SourceProblem> problems)
    {
        try
        {
            return part.Make(makers);
        }
        catch (ContentException e)
        {
            // Collected instead of thrown on, so that one run reports the faults of many parts.
            // Other exceptions still end the build.
            foreach (var problem in e.Problems)
                problems.Add(problem);
            return null;
        }
    }

    private Listed Save(string name, string key, byte[] bytes)
    {
        // The hash comes first because the file's name is made from it.
        var listed = new Listed(name, key, Hashes.Of(bytes), bytes.Length);
        foreach (string place in Places(listed))
            SafeFile.Write(place, bytes);
        return listed;
    }

    private IEnumerable<string> Places(Listed bundle)
    {
        bool isRemote = bundle.Name.StartsWith(AssetBundleConst.RemoteBundlePrefix, StringComparison.Ordinal);
        // A local bundle goes to the shipped folder, a remote one to the server, and a remote one
        // named in LocalRemoteBundle to both.
        if (!isRemote || AssetBundleConst.LocalRemoteBundle.Contains(bundle.Name))
            yield return Path.Combine(_shipped, AssetBundleConst.AssetBundleFolder, bundle.SignedName);
        if (isRemote)
            yield return Path.Combine(_server, AssetBundleConst.AssetBundleFolder, Platform, bundle.SignedName);
    }

    private void WriteLists(List<Listed> all)
    {
        string shipped = Path.Combine(_shipped, AssetBundleConst.AssetBundleFolder);
        // A lookup gives an empty group for a missing key, so a list is written even when it has
        // no bundles.
        var bundles = all.ToLookup(b => b.Name.StartsWith(AssetBundleConst.RemoteBundlePrefix, StringComparison.Ordinal));
        string local = WriteList(AssetBundleConst.AssetBundleFiles, bundles[false], shipped);
        string remote = WriteList(AssetBundleConst.AssetBundleRemoteFiles, bundles[true], shipped, Path.Combine(_server, AssetBundleConst.AssetBundleFolder, Platform));
        string info = Path.Combine(shipped, AssetBundleConst.AssetBundleBuildInfo);
        // The time tells builds apart for people; the signs alone decide.
        SafeFile.Write(info, $"{Clock.UtcSeconds}|{local}|{remote}");
        // This file lies in a folder that RemoveOld clears, so it has to be marked as well.
        _written[info] = 0;
    }

    /// <returns>The list's sign.</returns>
    private string WriteList(string name, IEnumerable<Listed> bundles, params string[] folders)
    {
        byte[] text = Encoding.UTF8.GetBytes(string.Concat(bundles.Select(b => $"{b}\n")));
        string hash = Hashes.Of(text);
        foreach (string to in folders)
        {
            string file = Path.Combine(to, AssetBundleConst.SignedName(name, hash));
            SafeFile.Write(file, text);
            _written[file] = 0;
        }
        // The middle 16 of 32 digits: 0123456789abcdef0123456789abcdef gives 89abcdef01234567.
        return hash.Substring(8, 16);
    }

    /// <summary>The server keeps nothing that no list names: clients ask by signed names of the current list.</summary>
    private void RemoveOld()
    {
        // On the server this is the folder above the platform's, so unmarked files of any other
        // platform go too.
        foreach (string top in (string[])[Path.Combine(_shipped, AssetBundleConst.AssetBundleFolder), Path.Combine(_server, AssetBundleConst.AssetBundleFolder)])
        {
            // GetFiles throws for a missing folder, as when no remote bundle was ever written.
            if (!Directory.Exists(top))
                continue;
            foreach (string file in Directory.GetFiles(top, "*", SearchOption.AllDirectories))
                if (!_written.ContainsKey(file))
                    File.Delete(file);
        }
    }
}
