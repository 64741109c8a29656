/*
 * Keeps one Holds record per popup and pairs each hold on a state with one release. Popup calls
 * OnPopupShow, OnPopupShowComplete, OnPopupHide and OnPopupHideComplete in that order, or
 * OnPopupDestroyed at any point. Input is held only while a popup moves, the screens below from
 * the start of the show to the end of the hide. Hidden popups wait in _willDestoryPopups with the
 * time they were hidden, until Update destroys them or a new show takes them out.
 */
namespace Snoutkin.Client;

/// <summary>
/// Keeps what the popups on the screen hold off (input, the screens below, the main screen), however many there are,
/// and destroys hidden popup windows after a while.
/// </summary>
public sealed class PopupMgr : Component
{
    private const int maxCacheCount = 2;
    private const float maxCacheTime = 20;
    private const int CheckEveryFrames = 31;

    private static PopupMgr? s_instance;

    private readonly Dictionary<Popup, double> _willDestoryPopups = [];
    private readonly Dictionary<Popup, Holds> _holds = [];
    private StateReferenceCounter _underPopupEnabled = null!, _inputEnabled = null!, _uiMainVisible = null!, _uiMenuVisible = null!;
    private int _activeCount;

    /// <summary>What one popup holds right now, so that a popup destroyed halfway gives back exactly that.</summary>
    private sealed class Holds
    {
        public bool Input, Shown;
        public bool UnderPopup, Counted, MainUI, FullScreen;
    }

    /// <summary>
    /// Gives null once the manager is destroyed, in spite of its type, so steps that run after a
    /// wait call it with a question mark.
    /// </summary>
    public static PopupMgr Instance => s_instance.IsAlive() ? s_instance : null!;

    public Action<bool>? OnPopupActive { get; set; }
    public bool PopupActive { get; private set; }

    protected override void Awake()
    {
        s_instance = this;
        var states = GameStateMgr.Instance;
        _underPopupEnabled = new StateReferenceCounter(states.UnderPopupEnabled, GameStateChannel.Popup);
        _inputEnabled = new StateReferenceCounter(states.InputEnabled, GameStateChannel.Popup);
        _uiMainVisible = new StateReferenceCounter(states.UIMainVisible, GameStateChannel.Popup);
        _uiMenuVisible = new StateReferenceCounter(states.UIMenuVisible, GameStateChannel.Popup);
    }

    protected override void OnDestroy()
    {
        _willDestoryPopups.Clear();
        _holds.Clear();
    }

    public void OnPopupShow(Popup popup)
    {
        _willDestoryPopups.Remove(popup);
        var holds = HoldsOf(popup);
        HoldInput(holds);
        // Stands before the test of Shown because OnPopupHide brings the scene back when leaving
        // begins: a popup shown again halfway has to hide it anew.
        if (popup.isFullScreen)
            ShowScene(false);
        holds.FullScreen = popup.isFullScreen;
        // Shown again before it was gone: the rest is still held.
        if (holds.Shown)
            return;
        // The popup's settings are copied here and the release reads only the copy. Changing
        // hideMainUI on an open popup therefore cannot upset the balance.
        holds.Shown = true;
        (holds.UnderPopup, holds.Counted, holds.MainUI) = (popup.disableUnderPopup, popup.isPopup, popup.hideMainUI);
        if (holds.UnderPopup)
            _underPopupEnabled.SetValue(false);
        if (holds.Counted)
            SetActiveCount(_activeCount + 1);
        if (holds.MainUI)
        {
            _uiMainVisible.SetValue(false);
            _uiMenuVisible.SetValue(false);
        }
    }

    public void OnPopupShowComplete(Popup popup) => ReleaseInput(HoldsOf(popup));

    public void OnPopupHide(Popup popup)
    {
        var holds = HoldsOf(popup);
        if (holds.FullScreen)
            ShowScene(true);
        holds.FullScreen = false;
        HoldInput(holds);
    }

    public void OnPopupHideComplete(Popup popup)
    {
        if (popup.visible)
        {
            // Shown again while it was going: the new show has taken over what the old one held.
            return;
        }
        // The waiting time counts from the end of the hide. A popup that is already destroyed is
        // not listed.
        if (popup.autoDestory && popup.IsAlive())
            _willDestoryPopups[popup] = GameTime.Now;
        ReleaseAll(popup);
    }

    /// <summary>A popup that is destroyed while shown or moving can no longer finish its steps.</summary>
    public void OnPopupDestroyed(Popup popup) => ReleaseAll(popup);

    private Holds HoldsOf(Popup popup)
    {
        if (!_holds.TryGetValue(popup, out var holds))
            _holds[popup] = holds = new Holds();
        return holds;
    }

    /// <summary>
    /// The flag lets one popup hold input once at most. OnPopupHide can come before the show was
    /// complete, and a second false would then be left without its true.
    /// </summary>
    private void HoldInput(Holds holds)
    {
        if (holds.Input)
            return;
        holds.Input = true;
        _inputEnabled.SetValue(false);
    }

    private void ReleaseInput(Holds holds)
    {
        if (!holds.Input)
            return;
        holds.Input = false;
        _inputEnabled.SetValue(true);
    }

    private void ReleaseAll(Popup popup)
    {
        // Taking the record out first makes a repeated call harmless, as when a popup is hidden,
        // released and later destroyed.
        if (!_holds.Remove(popup, out var holds))
            return;
        ReleaseInput(holds);
        if (holds.UnderPopup)
            _underPopupEnabled.SetValue(true);
        if (holds.Counted)
            SetActiveCount(_activeCount - 1);
        if (holds.MainUI)
        {
            _uiMainVisible.SetValue(true);
            _uiMenuVisible.SetValue(true);
        }
        if (holds.FullScreen)
            ShowScene(true);
    }

    /// <summary>
    /// Changes only the alpha, so the scene's node stays active; without a canvas nothing happens.
    /// </summary>
    private static void ShowScene(bool show) =>
        UIManager.ToggleCanvasGroupShow(Global.Canvas?.Scene.Node.Get<Group>(), show);

    public void SetActiveCount(int count)
    {
        _activeCount = Math.Max(0, count);
        bool active = _activeCount > 0;
        // Listeners hear only the step between none and some: counts of 0, 1, 2, 1, 0 give one
        // true and one false.
        if (active == PopupActive)
            return;
        PopupActive = active;
        OnPopupActive?.Invoke(active);
    }

    protected override void Update()
    {
        // One check destroys one popup at most, so the work is spread over time.
        if (_willDestoryPopups.Count > 0 && GameTime.Frame % CheckEveryFrames == 0)
            DestroyOldest();
    }

    private void DestroyOldest()
    {
        // Popups destroyed elsewhere go first, or they would count towards the cache limit. The
        // copy by ToArray allows removal inside the loop.
        foreach (var gone in _willDestoryPopups.Keys.Where(static popup => !popup.IsAlive()).ToArray())
            _willDestoryPopups.Remove(gone);
        if (_willDestoryPopups.Count == 0)
            return;
        var (oldest, hiddenAt) = _willDestoryPopups.MinBy(static entry => entry.Value);
        // Above two waiting popups the oldest goes whatever its age; up to two may stay for 20
        // seconds. Hidden at 0, 5 and 10 seconds, the first goes at the first check after the
        // third was hidden, the second once 25 seconds have passed.
        if (_willDestoryPopups.Count <= maxCacheCount && GameTime.Now - hiddenAt <= maxCacheTime)
            return;
        _willDestoryPopups.Remove(oldest);
        oldest.Node.Destroy();
    }
}
