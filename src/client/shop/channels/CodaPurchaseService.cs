using System.Collections;
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>The player pays with the phone's bill or a wallet, on the page of one provider for all of them.</summary>
public sealed class CodaPurchaseService(PurchaseServieType purchaseType) : BasePurchaseService
{
    private const string mobileProduction = "/airtime/begin?type=3&browser_type=mobile-web&txn_id={0}";

    private static readonly Dictionary<PurchaseServieType, PayType> _dict = new()
    {
        [PurchaseServieType.Telkomsel] = PayType.Telkomsel, [PurchaseServieType.Indosat] = PayType.Indosat, [PurchaseServieType.XL] = PayType.Xl,
        [PurchaseServieType.TriIndonesia] = PayType.TriIndonesia, [PurchaseServieType.GOPAY] = PayType.Gopay, [PurchaseServieType.OVO] = PayType.Ovo,
        [PurchaseServieType.DANA] = PayType.Dana, [PurchaseServieType.ShopeePay] = PayType.ShopeePay, [PurchaseServieType.Maxis] = PayType.Maxis,
        [PurchaseServieType.Digi] = PayType.Digi, [PurchaseServieType.Celcom] = PayType.Celcom, [PurchaseServieType.Umobile] = PayType.Umobile,
        [PurchaseServieType.Boost] = PayType.Boost, [PurchaseServieType.TouchNGo] = PayType.TouchNgo,
    };

    /// <summary>The host of the test system or of the live one, as the build says.</summary>
    private readonly string _url = (GameConfig.CheckoutCgi.Length > 0 ? GameConfig.CheckoutCgi : GameConfig.CgiBaseUrl).TrimEnd('/') + mobileProduction;

    public override PayType GetPayType() => _dict[purchaseType];

    protected override void OnNoOrder(Purchase purchase)
    {
        TellFailure();
        base.OnNoOrder(purchase);
    }

    protected override IEnumerator? Pay(Purchase purchase, PayOrderRsp order)
    {
        OpenPage(string.Format(CultureInfo.InvariantCulture, _url, order.TxnId), order.OrderId, purchase);
        return null;
    }
}
