/*
 * Orders the clans by weekly score, pays members for their clan's rank in the past week and gives
 * the daily sign-in reward. Show and PastRank both build on Ranked, which brings the clans up to
 * date before comparing them. PastRank tells both the list and Reward whether something is
 * waiting, and the week and day kept in MembershipRecord prevent a second payment.
 */
using Snoutkin.Protocol;

namespace Snoutkin.Server;

/// <summary>The clans by the activeness of a week, with a reward for every member afterwards; and the daily sign-in.</summary>
public sealed class ClanRanking : IFeature
{
    private const int SignEnergy = 5;

    public void Register(Registry on)
    {
        on.Legacy<Pb.RankTribeReq, Pb.RankTribeRsp>(Pb.CMD.CMD_RANK_TRIBE_REQ, Show);
        on.Legacy<Pb.RankRewardReq, Pb.RankRewardRsp>(Pb.CMD.CMD_RANK_REWARD_REQ, static (player, _) => Reward(player));
        on.Legacy<Pb.TribeSignReq, Pb.TribeSignRsp>(Pb.CMD.CMD_TRIBE_SIGN_REQ, static (player, _) => Sign(player));
    }

    private static List<(Clan Clan, long Score)> Ranked(World world, bool isPast)
    {
        var clans = Clan.All(world).ToList();
        // All clans go through Live and Turn before the first score is read, as the order may
        // depend on what these change.
        foreach (Clan clan in clans)
        {
            ClanWorld.Live(clan);
            clan.Turn();
        }
        // Clans without a score have no rank. Ties go to the lower id, which keeps ranks stable
        // from call to call: scores of 50, 80 and 80 for the ids 1, 2 and 3 give the order 2, 3,
        // 1.
        return [.. clans.Select(clan => (clan, Score: isPast ? clan.Record.LastScore : clan.Record.Score))
            .Where(static entry => entry.Score > 0).OrderByDescending(static entry => entry.Score).ThenBy(static entry => entry.clan.Id)];
    }

    private static Pb.RankTribeRsp Show(Player player, Pb.RankTribeReq request)
    {
        var reply = new Pb.RankTribeRsp { Head = Clans.Fine, remainTime = player.World.SecondsToNextWeek(), receive = PastRank(player) > 0, sid = 1 };
        // Here pageNum is the number of entries wanted, held between 1 and 100, so 0 still gives
        // one entry.
        reply.rankList.AddRange(Ranked(player.World, request.type == Pb.RankTribeType.R_PAST_TRIBE).Take(Math.Clamp(request.pageNum, 1, 100)).Select(static (entry, index) => new Pb.RankTribeItem
        {
            familyID = entry.Clan.Id,
            icon = entry.Clan.Record.Icon,
            name = entry.Clan.Record.Name,
            level = entry.Clan.Level,
            rank = index + 1,
            activeness = entry.Score,
        }));
        return reply;
    }

    /// <summary>The rank whose reward still waits for the player; 0 without one. Who joined later had no part in it.</summary>
    private static int PastRank(Player player)
    {
        // The sum gives the start of the present week: at 1000000 with 200000 seconds left, it
        // began at 595200. Whoever joined at that moment or later gets nothing.
        if (Clan.Of(player) is not { } clan || player.Record<MembershipRecord>().RewardedWeek == player.World.Week()
            || clan.Member(player.Uid)!.Joined >= player.World.Now + player.World.SecondsToNextWeek() - 7 * 86400)
            return 0;
        // A clan that isn't in the list has index -1, which becomes 0 and so means no reward; the
        // first place becomes 1.
        return Ranked(player.World, isPast: true).FindIndex(entry => entry.Clan.Id == clan.Id) + 1;
    }

    private static Pb.RankRewardRsp Reward(Player player)
    {
        int rank = PastRank(player);
        // Having no clan, having joined too late, an unranked clan and a reward already fetched
        // all end in this refusal.
        if (rank == 0)
            throw new Refusal((int)Pb.RpcError.E_TRIBE_RANK_REWARD_RECEIVED);
        // From here on PastRank returns 0 for the rest of the week, so a second request is
        // refused.
        player.Record<MembershipRecord>().RewardedWeek = player.World.Week();
        // A maxRank of 0 leaves the row open downwards. Where rows overlap the last one counts,
        // and where none fits the list of rewards is empty.
        List<Pb.CommonRewardItem>? rewards = player.World.Tables.Get<Pb.FamilyNewRankRewardConfigAry>("FamilyNewRankReward").ary
            .FindLast(row => row.minRank <= rank && (row.maxRank == 0 || rank <= row.maxRank))?.rewardList;
        return new Pb.RankRewardRsp
        {
            Head = Clans.Fine,
            reward = ClanRewards.Give(player, 0, [.. (rewards ?? []).Select(static item => (PropertyNames.GetPropertyType(item.type), item.num))]),
        };
    }

    private static Pb.TribeSignRsp Sign(Player player)
    {
        Clan clan = Clans.LedBy(player, ClanRank.Member);
        MembershipRecord own = player.Record<MembershipRecord>();
        if (own.SignedDay == player.World.Day())
            throw new Refusal((int)ERROR.ErrCodeRewardAlreadyRewarded);
        // The day is noted before the reward is given, so a second sign-in on the same day is
        // refused above.
        own.SignedDay = player.World.Day();
        // The first amount follows the clan's level at this moment and is 0 if the table lacks
        // that level; the energy is the same for all.
        return new Pb.TribeSignRsp
        {
            Head = Clans.Fine,
            reward = ClanRewards.Give(player, ClanLevels.SignReward(player.World, clan.Level), (PropertyType.Energy, SignEnergy)),
        };
    }
}
