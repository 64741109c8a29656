/*
 * Decides where a tap on a product leads and follows a purchase to its result. OnProductItemClick
 * reports the tap and takes one path: the diamond page, the dialog for buying several, a purchase
 * at once, or a confirmation first. Buy and the dialog both end in OnPurchaseResult, which reports
 * and announces a success.
 */
using System.Globalization;

namespace Snoutkin.Client;

// A tap on something that is sold.
public sealed partial class StorePopup
{
    private void OnProductItemClick(ProductItemData item)
    {
        PayChannelReport(Tapped, PriceOf(item), item);
        long diamonds = Global.UserData.Diamond.Value;
        // The order of the cases counts. For a prop that costs 50 diamonds, 49 lead to the diamond
        // page, 51 open the dialog for several, and exactly 50 pass on to the cases below.
        if (item.PurchaseType == ProductPurchaseType.Diamond && diamonds < item.Price)
        {
            SelectTab(StoreTabType.Diamond);
            TopTip.Show(Language.GetText("Store.DiamondNotEnoughtTip"), 2);
        }
        else if (item.PurchaseType == ProductPurchaseType.Diamond && IsProperty(item) && diamonds > item.Price)
            StartRoutine(UIManager.Instance.OpenWin(WinID.BuyMultipleDialog, msg => OnPurchaseResult(msg is true, item),
                new BuyMultipleDialogParams(item, _openParams.reportParamsList)));
        else if (_lastTabType == StoreTabType.SeasonBox)
            Buy(item);
        else
            PayExchConfirmDialog.Show(new PayExchConfirmDialogParams(item), isConfirmed =>
            {
                if (isConfirmed)
                    Buy(item);
            });
    }

    private void Buy(ProductItemData item) =>
        GameStateUtils.ActiveLoadingUntil(PurchaseMgr.Instance.MakePurchase(item, 1, _openParams.reportParamsList, isSucc => OnPurchaseResult(isSucc, item)));

    private static string PriceOf(ProductItemData item) => item.Price.ToString(CultureInfo.InvariantCulture);

    private void OnPurchaseResult(bool isSucc, ProductItemData item)
    {
        // A failed purchase and a window that is gone both end here, without a report or an event.
        if (!isSucc || !this.IsAlive())
            return;
        PayChannelReport(Bought, PriceOf(item), item);
        EventCenter.Invoke(EventNames.BuyShopProductEvent, item);
        if (item.PurchaseType == ProductPurchaseType.Cash && _openParams.closeAfterPayCash)
            CloseWithoutParam();
    }
}
