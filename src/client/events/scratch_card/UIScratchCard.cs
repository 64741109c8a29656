/*
 * Builds and redraws the scratch card window from one ScratchCardData. OnAwake wires the buttons
 * and events, numbers the pattern rows and hands the pages what they need; OnOpen then stores the
 * data and calls SetContent, which draws the card count, the stage and the rows. A play works on
 * the same _data, rows and stage bar, and calls SetContent again at its end. Without data the
 * count reads 0, and the stage and the rows are hidden.
 */
using System.Collections;
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>The scratch cards: how many there are, what their patterns pay, and the card in the middle.</summary>
public sealed partial class UIScratchCard : UIWin
{
    private const string AdScene = SceneSubsidyNames.ScratchCard;

    [Child("Introduce")] private Button _introduceButton = null!;
    [Child("IntroducePage")] private Node _introducePageGo = null!;
    [Child("IntroducePage/Panel/CloseButton")] private Button _introduceCloseButton = null!;
    [Child("Stage")] private Node _stageAreaGo = null!;
    [Child("Stage/ProgressBar/Fill")] private UIFillSlicedImage _stageProgressSlider = null!;
    [Child("Stage/ProgressBar/Text")] private Text _stageProgressText = null!;
    [Child("Stage/Rewards")] private Node _stageRewards = null!;
    [Child("Stage/Rewards/Item")] private RewardPreviewItem _stageRewardItem = null!;
    [Child("Stage/Rewards/Extra")] private Template _stageExtraRewardItemPrefab = null!;
    [Child("Patterns")] private Node _patternParentTrans = null!;
    [Child("PlayOnce")] private Button _playOnceButton = null!;
    [Child("PlayMulti")] private Button _playMultiButton = null!;
    [Child("GainPage")] private ScratchCardPatternGainPage _patternGainPage = null!;
    [Child("Broadcast")] private ScratchCardBroadcastPage _broadcastPage = null!;
    [Child("Own/Plus")] private Button _purchaseEntranceButton = null!;
    [Child("Own/Text")] private Text _ownCardCountText = null!;
    [Child("Video")] private Button _advertisingButton = null!;
    [FromTemplate] private List<Sprite> _patternSpriteList = [];

    /// <summary>
    /// The key is the pattern's id, from 1 up; the same number goes to GetPatternInfo and
    /// GetPatternIconSprite.
    /// </summary>
    private readonly Dictionary<int, ScratchCardPatternItem> _patternItemDict = [];
    private ScratchCardRewardRow _stageRewardRow = null!;
    /// <summary>
    /// Null until OnOpen, and after it too if the window was opened with something else. IsRunning
    /// returns true just for data that is there, so code behind that check may use _data as not
    /// null.
    /// </summary>
    private ScratchCardData? _data;

    protected override void OnAwake()
    {
        base.OnAwake();
        this.Hear(EventNames.ScratchCardCountChanged, OnCardNumChanged);
        _introduceButton.OnClick += () => _introducePageGo.SetActive(true);
        _introduceCloseButton.OnClick += () => _introducePageGo.SetActive(false);
        _purchaseEntranceButton.OnClick += () => ShowPurchaseCardWin("1");
        _playOnceButton.OnClick += () => OnPlayClicked(false);
        _playMultiButton.OnClick += () => OnPlayClicked(true);
        // Ids come from the order in which the rows are found: the first gets 1, the second 2.
        // Reordering the rows in the scene gives them other patterns.
        foreach (var row in _patternParentTrans.GetAllInChildren<ScratchCardPatternItem>())
            _patternItemDict[_patternItemDict.Count + 1] = row;
        // Comes after the loop, so the page gets a dictionary that is already filled.
        _patternGainPage.Init(_patternItemDict, GetPatternIconSprite);
        _broadcastPage.Init(GetPatternIconSprite);
        this.Hear(EventNames.ScratchCardBroadcast, _broadcastPage.OnNewMessage);
        // Must exist before the first OnOpen, since SetStage shows the stage's reward through it.
        _stageRewardRow = new ScratchCardRewardRow(_stageRewardItem, _stageExtraRewardItemPrefab, _stageRewards);
        GuideMgr.Instance.SetTarget(GuideTargetID.ScratchCardIntroduceButton, _introduceButton.Node, GuideTargetType.UI);
        _advertisingButton.OnClick += OnAdvertisingButtonClicked;
        // Without data the comparison is false as well, so the button hides then too.
        SceneSubsidyMgr.Instance.AddSceneSubsidyWatcher(AdScene, data => _advertisingButton.Node.SetActive(data?.IsCanPopup() == true), _advertisingButton.Node);
        CommonAnimationHelper.Instance.RegisterDynamicTarget(PropertyNames.ScratchCard, _ownCardCountText.Node);
    }

    protected override void OnWinDisable()
    {
        base.OnWinDisable();
        // Closing ends the show for good: LeavePlay pays the rewards still queued and puts the
        // clips back to their setup pose.
        LeavePlay();
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        _data = openParams as ScratchCardData;
        ReportExposure("2", "34", "0", data => data.SetModelId((_data?.ModelId ?? 0).ToString(CultureInfo.InvariantCulture)));
        SetContent();
    }

    protected internal override void OnRenew() => StartRoutine(AskAnew());

    private IEnumerator AskAnew()
    {
        // The redraw comes after the request has ended; _data keeps pointing to the object that
        // OnOpen took.
        yield return ScratchCardMgr.Instance.RequestDetailInfo(false, false);
        SetContent();
    }

    private void OnCardNumChanged(object? _) => SetOwnCardCount();

    private void SetContent()
    {
        SetOwnCardCount();
        SetStage();
        // For a pattern without info SetItem gets null and hides the row.
        foreach (var (id, row) in _patternItemDict)
            row.SetItem(_data?.GetPatternInfo(id));
    }

    private void SetOwnCardCount() => _ownCardCountText.Content = (_data?.OwnCardCount ?? 0).ToString(CultureInfo.InvariantCulture);

    private void SetStage()
    {
        var stage = _data?.StageInfo;
        _stageAreaGo.SetActive(stage != null);
        if (stage == null)
            return;
        _stageProgressText.Content = StringUtils.Format("{0}/{1}", stage.CurrentValue, stage.TargetValue);
        _stageProgressSlider.sliceFillAmount = Share(stage.CurrentValue, stage.TargetValue);
        _stageRewardRow.Show(stage.Reward);
    }

    /// <summary>
    /// The cast avoids whole-number division: 3 of 4 is .75, not 0. A target of 0 or less counts as
    /// full and gives 1.
    /// </summary>
    private static float Share(int value, int target) => target > 0 ? value / (float)target : 1;

    /// <summary>Patterns are numbered from 1.</summary>
    private Sprite? GetPatternIconSprite(int id) => _patternSpriteList.ElementAtOrDefault(Math.Clamp(id - 1, 0, Math.Max(0, _patternSpriteList.Count - 1)));

    /// <returns>Whether the event still runs; the player hears when it does not.</returns>
    private bool IsRunning()
    {
        if (_data is { IsActive: true })
            return true;
        TopTip.Show(_data?.HasOverTips ?? "");
        return false;
    }

    /// <param name="reportTriggerTime">"0" when a play lacked cards, "1" when the player asked.</param>
    private void ShowPurchaseCardWin(string reportTriggerTime)
    {
        if (IsRunning())
            StartRoutine(UIActivityQuickBuy.Show(WinID.UIScratchCardQuickBuy,
                new UIActivityQuickBuy.OpenParam(_data!, _data!.GetQuickBuyProductInfoList(), "34", reportTriggerTime, _data.ThemePackTab, _data.ModelId)));
    }

    private void OnAdvertisingButtonClicked()
    {
        if (IsRunning())
            SceneSubsidyMgr.Instance.Trigger(AdScene);
    }
}
