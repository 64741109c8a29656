/*
 * Runs the voyage's map window, from the first request to the boat's journeys. OnOpen shows the
 * counters and asks the manager for the voyage; OnData then draws the map, places the traveller
 * and either starts the guide or parts the clouds and scrolls to him. Later the refresh event
 * redraws the map and starts SailOn, which holds the boat back until nothing stands before it.
 * OnData, ShowGuide and OnClose share _isCovered through PartClouds, so the clouds are hidden once
 * per opening.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>The voyage's map: from the harbour at the bottom to the great treasure at the top.</summary>
public sealed class UISnoutAdventureMainPanel : SnoutAdventureWin
{
    private const float ScrollSeconds = 1, LookSeconds = .6f;

    [Child("CloseButton")] private Button _closeBtn = null!;
    [Child("Scroll")] private ScrollView _scrollRect = null!;
    [Child("Scroll/Content")] private SnoutAdventureMap _map = null!;
    [Child("Money/Text")] private Text _moneyText = null!;
    [Child("Star/Text")] private Text _starText = null!;
    [Child("Energy/Text")] private Text _energyText = null!;
    [Child("Time/Text")] private Text _timeText = null!;
    [Child("RewardTips")] private Node _tipsNode = null!;
    [Child("RewardTips/Mask")] private Button _maskBtn = null!;
    [Child("RewardTips/View")] private CommonRewardTipsView _rewardTips = null!;
    private Routine? _voyage;
    private bool _isCovered;

    protected override void OnAwake()
    {
        base.OnAwake();
        _closeBtn.OnClick += Leave;
        _tipsNode.SetActive(false);
        _maskBtn.OnClick += () => _tipsNode.SetActive(false);
        this.Hear(EventNames.StarChanged, value => Show(_starText, value));
        this.Hear(EventNames.MoneyChanged, value => Show(_moneyText, value));
        this.Hear(EventNames.EnergyChanged, value => Show(_energyText, value));
        this.Hear(EventNames.SnoutAdventureRefreshMapEvent, _ => OnMoved());
        this.Hear(EventNames.ShowSnoutAdventureRewardTipsEvent, OnShowTips);
        CommonAnimationHelper.Instance.RegisterDynamicTarget(PropertyNames.Money, _moneyText.Node.Parent!);
        CommonAnimationHelper.Instance.RegisterDynamicTarget(PropertyNames.Energy, _energyText.Node.Parent!);
    }

    /// <summary>
    /// Event values arrive boxed. Convert takes int and long alike and turns null into 0, where a
    /// plain cast to long would throw on a boxed int.
    /// </summary>
    private static void Show(Text text, object? value) => text.Content = StringUtils.FormatNumberWithSplit(Convert.ToInt64(value, null));

    protected override void OnOpen(object? openParams)
    {
        var player = Global.UserData;
        // A miner's star is added to the counter by itself, which the shown value does not follow.
        Show(_starText, player.Star.Value);
        Show(_moneyText, player.Money.ValueOnShow);
        Show(_energyText, player.Energy.ValueOnShow);
        // Has to be set before the request: if that fails the window closes, and PartClouds does
        // nothing without the flag.
        _isCovered = true;
        Adventure.StartRoutine(Adventure.RequestSnoutAdventure(OnData));
        base.OnOpen(openParams);
        if (ActivityCenterMgr.Instance.GetActivityData(ActivityName.SnoutAdventure) is { } activity)
            this.CountDown(_timeText, () => activity.LeftSecond, write: StringUtils.SecondToHMS);
        ReportExposure("2", ReportModule2.SnoutAdventure, "0");
    }

    /// <summary>
    /// Calls InitView alone, so neither PlaceTraveller nor the opening scroll runs a second time.
    /// </summary>
    protected internal override void OnRenew() => Adventure.StartRoutine(Adventure.RequestSnoutAdventure(isKnown =>
    {
        if (isKnown && this.IsAlive())
            _map.InitView();
    }));

    protected override void OnClose()
    {
        base.OnClose();
        PartClouds();
        Adventure.UnloadIslands();
    }

    private void PartClouds()
    {
        if (_isCovered)
            ScreenTransitionCloud.HideCloud();
        _isCovered = false;
    }

    private void OnData(bool isSucc)
    {
        // The request runs on the manager and does not end with this window, so the answer may
        // find it destroyed or closed.
        if (!this.IsAlive() || !IsOpened)
            return;
        if (!isSucc)
        {
            CloseWithoutParam();
            return;
        }
        Adventure.PreLoadIslandPrefab(Adventure.AdventureData!.GetIslandId(), null);
        _map.InitView();
        _map.PlaceTraveller();
        if (Adventure.AdventureData.guideRewards.Count > 0)
        {
            // The guide starts with the view at the bottom, still behind the clouds; ShowGuide
            // parts them once the island window is open and the first words are done.
            _scrollRect.VerticalNormalizedPosition = 0;
            StartRoutine(ShowGuide());
            return;
        }
        PartClouds();
        // Jumps to the top first, so that the scroll runs down the whole way to the traveller in
        // one second.
        _scrollRect.VerticalNormalizedPosition = 1;
        _scrollRect.ScrollTo(_map.GetScrollToNormalizedPos(), ScrollSeconds);
    }

    /// <summary>The first visit begins on the first island, with a present.</summary>
    private IEnumerator ShowGuide()
    {
        var adventure = Adventure.AdventureData!;
        yield return UIManager.Instance.OpenWin(WinID.UISnoutAdventureBuildOrbelleView);
        yield return Say(new SnoutTipsDialogData(Language.GetText("SnoutAdventure.Guide.Tips1"), Language.GetText("SnoutAdventure.Guide.Tips2")));
        PartClouds();
        yield return Yielders.GetWaitForSeconds(.2f);
        yield return Say(new SnoutTipsDialogData(Language.GetText("SnoutAdventure.Guide.Tips4"),
            StringUtils.FormatNumberWithSplit(adventure.guideRewards[0].Num), isShowRewardItem: true));
        // OnData chooses the guide by this list's count, so it is emptied only after the present
        // has been shown. The local variable keeps to the same voyage object even if the manager
        // takes a new one meanwhile.
        adventure.guideRewards.Clear();
    }

    private static IEnumerator Say(SnoutTipsDialogData words)
    {
        bool isRead = false;
        yield return UIManager.Instance.OpenWin(WinID.SnoutTipsDialog, _ => isRead = true, words);
        // The second condition lets the guide go on if the dialog disappears without the callback
        // having run.
        yield return Wait.Until(() => isRead || !UIManager.Instance.IsWinShowing(WinID.SnoutTipsDialog));
    }

    private void OnMoved()
    {
        _map.InitView();
        // A second move while the boat still waits or sails replaces the first routine, so that
        // two never steer the boat and the scroll at once.
        _voyage?.Stop();
        _voyage = StartRoutine(SailOn());
    }

    /// <summary>The boat waits until the player can see it leave.</summary>
    private IEnumerator SailOn()
    {
        yield return Wait.Until(IsInSight);
        yield return Yielders.GetWaitForSeconds(LookSeconds);
        // Not waited for: view and boat set off together and take the same SailSeconds.
        _scrollRect.ScrollTo(_map.GetScrollToNormalizedPos(), SnoutAdventureMap.SailSeconds, ease: Ease.InOutSine);
        yield return _map.SailOn();
    }

    /// <summary>
    /// A step finished in the island window moves the voyage while that window still covers the
    /// map. The boat therefore waits for it to close, and for rewards and the mascot's dialog as
    /// well.
    /// </summary>
    private static bool IsInSight() => !RewardMgr.Instance.IsDisplayingReward
        && !UIManager.Instance.IsWinOpened(WinID.UISnoutAdventureBuildOrbelleView) && !UIManager.Instance.IsWinShowing(WinID.SnoutTipsDialog);

    private void OnShowTips(object? data)
    {
        if (data is not CommonRewardTipsData tips)
            return;
        _tipsNode.SetActive(true);
        _rewardTips.SetData(tips);
    }
}
