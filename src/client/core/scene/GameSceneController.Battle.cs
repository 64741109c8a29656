/*
 * Leads the main view from the wheel to a raid or an attack and back. Each routine lowers the four
 * part flags, starts the motions side by side and waits in AllPartsEnded until every flag is up;
 * then it changes CurrentSceneType. The flags must be lowered before the first Move, since Move
 * raises the flag of a missing part at once and a later reset would wipe that out. No routine here
 * checks the present view, so the caller must start from the right one.
 */
using System.Collections;

namespace Snoutkin.Client;

// Into a raid or an attack, and back.
public sealed partial class GameSceneController
{
    public IEnumerator SwitchWheelToSteal()
    {
        PlaySwitchSound(AudioNames.ViewSwitchIn);
        SetSceneStatus(false);
        // The background changes speed here but gets no motion that would report its end. Without
        // this call its flag would stay down and AllPartsEnded would go on waiting.
        BackEnded();
        Back?.ShowHiSpeed(1.7f);
        // Runs beside the switch and has no flag, so the wait below does not cover it.
        StartRoutine(UIMainMgr.Instance.MoveOutView(UIMainMoveAnimatType.Vertical));
        Move(PlayButton?.PlayOutViewAnimat(PlayButtonEnded), PlayButtonEnded);
        Move(Wheel?.PlaySwitchToSteal(WheelEnded), WheelEnded);
        Move(Island.PlayToSteal(IslandEnded), IslandEnded);
        yield return AllPartsEnded();
        Record(GameSceneType.Steal);
    }

    public IEnumerator SwitchStealToWheel()
    {
        PlaySwitchSound(AudioNames.ViewSwitchOut);
        SetSceneStatus(false);
        BackEnded();
        Back?.ShowHiSpeed(1.4f);
        Move(PlayButton?.PlayInViewAnimat(PlayButtonEnded), PlayButtonEnded);
        Move(Wheel?.PlayStealBack(WheelEnded), WheelEnded);
        Move(Island.PlayStealBack(IslandEnded), IslandEnded);
        yield return AllPartsEnded();
        Record(GameSceneType.Wheel);
    }

    public IEnumerator SwitchWheelToAttack()
    {
        PlaySwitchSound(AudioNames.ViewSwitchIn);
        SetSceneStatus(false);
        StartRoutine(UIMainMgr.Instance.MoveOutView(UIMainMoveAnimatType.Vertical));
        Move(PlayButton?.PlayOutViewAnimat(PlayButtonEnded), PlayButtonEnded);
        // Here the background does move, so it reports through BackEnded like the other parts.
        Move(Back?.PlaySwitchWheelToIslandAnimat(BackEnded), BackEnded);
        Move(Wheel?.PlaySwitchToAttack(WheelEnded), WheelEnded);
        Move(Island.PlayToAttack(IslandEnded), IslandEnded);
        yield return AllPartsEnded();
        Record(GameSceneType.Attack);
    }

    /// <summary>Leaves the last view as it was: the attack never counts as one to come back to.</summary>
    public IEnumerator SwitchAttackToWheel()
    {
        PlaySwitchSound(AudioNames.ViewSwitchOut);
        SetSceneStatus(false);
        Back?.ShowHiSpeed(1);
        StartRoutine(UIMainMgr.Instance.MoveBackView());
        Move(Back?.PlaySwitchIslandToWheelAnimat(BackEnded), BackEnded);
        Move(PlayButton?.PlayInViewAnimat(PlayButtonEnded), PlayButtonEnded);
        Move(Wheel?.PlayAttackBack(WheelEnded), WheelEnded);
        Move(Island.PlayAttackBack(IslandEnded), IslandEnded);
        yield return AllPartsEnded();
        // Record would put Attack into LastSceneType. After wheel to attack that value is Wheel,
        // and it stays Wheel here.
        CurrentSceneType = GameSceneType.Wheel;
    }
}
