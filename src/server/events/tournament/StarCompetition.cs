/*
 * Runs a race for points between the player and simulated rivals. Count adds points for wheel
 * results while a round runs; chests open at score thresholds, and after the end a place among the
 * prize ranks can be cashed in once. Rivals computes the other scores from the round and the
 * clock, so Ranking is rebuilt on demand and the record holds just the player's own progress.
 * StatusOf ties it together: it decides whether the entry shows, whether PayPlace pays and whether
 * the next round may start.
 */
using Newtonsoft.Json.Linq;
using Snoutkin.Protocol;

namespace Snoutkin.Server;

public sealed class StarCompetitionRecord : RunRecord
{
    /// <summary>
    /// A running total for the round. Chests compare against it without using it up, and the same
    /// number decides the rank.
    /// </summary>
    public long Score { get; set; }

    /// <summary>Chests that were opened.</summary>
    public HashSet<long> Opened { get; set; } = [];

    /// <summary>The prize for the place was taken, or there is none.</summary>
    public bool IsSettled { get; set; }
}

/// <summary>Good spins give points, points open chests, and at the end the best of the round win prizes.</summary>
public sealed class StarCompetition : IFeature
{
    public const string Id = "starComp";

    /// <summary>
    /// Rivals multiplies this by a luck of .85 to just under 1.15, so the first rival ends between
    /// 510 and 690; the one after starts from 600 * .84 = 504.
    /// </summary>
    private const double BestRival = 600;
    /// <summary>
    /// Sent to the client as "status", so the numbers are part of the protocol. Waiting means that
    /// the round runs but the player has no points yet.
    /// </summary>
    private const int Waiting = 0, Running = 1, PrizeWaits = 2, Over = 3;

    /// <summary>What each result of the wheel gives for a single bet.</summary>
    private static readonly (string Name, int Points)[] s_points =
        [(SpinPoints.Attack, 3), (SpinPoints.Raid, 3), (SpinPoints.Energy, 2), (SpinPoints.StarMultiple, 5)];

    public void Register(Registry on)
    {
        on.Spin(Count);
        // A prize that waits holds the next round back.
        on.Always(Id, Calendar.CompetitionIsland, Calendar.Day, when: static player => Events.Last(player, Id) is not { } run || StatusOf(player, run) == Over);
        // Asks for the last round instead of the running one, so the entry stays after the end for
        // as long as a prize waits.
        on.Activity(ActivityPlace.Left, static player => Events.Last(player, Id) is { } run && StatusOf(player, run) != Over ? Events.Entry(player, Id, run) : null);
        // Collects chests that were reached but not opened. Take marks them as opened while the
        // sequence is being read, so reading it a second time would yield nothing. The prize for
        // the place is not part of this.
        on.Rest<StarCompetitionRecord>(Id, static (player, record) => Chests(player).Where(chest => Take(record, chest)).SelectMany(static chest => chest.Rewards).Select(reward => WheelEvent.Promise(player, reward)));
        on.Form(URLs.StarCompGetInfo, static (player, _) => Data(Info(player)));
        on.Form(URLs.StarCompGetRankInfo, static (player, _) => Data(new JObject { ["rankList"] = new JArray(Ranking(player, Round(player)).Select(Row)) }));
        on.Form(URLs.StarCompGetRankReward, static (player, _) => PayPlace(player));
        on.Form(URLs.StarCompGetStageReward, OpenChest);
    }

    private static JObject Data(JObject data) => new() { ["data"] = data };

    /// <summary>
    /// The last round may already have ended; chests and the place prize are claimed through it, so
    /// demanding a running one would lock the winners out.
    /// </summary>
    private static RunningEvent Round(Player player) => Events.Last(player, Id) ?? throw new Refusal((int)ERROR.ErrInvalidParam);

    private static StarCompetitionRecord Of(Player player, RunningEvent run) => player.Record<StarCompetitionRecord>(run);

    public static void Count(Player player, SpinOutcome outcome, long bet)
    {
        // Spins outside a running round give no points, which keeps the player's score fixed once
        // the end has come.
        if (Events.Running(player, Id) is not { } run)
            return;
        string name = SpinPoints.InRace(outcome);
        Of(player, run).Score += SpinPoints.InRace(s_points, name, bet);
        player.World.Notify(player.Uid, new JObject { ["msgType"] = "starComp", ["wheel"] = name });
    }

    /// <summary>
    /// Before the end the score alone decides. Afterwards a prize waits if it is not settled, the
    /// score is above 0 and the rank is covered: with 10 prizes, rank 10 waits and rank 11 is Over.
    /// </summary>
    private static int StatusOf(Player player, RunningEvent run)
    {
        StarCompetitionRecord record = Of(player, run);
        if (run.Until > player.World.Now)
            return record.Score > 0 ? Running : Waiting;
        return !record.IsSettled && record.Score > 0 && RankOf(player, run) <= Prizes(player).Count ? PrizeWaits : Over;
    }

    /// <summary>
    /// The player is appended last and the sort is stable, so on equal scores the rival stands
    /// ahead: at 120 points each, the player takes the lower place.
    /// </summary>
    private static List<(Player Player, long Score)> Ranking(Player player, RunningEvent run) =>
        [.. Rivals.Of(player, run, BestRival).Append((player, Of(player, run).Score)).OrderByDescending(static row => row.Item2)];

    /// <summary>
    /// FindIndex counts from 0, ranks from 1. The player is in the list in any case, so the result
    /// is at least 1.
    /// </summary>
    private static int RankOf(Player player, RunningEvent run) => Ranking(player, run).FindIndex(row => row.Player.Uid == player.Uid) + 1;

    private static JObject Row((Player Player, long Score) row)
    {
        JObject json = PlayerCard.ToJson(row.Player);
        json["addStar"] = row.Score;
        return json;
    }

    /// <summary>
    /// Sorted because PayPlace uses the rank as a position; this fits as long as the RankIDs run
    /// from 1 without gaps. The length is also the last place that wins.
    /// </summary>
    private static List<StarCompRankRewardConfig> Prizes(Player player) =>
        [.. player.World.Tables.Get<SnoutkinStarCompRankReward1ConfigAry>("SnoutkinStarCompRankReward1").Ary.OrderBy(static row => row.RankID)];

    private static IEnumerable<NewStarCompStageRewardConfig> Chests(Player player) =>
        player.World.Tables.Get<SnoutkinStarCompStageRewardNewConfigAry>("SnoutkinStarCompStageRewardNew").Ary.OrderBy(static row => row.StageChestID);

    private static JArray Promises(Player player, IEnumerable<Reward> rewards) => rewards.Select(reward => WheelEvent.Promise(player, reward)).ToJsonRecords();

    private static JObject Info(Player player)
    {
        RunningEvent run = Round(player);
        StarCompetitionRecord record = Of(player, run);
        var points = new JObject();
        // Not every wheel has stars on it.
        foreach ((string name, int value) in s_points)
            if (name != SpinPoints.StarMultiple || Wheel.SlotOf(player, WheelResultType.StarMul) > 0)
                points[name] = new JObject { ["value"] = value };
        return new JObject
        {
            ["type"] = 1,
            ["status"] = StatusOf(player, run),
            ["rank"] = RankOf(player, run),
            ["maxRewardRank"] = Prizes(player).Count,
            ["expireTime"] = Math.Max(0, run.Until - player.World.Now),
            ["totalScore"] = record.Score,
            ["zhuanpanCfg"] = points,
            ["cfgReward"] = new JArray(Prizes(player).Select(row => new JObject { ["id"] = row.RankID, ["rewardId"] = row.RankID, ["newRewardList"] = Promises(player, row.Rewards) })),
            ["cfg"] = new JObject
            {
                ["savingOpened"] = 1,
                ["savingRewardCfg"] = new JArray(Chests(player).Select(chest => new JObject
                {
                    ["index"] = chest.StageChestID,
                    ["needScore"] = chest.StageScore,
                    ["newReward"] = Promises(player, chest.Rewards),
                    ["hasOpend"] = record.Opened.Contains(chest.StageChestID) ? 1 : 0,
                })),
            },
        };
    }

    /// <summary>
    /// Sends the rewards through the same Promise conversion as the lists in Info, so what is shown
    /// and what is given follow one rule.
    /// </summary>
    private static JObject Pay(Player player, IEnumerable<Reward> rewards) => Data(new JObject
    {
        ["reward"] = new JObject { ["newReward"] = player.Give([.. rewards.Select(reward => WheelEvent.Promise(player, reward))]).ToJsonRecords() },
    });

    private static JObject OpenChest(Player player, Form form)
    {
        long index = form.Number("stage");
        NewStarCompStageRewardConfig chest = Chests(player).FirstOrDefault(chest => chest.StageChestID == index) ?? throw new Refusal((int)ERROR.ErrInvalidParam);
        // Take is false both for a chest already opened and for one whose score is not reached, so
        // both end in the same refusal.
        return Take(Of(player, Round(player)), chest) ? Pay(player, chest.Rewards) : throw new Refusal((int)ERROR.ErrCodeRewardAlreadyRewarded);
    }

    /// <summary>
    /// The order matters: the chest is marked only when the score suffices. For a chest at 50, a
    /// score of 40 leaves it unmarked; at 50 Add returns true once and false from then on.
    /// </summary>
    private static bool Take(StarCompetitionRecord record, NewStarCompStageRewardConfig chest) =>
        record.Score >= chest.StageScore && record.Opened.Add(chest.StageChestID);

    private static JObject PayPlace(Player player)
    {
        RunningEvent run = Round(player);
        if (StatusOf(player, run) != PrizeWaits)
            throw new Refusal((int)ERROR.ErrCodeRewardAlreadyRewarded);
        // PrizeWaits guarantees a rank from 1 to the number of prizes, so rank - 1 is a valid
        // index; rank 1 takes entry 0.
        int rank = RankOf(player, run);
        // Settling turns the status to Over, which bars a second payment and lets the next round
        // begin.
        Of(player, run).IsSettled = true;
        return Pay(player, Prizes(player)[rank - 1].Rewards);
    }
}
