/*
 * Sells the multi-pay pack through the shared popup, with every value read from the latest Data of
 * MultiPayMgr.
 */
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>Sells the pack with the way to pay that the player has chosen.</summary>
public sealed class MultiPayPopup : PackPopup
{
    private static MultiPayData Data => MultiPayMgr.Instance.Data;

    /// <summary>
    /// Looked up on each read, so another way to pay gives another product id, or an empty one if
    /// the offer has none.
    /// </summary>
    protected override string Pid => Data.GetPid(PurchaseMgr.Instance.CurPurchaseType);
    protected override long LeftSeconds => Data.LeftSeconds;
    protected override string TimeKey => "ActivityCenter.Time.CountDown";
    /// <summary>
    /// Halves go to the even number: a rate of 0.125 makes 12.5 and is written as 12.
    /// </summary>
    protected override string Percent(float rate) => MathF.Round(rate * 100, MidpointRounding.ToEven).ToString(CultureInfo.InvariantCulture);

    protected override OfferReport Report => new("6", "10", "4", "multipay")
    {
        Model = Data.modelId.ToString(CultureInfo.InvariantCulture), Package = Data.GiftId.ToString(CultureInfo.InvariantCulture),
    };

    protected override void OnPurchaseDone() => MultiPayMgr.Activity?.SetDoneStatus(true);
}
