/*
 * Shows the message list of one source and keeps it current. Opening, renewing and a changed trade
 * state all lead to Request, whose answer is sorted, stored and handed to the virtual list.
 */
namespace Snoutkin.Client;

/// <summary>Gifts and swaps between the player and friends, open offers first.</summary>
public sealed class UITradeMsg : UIWin
{
    [Child("Panel/Content/NoDataHint")] private CommonNoDataHint _goNoMsg = null!;
    [Child("Panel/Content/List")] private VirtualList _virtualList = null!;
    [Child("Panel/Content/Loading")] private Node _loadingGO = null!;
    private TradeSource _source;
    private List<TradeMsgData> _dataList = [];

    protected override void OnAwake()
    {
        base.OnAwake();
        this.Hear(EventNames.TradeSystemExchangeStateChanged, OnStateChanged);
        // The list is read through the lambda at each use, because every answer replaces
        // _dataList.
        _virtualList.Fill(() => _dataList, (TradeMsgItem row, TradeMsgData data) => row.SetItem(data, _source));
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        _source = openParams as TradeSource? ?? TradeSource.None;
        Debug.Log($"UITradeMsg source: {_source}");
        _goNoMsg.Node.SetActive(false);
        _loadingGO.SetActive(true);
        // The window has its own loading node, so the input need not be blocked.
        Request(false);
    }

    /// <summary>The list itself can have been lost.</summary>
    protected internal override void OnRenew()
    {
        if (_dataList.Count == 0)
            Request(false);
    }

    private void OnStateChanged(object? _) => Request(true);

    private void Request(bool showLoading) => TradeSystemMgr.RequestMessageList(_source, OnRequestMsgListSuccess, showLoading);

    private void OnRequestMsgListSuccess(List<TradeMsgData> list)
    {
        // The window can be closed or destroyed before the answer comes.
        if (!this.IsAlive() || !IsActiveAndEnabled)
            return;
        _loadingGO.SetActive(false);
        list.Sort(TradeMsgData.Sort);
        // Must be stored before Rebuild, since the rows take their data from it.
        _dataList = list;
        _virtualList.Rebuild(list.Count);
        _goNoMsg.Node.SetActive(list.Count == 0);
    }
}
