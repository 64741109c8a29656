/*
 * Shows the player's pieces and the sets they make up, and lets a whole set be exchanged.
 * MagicTreeExchangePanel fills its child items by position from the shared MagicTreeData. A click
 * on a set's gift opens MagicTreeExchangeRewardPanel with that set as the parameter, and that
 * panel sends the request. InitView redraws the whole panel, while each MagicTreeExchangeItem also
 * redraws itself when a piece count changes. The atlas is loaded separately, so drawing has to
 * work while it is still null.
 */
namespace Snoutkin.Client;

/// <summary>A set of pieces: what is there stands in colour.</summary>
public sealed class MagicTreeExchangeItem : Component
{
    [Child("Gift")] private Button _giftBtn = null!;
    [Child("Gift/Shine")] private Node _shine = null!;
    [Child("Gift/RedDot")] private Node _redDot = null!;
    [Child("Need")] private Node _pieces = null!;
    /// <summary>
    /// Kept with the atlas from the last SetData, so that the item can redraw itself without the
    /// panel.
    /// </summary>
    private MagicTreePicRewardConfig? _data;
    private SpriteAtlas? _atlas;
    private List<Image> _pieceItem = [];

    protected override void Awake()
    {
        // Children without an Image are dropped, so a position here matches a position in the
        // set's id list.
        _pieceItem = [.. _pieces.Children.Select(static piece => piece.Get<Image>()).OfType<Image>()];
        // The set is read at the click, so one handler serves whatever set the item shows by then.
        _giftBtn.OnClick += () => UIManager.Open(WinID.MagicTreeExchangeRewardPanel, _data);
        this.Hear(EventNames.MagicTreePieceNumChanged, OnNumChanged);
    }
    private void OnNumChanged(object? _)
    {
        // The event can come before the first SetData. It carries a count but no piece id, so the
        // whole set is drawn again.
        if (_data != null)
            SetData(_data, _atlas);
    }

    public void SetData(MagicTreePicRewardConfig set, SpriteAtlas? atlas)
    {
        (_data, _atlas) = (set, atlas);
        var tree = MagicTreeMgr.Instance.MagicTreeData;
        for (int i = 0; i < _pieceItem.Count; i++)
        {
            // For the set 1_2_3 the first three images show pieces 1, 2 and 3; further images get
            // null and are hidden.
            string? id = set.PicIdList.ElementAtOrDefault(i);
            _pieceItem[i].Node.SetActive(id != null);
            if (id == null)
                continue;
            _pieceItem[i].Sprite = atlas?.Get("exchange_prop_" + id);
            // ShowNum includes power babies: a piece with none of its own and one power baby has 1
            // and stands in colour. A piece that is not found is grey.
            _pieceItem[i].Look = tree.PieceOf(id) is { ShowNum: > 0 } ? Look.Normal : Look.Grey;
        }
        bool isWhole = tree.HasAll(set);
        _shine.SetActive(isWhole);
        _redDot.SetActive(isWhole);
    }
}

/// <summary>The pieces that presents have brought, and what whole sets are worth.</summary>
public sealed class MagicTreeExchangePanel : UIWin
{
    private const float FlightSeconds = .4f;

    [Child("Panel/Content/Banner")] private Image _bannerImg = null!;
    [Child("Panel/Content/Dates")] private Text _activityTimeText = null!;
    [Child("Panel/Content/Pieces")] private Node _pieces = null!;
    [Child("Panel/Content/Sets")] private Node _sets = null!;
    [Child("Panel/Content/Joker")] private Button _magicTreePieceBtn = null!;
    [Child("Panel/Content/Joker/Count")] private Text _powerbabyNumText = null!;
    [Child("Menu")] private Node _menuContainer = null!;
    [Child("Menu/Mask")] private Button _menuContainerBtn = null!;
    [Child("Menu/Menu")] private MagicTreePieceItemMenu _menu = null!;
    [Child("Jokers")] private Node _powerbabyUseView = null!;
    [Child("Jokers/Dimmer")] private Button _blackBtn = null!;
    [Child("Jokers/View/Pieces")] private Node _powerbabyPieces = null!;
    [Child("Flying")] private Image _animatorIcon = null!;
    /// <summary>
    /// The three lists are collected once in OnAwake; afterwards the items are only refilled, shown
    /// or hidden.
    /// </summary>
    private List<MagicTreePieceItem> _pieceItems = [];
    private List<MagicTreeExchangeItem> _exchangeItems = [];
    private List<MagicTreePowerBabyUseItem> _powerbabyUseItems = [];
    private SpriteAtlas? _atlas;

    /// <summary>
    /// Looked up at each use, since the manager replaces its first tree when it awakes.
    /// </summary>
    private static MagicTreeData Tree => MagicTreeMgr.Instance.MagicTreeData;

    protected override void OnAwake()
    {
        base.OnAwake();
        _pieceItems = _pieces.GetAllInChildren<MagicTreePieceItem>();
        _exchangeItems = _sets.GetAllInChildren<MagicTreeExchangeItem>();
        _powerbabyUseItems = _powerbabyPieces.GetAllInChildren<MagicTreePowerBabyUseItem>();
        _menuContainerBtn.OnClick += () => _menuContainer.SetActive(false);
        _blackBtn.OnClick += () => _powerbabyUseView.SetActive(false);
        _magicTreePieceBtn.OnClick += ShowJokers;
        var assets = MagicTreeAssetsMgr.Instance;
        StartRoutine(assets.LoadMagicTreeExhcnageBanner(banner => _bannerImg.Sprite = banner));
        // The atlas can arrive after OnOpen has drawn the panel, so everything is drawn again with
        // it.
        StartRoutine(assets.LoadMagicTreeSpriteatlas(atlas =>
        {
            _atlas = atlas;
            InitView();
        }));
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        AddListener(EventNames.MagicTreePieceItemClick, OnPieceClick);
        AddListener(EventNames.MagicTreePieceMenuBtnClick, _ => _menuContainer.SetActive(false));
        AddListener(EventNames.MagicTreePowerbabyUse, OnJokerUsed);
        AddListener(EventNames.MagicTreeSendPropSuccese, _ => InitView());
        // A window that opens again must not show a menu, a choice or a flying picture from the
        // last time.
        foreach (var part in (Node[])[_menuContainer, _powerbabyUseView, _animatorIcon.Node])
            part.SetActive(false);
        InitView();
        // The panel is drawn from known data first and again after the answer. The routine does
        // not run on the window, which may be gone by then, hence the check for IsAlive.
        CoroutineProxy.Start(MagicTreeMgr.Instance.RequestRefreshBox(isOk =>
        {
            if (isOk && this.IsAlive())
                InitView();
        }));
    }

    /// <summary>
    /// Can be repeated at will, as it only sets texts and refills the items.
    /// </summary>
    private void InitView()
    {
        _activityTimeText.Content = StringUtils.FormatLanguage("MagicTree.Activity.Time.Text", Tree.ActionStartTime, Tree.ActionEndTime);
        _powerbabyNumText.Content = "×" + Tree.PowerBabyNum;
        Fill(_pieceItems, Tree.PicItemList, (item, piece) => item.SetData(piece, _atlas));
        Fill(_exchangeItems, Tree.PicRewardConfigList, (item, set) => item.SetData(set, _atlas));
    }

    /// <summary>
    /// Pairs items and data by position. With 6 items and 4 entries, the last two items are hidden;
    /// entries beyond the number of items are not shown.
    /// </summary>
    private static void Fill<TItem, TData>(List<TItem> items, List<TData> list, Action<TItem, TData> fill) where TItem : Component
    {
        for (int i = 0; i < items.Count; i++)
        {
            items[i].Node.SetActive(i < list.Count);
            if (i < list.Count)
                fill(items[i], list[i]);
        }
    }

    private void OnPieceClick(object? arg)
    {
        if (arg is not MagicTreePieceItemData tapped)
            return;
        _menuContainer.SetActive(true);
        // The tap is a screen point and has to be turned into the container's own coordinates.
        _menu.Node.LocalPosition = Screens.ScreenToLocal(_menuContainer, tapped.pos);
        _menu.SetData(tapped.data);
    }

    private void ShowJokers()
    {
        // Needs a spare power baby and a piece with a ShowNum of 0. TrueForAll is true for an
        // empty list, so the tip also comes while there are no pieces.
        if (Tree.PowerBabyNum < 1 || Tree.PicItemList.TrueForAll(static piece => piece.ShowNum > 0))
        {
            TopTip.Show(Language.GetText("MagicTree.PowerBaby.Use.Tips2"));
            return;
        }
        _powerbabyUseView.SetActive(true);
        // A piece that a power baby already stands in for has a ShowNum of at least 1 and is not
        // offered again.
        Fill(_powerbabyUseItems, Tree.PicItemList.FindAll(static piece => piece.ShowNum == 0), (item, piece) => item.SetData(piece, _atlas));
    }

    /// <summary>The picture flies to its piece.</summary>
    private void OnJokerUsed(object? arg)
    {
        _powerbabyUseView.SetActive(false);
        // The item is found by piece id; without a match the choice still closes, but nothing
        // flies.
        if (arg is not MagicTreePieceItemData used || _pieceItems.FindLast(item => item.GetPicItemData().PicId == used.data.PicId) is not { } target)
            return;
        var icon = _animatorIcon.Node;
        _animatorIcon.Sprite = _atlas?.Get("exchange_prop_" + used.data.PicId);
        icon.SetActive(true);
        // Both ends are turned into the coordinates of the icon's parent, because the flight sets
        // LocalPosition.
        Vec2 start = Screens.ScreenToLocal(icon.Parent!, used.pos), end = icon.Parent!.WorldToLocal(target.Node.Position);
        // The middle point bends the path: from (0, 0) to (100, 80) it is (80, 0), so the picture
        // sets off level and then turns to the piece. The count is read and shown only when the
        // sequence ends.
        Tween.Sequence(
            Tween.Value(0, 1, FlightSeconds, t => icon.LocalPosition = Bezier.GetPoint(start, (end.X - 20, start.Y), end, t), Ease.InSine),
            Tween.Call(() => icon.SetActive(false)),
            target.Node.ScaleTo(1.15f, .02f),
            target.Node.ScaleTo(1, .04f)).Of(icon).OnEnd(() => _powerbabyNumText.Content = "×" + Tree.PowerBabyNum);
    }
}

/// <summary>What a set is exchanged for.</summary>
public sealed class MagicTreeExchangeRewardPanel : UIWin
{
    [Child("Prizes/Take")] private Button _exchangeBtn = null!;
    [Child("Prizes/Show")] private PrizeShow _rewards = null!;
    private MagicTreePicRewardConfig? _data;

    private static MagicTreeData Tree => MagicTreeMgr.Instance.MagicTreeData;

    protected override void OnAwake()
    {
        base.OnAwake();
        _exchangeBtn.OnClick += Exchange;
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        // A parameter of another type gives null: the button is locked, no prizes are shown, and
        // Exchange sends nothing.
        _data = openParams as MagicTreePicRewardConfig;
        Utils.SetButtonLocked(_exchangeBtn, _data == null || !Tree.HasAll(_data));
        _rewards.Show(_data?.RewardItemList ?? []);
    }

    private void Exchange()
    {
        // Closes without waiting for the answer. The reward or the refusal tip is shown by the
        // manager, and the sets redraw through the piece event.
        CloseWithoutParam();
        if (_data is { } set)
            MagicTreeMgr.Instance.GetMagicTreeExchangeReward(set.rewardKey, null);
    }
}
