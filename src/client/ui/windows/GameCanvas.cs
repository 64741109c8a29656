/*
 * Registers itself as Global.Canvas and turns three boolean game states into blocker nodes. Update
 * compares the followed GameStateMgr with the present instance and lets Follow move the
 * subscriptions when they differ; from then on each change of a state switches its blocker. Reset
 * opens blockers and scene again but leaves the subscriptions alone.
 */
namespace Snoutkin.Client;

public static class GameCanvasSortOrder
{
    public const int Scene = 0, Content = 100, Popup = 200, Info = 300, Guide = 400, Top = 500;
}

/// <summary>The root of the interface: six layers and three invisible tap blockers that follow the game's states.</summary>
public sealed class GameCanvas : Component
{
    public const float PlaneDistance = 5;

    [Child("Scene")] public Canvas Scene = null!;
    [Child("Content")] public Canvas Content = null!;
    [Child("Popup")] public Canvas Popup = null!;
    [Child("Info")] public Canvas Info = null!;
    [Child("Guide")] public Canvas Guide = null!;
    [Child("Top")] public Canvas Top = null!;
    [Child("DisableContent")] private Node _disableContent = null!;
    [Child("DisableUnderPopup")] private Node _disableUnderPopup = null!;
    [Child("DisableAll")] private Node _disableAll = null!;
    private GameStateMgr? _states;


    protected override void Awake()
    {
        Global.Canvas = this;
        Reset();
        Scene.Node.GetOrAdd<Group>();
    }

    public void Reset()
    {
        _disableContent.SetActive(false);
        _disableUnderPopup.SetActive(false);
        _disableAll.SetActive(false);
        // Whoever hid the scene has gone with the session.
        Scene.Node.GetOrAdd<Group>().Alpha = 1;
    }

    /// <summary>Every login has states of its own: the blockers follow the present ones.</summary>
    protected override void Update()
    {
        if (_states != GameStateMgr.Instance)
            Follow(GameStateMgr.Instance);
    }

    /// <summary>
    /// Setting _states to null also makes the next Update after the canvas is enabled again
    /// subscribe anew.
    /// </summary>
    protected override void OnDisable() => Follow(null);

    private void Follow(GameStateMgr? states)
    {
        // The old states must be left before the field is overwritten: afterwards their handlers
        // could no longer be removed, and the states of an ended session would still move the
        // blockers.
        if (_states != null)
        {
            _states.ContentEnabled.OnValueChanged -= OnContentValueChanged;
            _states.UnderPopupEnabled.OnValueChanged -= OnUnderPopupValueChanged;
            _states.InputEnabled.OnValueChanged -= OnInputValueChanged;
        }
        _states = states;
        if (states == null)
            return;
        states.ContentEnabled.OnValueChanged += OnContentValueChanged;
        states.UnderPopupEnabled.OnValueChanged += OnUnderPopupValueChanged;
        states.InputEnabled.OnValueChanged += OnInputValueChanged;
    }

    /// <summary>
    /// The state says that taps are allowed while the node takes them away, hence the negation:
    /// ContentEnabled false switches _disableContent on.
    /// </summary>
    private void OnContentValueChanged(bool value) => _disableContent.SetActive(!value);
    private void OnUnderPopupValueChanged(bool value) => _disableUnderPopup.SetActive(!value);
    private void OnInputValueChanged(bool value) => _disableAll.SetActive(!value);
}
