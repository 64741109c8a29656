using System.Collections.Concurrent;
using System.Globalization;

namespace Snoutkin.Content;

/// <summary>The list of all files that an installed program reads: a copy that broke off, or a disk that forgets, is noticed at the start.</summary>
public static class InstalledContent
{
    private const int MostNamed = 3;
    private static readonly string[] s_folders = ["content", "tables", "BuiltIn"];

    /// <summary>Written when the program is published.</summary>
    public static void WriteList(string program)
    {
        var files = s_folders.Select(f => Path.Combine(program, f)).SelectMany(f => Directory.EnumerateFiles(f, "*", SearchOption.AllDirectories))
            .Order(StringComparer.Ordinal);
        SafeFile.Write(ListOf(program), string.Concat(files.Select(file =>
            $"{Hashes.Of(File.ReadAllBytes(file))}|{new FileInfo(file).Length}|{Path.GetRelativePath(program, file).Replace('\\', '/')}\n")));
    }

    private static string ListOf(string program) => Path.Combine(program, "content", "files.txt");

    /// <summary>Throws a <see cref="ContentException"/> that names what is missing or damaged.</summary>
    public static void Check(string program)
    {
        if (!File.Exists(ListOf(program)))
            throw new ContentException(ListOf(program), 0, "it is missing: please install the game again");
        var broken = new ConcurrentBag<string>();
        Parallel.ForEach(File.ReadLines(ListOf(program)), line =>
        {
            if (line.Split('|') is not [var hash, var length, var name] || !IsWhole(Path.Combine(program, name), hash, long.Parse(length, CultureInfo.InvariantCulture)))
                broken.Add(line[(line.LastIndexOf('|') + 1)..]);
        });
        if (!broken.IsEmpty)
            throw new ContentException([.. broken.Order(StringComparer.Ordinal).Take(MostNamed)
                .Select(name => new SourceProblem(Path.Combine(program, name), 0, $"missing or damaged{(broken.Count > 1 ? $", one of {broken.Count} files" : "")}: please install the game again"))]);
    }

    private static bool IsWhole(string file, string hash, long length)
    {
        try
        {
            // What is offered for download is checked by whoever downloads it.
            return new FileInfo(file) is { Exists: true } info && info.Length == length
                && (file.Contains("/server/", StringComparison.Ordinal) || Hashes.Of(File.ReadAllBytes(file)) == hash);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }
}
