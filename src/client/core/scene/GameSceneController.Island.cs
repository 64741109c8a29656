/*
 * Leads between the wheel and the island, with motions or at once. IsAt stands first in each
 * switch, so a refused one ends before music, visibility or flags are touched. The island's music
 * is entered and left with this controller as the key, and UIMainVisible is set through the same
 * channel in both directions. Record comes last, after AllPartsEnded, so CurrentSceneType names
 * the old view while the parts move.
 */
using System.Collections;

namespace Snoutkin.Client;

// Between the wheel and the player's island.
public sealed partial class GameSceneController
{
    /// <summary>
    /// The complaint is the start of the log line, to which the actual view is added. It is written
    /// only while Debug is enabled; the refusal itself does not depend on that.
    /// </summary>
    private bool IsAt(GameSceneType type, string complaint)
    {
        if (CurrentSceneType == type)
            return true;
        if (Debug.enabled)
            Debug.Log(complaint + CurrentSceneType);
        return false;
    }

    public IEnumerator SwitchWheelToIsland()
    {
        if (!IsAt(GameSceneType.Wheel, "can not switch wheel to island CurrentSceneType : "))
            yield break;
        PlaySwitchSound(AudioNames.ViewSwitchIn);
        PlayIslandMusic(true);
        SetSceneStatus(false);
        GameStateMgr.Instance.UIMainVisible.SetValue(false, GameStateChannel.WheelIslandViewSwitch);
        Move(Back?.PlaySwitchWheelToIslandAnimat(BackEnded), BackEnded);
        Move(Wheel?.PlayOutViewAnimat(WheelEnded), WheelEnded);
        Move(PlayButton?.PlayOutViewAnimat(PlayButtonEnded), PlayButtonEnded);
        Move(Island.PlayToCenterViewAnimat(IslandEnded), IslandEnded);
        yield return AllPartsEnded();
        Record(GameSceneType.Island);
        // The extras come once the island has arrived; SwitchIslandToWheel hides them before it
        // starts to move.
        ShowIslandExtras(true);
    }

    /// <summary>The island slides in with a tune of its own; what is opened over it may bring another.</summary>
    private void PlayIslandMusic(bool isAtIsland)
    {
        // EnterPlace adds an entry at each call, while LeavePlace removes all entries of this
        // controller, so one leave is enough after several entries.
        if (isAtIsland)
            AudioPlayer.Instance.EnterPlace(this, AudioNames.IslandMusic);
        else
            AudioPlayer.Instance.LeavePlace(this);
    }

    /// <summary>For the novice guide: no motion, no sound.</summary>
    public IEnumerator SwitchWheelToIslandImmediately()
    {
        if (!IsAt(GameSceneType.Wheel, "can not switch wheel to island CurrentSceneType : "))
            yield break;
        PlayIslandMusic(true);
        GameStateMgr.Instance.UIMainVisible.SetValue(false, GameStateChannel.WheelIslandViewSwitch);
        Back?.PlaySwitchWheelToIslandAnimatImmediately(null);
        Wheel?.PlayOutViewAnimatImmediately(null);
        PlayButton?.PlayOutViewAnimatImmediately(null);
        Island.PlayToCenterViewAnimatImmediately(null);
        // The calls above get null instead of a callback, so no part will report its end. With the
        // flags raised by hand, AllPartsEnded finds its condition already met.
        SetSceneStatus(true);
        yield return AllPartsEnded();
        Record(GameSceneType.Island);
    }

    public IEnumerator SwitchIslandToWheel()
    {
        if (!IsAt(GameSceneType.Island, "can not switch island to Whee CurrentSceneType : "))
            yield break;
        ShowIslandExtras(false);
        PlaySwitchSound(AudioNames.ViewSwitchOut);
        PlayIslandMusic(false);
        SetSceneStatus(false);
        GameStateMgr.Instance.UIMainVisible.SetValue(true, GameStateChannel.WheelIslandViewSwitch);
        Move(Back?.PlaySwitchIslandToWheelAnimat(BackEnded), BackEnded);
        Move(Wheel?.PlayInViewAnimat(WheelEnded), WheelEnded);
        Move(PlayButton?.PlayInViewAnimat(PlayButtonEnded), PlayButtonEnded);
        Move(Island.PlayToOriginViewAnimat(IslandEnded), IslandEnded);
        yield return AllPartsEnded();
        // Leaves LastSceneType at Island and CurrentSceneType at Wheel.
        Record(GameSceneType.Wheel);
    }
}
