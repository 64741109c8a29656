/*
 * Fills the list on the two card pages. LoadCardPage starts the request, ShowCardPage sets the
 * number of rows, and the list then asks TemplateAt for each row's template and has ShowCardRow
 * fill it. Both choose their source by _lastTabType, so the row count must come from the same
 * page.
 */
namespace Snoutkin.Client;

// The pages with boxes of cards: those of the album for coins, those of the season for money.
public sealed partial class StorePopup
{
    private const int ShelfRow = 0, CountdownRow = 1, BoxRow = 2, SeasonRow = 3;

    private List<GuardBoxProductItemData> _guardBoxList = [];
    private List<ProductItemData?> _seasonBoxList = [];

    private bool IsCardPage => _lastTabType is StoreTabType.Box or StoreTabType.SeasonBox;

    /// <summary>
    /// On the box page a row is a countdown where its entry has the type Unknown. On the season
    /// page row 0 is the countdown, so row 1 shows box 0.
    /// </summary>
    private int TemplateAt(int row) => _lastTabType switch
    {
        StoreTabType.Box => _guardBoxList.ElementAtOrDefault(row)?.Type == GuardBoxType.Unknown ? CountdownRow : BoxRow,
        StoreTabType.SeasonBox => row == 0 ? CountdownRow : SeasonRow,
        _ => ShelfRow,
    };

    private void LoadCardPage(StoreTabType tabType)
    {
        _loadingGo.Node.SetActive(true);
        // False sorts before true and OrderBy keeps equals in order, so entries of type Unknown
        // come first and the boxes stay as the reply had them.
        if (tabType == StoreTabType.Box)
            // The event's time stands above the boxes that it fills.
            StartRoutine(GuardCardMgr.Instance.GetGuardBoxProductList(list => ShowCardPage(tabType, (_guardBoxList = [.. list.OrderBy(static box => box.Type != GuardBoxType.Unknown)]).Count)));
        else
            StartRoutine(SeasonCardMgr.Instance.GetSeasonBoxProductList(list => ShowCardPage(tabType, (_seasonBoxList = list).Count + 1)));
    }

    private void ShowCardPage(StoreTabType tabType, int rows)
    {
        // The player may have changed pages while the request ran, and one page's row count must
        // not be built on another.
        if (!this.IsAlive() || _lastTabType != tabType)
            return;
        _loadingGo.Node.SetActive(false);
        _vlist.Rebuild(rows);
    }

    private void ShowCardRow(VirtualListItem row)
    {
        string activity = _lastTabType == StoreTabType.Box ? ActivityName.CardsBoom : ActivityName.SeasonCard;
        row.gameObject.Get<StoreCardsBoomCountdownItem>()?.SetData(activity);
        if (_lastTabType == StoreTabType.Box)
            row.gameObject.GetInChildren<CardTreasureBoxItem>()?.SetData(_guardBoxList[row.Index]);
        else if (row.gameObject.Get<StoreSeasonCardItem>() is { } item)
            item.SetData(_seasonBoxList.ElementAtOrDefault(row.Index - 1), row.Index - 1, OnProductItemClick);
    }
}
