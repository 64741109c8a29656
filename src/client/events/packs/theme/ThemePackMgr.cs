using System.Collections;

namespace Snoutkin.Client;

/// <summary>Sells packs for a theme.</summary>
public sealed class ThemePackMgr : MonoSingleton<ThemePackMgr>
{
    private enum RequestDataStatus { None, Requesting, Back }

    private ThemePackActData? _data;
    private RequestDataStatus _requestDataStatus;

    /// <summary>A new record knows no themes yet.</summary>
    public void InitMgr(ThemePackActData data)
    {
        _data = data;
        if (_requestDataStatus == RequestDataStatus.Back)
            _requestDataStatus = RequestDataStatus.None;
        if (data.IsOnline())
            StartRoutine(RequestDetailInfo(false));
    }

    public bool IsTabOnline(int tabId) => _data?.IsTabOnline(tabId) == true;

    public IEnumerator RequestDetailInfo(bool isShowLoading)
    {
        while (_requestDataStatus == RequestDataStatus.Requesting)
            yield return null;
        if (_requestDataStatus == RequestDataStatus.Back)
            yield break;
        _requestDataStatus = RequestDataStatus.Requesting;
        ThemePackageInfoRsp? rsp = null;
        try
        {
            var request = GameSocket.Ask<ThemePackageInfoRsp>(CMD.ThemePackInfoReq, new ThemePackageInfoReq(), answer => rsp = answer, isTold: false);
            yield return isShowLoading ? GameStateUtils.ActiveLoadingUntil(request) : request;
        }
        finally
        {
            _requestDataStatus = rsp != null ? RequestDataStatus.Back : RequestDataStatus.None;
        }
        if (_requestDataStatus == RequestDataStatus.Back)
            _data?.ParseDetail(rsp!);
    }

    /// <summary>Takes the server's count after a purchase.</summary>
    /// <param name="shown">A window keeps its own list.</param>
    public IEnumerator TakeCount(ThemePackInfo shown, Action callback)
    {
        yield return PurchaseCount.Take(RequestAgain);
        shown.HasBuyTimes = _data?.FindPack(shown.Pid)?.HasBuyTimes ?? shown.HasBuyTimes;
        callback();
    }

    private IEnumerator RequestAgain(Action<bool> callback)
    {
        yield return Wait.While(() => _requestDataStatus == RequestDataStatus.Requesting);
        _requestDataStatus = RequestDataStatus.None;
        yield return RequestDetailInfo(false);
        callback(_requestDataStatus == RequestDataStatus.Back);
    }

    public IEnumerator OpenWin(int selectedTabId)
    {
        if (_data == null)
            yield break;
        yield return RequestDetailInfo(true);
        if (_requestDataStatus == RequestDataStatus.Back)
            yield return UIThemePack.Show(new UIThemePack.OpenParam(_data, selectedTabId));
    }
}
