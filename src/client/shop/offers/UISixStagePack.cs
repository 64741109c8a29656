/*
 * Shows pageList on the cards and plays what a purchase changes. RefreshItem hands the stages to
 * the cards; on SixStagePackBuyTimeChange, Present waits for the rewards, fills the bar, and lets
 * PlayUpStage tick off the card, open the next and move the path. By then the data has already
 * turned its page, so the cards and _currentStageIndex keep the old one until ResetItem brings
 * them together. _isPlayingAnim covers the whole show: a second event is dropped meanwhile, and
 * closing waits.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>Six packages on a winding path, the next one behind them, and the bar that they fill.</summary>
public sealed class UISixStagePack : UIWin
{
    private const string AniName_PageShow = "An_UISixStagePack_Appear", AniName_PageClose = "An_UISixStagePack_Close";
    private const string AniName_ContentMove = "An_UISixStagePack_Content_Move", AniName_ContentReset = "An_UISixStagePack_Reset";
    private const string FlyScoreIconName = "AccumulateIcon";
    private const int MostIcons = 5;

    [Child("Page/Panel/Content/Time/Text")] private Text _countDownTimeText = null!;
    [Child("Page/Panel/CloseButton")] private Button _closeBtn = null!;
    [Child("Page")] private ClipPlayer _pageAni = null!;
    [Child("Page/Panel/Content/Path")] private ClipPlayer _contentAni = null!;
    [Child("Mask")] private Node _maskObj = null!;
    [Child("Page/Panel/Content/Path/Arrows")] private Node _arrows = null!;
    [Child("Page/Panel/Content/Score")] private MultiAccmulateProgressUtils _accmulateProgress = null!;
    [Child("Page/Panel/Content/Text")] private Text _discriptionText = null!;
    [FromTemplate] private Sprite? _accumulateSp = null;
    [FromTemplate] private float _scaleDuration = 0.5f;

    /// <summary>Points for each icon that flies.</summary>
    [FromTemplate] private int _pointUnit = 3;

    private List<SixStagePackItem> _itemList = [];
    private SixStagePackItem _nextItem = null!;
    private List<Image> _arrowArray = [];
    private Routine? _countDown;
    /// <summary>
    /// Place on the shown page of the card that is being bought. It starts as the number bought
    /// there, so 2 means the third card.
    /// </summary>
    private int _currentStageIndex;
    private bool _isPlayingAnim;

    private static SixStagePackData? Data => SixStagePackMgr.Instance.StagePackData;
    private static ActivityData? _actData => SixStagePackMgr.Activity;

    protected override void OnAwake()
    {
        base.OnAwake();
        this.Hear(EventNames.SixStagePackBuyTimeChange, OnStagePackBuyTimeChange);
        _closeBtn.OnClick += () => StartRoutine(CloseWin());
        _itemList = _contentAni.Node.GetAllInChildren<SixStagePackItem>();
        _nextItem = _itemList[^1];
        // The last card found is the one behind the page. Without it _itemList holds just the
        // page's own cards, and its count tells RefreshItem whether a further package waits.
        _itemList.Remove(_nextItem);
        _arrowArray = _arrows.GetAllInChildren<Image>();
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        _isPlayingAnim = false;
        _accumulateSp = SkinUIMgr.Instance.GetSpriteFromImages(ActivityName.SixStagePack, FlyScoreIconName) ?? _accumulateSp;
        _contentAni.Play(AniName_ContentReset);
        RefreshItem();
        RefreshArrow();
        _pageAni.Play(AniName_PageShow);
        StopRoutine(_countDown);
        _countDown = this.CountDown(_countDownTimeText, static () => _actData?.LeftSecond ?? 0);
        ChangeInputState(true);
        SetAccumulateState();
    }

    protected internal override bool IsBusy => _isPlayingAnim;

    private IEnumerator CloseWin()
    {
        // Closing in the middle of a show would cut it off. The mask goes up right after, so that
        // the back button cannot start a second closing.
        yield return Wait.While(() => _isPlayingAnim);
        ChangeInputState(false);
        yield return _pageAni.PlayWaitDone(AniName_PageClose);
        Close(false);
    }

    public override void HandlerForBackButton()
    {
        if (!_maskObj.ActiveSelf)
            StartRoutine(CloseWin());
    }

    private void ChangeInputState(bool isEnabled) => _maskObj.SetActive(!isEnabled);

    private void SetAccumulateState()
    {
        var bar = Data?.accumulateInfo;
        bool hasBar = bar is { IsAccumulate: true, ValidInfos.Count: > 0 };
        _accmulateProgress.Node.SetActive(hasBar);
        _discriptionText.Content = hasBar ? "" : Language.GetText("SixStagePack.Top.Desc");
        if (hasBar)
            _accmulateProgress.Init(bar);
    }

    protected internal override void OnRenew()
    {
        RefreshItem();
        RefreshArrow();
        SetAccumulateState();
    }

    private void RefreshItem()
    {
        var page = Data?.pageList ?? [];
        _currentStageIndex = Data?.currentStage ?? 0;
        for (int i = 0; i < _itemList.Count; i++)
            _itemList[i].SetData(page.ElementAtOrDefault(i));
        // pageList has up to PageCount + 1 entries. With six cards, a seventh entry goes to the
        // card behind; six or fewer leave it empty.
        _nextItem.SetData(page.Count > _itemList.Count ? page[^1] : null);
    }

    /// <summary>One arrow for each step that is still to go.</summary>
    private void RefreshArrow()
    {
        // Arrows go from the front as stages are bought: with five arrows and 2 bought, 6 - 2 = 4
        // stay and the first is hidden. The second condition below also drops an arrow that would
        // lead to no package.
        int shown = Math.Clamp(SixStagePackData.PageCount - _currentStageIndex, 0, _arrowArray.Count);
        for (int i = 0; i < _arrowArray.Count; i++)
            _arrowArray[i].Node.SetActive(i >= _arrowArray.Count - shown && i + 1 < (Data?.pageList.Count ?? 0));
    }

    private void OnStagePackBuyTimeChange(object? arg)
    {
        if (arg is not MultiStagePackBuyTimeChangeParam param || _isPlayingAnim)
            return;
        _isPlayingAnim = true;
        StartRoutine(Present(param));
    }

    private IEnumerator Present(MultiStagePackBuyTimeChangeParam param)
    {
        ChangeInputState(false);
        try
        {
            yield return Wait.While(static () => RewardMgr.Instance.IsDisplayingReward);
            if (param.AddScore > 0 && _accmulateProgress.IsActiveAndEnabled)
            {
                // Whole units, at least one icon and at most MostIcons: with a unit of 3, 2 points
                // send 1 icon, 7 send 2 and 20 send 5.
                if (_itemList.ElementAtOrDefault(_currentStageIndex) is { } card)
                    yield return _accmulateProgress.PlayFly(_accumulateSp, Math.Clamp(param.AddScore / _pointUnit, 1, MostIcons), card.GetFlyStartTrans().Position);
                yield return _accmulateProgress.FillToEndAsync(param);
                _accmulateProgress.Init(Data?.accumulateInfo);
            }
            yield return PlayUpStage(param.IsUpgradeStage);
        }
        finally
        {
            // Stands in finally so that a show that fails halfway does not leave CloseWin waiting
            // for good.
            _isPlayingAnim = false;
            if (this.IsAlive())
                ChangeInputState(true);
        }
    }

    /// <param name="isMoving">More packages wait behind the page.</param>
    private IEnumerator PlayUpStage(bool isMoving)
    {
        if (Data is not { } data || _itemList.ElementAtOrDefault(_currentStageIndex) is not { } card)
            yield break;
        card.OnFinish();
        if (!card.IsSold)
            yield break;
        _currentStageIndex++;
        RefreshArrow();
        if (data.isFinishAll)
            _actData?.SetDoneStatus(true);
        yield return Yielders.GetWaitForSeconds(_scaleDuration);
        // After the last card of the page there is no next one, and a short trail leaves places
        // without a stage; both skip the opening.
        if (_itemList.ElementAtOrDefault(_currentStageIndex) is { HasStage: true } next)
            yield return next.ToBeFirst();
        if (isMoving)
            yield return _contentAni.PlayWaitDone(AniName_ContentMove);
        ResetItem();
    }

    /// <summary>
    /// The path jumps back and the cards take the stages of the new page in one go; a wait between
    /// the two would show the old stages at their old places again.
    /// </summary>
    private void ResetItem()
    {
        Data?.GetItemList();
        _contentAni.Play(AniName_ContentReset);
        RefreshItem();
        RefreshArrow();
    }
}
