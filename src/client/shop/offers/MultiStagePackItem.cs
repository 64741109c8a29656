using System.Collections;
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>One package of the chain: to buy, still locked, or bought.</summary>
public sealed class MultiStagePackItem : Component
{
    private const float ScaleSeconds = 0.25f;

    [Child("Bottom/Buy")] private Button _buyBtn = null!;
    [Child("Bottom")] private Node _buttomContentTrans = null!;
    [Child("Done")] private Node _finishIconTrans = null!;
    [Child("Lock")] private Node _lockGo = null!;
    [Child("Bottom/Buy/Price")] private RichText _priceTxt = null!;
    [Child("Remain")] private Text _remainText = null!;
    [Child("Rewards")] private Node _rewardParentTrans = null!;
    [Child("Score")] private Node _accumulateEntity = null!;
    [Child("Score/Text")] private Text _accumulateScore = null!;
    [Child("Item")] private Template _previewItem = null!;

    private readonly List<RewardPreviewItem> _rewardItemList = [];
    private StagePackData? _stageData;
    private Routine? _prices;

    private static MultiStagePackMgr Mgr => MultiStagePackMgr.Instance;
    private static MultiStagePackData Data => Mgr.MultiStagePackData;

    public StagePackData? Stage => _stageData;

    protected override void Awake()
    {
        _buyBtn.OnClick += ProcessBuyClick;
        this.Hear(EventNames.OnProductRequestServerBack, OnProductsBack);
    }

    /// <summary>The packages hold something else from now on.</summary>
    private void OnProductsBack(object? _)
    {
        if (_stageData is not { } stage)
            return;
        StopRoutine(_prices);
        _prices = StartRoutine(stage.SetProductData(() => _prices = StartRoutine(ShowGoods(stage))));
    }

    public void SetDataAndUI(StagePackData? stageData)
    {
        _stageData = stageData;
        Node.SetActive(stageData != null);
        StopRoutine(_prices);
        if (stageData == null)
            return;
        _rewardParentTrans.SetActive(false);
        _priceTxt.Content = " ";
        _prices = StartRoutine(ShowGoods(stageData));
        bool isBought = IsStageBought();
        // It may have sprung open for the package that stood here before.
        _lockGo.Get<ClipPlayer>()!.SetupPose();
        _lockGo.SetActive(Data.CurrentStage < stageData.Idx);
        Tween.KillOf(_buttomContentTrans);
        Tween.KillOf(_finishIconTrans);
        (_buttomContentTrans.Scale, _finishIconTrans.Scale) = (isBought ? 0 : 1, isBought ? 1 : 0);
        long score = Data.accumulateInfo.IsFinishAll ? 0 : stageData.AccumulateScore;
        _accumulateEntity.SetActive(score > 0);
        _accumulateScore.Content = StringUtils.Format("+{0}", score);
        FreshNum();
    }

    private IEnumerator ShowGoods(StagePackData stage)
    {
        if (!stage.ItemSyned)
            yield return stage.SetProductData(null);
        if (stage.ShopItem is not { Reward: { } reward } product)
            yield break;
        _rewardParentTrans.SetActive(true);
        reward.ConversionReward(reward).ShowByAutoLoadPreviewItem(_previewItem, _rewardParentTrans, _rewardItemList);
        _priceTxt.Content = PurchaseButton.PriceText(product);
    }

    public bool IsStageBought() => _stageData!.Idx < Data.CurrentStage;

    public void FreshNum()
    {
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
        yield return _lockGo.Get<ClipPlayer>()!.PlayWaitDone("MultiStagePackltem_Lock_Anim");
        _lockGo.SetActive(false);
    }

    public Node GetFlyStartTrans() => _buyBtn.Node;

    private static List<string> ReportList(StagePackData stage) => ["6", "10", "6", stage.LevelId.ToString(CultureInfo.InvariantCulture)];

    internal static void Report(StagePackData stage, string actionType)
    {
        var data = new ReportData_UserAction("6", "10", "6", actionType);
        data.SetProduct(stage.ProductId, 1, "");
        data.SetIconId(stage.LevelId.ToString(CultureInfo.InvariantCulture));
        data.SetModelId(stage.ModelId.ToString(CultureInfo.InvariantCulture));
        data.SetPurchaseInfo(stage.ShopItem?.Price.ToString(CultureInfo.InvariantCulture) ?? "", PurchaseMgr.Instance.PayChannel);
        ReportHelper.ReportUserAction(data);
    }

    private void ProcessBuyClick()
    {
        if (_stageData is not { ShopItem: { } product } stage || IsStageBought())
            return;
        if (stage.Idx != Data.CurrentStage)
        {
            PopupTip.Show(Language.GetText("HolidayPackage.ItemUI.UnlockTip"));
            return;
        }
        Report(stage, "17");
        if (!PurchaseButton.IsMissing(product, ReportList(stage)))
            PurchaseButton.Buy(product, ReportList(stage), "[MultiStagePackItem]", () => OnBought(stage));
    }

    /// <summary>The purchase counts also when its points cannot be had now: the server adds them later.</summary>
    private static void OnBought(StagePackData stage)
    {
        Report(stage, stage.BuyType == MultiStagePackBuyType.pay ? "22" : "23");
        GameStateUtils.DisableInputUntil(MultiStagePackMgr.RequestAddScore(stage.LevelId, rsp => Mgr.AddBuyTimes(new MultiStagePackBuyTimeChangeParam(
            rsp == null ? 0 : (int)stage.AccumulateScore, SixPackPrizes.Read(rsp?.Rewards)))));
    }
}
