using System.Collections;
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>Stands where an app store would: it asks before it "pays", and no money changes hands.</summary>
public sealed class StorePurchaseService : BasePurchaseService
{
    private const float AfterButtons = .1f;

    /// <summary>A store knows its prices in the player's money.</summary>
    protected override IEnumerator LoadProductFromServer(Action<bool> callback) => base.LoadProductFromServer(isLoaded =>
    {
        if (isLoaded && payCurrency == "USD")
            foreach (var product in GetAllProductList().Where(static product => product.PurchaseType == ProductPurchaseType.Cash))
                product.PriceLabel = "$" + (product.Price / 100m).ToString("0.00", CultureInfo.InvariantCulture);
        callback(isLoaded);
    });

    protected override IEnumerator? Pay(Purchase purchase, PayOrderRsp order)
    {
        Ask(purchase, order.OrderId);
        return null;
    }

    private void Ask(Purchase purchase, string orderId)
    {
        bool isDecided = false;
        var question = new UICommonDialogSnoutParam(StringUtils.FormatLanguage("Purchasing.Test.Question", purchase.Product.PriceLabel), true,
            () => Decide(true), Language.GetText("Purchasing.Test.Pay"), () => Decide(false));
        // Closing the window comes before the button's own action, and may be all that happens.
        UICommonDialogSnout.Show(question, _ => Utils.DelayCall(() => Decide(false), AfterButtons));

        void Decide(bool isPaid)
        {
            if (isDecided)
                return;
            isDecided = true;
            if (!isPaid)
            {
                purchase.End(null);
                return;
            }
            Await(orderId, purchase);
            GameStateUtils.ActiveLoadingUntil(PurchaseMgr.Instance.RequestDlivery(GetPayType(), orderId));
        }
    }
}
