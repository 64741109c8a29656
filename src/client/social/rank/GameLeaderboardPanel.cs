/*
 * Adds a podium and a note for players without a place to the ranking of GameRankPanel. Rows
 * arrive through OnGetRankHandle, whose base version stores them and calls InitView.
 */
namespace Snoutkin.Client;

/// <summary>A ranking with the first three on a podium. Whoever has no place is told so.</summary>
public abstract class GameLeaderboardPanel : GameRankPanel
{
    private static readonly string[] Badges = ["RankFirst", "RankSecond", "RankThird"];

    [Child("Panel/Content/Podium")] private Node _podium = null!;
    private List<RankTopThreeItem> _topThreeItems = [];

    protected override void OnAwake()
    {
        base.OnAwake();
        _topThreeItems = _podium.GetAllInChildren<RankTopThreeItem>();
    }

    /// <summary>
    /// Looks for the player in the list alone; if absent, the own data is null.
    /// </summary>
    protected void OnGetRankHandle(List<RankItemData> list) => OnGetRankHandle(list, GetSelfRankData(list));

    protected override void InitView()
    {
        base.InitView();
        InitTopThreeItem();
        InitSelfRank();
    }

    private void InitTopThreeItem()
    {
        // Badges are taken by position, so the podium may hold at most three items. With two rows,
        // the third item is hidden and cleaned.
        for (int i = 0; i < _topThreeItems.Count; i++)
        {
            _topThreeItems[i].Node.SetActive(i < _list.Count);
            _topThreeItems[i].SetBG(Badges[i]);
            if (i < _list.Count)
                _topThreeItems[i].SetData(_list[i]);
            else
                _topThreeItems[i].CleanView();
        }
    }

    /// <summary>
    /// The order matters: the base has just hidden the row if the player has no data, and that
    /// state is read before the next line shows the row for any list with entries.
    /// </summary>
    private void InitSelfRank()
    {
        (_selfRankItem as GameLeaderboardListItem)?.SetOutOfRanking(!_selfRankItem.Node.ActiveSelf);
        _selfRankItem.Node.SetActive(_list.Count > 0);
    }
}

public class GameLeaderboardListItem : EventRankRow
{
    /// <summary>Only the player's own row can be without a place.</summary>
    [Child("Out", Optional = true)] private Node? _outOfRankingGo;

    public void SetOutOfRanking(bool isOut) => _outOfRankingGo?.SetActive(isOut);
}
