/*
 * Runs the wheel event in which certain coin slots become point slots, with prizes for levels and
 * for the final rank. Change swaps the slots, Count adds the points of a spin, and Take hands out
 * full levels for Pay and for the Rest handler. The score serves twice: it fills the levels one
 * after another, and Ranking compares it with those of rivals. Levels come from the same table as
 * the stages of WheelEvent, under this event's own Sid. The prize for the rank goes out by mail
 * from the Rest handler, apart from the level prizes.
 */
using Snoutkin.Protocol;

namespace Snoutkin.Server;

public sealed class WheelScoreRecord : RunRecord
{
    /// <summary>
    /// Only grows during a run. Taking levels leaves it alone, so claims do not cost the player a
    /// place in the ranking.
    /// </summary>
    public long Score { get; set; }

    /// <summary>Levels whose reward was taken.</summary>
    public int Paid { get; set; }
}

/// <summary>Some coin slots of the wheel give points instead. They fill levels, and the best win prizes at the end.</summary>
public sealed class WheelScore : IFeature
{
    /// <summary>
    /// WheelRounds starts runs under this key, and the lookups here must use the same one to find
    /// them.
    /// </summary>
    public const string Id = "wheelScore";
    /// <summary>
    /// Selects this event's rows in the level table and in the score table, so both need rows with
    /// this number.
    /// </summary>
    public const int Sid = 7;

    private const int Room = 1;
    private const double BestRival = 420;

    public void Register(Registry on)
    {
        on.Activity(ActivityPlace.Activity, static player => IsOver(player) ? null : Events.Entry(player, Id));
        // Two separate payments: PayPlace sends a mail, while the prizes of full but unclaimed
        // levels are returned to the caller.
        on.Rest<WheelScoreRecord>(Id, static (player, hunt) =>
        {
            PayPlace(player, hunt);
            return Take(player, Events.Last(player, Id)!).SelectMany(level => PrizesOf(player, level));
        });
        on.Command<WheelScoreInfoReq, WheelScoreInfoRsp>(CMD.WheelScoreInfoReq, Info);
        on.Command<WheelScoreRewardReq, WheelScoreRewardRsp>(CMD.WheelScoreRewardReq, Pay);
        on.Command<WheelScoreRankReq, WheelScoreRankRsp>(CMD.WheelScoreRankReq, static (player, _) => new WheelScoreRankRsp { List = { Ranking(player).Select(ToMessage) } });
    }

    private static WheelScoreRecord Of(Player player, RunningEvent run) => player.Record<WheelScoreRecord>(run);

    /// <summary>Its time is over, or every level is paid.</summary>
    public static bool IsOver(Player player) => Events.Running(player, Id) is not { } run || Of(player, run).Paid >= WheelEvent.Stages(player, Sid).Count;

    /// <summary>
    /// Each row names slots and the type that replaces them. Change uses the first row that lists
    /// the slot, and Info sends the rows to the client.
    /// </summary>
    private static IEnumerable<WheelExtendGridConfig> Grids(Player player) =>
        player.World.Tables.Get<SnoutkinWheelExtendGridConfigAry>("SnoutkinWheelExtendGrid").Ary;

    /// <summary>The slot as it is while the event runs.</summary>
    public static SnoutkinWheelGridItem Change(Player player, int id, SnoutkinWheelGridItem slot) =>
        slot.ResultType == WheelResultType.Money && !IsOver(player) && Grids(player).FirstOrDefault(grid => grid.Indexs.Contains(id)) is { } grid
            ? new SnoutkinWheelGridItem { ResultType = grid.Type, Count = 1 }
            : slot;

    /// <summary>
    /// The slot is turned into a scoring kind first, and its points are then looked up in the table
    /// under this event's Sid.
    /// </summary>
    public static void Count(Player player, WheelResultType slot, long bet)
    {
        if (Events.Running(player, Id) is not { } run)
            return;
        long points = SpinPoints.InWheelScore(player.World.Tables.Get<SnoutkinWheelEventScoreConfigAry>("SnoutkinWheelEventScore").Ary, Sid, SpinPoints.KindOf(slot), bet);
        WheelScoreRecord record = Of(player, run);
        record.Score += points;
        // The points are subtracted again to give Bank.Pass the score from before this spin.
        Bank.Pass(player, Needs(player), record.Score - points, record.Score);
    }

    /// <summary>
    /// Needs per level, not running totals, in the order of the levels.
    /// </summary>
    private static List<long> Needs(Player player) => [.. WheelEvent.Stages(player, Sid).Select(static level => level.MinScore)];

    /// <summary>What the levels need one after another, and the whole score.</summary>
    public static (IReadOnlyList<long> Needs, long Score) Progress(Player player) =>
        Events.Running(player, Id) is { } run ? (Needs(player), Of(player, run).Score) : ([], 0);

    private static WheelScoreInfoRsp Info(Player player, WheelScoreInfoReq request)
    {
        WheelScoreRecord record = Of(player, Events.Require(player, Id));
        var answer = new WheelScoreInfoRsp { RoomID = Room, Score = record.Score };
        answer.Grids.AddRange(Grids(player).Select(static grid => new WheelExtendGrid { Type = grid.Type, Indexs = { grid.Indexs } }));
        // Spreads the whole score over the levels. A score of 25 with three needs of 10 shows 10,
        // 10 and 5.
        long left = record.Score;
        foreach (EventLevelsConfig level in WheelEvent.Stages(player, Sid))
        {
            // HasReward compares the level's number with the count of paid levels, so it relies on
            // levels being numbered from 1 without gaps. The clamp shows 0 once the score is used
            // up, as the remainder then goes negative.
            answer.List.Add(new WheelScoreInfo
            {
                Level = (int)level.Level, NeedScore = level.MinScore, Score = Math.Clamp(left, 0, level.MinScore), HasReward = level.Level <= record.Paid,
                Rewards = { level.Rewards.Select(reward => WheelEvent.Promise(player, reward)) },
            });
            left -= level.MinScore;
        }
        return answer;
    }

    /// <summary>Pays every level that is full; none is a plain answer too.</summary>
    private static WheelScoreRewardRsp Pay(Player player, WheelScoreRewardReq request)
    {
        RunningEvent run = Events.Require(player, Id);
        List<EventLevelsConfig> due = Take(player, run);
        var answer = new WheelScoreRewardRsp { RoomID = Room, Score = Of(player, run).Score };
        // Names the levels just taken; with none due, both this list and the rewards stay empty.
        answer.Levels.AddRange(due.Select(static level => level.Level));
        answer.Rewards.AddRange(player.Give([.. due.SelectMany(level => PrizesOf(player, level))]));
        return answer;
    }

    /// <summary>
    /// Marks levels as paid but gives nothing itself, so each caller must hand out the prizes of
    /// the returned levels, or they are lost.
    /// </summary>
    private static List<EventLevelsConfig> Take(Player player, RunningEvent run)
    {
        WheelScoreRecord record = Of(player, run);
        long left = record.Score;
        // The remainder runs down over all levels, and paid ones are skipped only afterwards,
        // since their needs still use up score. The list is built before Paid changes, because
        // Skip reads it.
        List<EventLevelsConfig> due = [.. WheelEvent.Stages(player, Sid).TakeWhile(level => (left -= level.MinScore) >= 0).Skip(record.Paid)];
        record.Paid += due.Count;
        // One point for each level taken goes to the accumulation.
        Accumulation.Count(player, due.Count);
        return due;
    }

    /// <summary>
    /// The happy hour extra is looked up when the prizes are worked out, so the time of the claim
    /// decides.
    /// </summary>
    private static IEnumerable<Reward> PrizesOf(Player player, EventLevelsConfig level) =>
        level.Rewards.Concat(HappyHours.Extra(player, level.Level)).Select(reward => WheelEvent.Promise(player, reward));

    /// <summary>
    /// Uses the last run, so that the ranking can still be read when the Rest handler pays. The
    /// sort keeps the order of equal scores, and the player is appended last, so a rival with the
    /// same score stands ahead.
    /// </summary>
    private static List<(Player Player, long Score)> Ranking(Player player) => Events.Last(player, Id) is not { } run ? []
        : [.. Rivals.Of(player, run, BestRival).Append((player, Of(player, run).Score)).OrderByDescending(static row => row.Item2)];

    /// <summary>
    /// The index comes from the sorted list and starts at 0, so the first row gets rank 1.
    /// </summary>
    private static WheelScoreRankInfo ToMessage((Player Player, long Score) row, int index)
    {
        AccountRecord account = row.Player.Record<AccountRecord>();
        return new WheelScoreRankInfo
        {
            UID = row.Player.Uid.ToString(), Name = account.Name, CurPicture = account.Picture, Star = (int)row.Player.Record<IslandRecord>().Stars,
            IsWomen = account.IsFemale, AvatarFrame = account.Frame, IsSvip = Membership.IsMember(row.Player), IsVip = Vip.IsMember(row.Player), Score = row.Score, Rank = index + 1,
        };
    }

    /// <summary>Sends the prize for the place once the event is over.</summary>
    private static void PayPlace(Player player, WheelScoreRecord hunt)
    {
        // A player without points gets 0 instead of a place, and so does one who is not found, as
        // -1 + 1 is 0. Index 2 in the ranking is rank 3.
        int rank = hunt.Score == 0 ? 0 : Ranking(player).FindIndex(row => row.Player.Uid == player.Uid) + 1;
        // Ranks without a row in the table get no mail.
        if (player.World.Tables.Get<SnoutkinWheelScoreRankRewardConfigAry>("SnoutkinWheelScoreRankReward").Ary.FirstOrDefault(row => row.Rank == rank) is not { } prize)
            return;
        // The mail carries only the type and amount of each reward, with coins already scaled. The
        // rank is added as a parameter for its text.
        Mails.Send(player, "Mail.WheelScore", [.. prize.Rewards.Select(reward => WheelEvent.Promise(player, reward)).Select(static reward => (reward.PropID, reward.Incr))])
            .ContentParams.Add(rank.ToString());
    }
}
