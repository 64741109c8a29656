/*
 * Shows the player's coins, diamonds, stars and shields, and moves the two bars that hold them in
 * and out of view. Awake finds the slots, fills the counters and then subscribes to the events
 * that keep them up to date. Start records where the bars rest, and PlayMoveBackView brings them
 * back there. Coins and stars may lag behind the real numbers on purpose: coins wait for the time
 * set by ExpectCoins, and stars climb by one with each GotStar event.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>How the main screen leaves the view.</summary>
public enum UIMainMoveAnimatType { Horizontal = 0, Vertical = 1 }

/// <summary>The counters that frame the wheel and the island: coins, stars, diamonds and shields.</summary>
public sealed partial class UIMain : Component
{
    internal const int OverPopupOrder = 201;

    private const float MoveSeconds = 0.5f, OutHeight = 150, StarEffectSeconds = 2;

    [Child("Left")] private Node _left = null!;
    [Child("Right")] private Node _right = null!;
    [Child("Left/Money")] private UserAssetNode _money = null!;
    [Child("Right/Diamond")] private UserAssetNode _diamond = null!;
    [Child("Left/StarInfo/Star")] private Text _starText = null!;
    [Child("Left/StarInfo/Shadow/Icon")] private Node _starIcon = null!;
    [Child("Left/Icon")] private Node _coinIcon = null!;
    [Child("Right/Icon")] private Node _diamondIcon = null!;
    [Child("Left/Bg")] private Node _moneyBack = null!;
    [Child("Left/Shine")] private Image _shine = null!;
    [Child("Left/Button")] private Button _moneyButton = null!;
    [Child("Right/Button")] private Button _diamondButton = null!;
    [Child("StarEffect")] private Template _starEffectTemplate = null!;
    private Group _render = null!;
    /// <summary>
    /// Infinity stands for a home that isn't recorded yet; Start sets both, so the bars must not be
    /// moved back before it.
    /// </summary>
    private Vec2 _lOriginPosition = float.PositiveInfinity, _rOriginPosition = float.PositiveInfinity;
    /// <summary>
    /// The count on show, which may be below the real one while stars are flying.
    /// </summary>
    private long _starNum;
    /// <summary>
    /// A moment in GameTime, not a duration; at the default of zero, money changes are shown at
    /// once.
    /// </summary>
    private double _coinsLandAt;

    private static UserData Player => Global.UserData;

    private (string Name, Action<object?> Handler)[] Listeners =>
    [
        (EventNames.MoneyChanged, OnMoneyChanged),
        (EventNames.DiamondChanged, OnDiamondChanged),
        (EventNames.StarChanged, OnStarChanged),
        (EventNames.GotStar, OnGotStar),
        (EventNames.ShieldChanged, OnShieldChanged),
        (EventNames.SVIPValueChange, OnShieldChanged),
        (EventNames.ShieldAttackBroken, OnShieldAttackBroken),
        (EventNames.OnShieldSkinInfoBack, OnShieldSkinInfoBack),
        (EventNames.OnShieldSkinChangedShowMain, OnShieldSkinChangedShowMain),
        (EventNames.RefreshMainEntranceUI, _ => ShowStoreButtons()),
    ];

    public Vec2 StarPosition => _starIcon.Position;
    public Vec2 CoinPosition => _left.Position;

    protected override void Awake()
    {
        _render = Node.GetOrAdd<Group>();
        // Must come before SetContent, because SetShield walks the lists that are filled here.
        FindShieldSlots();
        _moneyButton.OnClick += () => OpenStore(StoreTabType.Money);
        _diamondButton.OnClick += () => OpenStore(StoreTabType.Diamond);
        _shieldsBtn.OnClick += OnShieldsClick;
        SetContent();
        RegisterTargets();
        foreach (var (name, handler) in Listeners)
            this.Hear(name, handler);
    }

    private void RegisterTargets()
    {
        GuideMgr.Instance.SetTarget(GuideTargetID.Money, _moneyBack, GuideTargetType.UI);
        var collecting = CommonAnimationHelper.Instance;
        collecting.RegisterDefaultTarget(PropertyNames.Energy, Node);
        // Collected stars and coins fly to the small icons, while energy has the whole screen node
        // as its target.
        collecting.RegisterDefaultTarget(PropertyNames.Star, _starIcon);
        collecting.RegisterDefaultTarget(PropertyNames.Money, _coinIcon);
        collecting.RegisterDefaultTarget(PropertyNames.Diamond, _diamondIcon);
    }

    protected override void Start()
    {
        // Kept out of Listeners because it is heard once and then removed by hand.
        EventCenter.AddListener(EventNames.SafeAreaAdapterEvent, OnSafeAreaAdapted);
        RecordHome();
    }

    /// <summary>A notch moves the bars once; where they are then is their home.</summary>
    private void OnSafeAreaAdapted(object? _)
    {
        // Removed at the first call: a later event could come while the bars are away, and that
        // place would then be recorded as home.
        EventCenter.RemoveListener(EventNames.SafeAreaAdapterEvent, OnSafeAreaAdapted);
        RecordHome();
    }

    /// <summary>
    /// Takes the bars wherever they stand at this moment, so it must run while they are at rest.
    /// </summary>
    private void RecordHome() => (_lOriginPosition, _rOriginPosition) = (_left.LocalPosition, _right.LocalPosition);

    protected override void OnEnable() => ShowSkinSprites();

    /// <summary>
    /// The event may not have come during the life of the screen, and then the listener is still
    /// there to be removed.
    /// </summary>
    protected override void OnDestroy() => EventCenter.RemoveListener(EventNames.SafeAreaAdapterEvent, OnSafeAreaAdapted);

    public void SetContent()
    {
        // Sets the numbers directly, without the tween that the change handlers use.
        _money.SetValue(Player.Money.ValueOnShow);
        _diamond.SetValue(Player.Diamond.ValueOnShow);
        ShowStars(Player.Star.Value);
        SetShield();
        ShowStoreButtons();
    }

    /// <summary>The store opens after the novice guide, as all doors do.</summary>
    private void ShowStoreButtons()
    {
        _moneyButton.Node.SetActive(!Global.IsNoviceGuide());
        _diamondButton.Node.SetActive(!Global.IsNoviceGuide());
    }

    private void ShowStars(long count)
    {
        _starNum = count;
        _starText.Content = count.ToString(System.Globalization.CultureInfo.InvariantCulture);
    }

    /// <summary>Coins are on their way: the counter waits for the first of them.</summary>
    public void ExpectCoins(float seconds) => _coinsLandAt = GameTime.Now + seconds;

    private void OnMoneyChanged(object? _)
    {
        // The time left until the first coin lands. After ExpectCoins(1.5) at second 10, a change
        // at 10.2 waits 1.3 seconds. The delayed call comes through here again, so a newer
        // ExpectCoins makes it wait once more.
        float wait = (float)(_coinsLandAt - GameTime.Now);
        if (wait > 0)
            Utils.DelayCall(() => OnMoneyChanged(null), wait);
        else if (this.IsAlive())
            CountCoins();
    }

    /// <summary>A golden line shines around the counter while coins arrive.</summary>
    private void CountCoins()
    {
        // Must be read before TweenTo, which sets the counter off towards the new number. Spending
        // moves the number too, but without the shine.
        bool isGain = Player.Money.ValueOnShow > _money.Value;
        _money.TweenTo(Player.Money.ValueOnShow);
        if (!isGain)
            return;
        // A second gain within the shine restarts it; otherwise the old fade-out would work
        // against the new fade-in.
        Tween.KillOf(_shine);
        Tween.Sequence(_shine.FadeTo(1, .1f), Tween.Wait(.7f), _shine.FadeTo(0, .3f)).Of(_shine);
    }

    private void OnDiamondChanged(object? _) => _diamond.TweenTo(Player.Diamond.ValueOnShow);
    private void OnShieldChanged(object? _) => SetShield();

    private void OnStarChanged(object? _)
    {
        // Jumps straight to the full count, unlike OnGotStar, which adds one star at a time.
        ShowStars(Player.Star.Value);
        Player.StarNum = Player.Star.ValueInt;
    }

    /// <summary>One of the stars that are flying here has arrived: the counter climbs behind the real number.</summary>
    private void OnGotStar(object? _)
    {
        // With 5 on show and 7 in truth, three arrivals give 6, 7 and 7, so an extra event can't
        // lift the counter above the real number.
        ShowStars(_starNum < Player.Star.realValue ? _starNum + 1 : _starNum);
        var effect = _starEffectTemplate.Create(_starIcon);
        effect.LocalPosition = 0;
        Utils.DelayCall(effect.Destroy, StarEffectSeconds);
    }

    public void OpenStore(StoreTabType type)
    {
        // The buttons are hidden during the novice guide, but this method is public, so it checks
        // again.
        if (!GameStateMgr.Instance.UIMainEnabled || Global.IsNoviceGuide())
            return;
        StartRoutine(JumpInfoHelper.Jump(JumpType.Store, JumpFormType.None, new StorePopupParams(type, false, ["4", "0", "0"])));
    }

    /// <summary>Draws the counters above the popups, or back in their place.</summary>
    public void SetOverPopup(bool isOverPopup)
    {
        // The canvas itself tells whether the counters are raised: a second call with true adds no
        // other, and a call with false without one does nothing.
        var own = Get<Canvas>();
        if (isOverPopup && own == null)
            Node.Add(new Canvas { OverrideSorting = true, SortingOrder = OverPopupOrder });
        else if (!isOverPopup)
            own?.Remove();
    }

    public IEnumerator PlayMoveOutView(UIMainMoveAnimatType type)
    {
        // Also stops a way back that is still running, so the slide starts from wherever the bars
        // are.
        KillMoves();
        bool isVertical = type == UIMainMoveAnimatType.Vertical;
        if (isVertical)
        {
            _left.MoveYTo(OutHeight, MoveSeconds, Ease.InSine);
            _right.MoveYTo(OutHeight, MoveSeconds, Ease.InSine);
        }
        else
        {
            // Each bar leaves by its own side, a full canvas width away.
            _left.MoveXTo(-Global.CanvasSize.X, MoveSeconds, Ease.InSine);
            _right.MoveXTo(Global.CanvasSize.X, MoveSeconds, Ease.InSine);
        }
        // Passes one frame and not the 0.5 seconds of the slide: a caller that needs the bars gone
        // has to wait for that itself. The vertical way also switches the group off after this
        // frame.
        yield return null;
        if (isVertical)
            UIManager.ToggleCanvasGroupShow(_render, false);
    }

    public IEnumerator PlayMoveBackView()
    {
        KillMoves();
        // Undoes the switch-off of a vertical exit; after a horizontal one the group was still on.
        UIManager.ToggleCanvasGroupShow(_render, true);
        // Moves both axes, so the same way back serves a horizontal and a vertical exit.
        _left.LocalMoveTo(_lOriginPosition, MoveSeconds, Ease.OutCubic);
        _right.LocalMoveTo(_rOriginPosition, MoveSeconds, Ease.OutCubic);
        yield return null;
    }

    /// <summary>Two opposite moves at once would leave the bars halfway.</summary>
    private void KillMoves()
    {
        Tween.KillOf(_left);
        Tween.KillOf(_right);
    }
}
