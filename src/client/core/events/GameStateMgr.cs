/*
 * Owns the game's switches and passes a change of one on to others. OnEnable subscribes the links;
 * a SetValue that changes a state's Value then runs its link at once, which may change further
 * states. With no other holds, LoadingActive going on turns off InputEnabled, then
 * UnderPopupEnabled, ContentEnabled and SceneFingerSwipEnabled. The links write on the GameState
 * and PlayButtonOnEnable channels and leave holds on other channels alone. Start holds the main
 * states off until the GameStart event.
 */
namespace Snoutkin.Client;

/// <summary>The named states of the game and the links between them.</summary>
public sealed class GameStateMgr : Component
{
    private static GameStateMgr? s_instance;

    private readonly (GameState State, Action<bool> Link)[] _links;

    /// <summary>
    /// Set in the constructor because a field initializer can't use instance members; the states'
    /// own initializers have run by then.
    /// </summary>
    public GameStateMgr() => _links =
    [
        (ContentEnabled, SceneFollowsContent),
        (UnderPopupEnabled, OnUnderPopupEnabled),
        (InputEnabled, OnInputEnabled),
        (LoadingActive, InputIsOffWhileLoading),
        (UIMainVisible, EntranceFollowsMain),
        (WheelButonEnabled, OnWheelButtonEnabled),
    ];

    /// <summary>
    /// Null until Awake has run and again once the component is no longer alive.
    /// </summary>
    public static GameStateMgr Instance => s_instance.IsAlive() ? s_instance : null!;

    public GameState WheelButonEnabled { get; } = new(true, nameof(WheelButonEnabled));
    public GameState BuildButtonEnabled { get; } = new(true, nameof(BuildButtonEnabled));
    public GameState SceneFingerSwipEnabled { get; } = new(true, nameof(SceneFingerSwipEnabled));
    public GameState SceneFingerDragEnabled { get; } = new(true, nameof(SceneFingerDragEnabled));
    public GameState ContentEnabled { get; } = new(true, nameof(ContentEnabled));
    public GameState UnderPopupEnabled { get; } = new(true, nameof(UnderPopupEnabled));
    public GameState InputEnabled { get; } = new(true, nameof(InputEnabled));
    public GameState PhysicalBtnBackEnabled { get; } = new(true, nameof(PhysicalBtnBackEnabled));
    /// <summary>
    /// When two loads overlap on different channels, the end of the first leaves this on.
    /// </summary>
    public GameState LoadingActive { get; } = new(false, nameof(LoadingActive));
    public GameState UIMainVisible { get; } = new(true, nameof(UIMainVisible));
    public GameState UIMenuVisible { get; } = new(true, nameof(UIMenuVisible));
    public GameState SystemMsgVisible { get; } = new(true, nameof(SystemMsgVisible));
    public GameState UIMainEntranceVisible { get; } = new(true, nameof(UIMainEntranceVisible));
    public GameState UIMainEnabled { get; } = new(true, nameof(UIMainEnabled));
    public GameState UIMenuEnabled { get; } = new(true, nameof(UIMenuEnabled));
    public GameState UIMainEntranceEnabled { get; } = new(true, nameof(UIMainEntranceEnabled));
    public GameState WheelPlayInterrupt { get; } = new(false, nameof(WheelPlayInterrupt));
    public GameState UIExtraVisible { get; } = new(true, nameof(UIExtraVisible));
    public GameState AddScoreAnimation { get; } = new(true, nameof(AddScoreAnimation));

    protected override void Awake()
    {
        s_instance = this;
        Node.Add<GameStateUtils>();
        this.Hear(EventNames.GameStart, OnGameStart);
    }

    protected override void OnEnable()
    {
        // Subscribing doesn't replay values: a change made while the component is disabled isn't
        // passed on.
        foreach (var (state, link) in _links)
            state.OnValueChanged += link;
    }

    protected override void OnDisable()
    {
        foreach (var (state, link) in _links)
            state.OnValueChanged -= link;
    }

    protected override void Start() => OnGameInit();

    protected override void OnDestroy() => KeepStateOnEnable.ClearDict();

    /// <summary>Until the game starts, nothing of the main screen may be used.</summary>
    private void OnGameInit() => SetGameChannel(false);

    private void OnGameStart(object? _) => SetGameChannel(true);

    /// <summary>
    /// With the links subscribed, false also sets the GameState hold in OnUnderPopupEnabled. True
    /// frees the Game channel alone, so ContentEnabled and UnderPopupEnabled come on only when the
    /// GameState hold is gone too.
    /// </summary>
    private void SetGameChannel(bool value)
    {
        ContentEnabled.SetValue(value, GameStateChannel.Game);
        UnderPopupEnabled.SetValue(value, GameStateChannel.Game);
        UIMainVisible.SetValue(value, GameStateChannel.Game);
    }

    private void SceneFollowsContent(bool value) => SceneFingerSwipEnabled.SetValue(value, GameStateChannel.GameState);

    /// <summary>Once off, it also holds itself off: only input that comes back lets go.</summary>
    private void OnUnderPopupEnabled(bool value)
    {
        ContentEnabled.SetValue(value, GameStateChannel.GameState);
        // If the Popup channel turns the state off and on again, this hold keeps it off. For true
        // it changes nothing, as the value is true only with every channel on.
        UnderPopupEnabled.SetValue(value, GameStateChannel.GameState);
    }

    private void OnInputEnabled(bool value)
    {
        // Releases the hold that OnUnderPopupEnabled set; the state comes on if no other channel
        // holds it off.
        UnderPopupEnabled.SetValue(value, GameStateChannel.GameState);
        PhysicalBtnBackEnabled.SetValue(value, GameStateChannel.GameState);
        if (Global.TouchWrapper is { } touch)
            touch.touchEnable = value;
    }

    private void InputIsOffWhileLoading(bool value) => InputEnabled.SetValue(!value, GameStateChannel.GameState);

    private void EntranceFollowsMain(bool value) => UIMainEntranceVisible.SetValue(value, GameStateChannel.GameState);

    private void OnWheelButtonEnabled(bool value)
    {
        UIMainEnabled.SetValue(value, GameStateChannel.PlayButtonOnEnable);
        UIMenuEnabled.SetValue(value, GameStateChannel.PlayButtonOnEnable);
        UIMainEntranceEnabled.SetValue(value, GameStateChannel.PlayButtonOnEnable);
        // Another channel than in SceneFollowsContent, so swiping needs both holds released before
        // it comes back.
        SceneFingerSwipEnabled.SetValue(value, GameStateChannel.PlayButtonOnEnable);
    }
}
