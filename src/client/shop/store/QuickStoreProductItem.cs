/*
 * Fills the cell of one offered product and passes a tap on its buy button to the callback.
 * SetData stores the product and rewrites the cell from it, while the button's handler, hooked
 * once in Awake, reads the stored product and callback only when the tap comes. So SetData and
 * SetItemClickHandle may be called in either order, and again for another product.
 */
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>The product that a quick offer is about.</summary>
public sealed class QuickStoreProductItem : Component
{
    [Child("Image")] private Image _image = null!;
    [Child("Num")] private Node _numNodeGo = null!;
    [Child("Num/Text")] private Text _numText = null!;
    [Child("Num/Before")] private Text _numBeforeText = null!;
    [Child("Prop")] private Text _propInfoText = null!;
    [Child("Buy")] private Button _button = null!;
    [Child("Buy/Before")] private Text _priceBeforeText = null!;
    [Child("Buy/Price/Text")] private Text _priceText = null!;
    [Child("Buy/Price/Diamond")] private Node _priceDiamondGo = null!;
    [Child("Multiple")] private ClipPlayer _multiple = null!;
    [Child("Multiple/Value")] private Text _multipleText = null!;

    private ProductItemData? _itemData;
    private Action<ProductItemData>? _clickCallback;

    protected override void Awake() => _button.OnClick += OnButtonClick;

    private void OnButtonClick()
    {
        // Until SetData has run there is no product, and a tap does nothing.
        if (_itemData != null)
            _clickCallback?.Invoke(_itemData);
    }

    public void SetItemClickHandle(Action<ProductItemData>? callback) => _clickCallback = callback;

    public void SetData(ProductItemData product)
    {
        _itemData = product;
        ProductLook.SetImage(_image, product);
        bool isProp = product.ProductItemType == ProductItemType.Props;
        // The amount and the prop text take turns: for a prop the Num node is hidden with both
        // texts under it, so the amounts written below are set but not seen.
        _numNodeGo.SetActive(!isProp);
        _propInfoText.Node.SetActive(isProp);
        _numText.Content = ProductLook.AmountText(product.Num);
        _numBeforeText.Node.SetActive(product.NumBefore > 0);
        _numBeforeText.Content = ProductLook.AmountText(product.NumBefore);
        if (isProp)
            _propInfoText.Content = PropertyUtils.WithAmount(product.GetStoreName(), product.Num);
        _priceBeforeText.Node.SetActive(ProductLook.HasFormerPrice(product));
        (_priceBeforeText.Content, _priceText.Content) = (product.OriginalPriceLabel, product.PriceLabel);
        _priceDiamondGo.SetActive(product.PurchaseType == ProductPurchaseType.Diamond);
        // The cast cuts off a fraction: a ratio of 2.5 would be handed over as "2".
        ProductLook.SetMultiple(_multiple, _multipleText, product.IslandRatio, ((int)product.IslandRatio).ToString(CultureInfo.InvariantCulture));
    }
}
