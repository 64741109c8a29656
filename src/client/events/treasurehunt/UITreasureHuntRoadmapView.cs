/*
 * Shows the whole way of the hunt, with its stages, the rewards of the last one and the points
 * still missing for it. On opening, the window reads the manager's Data once and fills the road,
 * the TreasureHuntRoadmapItem components and the final box from it. A tap on a stage sends an
 * event with its rewards, which the window hears and turns into a tip.
 */
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>All stages of the hunt on their way to the grand prize.</summary>
public sealed class UITreasureHuntRoadmapView : UIWin
{
    [Child("Panel/CloseButton")] private Button _closeBtn = null!;
    [Child("Panel/Content/Map/Road")] private Node _roadMapImage = null!;
    [Child("Panel/Content/Map/Stages")] private Node _stages = null!;
    [Child("Panel/Content/Final/Rewards")] private Node _rewardContainer = null!;
    [Child("Panel/Content/Final/Item")] private Template _boxRewardItemPrefab = null!;
    [Child("Panel/Content/Final/Score")] private Text _scoreText = null!;
    [Child("RewardTips")] private CommonRewardTipsViewContainer _rewardTips = null!;
    private readonly List<RewardPreviewItem> _rewards = [];
    private List<TreasureHuntRoadmapItem> _roadmapItems = [];

    protected override void OnAwake()
    {
        base.OnAwake();
        _roadmapItems = _stages.GetAllInChildren<TreasureHuntRoadmapItem>();
        _closeBtn.OnClick += CloseWithoutParam;
        this.Hear(EventNames.ShowSnoutAdventureRewardTipsEvent, data =>
        {
            // Other kinds of data sent with this event are ignored.
            if (data is CommonRewardTipsData tips)
                _rewardTips.Show(tips);
        });
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        var data = TreasureHuntMgr.Instance.Data;
        // Without awards there is no last stage, and Awards[^1] below would throw.
        if (data.Awards.Count == 0)
        {
            CloseWithoutParam();
            return;
        }
        // One piece of road less than CurPos is lit: at CurPos 3 these are pieces 0 and 1.
        for (int i = 0; i < _roadMapImage.Children.Count; i++)
            _roadMapImage.Children[i].SetActive(i < data.CurPos - 1);
        // The map leaves out the first award. With five awards, items 0 to 3 show awards 1 to 4,
        // and any further item repeats the last.
        for (int i = 0; i < _roadmapItems.Count; i++)
            _roadmapItems[i].SetData(i, data.Awards[Math.Min(i + 1, data.Awards.Count - 1)], data);
        _rewards.Fit(_boxRewardItemPrefab, _rewardContainer, data.Awards[^1].RewardItemDataList, static (item, reward) => item.SetItem(reward));
        _scoreText.Content = Math.Max(0, data.Awards[^1].Score - data.Score).ToString(CultureInfo.InvariantCulture);
    }
}

/// <summary>One stage on the map: its box, and whether it has been paid.</summary>
public sealed class TreasureHuntRoadmapItem : Component
{
    /// <summary>
    /// The values are indexes into _iconList, so the order of its sprites must match them.
    /// </summary>
    private enum Status { Locked = 0, Current = 1, Claimed = 2 }

    [Child] private Button _btn = null!;
    [Child("Box")] private Image _curBox = null!;
    [Child("Status")] private Image _statusIcon = null!;
    [Child("Card")] private Node _cardIcon = null!;
    [Child("Glow")] private Node _glow = null!;
    [FromTemplate] private List<Sprite> _boxIcons = [], _iconList = [];
    /// <summary>
    /// A click reads it without a null check, so SetData has to come before the first one.
    /// </summary>
    private TreasureAward? _award;

    protected override void Awake() => _btn.OnClick += () =>
        EventCenter.Invoke(EventNames.ShowSnoutAdventureRewardTipsEvent, new CommonRewardTipsData(Screens.WorldToScreen(Node.Position), Node, _award!.RewardItemDataList));

    /// <param name="index">From 0; the stage is the one after it in the ladder.</param>
    public void SetData(int index, TreasureAward award, TreasureHuntData data)
    {
        _award = award;
        // BoxIcon counts from 1, and numbers outside the list take the nearest end: with three
        // sprites, 1 gives the first, 0 also the first and 9 the last.
        _curBox.Sprite = _boxIcons.ElementAtOrDefault((int)Math.Clamp(award.BoxIcon - 1, 0, _boxIcons.Count - 1));
        // At Pos 3, items 0 and 1 are claimed, item 2 is current and those from 3 on are locked.
        var status = index + 1 < data.Pos ? Status.Claimed : index + 1 == data.Pos ? Status.Current : Status.Locked;
        _statusIcon.Sprite = _iconList.ElementAtOrDefault((int)status);
        _glow.SetActive(status == Status.Current);
        _cardIcon.SetActive(award.CardLogo);
    }
}
