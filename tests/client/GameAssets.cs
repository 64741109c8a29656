/*
 * Brings the game's assets up for a test and turns the engine's frames while they load. Install
 * lays out the folders, adds the managers and starts the Prepare coroutine, which raises a flag
 * through its callback; Wait turns frames until that flag is up. Settle turns a fixed number of
 * frames, for when there is no condition to wait for.
 */
using System.Collections;
using Snoutkin.Protocol;
using Snoutkin.Content;
using Snoutkin.Engine;

namespace Snoutkin.Client.Tests;

/// <summary>Gives a test the game's own way to its assets, with everything downloaded that the content server has.</summary>
public static class GameAssets
{
    public static void Install(EngineRun run)
    {
        BuiltContent.Open();
        DataFolder.Use(Directory.CreateTempSubdirectory("snoutkin-assets").FullName);
        Utils.StreamingAssets = Folders.Shipped;
        // Reads DataFolder.Path, so it must follow DataFolder.Use; the links stand before a
        // manager starts.
        CopyDownloads();
        var root = new Node("Assets", Stage.Root);
        root.Add<GameAssetsManager>();
        bool isReady = false;
        root.Add<AssetBundleManager>().StartRoutine(Prepare(() => isReady = true));
        Wait(run, "the asset lists are read", () => isReady);
    }

    private static void CopyDownloads()
    {
        string here = Path.Combine(DataFolder.Path, AssetBundleConst.AssetBundleFolder);
        Directory.CreateDirectory(here);
        // Files from all subfolders land side by side under their bare names, so a name found
        // twice would make the second link throw.
        foreach (string file in Directory.EnumerateFiles(Path.Combine(Folders.Server, AssetBundleConst.AssetBundleFolder), "remote_*", SearchOption.AllDirectories))
            File.CreateSymbolicLink(Path.Combine(here, Path.GetFileName(file)), file);
    }

    private static IEnumerator Prepare(Action ready)
    {
        yield return AssetBundleManager.Instance.Initialize();
        yield return GameAssetsManager.Instance.LoadManifest();
        GameAssetsManager.Instance.SetActiveVariants([Language.CurrentLanguage]);
        yield return Global.Assets.PreloadOnStartup();
        yield return Global.Assets.LoadGameGlobalAsset();
        ready();
    }

    public static void Settle(EngineRun run, int frames)
    {
        for (; frames > 0; frames--)
        {
            SpinWait.SpinUntil(static () => false, 1);
            run.Frame();
        }
    }

    /// <summary>Loading runs beside the game: each frame gives it a moment.</summary>
    public static void Wait(EngineRun run, string what, Func<bool> condition, int frames = 3000)
    {
        for (; frames > 0 && !condition(); frames--)
        {
            SpinWait.SpinUntil(static () => false, 1);
            run.Frame();
        }
        // Also reached when the frames run out: the condition is then asked once more, so it must
        // still hold here.
        run.Check(what, condition, true);
    }
}
