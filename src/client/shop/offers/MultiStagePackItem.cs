/*
 * Draws one stage of the chain as a card and sells it through its purchase button. SetDataAndUI
 * gives the card a stage and sets lock, scales, score and count by comparing the stage's Idx with
 * the manager's CurrentStage; the goods appear when the button reports the product through
 * ShowGoods. Cards are used again for other stages, so every visual state that an animation may
 * have left must be reset there. FinishStage and PlayUnlockAnim are played by the window after a
 * purchase.
 */
using System.Collections;
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>One package of the chain: to buy, still locked, or bought.</summary>
public sealed class MultiStagePackItem : Component
{
    private const float ScaleSeconds = 0.25f;

    [Child("Bottom/Buy")] private PurchaseButton _buyBtn = null!;
    [Child("Bottom")] private Node _buttomContentTrans = null!;
    [Child("Done")] private Node _finishIconTrans = null!;
    [Child("Lock")] private Node _lockGo = null!;
    [Child("Remain")] private Text _remainText = null!;
    [Child("Rewards")] private Node _rewardParentTrans = null!;
    [Child("Score")] private Node _accumulateEntity = null!;
    [Child("Score/Text")] private Text _accumulateScore = null!;
    [Child("Item")] private Template _previewItem = null!;

    private readonly List<RewardPreviewItem> _rewardItemList = [];
    private StagePackData? _stageData;

    private static MultiStagePackMgr Mgr => MultiStagePackMgr.Instance;
    private static MultiStagePackData Data => Mgr.MultiStagePackData;

    public StagePackData? Stage => _stageData;

    protected override void Awake()
    {
        _buyBtn.MayBuy = IsOnSale;
        _buyBtn.OnProduct = ShowGoods;
    }

    public void SetDataAndUI(StagePackData? stageData)
    {
        _stageData = stageData;
        Node.SetActive(stageData != null);
        if (stageData == null)
            return;
        // Hidden before the button gets its product, so the goods of the former stage are not seen
        // until ShowGoods has new ones.
        _rewardParentTrans.SetActive(false);
        // The callback holds this stageData and not the field, so a purchase counts for its own
        // stage even if the card has since been given another.
        _buyBtn.Init("[MultiStagePackItem]", () => CoroutineProxy.Start(Mgr.AddBuyTimes(stageData)), ReportOf(stageData));
        _buyBtn.SetContent(stageData.ProductId);
        bool isBought = IsStageBought();
        // It may have sprung open for the package that stood here before.
        _lockGo.Get<ClipPlayer>()!.SetupPose();
        _lockGo.SetActive(Data.CurrentStage < stageData.Idx);
        // A scale tween still running from FinishStage would overwrite the scales set below.
        Tween.KillOf(_buttomContentTrans);
        Tween.KillOf(_finishIconTrans);
        (_buttomContentTrans.Scale, _finishIconTrans.Scale) = (isBought ? 0 : 1, isBought ? 1 : 0);
        // Once the bar is full, further points fill nothing, so none are promised.
        long score = Data.accumulateInfo.IsFinishAll ? 0 : stageData.AccumulateScore;
        _accumulateEntity.SetActive(score > 0);
        _accumulateScore.Content = StringUtils.Format("+{0}", score);
        FreshNum();
    }

    private void ShowGoods(ProductItemData? product)
    {
        if (product?.Reward is not { } reward)
            return;
        _rewardParentTrans.SetActive(true);
        reward.ConversionReward(reward).ShowByAutoLoadPreviewItem(_previewItem, _rewardParentTrans, _rewardItemList);
    }

    /// <summary>
    /// Needs a stage: after SetDataAndUI(null) this and FreshNum would throw.
    /// </summary>
    public bool IsStageBought() => _stageData!.Idx < Data.CurrentStage;

    public void FreshNum()
    {
        // With a total of 3 and one purchase made, the present stage shows 2/3, a later one 3/3
        // and a passed one 0/3. A total of 1 hides the text.
        int total = _stageData!.TotalBuyTime, left = IsStageBought() ? 0 : total - (_stageData.Idx == Data.CurrentStage ? Data.CurrentStageBuyTimes : 0);
        _remainText.Content = StringUtils.Format("{0}/{1}", left, total);
        _remainText.Node.SetActive(total > 1);
    }

    public void FinishStage() => Tween.Sequence(
        _buttomContentTrans.ScaleTo(0, ScaleSeconds, Ease.InBack),
        _finishIconTrans.ScaleTo(1, ScaleSeconds, Ease.OutBack));

    public IEnumerator PlayUnlockAnim()
    {
        AudioPlayer.Play(AudioNames.HolidayPkgUnlock);
        // The lock is switched off only after its animation, and until then IsOnSale refuses the
        // sale.
        yield return _lockGo.Get<ClipPlayer>()!.PlayWaitDone("MultiStagePackltem_Lock_Anim");
        _lockGo.SetActive(false);
    }

    public Node GetFlyStartTrans() => _buyBtn.Node;

    private static OfferReport ReportOf(StagePackData stage)
    {
        string level = stage.LevelId.ToString(CultureInfo.InvariantCulture);
        return new OfferReport("6", "10", "6")
        {
            Product = stage.ProductId, Icon = level, Package = level, Model = stage.ModelId.ToString(CultureInfo.InvariantCulture),
            Tap = ReportActionType.Buy, CountsEveryTap = true,
        };
    }

    /// <summary>The player sees it on sale.</summary>
    internal void ReportExposure()
    {
        // Without an answer from the shop there is no price to report, so nothing is sent.
        if (_stageData is { ShopItem: { } product } stage)
            ReportOf(stage).Tell(ReportActionType.Exposure, product);
    }

    private bool IsOnSale()
    {
        if (_lockGo.ActiveSelf)
            PopupTip.Show(Language.GetText("HolidayPackage.ItemUI.UnlockTip"));
        // Goes by the visible lock as well as the data: right after an upgrade the next stage is
        // already current, but cannot be bought until its lock is gone. A passed stage is refused
        // without a tip.
        return !_lockGo.ActiveSelf && _stageData?.Idx == Data.CurrentStage;
    }
}
