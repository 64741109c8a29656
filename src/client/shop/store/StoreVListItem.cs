/*
 * Spreads the products of one row over its cells, which Awake collects once from the children. A
 * row may have fewer than three cells but not more, since SetData reads its three products by the
 * cell's number.
 */
namespace Snoutkin.Client;

/// <summary>Three products on one shelf.</summary>
public sealed class StoreVListItem : Component
{
    private List<StoreProductItemView> _itemViewList = [];

    protected override void Awake() => _itemViewList = Node.GetAllInChildren<StoreProductItemView>();

    public void SetData(ProductItemData? item1, ProductItemData? item2, ProductItemData? item3)
    {
        ProductItemData?[] items = [item1, item2, item3];
        for (int i = 0; i < _itemViewList.Count; i++)
        {
            _itemViewList[i].Node.SetActive(items[i] != null);
            if (items[i] is { } item)
                _itemViewList[i].SetItemData(item);
        }
    }

    public void SetIndex(int index)
    {
        // Places run on through the page: a row that starts at 6 gives its cells 6, 7 and 8.
        for (int i = 0; i < _itemViewList.Count; i++)
            _itemViewList[i].SetItemIndex(index + i);
    }

    public void SetItemClickHandle(Action<ProductItemData> callback) => _itemViewList.ForEach(view => view.SetItemClickHandle(callback));
}
