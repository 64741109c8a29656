/*
 * Counts holds and writes the opposite of the state's default to the channel until the count is
 * back at zero.
 */
namespace Snoutkin.Client;

/// <summary>Lets one owner nest its holds on its channel.</summary>
public sealed class StateReferenceCounter(GameState? _state, GameStateChannel _channel)
{
    private int _referencedCount;

    public bool Value => _state;

    public void SetValue(bool value)
    {
        if (_state == null)
            return;
        bool isHold = value != _state.DefaultValue;
        // With a default of true, the values false, false, true count 1, 2, 1: still held. Surplus
        // releases stay at 0.
        _referencedCount = isHold ? _referencedCount + 1 : Math.Max(0, _referencedCount - 1);
        _state.SetValue(_referencedCount > 0 ? !_state.DefaultValue : _state.DefaultValue, _channel);
    }

    public static implicit operator bool(StateReferenceCounter? counter) => counter?.Value ?? false;
}
