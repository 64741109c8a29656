/*
 * Shows one product in a cell of the shop and keeps the count of a prop current. SetItemData
 * stores the product, moves the listener to that product's property and redraws the cell through
 * SetContent; a later change of the property redraws only the prop texts. A cell is filled again
 * with other products, so nodes are switched off as well as on, and nothing of the former product
 * may remain.
 */
namespace Snoutkin.Client;

/// <summary>One product: what it gives, what it costs, and why to take it.</summary>
public sealed partial class StoreProductItemView : Component
{
    [Child("Container/Item/Tag1")] private Node _tag1Go = null!;
    [Child("Container/Item/Tag2")] private Node _tag2Go = null!;
    [Child("Container/Item/Back")] private Image _back = null!;
    [Child("Container/Item/Image")] private Image _image = null!;
    [Child("Container/Item/NumNode")] private Node _numInfoNodeGo = null!;
    [Child("Container/Item/NumNode/Value")] private Text _numText = null!;
    [Child("Container/Item/NumNode/Energy")] private Node _iconEnergyGo = null!;
    [Child("Container/Item/NumNode/Diamond")] private Node _iconDiamondGo = null!;
    [Child("Container/Item/NumBeforeNode/NumBefore")] private Text _numBefore = null!;
    [Child("Container/Item/PropInfo")] private Node _propInfoGo = null!;
    [Child("Container/Item/PropInfo/Name")] private Text _propDesc = null!;
    [Child("Container/Item/PropInfo/Remain")] private Text _propRemain = null!;
    [Child("Container/Item/Mutiple")] private ClipPlayer _multiple = null!;
    [Child("Container/Item/Mutiple/Value")] private Text _multipleText = null!;
    [Child("Container/BtnBuy")] private Button _btnBuy = null!;
    [Child("Container/BtnBuy/PriceBefore")] private Node _beforePriceGo = null!;
    [Child("Container/BtnBuy/PriceBefore/PriceBefore")] private Text _beforePrice = null!;
    [Child("Container/BtnBuy/Price/Text")] private Text _price = null!;
    [Child("Container/BtnBuy/Price/Diamond")] private Node _priceDiamondGo = null!;

    /// <summary>For coins, for energy, for diamonds.</summary>
    [FromTemplate] private List<Sprite> _cells = [];

    private ProductItemData? _itemData;
    private Action<ProductItemData>? _clickHandle;
    /// <summary>
    /// The event now listened to, or empty for none. The name is kept because _itemData already
    /// holds the new product when the old listener has to be removed.
    /// </summary>
    private string _watched = "";

    protected override void Awake() => _btnBuy.OnClick += () =>
    {
        if (_itemData != null)
            _clickHandle?.Invoke(_itemData);
    };

    /// <summary>
    /// An empty name only removes the listener. Otherwise the event would still call a cell that is
    /// gone.
    /// </summary>
    protected override void OnDestroy() => Watch("");

    public void SetItemClickHandle(Action<ProductItemData>? callback) => _clickHandle = callback;

    public void SetItemData(ProductItemData item)
    {
        _itemData = item;
        // Goods that are no prop, or that have no property type, give an empty name, which also
        // drops the listener left from the cell's former product.
        Watch(StorePopup.IsProperty(item) && item.PropertyType.Length > 0 ? Global.UserData.GetUserPropertyData(item.PropertyType).ChangeValueEventName : "");
        SetContent(item);
    }

    /// <summary>A prop's cell follows how many the player has.</summary>
    private void Watch(string eventName)
    {
        // Removal comes first, so a cell filled again with the same prop does not add its listener
        // a second time.
        if (_watched.Length > 0)
            EventCenter.RemoveListener(_watched, OnPropertyChanged);
        _watched = eventName;
        if (_watched.Length > 0)
            EventCenter.AddListener(_watched, OnPropertyChanged);
    }

    private void OnPropertyChanged(object? _)
    {
        if (_itemData != null)
            SetPropInfo(_itemData);
    }

    private void SetContent(ProductItemData item)
    {
        _tag1Go.SetActive(item.IsBestSelling);
        _tag2Go.SetActive(item.IsBestCostEffective);
        ProductLook.SetMultiple(_multiple, _multipleText, item.IslandRatio, item.IslandRatio.ToString(Language.Numbers));
        ProductLook.SetImage(_image, item);
        // Energy takes sprite 1, diamonds sprite 2 and everything else sprite 0. If the template
        // has too few sprites, the result is null and not an exception.
        _back.Sprite = _cells.ElementAtOrDefault(item.ProductItemType switch { ProductItemType.Energy => 1, ProductItemType.Diamond => 2, _ => 0 });
        // Works with the place from SetItemIndex. While that is still -1, ClipOf gives no name and
        // the effect's node is switched off.
        PlayEffect();
        SetNumbers(item);
        SetButtonUI(item);
    }

    private void SetNumbers(ProductItemData item)
    {
        bool isProperty = StorePopup.IsProperty(item);
        // A prop's name needs room below its picture.
        _image.Node.Scale = isProperty ? .82f : 1;
        // The amount and both icons sit under NumNode, so hiding it for a prop hides them too,
        // whatever is set on them below.
        _numInfoNodeGo.SetActive(!isProperty);
        _propInfoGo.SetActive(isProperty);
        _iconEnergyGo.SetActive(item.ProductItemType == ProductItemType.Energy);
        _iconDiamondGo.SetActive(item.ProductItemType == ProductItemType.Diamond);
        _numText.Content = ProductLook.AmountText(item.Num);
        // This text is not under NumNode, so a former amount above 0 is switched on for props as
        // well.
        _numBefore.Node.SetActive(item.NumBefore > 0);
        _numBefore.Content = ProductLook.AmountText(item.NumBefore);
        if (isProperty)
            SetPropInfo(item);
    }

    /// <summary>
    /// Called for a full redraw and again from OnPropertyChanged, so it reads the player's holdings
    /// afresh each time and must be used only for props.
    /// </summary>
    private void SetPropInfo(ProductItemData item)
    {
        _propDesc.Content = PropertyUtils.WithAmount(item.GetStoreName(), item.Num);
        // Vip is counted in days left, taken from its detail object, and shows 0 if that is
        // missing or of another type. Other props show how many the player has, or 0 if the
        // product names no property type.
        _propRemain.Content = item.PropertyType == PropertyNames.Vip
            ? StringUtils.FormatLanguage("Store.Product.VipRemainDay", (Global.UserData.Vip.DetailObject as PropertyDetail_Vip)?.RemainDay ?? 0)
            : StringUtils.FormatLanguage("Store.Product.PropertyRemain", item.PropertyType.Length > 0 ? Global.UserData.GetUserPropertyData(item.PropertyType).Value : 0);
    }

    private void SetButtonUI(ProductItemData item)
    {
        // Both labels are written in any case; HasFormerPrice alone decides whether the former one
        // is seen.
        _beforePriceGo.SetActive(ProductLook.HasFormerPrice(item));
        (_beforePrice.Content, _price.Content) = (item.OriginalPriceLabel, item.PriceLabel);
        _priceDiamondGo.SetActive(item.PurchaseType == ProductPurchaseType.Diamond);
    }
}
