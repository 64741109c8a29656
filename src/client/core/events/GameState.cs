namespace Snoutkin.Client;

/// <summary>
/// One on/off switch with many owners, each on a channel of its own. A default-on state is on while nobody holds it off,
/// a default-off one while somebody holds it on.
/// </summary>
public sealed class GameState
{
    private const ulong All = ulong.MaxValue;

    private readonly bool _defaultValue;
    private readonly string _tag;
    private ulong _stateChannels;

    public GameState(bool defaultValue, string tag)
    {
        (_defaultValue, _tag) = (defaultValue, tag);
        _stateChannels = defaultValue ? All : 0;
    }

    public event Action<bool>? OnValueChanged;

    public bool Value => _defaultValue ? _stateChannels == All : _stateChannels != 0;
    public bool DefaultValue => _defaultValue;

    public void SetValue(bool value, GameStateChannel channel)
    {
        bool before = Value;
        ulong bit = 1UL << ((int)channel & 63);
        if (value)
            _stateChannels |= bit;
        else
            _stateChannels &= ~bit;
        if (Value != before)
            OnValueChanged?.Invoke(Value);
    }

    /// <summary>Who holds the state away from its default, for the log.</summary>
    public string GetChangedChannels()
    {
        ulong changed = _defaultValue ? ~_stateChannels : _stateChannels;
        return string.Join(";", Enum.GetValues<GameStateChannel>().Where(c => (changed >> ((int)c & 63) & 1) != 0));
    }

    public static implicit operator bool(GameState? state) => state?.Value ?? false;

    public override string ToString() => Value.ToString();

    /// <summary>The name with the holders, as the test tools show it.</summary>
    public string Describe() => $"{_tag}={Value} [{GetChangedChannels()}]";
}

/// <summary>The owners of holds on the game's states.</summary>
public enum GameStateChannel
{
    Game = 0,
    GameState = 1,
    GameStateUtils = 2,
    Menu = 3,
    Popup = 4,
    WheelIslandViewSwitch = 5,
    WheelEvent = 6,
    Attack = 10,
    Steal = 11,
    Guide = 12,
    KeepStateOnEnable = 20,
    ScreenTransitionCloud = 21,
    LoadingFullScreen = 22,
    LogoutLoading = 23,
    PlayButtonOnEnable = 24,
    SnoutkinBankScore = 25,
    TournamentScore = 26,
    ScratchCard = 27,
    TreasureDraw = 28,
    GuardCard = 29,
}
