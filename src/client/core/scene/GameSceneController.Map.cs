/*
 * Leads from the wheel or the island to the world map or the gold mine, and back to where the
 * player came from. On the way in the window is created and opened first, and the parts move only
 * if it is alive afterwards. Both windows count as GameSceneType.Map; which one opens is read from
 * DevicePrefs. On the way out LastSceneType, set by Record on entering, decides between wheel and
 * island.
 */
using System.Collections;

namespace Snoutkin.Client;

// Into the world map or the gold mine, and back.
public sealed partial class GameSceneController
{
    private const string MinerType = "miner";

    /// <summary>
    /// From other views it gives an empty enumerator, so a caller can start the result as a routine
    /// that ends at once.
    /// </summary>
    public IEnumerator EnterMapOrMiner() => CurrentSceneType switch
    {
        GameSceneType.Island => SwitchIslandToMapOrMiner(),
        GameSceneType.Wheel => SwitchWheelToMapOrMiner(),
        _ => Enumerable.Empty<object>().GetEnumerator(),
    };

    public IEnumerator SwitchWheelToMapOrMiner()
    {
        // Lowered before the window loads, so IsInTransitioning returns false during the loading
        // too.
        SetSceneStatus(false);
        yield return EnterMapOrMinerView();
        // Without a window no part has moved and CurrentSceneType is still Wheel, so raising the
        // flags again is enough to end the attempt.
        if (!IsMapOrMinerOpen)
        {
            SetSceneStatus(true);
            yield break;
        }
        ShowControls(false);
        StartRoutine(PlayEnterExitUiMainAnimat());
        Move(Back?.PlaySwitchToMap(BackEnded), BackEnded);
        Move(Wheel?.PlayMoveDownOutView(WheelEnded), WheelEnded);
        Move(PlayButton?.PlayMoveDownOutView(PlayButtonEnded), PlayButtonEnded);
        Move(Island.PlayWheelToMap(IslandEnded), IslandEnded);
        yield return AllPartsEnded();
        Record(GameSceneType.Map);
    }

    public IEnumerator SwitchIslandToMapOrMiner()
    {
        ShowIslandExtras(false);
        SetSceneStatus(false);
        yield return EnterMapOrMinerView();
        if (!IsMapOrMinerOpen)
        {
            SetSceneStatus(true);
            // The extras were hidden before the window was tried and must come back, since the
            // player stays on the island.
            ShowIslandExtras(true);
            yield break;
        }
        ShowControls(false);
        // Wheel and play button get no motion on the way from the island. Their flags are raised
        // by hand, or AllPartsEnded would not finish.
        WheelEnded();
        PlayButtonEnded();
        StartRoutine(PlayEnterExitUiMainAnimat());
        Move(Back?.PlaySwitchToMap(BackEnded), BackEnded);
        Move(Island.PlayIslandToMap(IslandEnded), IslandEnded);
        yield return AllPartsEnded();
        Record(GameSceneType.Map);
    }

    /// <summary>Entrances and menu would lie over the islands and their buttons.</summary>
    private static void ShowControls(bool isVisible)
    {
        var states = GameStateMgr.Instance;
        states.UIMainEntranceVisible.SetValue(isVisible, GameStateChannel.WheelIslandViewSwitch);
        states.UIMenuVisible.SetValue(isVisible, GameStateChannel.WheelIslandViewSwitch);
    }

    /// <summary>The one of the two that the player opened last.</summary>
    private static WinID MapOrMiner =>
        DevicePrefs.GetString(PrefsKeys.LastEnterMapOrMinerType) == MinerType ? WinID.MinerView : WinID.MapView;

    /// <summary>
    /// Reads the stored choice again, so it speaks of the window just opened only while that
    /// preference is unchanged.
    /// </summary>
    private static bool IsMapOrMinerOpen => UIManager.Instance.GetWinInstance(MapOrMiner).IsAlive();

    public IEnumerator EnterMapOrMinerView()
    {
        PlaySwitchSound(AudioNames.ViewSwitchIn);
        // Kept in a local so that creating, opening and animating concern the same window, even if
        // the preference changes during the waits.
        var id = MapOrMiner;
        yield return UIManager.Instance.CreateWin(id);
        yield return UIManager.Instance.OpenWin(id);
        switch (UIManager.Instance.GetWinInstance(id))
        {
            case MapView map: map.PlayEnterAnimat(false); break;
            case MinerView miner: miner.PlayEnterAnimat(false); break;
        }
    }

    /// <summary>
    /// The switches start this as a separate routine without a flag, so they do not wait for the
    /// main UI to return.
    /// </summary>
    public IEnumerator PlayEnterExitUiMainAnimat()
    {
        yield return UIMainMgr.Instance.MoveOutView(UIMainMoveAnimatType.Horizontal);
        yield return Yielders.GetWaitForSeconds(0.5f);
        yield return UIMainMgr.Instance.MoveBackView();
    }

    public IEnumerator ExitMapOrMiner(bool isMiner)
    {
        // A window that is gone gives null and skips its exit motion; the rest of the switch still
        // runs.
        if (isMiner)
            (UIManager.Instance.GetWinInstance(WinID.MinerView) as MinerView)?.PlayExitAnimat();
        else
            (UIManager.Instance.GetWinInstance(WinID.MapView) as MapView)?.PlayExitAnimat();
        PlaySwitchSound(AudioNames.ViewSwitchOut);
        SetSceneStatus(false);
        StartRoutine(PlayEnterExitUiMainAnimat());
        Move(Back?.PlayMapBack(BackEnded), BackEnded);
        ShowControls(true);
        // Entering from the wheel left Wheel in LastSceneType, entering from the island left
        // Island. So island to map and back gives false here and ends with CurrentSceneType Island
        // and LastSceneType Map. Any value but Wheel leads to the island.
        bool toWheel = LastSceneType == GameSceneType.Wheel;
        if (toWheel)
        {
            PlayIslandMusic(false);
            Move(Wheel?.PlayInViewAnimat(WheelEnded), WheelEnded);
            Move(PlayButton?.PlayInViewAnimat(PlayButtonEnded), PlayButtonEnded);
            Move(Island.PlayToOriginViewAnimat(IslandEnded), IslandEnded);
        }
        else
        {
            // The wheel and the play button stay where they are on the way to the island, so
            // nothing else would raise their flags.
            WheelEnded();
            PlayButtonEnded();
            Move(Island.PlayMapBackIsland(IslandEnded), IslandEnded);
        }
        yield return AllPartsEnded();
        CurrentSceneType = toWheel ? GameSceneType.Wheel : GameSceneType.Island;
        LastSceneType = GameSceneType.Map;
        if (toWheel)
            yield break;
        // Follows the wait, so that extras and completion check meet an island that has arrived.
        ShowIslandExtras(true);
        Island.CheckIsComplete();
    }

    /// <summary>Leaves the map view if it is there; true when it began to.</summary>
    public bool CheckExitMapOrMiner()
    {
        // CurrentSceneType becomes Map only when the way in has ended, so a call during it returns
        // false.
        if (CurrentSceneType != GameSceneType.Map)
            return false;
        // The miner window must both exist and be active; one that is missing or inactive means
        // that the map is the window to leave.
        bool isMiner = UIManager.Instance.GetWinInstance(WinID.MinerView) is MinerView { Node.IsActive: true };
        StartRoutine(ExitMapOrMiner(isMiner));
        return true;
    }
}
