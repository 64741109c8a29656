/*
 * Fills one shop entry with a product and wires its purchase button. Show can be called again on
 * the same item: it hides the entry when the data or product is missing, and otherwise replaces
 * the texts and callbacks. A successful purchase counts the product up and closes the window that
 * holds the entry.
 */
namespace Snoutkin.Client;

/// <summary>One offer of an event's own shop.</summary>
public sealed class ActivityQuickBuyItem : Component
{
    [Child("Reward")] private RewardPreviewItem _rewardItem = null!;
    [Child("Best")] private Node _bestTagGo = null!;
    [Child("Buy")] private PurchaseButton _buyButton = null!;
    [Child("Left")] private Text _leftTimesText = null!;

    public void Show(WinID winId, ActivityData? data, ActivityQuickBuyProductInfo? product, bool isBest)
    {
        Node.SetActive(data != null && product != null);
        if (data == null || product == null)
            return;
        _leftTimesText.Content = StringUtils.FormatLanguage("Activity.QuickBuy.Tips.LeftTimes", product.LeftTimes, product.MaxBuyTimes);
        _bestTagGo.SetActive(isBest);
        _buyButton.OnProduct = found => _rewardItem.SetItem(found?.Reward?.GetRewardByIndex(0));
        // Asked when the button needs it and not now, so an event that ends while the window is
        // open is noticed.
        _buyButton.MayBuy = () => IsOnSale(data, product);
        _buyButton.Init("[ActivityQuickBuyItem]", () =>
        {
            // HasBuyTimes goes up first, so LeftTimes is already lower when the steps below run.
            product.OnBuySuccess();
            data.TakeCount();
            Recount.Everything();
            UIManager.Instance.CloseWin(winId);
        }, new OfferReport("2", product.ReportModule, "14") { Icon = "", Package = "" });
        _buyButton.SetContent(product.Pid);
        Utils.SetGreyStatusRecursively(_buyButton.Node, product.LeftTimes > 0);
    }

    /// <summary>
    /// Tells the player the reason when it refuses. An ended event comes first, so just one tip
    /// appears even if the product is sold out too.
    /// </summary>
    private static bool IsOnSale(ActivityData data, ActivityQuickBuyProductInfo product)
    {
        if (!data.IsActive)
            TopTip.Show(data.HasOverTips);
        else if (product.LeftTimes <= 0)
            TopTip.Show(Language.GetText("Activity.BuyLimit.Tips"));
        return data.IsActive && product.LeftTimes > 0;
    }
}
