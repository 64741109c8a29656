/*
 * Gives the pack popup the party pack's product id, time left and remaining buys, read anew from
 * the managers at each call, and counts again with the server after a purchase.
 */
using System.Collections;
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>Sells the party's own pack.</summary>
public sealed class SnoutkinPartyPackagePopup : PackPopup
{
    [Child("Panel/Content/Remain")] private Text _remainTimesTxt = null!;

    private static ActivityData? Offer => ActivityCenterMgr.Instance.GetActivityData(ActivityName.SnoutkinPartyPackage);
    private static GiftPackageItem? Pack => SnoutkinPartyMgr.Instance.snoutkinPartyData?.PackInfo;
    /// <summary>
    /// A limit of 3 with 2 bought leaves 1. Without a pack it is 0, which also makes IsCanBuy
    /// false.
    /// </summary>
    private static long Remaining => Pack is { } pack ? pack.LimitBuyTimes - pack.HadBuyTimes : 0;

    protected override string Pid => Pack?.ProductId ?? "";
    protected override long LeftSeconds => Offer?.LeftSecond ?? 0;
    protected override bool IsCanBuy => base.IsCanBuy && Remaining > 0;

    protected override OfferReport Report => new("2", ReportModule2.SnoutkinParty, ReportModule3.SnoutkinPartyPackage, "snoutkinPartyPack")
    {
        Model = (Pack?.ModelId ?? 0).ToString(CultureInfo.InvariantCulture),
    };

    protected override void SetupUI(ProductItemData product) => _remainTimesTxt.Content = StringUtils.FormatLanguage("DailyPackage.RemainTimes.Tips", Remaining);

    protected override void OnPurchaseDone() => CoroutineProxy.Start(Recount());

    /// <summary>The door closes behind the last one, as the server counts them.</summary>
    private static IEnumerator Recount()
    {
        // The count must come from the new answer, so the check waits for it. If the request
        // fails, the manager keeps its old data and the old count decides.
        yield return SnoutkinPartyMgr.Instance.RequestLotteryInfo();
        if (Remaining <= 0)
            Offer?.SetDoneStatus(true);
    }
}
