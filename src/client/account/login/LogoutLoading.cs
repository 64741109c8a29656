namespace Snoutkin.Client;

/// <summary>Covers the game while one session ends and the next is made.</summary>
public sealed class LogoutLoading : Component
{
    private GameState? _input;

    protected override void OnEnable()
    {
        // The states are renewed under the overlay: it has to let go of the ones it took.
        _input = GameStateMgr.Instance?.InputEnabled;
        _input?.SetValue(false, GameStateChannel.LogoutLoading);
    }

    protected override void OnDisable() => _input?.SetValue(true, GameStateChannel.LogoutLoading);
}
