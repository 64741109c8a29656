/*
 * Runs the party's main window, where the player draws prizes with coins or for free. OnAwake
 * builds one cell in each slot of the ring and links the buttons and events. OnOpen and OnRenew
 * then paint the coins, costs, luck star, present track and cells from the data that
 * SnoutkinPartyMgr holds. After that, events keep single parts fresh: coins, the package button,
 * the free button and changed prizes. The luck star calls back through OnLuckLevelUp when it is
 * full.
 */
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>The party: a ring of prizes round the star, and the way to the presents above it.</summary>
public sealed partial class SnoutkinPartyLotteryPanel : UIWin
{
    private static readonly Vec2 TipsOffset = (25, -30);

    [Child("Close")] private Button _closeBtn = null!;
    [Child("Rule")] private Button _ruleBtn = null!;
    [Child("Share")] private Button _shareBtn = null!;
    [Child("Package")] private Button _giftPackageBtn = null!;
    [Child("Free")] private Button _freeBtn = null!;
    [Child("Single")] private Button _singleBtn = null!;
    [Child("Single/Cost")] private Text _singleCostText = null!;
    [Child("Ten")] private Button _multipleBtn = null!;
    [Child("Ten/Cost")] private Text _multipleCostText = null!;
    [Child("Info")] private Button _infoBtn = null!;
    [Child("Own/Plus")] private Button _coinBtn = null!;
    [Child("Own/Text")] private Text _coinText = null!;
    [Child("Time/Text")] private Text _countdownText = null!;
    [Child("Ring")] private Node _ring = null!;
    [Child("Cell")] private Template _cellTemplate = null!;
    [Child("RewardTips")] private CommonRewardTipsViewContainer _rewardTipsView = null!;
    [Child("Ticker")] private SnoutkinPartyTopTips _topTips = null!;
    [Child("Luck")] private SnoutkinPartyLuckProgressPanel _snoutkinPartyLuckProgress = null!;
    [Child("LuckInfo")] private SnoutkinPartyInfoPanel _snoutkinPartyInfo = null!;
    [Child("Track")] private SnoutkinPartyProgress _progressBar = null!;
    [Child("Skip")] private UICheckButton _checkBtn = null!;
    /// <summary>
    /// The latest slide of each cell, by cell index, so that the next change of that cell can stop
    /// it.
    /// </summary>
    private readonly Dictionary<int, Tween> _slides = [];
    private SnoutkinPartyLotteryGirdItem[] _girdItems = [];

    private static SnoutkinPartyMgr Party => SnoutkinPartyMgr.Instance;

    protected override void OnAwake()
    {
        base.OnAwake();
        // Cells follow the order of the ring's children, so index i in party.Wheels belongs to
        // slot i.
        _girdItems = [.. _ring.Children.Select(slot => _cellTemplate.Create<SnoutkinPartyLotteryGirdItem>(slot))];
        _closeBtn.OnClick += OnCloseHandle;
        _ruleBtn.OnClick += static () => Open(WinID.UICommonHelpPanel, new UICommonHelpPanelParam(Language.GetText("Common.Help.Title"), Language.GetText("SnoutkinParty.LotteryPanel.Rule")));
        _shareBtn.OnClick += ShowShare;
        _giftPackageBtn.OnClick += static () => Open(WinID.SnoutkinPartyPackagePopup);
        _coinBtn.OnClick += static () => Open(WinID.SnoutkinPartyQuickBuyPanel);
        // The values are read at the tap, not when the handler is linked, because the data may not
        // have come yet or may change later.
        _infoBtn.OnClick += () => _snoutkinPartyInfo.Show(Party.snoutkinPartyData?.MaxLuck ?? 0, Party.snoutkinPartyData?.FinalRewardItem);
        _freeBtn.OnClick += OnFreeBtnClickHandle;
        _singleBtn.OnClick += () => OnSkeletonHandle(1);
        _multipleBtn.OnClick += () => OnSkeletonHandle(ManyDraws);
        _checkBtn.SetValueChangeCallback(OnCheckBtnChangeHandle);
        // Read once here so that _isSkip agrees with the box before the player has touched it.
        _isSkip = _checkBtn.IsChecked;
        SceneSubsidyMgr.Instance.AddSceneSubsidyWatcher(SceneSubsidyName, _ => ShowFreeButton(), _freeBtn.Node);
        CommonAnimationHelper.Instance.RegisterDynamicTarget(PropertyNames.SnoutkinPartyCoin, _coinText.Node);
        this.Hear(EventNames.ShowRewardTipsEvent, data => _rewardTipsView.Show(data, TipsOffset));
        this.Hear(EventNames.WheelInfoChangeEvent, OnWheelInfoChangeHandle);
        this.Hear(EventNames.SnoutkinPartyCoinChanged, _ => SetCoins());
        // New activity data can start or end the package offer, so its button is judged again.
        this.Hear(EventNames.ActivityDataRefresh, _ => SetPackageButton());
    }

    private static void Open(WinID window, object? param = null) => UIManager.Open(window, param);

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        Reset();
        // Without an answer from the server there is nothing to paint, so the window closes before
        // the ticker and the countdown start.
        if (Party.snoutkinPartyData is not { } party)
        {
            CloseWithoutParam();
            return;
        }
        InitView(party);
        InitGridItem(party);
        ShowFreeButton();
        // The window runs this loop, not the ticker, since Show switches the ticker's own node off
        // while there are no lines.
        StartRoutine(_topTips.Show());
        this.CountDown(_countdownText, static () => SnoutkinPartyMgr.Activity?.LeftSecond ?? 0);
    }

    /// <summary>
    /// The request runs on the manager and can outlast this window, hence the check for life in the
    /// callback. The callback comes after a failure too; the window is then painted from the data
    /// kept from before.
    /// </summary>
    protected internal override void OnRenew() => Party.StartRoutine(Party.RequestLotteryInfo(_ =>
    {
        if (!this.IsAlive() || Party.snoutkinPartyData is not { } party)
            return;
        InitView(party);
        InitGridItem(party);
        ShowFreeButton();
    }));

    private void InitView(SnoutkinPartyData party)
    {
        SetCoins();
        _singleCostText.Content = party.SingleCostCoin.ToString(CultureInfo.InvariantCulture);
        _multipleCostText.Content = party.MultipleCostCoin.ToString(CultureInfo.InvariantCulture);
        SetPackageButton();
        _progressBar.UpdateProgressSlider(false);
        // A luck that has already reached the maximum fills the star and then leads to
        // OnLuckLevelUp.
        _snoutkinPartyLuckProgress.Init(party.Luck, OnLuckLevelUp);
    }

    private void InitGridItem(SnoutkinPartyData party)
    {
        // The shorter of the two lists sets the end: with 8 prizes and 10 cells, the last 2 cells
        // are left as they are.
        for (int i = 0; i < Math.Min(party.Wheels.Count, _girdItems.Length); i++)
            _girdItems[i].SetData(i, party.Wheels[i]);
    }

    private void SetCoins() => _coinText.Content = StringUtils.FormatNumberWithSplit(Party.snoutkinPartyData?.Coin ?? 0);
    private void SetPackageButton() => _giftPackageBtn.Node.SetActive(GiftPackageBtnVisiable());

    /// <summary>
    /// The pattern also fails when there is no such activity, so a missing offer hides the button
    /// like one that has run out.
    /// </summary>
    private static bool GiftPackageBtnVisiable() => ActivityCenterMgr.Instance.GetActivityData(ActivityName.SnoutkinPartyPackage) is { LeftSecond: > 0, IsActive: true };

    private static bool IsShowFreeBtn() => SceneSubsidyMgr.Instance.IsTriggerEnable(SceneSubsidyName);

    /// <summary>A free draw takes the place of the single one.</summary>
    private void ShowFreeButton()
    {
        bool isFree = IsShowFreeBtn();
        _freeBtn.Node.SetActive(isFree);
        _singleBtn.Node.SetActive(!isFree);
    }

    /// <summary>
    /// The red dot is checked on the way out, when the player may leave presents or affordable
    /// draws behind. The back button comes through here as well, so both ways out do the same.
    /// </summary>
    private void OnCloseHandle()
    {
        Party.CheckRedDot();
        CloseWithoutParam();
    }

    public override void HandlerForBackButton() => OnCloseHandle();

    private static void ShowShare() => Open(WinID.SnoutkinPartySharePanel);

    /// <summary>
    /// Called by the star after it has filled. Luck must be 0 before UpdateProgress reads it again;
    /// with the old value the star would fill once more and call this method without end.
    /// </summary>
    private void OnLuckLevelUp()
    {
        AudioPlayer.Play(AudioNames.SnoutkinPartyStar);
        if (Party.snoutkinPartyData is { } party)
            party.Luck = 0;
        _snoutkinPartyLuckProgress.UpdateProgress();
    }

    private void OnWheelInfoChangeHandle(object? payload)
    {
        // Lets through just a payload that carries a prize and an index within the ring.
        if (payload is WheelInfoChangeParam { wheelInfo: { } cell } change && change.idx < _girdItems.Length)
            PlayChangeRewardAnimation(change.idx, cell);
    }

    /// <summary>The new prize comes from the right, the old one leaves to the left.</summary>
    private void PlayChangeRewardAnimation(int index, SnoutkinPartyWheelInfo cell)
    {
        // A cell that changes again during its slide must not be moved by two tweens at once.
        if (_slides.Remove(index, out var last))
            last.Kill();
        var item = _girdItems[index];
        // The copy shares the old cell's parent, so both positions are measured from the same
        // slot.
        var copy = _cellTemplate.Create<SnoutkinPartyLotteryGirdItem>(item.Node.Parent!);
        copy.SetData(index, cell);
        float width = item.Node.Width;
        copy.Node.LocalPosition = (width, 0);
        // With a width of 120, the old cell goes from 0 to -120 while the copy goes from 120 to 0.
        // At the end the old cell takes the new prize, returns to 0 and the copy is destroyed, so
        // _girdItems keeps its cells for good.
        _slides[index] = Tween.Sequence(Tween.Wait(.2f), Tween.Together(item.Node.LocalMoveTo((-width, 0), .5f), copy.Node.LocalMoveTo(0, .5f))).OnGone(() =>
        {
            if (!item.IsAlive())
                return;
            item.SetData(index, cell);
            item.Node.LocalPosition = 0;
            copy.Node.Destroy();
        });
    }
}
