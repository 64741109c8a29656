/*
 * Makes the texts on price buttons: the present price from the catalogue's number and the way to
 * pay, and the price before a discount from the finished present label. The second is worked out
 * when first read and then kept, so it needs PriceLabel and both prices set beforehand.
 */
using System.Globalization;

namespace Snoutkin.Client;

// The texts on price buttons.
public sealed partial class ProductItemData
{
    private const float Same = .0001f;
    private const string NumberSigns = ",.";

    private static readonly PayType[] IDPayType =
        [PayType.Telkomsel, PayType.Indosat, PayType.Xl, PayType.TriIndonesia, PayType.Gopay, PayType.Ovo, PayType.Dana, PayType.ShopeePay];
    private static readonly PayType[] MYPayType =
        [PayType.Maxis, PayType.Digi, PayType.Celcom, PayType.Umobile, PayType.Boost, PayType.TouchNgo];

    private string _originalPriceLabel = "";

    public static bool IsIDPayType(PayType payType) => IDPayType.Contains(payType);
    public static bool IsMYPayType(PayType payType) => MYPayType.Contains(payType);

    public static string GetPriceLabel(SnoutkinPayItem item, PayType payType)
    {
        if ((ProductPurchaseType)item.TakeType != ProductPurchaseType.Cash)
            return StringUtils.FormatNumberWithSplit(item.Price);
        // These prices are divided as whole numbers, so 1550 shows as 15.
        if (payType is PayType.Mol or PayType.TrueWallet)
            return "THB " + StringUtils.FormatNumberWithSplit(item.Price / 100);
        string prefix = IsIDPayType(payType) ? "IDR " : IsMYPayType(payType) ? "MYR " : "";
        return prefix + StringUtils.FormatNumberWithSplit(item.Price);
    }

    /// <summary>The price before the discount, in the form of the present one.</summary>
    public string OriginalPriceLabel
    {
        get
        {
            // Below Same there is no discount to show, and a rate near 1 would divide by almost
            // zero. A label already found is not counted anew when the price changes.
            if (_originalPriceLabel.Length == 0 && PurchaseType == ProductPurchaseType.Cash && PriceLabel.Length > 0
                && DiscountRate >= Same && Math.Abs(DiscountRate - 1) >= Same)
                SetOriginalPriceLabel();
            return _originalPriceLabel;
        }
    }

    private void SetOriginalPriceLabel()
    {
        // For "USD 1,500.00" at a rate of 0.25 the number is "1,500.00", and 1500 / 0.75 gives
        // "USD 2000", without the group signs. The number must stand in one piece, or IndexOf does
        // not find it. The label then stays empty and the next read tries again.
        string number = string.Concat(PriceLabel.Where(static c => char.IsAsciiDigit(c) || NumberSigns.Contains(c)));
        int at = PriceLabel.IndexOf(number, StringComparison.Ordinal);
        if (at < 0 || !float.TryParse(number, NumberStyles.AllowThousands | NumberStyles.AllowDecimalPoint, CultureInfo.InvariantCulture, out float price))
        {
            Debug.LogError("SetOriginalPriceLabel: no price in " + PriceLabel);
            return;
        }
        string original = MathF.Round(price / (1 - DiscountRate), 2).ToString("0.##", CultureInfo.InvariantCulture);
        _originalPriceLabel = PriceLabel[..at] + original + PriceLabel[(at + number.Length)..];
        Debug.Log(" pid : " + Pid + " originalPriceLabel : " + _originalPriceLabel);
    }
}
