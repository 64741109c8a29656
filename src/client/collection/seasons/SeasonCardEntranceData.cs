/*
 * Starts loading the season's tables and state once the activity is initialised, then has the main
 * entrance icon refreshed, and sends a click on the entrance to the guard album.
 */
namespace Snoutkin.Client;

/// <summary>The card season: its door is the album's.</summary>
public sealed class SeasonCardEntranceData : ActivityData
{
    protected override void SetOwnValues() => (ReportModule1ID, ReportModule2ID, ReportModule3ID, IsStopDetail) = ("2", "28", "0", true);

    protected override void onInitFinish()
    {
        base.onInitFinish();
        CoroutineProxy.Start(SeasonCardMgr.Instance.GetData(static () => EventCenter.Invoke(EventNames.RefreshMainEntranceIcon)));
    }

    public override void HandleEntranceClick() => Jump(JumpType.Guard);
}
