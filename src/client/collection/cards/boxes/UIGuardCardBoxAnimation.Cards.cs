using System.Collections;
using System.Globalization;

namespace Snoutkin.Client;

// What comes out of the box: first what the player did not have, then the rest.
public partial class UIGuardCardBoxAnimation
{
    private const int LineCount = 4;
    private const float OneRowLower = 110;

    private List<List<RewardItemData>> _dataList = [];
    private bool _isSkip, _fillsRows;

    private List<ScrollViewCardItem> Cells => _vList.Node.GetAllInChildren<ScrollViewCardItem>();

    private void OnRequestItem(VirtualListItem item)
    {
        var row = item.gameObject.Get<ScrollViewListItem>()!;
        // A single row lies halfway between the upper edge and the box.
        row.Center(_dataList[item.Index].Count, _dataList.Count == 1 ? OneRowLower : 0);
        if (_fillsRows)
            row.SetData(_dataList[item.Index]);
    }

    protected virtual IEnumerator ShowContents()
    {
        if (_newCardList.Count > 0)
        {
            yield return PlayNewCardHandle();
            yield return EndPhase();
        }
        if (_ownCardList.Count > 0)
        {
            yield return LayOut(_ownCardList, _cardList.Count);
            yield return EndPhase();
        }
    }

    private IEnumerator EndPhase()
    {
        GuardCardMgr.Instance.UpdateGroupRedDot();
        yield return WaitForTap();
    }

    private IEnumerator PlayNewCardHandle()
    {
        _vList.ClearList();
        (_dataList, _fillsRows) = (_newCardList.SplitList(LineCount), false);
        for (int i = 0; i < _dataList.Count && !_isSkip; i++)
        {
            ScrollViewListItem? row = null;
            _vList.AddItems(1);
            yield return Wait.Until(() =>
            {
                _vList.scrollRect.VerticalNormalizedPosition = 0;
                return (row = RowAt(i)) != null;
            });
            yield return _flyHandler!.DisplayGuardCard(_dataList[i], i, row!, SetLeftNumText, Skip);
        }
        if (!_isSkip)
            yield break;
        // Those that were not shown large are in the album all the same.
        _newCardList.ForEach(GuardCardMgr.Instance.AddCardOfBox);
        yield return LayOut(_newCardList, _newCardList.Count);
    }

    private ScrollViewListItem? RowAt(int index)
    {
        for (int i = 0; _vList.GetVirtualListItemIdx(i) is { } item; i++)
            if (item.Index == index)
                return item.gameObject.Get<ScrollViewListItem>();
        return null;
    }

    /// <summary>All at once.</summary>
    private IEnumerator LayOut(List<RewardItemData> cards, int shown)
    {
        yield return null;
        _vList.ClearList();
        (_dataList, _fillsRows) = (cards.SplitList(LineCount), true);
        _vList.Rebuild(_dataList.Count);
        // The new cards before them have left the list at its end.
        _vList.ForceRebuildLayout();
        _vList.scrollRect.VerticalNormalizedPosition = 1;
        SetLeftNumText(shown);
    }

    /// <param name="shown">Cards that are out.</param>
    private void SetLeftNumText(int shown)
    {
        int left = Math.Max(0, _cardList.Count - shown);
        _leftNumText.Content = left.ToString(CultureInfo.InvariantCulture);
        if (_extraSendNum > 0)
            _extraSendNumText.Content = StringUtils.Format("+{0}", Math.Min(left, _extraSendNum));
    }
}
