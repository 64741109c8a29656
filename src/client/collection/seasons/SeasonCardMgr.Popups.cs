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
        if (Global.IsNoviceGuide() || _popupInfo is not { } popup || popup.Times >= popup.Limit || ModuleUnlockMgr.Instance.CheckIsUnlockGuide())
            return;
        Queue(WinID.SeasonCardStartPopup, () => _isEnterScene && UIManager.Instance.GetTopWinID() != WinID.MessageCenterPanel, false, () =>
        {
            StartRoutine(RequestSeasonPop(false));
            popup.Times++;
            // One announcement is enough, also for the album.
            if (seasonInfo != null)
                seasonInfo.InnerPop = false;
        });
    }

    /// <summary>Inside the album: first the season that has ended, then the new one.</summary>
    public void AutoShowSeasonCard()
    {
        if (seasonInfo is not { } season)
            return;
        if (season.DownSID > 0)
            Queue(WinID.SeasonCardEndPopup, null, true, () =>
            {
                StartRoutine(RequestSeasonDownPop());
                season.DownSID = 0;
            });
        if (season.InnerPop)
            Queue(WinID.SeasonCardStartPopup, static () => UIManager.Instance.GetTopWinID() != WinID.SeasonCardEndPopup, true, () =>
            {
                StartRoutine(RequestSeasonPop(true));
                season.InnerPop = false;
            });
    }

    private static void Queue(WinID window, Func<bool>? predicate, bool isInAlbum, Action onShown)
    {
        if (isInAlbum)
            FreeScreen.WhenFree(TaskPriority.Gift, predicate, Show, overPopups: true);
        else
            FreeScreen.WhenCalm(TaskPriority.Gift, predicate, Show);

        IEnumerator Show()
        {
            onShown();
            return UIManager.Instance.OpenWin(window);
        }
    }
}
