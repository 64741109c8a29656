/*
 * Draws one set of cards as a tile and opens its window when tapped. SetData stores the set and
 * draws what depends on the set itself; UpdateInfoView draws what changes as cards come in, and
 * runs again on each received-card event. Both read the lock state from the set, which follows the
 * player's island. A tap goes through _isEnable, which blocks further taps until the window has
 * opened.
 */
namespace Snoutkin.Client;

/// <summary>A set as a tile: its picture, how far it is, and what it pays.</summary>
public sealed class GuardCardGroupItem : Component
{
    private static readonly Color RewardColor = Color.White;

    [Child("Back")] private Button _groupBtn = null!;
    [Child("Lock")] private Node _lockView = null!;
    [Child("Lock/Tip")] private Text _lockTipText = null!;
    [Child("Unlock")] private Node _unlockView = null!;
    [Child("Unlock/Name")] private Text _groupNameText = null!;
    [Child("Unlock/Icon")] private UICdnImage _groupIcon = null!;
    [Child("Progress")] private Node _progress = null!;
    [Child("Progress/ProgressBar/Fill")] private UIFillSlicedImage _progressBar = null!;
    [Child("Progress/ProgressBar/Text")] private Text _progressNumText = null!;
    [Child("RedMark")] private Node _redDot = null!;
    [Child("Gold")] private Node _goldExchangeTip = null!;
    [Child("New")] private Node _newIcon = null!;
    [Child("Reward")] private Node _rewardInfo = null!;
    [Child("Reward/Icon")] private Image _rewardIcon = null!;
    [Child("Reward/Text")] private Text _rewardText = null!;

    /// <summary>While cards are missing, when it is full, and before its island.</summary>
    [FromTemplate] private List<Sprite> _grounds = [];
    [FromTemplate] private List<Sprite> _fills = [];
    private GuardCardGroupData? _data;
    /// <summary>
    /// Taps are swallowed in OnClick while this is false; the button itself stays enabled, so its
    /// look does not change.
    /// </summary>
    private bool _isEnable = true;

    protected override void Awake()
    {
        _groupBtn.OnClick += OnClick;
        this.Hear(EventNames.ReceiveGuardCardEvent, OnReceiveCard);
        this.Hear(EventNames.RefreshSeasonCardNewIcon, HideNewIcon);
    }

    /// <summary>
    /// The event's argument is ignored: the tile recounts its own set whichever card arrived.
    /// </summary>
    private void OnReceiveCard(object? _) => UpdateInfoView();
    private void HideNewIcon(object? _) => _newIcon.SetActive(false);

    public void SetButtonStatus(bool isEnable) => _isEnable = isEnable;

    /// <summary>
    /// False when the tile has no set or no season is loaded; true only if the set belongs to
    /// another season than the current one.
    /// </summary>
    public bool CheckSeasonCardIsExpire() =>
        _data != null && SeasonCardMgr.Instance is { seasonInfo: { } season } seasons && seasons.GetSidByGroupId(_data.GroupId) != season.SID;

    public void SetData(GuardCardGroupData? data)
    {
        // Null leaves the tile as it was, which the row relies on for its unused slots.
        if (data == null)
            return;
        _data = data;
        SetRewardInfo(data);
        _lockView.SetActive(!data.IsUnlock);
        _unlockView.SetActive(data.IsUnlock);
        _progress.SetActive(data.IsUnlock);
        _groupBtn.Enabled = data.IsUnlock;
        if (data.IsUnlock)
        {
            _groupNameText.Content = data.Name;
            _groupIcon.LoadByRawUrl = true;
            _groupIcon.Url = data.GroupIconFullUrl;
        }
        else
        {
            _lockTipText.Content = StringUtils.FormatLanguage("GuardCard.MainPanel.Unlock.Tips", data.UnlockOrbelle);
        }
        // Comes after _data is stored, because it draws from that field and not from an argument.
        UpdateInfoView();
        _newIcon.SetActive(SeasonCardMgr.IsSeasonCard(data.GroupId) && SeasonCardMgr.Instance.seasonInfo is { NewIcon: true });
    }

    private void UpdateInfoView()
    {
        // An event may arrive before the first SetData.
        if (_data is not { } data)
            return;
        // A set without cards has 0 of 0 and would otherwise count as full. With 4 of 9 cards the
        // text is "4/9", the bar stands at about 0.44 and the set is not full.
        bool isFull = data.CardDatas.Count > 0 && data.GetCollectedCardNum() == data.CardDatas.Count;
        _progressNumText.Content = StringUtils.Format("{0}/{1}", data.GetCollectedCardNum(), data.CardDatas.Count);
        _progressBar.sliceFillAmount = data.GetProgressValue();
        // The sprites are swapped only if the template supplies the expected number, so the
        // indexes below cannot run out of range.
        if (_fills.Count == 2)
            _progressBar.Sprite = _fills[isFull ? 1 : 0];
        // A locked set takes the third ground even when all its cards are there.
        if (_grounds.Count == 3 && _groupBtn.Get<Image>() is { } ground)
            ground.Sprite = _grounds[!data.IsUnlock ? 2 : isFull ? 1 : 0];
        _redDot.SetActive(data.IsShowRedDot);
        _goldExchangeTip.SetActive(data.IsShowGoldExchange);
    }

    /// <summary>What the event raises is written in red.</summary>
    private void SetRewardInfo(GuardCardGroupData data)
    {
        var album = GuardCardMgr.Instance;
        // Only the first reward that belongs to the event is shown; without one the reward area
        // stays hidden.
        var reward = data.rewardItems.Find(item => album.IsSetBlastSpecialItem(item.PropertyName));
        _rewardInfo.SetActive(data.IsUnlock && reward != null);
        if (reward == null)
            return;
        long amount = album.GetGroupCompleteEneryNum(data, reward.PropertyName), raised = album.GetSetBlastEnergyNum(data.GroupId, amount);
        _rewardIcon.Sprite = PropertyUtils.GetPropertySprite(reward.PropertyName, 0);
        _rewardText.Content = StringUtils.FormatBigNumber(raised, 1);
        // The colour is set both ways, since a reused tile may still be red from its last set.
        if (raised > amount)
            TextCss.UpdateFontColor(_rewardText);
        else
            _rewardText.Color = RewardColor;
    }

    private void OnClick()
    {
        if (!_isEnable || _data is not { } data)
            return;
        _isEnable = false;
        // Clears the mark in the set as well, or the next UpdateInfoView would light the dot
        // again.
        data.IsShowRedDot = false;
        _redDot.SetActive(false);
        var window = SeasonCardMgr.IsSeasonCard(data.GroupId) ? WinID.SeasonCardGroupPanel : WinID.UIGuardCardGroupPanel;
        // Taps count again only from this callback, so a quick second tap cannot open the window
        // twice.
        UIManager.Open(window, data, _ => _isEnable = true);
    }
}
