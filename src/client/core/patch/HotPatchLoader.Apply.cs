using System.Collections;
using System.IO.Compression;
using System.Text;

namespace Snoutkin.Client;

// The stored patch on its way to the runtime.
public sealed partial class HotPatchLoader
{
    private const int MostEntries = 1000;
    private const long LargestEntry = 16 << 20;

    /// <summary>Hands over one entry a frame. A broken archive ends the step, never the login.</summary>
    public IEnumerator ApplyPatch()
    {
        var zip = PatchFile.In(patchZipDir, DevicePrefs.GetString(FileNameKey));
        if (zip == null || DevicePrefs.GetInt(RevisionKey) < 1 || !zip.IsDigestRight())
            yield break;
        Write("apply patch .. " + zip.Path);
        using var archive = Open(zip.Path);
        foreach (var entry in archive?.Entries.Take(MostEntries) ?? [])
        {
            Log.Guard(() => HandOver(entry), nameof(HotPatchLoader));
            yield return Yielders.EndOfFrame;
        }
    }

    private static ZipArchive? Open(string path)
    {
        try
        {
            return ZipFile.Open(path, ZipArchiveMode.Read, Encoding.UTF8);
        }
        catch (Exception e) when (e is IOException or InvalidDataException)
        {
            Write("the archive cannot be read: " + e.Message);
            return null;
        }
    }

    private static void HandOver(ZipArchiveEntry entry)
    {
        if (entry.Length > LargestEntry)
            throw new InvalidDataException($"{entry.Name} is too large");
        using var content = entry.Open();
        Runtime.Load(entry.FullName, content);
    }
}
