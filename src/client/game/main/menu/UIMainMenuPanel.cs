/*
 * Slides the main menu in and out and starts the jump behind a tapped row. OnAwake hides the menu
 * and has CreateItems fill one row for each entry of MenuItems.All. A tap on a row first runs
 * CloseMenuPanel and jumps only from its finish callback, so the feature opens over a closed menu.
 * Opening and closing are mirror images: what one changes in GameStateMgr, the back key list and
 * touch, the other has to set back. The flags _isMenuOpen and _isClosing decide which taps count,
 * and they change at the end of the button's width tween.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>The menu that slides in from the left: who the player is, and the way to the big features.</summary>
public sealed class UIMainMenuPanel : UIWin
{
    /// <summary>
    /// Opening and closing use MoveSeconds for all their moves, so the end of the width tween can
    /// stand for the end of the rest. Give one move a longer time and it would still run when the
    /// flags change.
    /// </summary>
    private const float MoveSeconds = 0.3f, MaskAlpha = 0.5f, VisibleSeconds = 0.2f, OutWidth = 200;
    private const float ButtonWidth = 130, OpenButtonWidth = 100, OpenButtonShift = 36;

    /// <summary>The back key closes the open menu, not the game.</summary>
    private const string BackName = "MainMenu";

    private static UIMainMenuPanel? s_instance;

    [Child("Mask")] private Image _backGroundMask = null!;
    [Child("Panel/MenuPanel")] private Node _menuPanel = null!;
    [Child("Panel/MenuPanel/Content/Items")] private Node _itemsTrans = null!;
    [Child("Panel/MenuPanel/Content/ProfileButton")] private Button _profileBtn = null!;
    [Child("Panel/MenuPanel/Content/FrameRedDot")] private Node _picFrameRedDot = null!;
    [Child("Panel/MenuButton")] private Button _btnMenu = null!;
    [Child("Panel/MenuButton/RedDot")] private Node _redDot = null!;
    [Child("Item")] private Template _uiMenuItemTemplate = null!;
    private Group[] _menuContents = [];
    private PointerHandle _pointerHandle = null!;
    private readonly List<UIMenuItem> _items = [];
    /// <summary>
    /// Kept so that OnWinDisable unsubscribes from the very object that OnWinEnable subscribed to.
    /// </summary>
    private GameState? _visibleState;
    /// <summary>
    /// The closed positions, read from the layout in OnAwake before anything has moved; closing
    /// slides back to them.
    /// </summary>
    private float _menuPanelOriX, _menuBtnOriX;
    /// <summary>
    /// _isMenuOpen turns true when opening has ended and false when closing has ended; _isClosing
    /// covers the whole way out. While an open menu closes, both are true.
    /// </summary>
    private bool _isMenuOpen, _isClosing;
    private Tween? _visibleTween, _buttonMove, _buttonWidth;

    /// <summary>
    /// The static field is not cleared when the panel is destroyed, so a dead panel is turned into
    /// null here.
    /// </summary>
    public static UIMainMenuPanel? Instance => s_instance.IsAlive() ? s_instance : null;

    public bool IsMenuOpen => _isMenuOpen;

    private Node MenuButton => _btnMenu.Node;

    protected override void OnAwake()
    {
        base.OnAwake();
        this.Hear(EventNames.RefreshFrameRedDot, RefreshFrameRedDot);
        s_instance = this;
        _menuContents = [_menuPanel.GetOrAdd<Group>()];
        _backGroundMask.Node.SetActive(false);
        // Invisible, not switched off: the rows have to keep the red dot up to date.
        foreach (var content in _menuContents)
            content.Alpha = 0;
        _redDot.SetActive(false);
        _picFrameRedDot.SetActive(false);
        _pointerHandle = _backGroundMask.Node.GetOrAdd<PointerHandle>();
        (_menuPanelOriX, _menuBtnOriX) = (_menuPanel.AnchoredPosition.X, MenuButton.AnchoredPosition.X);
        _btnMenu.OnClick += OnBtnMenuClick;
        _profileBtn.OnClick += static () => UIManager.Open(WinID.UserProfilePanel);
        CoroutineProxy.Start(CreateItems());
    }

    private IEnumerator CreateItems()
    {
        // The array fixes the choice before the wait below, so rows and entries keep matching.
        // Indexes count the rows really shown: without Invite, BadGuys moves from 6 to 5 and the
        // stripes still alternate.
        var types = MenuItems.All.Where(static item => item.Type != MenuType.Invite || !Global.IsAppStoreVerify).ToArray();
        foreach (var _ in types)
            _items.Add(_uiMenuItemTemplate.Create<UIMenuItem>(_itemsTrans));
        yield return Wait.EndOfFrame;
        // CoroutineProxy runs this routine, not the panel, and the panel may have been destroyed
        // during the wait.
        for (int i = 0; i < types.Length && this.IsAlive(); i++)
        {
            // Declared inside the loop, so each click handler captures its own entry. Capturing i
            // instead would give them all its last value.
            var item = types[i];
            _items[i].SetItem(item.Type.ToString(), i, OnItemNoticeChanged);
            _items[i].SetOnClickCallback(_ => OnItemClick(item));
        }
    }

    private void OnItemClick(MenuItemInfo item)
    {
        // A second close would kill the tween whose end carries the first jump, so taps during
        // closing are dropped.
        if (!_isClosing)
            CloseMenuPanel(() => Jump(item));
    }

    /// <summary>
    /// Param is invoked only now, after the menu has closed, so each jump gets a fresh parameter
    /// object; rows without one pass null.
    /// </summary>
    private void Jump(MenuItemInfo item) => StartRoutine(JumpInfoHelper.Jump(item.Jump, JumpFormType.MainMenu, item.Param?.Invoke()));

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        Node.SiblingIndex = 2;
    }

    protected override void OnWinEnable()
    {
        base.OnWinEnable();
        _pointerHandle.PointerEventCallback += OnPointerEventHandle;
        _visibleState = GameStateMgr.Instance.UIMenuVisible;
        _visibleState.OnValueChanged += OnMenuVisibleChanged;
    }

    protected override void OnWinDisable()
    {
        base.OnWinDisable();
        _pointerHandle.PointerEventCallback -= OnPointerEventHandle;
        _visibleState!.OnValueChanged -= OnMenuVisibleChanged;
    }

    /// <summary>
    /// The argument is ignored, so OpenMenuPanel can call this directly with null.
    /// </summary>
    private void RefreshFrameRedDot(object? _) => _picFrameRedDot.SetActive(UserInfoMgr.Instance.GetRedDot());

    private void OnBtnMenuClick()
    {
        // A menu on its way out may have something to open: that is not taken back.
        if (_isClosing || !GameStateMgr.Instance.UIMenuEnabled)
            return;
        if (_isMenuOpen)
            CloseMenuPanel(null);
        else if (PhysicalBtnBack.IsViewFree)
            OpenMenuPanel(null);
    }

    private void OnPointerEventHandle(PointEventData data)
    {
        // The "or" belongs to the pattern, so both flags guard Cancel as well as Up.
        if (_isMenuOpen && !_isClosing && data.EventType is PointEventType.Up or PointEventType.Cancel)
            CloseMenuPanel(null);
    }

    /// <summary>For the swipe on the wheel.</summary>
    public void TryOpenMainMenuPanel()
    {
        // _isMenuOpen stays true until an open menu has fully closed, so a swipe on its way out
        // does nothing.
        if (!_isMenuOpen && !Global.IsNoviceGuide() && !GuideMgr.Instance.IsGuideingById(GuideID.FucUnlock))
            OpenMenuPanel(null);
    }

    /// <summary>
    /// Checks nothing itself: whether the menu may open is for the caller to decide. The finish
    /// callback runs after _isMenuOpen has been set.
    /// </summary>
    public void OpenMenuPanel(Action? finishCallback)
    {
        KillMoves();
        // The menu answers the back key when it is there: until then the key must not reach what lies below.
        GameStateMgr.Instance.PhysicalBtnBackEnabled.SetValue(false, GameStateChannel.Menu);
        GameStateMgr.Instance.UIMainEntranceVisible.SetValue(false, GameStateChannel.Menu);
        AudioPlayer.Play(AudioNames.MainMenuShow);
        _backGroundMask.Alpha = 0;
        _backGroundMask.Node.SetActive(true);
        _backGroundMask.FadeTo(MaskAlpha, MoveSeconds);
        foreach (var content in _menuContents)
        {
            content.Alpha = 0;
            content.FadeTo(1, MoveSeconds);
        }
        _menuPanel.MoveXTo(0, MoveSeconds);
        _buttonMove = MenuButton.MoveXTo(_menuBtnOriX - OpenButtonShift, MoveSeconds);
        SetButtonWidth(OpenButtonWidth).OnEnd(() =>
        {
            _isMenuOpen = true;
            GameStateMgr.Instance.PhysicalBtnBackEnabled.SetValue(true, GameStateChannel.Menu);
            // CloseMenuPanel sends CloseWindow under the same name; the two must stay alike for
            // the entry to be found again.
            EventCenter.Invoke(EventNames.OpenWindow, new BackInfo(BackName) { close = () => CloseMenuPanel(null) });
            finishCallback?.Invoke();
        });
        _items.ForEach(static item => item.PlayOnShowAnimat());
        GameSceneController.Instance.OnMainMenuOpen();
        // Touch stays off until the end callback of CloseMenuPanel turns it on again.
        EnableTouch(false);
        RefreshFrameRedDot(null);
    }

    /// <summary>
    /// May cut in while the menu is still opening; the tweens then start from wherever the parts
    /// have got to.
    /// </summary>
    public void CloseMenuPanel(Action? finishCallback)
    {
        KillMoves();
        _isClosing = true;
        // Opening gives the key back only at its end. If closing cuts in before that, this line is
        // what returns it.
        GameStateMgr.Instance.PhysicalBtnBackEnabled.SetValue(true, GameStateChannel.Menu);
        EventCenter.Invoke(EventNames.CloseWindow, new BackInfo(BackName));
        AudioPlayer.Play(AudioNames.MainMenuHide);
        // The mask is switched off only once it has faded; doing it at once would cut the fade
        // short.
        _backGroundMask.FadeTo(0, MoveSeconds).OnEnd(() => _backGroundMask.Node.SetActive(false));
        foreach (var content in _menuContents)
            content.FadeTo(0, MoveSeconds);
        GameStateMgr.Instance.UIMainEntranceVisible.SetValue(true, GameStateChannel.Menu);
        _menuPanel.MoveXTo(_menuPanelOriX, MoveSeconds);
        _buttonMove = MenuButton.MoveXTo(_menuBtnOriX, MoveSeconds);
        // The flags are reset before the callback runs, so a jump started from it finds the menu
        // closed.
        SetButtonWidth(ButtonWidth).OnEnd(() =>
        {
            (_isMenuOpen, _isClosing) = (false, false);
            EnableTouch(true);
            finishCallback?.Invoke();
        });
        GameSceneController.Instance.OnMainMenuClose();
    }

    /// <summary>
    /// Only the width is animated; the height is read anew at each step and written back unchanged.
    /// </summary>
    private Tween SetButtonWidth(float width) => _buttonWidth = Tween.Of(MenuButton, width, MoveSeconds,
        () => MenuButton.SizeDelta.X, value => MenuButton.SizeDelta = (value, MenuButton.SizeDelta.Y), Ease.Linear);

    /// <summary>A menu that is closed while it opens turns round where it is. Its button goes on springing back from the tap.</summary>
    private void KillMoves()
    {
        Tween.KillOf(_backGroundMask);
        foreach (var content in _menuContents)
            Tween.KillOf(content);
        Tween.KillOf(_menuPanel);
        // The button's tweens are stopped by reference, since KillOf on the button would stop the
        // spring as well.
        _buttonMove?.Kill();
        _buttonWidth?.Kill();
    }

    private static void EnableTouch(bool isEnabled)
    {
        if (Global.TouchWrapper is { } touch)
            touch.touchEnable = isEnabled;
    }

    private void OnMenuVisibleChanged(bool isVisible)
    {
        // Moves the whole window, button included, so it must not happen under an open menu.
        // Hidden means x = -200, reached in 0.2 seconds.
        if (_isMenuOpen || Global.IsNoviceGuide())
            return;
        // Without this, two quick changes would leave two tweens pulling the window in opposite
        // directions.
        _visibleTween?.Kill();
        _visibleTween = Node.MoveXTo(isVisible ? 0 : -OutWidth, VisibleSeconds);
    }

    /// <summary>
    /// One row with a notice is enough. Rows not filled yet count as having none, because their
    /// Awake switches the notice off.
    /// </summary>
    private void OnItemNoticeChanged() => _redDot.SetActive(_items.Exists(static item => item.HasNotice));
}
