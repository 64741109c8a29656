using System.Collections;

namespace Snoutkin.Client;

/// <summary>A season's collectors.</summary>
public abstract class SeasonRankWin : GameRankPanel
{
    [Child("Panel/Help")] private Button _helpBtn = null!;

    /// <summary>0 for the whole season.</summary>
    protected virtual long GroupId => 0;
    protected virtual IEnumerable<Reward>? RewardsOf(int rank) => null;
    protected virtual IEnumerator LoadMore() { yield break; }
    protected override ActivityData? _actData => ActivityCenterMgr.Instance.GetActivityData(ActivityName.SeasonCard);

    protected override void OnAwake()
    {
        base.OnAwake();
        _helpBtn.OnClick += static () => CoroutineProxy.Start(UIManager.Instance.OpenWin(WinID.UICommonHelpPanel, null, new UICommonHelpPanelParam(Language.GetText("SeasonCard.Rank.Help"))));
    }

    protected override IEnumerator GetData()
    {
        yield return LoadMore();
        yield return SeasonCardMgr.Instance.RequestRanking(ActivityType.Season, GroupId, ShowRanking);
    }

    private void ShowRanking(GameRankRsp? reply)
    {
        List<RankItemData> list = [.. (reply?.List ?? (IReadOnlyList<RankInfo>)[]).Select((row, i) => new RankItemData(i + 1, row))];
        var self = reply == null ? null : GetSelfRankData(list, reply);
        foreach (var row in self == null ? list : list.Append(self))
            row.ParseRewardData(RewardsOf(row.Rank));
        OnGetRankHandle(list, self);
    }
}

/// <summary>Who has the most stars of the season, and what the first ones win.</summary>
public sealed class SeasonCardRankPanel : SeasonRankWin
{
    private List<SnoutkinRankConfig> _rankRewardConfig = [];

    protected override IEnumerable<Reward>? RewardsOf(int rank) => _rankRewardConfig.ElementAtOrDefault(rank - 1)?.Rewards;

    protected override IEnumerator LoadMore() => ConfigCenterMgr.Instance.RequestConfig<SnoutkinRankSeasonConfigAry>(ConfigKeys.SnoutkinRankSeasonConfig, table =>
    {
        long sid = ActivityCenterMgr.Instance.GetActivityData(ActivityName.SeasonCard)?.SID ?? 0;
        _rankRewardConfig = [.. table.Ary.Where(row => row.SID == sid)];
    });
}

/// <summary>Who has the most stars in one set.</summary>
public sealed class SeasonCardLeaderboard : SeasonRankWin
{
    private GuardCardGroupData? _data;

    protected override long GroupId => _data?.GroupId ?? 0;

    protected override void OnOpen(object? openParams)
    {
        _data = openParams as GuardCardGroupData;
        base.OnOpen(openParams);
    }
}
