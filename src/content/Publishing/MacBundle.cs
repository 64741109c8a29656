/*
 * Arranges and seals a macOS bundle around a published program, in a fixed order: MoveFiles, Seal,
 * then Check. MoveFiles takes data out of the code folder, Seal writes Info.plist and the list of
 * sums and then signs the main program over both, and Check computes the same sums again and
 * compares. A file changed after Seal no longer fits. Reading and writing signatures is left to
 * MacProgram.
 */
using System.Security.Cryptography;
using System.Xml.Linq;

namespace Snoutkin.Content;

/// <summary>
/// Makes a bundle of a published program as Macs want it: code in one folder, data in another, and a seal over every file. Whoever
/// downloads a program without it is told that it is damaged.
/// </summary>
internal sealed class MacBundle(string program)
{
    /// <summary>
    /// Relative to the contents folder and with forward slashes, as the seal writes its names.
    /// </summary>
    private const string Code = "MacOS/", InfoName = "Info.plist", SealFolder = "_CodeSignature/";

    /// <summary>
    /// The folder above the program. A separator at the end has to go first, or GetDirectoryName
    /// would only strip that and give the program's folder itself.
    /// </summary>
    private readonly string _contents = Path.GetDirectoryName(Path.TrimEndingDirectorySeparator(Path.GetFullPath(program)))!;

    private string Main => At(Code + "Snoutkin");
    private string SealFile => At(SealFolder + "CodeResources");
    private string At(string name) => Path.Combine(_contents, name);

    /// <summary>Beside the program may lie nothing but code.</summary>
    public void MoveFiles()
    {
        foreach (string folder in Directory.GetDirectories(program))
            foreach (string file in Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories))
            {
                string to = Path.Combine(GameFiles.FolderOf(program), Path.GetRelativePath(program, file));
                Directory.CreateDirectory(Path.GetDirectoryName(to)!);
                File.Move(file, to, overwrite: true);
            }
        // Only after the files have moved, since this deletes whatever is left in the folders.
        foreach (string folder in Directory.GetDirectories(program))
            Directory.Delete(folder, recursive: true);
    }

    public void Seal(string version)
    {
        // Info.plist comes first, because its final bytes are hashed into the main program's
        // signature below.
        File.WriteAllText(At(InfoName), PropertyList.Write(new Dictionary<string, object>
        {
            ["CFBundleDevelopmentRegion"] = "en",
            ["CFBundleExecutable"] = "Snoutkin",
            ["CFBundleIconFile"] = "icon",
            ["CFBundleIdentifier"] = "com.tarnwick.snoutkin",
            ["CFBundleInfoDictionaryVersion"] = "6.0",
            ["CFBundleName"] = "Snoutkin",
            ["CFBundlePackageType"] = "APPL",
            ["CFBundleShortVersionString"] = version,
            ["CFBundleVersion"] = version,
            ["LSApplicationCategoryType"] = "public.app-category.games",
            ["LSMinimumSystemVersion"] = new MacProgram(File.ReadAllBytes(Main)).OldestSystem,
            ["NSHighResolutionCapable"] = true,
        }));
        var files = Sums();
        Directory.CreateDirectory(At(SealFolder));
        // Two lists of the same files: "files" gives a bare SHA-1 and leaves out the code folder,
        // "files2" gives SHA-256 and includes the libraries.
        File.WriteAllText(SealFile, PropertyList.Write(new Dictionary<string, object>
        {
            ["files"] = files.Where(f => !f.Key.StartsWith(Code, StringComparison.Ordinal)).ToDictionary(f => f.Key, object (f) => SHA1.HashData(File.ReadAllBytes(At(f.Key)))),
            ["files2"] = files,
            ["rules"] = new Dictionary<string, object> { ["^Resources/"] = true },
            ["rules2"] = Rules(),
        }));
        // Last, since the signature holds sums of both files just written. Writing either again
        // would need a new signature.
        byte[] signed = new MacProgram(File.ReadAllBytes(Main)).With(File.ReadAllBytes(At(InfoName)), File.ReadAllBytes(SealFile));
        File.WriteAllBytes(Main, signed);
    }

    /// <summary>What a Mac has to find in which part of a bundle; the heaviest rule that fits counts.</summary>
    private static Dictionary<string, object> Rules()
    {
        static Dictionary<string, object> Rule(double weight, string? what = null) =>
            what == null ? new() { ["weight"] = weight } : new() { [what] = true, ["weight"] = weight };
        // Info.plist fits "^[^/]+$" at 10 and its own rule at 20, so it is omitted. Sums does not
        // read these rules: a change here needs a matching one there.
        return new()
        {
            ["^.*"] = true,
            [@"^(.*/)?\.DS_Store$"] = Rule(2000, "omit"),
            [@"^Info\.plist$"] = Rule(20, "omit"),
            [@"^PkgInfo$"] = Rule(20, "omit"),
            ["^Resources/"] = Rule(20),
            ["^[^/]+$"] = Rule(10, "nested"),
            ["^(Frameworks|SharedFrameworks|PlugIns|Plug-ins|XPCServices|Helpers|MacOS|Library/(Automator|Spotlight|LoginItems))/"] = Rule(10, "nested"),
        };
    }

    /// <summary>Every file that the seal lists, with what it says of it: data by their sum, libraries by their own signature.</summary>
    private Dictionary<string, object> Sums()
    {
        var sums = new Dictionary<string, object>();
        foreach (string file in Directory.EnumerateFiles(_contents, "*", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
        {
            string name = Path.GetRelativePath(_contents, file).Replace('\\', '/');
            // The main program cannot be listed, as its signature contains the sum of the list.
            // That signature also vouches for Info.plist and for the seal.
            if (file == Main || name == InfoName || name.StartsWith(SealFolder, StringComparison.Ordinal))
                continue;
            // Anything else in the code folder must be a signed Mac library, as MacProgram throws
            // on a file without a signature.
            sums[name] = name.StartsWith(Code, StringComparison.Ordinal) ? OfLibrary(file) : new Dictionary<string, object> { ["hash2"] = SHA256.HashData(File.ReadAllBytes(file)) };
        }
        return sums;
    }

    private static Dictionary<string, object> OfLibrary(string file)
    {
        byte[] name = new MacProgram(File.ReadAllBytes(file)).Name;
        // The 20 bytes of the name, as 40 hex digits, are the only demand on the library: any
        // other build of it is refused.
        return new() { ["cdhash"] = name, ["requirement"] = $"cdhash H\"{Convert.ToHexStringLower(name)}\"" };
    }

    /// <summary>Looks at the bundle as a Mac does before it opens it. Throws a <see cref="ContentException"/> that names what does not fit.</summary>
    public void Check()
    {
        var wrong = new List<string>();
        var seal = XDocument.Load(SealFile).Root!.Element("dict")!;
        var listed = PropertyList.Entries(PropertyList.Entries(seal)["files2"]);
        var found = Sums();
        // The union finds files that were added, removed or changed. Sums are compared as property
        // list elements, the form in which the seal was read.
        wrong.AddRange(listed.Keys.Union(found.Keys).Where(name => !listed.TryGetValue(name, out var said) || !found.TryGetValue(name, out object? sum)
            || !XNode.DeepEquals(said, PropertyList.Element(sum))));
        // Covers the main program and the libraries beside it: the bytes of each must fit its own
        // signature.
        wrong.AddRange(Directory.EnumerateFiles(program).Where(f => !new MacProgram(File.ReadAllBytes(f)).HasRightPages).Select(f => Code + Path.GetFileName(f)));
        // A misfit of Info.plist or of the seal is reported under the name of Info.plist.
        if (!new MacProgram(File.ReadAllBytes(Main)).HoldsFor(File.ReadAllBytes(At(InfoName)), File.ReadAllBytes(SealFile)))
            wrong.Add(InfoName);
        if (wrong.Count > 0)
            throw new ContentException([.. wrong.Select(name => new SourceProblem(At(name), 0, "the bundle's seal does not fit it"))]);
    }
}
