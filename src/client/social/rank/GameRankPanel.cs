using System.Collections;

namespace Snoutkin.Client;

/// <summary>An event's ranking as a plain list, with the player's own place below it. Each event fetches its rows itself.</summary>
public abstract class GameRankPanel : UIWin
{
    [Child("Panel/Content/List")] private VirtualList _vList = null!;
    [Child("Panel/Content/Self")] private GameRankItem _selfRankItem = null!;
    [Child("Panel/Content/Time")] private Text _timeText = null!;
    [Child("Panel/Content/NoDataHint")] private Node _noData = null!;
    private List<RankItemData> _list = [];

    /// <summary>Seconds until the event ends.</summary>
    protected abstract long LeftSecond { get; }

    protected override void OnAwake()
    {
        base.OnAwake();
        _vList.OnRequestItem = item =>
        {
            if (item.Index < _list.Count)
                item.gameObject.Get<GameRankItem>()!.SetData(_list[item.Index]);
        };
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        _noData.SetActive(false);
        _selfRankItem.Node.SetActive(false);
        _vList.Rebuild(0);
        this.CountDown(_timeText, () => LeftSecond, () => _timeText.Content = "");
        StartRoutine(GetData());
    }

    /// <summary>Fetches the rows and calls <see cref="OnGetRankHandle"/>.</summary>
    protected abstract IEnumerator GetData();

    /// <param name="self">Missing after a failure.</param>
    protected void OnGetRankHandle(List<RankItemData> list, RankItemData? self)
    {
        _list = list;
        _noData.SetActive(list.Count == 0);
        _vList.Rebuild(list.Count);
        _selfRankItem.Node.SetActive(self != null);
        if (self != null)
            _selfRankItem.SetData(self);
    }

    /// <summary>The player's row of the list, or one made of what the answer says beside it.</summary>
    protected static RankItemData GetSelfRankData(List<RankItemData> list, GameRankRsp rsp) =>
        list.Find(static row => row.playerData.Uid == Global.UserData.Uid) ?? new RankItemData((int)rsp.SelfRank, Global.UserData, rsp.SelfScore);
}

/// <summary>Somebody's place in such a list; a tap opens the card.</summary>
public sealed class GameRankItem : PlayerRankRow
{
    private const int LastNumber = 998;

    private RankItemData? _data;

    protected override void OnItemClickHandle() => _data?.OpenProfile();

    /// <param name="row">Its rank is 0 for somebody without a place.</param>
    public void SetData(RankItemData row)
    {
        _data = row;
        ShowPlayer(row.Rank, row.playerData, row.Rank is 0 or > LastNumber ? "999+" : null);
        ShowScore(row.Score);
        ShowRewards(row.rewards);
    }
}
