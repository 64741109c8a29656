/*
 * Stands for the party among the activities. Once set up, it asks the manager for the party's info
 * and has the red dot checked if the answer's code is 0. Both click handlers store UniqueID, which
 * IsShowNotice compares with the current one.
 */
namespace Snoutkin.Client;

/// <summary>The door to the party. It wears its mark until the player has come to this party once.</summary>
public sealed class SnoutkinPartyEntranceData : ActivityData
{
    protected override void SetOwnValues() => (ReportModule1ID, ReportModule2ID, ReportModule3ID, IsStopDetail) = ("2", ReportModule2.SnoutkinParty, "0", true);

    protected override void onInitFinish()
    {
        base.onInitFinish();
        CoroutineProxy.Start(SnoutkinPartyMgr.Instance.GetActivityInfo(static reply =>
        {
            if (reply?.Head?.Code == 0)
                SnoutkinPartyMgr.Instance.CheckRedDot();
        }));
    }

    /// <summary>
    /// The id stored for another party differs from UniqueID, so the notice shows again.
    /// </summary>
    public override bool IsShowNotice() => UserPrefs.GetString(PrefsKeys.SnoutkinPartyRedDot) is var seen && (seen.Length == 0 || seen != UniqueID);

    public override void OnActCenterEntranceClick()
    {
        base.OnActCenterEntranceClick();
        Remember();
    }

    public override void HandleEntranceClick()
    {
        Remember();
        Jump(JumpType.SnoutkinParty);
    }

    private void Remember() => UserPrefs.SetString(PrefsKeys.SnoutkinPartyRedDot, UniqueID);
}
