/*
 * Offers the daily free wish balls and takes them by exchanging one product. The button runs
 * ExchangeItem behind the loading screen: it looks the product up, makes the exchange, and OnTaken
 * writes the outcome into the manager's wishTreeData. WishTreePopup opens this window while
 * IsDailyFirst is set there, so clearing that flag is what stops the offer.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>Today's free wish balls.</summary>
public sealed class WishTreeFreeRewardPopup : UIWin
{
    private const string Tag = "[WishTreeFreeRewardPopup]";

    [Child("Panel/Content/Take")] private Button _getRewardBtn = null!;
    [Child("Panel/Ribbon/Title")] private Text _titleText = null!;
    [Child("Panel/Content/Text")] private Text _descText = null!;

    protected override void OnAwake()
    {
        base.OnAwake();
        _getRewardBtn.OnClick += () => GameStateUtils.ActiveLoadingUntil(ExchangeItem());
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        _titleText.Content = Language.GetText("WishTree.FreeWishTreeBall.Title");
        _descText.Content = StringUtils.FormatLanguage("WishTree.FreeWishTreeBall.Tips", WishTreeMgr.Instance.GetDailySendCount());
    }

    private IEnumerator ExchangeItem()
    {
        ProductItemData? product = null;
        yield return FindProduct(found => product = found);
        // No product means no exchange is tried; the player gets the network message instead, and
        // the window closes as it does after an exchange.
        if (product == null)
            NetworkUtils.BadNetwork();
        else
            yield return PurchaseMgr.Instance.MakeExchange(product.Pid, 1, static (isOk, _) => OnTaken(isOk), isShowSuccTip: false);
        // The window can have been closed during the waits above.
        if (this.IsAlive())
            CloseWithoutParam();
    }

    /// <summary>
    /// Static, as it touches shared data alone and needs no living window. A failure leaves the
    /// flag set, so the offer can come again.
    /// </summary>
    private static void OnTaken(bool isOk)
    {
        if (!isOk)
            Debug.Log(Tag + " MakePurchase failed");
        else if (WishTreeMgr.Instance.wishTreeData is { } data)
            (data.IsDailyFirst, data.WishBall) = (false, Global.UserData.WishTreeBall.Value);
    }

    /// <summary>
    /// The second entry of Pids is the free product; the first is the one WishTreePopup sells.
    /// </summary>
    private static IEnumerator FindProduct(Action<ProductItemData?> callback) =>
        PurchaseMgr.Instance.GetProductItemByProductId(WishTreeMgr.Instance.wishTreeData?.Pids.ElementAtOrDefault(1) ?? "", callback);
}
