/*
 * Shows one row of the menu, with its icon, name and notice count, and passes taps on to its
 * owner. SetItem gives the row its type and place. From then on an event leads to RefreshNotice,
 * which asks MenuItems.NoticeOf for the count, updates the badge and tells the owner, who reads
 * HasNotice. Events are heard from Awake to OnDestroy, but the pointer only while the row is
 * enabled.
 */
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>A row of the menu.</summary>
public sealed class UIMenuItem : Component
{
    /// <summary>From here on the rows lie on the lighter field.</summary>
    private const int FirstDarkIndex = 5;
    private const float PopSeconds = 0.2f, PopGap = 0.03f;

    /// <summary>
    /// A row listens to all of these, whichever count it shows. A new case in MenuItems.NoticeOf
    /// also needs the event that changes its count here, or the badge goes stale.
    /// </summary>
    private static readonly string[] NoticeEvents =
        [EventNames.MainMenuNewsMsgNumChange, EventNames.MoneyChanged, EventNames.OnShieldSkinRefreshRedPoint, EventNames.ActivityDataRefresh];

    [FromTemplate] private Sprite? _darkRow = null;
    [Child("ItemBg")] private Image _itemBg = null!;
    [Child("Effect")] private Node _clickEffect = null!;
    [Child("NumBg")] private Node _notice = null!;
    [Child("NumBg/Value")] private Text _newsNum = null!;
    [Child("Icon")] private Image _icon = null!;
    [Child("Name")] private Text _itemName = null!;
    private PointerHandle _pointerHandle = null!;
    private string _itemType = "";
    private int _index;
    private Action<string>? _onClickCallback;
    private Action? _onNoticeCallback;
    private Tween? _iconTween;

    public bool HasNotice => _notice.ActiveSelf;

    protected override void Awake()
    {
        _itemBg.Node.SetActive(false);
        _clickEffect.SetActive(false);
        _notice.SetActive(false);
        _pointerHandle = Node.GetOrAdd<PointerHandle>();
        foreach (string name in NoticeEvents)
            EventCenter.AddListener(name, OnRefreshNotice);
    }

    protected override void OnDestroy()
    {
        foreach (string name in NoticeEvents)
            EventCenter.RemoveListener(name, OnRefreshNotice);
    }

    protected override void OnEnable() => _pointerHandle.PointerEventCallback += OnPointerEvent;
    protected override void OnDisable() => _pointerHandle.PointerEventCallback -= OnPointerEvent;

    public void SetOnClickCallback(Action<string>? callback) => _onClickCallback = callback;

    /// <summary>
    /// The type builds both names: News gives the text MainMenu.Item.News and the picture
    /// MainMenuIconNews. The fields are set first because RefreshNotice, at the end, reads the type
    /// and calls the callback.
    /// </summary>
    public void SetItem(string itemType, int index, Action? noticeCallback)
    {
        (_itemType, _index, _onNoticeCallback) = (itemType, index, noticeCallback);
        _itemName.Content = Language.GetText("MainMenu.Item." + itemType, true);
        _icon.Sprite = GlobalAssets.GetSprite(Global.Assets.CommonAtlas, "MainMenuIcon" + itemType);
        _icon.SetNativeSize();
        // Only even rows have a background. With the style below, rows 0, 2 and 4 keep the light
        // one, 6 and 8 get the dark one, and odd rows show none.
        _itemBg.Node.SetActive(index % 2 == 0);
        SetNameStyle(index >= FirstDarkIndex);
        RefreshNotice();
    }

    private void SetNameStyle(bool isDark)
    {
        if (isDark)
            _itemBg.Sprite = _darkRow;
        _itemName.Color = isDark ? Color.Parse("16578F") : Color.White;
        // Light text gets the outline, dark text the shadow. Either component may be missing and
        // is then skipped.
        var (outline, shadow) = (_itemName.Get<Outline>(), _itemName.Get<Shadow>());
        if (outline != null)
            (outline.Enabled, outline.Color) = (!isDark, Color.Parse("08629780"));
        if (shadow != null)
            (shadow.Enabled, shadow.Color) = (isDark, Color.Parse("A8D8FF80"));
    }

    private void OnRefreshNotice(object? _) => RefreshNotice();

    public void RefreshNotice()
    {
        // Null leaves the badge as it is, while 0 clears and hides it; a count of 3 shows "3".
        if (MenuItems.NoticeOf(_itemType) is { } count)
        {
            _newsNum.Content = count > 0 ? count.ToString(CultureInfo.InvariantCulture) : "";
            _notice.SetActive(count > 0);
        }
        // Has to come after the badge is switched, as the owner reads HasNotice straight away. It
        // is called even if the row has no count.
        _onNoticeCallback?.Invoke();
    }

    private void OnPointerEvent(PointEventData data)
    {
        // The click counts on release: Down only plays sound and effects, and Cancel removes the
        // effect without a click.
        switch (data.EventType)
        {
            case PointEventType.Down:
                AudioPlayer.Play(AudioNames.UIClick);
                PlayTouchAnimation();
                _clickEffect.SetActive(true);
                break;
            case PointEventType.Up:
                _clickEffect.SetActive(false);
                _onClickCallback?.Invoke(_itemType);
                break;
            case PointEventType.Cancel:
                _clickEffect.SetActive(false);
                break;
        }
    }

    private void PlayTouchAnimation()
    {
        // A quick second tap replaces the running wobble. From rest, the icon turns 10, then 20,
        // then 10 degrees in 0.1, 0.2 and 0.1 seconds, which keeps an even speed and ends upright.
        _iconTween?.Kill();
        _iconTween = Tween.Sequence(
            _icon.Node.RotateTo(10, 0.1f, Ease.Linear),
            _icon.Node.RotateTo(-10, 0.2f, Ease.Linear),
            _icon.Node.RotateTo(0, 0.1f, Ease.Linear)).OnEnd(() => _iconTween = null);
    }

    /// <summary>The rows come up one after another.</summary>
    public void PlayOnShowAnimat()
    {
        foreach (var part in new[] { _icon.Node, _itemName.Node })
        {
            Tween.KillOf(part);
            // Set at once, so the part stays unseen during its delay. Row 0 starts after 0.2
            // seconds, row 3 after 0.2 + 3 × 0.03 = 0.29.
            part.Scale = 0;
            part.ScaleTo(1, PopSeconds, Ease.OutBack).After(PopSeconds + PopGap * _index);
        }
    }
}
