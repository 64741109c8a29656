using System.Collections;
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>Somebody's place among the collectors.</summary>
public sealed class SeasonRankRow : Component
{
    [Child("Rank")] private Text _rankText = null!;
    [Child("Medal")] private Image _medal = null!;
    [Child("Avatar")] private PlayerAvatar _avatar = null!;
    [Child("Name")] private Text _nameText = null!;
    [Child("Stars/Text")] private Text _scoreText = null!;
    [Child("RewardRow", Optional = true)] private RewardTipsView? _rewards;

    /// <param name="rank">From 1; 0 for somebody without a place.</param>
    public void SetData(RankInfo row, int rank, IEnumerable<Reward>? rewards)
    {
        bool hasMedal = rank is >= 1 and <= 3;
        _medal.Node.SetActive(hasMedal);
        _rankText.Node.SetActive(!hasMedal);
        if (hasMedal)
            _medal.Sprite = Global.Assets.CommonAtlas?.Get("Rank_" + rank.ToString(CultureInfo.InvariantCulture));
        _rankText.Content = rank is 0 or >= 999 ? "999+" : rank.ToString(CultureInfo.InvariantCulture);
        _nameText.Content = row.Name;
        _avatar.UpdateHead((int)row.CurPic, row.FBPic);
        _avatar.SetPicFrame((int)row.PicFrameId);
        _scoreText.Content = StringUtils.FormatNumberWithSplit(row.Score);
        _rewards?.SetData([.. (rewards ?? []).Select(static reward => new RewardItemData(reward))]);
    }
}

/// <summary>A list of collectors with the player's own place below it.</summary>
public abstract class SeasonRankWin : UIWin
{
    [Child("Panel/Help")] private Button _helpBtn = null!;
    [Child("Panel/Content/List")] private VirtualList _vList = null!;
    [Child("Panel/Content/Self")] private SeasonRankRow _selfItem = null!;
    [Child("Panel/Content/Time")] private Text _timeText = null!;
    [Child("Panel/Content/NoDataHint")] private Node _noData = null!;
    private IReadOnlyList<RankInfo> _rankList = [];

    /// <summary>0 for the whole season.</summary>
    protected virtual long GroupId => 0;
    protected virtual IEnumerable<Reward>? RewardsOf(int rank) => null;
    protected virtual IEnumerator LoadMore() { yield break; }

    protected override void OnAwake()
    {
        base.OnAwake();
        _helpBtn.OnClick += static () => CoroutineProxy.Start(UIManager.Instance.OpenWin(WinID.UICommonHelpPanel, null, new UICommonHelpPanelParam(Language.GetText("SeasonCard.Rank.Help"))));
        _vList.OnRequestItem = item => item.gameObject.Get<SeasonRankRow>()!.SetData(_rankList[item.Index], item.Index + 1, RewardsOf(item.Index + 1));
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        _noData.SetActive(false);
        _selfItem.Node.SetActive(false);
        _vList.Rebuild(0);
        this.CountDown(_timeText, SeasonView.TimeLeft, () => _timeText.Content = "");
        StartRoutine(GetData());
    }

    private IEnumerator GetData()
    {
        yield return LoadMore();
        yield return SeasonCardMgr.Instance.RequestRanking(ActivityType.Season, GroupId, ShowRanking);
    }

    private void ShowRanking(GameRankRsp? reply)
    {
        _rankList = reply?.List ?? (IReadOnlyList<RankInfo>)[];
        _noData.SetActive(_rankList.Count == 0);
        _vList.Rebuild(_rankList.Count);
        if (reply == null)
            return;
        var me = Global.UserData;
        var own = new RankInfo { Name = me.Name, Score = reply.SelfScore, CurPic = me.HeadDefaultId, FBPic = me.HeadUrl, PicFrameId = me.PicFrameId };
        _selfItem.Node.SetActive(true);
        _selfItem.SetData(own, (int)reply.SelfRank, RewardsOf((int)reply.SelfRank));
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
