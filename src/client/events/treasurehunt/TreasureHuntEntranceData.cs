/*
 * Opens the treasure hunt from its entrance: a tap loads the board behind a loading screen and
 * shows the main window only if the board could be parsed. Stored bets belong to one run of the
 * event and are dropped when its UniqueID changes.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>The treasure hunt's door. Every tap asks for the board anew.</summary>
public sealed class TreasureHuntEntranceData : ActivityData
{
    protected override void SetOwnValues() => (ReportModule1ID, ReportModule2ID, ReportModule3ID, IsStopDetail) = ("2", ReportModule2.TreasureHunt, "0", true);

    protected override void onInitFinish()
    {
        base.onInitFinish();
        if (UniqueID == UserPrefs.GetString(PrefsKeys.TreasureHuntBetUniqueID))
            return;
        TreasureHuntData.ForgetBets();
        UserPrefs.SetString(PrefsKeys.TreasureHuntBetUniqueID, UniqueID);
    }

    public override void HandleEntranceClick() => CoroutineProxy.Start(ShowView());

    private static IEnumerator ShowView()
    {
        yield return LoadingFullScreen.Show();
        try
        {
            bool isLoaded = false;
            yield return TreasureHuntMgr.Instance.GetTreasureHuntInfo(isDone => isLoaded = isDone);
            if (!isLoaded)
                yield break;
            // The card info is requested without waiting for it, so the window can open before the
            // answer is there.
            if (!GuardCardMgr.Instance.HasInitGuardCardInfo)
                GuardCardMgr.Instance.StartRoutine(GuardCardMgr.Instance.RequestGuardCardInfo(null));
            yield return UIManager.Instance.OpenWin(WinID.UITreasureHuntMainView);
        }
        finally
        {
            // C# allows no yield return in a finally block, so hiding runs as its own coroutine,
            // also after a failed load.
            CoroutineProxy.Start(LoadingFullScreen.Hide());
        }
    }
}
