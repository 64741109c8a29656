namespace Snoutkin.Client;

/// <summary>How a product looks, the same on every shelf.</summary>
public static class ProductLook
{
    private const float Same = .001f;
    private const long LongestAmount = 100_000_000;

    public static Sprite? SpriteOf(ProductItemData item) => GlobalAssets.GetSprite(Global.Assets.StoreAtlas, "store_prd_" + item.ImageId);

    public static void SetImage(Image image, ProductItemData item)
    {
        image.Sprite = SpriteOf(item) ?? Global.Assets.StoreAtlas?.Get("store_prd_unknow");
        image.SetNativeSize();
    }

    /// <summary>In full, as long as it has room on its card.</summary>
    public static string AmountText(long amount) =>
        amount < 1 ? "" : amount < LongestAmount ? StringUtils.FormatNumberWithSplit(amount) : StringUtils.FormatBigNumber(amount, 1);

    public static bool HasFormerPrice(ProductItemData item) => item.OriginalPriceLabel is not ("" or "0");

    /// <summary>A mark that coins count more on the player's island.</summary>
    public static void SetMultiple(ClipPlayer mark, Text text, float ratio, string number)
    {
        text.Content = "×" + number;
        bool isShown = Math.Abs(ratio - 1) > Same;
        mark.Node.SetActive(isShown);
        if (!isShown)
            return;
        mark.Play("animation");
        mark.Queue("animation2", loop: true);
    }
}
