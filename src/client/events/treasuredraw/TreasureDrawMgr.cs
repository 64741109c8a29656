using System.Collections;

namespace Snoutkin.Client;

/// <summary>Loads the treasure draw's board, explores it, and opens its window.</summary>
public sealed class TreasureDrawMgr : MonoSingleton<TreasureDrawMgr>
{
    private Turn _info = new();
    private TreasureDrawActData? _data;
    private bool _isHere;

    /// <summary>The running record, as soon as its board is there: a new list of events brings a new one.</summary>
    public TreasureDrawActData? LoadedData => _isHere ? _data : null;

    public void InitMgr(TreasureDrawActData data)
    {
        (_data, _info, _isHere) = (data, new Turn(), false);
        if (data.IsActive)
            StartRoutine(RequestDetailInfo(false, false));
    }

    /// <param name="isRefresh">Asks again although the board is there.</param>
    public IEnumerator RequestDetailInfo(bool isShowLoading, bool isRefresh)
    {
        var request = _info.Take(() => _data is not { } asked || _isHere && !isRefresh ? null : GameSocket.Take<TreasureDrawInfoRsp>(CMD.ActionTreasureDrawInfoReq, new TreasureDrawInfoReq(),
            rsp => _isHere = asked.ParseInfo(rsp) && asked == _data, isShowLoading));
        yield return isShowLoading ? GameStateUtils.ActiveLoadingUntil(request) : request;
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
