/*
 * Connects the star competition to the client: Register hands over its manager, windows and
 * entrance, sends the server's StarComp push to TournamentMgr, and lets two jumps open a window
 * that reports to the caller's callback.
 */
using System.Collections;

namespace Snoutkin.Client;

public sealed class TournamentFeature : IFeature
{
    public void Register(Features on)
    {
        on.Manager<TournamentMgr>(54);
        on.Windows("Tournament", WinID.UITournamentEntryPanel, WinID.UITournamentRankPanel, WinID.UITournamentRewardPanel, WinID.TournamentRankUpPanel);
        // A param of another type turns into null here, and the window then opens without a
        // callback.
        on.Jump(JumpType.Tournament, static param => JumpToTournament(param as TournamentJumpParam));
        on.Jump(JumpType.TournamentRankUp, static param => JumpToTournamentRankUp(param as TournamentJumpParam));
        on.Push(SocketMessageType.StarComp, static json => TournamentMgr.Instance.OnStarCompScoreChange(json));
        on.Event(ActivityName.StarComp, ActivityData.Create<StarCompEntranceData>, entrance: "StarComp", windows: [WinID.UITournamentEntryPanel]);
    }

    private static IEnumerator JumpToTournament(TournamentJumpParam? param)
    {
        // False for missing data as well as for None, so both lead to the entry panel.
        bool hasBegun = TournamentMgr.Instance.TData is { Status: not StarCompetitionStatus.None };
        return JumpInfoHelper.Open(hasBegun ? WinID.UITournamentRankPanel : WinID.UITournamentEntryPanel, null, param?.Callback);
    }

    private static IEnumerator JumpToTournamentRankUp(TournamentJumpParam? param) => JumpInfoHelper.Open(WinID.TournamentRankUpPanel, null, param?.Callback);
}
