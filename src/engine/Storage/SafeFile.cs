namespace Snoutkin.Engine;

/// <summary>Writes files so that a crash leaves either the old one or the new one, never half of it.</summary>
public static class SafeFile
{
    public static void Write(string path, ReadOnlySpan<byte> bytes) => Replace(path, bytes, null);

    public static void Write(string path, string text) => Write(path, System.Text.Encoding.UTF8.GetBytes(text));

    /// <summary>For secrets: nobody else on the computer may read the file, not even for a moment.</summary>
    public static void WritePrivate(string path, ReadOnlySpan<byte> bytes) =>
        Replace(path, bytes, UnixFileMode.UserRead | UnixFileMode.UserWrite);

    private static void Replace(string path, ReadOnlySpan<byte> bytes, UnixFileMode? mode)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        // Beside the old file, so that the move stays on one disk; its own name, so that two writers never mix.
        string beside = $"{path}.{Guid.NewGuid():N}.tmp";
        try
        {
            var options = new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write, Share = FileShare.None };
            if (mode is { } rights && !OperatingSystem.IsWindows())
                options.UnixCreateMode = rights;
            using (var stream = new FileStream(beside, options))
            {
                stream.Write(bytes);
                stream.Flush(flushToDisk: true);
            }
            File.Move(beside, path, overwrite: true);
        }
        catch
        {
            File.Delete(beside);
            throw;
        }
    }
}
