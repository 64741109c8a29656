namespace Snoutkin.Client;

public static class PurchaseServiceFactory
{
    public static IPurchaseService GetPurcahseService(PurchaseServieType type) => type switch
    {
        PurchaseServieType.MolPay => new MolPurchaseService(),
        PurchaseServieType.TrueWallet => new TrueWalletPurchaseService(),
        >= PurchaseServieType.Telkomsel and <= PurchaseServieType.TouchNGo => new CodaPurchaseService(),
        _ => new StorePurchaseService(),
    };
}
