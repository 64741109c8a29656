/*
 * Offers the payment channels on the pages where money is spent and fits the list of goods around
 * them. InitPayTypes reads the channels and remembers the list's full size; ShowPayTypes works
 * from both at each change of page.
 */
namespace Snoutkin.Client;

// Where money is spent, the player chooses how.
public sealed partial class StorePopup
{
    private const int MostInRow = 4;
    private const float RowHeight = 110, GridHeight = 156;

    private List<string> _payChannelList = [];
    private float _listHeight, _listY;

    private bool HasGrid => _payChannelList.Count > MostInRow;

    private void InitPayTypes()
    {
        _payChannelList = PurchaseMgr.Instance.GetPayChannelList();
        // Measured once, with 0 meaning not yet: at a later opening the list may still be
        // shortened, and measuring that would shrink it further.
        if (_listHeight == 0)
            (_listHeight, _listY) = (_vlist.Node.Height, _vlist.Node.LocalPosition.Y);
        if (HasGrid)
            _payTypeItemGirdView.InitView(_payChannelList);
        else if (_payChannelList.Count > 1)
            _payTypeItemView.InitView(_payChannelList);
    }

    /// <summary>The shelves make room for the choice.</summary>
    private void ShowPayTypes(bool isForMoney)
    {
        bool isShown = isForMoney && _payChannelList.Count > 1;
        _payTypeItemView.Node.SetActive(isShown && !HasGrid);
        _payTypeItemGirdView.Node.SetActive(isShown && HasGrid);
        // The grid takes 156 from the height and adds 78 to Y, so for a node placed by its middle
        // one edge stays where it was.
        float taken = !isShown ? 0 : HasGrid ? GridHeight : RowHeight;
        _vlist.Node.SizeDelta = (_vlist.Node.SizeDelta.X, _listHeight - taken);
        _vlist.Node.LocalPosition = (_vlist.Node.LocalPosition.X, _listY + taken / 2);
    }
}
