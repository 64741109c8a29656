/*
 * Shows a stretch of the package chain and plays what follows a purchase. OnOpen draws the cards
 * and the bar from MultiStagePackMgr's data, which must have been parsed before. After a purchase
 * the manager raises MultiStagePackBuyTimeChange with its data already updated, while cards and
 * bar still show the old state; Present then leads them to the new one: icons fly, the bar fills,
 * the card finishes, the next unlocks and the row is drawn again. The window cannot be closed by
 * its button during that time.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>Three packages of the chain side by side, and the bar that they fill.</summary>
public sealed class MultiStagePack : UIWin
{
    /// <summary>
    /// Matches the two tweens of MultiStagePackItem.FinishStage, 0.25 seconds each, played one
    /// after the other.
    /// </summary>
    private const float FinishSeconds = 0.5f;
    private const int MostIcons = 5;

    [Child("Panel/CloseButton")] private Button _closeBtn = null!;
    [Child("Panel/Ribbon/Title")] private Language _titleText = null!;
    [Child("Panel/Content/Time/Text")] private Text _countDownTimeText = null!;
    [Child("Panel/Content/View/Row")] private Node _row = null!;
    [Child("Panel/Content/View")] private ClipPlayer _animContent = null!;
    [Child("Panel/Content/Score")] private MultiAccmulateProgressUtils _accmulateProgress = null!;
    [Child("Panel/Content/Text")] private Node _discriptionText = null!;
    [FromTemplate] private Sprite? _accumulateSp = null;

    /// <summary>Points for each icon that flies.</summary>
    [FromTemplate] private int _pointUnit = 3;

    private List<MultiStagePackItem> _itemList = [];
    private MultiStagePackItem _nextItem = null!;
    private bool _isPlayingAnim, _hasTradeOrPay, _isAtEnd;
    /// <summary>
    /// The place of the present stage among the cards, not its number in the chain.
    /// </summary>
    private int currentStageIndex;

    private static MultiStagePackMgr Mgr => MultiStagePackMgr.Instance;
    private static MultiStagePackData _data => Mgr.MultiStagePackData;

    protected override void OnAwake()
    {
        base.OnAwake();
        this.Hear(EventNames.MultiStagePackBuyTimeChange, OnMultiStagePackBuyTimeChange);
        _closeBtn.OnClick += HandlerForBackButton;
        _itemList = _row.GetAllInChildren<MultiStagePackItem>();
        // The last child is only the card that waits to slide in, so it leaves the list of cards
        // that can be the present one.
        _nextItem = _itemList[^1];
        _itemList.Remove(_nextItem);
    }

    protected override void OnWinDisable()
    {
        // The singleton may be gone already when the game shuts down. Clearing the flag makes the
        // next opening wait for a new answer.
        if (MultiStagePackMgr.Instance != null)
            Mgr.isDataBack = false;
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        _isPlayingAnim = _hasTradeOrPay = false;
        SetTitle();
        ShowCards();
        _accumulateSp = SkinUIMgr.Instance.GetSpriteFromImages(ActivityName.MultiStagePack, "AccumulateIcon") ?? _accumulateSp;
        var bar = _data.accumulateInfo;
        bool hasBar = bar is { IsAccumulate: true, ValidInfos.Count: > 0 };
        _accmulateProgress.Node.SetActive(hasBar);
        _discriptionText.SetActive(!hasBar);
        _accmulateProgress.Init(bar);
        _itemList[currentStageIndex].ReportExposure();
        this.CountDown(_countDownTimeText, static () => Mgr.ActData?.LeftSecond ?? 0, write: StringUtils.SecondToHMS);
    }

    /// <summary>The name of a skin can end in three colours: two for the title and one for its rim.</summary>
    private void SetTitle()
    {
        // Needs exactly four parts, such as name_top_bottom_rim. With another count, or a colour
        // that cannot be read, the title keeps its look.
        if (Mgr.ActData?.SkinName.Split('_') is not [_, var top, var bottom, var rim]
            || !Color.TryParse("#" + top, out var from) || !Color.TryParse("#" + bottom, out var to) || !Color.TryParse("#" + rim, out var outline))
            return;
        _titleText.SetGradientEffect(TextEffect.GradientEffectType.Custom, from, to);
        _titleText.SetOutlineEffect(TextEffect.OutlineEffectType.Custom, outline);
    }

    /// <summary>The present stage stands first, until the last three are there: then the player moves along them.</summary>
    private void ShowCards()
    {
        _animContent.Play("Empty");
        _isAtEnd = _data.reachLastThreeStage;
        // With 5 stages and 3 cards, stage 1 gives first = 1 and stands on card 0. At stage 3 the
        // end is reached, so first = 5 - 3 = 2 and the player stands on card 1. Max covers chains
        // shorter than three.
        int first = _isAtEnd ? Math.Max(0, _data.stageDataList.Count - MultiStagePackData.ShowStageCnt) : _data.CurrentStage;
        currentStageIndex = Math.Clamp(_data.CurrentStage - first, 0, _itemList.Count - 1);
        for (int i = 0; i < _itemList.Count; i++)
            _itemList[i].SetDataAndUI(_data.stageDataList.GetValueOrDefault(first + i));
        // At the end of the chain there is no such stage, and null hides the card.
        _nextItem.SetDataAndUI(_data.stageDataList.GetValueOrDefault(first + _itemList.Count));
    }

    protected internal override bool IsBusy => _isPlayingAnim;

    /// <summary>Whoever opened it hears whether anything was bought.</summary>
    public override void HandlerForBackButton()
    {
        if (!IsBusy)
            Close(_hasTradeOrPay);
    }

    private void OnMultiStagePackBuyTimeChange(object? arg)
    {
        if (arg is not MultiStagePackBuyTimeChangeParam param)
            return;
        _hasTradeOrPay = _isPlayingAnim = true;
        StartRoutine(Present(param));
    }

    private IEnumerator Present(MultiStagePackBuyTimeChangeParam param)
    {
        try
        {
            var card = _itemList[currentStageIndex];
            if (param.AddScore > 0)
            {
                // One icon for each _pointUnit points, from 1 to 5: with a unit of 3, 2 points
                // send one icon, 7 send two and 30 send five.
                yield return _accmulateProgress.PlayFly(_accumulateSp, Math.Clamp(param.AddScore / _pointUnit, 1, MostIcons), card.GetFlyStartTrans().Position);
                yield return _accmulateProgress.FillToEndAsync(param);
            }
            // Parse makes a new AccumulateInfo, so until here the bar has worked on the one from
            // before the purchase. Now it takes over the server's state.
            _accmulateProgress.Init(_data.accumulateInfo);
            card.FreshNum();
            if (param.IsUpgradeStage)
                yield return PlayUpStage(card);
        }
        finally
        {
            // Runs also when the routine fails, or the close button would stay dead.
            _isPlayingAnim = false;
        }
        if (!_data.FinishAll)
            yield break;
        yield return Wait.While(static () => RewardMgr.Instance.IsDisplayingReward);
        Close(_hasTradeOrPay);
    }

    private IEnumerator PlayUpStage(MultiStagePackItem card)
    {
        card.FinishStage();
        yield return Yielders.GetWaitForSeconds(FinishSeconds);
        // No next stage is left to unlock; Present closes the window.
        if (_data.FinishAll)
            yield break;
        if (_itemList.ElementAtOrDefault(currentStageIndex + 1) is { } next)
            yield return next.PlayUnlockAnim();
        // _isAtEnd dates from the last ShowCards, so it tells how the cards stand now, while the
        // data has already moved on. Only a row that was not at the end slides.
        if (!_isAtEnd)
            yield return _animContent.PlayWaitDone("MultiStagePack_Anim");
        // Puts the row back to its resting pose and gives each card its new stage, so the slide
        // leaves no offset behind.
        ShowCards();
        _itemList[currentStageIndex].ReportExposure();
    }
}
