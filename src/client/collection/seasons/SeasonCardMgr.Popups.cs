using System.Collections;

namespace Snoutkin.Client;

// A season's beginning and end, told once each.
public sealed partial class SeasonCardMgr
{
    private ActivityPopInfo? _popupInfo;
    private bool _isEnterScene;

    protected override (string Name, Action<object?> Handler)[] Listeners =>
    [
        (EventNames.EnterMainScene, OnEnterMainScene),
        // A season that begins while the player is here brings newer tables, and with them its sets.
        (EventNames.ConfigChangeEvent, _ => StartRoutine(GetConfig())),
    ];

    private void OnEnterMainScene(object? _)
    {
        _isEnterScene = true;
        StartRoutine(CheckPopup());
    }

    private IEnumerator CheckPopup()
    {
        yield return Yielders.GetWaitForSeconds(2);
        yield return GetConfig();
        if (ActivityCenterMgr.Instance.GetActivityData(ActivityName.SeasonCard) == null)
            yield break;
        yield return GetSeasonInfo(null);
        AutoPopupCheck();
    }

    public void AutoPopupCheck()
    {
        if (Global.IsNoviceGuide() || IsStartTold || ModuleUnlockMgr.Instance.CheckIsUnlockGuide())
            return;
        // The player may open the album before he rests here, and hear of the season there.
        FreeScreen.WhenCalm(TaskPriority.Gift,
            () => IsStartTold || _isEnterScene && UIManager.Instance.GetTopWinID() != WinID.MessageCenterPanel,
            () => IsStartTold ? null : TellStart(isInner: false));
    }

    private bool IsStartTold => _popupInfo is not { } popup || popup.Times >= popup.Limit;

    /// <summary>One announcement is enough, here or in the album.</summary>
    private IEnumerator TellStart(bool isInner)
    {
        StartRoutine(RequestSeasonPop(isInner));
        if (_popupInfo is { } popup)
            popup.Times = popup.Limit;
        if (seasonInfo is { } season)
            season.InnerPop = false;
        return UIManager.Instance.OpenWin(WinID.SeasonCardStartPopup);
    }

    /// <summary>Inside the album: first the season that has ended, then the new one.</summary>
    public void AutoShowSeasonCard()
    {
        if (seasonInfo is not { } season)
            return;
        if (season.DownSID > 0)
            FreeScreen.WhenFree(TaskPriority.Gift, null, () => TellEnd(season), overPopups: true);
        if (season.InnerPop)
            FreeScreen.WhenFree(TaskPriority.Gift, static () => UIManager.Instance.GetTopWinID() != WinID.SeasonCardEndPopup,
                () => TellStart(isInner: true), overPopups: true);
    }

    private IEnumerator TellEnd(GameSeasonInfoRsp season)
    {
        StartRoutine(RequestSeasonDownPop());
        long ended = season.DownSID;
        season.DownSID = 0;
        return UIManager.Instance.OpenWin(WinID.SeasonCardEndPopup, null, ended);
    }
}
