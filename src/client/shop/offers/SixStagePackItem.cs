/*
 * Draws one stage of the trail in the state that follows from its purchase count and its place
 * against curStageIdx. SetData sets that state at once, without movement; OnFinish and ToBeFirst
 * animate the change after a purchase, from on sale to bought and from locked to open. The rewards
 * come later than the rest, when the button has its product and calls ShowGoods. The same card
 * gets another stage when the page turns, so SetData must reset whatever an animation has left
 * behind.
 */
using System.Collections;
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>One package on the path: to buy, still locked, or bought.</summary>
public sealed class SixStagePackItem : Component
{
    private const string Ani_Unlock = "MultiStagePackltem_Lock_Anim";

    [Child("Lock")] private ClipPlayer _lockNode = null!;
    [Child("Rewards")] private Node _rewardParentTrans = null!;
    [Child("Bottom")] private Node _bottomContentTrans = null!;
    [Child("Done")] private Node _finishTrans = null!;
    [Child("Bottom/Buy")] private PurchaseButton _buyBtn = null!;
    [Child("Remain")] private Text _remainText = null!;
    [Child("First")] private Image _bgUnlock = null!;
    [Child("Item")] private Template _previewItem = null!;
    [Child("Score")] private Node _accumulateEntity = null!;
    [Child("Score/Text")] private Text _accumulateText = null!;
    [FromTemplate] private float _scaleDuration = 0.25f;
    [FromTemplate] private float _doColorDuration = 0.3f;

    private readonly List<RewardPreviewItem> _rewardItemList = [];
    private StagePackItemData? _stageData;

    private static SixStagePackMgr Mgr => SixStagePackMgr.Instance;
    private static SixStagePackData? Data => Mgr.StagePackData;

    public bool HasStage => _stageData != null;
    public bool IsSold => _stageData is { IsComplete: true };

    protected override void Awake()
    {
        _buyBtn.MayBuy = IsOnSale;
        _buyBtn.OnProduct = ShowGoods;
    }

    /// <summary>Without a stage the place stays empty.</summary>
    public void SetData(StagePackItemData? stage)
    {
        _stageData = stage;
        Node.SetActive(stage != null);
        if (stage == null)
            return;
        // A swap still running from OnFinish would otherwise go on writing the scales that are set
        // below.
        Tween.KillOf(_bottomContentTrans);
        Tween.KillOf(_finishTrans);
        bool isFirst = stage.Idx == Data?.curStageIdx && !stage.IsComplete;
        (_bottomContentTrans.Scale, _finishTrans.Scale) = stage.IsComplete ? (Vec2.Zero, Vec2.One) : (Vec2.One, Vec2.Zero);
        _lockNode.SetupPose();
        // With curStageIdx 6, stage 7 gets the lock and stage 6 does not. Without data the
        // comparison with null is false, and no lock shows.
        _lockNode.Node.SetActive(!stage.IsComplete && stage.Idx > Data?.curStageIdx);
        _bgUnlock.Alpha = isFirst ? 1 : 0;
        // Once the bar is finished, or without data, the score is 0, which hides the badge below.
        long score = Data is { accumulateInfo.IsFinishAll: false } ? stage.AccumulateScore : 0;
        _accumulateEntity.SetActive(score > 0 && !stage.IsComplete);
        _accumulateText.Content = StringUtils.Format("+{0}", score);
        FreshNum(stage);
        // Hides the rewards of the former stage until ShowGoods has those of the new one.
        _rewardParentTrans.SetActive(false);
        _buyBtn.Init("[SixStagePackItem]", () => CoroutineProxy.Start(Mgr.AddBuyTimes(stage)), ReportOf(stage));
        _buyBtn.SetContent(stage.ProductId);
    }

    private void ShowGoods(ProductItemData? product)
    {
        if (product?.Reward is not { } reward || _stageData is not { } stage)
            return;
        _rewardParentTrans.SetActive(true);
        reward.ConversionReward(reward).ShowByAutoLoadPreviewItem(_previewItem, _rewardParentTrans, _rewardItemList);
        ReportOf(stage).Tell(ReportActionType.Exposure, product);
    }

    private void FreshNum(StagePackItemData stage)
    {
        // With a limit of 3 and 1 bought it reads 2/3. A limit of 1 needs no count, so the text is
        // hidden.
        _remainText.Content = StringUtils.Format("{0}/{1}", stage.LimitBuyTimes - stage.HadBuyTimes, stage.LimitBuyTimes);
        _remainText.Node.SetActive(stage.LimitBuyTimes > 1 && !stage.IsComplete);
    }

    /// <summary>The price makes room for a tick when nothing is left to buy.</summary>
    public void OnFinish()
    {
        if (_stageData is not { } stage)
            return;
        // The stage already holds the new count, since AddBuyTimes has the server's numbers parsed
        // before the window hears of the purchase. A package that can be bought again gets its new
        // count here and stays on sale.
        FreshNum(stage);
        if (!stage.IsComplete)
            return;
        _accumulateEntity.SetActive(false);
        Tween.Sequence(_bottomContentTrans.ScaleTo(0, _scaleDuration, Ease.InBack), _finishTrans.ScaleTo(1, _scaleDuration, Ease.OutBack));
    }

    /// <summary>Its turn has come: it lights up and springs open.</summary>
    public IEnumerator ToBeFirst()
    {
        yield return Tween.Value(0, 1, _doColorDuration, alpha => _bgUnlock.Alpha = alpha, target: this);
        AudioPlayer.Play(AudioNames.BigPackUnlock);
        yield return _lockNode.PlayWaitDone(Ani_Unlock);
        _lockNode.Node.SetActive(false);
    }

    public Node GetFlyStartTrans() => _buyBtn.Node;

    private static OfferReport ReportOf(StagePackItemData stage)
    {
        string level = stage.LevelId.ToString(CultureInfo.InvariantCulture);
        return new OfferReport("6", "10", "23", "sixStagePack") { Icon = level, Package = level, Model = stage.ModelId.ToString(CultureInfo.InvariantCulture), CountsEveryTap = true };
    }

    private bool IsOnSale()
    {
        // Without a stage or data the comparison with null is false, so the purchase is turned
        // down with the unlock tip.
        bool isOnSale = !IsSold && _stageData?.Idx <= Data?.curStageIdx;
        if (!isOnSale)
            PopupTip.Show(Language.GetText(IsSold ? "Activity.BuyLimit.Tips" : "HolidayPackage.ItemUI.UnlockTip"));
        return isOnSale;
    }
}

/// <summary>
/// Turns missing groups, as after a failed request, into an empty list, so callers can count the
/// prizes without a null check.
/// </summary>
internal static class SixPackPrizes
{
    /// <summary>One entry for each part of the bar that is full.</summary>
    public static List<RewardData> Read(IEnumerable<SixPackReward>? groups) =>
        [.. groups?.Select(static group => PurchaseMgr.ParseRewards(group.Rewards)) ?? []];
}
