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

    public override IEnumerator MakePurchase(ProductItemData product, int num, List<string>? reportParams, Action<bool>? callback, bool showRewardAnimation, bool isShowSuccTip)
    {
        bool isRefused = false;
        yield return base.MakePurchase(product, num, reportParams, isSucc =>
        {
            isRefused = !isSucc;
            callback?.Invoke(isSucc);
        }, showRewardAnimation, isShowSuccTip);
        if (product.PurchaseType != ProductPurchaseType.Cash || isRefused)
            yield break;
        PurchaseMgr.Instance.IsDelivery = false;
        PayOrderRsp? order = null;
        yield return PurchaseMgr.Instance.RequestOrder(product, GetPayType(), ReportParams, rsp => order = rsp);
        if (order == null)
            TellResult(false);
        else
            Ask(product, order.OrderId);
    }

    /// <summary>The step of the purchase has ended by now: whoever runs it holds the input until then.</summary>
    private void Ask(ProductItemData product, string orderId)
    {
        bool isDecided = false;
        var question = new UICommonDialogSnoutParam(StringUtils.FormatLanguage("Purchasing.Test.Question", product.PriceLabel), true,
            () => Decide(true), Language.GetText("Purchasing.Test.Pay"), () => Decide(false));
        // Closing the window comes before the button's own action, and may be all that happens.
        UICommonDialogSnout.Show(question, _ => Utils.DelayCall(() => Decide(false), AfterButtons));

        void Decide(bool isPaid)
        {
            if (isDecided)
                return;
            isDecided = true;
            if (isPaid)
                GameStateUtils.ActiveLoadingUntil(PurchaseMgr.Instance.RequestDlivery(GetPayType(), orderId, TellResult));
            else
                TellResult(false);
        }
    }
}
