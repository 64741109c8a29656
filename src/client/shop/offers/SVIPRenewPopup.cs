/*
 * Fills the texts from svipData on opening, then has the button look up the discounted product.
 * Until OnProduct brings it, the button is off and the old price is hidden. A finished purchase
 * asks for the daily present and for the new days on CoroutineProxy, so neither hangs on the
 * window, which closes right away; TellDays raises SVIPRenew after the count. The window also
 * closes on SVIPValueChange if the player is no longer a member.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>Sells a member more days, for less than the first ones.</summary>
public sealed class SVIPRenewPopup : UIWin
{
    private const string logTag = "[SVIPRenewPopup]";

    [Child("Panel/Buttons/Buy")] private PurchaseButton _buyBtn = null!;
    [Child("Panel/Content/Text")] private Text _contentText = null!;
    [Child("Panel/Content/Show/Days")] private Text _daysText = null!;
    [Child("Panel/Content/Before")] private Text _originPriceText = null!;

    private static SVIPData Data => SVIPMgr.Instance.svipData;

    protected override void OnAwake()
    {
        base.OnAwake();
        _buyBtn.OnProduct = OnProduct;
        this.Hear(EventNames.SVIPValueChange, _ => CloseIfOver());
    }

    /// <summary>Nobody renews what midnight has ended.</summary>
    private void CloseIfOver()
    {
        if (IsOpened && !Global.UserData.IsSVIP)
            CloseWithoutParam();
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        _contentText.Content = StringUtils.FormatLanguage("SVIP.DetailView.Buy.Tips", StringUtils.Format("{0}%", Data.DiscountPercent));
        _daysText.Content = StringUtils.FormatLanguage("SVIP.DetailView.Term", SVIPMgr.SvipExpireDay);
        // Price and button are reset before SetContent asks for the product, so that the reset
        // cannot undo what OnProduct sets.
        _originPriceText.Node.SetActive(false);
        _buyBtn.SetStatus(false);
        _buyBtn.Init(logTag, OnPurchaseDone, SVIPDetailPopup.ReportOf(Data.DiscountPID));
        _buyBtn.SetContent(Data.DiscountPID);
    }

    private void OnProduct(ProductItemData? product)
    {
        // The product may arrive after the window was closed; then nothing is shown or reported.
        if (!IsOpened)
            return;
        _buyBtn.SetStatus(product != null);
        if (product == null)
        {
            SVIPDetailPopup.TellNotFound(logTag, Data.DiscountPID);
            return;
        }
        _originPriceText.Content = product.OriginalPriceLabel;
        _originPriceText.Node.SetActive(_originPriceText.Content.Length > 0);
        SVIPDetailPopup.ReportOf(product.Pid).Tell(ReportActionType.Exposure, product);
    }

    private void OnPurchaseDone()
    {
        CoroutineProxy.Start(SVIPMgr.Instance.RequestSVIPDailyReward(null));
        CoroutineProxy.Start(TellDays());
        // The purchase can end when the window is already gone, so IsAlive is asked before
        // IsOpened.
        if (this.IsAlive() && IsOpened)
            CloseWithoutParam();
    }

    private static IEnumerator TellDays()
    {
        yield return PurchaseCount.Take(SVIPMgr.Instance.RequestLotteryInfo);
        EventCenter.Invoke(EventNames.SVIPRenew);
    }
}
