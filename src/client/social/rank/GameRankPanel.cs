using System.Collections;

namespace Snoutkin.Client;

/// <summary>An event's ranking: the list, the player's own place below it, and the time left. Each event fetches its rows itself.</summary>
public abstract class GameRankPanel : UIWin
{
    [Child("Panel/Content/List")] private VirtualList _vList = null!;
    [Child("Panel/Content/Time")] private Node _time = null!;
    [Child("Panel/Content/NoDataHint", Optional = true)] private Node? _noData = null;
    private RankItemData? _selfData;
    private Routine? _countdown;

    [field: Child("Panel/Content/Self")] protected EventRankRow _selfRankItem { get; private set; } = null!;
    protected List<RankItemData> _list { get; private set; } = [];
    protected Text _timeText { get; private set; } = null!;

    /// <summary>The event's record, for the time left; none where the window tells it in its own way.</summary>
    protected abstract ActivityData? _actData { get; }

    /// <summary>Fetches the rows and calls <see cref="OnGetRankHandle"/>.</summary>
    protected abstract IEnumerator GetData();

    /// <summary>Which of the list's templates a row takes.</summary>
    protected virtual int GetItemPrefabHandle(int index) => 0;

    protected override void OnAwake()
    {
        base.OnAwake();
        _timeText = _time.GetInChildren<Text>()!;
        _vList.GetItemPrefabIndex = GetItemPrefabHandle;
        _vList.Fill(() => _list, static (EventRankRow row, RankItemData data) => row.SetData(data));
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        OnGetRankHandle([], null);
        _noData?.SetActive(false);
        _countdown?.Stop();
        _timeText.Content = "";
        if (_actData is { } activity)
            _countdown = this.CountDown(_timeText, () => activity.LeftSecond);
        StartRoutine(GetData());
    }

    /// <summary>The list itself can have been lost.</summary>
    protected internal override void OnRenew()
    {
        if (_list.Count == 0)
            StartRoutine(GetData());
    }

    /// <param name="self">Missing after a failure, and for a player without a place.</param>
    protected void OnGetRankHandle(List<RankItemData> list, RankItemData? self)
    {
        (_list, _selfData) = (list, self);
        InitView();
    }

    protected virtual void InitView()
    {
        _noData?.SetActive(_list.Count == 0);
        _vList.Rebuild(_list.Count);
        _selfRankItem.Node.SetActive(_selfData != null);
        if (_selfData != null)
            _selfRankItem.SetData(_selfData);
    }

    /// <summary>The player's row of the list, or one made of what the answer says beside it.</summary>
    protected static RankItemData? GetSelfRankData(List<RankItemData> list, GameRankRsp? rsp = null) =>
        list.Find(static row => row.playerData.Uid == Global.UserData.Uid) ?? (rsp == null ? null : new RankItemData((int)rsp.SelfRank, Global.UserData, rsp.SelfScore));
}

/// <summary>In rankings of all players, where most have no place worth a number.</summary>
public class GameRankItem : EventRankRow
{
    private const int LastNumber = 998;

    protected override string? NumberOf(int rank) => rank is 0 or > LastNumber ? "999+" : null;
}
