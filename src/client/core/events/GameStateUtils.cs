/*
 * Each public call picks a state and something to wait for, and Hold passes both as a
 * KeepStateUntil routine to OwnQuestions.AskOnce, with this component as the owner. The routine
 * moves the state through a static counter, waits, and then counts the hold back, so overlapping
 * calls on one state share a count and the last to end restores it. Awake builds the counters from
 * GameStateMgr, so it must have run before any of the calls.
 */
using System.Collections;
using System.Diagnostics;

namespace Snoutkin.Client;

/// <summary>Holds a game state off, or the loading on, until something has happened. Holds of several callers nest.</summary>
public sealed class GameStateUtils : Component
{
    /// <summary>Lets what was waited for be drawn before the player can act on it.</summary>
    private const float ExtraSeconds = 0.04f;

    private static GameStateUtils s_instance = null!;
    private static StateReferenceCounter s_inputEnabled = null!;
    private static StateReferenceCounter s_contentEnabled = null!;
    private static StateReferenceCounter s_underPopupEnabled = null!;
    private static StateReferenceCounter s_loadingActive = null!;

    protected override void Awake()
    {
        s_instance = this;
        var states = GameStateMgr.Instance;
        // One counter for each state keeps a hold on input from being counted as one on content. A
        // new Awake replaces them all, and their counts begin at zero again.
        s_inputEnabled = new StateReferenceCounter(states.InputEnabled, GameStateChannel.GameStateUtils);
        s_contentEnabled = new StateReferenceCounter(states.ContentEnabled, GameStateChannel.GameStateUtils);
        s_underPopupEnabled = new StateReferenceCounter(states.UnderPopupEnabled, GameStateChannel.GameStateUtils);
        s_loadingActive = new StateReferenceCounter(states.LoadingActive, GameStateChannel.GameStateUtils);
    }

    /// <summary>
    /// A call with 0.5 waits 0.54 seconds. Yielders keeps a wait for each length while it is
    /// enabled, so repeated calls with the same length share one.
    /// </summary>
    public static Routine DisableInputUntil(float seconds) =>
        Hold("DisableInputUntil: seconds", s_inputEnabled, false, Yielders.GetWaitForSeconds(seconds + ExtraSeconds));
    public static Routine DisableInputUntil(IEnumerator? routine) => Hold("DisableInputUntil: routine", s_inputEnabled, false, routine);

    /// <summary>For what a window shows: a fight closes all windows, and its steps end with them.</summary>
    public static Routine DisableInputUntil(Component owner, IEnumerator steps)
    {
        // The steps belong to the given owner, while the hold on input belongs to this component
        // and only watches IsDone.
        var show = OwnQuestions.AskOnce(owner, steps);
        return DisableInputUntil(() => show.IsDone);
    }

    public static Routine DisableInputUntil(Wait? wait) => Hold("DisableInputUntil: wait", s_inputEnabled, false, wait);
    public static Routine DisableInputUntil(Tween? tween) => Hold("DisableInputUntil: tween", s_inputEnabled, false, tween);
    public static Routine DisableInputUntil(Func<bool>? predicate) => Hold("DisableInputUntil: predicate", s_inputEnabled, false, Until(predicate));

    public static Routine DisableContentUntil(IEnumerator? routine) => Hold("DisableContentUntil: routine", s_contentEnabled, false, routine);
    public static Routine DisableContentUntil(Wait? wait) => Hold("DisableContentUntil: wait", s_contentEnabled, false, wait);
    public static Routine DisableContentUntil(Tween? tween) => Hold("DisableContentUntil: tween", s_contentEnabled, false, tween);
    public static Routine DisableContentUntil(Func<bool>? predicate) => Hold("DisableContentUntil: predicate", s_contentEnabled, false, Until(predicate));

    public static Routine DisableUnderPopupUntil(IEnumerator? routine) => Hold("DisableUnderPopupUntil: routine", s_underPopupEnabled, false, routine);
    public static Routine DisableUnderPopupUntil(Wait? wait) => Hold("DisableUnderPopupUntil: wait", s_underPopupEnabled, false, wait);
    public static Routine DisableUnderPopupUntil(Tween? tween) => Hold("DisableUnderPopupUntil: tween", s_underPopupEnabled, false, tween);
    public static Routine DisableUnderPopupUntil(Func<bool>? predicate) => Hold("DisableUnderPopupUntil: predicate", s_underPopupEnabled, false, Until(predicate));

    /// <summary>
    /// Loading is held by switching it on, so the value passed is true where the other states pass
    /// false.
    /// </summary>
    public static Routine ActiveLoadingUntil(IEnumerator? routine) => Hold("ActiveLoadingUntil: routine", s_loadingActive, true, routine);
    public static Routine ActiveLoadingUntil(Wait? wait) => Hold("ActiveLoadingUntil: wait", s_loadingActive, true, wait);
    public static Routine ActiveLoadingUntil(Func<bool>? predicate) => Hold("ActiveLoadingUntil: predicate", s_loadingActive, true, Until(predicate));

    /// <summary>
    /// Keeps a missing predicate as a missing wait, which ends the hold at once.
    /// </summary>
    private static Wait? Until(Func<bool>? predicate) => predicate == null ? null : Wait.Until(predicate);

    private static Routine Hold(string label, StateReferenceCounter counter, bool value, object? wait)
    {
        // The trace is taken only when logging is on. It skips two frames, Hold and the method
        // that called it, to begin nearer to whoever asked.
        if (Debug.enabled)
            Debug.Log($"{label}\n{new StackTrace(2)}");
        return OwnQuestions.AskOnce(s_instance, KeepStateUntil(counter, value, wait));
    }

    private static IEnumerator KeepStateUntil(StateReferenceCounter counter, bool value, object? wait)
    {
        // Counts as a hold only if the value differs from the state's default; the opposite value
        // in the finally block then counts as its release.
        counter.SetValue(value);
        try
        {
            // Without a wait the routine never yields: the hold is taken and given back in the
            // same step.
            if (wait != null)
                yield return wait;
        }
        finally
        {
            // Runs also when the iterator is disposed during the wait; otherwise the count would
            // stay up and the state would remain held.
            counter.SetValue(!value);
        }
    }
}
