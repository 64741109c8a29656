/*
 * Runs the matches between clans, from counting spins to paying prizes. Count adds a real member's
 * points to a ClanCupRecord kept under the clan's id, while ScoreOf works out an inhabitant's
 * points from the clock, so nothing is stored for them. Ranked adds both up over the clan's
 * present members, and the replies, ranks and prizes are all based on these live sums. Prizes are
 * fetched by command during the week of the match, or sent by Settle later or on leaving the clan;
 * both ways mark them in CupRewardsRecord, so none is paid twice.
 */
using Snoutkin.Protocol;

namespace Snoutkin.Server;

/// <summary>What the real members of a clan have scored, by the beginning of the match.</summary>
public sealed class ClanCupRecord
{
    /// <summary>
    /// The outer key is the beginning of the match, the inner one the player's uid. Count relies on
    /// the sorting to drop the oldest match first.
    /// </summary>
    public SortedDictionary<long, Dictionary<long, long>> Scores { get; set; } = [];
}

/// <summary>What a player has taken out of the matches.</summary>
public sealed class CupRewardsRecord
{
    /// <summary>
    /// Keys made by KeyOf. Adding one doubles as the check: a key already present means the chest
    /// was taken.
    /// </summary>
    public HashSet<string> Stages { get; set; } = [];

    /// <summary>Matches whose rank reward was paid.</summary>
    public HashSet<long> Ranks { get; set; } = [];
}

/// <summary>The championship of the clans: good spins of the members score, and the best clans win.</summary>
public sealed class ClanCup : IFeature
{
    /// <summary>
    /// Kept limits the stored matches per clan, and a third of it is the number of past weeks
    /// Settle looks at. EnterScore is what a member must have scored alone for a rank reward or a
    /// letter.
    /// </summary>
    private const int Kept = 15, Listed = 10, EnterScore = 10, PastWeeks = 4;

    /// <summary>
    /// Each threshold is compared with the score of the whole clan. Requests and keys count the
    /// stages from 1, this array from 0.
    /// </summary>
    private static readonly (long Score, PropertyType Prize, long Amount)[] s_stages =
        [(4000, PropertyType.Energy, 5), (10000, PropertyType.Money, 2_500_000), (20000, PropertyType.Energy, 15)];

    public void Register(Registry on)
    {
        on.Slot(Count);
        on.Round(Calendar.Everybody, Settle);
        on.Command<FamilyCompTapInfoReq, FamilyCompTapInfoRsp>(CMD.FamilyCompTapInfoReq, static (player, _) => Overview(player));
        on.Command<FamilyCompActivityInfoReq, FamilyCompActivityInfoRsp>(CMD.FamilyCompActivityInfoReq, static (player, request) => Info(player, Season(player.World, request.SID)));
        on.Command<FamilyCompMemberRankReq, FamilyCompMemberRankRsp>(CMD.FamilyCompMemberRankReq, static (player, request) => Members(player, Season(player.World, request.SID)));
        on.Command<FamilyCompFamilyRankReq, FamilyCompFamilyRankRsp>(CMD.FamilyCompFamilyRankReq, static (player, request) => RankClans(player, Season(player.World, request.SID)));
        on.Command<FamilyCompHistoryReq, FamilyCompHistoryRsp>(CMD.FamilyCompHistoryReq, static (player, _) => History(player.World));
        on.Command<FamilyCompStageRewardReq, FamilyCompStageRewardRsp>(CMD.FamilyCompStageRewardReq, TakeStage);
        on.Command<FamilyCompFamilyRankRewardReq, FamilyCompFamilyRankRewardRsp>(CMD.FamilyCompFamilyRankRewardReq, TakeRank);
    }

    /// <summary>
    /// Looks among the matches of the present week, so an sid that is not one of them is refused,
    /// and older matches cannot be fetched by command.
    /// </summary>
    private static ClanSeason Season(World world, long sid) =>
        Array.Find(ClanSeasons.OfWeek(world.Week()), season => season.Sid == sid) ?? throw new Refusal((int)ERROR.ErrInvalidParam);

    public static void Count(Player player, WheelResultType slot, long bet)
    {
        WheelEventType type = SpinPoints.KindOf(slot);
        World world = player.World;
        // The end is exclusive: a spin at exactly season.End no longer counts, and from that same
        // second RankToPay may pay.
        if (type == WheelEventType.Init || Clan.Of(player) is not { } clan || !world.HasNeighbours
            || Array.Find(ClanSeasons.OfWeek(world.Week()), season => season.Begin <= world.Now && world.Now < season.End) is not { } season)
            return;
        long points = SpinPoints.InClanCup(world.Tables.Get<SnoutkinFamilyCompWheelConfigAry>("SnoutkinFamilyCompWheel").Ary, season.Sid, type, bet);
        // The points stay with this clan. Those of a member who leaves remain stored, but drop out
        // of the clan's sum, which covers present members.
        SortedDictionary<long, Dictionary<long, long>> scores = world.Player(clan.Id).Record<ClanCupRecord>().Scores;
        if (!scores.TryGetValue(season.Begin, out Dictionary<long, long>? match))
            scores[season.Begin] = match = [];
        // With a 16th match the one with the smallest beginning goes. Settle needs the older
        // scores until their letters are sent, so a smaller Kept loses prizes.
        while (scores.Count > Kept)
            scores.Remove(scores.First().Key);
        match[player.Uid] = match.GetValueOrDefault(player.Uid) + Membership.CupPoints(player, points);
    }

    /// <summary>The inhabitants score evenly, each at a pace of this match's own.</summary>
    private static long ScoreOf(World world, Clan clan, long uid, ClanSeason season)
    {
        // A match or member without an entry scores 0.
        if (!Bots.IsBot(uid))
            return world.Player(clan.Id).Record<ClanCupRecord>().Scores.GetValueOrDefault(season.Begin)?.GetValueOrDefault(uid) ?? 0;
        // Before the beginning this is 0, and after the end it stays at the full length, so the
        // score of a finished match no longer grows.
        long minutes = Math.Clamp((world.Now - season.Begin) / 60, 0, (season.End - season.Begin) / 60);
        // The remainders give 0 to 18, so the pace is 4 to 22. It depends on uid and beginning
        // alone and thus stays the same throughout a match.
        long pace = 4 + (uid * 7919 + season.Begin / 3600 * 31) % 97 % 19;
        // The pace is points per hour at a form of 100 percent, and 6000 is 60 minutes times 100
        // percent. 600 minutes at pace 10 and form 120 give 600 * 10 * 120 / 6000 = 120.
        // Multiplying first keeps the rounding small.
        return minutes * pace * FormOf(clan, season) / 6000;
    }

    /// <summary>In percent: no clan is the best in every match.</summary>
    private static long FormOf(Clan clan, ClanSeason season) => 60 + (clan.Id * 7919 + season.Begin / 3600 * 31) % 101;

    private static long ScoreOf(World world, Clan clan, ClanSeason season) => clan.Record.Members.Keys.Sum(uid => ScoreOf(world, clan, uid, season));

    /// <summary>
    /// Clans without points are left out and so have no rank. Equal scores are ordered by the lower
    /// id, which keeps the places the same from one call to the next.
    /// </summary>
    private static List<(Clan Clan, long Score)> Ranked(World world, params ClanSeason[] seasons) =>
        [.. Clan.All(world).Select(clan => (clan, Score: seasons.Sum(season => ScoreOf(world, clan, season))))
            .Where(static entry => entry.Score > 0).OrderByDescending(static entry => entry.Score).ThenBy(static entry => entry.clan.Id)];

    /// <summary>
    /// FindIndex gives -1 for a clan that is not listed, or for none at all, so the rank is then 0.
    /// Callers test for 0 before using rank - 1 as an index.
    /// </summary>
    private static int RankOf(List<(Clan Clan, long Score)> ranked, Clan? clan) => ranked.FindIndex(entry => entry.Clan.Id == clan?.Id) + 1;

    private static FamilyCompTapInfoRsp Overview(Player player)
    {
        World world = player.World;
        Clan? clan = Clan.Of(player);
        ClanSeason[] week = ClanSeasons.OfWeek(world.Week());
        // Sums all matches of the week; those still to come add 0.
        List<(Clan Clan, long Score)> all = Ranked(world, week);
        int rank = RankOf(all, clan);
        var reply = new FamilyCompTapInfoRsp { Ticket = rank == 0 ? 0 : all[rank - 1].Score, TicketRank = rank };
        reply.Activitys.AddRange(week.Select(season => new FamilyCompActivityDetail
        {
            SID = season.Sid, BeginTime = season.Begin, EndTime = season.End, Rank = RankOf(Ranked(world, season), clan),
        }));
        reply.LastSeasons.AddRange(TopThree(world, world.Week() - 1));
        return reply;
    }

    private static IEnumerable<FamilyCompHistoryData> TopThree(World world, long week)
    {
        // The last match alone stands for its week. Its scores are worked out anew from the
        // present members, so a past result can shift when somebody joins or leaves.
        ClanSeason last = ClanSeasons.OfWeek(week)[^1];
        return Ranked(world, last).Take(3).Select((entry, i) => new FamilyCompHistoryData
        {
            FamilyID = entry.Clan.Id, FamilyName = entry.Clan.Record.Name, FamilyIcon = entry.Clan.Record.Icon, Score = entry.Score, Rank = i + 1, Timestamp = last.End,
        });
    }

    private static FamilyCompHistoryRsp History(World world)
    {
        var reply = new FamilyCompHistoryRsp();
        // The pattern asks for exactly three entries: a week in which fewer clans scored is left
        // out.
        for (int ago = 1; ago <= PastWeeks; ago++)
            if (TopThree(world, world.Week() - ago).ToArray() is [var first, var second, var third])
                reply.List.Add(new FamilyCompRankInfo { Timestamp = first.Timestamp, First = first, Second = second, Third = third });
        return reply;
    }

    private static FamilyCompActivityInfoRsp Info(Player player, ClanSeason season)
    {
        World world = player.World;
        // Whoever has no part in it yet is not asked again and again.
        var reply = new FamilyCompActivityInfoRsp { BeginTime = season.Begin, EndTime = season.End, EnterScore = EnterScore, IsJoin = true, HasReward = true };
        if (Clan.Of(player) is not { } clan)
            return reply;
        CupRewardsRecord taken = player.Record<CupRewardsRecord>();
        reply.Score = ScoreOf(world, clan, season);
        reply.FamilyScoreRank = RankOf(Ranked(world, season), clan);
        reply.MemberScore = ScoreOf(world, clan, player.Uid, season);
        // True when there is no rank reward to fetch: before the end, once paid, below EnterScore
        // or behind the tenth place.
        reply.HasReward = RankToPay(player, clan, season) == 0;
        reply.Stages.AddRange(s_stages.Select((stage, i) => new FamilyCompStageDetail
        {
            Stage = i + 1, Score = stage.Score, Status = taken.Stages.Contains(KeyOf(season, i + 1)), Rewards = { PrizeOf(player, i) },
        }));
        FamilyCompMemberRankRsp members = Members(player, season);
        reply.Self = members.Self;
        reply.List.AddRange(members.List);
        return reply;
    }

    /// <summary>
    /// The second chest of a match has its beginning followed by "-2". These keys are stored, so
    /// another form would make chests that were taken payable again.
    /// </summary>
    private static string KeyOf(ClanSeason season, int stage) => $"{season.Begin}-{stage}";

    private static Reward PrizeOf(Player player, int stage)
    {
        (_, PropertyType prize, long amount) = s_stages[stage];
        // Money is scaled for the player, any other prize is given as listed. The stage here is
        // the index from 0.
        return new Reward { PropID = prize, Incr = prize == PropertyType.Money ? Coins.Scale(player, amount) : amount };
    }

    private static FamilyCompMemberRankRsp Members(Player player, ClanSeason season)
    {
        var reply = new FamilyCompMemberRankRsp();
        if (Clan.Of(player) is not { } clan)
            return reply;
        reply.List.AddRange(clan.Record.Members.Keys.Select(uid => (Uid: uid, Score: ScoreOf(player.World, clan, uid, season)))
            .Where(static entry => entry.Score > 0).OrderByDescending(static entry => entry.Score).Select((entry, i) => Row(player.World.Player(entry.Uid), entry.Score, i + 1)));
        // Stays null for a member without points, who has no row in the list.
        reply.Self = reply.List.FirstOrDefault(row => row.UID == player.Uid.ToString());
        reply.Score = reply.List.Sum(static row => row.Score);
        return reply;
    }

    private static FamilyCompMemberDetail Row(Player player, long score, int rank)
    {
        AccountRecord account = player.Record<AccountRecord>();
        return new FamilyCompMemberDetail
        {
            UID = player.Uid.ToString(), Name = account.Name, CurPicture = account.Picture, Star = (int)player.Record<IslandRecord>().Stars,
            IsWomen = account.IsFemale, AvatarFrame = account.Frame, IsVip = Vip.IsMember(player), IsSvip = Membership.IsMember(player), Score = score, Rank = rank,
        };
    }

    private static FamilyCompFamilyRankRsp RankClans(Player player, ClanSeason season)
    {
        var reply = new FamilyCompFamilyRankRsp();
        List<(Clan Clan, long Score)> ranked = Ranked(player.World, season);
        FamilyCompFamilyDetail Detail((Clan Clan, long Score) entry, int rank) => new()
        {
            FamilyID = entry.Clan.Id, Name = entry.Clan.Record.Name, FamilyIcon = entry.Clan.Record.Icon, Score = entry.Score, Rank = rank,
        };
        reply.List.AddRange(ranked.Take(Listed).Select((entry, i) => Detail(entry, i + 1)));
        // Filled for a clan behind the tenth place too: at rank 14 the list has ten rows and Self
        // shows the fourteenth.
        if (RankOf(ranked, Clan.Of(player)) is > 0 and var rank)
            reply.Self = Detail(ranked[rank - 1], rank);
        return reply;
    }

    private static FamilyCompStageRewardRsp TakeStage(Player player, FamilyCompStageRewardReq request)
    {
        Clan clan = Clans.LedBy(player, ClanRank.Member);
        ClanSeason season = Season(player.World, request.SID);
        int stage = request.Stage - 1;
        // The order matters: the range is checked before the index is used, and Add comes last, so
        // a refused request does not mark the chest as taken.
        if (stage < 0 || stage >= s_stages.Length || ScoreOf(player.World, clan, season) < s_stages[stage].Score
            || !player.Record<CupRewardsRecord>().Stages.Add(KeyOf(season, request.Stage)))
            throw new Refusal((int)ERROR.ErrCodeRewardAlreadyRewarded);
        return new FamilyCompStageRewardRsp { Rewards = { player.Give([PrizeOf(player, stage)]) } };
    }

    /// <summary>The clan's rank when the match is over, for who has scored in it and was not paid yet; else 0.</summary>
    private static int RankToPay(Player player, Clan clan, ClanSeason season)
    {
        // Only checks and marks nothing; whoever pays has to add the beginning to Ranks.
        if (player.World.Now < season.End || player.Record<CupRewardsRecord>().Ranks.Contains(season.Begin) || ScoreOf(player.World, clan, player.Uid, season) < EnterScore)
            return 0;
        int rank = RankOf(Ranked(player.World, season), clan);
        // An unranked clan passes its 0 through, and places from 11 on become 0 as well.
        return rank <= Listed ? rank : 0;
    }

    private static FamilyCompFamilyRankRewardRsp TakeRank(Player player, FamilyCompFamilyRankRewardReq request)
    {
        ClanSeason season = Season(player.World, request.SID);
        int rank = RankToPay(player, Clans.LedBy(player, ClanRank.Member), season);
        if (rank == 0)
            throw new Refusal((int)ERROR.ErrCodeRewardAlreadyRewarded);
        player.Record<CupRewardsRecord>().Ranks.Add(season.Begin);
        return new FamilyCompFamilyRankRewardRsp { Rank = rank, Rewards = { player.Give(PrizesOf(player, season, rank)) } };
    }

    private static IEnumerable<Reward> PrizesOf(Player player, ClanSeason season, int rank)
    {
        Tables tables = player.World.Tables;
        // Rows of both tables that match the sid and the rank are paid together.
        return tables.Get<SnoutkinFamilyCompRankConfigAry>("SnoutkinFamilyCompRank").Ary
            .Concat(tables.Get<SnoutkinFamilyCompFamilyRankConfigAry>("SnoutkinFamilyCompFamilyRank").Ary)
            .Where(row => row.SID == season.Sid && row.Rank == rank).SelectMany(static row => row.Rewards)
            .Select(reward => WheelEvent.Promise(player, reward));
    }

    /// <summary>What nobody has fetched before the next match began comes by letter: chests and rank reward.</summary>
    public static void Settle(Player player) => Settle(player, isLeaving: false);

    /// <param name="isLeaving">What the clan has won so far is not to be had from outside: it comes at once.</param>
    internal static void Settle(Player player, bool isLeaving)
    {
        World world = player.World;
        // The player must still be a member: Clan.Dismiss calls this before it removes the player,
        // since afterwards neither clan nor score would be found.
        if (Clan.Of(player) is not { } clan)
            return;
        // Runs from five weeks ago to the present week, -5 to 0. The matches must be in order of
        // time, because the loop takes them from the front by count.
        ClanSeason[] matches = [.. Enumerable.Range(-Kept / 3, Kept / 3 + 1).SelectMany(weeks => ClanSeasons.OfWeek(world.Week() + weeks))];
        int begun = matches.Count(match => match.Begin <= world.Now);
        // The newest match that has begun is left out, even when over, so that its prizes can
        // still be fetched by hand. A leaving player gets that one too.
        foreach (ClanSeason match in matches.Take(isLeaving ? begun : begun - 1))
        {
            // The player's own score is tested first because Leftovers marks what it returns as
            // taken; the other way round, chests would be marked and never sent.
            if (ScoreOf(world, clan, player.Uid, match) < EnterScore || Leftovers(player, clan, match) is not { Count: > 0 } prizes)
                continue;
            // A match that goes on has no places yet.
            if (world.Now < match.End)
                Mails.SendRest(player, prizes, GameWords.Of(player).NameOf(ClanSeasons.Id));
            else
                Mails.Send(player, "Mail.ClanCup", prizes).ContentParams.Add(RankOf(Ranked(world, match), clan).ToString());
        }
    }

    private static List<Reward> Leftovers(Player player, Clan clan, ClanSeason season)
    {
        CupRewardsRecord taken = player.Record<CupRewardsRecord>();
        long score = ScoreOf(player.World, clan, season);
        // Add marks each chest while the list is built, so the caller has to deliver the result; a
        // second call finds nothing left.
        List<Reward> prizes = [.. Enumerable.Range(0, s_stages.Length)
            .Where(stage => score >= s_stages[stage].Score && taken.Stages.Add(KeyOf(season, stage + 1))).Select(stage => PrizeOf(player, stage))];
        // While the match goes on RankToPay gives 0, so somebody who leaves early gets the chests
        // alone.
        if (RankToPay(player, clan, season) is > 0 and var rank && taken.Ranks.Add(season.Begin))
            prizes.AddRange(PrizesOf(player, season, rank));
        return prizes;
    }
}
