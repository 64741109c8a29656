using Snoutkin.Protocol;

namespace Snoutkin.Client;

public sealed class TournamentFeature : IFeature
{
    public void Register(Features on)
    {
        on.Manager<TournamentMgr>(54);
        on.Windows("Tournament", WinID.UITournamentEntryPanel, WinID.UITournamentRankPanel, WinID.UITournamentRewardPanel, WinID.TournamentRankUpPanel);
        on.Jump(JumpType.Tournament, static param => JumpInfoHelper.JumpToTournament(param as TournamentJumpParam));
        on.Jump(JumpType.TournamentRankUp, static param => JumpInfoHelper.JumpToTournamentRankUp(param as TournamentJumpParam));
        on.Push(SocketMessageType.StarComp, static json => TournamentMgr.Instance.OnStarCompScoreChange(json));
        on.Event(ActivityName.StarComp, ActivityData.Create<StarCompEntranceData>, entrance: "StarComp");
    }
}
