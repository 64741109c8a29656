namespace Snoutkin.Client;

/// <summary>A patch archive in the cache folder. Its name carries its digest: "patch_", 16 digits, anything.</summary>
internal sealed record PatchFile(string Name, string Path)
{
    private const int DigestStart = 6, DigestLength = 16;

    /// <summary>None for a name that leads out of the folder or is too short for a digest.</summary>
    public static PatchFile? In(string folder, string name) => FileNames.IsPlain(name) && name.Length >= DigestStart + DigestLength
        ? new PatchFile(name, System.IO.Path.Combine(folder, name))
        : null;

    public bool IsDigestRight()
    {
        try
        {
            return File.Exists(Path) && Utils.MD5File(Path, shorten: true) == Name.Substring(DigestStart, DigestLength);
        }
        catch (IOException e)
        {
            Log.Warning($"[{nameof(PatchFile)}] {e.Message}");
            return false;
        }
    }

    public void Write(byte[]? body)
    {
        if (body is { Length: > 0 })
            Log.Guard(() => SafeFile.Write(Path, body), nameof(PatchFile));
    }
}
