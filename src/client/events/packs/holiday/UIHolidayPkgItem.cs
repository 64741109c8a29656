using System.Collections;
using System.Globalization;
using HolidayStagePackData = Snoutkin.Client.HolidayPackageData.HolidayStagePackData;

namespace Snoutkin.Client;

/// <summary>One of the packages: what is in it, its price, and whether its turn has come.</summary>
public sealed class UIHolidayPkgItem : Component
{
    private const float ShrinkSeconds = .3f;

    [Child("Buy")] private Button _btnBuy = null!;
    [Child("Buy/Price")] private RichText _txtBuy = null!;
    [Child("Lock")] private Node _goLock = null!;
    [Child("Times")] private Text _txtTimes = null!;
    [Child("Tick")] private Node _tick = null!;
    [Child("Rewards")] private Node _rewardParent = null!;
    [Child("Reward")] private Template _rewardTemplate = null!;
    private readonly List<RewardPreviewItem> _rewards = [];
    private HolidayStagePackData? _data;

    private static HolidayPackageMgr Mgr => HolidayPackageMgr.Instance;

    protected override void Awake()
    {
        _btnBuy.OnClick += OnBuy;
        this.Hear(EventNames.PayChannelTypeSelected, OnPayChannel);
        this.Hear(EventNames.OnProductRequestServerBack, OnPayChannel);
    }
    protected override void OnDisable()
    {
        Tween.KillOf(_btnBuy.Node);
        Tween.KillOf(_tick);
    }

    private void OnPayChannel(object? _)
    {
        if (_data is not { } stage)
            return;
        stage.SetProductData();
        SetDataAndUI(stage);
    }

    public void SetDataAndUI(HolidayStagePackData stage)
    {
        _data = stage;
        var product = stage.ProductData;
        _txtBuy.Content = product == null ? "" : PurchaseButton.PriceText(product);
        (product?.Reward?.ConversionReward(product.Reward) ?? new RewardData()).ShowByAutoLoadPreviewItem(_rewardTemplate, _rewardParent, _rewards);
        _goLock.SetActive(stage.Stage > Mgr.HolidayPackData.CurrentStage);
        _btnBuy.Node.SetActive(!stage.Compeleted);
        _btnBuy.Node.Scale = Vec2.One;
        _tick.SetActive(stage.Compeleted);
        RefreshTimes();
    }

    public void RefreshTimes() => _txtTimes.Content = _data is { Compeleted: false } stage
        ? StringUtils.Format("{0}/{1}", stage.TotalBuyTimes - stage.hadBuyTimes, stage.TotalBuyTimes) : "";

    /// <summary>The button makes room for a tick.</summary>
    public void PlayBought()
    {
        RefreshTimes();
        _tick.Scale = Vec2.Zero;
        _tick.SetActive(true);
        _btnBuy.Node.ScaleTo(0, ShrinkSeconds).OnEnd(() =>
        {
            _btnBuy.Node.SetActive(false);
            _tick.ScaleTo(1, ShrinkSeconds);
        });
    }

    public IEnumerator Unlock()
    {
        yield return _goLock.ScaleTo(0, ShrinkSeconds);
        _goLock.SetActive(false);
        _goLock.Scale = Vec2.One;
    }

    private void OnBuy()
    {
        if (_data is not { ProductData: { } product } stage)
            return;
        if (stage.Stage != Mgr.HolidayPackData.CurrentStage)
        {
            PopupTip.Show(Language.GetText("HolidayPackage.ItemUI.UnlockTip"));
            return;
        }
        bool isPaid = stage.BuyType == HolidayPkgBuyType.pay;
        Report(stage, isPaid ? ReportActionType.Buy : ReportActionType.Trade);
        List<string> report = [ReportModule1.MainUI, ReportModule2.GiftPack, ReportModule3.HolidayPackage, stage.LevelId];
        if (!PurchaseButton.IsMissing(product, report))
            PurchaseButton.Buy(product, report, "[UIHolidayPkgItem]", () =>
            {
                Mgr.AddBuyTimes();
                Report(stage, isPaid ? ReportActionType.BuySucc : ReportActionType.ExtSucc);
            });
    }

    public static void Report(HolidayStagePackData stage, string actionType)
    {
        var data = new ReportData_UserAction(ReportModule1.MainUI, ReportModule2.GiftPack, ReportModule3.HolidayPackage, actionType);
        data.SetProduct(stage.ProductData?.ReportProductId ?? stage.ProductId, 1, "holidaypack");
        data.SetIconId(stage.LevelId);
        data.SetModelId(stage.modelId.ToString(CultureInfo.InvariantCulture));
        data.SetPurchaseInfo((stage.ProductData?.Price ?? 0).ToString(CultureInfo.InvariantCulture), PurchaseMgr.Instance.PayChannel);
        ReportHelper.ReportUserAction(data);
    }
}
