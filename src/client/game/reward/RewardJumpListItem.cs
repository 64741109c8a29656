/*
 * Lists usable rewards and leads from a tapped one to its use. UIRewardJumpList keeps the list it
 * was opened with; when the VirtualList asks for a cell, the cell's index picks the entry and
 * RewardJumpListItem.SetItem fills it in. A tap closes the window and, for magic cards, opens the
 * exchange panel with that reward.
 */
namespace Snoutkin.Client;

/// <summary>Everything that the player can use now, with the way to each.</summary>
public sealed class UIRewardJumpList : UIWin
{
    [Child("Panel/Content/List")] private VirtualList _list = null!;
    private List<RewardJumpInfo> _rewards = [];

    protected override void OnAwake()
    {
        base.OnAwake();
        _list.OnRequestItem = item => item.gameObject.GetInChildren<RewardJumpListItem>()?.SetItem(_rewards[item.Index]);
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        if (openParams is not List<RewardJumpInfo> rewards)
        {
            CloseWithoutParam();
            return;
        }
        // Set before Rebuild, because the cell requests read _rewards by index.
        _rewards = rewards;
        _list.Rebuild(rewards.Count);
    }
}

/// <summary>One of them: what it is, how long it lasts, and a button that leads to where it is used.</summary>
public sealed class RewardJumpListItem : Component
{
    [Child("Jump")] private Button _jumpButton = null!;
    [Child("Reward")] private RewardPreviewItem _rewardItem = null!;
    [Child("Name")] private Text _nameText = null!;
    [Child("Time")] private Node _countdownArea = null!;
    [Child("Time/Text")] private Text _countdownText = null!;
    private RewardJumpInfo? _info;
    private Routine? _countdownCoroutine;

    protected override void Awake() => _jumpButton.OnClick += OnJumpClicked;

    public void SetItem(RewardJumpInfo info)
    {
        _info = info;
        var reward = info.Reward;
        _rewardItem.SetItem(reward);
        _nameText.Content = PropertyUtils.GetShopProductName(reward.PropertyName, reward.SubKey);
        // A cell can be filled again with another entry; the old countdown would go on writing its
        // time and hide the cell when it ran out.
        _countdownCoroutine?.Stop();
        // An earlier countdown may have hidden this node.
        Node.SetActive(true);
        _countdownArea.SetActive(reward.HasExpireTime);
        if (reward.HasExpireTime)
            _countdownCoroutine = this.CountDown(_countdownText, () => reward.LeftSecond, () => Node.SetActive(false), "", StringUtils.SecondToHMS);
    }

    public void OnJumpClicked()
    {
        // Also does nothing if the cell has not been filled yet.
        if (_info is not { Reward: { } reward })
            return;
        UIManager.Instance.CloseWin(WinID.UIRewardJumpList);
        if (RewardMgr.IsMagicCardType(reward.PropertyName))
            UIManager.Open(WinID.MagicCardExchangePanel, reward);
    }
}
