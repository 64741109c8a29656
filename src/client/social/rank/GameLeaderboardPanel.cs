using System.Collections;

namespace Snoutkin.Client;

/// <summary>An event's ranking: the first three on a podium, the list, and the player's own place. Each event fetches its rows itself.</summary>
public abstract class GameLeaderboardPanel : UIWin
{
    private static readonly string[] Badges = ["RankFirst", "RankSecond", "RankThird"];

    [Child("Panel/Content/Podium")] private Node _podium = null!;
    [Child("Panel/Content/List")] private VirtualList _vList = null!;
    [Child("Panel/Content/Own")] private GameLeaderboardListItem _selfRankItem = null!;
    [Child("Panel/Content/Time")] private Text _timeText = null!;
    [Child("Panel/Content/NoDataHint")] private Node _noDataGo = null!;
    private List<RankTopThreeItem> _topThreeItems = [];

    protected List<RankItemData> _rankList { get; } = [];

    /// <summary>The event's record, for the time left.</summary>
    protected abstract ActivityData? _actData { get; }

    protected override void OnAwake()
    {
        base.OnAwake();
        _topThreeItems = _podium.GetAllInChildren<RankTopThreeItem>();
        _noDataGo.SetActive(false);
        _vList.OnRequestItem = item =>
        {
            if (item.Index < _rankList.Count)
                item.gameObject.Get<GameLeaderboardListItem>()!.SetData(_rankList[item.Index]);
        };
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        InitTopThreeItem();
        _selfRankItem.Node.SetActive(_rankList.Count > 0);
        _timeText.Content = "";
        if (_actData is { } activity)
            this.CountDown(_timeText, () => activity.LeftSecond);
        StartRoutine(GetData());
    }

    /// <summary>Fills the list and calls <see cref="InitView"/>.</summary>
    protected abstract IEnumerator GetData();

    protected void InitView()
    {
        _noDataGo.SetActive(_rankList.Count == 0);
        _vList.Rebuild(_rankList.Count);
        InitTopThreeItem();
        InitSelfRank();
    }

    private void InitTopThreeItem()
    {
        for (int i = 0; i < _topThreeItems.Count; i++)
        {
            _topThreeItems[i].Node.SetActive(i < _rankList.Count);
            _topThreeItems[i].SetBG(Badges[i]);
            if (i < _rankList.Count)
                _topThreeItems[i].SetData(_rankList[i]);
            else
                _topThreeItems[i].CleanView();
        }
    }

    private void InitSelfRank()
    {
        var self = _rankList.Find(static row => row.playerData.Uid == Global.UserData.Uid);
        _selfRankItem.Node.SetActive(_rankList.Count > 0);
        _selfRankItem.SetOutOfRanking(self == null);
        if (self != null)
            _selfRankItem.SetData(self);
    }
}

/// <summary>A player in the event's ranking; a tap opens the card.</summary>
public sealed class GameLeaderboardListItem : PlayerRankRow
{
    /// <summary>Only the player's own row can be without a place.</summary>
    [Child("Out", Optional = true)] private Node? _outOfRankingGo;
    private RankItemData? _data;

    protected override void OnItemClickHandle() => _data?.OpenProfile();

    public void SetOutOfRanking(bool isOut) => _outOfRankingGo?.SetActive(isOut);

    public void SetData(RankItemData entry)
    {
        _data = entry;
        ShowPlayer(entry.Rank, entry.playerData);
        ShowScore(entry.Score);
        ShowRewards(entry.rewards);
    }
}
