/*
 * Lists the winners of the shared milestones beside the rewards of the player's own wishes. On
 * opening, the window copies the manager's StaffList in its own order and has the virtual list
 * rebuilt, which then asks for rows by index; WishTreeRewardRankInfo fills one such row. Which
 * titles and hints appear depends on whether there are winners and whether there are own rewards.
 */
namespace Snoutkin.Client;

/// <summary>Somebody who has won a milestone of all players.</summary>
public sealed class WishTreeRewardRankInfo : Component
{
    private const int NickLength = 6;

    [Child("Name")] private Text _nameText = null!;
    [Child] private Image bgImg = null!;
    [Child("RewardRow")] private RewardTipsView _rewards = null!;

    public void SetData(int index, StaffWishTimesReward winner)
    {
        _nameText.Content = StringUtils.FormatLanguage("WishTree.GetRewardTips", Utils.ShortenNick(winner.Player, NickLength), winner.WishTimes);
        // The prizes come from the manager's milestone with the same ID, where MergeData has put
        // the server's rewards; an unknown ID gives an empty row of prizes.
        _rewards.SetData(WishTreeMgr.Instance.entrieProgressInfoList.Find(stage => stage.ID == winner.ID)?.Rewards ?? []);
        // Rows 0, 2, 4 have a background and those between have none, which makes stripes.
        bgImg.Alpha = index % 2 == 0 ? 1 : 0;
    }
}

/// <summary>Who has won the great prizes, and what the player's own wishes have brought.</summary>
public sealed class WishTreeRewardRanking : UIWin
{
    [Child("Panel/Content/List")] private VirtualList _vList = null!;
    [Child("Panel/Content/Own/List/Content")] private Node _rewardContainer = null!;
    [Child("Panel/Content/Own/Item")] private Template _rewardItemTemplate = null!;
    [Child("Panel/Content/NoDataHint")] private Node _allNoDataView = null!;
    [Child("Panel/Content/Own/Nothing")] private Node _selfNoDataView = null!;
    [Child("Panel/Content/Nobody")] private Node _staffNoDataView = null!;
    [Child("Panel/Content/Winners")] private Node _entireRewardTitle = null!;
    [Child("Panel/Content/Own")] private Node _selfRewardTitle = null!;
    private readonly List<RewardPreviewItem> _items = [];
    private List<StaffWishTimesReward> _list = [];

    protected override void OnAwake()
    {
        base.OnAwake();
        _vList.OnRequestItem = item => item.gameObject.Get<WishTreeRewardRankInfo>()!.SetData(item.Index, _list[item.Index]);
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        // Highest milestone first. The sorting makes a new list, so the manager's keeps its order;
        // it must be set before Rebuild, since rows are read from it by index.
        _list = [.. (WishTreeMgr.Instance.wishTreeData?.StaffList ?? []).OrderByDescending(static winner => winner.ID)];
        _vList.Rebuild(_list.Count);
        var own = WishTreeMgr.Instance.wishTreeData?.Rewards ?? [];
        new RewardData(own).ShowByAutoLoadPreviewItem(_rewardItemTemplate, _rewardContainer, _items);
        bool hasWinners = _list.Count > 0, hasOwn = own.Count > 0;
        // One side empty shows that side's hint, and both empty show the common hint alone.
        _staffNoDataView.SetActive(!hasWinners && hasOwn);
        _selfNoDataView.SetActive(hasWinners && !hasOwn);
        _allNoDataView.SetActive(!hasWinners && !hasOwn);
        _entireRewardTitle.SetActive(hasWinners);
        // The own part stays on with winners but no own rewards, because its hint lies inside this
        // node and would be hidden with it.
        _selfRewardTitle.SetActive(hasWinners || hasOwn);
    }
}
