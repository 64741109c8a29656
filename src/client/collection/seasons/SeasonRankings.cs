/*
 * Two rankings share one server request: group 0 asks for the whole season, a set's id for that
 * set alone. RowsOf numbers the rows by their place in the reply, so the server's order decides
 * the ranks. The season panel adds prizes from the config and the player's own row, while the rows
 * of a set's leaderboard show a date.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>Who has the most stars of the season, and what the first ones win.</summary>
public sealed class SeasonCardRankPanel : GameRankPanel
{
    [Child("Panel/Help")] private Button _helpBtn = null!;

    protected override ActivityData? _actData => ActivityCenterMgr.Instance.GetActivityData(ActivityName.SeasonCard);

    protected override void OnAwake()
    {
        base.OnAwake();
        _helpBtn.OnClick += Explain;
    }

    internal static void Explain() => UIManager.Open(WinID.UICommonHelpPanel, new UICommonHelpPanelParam(Language.GetText("SeasonCard.Rank.Help")));

    protected override IEnumerator GetData()
    {
        List<SnoutkinRankConfig> prizes = [];
        // The prizes must be here before the ranking is asked for, because the reply handler
        // matches them to the rows at once. Without an activity the filter looks for season 0.
        yield return ConfigCenterMgr.Instance.RequestConfig<SnoutkinRankSeasonConfigAry>(ConfigKeys.SnoutkinRankSeasonConfig,
            table => prizes = [.. table.Ary.Where(row => row.SID == (_actData?.SID ?? 0))]);
        yield return SeasonCardMgr.Instance.RequestRanking(ActivityType.Season, 0, reply =>
        {
            var list = RowsOf(reply);
            var self = reply == null ? null : GetSelfRankData(list, reply);
            // Prizes go by their order in the table: rank 1 takes element 0. A rank of 0 or one
            // past the last prize finds nothing and gets null rewards. Append leaves the list
            // itself as it was, so the player's own row is not shown twice.
            foreach (var row in self == null ? list : list.Append(self))
                row.ParseRewardData(prizes.ElementAtOrDefault(row.Rank - 1)?.Rewards);
            OnGetRankHandle(list, self);
        });
    }

    /// <summary>
    /// No reply gives an empty list; the index starts at 0, hence the 1 added for the rank.
    /// </summary>
    internal static List<RankItemData> RowsOf(GameRankRsp? reply) => [.. (reply?.List ?? (IReadOnlyList<RankInfo>)[]).Select(static (row, i) => new RankItemData(i + 1, row))];
}

/// <summary>Who has the most stars in one set, and since when.</summary>
public sealed class SeasonCardLeaderboard : GameLeaderboardPanel
{
    [Child("Panel/Help")] private Button _helpBtn = null!;
    private GuardCardGroupData? _data;

    protected override ActivityData? _actData => ActivityCenterMgr.Instance.GetActivityData(ActivityName.SeasonCard);

    protected override void OnAwake()
    {
        base.OnAwake();
        _helpBtn.OnClick += SeasonCardRankPanel.Explain;
    }

    protected override void OnOpen(object? openParams)
    {
        // Set before the base step, so that GetData finds the set's id should the base start
        // loading at once. With no set it would ask for group 0, the whole season.
        _data = openParams as GuardCardGroupData;
        base.OnOpen(openParams);
    }

    protected override IEnumerator GetData() =>
        SeasonCardMgr.Instance.RequestRanking(ActivityType.Season, _data?.GroupId ?? 0, reply => OnGetRankHandle(SeasonCardRankPanel.RowsOf(reply)));
}

public sealed class SeasonCardLeaderboardListItem : GameLeaderboardListItem
{
    [Child("Date")] private Text _timestampText = null!;

    public override void SetData(RankItemData row)
    {
        base.SetData(row);
        _timestampText.Content = Utils.FormatDateTime(row.UpdateTime, "yyyy/MM/dd");
    }
}
