using System.Collections;
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>
/// Keeps the patch archive that the servers name: downloads it, checks its digest and remembers it. What is in it goes to
/// <see cref="Runtime"/>, which reads and reports; downloaded code never runs.
/// </summary>
public sealed partial class HotPatchLoader
{
    public const string RevisionKey = "Patch.Revision";
    public const string FileNameKey = "Patch.FileName";
    private const string AppVersionKey = "Patch.AppVersion";

    private const int MostDownloads = 3;
    private const float DownloadSeconds = 120;

    private readonly string patchZipDir = DataFolder.File("PatchesCache");

    public HotPatchLoader()
    {
        string build = GameSettings.Instance.buildNumber.ToString(CultureInfo.InvariantCulture);
        if (DevicePrefs.GetString(AppVersionKey) != build)
        {
            Write("clear patches..");
            DevicePrefs.DeleteKey(RevisionKey);
            DevicePrefs.DeleteKey(FileNameKey);
            if (Directory.Exists(patchZipDir))
                Directory.Delete(patchZipDir, recursive: true);
            DevicePrefs.SetString(AppVersionKey, build);
        }
        Directory.CreateDirectory(patchZipDir);
    }

    public static IHotPatchRuntime Runtime { get; set; } = new PatchReport();

    private static void Write(string text) => Log.Info($"[{nameof(HotPatchLoader)}] {text}");

    /// <summary>The servers name no patch.</summary>
    public static void ForgetPatch()
    {
        DevicePrefs.SetInt(RevisionKey, 0);
        DevicePrefs.SetString(FileNameKey, "");
    }

    public IEnumerator ProcessingPatch(HotFix? hotFix)
    {
        if (hotFix == null)
        {
            Write("HotFix is null");
            yield break;
        }
        Write("HotFix " + hotFix);
        yield return CheckAndDownLoad(hotFix);
        yield return ApplyPatch();
        Write("process patch complete");
    }

    /// <summary>Makes the named patch present and checked, with at most three downloads.</summary>
    public IEnumerator CheckAndDownLoad(HotFix hotFix)
    {
        int stored = DevicePrefs.GetInt(RevisionKey);
        Write($"local patch revision is {stored}, latest is {hotFix.Revision}");
        if (PatchFile.In(patchZipDir, hotFix.FileName) is not { } zip)
        {
            Write($"HotFix config file {hotFix.FileName} is empty!");
            yield break;
        }
        if (stored == hotFix.Revision)
        {
            if (zip.IsDigestRight())
                yield break;
            ForgetPatch();
        }
        if (File.Exists(zip.Path))
        {
            Write("delete wrong md5 patch .. " + zip.Path);
            File.Delete(zip.Path);
        }
        string url = StringUtils.Format("{0}cdn/orbelle/{1}_{2}/{3}/patch/{4}", GameConfig.CdnRoot,
            GameConfig.AppPlatform.ToLowerIgnoreLocation(), GameConfig.Channel.ToLowerIgnoreLocation(), GameConfig.Device, zip.Name);
        Write("start download patch from " + url);
        for (int attempt = 0; attempt < MostDownloads; attempt++)
        {
            yield return DownloadHelper.Download(url, false, zip.Write, DownloadSeconds);
            if (!zip.IsDigestRight())
                continue;
            Write("download completed");
            DevicePrefs.SetInt(RevisionKey, (int)hotFix.Revision);
            DevicePrefs.SetString(FileNameKey, zip.Name);
            DevicePrefs.Save();
            yield break;
        }
    }
}
