using System.Collections.Concurrent;
using System.Diagnostics;

namespace Snoutkin.Content;

/// <summary>Draws and plays what takes longest before there is a game to build the content for. The builder finds it in the cache.</summary>
internal static class Ahead
{
    /// <summary>Held as long as it works.</summary>
    public static string LockIn(string outputFolder) => Path.Combine(outputFolder, "ahead");

    private static int Main()
    {
        string cache = Path.Combine(Folders.Output, "cache");
        Directory.CreateDirectory(cache);
        using var turn = Turn.WaitFor(LockIn(Folders.Output));
        var packages = new NpmPackages(Folders.Content, Console.WriteLine);
        packages.Begin();
        var sources = new Sources(Sources.Scan(Folders.Content));
        // The compiler goes first. What fetches the packages has begun before, and keeps its pace.
        Process.GetCurrentProcess().PriorityClass = ProcessPriorityClass.BelowNormal;
        var pages = new PageCache(cache);
        var web = new WebPictures(cache, isSmall: false);
        var sounds = new SoundMaker(cache, new Instruments(packages, Console.WriteLine));

        // The longest come first; but sounds must wait for their instruments.
        IEnumerable<Action> work =
        [
            .. sources.ReadPictures().GroupBy(g => AssetPathRules.BundleOf(g.Home.AssetPath) ?? "", g => g.Pictures)
                .Select(g => (Bundle: g.Key, Pictures: g.SelectMany(p => p).ToList())).Where(b => b.Pictures.Count > 0)
                .OrderByDescending(b => b.Pictures.Sum(p => (long)p.PixelWidth * p.PixelHeight))
                .Select(b => (Action)(() => pages.Get(b.Bundle, b.Pictures, static (_, e) => throw e))),
            .. sources.ReadWeb().Where(f => f.Picture != null).Select(f => (Action)(() => web.Draw(f.Picture!))),
            .. sources.Of(SourceKind.Sound).OrderByDescending(f => (string?)sources.Xml[f].Attribute("loop") == "true")
                .Select(f => (Action)(() => sounds.Make(f.Path, sources.Xml[f]))),
        ];
        Parallel.ForEach(Partitioner.Create(work, EnumerablePartitionerOptions.NoBuffering), Try);
        return 0;
    }

    /// <summary>What is wrong with a source, the builder tells.</summary>
    private static void Try(Action work)
    {
        try
        {
            work();
        }
        catch (Exception e) when (e is not OutOfMemoryException)
        {
        }
    }
}
