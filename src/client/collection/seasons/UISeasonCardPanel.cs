/*
 * Lists the running season first, as a SeasonView, and the other seasons below it, as
 * SeasonCardGroupListItem. Opening starts GetData, which fetches the season if it is missing;
 * InitList then fills _itemList and rebuilds the virtual list, whose callbacks read the entries by
 * index. InitList and CheckIsSeasonView must agree on what stands at position 0, and both rely on
 * HasSeason for it, so change them together.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>All seasons: the running one, then those before it.</summary>
public sealed class UISeasonCardPanel : UIWin
{
    [Child("Panel/Help")] private Button _helpBtn = null!;
    [Child("Panel/Content/List")] private VirtualList _vList = null!;
    [Child("Panel/Content/Stars")] private Button _starInfoBtn = null!;
    [Child("Panel/Content/Stars/Text")] private Text _starNumText = null!;
    private readonly List<List<GuardCardGroupData>> _itemList = [];
    private ActivityData? _seasonData;

    /// <summary>
    /// Needs both the activity with time left and the server's answer; InitList relies on the
    /// second part when it reads the season's number.
    /// </summary>
    private bool HasSeason => _seasonData is { LeftSecond: >= 1 } && SeasonCardMgr.Instance.seasonInfo != null;

    protected override void OnAwake()
    {
        base.OnAwake();
        _starInfoBtn.OnClick += static () => TopTip.Show(Language.GetText("SeasonCard.GetStar.Tips"));
        _helpBtn.OnClick += static () => UIManager.Open(WinID.UICommonHelpPanel, new UICommonHelpPanelParam(Language.GetText("SeasonCard.MainPanel.Rule")));
        _vList.GetItemPrefabIndex = i => CheckIsSeasonView(i) ? 1 : 0;
        _vList.OnRequestItem = item =>
        {
            // Whichever of the two components the item's prefab lacks comes back null, and its
            // line does nothing.
            item.gameObject.Get<SeasonView>()?.SetContent(_itemList[item.Index]);
            item.gameObject.Get<SeasonCardGroupListItem>()?.SetData(_itemList[item.Index]);
        };
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        _seasonData = ActivityCenterMgr.Instance.GetActivityData(ActivityName.SeasonCard);
        StartRoutine(GetData());
    }

    private IEnumerator GetData()
    {
        // Only a season that is running but not yet known is waited for; otherwise the list is
        // built at once from what is loaded.
        if (_seasonData is { LeftSecond: > 0 } && SeasonCardMgr.Instance.seasonInfo == null)
            yield return GameStateUtils.ActiveLoadingUntil(SeasonCardMgr.Instance.GetData());
        _starNumText.Content = StringUtils.Format("+{0}", GuardCardMgr.Instance.GetCollectedCardStar(true));
        InitList();
    }

    private bool CheckIsSeasonView(int position) => position == 0 && HasSeason;

    private void InitList()
    {
        _itemList.Clear();
        var seasons = SeasonCardMgr.Instance;
        if (HasSeason)
            _itemList.Add(GuardCardMgr.Instance.GetCurSeasonCardGroup());
        foreach (var (sid, ids) in seasons.seasonCardDict)
        {
            // The running season already stands at the front and would appear twice.
            if (HasSeason && sid == seasons.seasonInfo!.SID)
                continue;
            // Two kinds of sets drop out: those with an id above the highest open one, and those
            // the album has no data for, which become null and are removed by OfType.
            List<GuardCardGroupData> groups = [.. ids.Where(id => id <= seasons.GetMaxOpenSeasonId())
                .Select(static id => GuardCardMgr.Instance.cardGroupDict.GetValueOrDefault(id)).OfType<GuardCardGroupData>()];
            // An empty entry must not get in, since the list item reads its first set to find the
            // title.
            if (groups.Count > 0)
                _itemList.Add(groups);
        }
        _vList.Rebuild(_itemList.Count);
    }
}

/// <summary>The sets of a season that is over.</summary>
public sealed class SeasonCardGroupListItem : Component
{
    private const float TitleHeight = 66, RowHeight = 196, TileWidth = 189;

    [Child("Bar/Text")] private Text _titleText = null!;
    [Child("Sets")] private Node _sets = null!;
    [Child("Tile")] private Template _tile = null!;
    private readonly List<GuardCardGroupItem> _tiles = [];

    public void SetData(List<GuardCardGroupData> list)
    {
        _titleText.Content = SeasonCardMgr.Instance.TitleOf(SeasonCardMgr.Instance.GetSidByGroupId(list[0].GroupId));
        _tiles.Fit(_tile, _sets, list, static (tile, group) => tile.SetData(group));
        // Sets fill the rows from the left. If Slots is 3, the set at i = 4 has column 1 and so x
        // = 0, and -4 / 3 is cut to -1, which puts it one row down at y = -196.
        for (int i = 0; i < list.Count; i++)
            _tiles[i].Node.LocalPosition = ((i % GuardCardGroupListItem.Slots - 1) * TileWidth, -i / GuardCardGroupListItem.Slots * RowHeight);
        // Rounds up, so that a row begun counts in full: with 3 slots, 4 sets need (4 + 2) / 3 = 2
        // rows and a height of 66 + 2 * 196 = 458.
        int rows = (list.Count + GuardCardGroupListItem.Slots - 1) / GuardCardGroupListItem.Slots;
        Node.SizeDelta = (Node.SizeDelta.X, TitleHeight + rows * RowHeight);
    }
}
