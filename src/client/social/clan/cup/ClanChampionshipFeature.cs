/*
 * Registers the championship's manager, windows, jump and activity event with the client. The jump
 * decides when it is called, not at registration, whether to claim a reward or to open the entry
 * window.
 */
using System.Collections;

namespace Snoutkin.Client;

public sealed class ClanChampionshipFeature : IFeature
{
    public void Register(Features on)
    {
        on.Manager<ClanChampionshipMgr>(85);
        on.Windows("Clan/ClanChampionship", WinID.ClanChampionshipEntryView, WinID.ClanChampionshipHistoryPanel, WinID.ClanChampionshipInfoPanel,
            WinID.ClanChampionshipRankPanel);
        on.Jump(JumpType.ClanChampionship, static param => JumpToClanChampionship(param as JumpHelperParams));
        on.Event(ActivityName.ClanChampionship, ActivityData.Create<ClanChampionshipEntranceData>, center: new(JumpType.ClanChampionship),
            entrance: "ClanChampionship", beginsByTable: true,
            windows: [WinID.ClanChampionshipEntryView, WinID.ClanChampionshipInfoPanel, WinID.ClanChampionshipRankPanel]);
    }

    /// <summary>
    /// The claim needs match data as well as a waiting reward, because it is sent with the match's
    /// SID. A missing param opens the window with null data and no callback.
    /// </summary>
    private static IEnumerator JumpToClanChampionship(JumpHelperParams? param) => ClanChampionshipMgr.Instance is { HasRankReward: true, actData: { } match } cup
        ? cup.RequestRankRewardReq(match.SID, Global.UserData.FamilyId, null)
        : JumpInfoHelper.Open(WinID.ClanChampionshipEntryView, param?.data, param?.callback);
}
