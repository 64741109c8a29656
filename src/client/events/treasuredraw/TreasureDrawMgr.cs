using System.Collections;

namespace Snoutkin.Client;

/// <summary>Loads the treasure draw's board, explores it, and opens its window.</summary>
public sealed class TreasureDrawMgr : MonoSingleton<TreasureDrawMgr>
{
    private enum RequestDataStatus { None = 0, Requesting = 1, Back = 2 }

    private TreasureDrawActData? _data;
    private RequestDataStatus _requestDataStatus;

    /// <summary>The running record, as soon as its board is there: a new list of events brings a new one.</summary>
    public TreasureDrawActData? LoadedData => _requestDataStatus == RequestDataStatus.Back ? _data : null;

    public void InitMgr(TreasureDrawActData data)
    {
        (_data, _requestDataStatus) = (data, RequestDataStatus.None);
        if (data.IsActive)
            StartRoutine(RequestDetailInfo(false, false));
    }

    /// <param name="isRefresh">Asks again although the board is there.</param>
    public IEnumerator RequestDetailInfo(bool isShowLoading, bool isRefresh)
    {
        yield return Wait.While(() => _requestDataStatus == RequestDataStatus.Requesting);
        if (_data is not { } asked || (_requestDataStatus == RequestDataStatus.Back && !isRefresh))
            yield break;
        _requestDataStatus = RequestDataStatus.Requesting;
        TreasureDrawInfoRsp? rsp = null;
        try
        {
            var request = GameSocket.Ask<TreasureDrawInfoRsp>(CMD.ActionTreasureDrawInfoReq, new TreasureDrawInfoReq(), answer => rsp = answer, isShowLoading);
            yield return isShowLoading ? GameStateUtils.ActiveLoadingUntil(request) : request;
        }
        finally
        {
            // The answer to an older record's question says nothing about this one.
            if (_data == asked)
                _requestDataStatus = rsp != null && asked.ParseInfo(rsp) ? RequestDataStatus.Back : RequestDataStatus.None;
        }
    }

    /// <param name="callback">Gets none when the exploration has failed; the board is asked for anew then, for the server may have seen it.</param>
    public IEnumerator RequestExplore(TreasureDrawRoundType type, Action<TreasureDrawExploreResult?> callback)
    {
        TreasureDrawExploreRsp? rsp = null;
        long cost = _data?.GetRoundInfo(type)?.CostCurrencyCount ?? 0;
        yield return GameSocket.Ask<TreasureDrawExploreRsp>(CMD.ActionTreasureDrawExploreReq, new TreasureDrawExploreReq { Type = (int)type }, answer => rsp = answer);
        if (rsp == null)
        {
            callback(null);
            yield return RequestDetailInfo(false, true);
            yield break;
        }
        _data?.ParseExploreResult(rsp, cost);
        callback(new TreasureDrawExploreResult(rsp));
    }

    public IEnumerator OpenWin()
    {
        if (LoadedData == null)
            yield return RequestDetailInfo(true, false);
        if (LoadedData is { } data)
            yield return UIManager.Instance.OpenWin(WinID.UITreasureDraw, null, data);
    }
}
