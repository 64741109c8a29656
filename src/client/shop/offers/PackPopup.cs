/*
 * Carries the common course of a window that sells a single pack, while subclasses say which pack,
 * for how long and how it is reported. OnOpen starts GetData, which waits for GetOffer, reads Pid
 * and hands it to the buy button; the button answers through OnProduct, which fills the window. A
 * changed way to pay goes through AskForProduct again, so OnProduct can run several times per
 * opening. Finish ends the course after a purchase.
 */
using System.Collections;
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>A window that sells one pack for a while. When nobody sells it, the window closes.</summary>
public abstract class PackPopup : UIWin
{
    [Child("Panel/Buy")] private PurchaseButton _btnBuy = null!;
    [Child("Panel/Buy/Before")] private Node _originalPriceNode = null!;
    [Child("Panel/Buy/Before/Text")] private Text _originalPriceText = null!;
    [Child("Panel/Discount")] private Node _discountNode = null!;
    [Child("Panel/Discount/Text")] private Text _discountText = null!;
    [Child("Panel/Content/Rewards")] private Node _rewardNode = null!;
    [Child("Panel/Content/Time/Text")] private Text _countDownText = null!;
    /// <summary>
    /// Also serves as state: it is active from GetData until the first product arrives, and
    /// OnProduct reads it to tell a failed start from a failed change of payment.
    /// </summary>
    [Child("Panel/Content/Loading")] private Node _loading = null!;
    [Child("Item")] private Template _rewardItemTemplate = null!;

    /// <summary>What is sold now, with the player's way to pay. Empty when there is nothing.</summary>
    protected abstract string Pid { get; }
    protected abstract long LeftSeconds { get; }
    protected abstract OfferReport Report { get; }
    protected virtual bool IsCanBuy => LeftSeconds >= 1;
    protected virtual string TimeKey => "ActivityCenter.Act.RemainTime.Tips";
    /// <summary>
    /// Gives the number without a percent sign, so 0.25 becomes "25"; the invariant culture keeps
    /// it the same on every device.
    /// </summary>
    protected virtual string Percent(float rate) => (rate * 100).ToString("N0", CultureInfo.InvariantCulture);

    /// <summary>What has to be known before there is a product.</summary>
    protected virtual IEnumerator? GetOffer() => null;

    /// <summary>Runs with each new word of the shop.</summary>
    protected virtual void SetupUI(ProductItemData product) { }

    /// <summary>The goods have come. The window may have closed meanwhile.</summary>
    protected abstract void OnPurchaseDone();

    protected override void OnAwake()
    {
        base.OnAwake();
        _btnBuy.OnProduct = OnProduct;
        this.Hear(EventNames.PayChannelTypeSelected, _ => AskForProduct());
    }

    /// <summary>
    /// At the end IsCanBuy is asked again instead of plainly disabling the button, so a subclass
    /// that overrides it keeps its say.
    /// </summary>
    protected override void OnWinEnable() => this.CountDown(_countDownText, () => LeftSeconds, () =>
    {
        _countDownText.Content = "";
        _btnBuy.SetStatus(IsCanBuy);
    }, TimeKey, static left => Utils.GetCountdownString(left, "hh:mm:ss"));

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        StartRoutine(GetData());
    }

    /// <summary>A new day has another pack.</summary>
    protected internal override void OnRenew()
    {
        if (Pid.Length == 0)
            StartRoutine(GetData());
    }

    private IEnumerator GetData()
    {
        _loading.SetActive(true);
        _btnBuy.SetStatus(false);
        _rewardNode.DestroyChildren();
        yield return GetOffer();
        // Pid is read only now because a subclass may learn it in GetOffer.
        if (Pid.Length == 0)
            CloseWithoutParam();
        else
            AskForProduct();
    }

    /// <summary>A way to pay without the pack leaves what is there.</summary>
    private void AskForProduct()
    {
        if (Pid.Length == 0)
            return;
        _btnBuy.Init($"[{GetType().Name}]", Finish, Report);
        _btnBuy.SetContent(Pid);
    }

    private void OnProduct(ProductItemData? product)
    {
        if (!IsOpened)
            return;
        if (product == null)
        {
            // Without a product at the start there is nothing to show, so the window closes; later
            // the pack already on display stays.
            if (_loading.ActiveSelf)
                CloseWithoutParam();
            return;
        }
        _loading.SetActive(false);
        // The rewards of an earlier answer must go first, or they would appear twice.
        _rewardNode.DestroyChildren();
        var goods = product.Reward?.ConversionReward(product.Reward).GetRewardItemList() ?? [];
        // Four goods make two rows of two; five make a row of three and one of two.
        _rewardNode.Get<GridLayout>()!.Columns = goods.Count == 4 ? 2 : 3;
        foreach (var item in goods)
            _rewardItemTemplate.Create<RewardPreviewItem>(_rewardNode).SetItem(item);
        string before = product.OriginalPrice >= 1 ? product.OriginalPriceLabel : "";
        _originalPriceNode.SetActive(before.Length > 0);
        _originalPriceText.Content = before;
        _discountNode.SetActive(product.DiscountRate > 0);
        _discountText.Content = StringUtils.FormatLanguage("DailyPackage.Discount", Percent(product.DiscountRate));
        SetupUI(product);
        _btnBuy.SetStatus(IsCanBuy);
        Report.Tell(ReportActionType.Exposure, product);
    }

    private void Finish()
    {
        // Runs before the check, since the goods count even when the window is gone.
        OnPurchaseDone();
        if (this.IsAlive() && IsOpened)
            CloseWithoutParam();
    }
}
