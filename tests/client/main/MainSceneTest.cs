/*
 * Base for tests that need the main scene but no server. The constructor empties the device's
 * settings, puts the remote bundles where the client looks for downloads, and gives the player
 * fixed amounts that derived tests compare with the screen. Derived classes then load what they
 * need through Run, piece by piece or with LoadWholeScene.
 */
using System.Collections;
using Newtonsoft.Json.Linq;
using Snoutkin.Content;

namespace Snoutkin.Client.Tests;

/// <summary>The game after its start, with a player and the shared pictures, but without any server.</summary>
public abstract class MainSceneTest : InterfaceTest
{
    protected MainSceneTest()
    {
        DevicePrefs.DeleteAll();
        ShipRemoteBundles();
        Global.IsAppStoreVerify = false;
        (Player.Uid, Player.Name) = (42, "Zuri");
        Player.IslandData = new IslandData(JObject.Parse("""{"cur_orbelle":5}"""), null, isSelf: true);
        (Player.Money.Value, Player.Diamond.Value, Player.Star.Value) = (1_284_650, 2_450, 186);
        (Player.Shield.Value, Player.Energy.Value) = (2, 38);
    }

    /// <summary>What a player has downloaded after a while.</summary>
    private static void ShipRemoteBundles()
    {
        // Subfolders are flattened to bare file names, and a file that is there already is kept,
        // so later tests don't copy again.
        string target = Path.Combine(Utils.GetPersistentDataURL(), "AssetBundles");
        Directory.CreateDirectory(target);
        foreach (string file in Directory.EnumerateFiles(Path.Combine(Folders.Server, "AssetBundles"), "remote_*", SearchOption.AllDirectories))
            if (Path.Combine(target, Path.GetFileName(file)) is var copy && !File.Exists(copy))
                File.Copy(file, copy);
    }

    protected static UserData Player => Global.UserData;

    public override void Dispose()
    {
        // Settings are wiped after the base has finished, which also catches what is written while
        // it shuts down.
        base.Dispose();
        DevicePrefs.DeleteAll();
        GC.SuppressFinalize(this);
    }

    /// <summary>Wheel, island and all that is around them, as after a login.</summary>
    protected void LoadWholeScene()
    {
        // Takes the place of the constructor's island, which has no buildings; the scene needs its
        // five.
        Player.IslandData = new IslandData(JObject.Parse("""{"cur_orbelle":1,"building":[{"lv":5,"st":0},{"lv":5,"st":0},{"lv":4,"st":0},{"lv":5,"st":0},{"lv":4,"st":0}]}"""), isSelf: true);
        Player.WheelInfoData = new WheelInfoData(WheelStage.Wheel(38));
        // The chosen multiple of 3 must be one of the rows, and its minOrbelle of 1 is met by the
        // island above.
        Player.BetData = new BetData(JArray.Parse("""[{"multiple":1,"minStamina":0,"minOrbelle":1},{"multiple":3,"minStamina":9,"minOrbelle":1}]""")) { CurMultiple = 3 };
        Run(GameManager.Instance.LoadGameScene(null));
    }

    /// <summary>Runs steps to their end.</summary>
    protected void Run(IEnumerator steps)
    {
        // A routine that hasn't finished within 30 seconds fails the test instead of hanging it.
        var routine = CoroutineProxy.StartWithoutStop(steps);
        Until("the steps end", () => routine.IsDone, seconds: 30);
    }
}
