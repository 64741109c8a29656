/*
 * Runs the treasure draw window, which shows the bell count, the cells of the board, two
 * collections and an explore button for each ring. OnAwake finds the children and fills the
 * dictionaries once; OnOpen then takes the event's data and paints it through SetContent, which
 * relies on those dictionaries. The data may be null, and then the count is 0 and the items get
 * null. Buying bells and watching an ad both pass IsRunning first. OnOpen blocks scene swiping,
 * and OnClose must lift that block under the same channel.
 */
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>The treasure draw: the board with its three rings, the bells that open it, and the two collections.</summary>
public sealed partial class UITreasureDraw : UIWin
{
    private const string AdScene = SceneSubsidyNames.TreasureDraw;
    private const GameStateChannel Channel = GameStateChannel.TreasureDraw;

    [Child("Introduce")] private Button _introduceButton = null!;
    [Child("Own/Plus")] private Button _currencyPurchaseButton = null!;
    [Child("Own/Text")] private Text _currencyCountText = null!;
    [Child("Video")] private Button _advertisingButton = null!;
    [Child("Time/Text")] private Text _countdownText = null!;
    [Child("Board/Cells")] private Node _cellAnchorTrans = null!;
    [Child("Collections")] private Node _collectionAnchorTrans = null!;
    [Child("Explore")] private Node _exploreButtonAnchorTrans = null!;

    private readonly Dictionary<int, TreasureDrawCellItem> _cellItemDict = [];
    private readonly Dictionary<string, TreasureDrawCollectionItem> _collectionItemDict = [];
    private readonly Dictionary<TreasureDrawRoundType, TreasureDrawExploreButton> _exploreButtonDict = [];
    /// <summary>
    /// Lowest and highest cell id of each ring, gathered by SetCellItems from the cells that have
    /// data.
    /// </summary>
    private readonly Dictionary<TreasureDrawRoundType, int> _roundStartIdDict = [], _roundEndIdDict = [];
    private TreasureDrawActData? _data;

    protected override void OnAwake()
    {
        base.OnAwake();
        _introduceButton.OnClick += static () => UIManager.Open(WinID.UITreasureDrawIntroduce);
        _currencyPurchaseButton.OnClick += () => ShowQuickBuyWin("1");
        _advertisingButton.OnClick += OnAdvertisingButtonClicked;
        SceneSubsidyMgr.Instance.AddSceneSubsidyWatcher(AdScene, data => _advertisingButton.Node.SetActive(data?.IsCanPopup() == true), _advertisingButton.Node);
        CommonAnimationHelper.Instance.RegisterDynamicTarget(PropertyNames.TreasureDrawCurrency, _currencyCountText.Node);
        this.Hear(EventNames.TreasureDrawCurrencyCountChanged, _ => SetOwnCurrencyCount());
        // The node names are the ids that GetCellInfo is asked for later, so each must be an
        // integer, or the parse throws. Of two cells with the same name, the later one replaces
        // the earlier.
        foreach (var cell in _cellAnchorTrans.GetAllInChildren<TreasureDrawCellItem>())
            _cellItemDict[int.Parse(cell.Node.Name, CultureInfo.InvariantCulture)] = cell;
        Bind(0, PropertyNames.TreasureDrawTrophy);
        Bind(1, PropertyNames.TreasureDrawLamp);
        // The loop relies on the order of the enum: Inner and Center must lie between Outer and
        // Max, because SetExploreButtons looks up all three without a check. The child nodes must
        // bear the names of the enum members.
        for (var ring = TreasureDrawRoundType.Outer; ring < TreasureDrawRoundType.Max; ring++)
        {
            var button = _exploreButtonAnchorTrans.Find(ring.ToString())!.Get<TreasureDrawExploreButton>()!;
            button.Init(ring, SetExploreButtons, OnExploreButtonClicked);
            _exploreButtonDict[ring] = button;
        }
    }

    private void Bind(int child, string property)
    {
        var item = _collectionAnchorTrans.Children[child].Get<TreasureDrawCollectionItem>()!;
        item.Init(property);
        _collectionItemDict[property] = item;
    }

    protected override void OnWinDisable()
    {
        base.OnWinDisable();
        LeavePlay();
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        GameStateMgr.Instance.SceneFingerSwipEnabled.SetValue(false, Channel);
        _data = openParams as TreasureDrawActData;
        SetContent();
        // The delegate reads _data anew at each call, and no data counts as no time left.
        this.CountDown(_countdownText, () => _data?.LeftSecond ?? 0, write: StringUtils.SecondToHMS);
    }

    protected override void OnClose()
    {
        base.OnClose();
        GameStateMgr.Instance.SceneFingerSwipEnabled.SetValue(true, Channel);
    }

    private void SetContent()
    {
        SetOwnCurrencyCount();
        SetCollections();
        SetCellItems();
        SetExploreButtons();
    }

    private void SetOwnCurrencyCount() => _currencyCountText.Content = (_data?.CurrencyCount ?? 0).ToString(CultureInfo.InvariantCulture);

    private void SetCollections()
    {
        foreach (var (property, item) in _collectionItemDict)
            item.SetItem(_data?.GetCollectionInfo(property));
    }

    private void SetCellItems()
    {
        foreach (var (id, item) in _cellItemDict)
        {
            var info = _data?.GetCellInfo(id);
            item.SetItem(info);
            if (info == null)
                continue;
            // The bounds do not depend on the order of the cells: ids 5, 3 and 9 of one ring give
            // the starts 5, 3, 3 and the ends 5, 5, 9. The default is the id itself, so the first
            // cell sets both bounds. Bounds from an earlier call stay and can only widen here.
            _roundStartIdDict[info.RoundType] = Math.Min(id, _roundStartIdDict.GetValueOrDefault(info.RoundType, id));
            _roundEndIdDict[info.RoundType] = Math.Max(id, _roundEndIdDict.GetValueOrDefault(info.RoundType, id));
        }
    }

    /// <summary>
    /// Inner and Center show when they can be explored, and Outer gives way only when both can.
    /// With Inner alone open, Inner and Outer show; without data, Outer alone does.
    /// </summary>
    private void SetExploreButtons()
    {
        bool center = CanExplore(TreasureDrawRoundType.Center), inner = CanExplore(TreasureDrawRoundType.Inner);
        Set(TreasureDrawRoundType.Center, center);
        Set(TreasureDrawRoundType.Inner, inner);
        Set(TreasureDrawRoundType.Outer, !(center && inner));

        void Set(TreasureDrawRoundType ring, bool isActive) => _exploreButtonDict[ring].SetActive(isActive, _data?.GetRoundInfo(ring));
    }

    /// <summary>
    /// The first test holds only when _data is set, so the second can use it without a null check.
    /// </summary>
    private bool CanExplore(TreasureDrawRoundType ring) => _data?.GetRoundInfo(ring)?.IsEffective() == true && _data.IsRoundCanExplore(ring);

    /// <returns>Whether the event still runs; the player hears when it does not.</returns>
    private bool IsRunning()
    {
        if (_data is { IsActive: true })
            return true;
        TopTip.Show(_data?.HasOverTips ?? "");
        return false;
    }

    /// <param name="reportTriggerTime">"0" when an exploration lacked bells, "1" when the player asked.</param>
    private void ShowQuickBuyWin(string reportTriggerTime)
    {
        // IsRunning has proved that _data is set, which the null-forgiving marks below rely on.
        if (IsRunning())
            StartRoutine(UIActivityQuickBuy.Show(WinID.UITreasureDrawQuickBuy,
                new UIActivityQuickBuy.OpenParam(_data!, _data!.GetProductInfoList(), ReportModule2.TreasureDraw, reportTriggerTime, _data.ThemePackTab, 0)));
    }

    private void OnAdvertisingButtonClicked()
    {
        if (IsRunning())
            SceneSubsidyMgr.Instance.Trigger(AdScene);
    }
}
