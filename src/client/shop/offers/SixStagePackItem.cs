using System.Collections;
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>One package on the path: to buy, still locked, or bought.</summary>
public sealed class SixStagePackItem : Component
{
    private const string Ani_Unlock = "MultiStagePackltem_Lock_Anim", Tag = "[SixStagePackItem]";

    [Child("Lock")] private ClipPlayer _lockNode = null!;
    [Child("Rewards")] private Node _rewardParentTrans = null!;
    [Child("Bottom")] private Node _bottomContentTrans = null!;
    [Child("Done")] private Node _finishTrans = null!;
    [Child("Bottom/Buy")] private Button _buyBtn = null!;
    [Child("Bottom/Buy/Price")] private RichText _priceText = null!;
    [Child("Remain")] private Text _remainText = null!;
    [Child("First")] private Image _bgUnlock = null!;
    [Child("Item")] private Template _previewItem = null!;
    [Child("Score")] private Node _accumulateEntity = null!;
    [Child("Score/Text")] private Text _accumulateText = null!;
    [FromTemplate] private float _scaleDuration = 0.25f;
    [FromTemplate] private float _doColorDuration = 0.3f;

    private readonly List<RewardPreviewItem> _rewardItemList = [];
    private StagePackItemData? _stageData;
    private Routine? _goods;

    private static SixStagePackMgr Mgr => SixStagePackMgr.Instance;
    private static SixStagePackData? Data => Mgr.StagePackData;

    public bool HasStage => _stageData != null;

    protected override void Awake()
    {
        _buyBtn.OnClick += OnBuyClickHandle;
        this.Hear(EventNames.PayChannelTypeSelected, _ =>
        {
            if (_stageData is { } stage)
                StartRoutine(stage.GetProduceData(() => ShowPrice(stage)));
        });
        this.Hear(EventNames.OnProductRequestServerBack, _ =>
        {
            if (_stageData is { } stage)
                StartRoutine(stage.GetProduceData(() => SetData(stage)));
        });
    }

    /// <summary>Without a stage the place stays empty.</summary>
    public void SetData(StagePackItemData? stage)
    {
        _stageData = stage;
        Node.SetActive(stage != null);
        StopRoutine(_goods);
        if (stage == null)
            return;
        Tween.KillOf(_bottomContentTrans);
        Tween.KillOf(_finishTrans);
        bool isFirst = stage.Idx == Data?.curStageIdx && !stage.IsComplete;
        (_bottomContentTrans.Scale, _finishTrans.Scale) = stage.IsComplete ? (Vec2.Zero, Vec2.One) : (Vec2.One, Vec2.Zero);
        _lockNode.SetupPose();
        _lockNode.Node.SetActive(!stage.IsComplete && stage.Idx > Data?.curStageIdx);
        _bgUnlock.Alpha = isFirst ? 1 : 0;
        long score = Data is { accumulateInfo.IsFinishAll: false } ? stage.AccumulateScore : 0;
        _accumulateEntity.SetActive(score > 0 && !stage.IsComplete);
        _accumulateText.Content = StringUtils.Format("+{0}", score);
        FreshNum(stage);
        _rewardParentTrans.SetActive(false);
        _priceText.Content = " ";
        _goods = StartRoutine(ShowGoods(stage));
    }

    private IEnumerator ShowGoods(StagePackItemData stage)
    {
        if (stage.ProductData == null)
            yield return stage.GetProduceData(null);
        if (stage.ProductData is not { Reward: { } reward })
            yield break;
        _rewardParentTrans.SetActive(true);
        reward.ConversionReward(reward).ShowByAutoLoadPreviewItem(_previewItem, _rewardParentTrans, _rewardItemList);
        ShowPrice(stage);
        Report(stage, ReportActionType.Exposure);
    }

    private void ShowPrice(StagePackItemData stage)
    {
        if (stage == _stageData && stage.ProductData is { } product)
            _priceText.Content = PurchaseButton.PriceText(product);
    }

    private void FreshNum(StagePackItemData stage)
    {
        _remainText.Content = StringUtils.Format("{0}/{1}", stage.LimitBuyTimes - stage.HadBuyTimes, stage.LimitBuyTimes);
        _remainText.Node.SetActive(stage.LimitBuyTimes > 1 && !stage.IsComplete);
    }

    /// <summary>The price makes room for a tick when nothing is left to buy.</summary>
    public void OnFinish()
    {
        if (_stageData is not { } stage)
            return;
        FreshNum(stage);
        _accumulateEntity.SetActive(false);
        if (stage.IsComplete)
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

    private static string LevelOf(StagePackItemData stage) => stage.LevelId.ToString(CultureInfo.InvariantCulture);

    private static void Report(StagePackItemData stage, string actionType)
    {
        var data = new ReportData_UserAction("6", "10", "23", actionType);
        data.SetProduct(stage.ProductData?.ReportProductId ?? "", 1, "sixStagePack");
        data.SetIconId(LevelOf(stage));
        data.SetModelId(stage.ModelId.ToString(CultureInfo.InvariantCulture));
        data.SetPurchaseInfo(stage.ProductData?.Price.ToString(CultureInfo.InvariantCulture) ?? "", PurchaseMgr.Instance.PayChannel);
        ReportHelper.ReportUserAction(data);
    }

    private void OnBuyClickHandle()
    {
        if (_stageData is not { ProductData: { } product } stage)
            return;
        if (stage.IsComplete || stage.Idx > Data?.curStageIdx)
        {
            PopupTip.Show(Language.GetText(stage.IsComplete ? "Activity.BuyLimit.Tips" : "HolidayPackage.ItemUI.UnlockTip"));
            return;
        }
        bool isPaid = stage.BuyType == HolidayPkgBuyType.pay;
        Report(stage, isPaid ? ReportActionType.Buy : ReportActionType.Trade);
        List<string> report = ["6", "10", "23", LevelOf(stage)];
        if (!PurchaseButton.IsMissing(product, report))
            PurchaseButton.Buy(product, report, Tag, () =>
            {
                Report(stage, isPaid ? ReportActionType.BuySucc : ReportActionType.ExtSucc);
                OnBought(stage);
            });
    }

    /// <summary>The purchase counts also when its points cannot be had now: the server adds them later.</summary>
    private static void OnBought(StagePackItemData stage)
    {
        if (stage.HadBuyTimes < stage.LimitBuyTimes)
            stage.HadBuyTimes++;
        GameStateUtils.DisableInputUntil(SixStagePackMgr.RequestAddScore((int)stage.LevelId, rsp => EventCenter.Invoke(EventNames.SixStagePackBuyTimeChange,
            new MultiStagePackBuyTimeChangeParam(rsp == null ? 0 : (int)stage.AccumulateScore, SixPackPrizes.Read(rsp?.Rewards))
            {
                IsUpgradeStage = stage.IsComplete && stage.Idx + SixStagePackData.PageCount < Data?.itemList.Count,
            })));
    }
}

internal static class SixPackPrizes
{
    /// <summary>One entry for each part of the bar that is full.</summary>
    public static List<RewardData> Read(IEnumerable<SixPackReward>? groups) =>
        [.. groups?.Select(static group => PurchaseMgr.ParseRewards(group.Rewards)) ?? []];
}
