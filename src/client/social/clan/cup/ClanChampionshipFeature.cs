namespace Snoutkin.Client;

public sealed class ClanChampionshipFeature : IFeature
{
    public void Register(Features on)
    {
        on.Manager<ClanChampionshipMgr>(85);
        on.Windows("Clan/ClanChampionship", WinID.ClanChampionshipEntryView, WinID.ClanChampionshipHistoryPanel, WinID.ClanChampionshipInfoPanel,
            WinID.ClanChampionshipRankPanel);
        on.Jump(JumpType.ClanChampionship, static param => JumpInfoHelper.JumpToClanChampionship(param as JumpHelperParams));
        on.Event(ActivityName.ClanChampionship, ActivityData.Create<ClanChampionshipEntranceData>, center: new(JumpType.ClanChampionship),
            entrance: "ClanChampionship", beginsByTable: true);
    }
}
