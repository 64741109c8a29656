/*
 * Gets the player's agreement to a purchase and hands it to the caller's callback. Show either
 * answers at once from a stored preference or opens the window, whose closing result becomes the
 * answer. OnOpen fills text and picture from the params, and the confirm button closes with true.
 * PriceText needs no open window, as it works from the product and the count alone.
 */
using System.Globalization;
using System.Text.RegularExpressions;

namespace Snoutkin.Client;

/// <param name="productItemData">What is to be bought.</param>
/// <param name="mutiple">How many of it.</param>
public sealed class PayExchConfirmDialogParams(ProductItemData productItemData, int mutiple = 1)
{
    public ProductItemData productItemData = productItemData;
    public int mutiple = mutiple;
}

/// <summary>Asks before diamonds or coins are spent, unless the player does not want to be asked.</summary>
public sealed partial class PayExchConfirmDialog : UIWin
{
    [Child("Panel/Content/Confirm")] private Button _confirmBtn = null!;
    [Child("Panel/Content/Text")] private Text _contentText = null!;
    [Child("Panel/Content/Image")] private Image _image = null!;
    [Child("Panel/Content/Toggle")] private UICheckButton _toggle = null!;

    /// <param name="openParams">The product and how many.</param>
    /// <param name="callback">Gets whether the player agrees.</param>
    public static void Show(PayExchConfirmDialogParams openParams, Action<bool> callback)
    {
        // With the flag at 1 the callback runs before Show returns; otherwise it waits for the
        // window's result, and anything but true counts as no.
        if (DevicePrefs.GetInt(PrefsKeys.PayExchangeConfirmFlag) == 1)
            callback(true);
        else
            UIManager.Open(WinID.PayExchConfirmDialog, openParams, msg => callback(msg is true));
    }

    protected override void OnAwake()
    {
        base.OnAwake();
        _confirmBtn.OnClick += OnConfirmBtnClick;
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        _toggle.IsChecked = false;
        if (openParams is not PayExchConfirmDialogParams param)
        {
            CloseWithoutParam();
            return;
        }
        var item = param.productItemData;
        // A property type without a text of its own falls back to the one for props. The amount is
        // the total: Num 500 taken 3 times is formatted as 1500.
        string key = "PayExchConfirm.Content." + item.PropertyType, amount = StringUtils.FormatNumberWithSplit(item.Num * param.mutiple);
        _contentText.Content = StringUtils.FormatLanguage(Language.ContainsKey(key) ? key : "PayExchConfirm.Content.Prop", PriceText(item, param.mutiple), amount, item.GetStoreName());
        SetImage(item);
    }

    [GeneratedRegex("[0-9.,]*[0-9]")]
    private static partial Regex Number();

    /// <summary>The price for all of them, with whatever stands around the number.</summary>
    public static string PriceText(ProductItemData item, int mutiple)
    {
        // Only the first number in the label changes, and what stands around it stays. "$1,299.50"
        // for 2 is read as 1299.5 and becomes "$2599": grouping is dropped and at most two
        // decimals are kept. A number that does not parse is left as it was.
        string label = Number().Replace(item.PriceLabel, number =>
            double.TryParse(number.Value, NumberStyles.AllowThousands | NumberStyles.AllowDecimalPoint, CultureInfo.InvariantCulture, out double price)
                ? (price * mutiple).ToString("0.##", CultureInfo.InvariantCulture)
                : number.Value, 1);
        return item.PurchaseType == ProductPurchaseType.Diamond ? StringUtils.FormatLanguage("PayExchConfirm.Diamonds", label) : label;
    }

    private void SetImage(ProductItemData item)
    {
        if (ProductLook.SpriteOf(item) == null && item.Reward is { RewardCount: 1 } reward)
            StartRoutine(PropertyUtils.SetRewardIcon(_image, reward.GetRewardByIndex(0)!));
        else
            ProductLook.SetImage(_image, item);
    }

    private void OnConfirmBtnClick()
    {
        // The flag is stored only on this path, so ticking the box and leaving without confirming
        // changes nothing.
        bool isLastTime = _toggle.IsChecked;
        Close(true);
        if (isLastTime)
            DevicePrefs.SetInt(PrefsKeys.PayExchangeConfirmFlag, 1);
    }
}
