/*
 * Runs the wheel event in which spins add to a score that fills stages. Count raises the score
 * after each spin, and Reached works out from it how many stages are full. Take hands out the full
 * stages that are not yet paid, for the player's claim in Pay and for the Rest handler alike. The
 * kind of event is the Sid of the run, which selects the stages and what scores. WheelRounds
 * starts the next kind once IsOver holds for both this event and WheelScore.
 */
using Newtonsoft.Json.Linq;
using Snoutkin.Protocol;

namespace Snoutkin.Server;

public sealed class WheelEventRecord : RunRecord
{
    /// <summary>
    /// The whole score of the run. Claims never lower it; Reached subtracts the needs from a copy.
    /// </summary>
    public long Score { get; set; }

    /// <summary>Stages whose reward was taken.</summary>
    public int Paid { get; set; }
}

/// <summary>Attacks, raids or all good slots of the wheel fill stages, and each full stage pays.</summary>
public sealed class WheelEvent : IFeature
{
    public const string Id = "wheelEvent";

    /// <summary>What scores, in the numbers that clients know.</summary>
    public const int Raids = SpinPoints.Raids, Attacks = SpinPoints.Attacks, Everything = SpinPoints.Everything;

    private const int Room = 1;

    /// <summary>
    /// The entry disappears as soon as every stage is paid, even if time is left. The Rest handler
    /// uses Events.Last, where the player's own requests use Events.Require.
    /// </summary>
    public void Register(Registry on)
    {
        on.Spin(Count);
        on.Round(Calendar.FirstIsland, WheelRounds.Settle);
        on.Rest<WheelEventRecord>(Id, static (player, _) => Take(player, Events.Last(player, Id)!));
        on.Activity(ActivityPlace.Activity, static player => Events.Entry(player, Id) is { } entry && !IsOver(player) ? entry : null);
        on.Form(URLs.WheelEventDetail, static (player, _) => new JObject { ["data"] = Detail(player) });
        on.Form(URLs.WheelEventReward, Pay);
    }

    private static WheelEventRecord Of(Player player, RunningEvent run) => player.Record<WheelEventRecord>(run);

    /// <summary>Each kind is called something else.</summary>
    internal static string NameOf(RunningEvent run) => Id + run.Sid switch { Raids => "_steal", Attacks => "_attack", _ => "_score" };

    /// <summary>Of the kind of event that has this number.</summary>
    internal static List<EventLevelsConfig> Stages(Player player, long sid) =>
        [.. player.World.Tables.Get<SnoutkinWheelEventLevels1ConfigAry>("SnoutkinWheelEventLevels1").Ary.Where(stage => stage.SID == sid).OrderBy(static stage => stage.Level)];

    /// <summary>Its time is over, or every stage is paid.</summary>
    public static bool IsOver(Player player) => Events.Running(player, Id) is not { } run || Of(player, run).Paid >= Stages(player, run.Sid).Count;

    /// <summary>
    /// The rows of the Everything kind serve every run, whatever its Sid; the Sid goes separately
    /// to SpinPoints.
    /// </summary>
    private static IEnumerable<WheelScoreConfig> Scores(Player player) =>
        player.World.Tables.Get<SnoutkinWheelEventScoreConfigAry>("SnoutkinWheelEventScore").Ary.Where(static row => row.SID == Everything);

    public static void Count(Player player, SpinOutcome outcome, long bet)
    {
        if (Events.Running(player, Id) is not { } run)
            return;
        WheelEventRecord record = Of(player, run);
        // Kept from before the addition, because Bank.Pass gets the score on both sides of this
        // spin.
        long before = record.Score;
        // A kind of spin without a row in the table yields the default pair, which is not enabled
        // and worth 0.
        record.Score += SpinPoints.InWheelEvent((int)run.Sid, outcome, bet, kind => Scores(player).FirstOrDefault(row => row.EventType == kind) is { } row ? (row.Enable == 1, row.Score) : default);
        Bank.Pass(player, Needs(player, run.Sid), before, record.Score);
    }

    /// <summary>
    /// Each need counts from the end of the stage before, not from zero: needs of 10, 20 and 30 are
    /// full at 10, 30 and 60.
    /// </summary>
    private static List<long> Needs(Player player, long sid) => [.. Stages(player, sid).Select(static stage => stage.MinScore)];

    /// <summary>What the stages need one after another, and the whole score.</summary>
    public static (IReadOnlyList<long> Needs, long Score) Progress(Player player) =>
        Events.Running(player, Id) is { } run ? (Needs(player, run.Sid), Of(player, run).Score) : ([], 0);

    /// <summary>
    /// Coins are scaled by Promise here just as in Take, so the amounts shown follow the same rule
    /// as the amounts paid.
    /// </summary>
    private static JObject Detail(Player player)
    {
        RunningEvent run = Events.Require(player, Id);
        var scores = new JObject();
        foreach (WheelScoreConfig row in Scores(player))
            scores[((int)row.EventType).ToString()] = new JObject { ["enabled"] = row.Enable, ["score"] = row.Score };
        return new JObject
        {
            ["db"] = Progress(player, run),
            ["config"] = new JArray(Stages(player, run.Sid).Select(stage => new JObject
            {
                ["param"] = stage.MinScore,
                ["newReward"] = stage.Rewards.Select(reward => Promise(player, reward)).ToJsonRecords(),
            })),
            ["score"] = scores,
        };
    }

    /// <summary>What a table promises, in coins of the player's island.</summary>
    internal static Reward Promise(Player player, Reward reward) => new()
    {
        PropID = reward.PropID,
        ID = reward.ID,
        Incr = reward.PropID == PropertyType.Money ? Coins.Scale(player, reward.Incr) : reward.Incr,
    };

    private static JObject Progress(Player player, RunningEvent run)
    {
        WheelEventRecord record = Of(player, run);
        // The first mask has a bit for each full stage, paid ones included, and the second only
        // for paid ones. With three stages full and one taken they are 7 and 1.
        return new JObject
        {
            ["eventId"] = run.Sid,
            ["cumuTimes"] = record.Score,
            ["bitDone"] = Mask(Reached(player, run)),
            ["bitecv"] = Mask(record.Paid),
            ["roomId"] = Room,
        };
    }

    /// <summary>One bit for each stage, from the lowest on.</summary>
    private static long Mask(int stages) => (1L << stages) - 1;

    /// <summary>
    /// Counts full stages from the lowest on and stops at the first that the score cannot fill. A
    /// score of 25 with three needs of 10 leaves 15, then 5, then -5, so the result is 2.
    /// </summary>
    private static int Reached(Player player, RunningEvent run)
    {
        long left = Of(player, run).Score;
        // The condition changes the local variable as it runs, so the sequence must be walked only
        // once, in stage order.
        return Stages(player, run.Sid).TakeWhile(stage => (left -= stage.MinScore) >= 0).Count();
    }

    /// <summary>Pays every stage that is full.</summary>
    private static JObject Pay(Player player, Form form)
    {
        RunningEvent run = Events.Require(player, Id);
        List<Reward> rewards = Take(player, run);
        // An empty claim is refused here, while WheelScore answers the same case with an empty
        // list.
        if (rewards.Count == 0)
            throw new Refusal((int)ERROR.ErrCodeRewardAlreadyRewarded);
        // Progress is read after Take has raised Paid, so the answer already marks the claimed
        // stages as paid.
        return new JObject { ["data"] = new JObject { ["reward"] = player.Give(rewards).ToJsonRecords(), ["db"] = Progress(player, run) } };
    }

    private static List<Reward> Take(Player player, RunningEvent run)
    {
        WheelEventRecord record = Of(player, run);
        // Reached includes stages paid before, so those are skipped. The list is built at once,
        // since the next line changes the Paid that Skip depends on.
        List<EventLevelsConfig> due = [.. Stages(player, run.Sid).Take(Reached(player, run)).Skip(record.Paid)];
        record.Paid += due.Count;
        // Each stage taken is one point there, whatever it paid.
        Accumulation.Count(player, due.Count);
        // The extra prize depends on the hour of the claim, not on when the stage became full.
        // Promise comes last, so that coins among the extras are scaled too.
        return [.. due.SelectMany(stage => stage.Rewards.Concat(HappyHours.Extra(player, stage.Level))).Select(reward => Promise(player, reward))];
    }
}
