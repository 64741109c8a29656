using Snoutkin.Engine;

namespace Snoutkin.Desktop;

/// <summary>
/// The data folder, for one program at a time: two would each make a player, and the last to close would win. A folder that
/// cannot be written is replaced by a copy that ends with the run, so that everybody can play.
/// </summary>
internal sealed class OwnFolder : IDisposable
{
    private readonly FileStream _lock;
    private readonly string? _passing;

    private OwnFolder(FileStream held, string? passing) => (_lock, _passing) = (held, passing);

    public bool IsPassing => _passing != null;

    /// <returns>None when another program has it.</returns>
    public static OwnFolder? Take(string path)
    {
        try
        {
            DataFolder.Use(path);
            if (Hold() is { } held)
                return new OwnFolder(held, null);
            return null;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            string passing = Directory.CreateTempSubdirectory("snoutkin-").FullName;
            Log.Error($"{path} cannot be written, progress of this run will be lost: {e.Message}");
            CopyProgress(path, passing);
            DataFolder.Use(passing);
            return new OwnFolder(Hold()!, passing);
        }
    }

    private static void CopyProgress(string from, string to)
    {
        foreach (string folder in (string[])["", "server"])
            if (Directory.Exists(Path.Combine(from, folder)))
                foreach (string file in Directory.EnumerateFiles(Path.Combine(from, folder)))
                    Log.Guard(() =>
                    {
                        Directory.CreateDirectory(Path.Combine(to, folder));
                        File.WriteAllBytes(Path.Combine(to, folder, Path.GetFileName(file)), File.ReadAllBytes(file));
                    }, "copy of the progress");
    }

    private static FileStream? Hold()
    {
        string file = DataFolder.File("lock");
        try
        {
            return new FileStream(file, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        }
        catch (IOException) when (IsHeld(file))
        {
            return null;
        }
    }

    /// <summary>A disk that takes nothing refuses the file as well, but lets it be read.</summary>
    private static bool IsHeld(string file)
    {
        try
        {
            if (File.Exists(file))
                new FileStream(file, FileMode.Open, FileAccess.Read, FileShare.None).Dispose();
            return false;
        }
        catch (IOException)
        {
            return true;
        }
    }

    public void Dispose()
    {
        _lock.Dispose();
        if (_passing != null)
            Directory.Delete(_passing, recursive: true);
    }
}
