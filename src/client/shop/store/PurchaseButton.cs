using System.Globalization;

namespace Snoutkin.Client;

/// <summary>
/// A buy button that knows its product: it shows the price in the form in which it is paid, leads to the store who has too little,
/// and buys. Cards with rules of their own use its parts.
/// </summary>
public sealed class PurchaseButton : Component
{
    private const string DiamondIconString = "<quadType=image id=diamond assetId=diamondIcon assetType=objCache/>";
    private const string MoneyIconString = "<quadType=image id=money assetId=moneyIcon assetType=objCache/>";

    [Child("Price")] private RichText _priceText = null!;
    private readonly List<string> _reportModuleList = [];
    private Button _purchaseButton = null!;
    private ProductItemData? _productItem;
    private Routine? _lookup;
    private string _pid = "", _logTag = "";
    private Action? _onPurchaseSuccess;
    private int _reportModelId;

    protected override void Awake()
    {
        _purchaseButton = Node.Get<Button>()!;
        _purchaseButton.OnClick += OnPurchaseClicked;
        this.Hear(EventNames.PayChannelTypeSelected, _ => SetPrice(needShowLoading: false));
    }

    protected override void OnEnable() => SetPrice(needShowLoading: false);

    public void Init(string logTag, Action? onPurchaseSuccess, string reportModule1, string reportModule2, string reportModule3)
    {
        (_logTag, _onPurchaseSuccess) = (logTag, onPurchaseSuccess);
        _reportModuleList.Clear();
        _reportModuleList.AddRange([reportModule1, reportModule2, reportModule3]);
    }

    public void SetContent(string pid, int reportModelId)
    {
        if (pid != _pid)
            _productItem = null;
        (_pid, _reportModelId) = (pid, reportModelId);
        SetPrice(needShowLoading: true);
    }

    public void SetStatus(bool canBuy) => Utils.SetButtonLocked(_purchaseButton, !canBuy);

    private void SetPrice(bool needShowLoading)
    {
        if (_pid.Length == 0 || !IsActiveAndEnabled)
            return;
        StopRoutine(_lookup);
        if (needShowLoading)
            _priceText.Content = Language.GetText("Store.Tips.LoadingProduct");
        string pid = _pid;
        _lookup = StartRoutine(PurchaseMgr.Instance.GetProductItemByProductId(pid, product =>
        {
            if (pid != _pid)
                return;
            if (product == null)
            {
                Debug.Log(_logTag + " Can not find productId:" + pid);
                return;
            }
            _productItem = product;
            _priceText.Content = PriceText(product);
        }));
    }

    /// <summary>What stands on the button: money in the words of its channel, all else with its picture.</summary>
    public static string PriceText(ProductItemData product) => product.TakeType switch
    {
        ProductPurchaseType.Diamond => $"{DiamondIconString} {product.Price.ToString(CultureInfo.InvariantCulture)}",
        ProductPurchaseType.Money => $"{MoneyIconString} {Utils.ShortenMoney(product.Price)}",
        ProductPurchaseType.Free => Language.GetText("HolidayPackage.ItemUI.Free"),
        _ => product.PriceLabel,
    };

    /// <summary>Whoever has too few diamonds or coins is offered what is missing.</summary>
    public static bool IsMissing(ProductItemData product, List<string> report)
    {
        long missing = product.Price - product.TakeType switch
        {
            ProductPurchaseType.Diamond => Global.UserData.Diamond.Value,
            ProductPurchaseType.Money => Global.UserData.Money.Value,
            _ => product.Price,
        };
        if (missing <= 0)
            return false;
        if (product.TakeType == ProductPurchaseType.Diamond)
            QuickStoreMgr.Instance.OnPropertyNotEnought(PropertyNames.Diamond, missing, report);
        else
            QuickStoreMgr.Instance.OnMoneyNotEnought(missing, report);
        return true;
    }

    /// <summary>Buys one, with the loading picture until the payment has begun.</summary>
    /// <param name="onBought">Runs only after a success.</param>
    public static void Buy(ProductItemData product, List<string> report, string logTag, Action onBought) =>
        GameStateUtils.ActiveLoadingUntil(PurchaseMgr.Instance.MakePurchase(product, 1, report, isSucc =>
        {
            if (isSucc)
                onBought();
            else
                Debug.Log(logTag + " MakePurchase failed");
        }));

    private void OnPurchaseClicked()
    {
        if (_productItem is not { } product || IsMissing(product, _reportModuleList))
            return;
        bool isPaid = product.TakeType == ProductPurchaseType.Cash;
        var onPurchaseSuccess = _onPurchaseSuccess;
        Report(product, isPaid ? ReportActionType.Buy : ReportActionType.Trade);
        Buy(product, [.. _reportModuleList], _logTag, () =>
        {
            Report(product, isPaid ? ReportActionType.BuySucc : ReportActionType.ExtSucc);
            onPurchaseSuccess?.Invoke();
        });
    }

    private void Report(ProductItemData product, string actionType)
    {
        var data = new ReportData_UserAction(_reportModuleList[0], _reportModuleList[1], _reportModuleList[2], actionType);
        data.SetModelId(_reportModelId.ToString(CultureInfo.InvariantCulture));
        data.SetProduct(product.ReportProductId, 1, "");
        data.SetPurchaseInfo(product.Price.ToString(CultureInfo.InvariantCulture), PurchaseMgr.Instance.PayChannel);
        ReportHelper.ReportUserAction(data);
    }
}
