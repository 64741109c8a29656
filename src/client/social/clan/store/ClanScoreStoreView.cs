/*
 * Offers products for clan points on up to two shelves, one for the running event and a lasting
 * one. GetData shows the scores and, until a load has succeeded, asks PurchaseMgr's service for
 * the products; FillShelves splits them into _clanStoreList, which the virtual list reads through
 * its callbacks. Events then keep the scores current and have the shelves rebuilt. A tap on a
 * product arrives as ClanStoreItemClick and ends in a hint or in the purchase dialog.
 */
using System.Globalization;

namespace Snoutkin.Client;

public enum ClanStoreGroupType { None = 0, Convention = 1, LimitTime = 2 }

/// <summary>A shelf of the clan's store.</summary>
public sealed record ClanStoreData(ClanStoreGroupType group, List<ProductItemData> productList);

/// <summary>What members get for the points they have earned for the clan.</summary>
public sealed class ClanScoreStoreView : ClanTabView
{
    private const int CellsInRow = 3;
    private const float CellHeight = 236, PlainMargin = 16, LimitMargin = 92;

    private static readonly List<string> s_report = ["0", "0", "0"];

    [Child("Contribute/Text")] private Text _contributesText = null!;
    [Child("Contribute")] private Button _contributesBtn = null!;
    [Child("LimitTime/Text")] private Text _limitTimeScoreText = null!;
    [Child("LimitTime")] private Button _limitTimeBtn = null!;
    [Child("Desc")] private Node _descText = null!;
    [Child("List")] private VirtualList _vList = null!;

    private readonly List<ClanStoreData> _clanStoreList = [];
    private List<ProductItemData>? _exchangeList;

    private void OnContributeChangeHandler(object? score) => _contributesText.Content = score?.ToString() ?? "";
    private void OnClanLimitTimeScoreChangeHandler(object? score) => _limitTimeScoreText.Content = score?.ToString() ?? "";

    protected override void Awake()
    {
        _contributesBtn.OnClick += static () => OpenScores(ClanScoreType.Contribute);
        _limitTimeBtn.OnClick += static () => OpenScores(ClanScoreType.LimitTime);
        _vList.GetItemPrefabIndex = index => _clanStoreList[index].group == ClanStoreGroupType.LimitTime ? 1 : 0;
        // The same height goes to the list and to the row, so the space reserved and the size the
        // row gives itself agree.
        _vList.GetItemSize = index => HeightOf(_clanStoreList[index]);
        _vList.Fill(() => _clanStoreList, (ClanStoreGroup row, ClanStoreData data) => row.SetData(data, HeightOf(data)));
        this.Hear(EventNames.ContributeChangeEvent, OnContributeChangeHandler);
        this.Hear(EventNames.ClanLimitTimeScoreChangeEvent, OnClanLimitTimeScoreChangeHandler);
        this.Hear(EventNames.ClanStoreItemClick, OnClanStoreItemClickHandler);
        // What was sold out can be had again on a new day.
        this.Hear(EventNames.OnProductRequestServerBack, _ =>
        {
            if (_exchangeList != null)
                FillShelves(_exchangeList, ClanMgr.IsLimitTimeRunning);
        });
    }

    /// <summary>
    /// Rounds up to full rows: 7 products make (7 + 2) / 3 = 3 rows, so 708 plus 16 or, for the
    /// event, 92. An empty shelf has 2 / 3 = 0 rows and keeps just the margin.
    /// </summary>
    private static float HeightOf(ClanStoreData shelf) =>
        (shelf.productList.Count + CellsInRow - 1) / CellsInRow * CellHeight + (shelf.group == ClanStoreGroupType.LimitTime ? LimitMargin : PlainMargin);

    private static void OpenScores(ClanScoreType type) => UIManager.Open(WinID.UIScoreLeaderboardPanel, type);

    protected override void GetData(Action onDone)
    {
        // Read once and handed on to the callback, so button, description and shelves agree even
        // if the event ends while loading.
        bool isRunning = ClanMgr.IsLimitTimeRunning;
        _descText.SetActive(!isRunning);
        _limitTimeBtn.Node.SetActive(isRunning);
        _contributesText.Content = (ClanMgr.Instance.SelfClanData?.Contribution ?? 0).ToString(CultureInfo.InvariantCulture);
        _limitTimeScoreText.Content = (ClanMgr.Instance.SelfClanData?.ClanLimitTimeScore ?? 0).ToString(CultureInfo.InvariantCulture);
        if (_exchangeList != null)
        {
            onDone();
            return;
        }
        CoroutineProxy.Start(PurchaseMgr.Instance.GetService(service =>
        {
            if (service == null)
                onDone();
            service?.GetExchangeList((isLoaded, products) =>
            {
                // Ends the waiting on failure as well; _exchangeList then stays null, so the next
                // GetData tries again.
                onDone();
                if (isLoaded && this.IsAlive())
                    FillShelves(products, isRunning);
            });
        }));
    }

    private void FillShelves(List<ProductItemData> products, bool isRunning)
    {
        _exchangeList = products;
        _clanStoreList.Clear();
        if (isRunning)
            _clanStoreList.Add(new ClanStoreData(ClanStoreGroupType.LimitTime, GetProductList(ProductItemType.ClanLimitTimeExchange, products)));
        _clanStoreList.Add(new ClanStoreData(ClanStoreGroupType.Convention, GetProductList(ProductItemType.ClanExchangeProps, products)));
        _vList.Rebuild(_clanStoreList.Count);
    }

    /// <summary>
    /// Lowest clan level first, as LimitExtra is the level a product asks for; equal ones keep the
    /// order they came in.
    /// </summary>
    private static List<ProductItemData> GetProductList(ProductItemType type, List<ProductItemData> products) =>
        [.. products.Where(product => product.ProductItemType == type).OrderBy(static product => product.LimitExtra)];

    private void OnClanStoreItemClickHandler(object? args)
    {
        if (args is not ProductItemData product || ClanMgr.Instance.SelfClanData is not { } clan)
            return;
        // Whatever is not paid with contribution is measured against the event score.
        long points = product.PurchaseType == ProductPurchaseType.Contribution ? clan.Contribution : clan.ClanLimitTimeScore;
        // Checked before the points, so a sold-out product says so even to a member who is also
        // short of points. Points equal to the price are enough.
        if (product.RemainTimes == 0)
            TopTip.Show(Language.GetText("Clan.ScoreStore.Exchange.SoldOut", true), 2);
        else if (points < product.Price)
            TopTip.Show(Language.GetText("Clan.Points.NotEnough", true), 2);
        else if (!UIManager.Instance.IsWinOpened(WinID.BuyMultipleDialog))
            UIManager.Open(WinID.BuyMultipleDialog, new BuyMultipleDialogParams(product, s_report));
    }
}
