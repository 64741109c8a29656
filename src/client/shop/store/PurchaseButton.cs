using System.Globalization;

namespace Snoutkin.Client;

/// <summary>
/// The buy button of every pack: it finds its product, shows the price in the form in which it is paid, leads to the store who
/// has too little, buys, and tells the data centre.
/// </summary>
public sealed class PurchaseButton : Component
{
    private const string DiamondIconString = "<quadType=image id=diamond assetId=diamondIcon assetType=objCache/>";
    private const string MoneyIconString = "<quadType=image id=money assetId=moneyIcon assetType=objCache/>";

    [Child] private Button _purchaseButton = null!;
    [Child("Price")] private RichText _priceText = null!;
    private ProductItemData? _productItem;
    private Routine? _lookup;
    private string _pid = "", _logTag = "";
    private Action? _onPurchaseSuccess;
    private OfferReport _report = new("", "", "");

    /// <summary>Hears what the shop tells, now and at every change of prices; none when nobody sells it.</summary>
    public Action<ProductItemData?>? OnProduct { get; set; }

    /// <summary>Words in place of the price.</summary>
    public string Label { get; set; } = "";

    /// <summary>Asked at a tap. Whoever says no has told the player why.</summary>
    public Func<bool>? MayBuy { get; set; }

    protected override void Awake()
    {
        _purchaseButton.OnClick += OnPurchaseClicked;
        this.Hear(EventNames.PayChannelTypeSelected, _ => SetPrice(needShowLoading: false));
        this.Hear(EventNames.OnProductRequestServerBack, _ => SetPrice(needShowLoading: false));
    }

    protected override void OnEnable() => SetPrice(needShowLoading: false);

    protected override void OnDisable()
    {
        if (!Node.ActiveSelf)
            Channels?.Node.SetActive(false);
    }

    /// <summary>The choice of a way to pay, where the template has one beside the button.</summary>
    private PayChannelDropList? Channels => Node.Parent?.Children.Select(static node => node.Get<PayChannelDropList>()).FirstOrDefault(static list => list != null);

    public void Init(string logTag, Action? onPurchaseSuccess, string reportModule1, string reportModule2, string reportModule3) =>
        Init(logTag, onPurchaseSuccess, new OfferReport(reportModule1, reportModule2, reportModule3) { Icon = "", Package = "" });

    public void Init(string logTag, Action? onPurchaseSuccess, OfferReport report) => (_logTag, _onPurchaseSuccess, _report) = (logTag, onPurchaseSuccess, report);

    public void SetContent(string pid, int reportModelId)
    {
        _report = _report with { Model = reportModelId.ToString(CultureInfo.InvariantCulture) };
        SetContent(pid);
    }

    public void SetContent(string pid)
    {
        if (pid != _pid)
            _productItem = null;
        _pid = pid;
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
            if (pid == _pid)
                Take(product);
        }));
    }

    private void Take(ProductItemData? product)
    {
        if (product == null)
            Debug.Log(_logTag + " Can not find productId:" + _pid);
        else
        {
            _productItem = product;
            _priceText.Content = Label.Length > 0 ? Label : PriceText(product);
            Channels?.StandBeside(Node, product.TakeType == ProductPurchaseType.Cash);
        }
        OnProduct?.Invoke(product);
    }

    /// <summary>Money in the words of its channel, all else with its picture.</summary>
    private static string PriceText(ProductItemData product) => product.TakeType switch
    {
        ProductPurchaseType.Diamond => $"{DiamondIconString} {product.Price.ToString(CultureInfo.InvariantCulture)}",
        ProductPurchaseType.Money => $"{MoneyIconString} {Utils.ShortenMoney(product.Price)}",
        ProductPurchaseType.Free => Language.GetText("HolidayPackage.ItemUI.Free"),
        _ => product.PriceLabel,
    };

    /// <summary>Whoever has too few diamonds or coins is offered what is missing.</summary>
    private static bool IsMissing(ProductItemData product, List<string> report)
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

    private void OnPurchaseClicked()
    {
        if (MayBuy?.Invoke() == false || _productItem is not { } product)
            return;
        // By the time of the goods the button may sell something else.
        var (report, logTag, onPurchaseSuccess) = (_report, _logTag, _onPurchaseSuccess);
        bool isPaid = product.TakeType == ProductPurchaseType.Cash;
        string tap = report.Tap ?? (isPaid ? ReportActionType.Buy : ReportActionType.Trade);
        if (report.CountsEveryTap)
            report.Tell(tap, product);
        if (IsMissing(product, report.PlaceOf(product)))
            return;
        if (!report.CountsEveryTap)
            report.Tell(tap, product);
        GameStateUtils.ActiveLoadingUntil(PurchaseMgr.Instance.MakePurchase(product, 1, report.PlaceOf(product), isSucc =>
        {
            if (!isSucc)
            {
                Debug.Log(logTag + " MakePurchase failed");
                return;
            }
            report.Tell(isPaid ? ReportActionType.BuySucc : ReportActionType.ExtSucc, product);
            onPurchaseSuccess?.Invoke();
        }));
    }
}
