using System.Collections;

namespace Snoutkin.Client;

/// <summary>Sells packs for a theme.</summary>
public sealed class ThemePackMgr : MonoSingleton<ThemePackMgr>
{
    private Turn _info = new();
    private ThemePackActData? _data;
    private bool _isHere;

    /// <summary>A new record knows no themes yet.</summary>
    public void InitMgr(ThemePackActData data)
    {
        (_data, _info, _isHere) = (data, new Turn(), false);
        if (data.IsOnline())
            StartRoutine(RequestDetailInfo(false));
    }

    public bool IsTabOnline(int tabId) => _data?.IsTabOnline(tabId) == true;

    public IEnumerator RequestDetailInfo(bool isShowLoading)
    {
        var request = _info.Take(() => _isHere ? null : GameSocket.Take<ThemePackageInfoRsp>(CMD.ThemePackInfoReq, new ThemePackageInfoReq(), rsp =>
        {
            _isHere = true;
            _data?.ParseDetail(rsp);
        }, isTold: false));
        yield return isShowLoading ? GameStateUtils.ActiveLoadingUntil(request) : request;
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
        // What was asked before does not know of it.
        (_info, _isHere) = (new Turn(), false);
        yield return RequestDetailInfo(false);
        callback(_isHere);
    }

    public IEnumerator OpenWin(int selectedTabId)
    {
        if (_data == null)
            yield break;
        yield return RequestDetailInfo(true);
        if (_isHere)
            yield return UIThemePack.Show(new UIThemePack.OpenParam(_data, selectedTabId));
    }
}
