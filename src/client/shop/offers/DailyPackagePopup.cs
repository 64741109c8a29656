/*
 * Feeds the shared pack popup with the daily package that DailyPackageMgr holds; the overrides
 * read the manager's present Data each time, so nothing of the offer is kept here.
 */
using System.Collections;
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>Sells the package of the day.</summary>
public sealed class DailyPackagePopup : PackPopup
{
    [Child("Panel/Content/Remain")] private Text _remainTimesTxt = null!;

    private static DailyPackageMgr Mgr => DailyPackageMgr.Instance;
    private static DailyPackageData Data => Mgr.Data;

    protected override string Pid => Data.Pid;
    protected override long LeftSeconds => DailyPackageMgr.Activity?.LeftSecond ?? 0;
    /// <summary>
    /// The base class's own conditions still apply. With a limit of 3, the third purchase makes 3
    /// &lt; 3 false.
    /// </summary>
    protected override bool IsCanBuy => base.IsCanBuy && Data.BuyTimes < Data.LimitTimes;
    protected override OfferReport Report => new("6", "10", "3", "superpack") { Model = Data.ModelId.ToString(CultureInfo.InvariantCulture) };

    /// <summary>
    /// Null means that a product id is already held and nothing has to be asked for.
    /// </summary>
    protected override IEnumerator? GetOffer() => Pid.Length > 0 ? null : Mgr.RequestData(null);

    protected override void SetupUI(ProductItemData product) =>
        _remainTimesTxt.Content = StringUtils.FormatLanguage("DailyPackage.RemainTimes.Tips", Data.LimitTimes - Data.BuyTimes);

    /// <summary>The server has counted the purchase.</summary>
    protected override void OnPurchaseDone()
    {
        // The old offer goes first, and a new one is requested only while the activity still runs.
        Mgr.Forget();
        if (Mgr.IsActOnline())
            CoroutineProxy.Start(Mgr.RequestData(null));
    }
}
