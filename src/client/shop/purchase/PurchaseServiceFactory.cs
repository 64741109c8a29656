/*
 * Makes a new service for a way to pay, which the caller still has to start with InitService. The
 * wallets from Telkomsel to TouchNGo share one class that is told its type; IAP and any unlisted
 * type get the store service.
 */
namespace Snoutkin.Client;

public static class PurchaseServiceFactory
{
    public static IPurchaseService GetPurcahseService(PurchaseServieType type) => type switch
    {
        PurchaseServieType.Blibay => new BliBayPurchaseService(),
        PurchaseServieType.WeChat => new WXPurchaseService(),
        PurchaseServieType.Union => new UnionPurchaseService(),
        PurchaseServieType.MolPay => new MolPurchaseService(),
        PurchaseServieType.TrueWallet => new TrueWalletPurchaseService(),
        >= PurchaseServieType.Telkomsel and <= PurchaseServieType.TouchNGo => new CodaPurchaseService(type),
        _ => new StorePurchaseService(),
    };
}
