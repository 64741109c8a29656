/*
 * Thin helpers over System.IO for single files and whole folders. In FileEx the writers,
 * EnsureDirectoryExist and DeleteSafe run inside Log.Guard and return nothing that tells of a
 * failure, while reading, Copy, Move and Delete let exceptions reach the caller. DirectoryEx
 * guards nothing; its Copy, Move and Clear replace a target by deleting it first, through Delete
 * or CreateNewDirectory.
 */
using System.Text;

namespace Snoutkin.Client;

/// <summary>Files without surprises: writers make their folder and log what goes wrong, copy and move replace what is there.</summary>
public static class FileEx
{
    public static void EnsureDirectoryExist(string folder) => Log.Guard(() => Directory.CreateDirectory(folder), nameof(FileEx));

    /// <summary>
    /// UTF-8 unless told otherwise, and no byte order mark is put in front. The text is encoded
    /// before the guard begins, so a null text throws at the caller.
    /// </summary>
    public static void WriteAllText(string file, string text, Encoding? encoding = null) =>
        WriteAllBytes(file, (encoding ?? Encoding.UTF8).GetBytes(text));

    public static void WriteAllBytes(string file, byte[] bytes) => Log.Guard(() => SafeFile.Write(file, bytes), nameof(FileEx));

    /// <summary>
    /// The range is cut inside the guard, so a wrong one ends there too. Offset 2 and count 4 write
    /// the bytes 2 to 5.
    /// </summary>
    public static void WriteBytes(string file, byte[] bytes, int offset, int count) =>
        Log.Guard(() => SafeFile.Write(file, bytes.AsSpan(offset, count)), nameof(FileEx));

    public static string ReadAllText(string file) => File.ReadAllText(file);
    public static byte[] ReadAllBytes(string file) => File.ReadAllBytes(file);

    public static void Copy(string source, string target)
    {
        // File.Copy fails when source and target are the same file, so that case is left out, as
        // is a missing source.
        if (File.Exists(source) && Path.GetFullPath(source) != Path.GetFullPath(target))
            File.Copy(source, target, overwrite: true);
    }

    public static void Move(string source, string target)
    {
        if (File.Exists(source))
            File.Move(source, target, overwrite: true);
    }

    /// <summary>
    /// A missing file is no error for File.Delete, but a missing folder on the way to it is.
    /// </summary>
    public static void Delete(string file) => File.Delete(file);
    public static void DeleteSafe(string file) => Log.Guard(() => File.Delete(file), nameof(FileEx));
    public static bool Exists(string file) => File.Exists(file);
    /// <summary>
    /// A missing file counts as changed just now, in place of the fixed early date that the
    /// framework gives.
    /// </summary>
    public static DateTime GetLastWriteTime(string file) => File.Exists(file) ? File.GetLastWriteTime(file) : Clock.LocalNow;
}

/// <summary>Folders: a missing one is no error, an existing target is replaced.</summary>
public static class DirectoryEx
{
    public static void CreateDirectory(string folder) => Directory.CreateDirectory(folder);
    public static bool Exists(string folder) => Directory.Exists(folder);

    public static void Copy(string source, string target, bool recursive)
    {
        if (!Directory.Exists(source) || IsSame(source, target))
            return;
        // The target is emptied first, so the copies below need no overwrite and nothing old is
        // left among them.
        CreateNewDirectory(target);
        foreach (string file in Directory.GetFiles(source))
            File.Copy(file, Path.Combine(target, Path.GetFileName(file)));
        if (!recursive)
            return;
        foreach (string folder in Directory.GetDirectories(source))
            Copy(folder, Path.Combine(target, Path.GetFileName(folder)), recursive);
    }

    public static void Move(string source, string target)
    {
        if (!Directory.Exists(source) || IsSame(source, target))
            return;
        // Directory.Move refuses an existing target and does not create missing parents, so both
        // are seen to first. The full path gives a parent even for a bare relative name such as
        // "out".
        Delete(target);
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(target))!);
        Directory.Move(source, target);
    }

    /// <summary>Emptying the target would take the source along.</summary>
    private static bool IsSame(string source, string target) =>
        Path.TrimEndingDirectorySeparator(Path.GetFullPath(source)) == Path.TrimEndingDirectorySeparator(Path.GetFullPath(target));

    public static void Clear(string folder)
    {
        // A missing folder stays missing here, whereas CreateNewDirectory creates it.
        if (Directory.Exists(folder))
            CreateNewDirectory(folder);
    }

    public static void CreateNewDirectory(string folder)
    {
        Delete(folder);
        Directory.CreateDirectory(folder);
    }

    public static void Delete(string folder)
    {
        if (Directory.Exists(folder))
            Directory.Delete(folder, recursive: true);
    }

    public static string[] GetFiles(string folder, string pattern = "*") => Directory.GetFiles(folder, pattern);
    public static string[] GetDirectories(string folder, string pattern = "*") => Directory.GetDirectories(folder, pattern);
}
