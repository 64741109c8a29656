/*
 * Sets a game state to _value while the component is enabled and to the opposite once it is
 * disabled, through a counter shared by the components that name the same state.
 */
namespace Snoutkin.Client;

public enum StateName { None, UnderPopupEnabled, ContentEnabled }

/// <summary>Holds a state of the game for as long as its object is shown.</summary>
public sealed class KeepStateOnEnable : Component
{
    private static readonly Dictionary<StateName, StateReferenceCounter> s_stateDict = [];

    [FromTemplate] private StateName _stateName;
    [FromTemplate] private bool _value;
    private StateReferenceCounter? _held;

    protected override void OnEnable()
    {
        _held = CounterOf(_stateName);
        _held?.SetValue(_value);
    }

    /// <summary>
    /// Uses the counter taken in OnEnable instead of looking it up again, so the opposite value
    /// reaches the same counter even when ClearDict ran in between.
    /// </summary>
    protected override void OnDisable() => _held?.SetValue(!_value);

    /// <summary>The states of a session end with it.</summary>
    public static void ClearDict() => s_stateDict.Clear();

    private static StateReferenceCounter? CounterOf(StateName name)
    {
        // None is never stored, so the lookup gives null for it and both handlers do nothing.
        if (name == StateName.None || s_stateDict.TryGetValue(name, out var counter))
            return s_stateDict.GetValueOrDefault(name);
        var states = GameStateMgr.Instance;
        counter = new StateReferenceCounter(name == StateName.ContentEnabled ? states.ContentEnabled : states.UnderPopupEnabled, GameStateChannel.KeepStateOnEnable);
        return s_stateDict[name] = counter;
    }
}
