namespace Snoutkin.Engine;

/// <summary>Where the program keeps what it must remember: settings, downloads, logs.</summary>
public static class DataFolder
{
    private static string? _path;

    public static bool IsChosen => _path != null;

    /// <summary>Created when first asked for.</summary>
    public static string Path => _path ?? throw new InvalidOperationException("the program has not chosen a data folder yet");

    /// <summary>Chooses the folder: before anything is read, and once for a run. Only its owner may look inside.</summary>
    public static void Use(string path)
    {
        _path = System.IO.Path.GetFullPath(path);
        if (OperatingSystem.IsWindows())
            Directory.CreateDirectory(_path);
        else
            Directory.CreateDirectory(_path, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute);
    }

    /// <summary>The usual place of the system for a program of that name.</summary>
    public static string UsualFor(string program) => System.IO.Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), program);

    public static string File(string name) => System.IO.Path.Combine(Path, name);
}
