/*
 * Collects points from stages finished in other wheel events and turns them into stages of its
 * own. WheelEvent and WheelScore call Count when they take stages, and the points wait in the
 * player's record until Pay or the Rest handler claims them. Both claims go through Take, which
 * moves the record forward, so a stage cannot be taken twice.
 */
namespace Snoutkin.Server;

public sealed class AccumulationRecord : RunRecord
{
    /// <summary>Points in the stage that is being filled.</summary>
    public long Value { get; set; }

    /// <summary>Stages whose reward was taken.</summary>
    public int Paid { get; set; }
}

/// <summary>Every stage that a player finishes in a wheel event counts here too, over several events.</summary>
public sealed class Accumulation : IFeature
{
    /// <summary>
    /// Register, the record lookup and Count share this key, so they all refer to the same run.
    /// </summary>
    public const string Id = "accumulate";

    public void Register(Registry on)
    {
        on.Always(Id, Calendar.CompetitionIsland, 3 * Calendar.Day);
        on.Rest<AccumulationRecord>(Id, static (player, record) => Take(player, record).SelectMany(static stage => stage.Rewards));
        on.Activity(ActivityPlace.Activity, static player => Events.Entry(player, Id, ActivityList.Nowhere));
        on.Command<AccumulateInfoReq, AccumulateInfoRsp>(CMD.AccumulateInfoReq, static (player, _) =>
        {
            var answer = new AccumulateInfoRsp();
            answer.List.AddRange(Stages(player).Select((stage, index) => ToMessage(player, stage, index)));
            answer.Total = answer.List.Sum(static stage => stage.Value);
            return answer;
        });
        on.Command<AccumulateStageRewardReq, AccumulateStageRewardRsp>(CMD.AccumulateStageRewardReq, Pay);
    }

    /// <summary>
    /// The record belongs to the run that Require returns, so points and paid stages are kept per
    /// run.
    /// </summary>
    private static AccumulationRecord Of(Player player) => player.Record<AccumulationRecord>(Events.Require(player, Id));

    /// <summary>
    /// Sorted by stage number, because Paid is used as an index into this list.
    /// </summary>
    private static List<SnoutkinAccumulateConfig> Stages(Player player) =>
        [.. player.World.Tables.Get<SnoutkinAccumulateConfigAry>("SnoutkinAccumulate").Ary.OrderBy(static stage => stage.Stage)];

    /// <summary>
    /// Stages before Paid show as full, the one at Paid shows the points so far, later ones show 0.
    /// With Paid 2 and Value 30, a third stage that needs 50 shows 30.
    /// </summary>
    private static AccumulateStageInfo ToMessage(Player player, SnoutkinAccumulateConfig stage, int index)
    {
        AccumulationRecord record = Of(player);
        return new AccumulateStageInfo
        {
            Stage = stage.Stage, Need = stage.Need, HasReward = index < record.Paid,
            Value = index < record.Paid ? stage.Need : index == record.Paid ? Math.Min(stage.Need, record.Value) : 0,
            Rewards = { stage.Rewards.Select(reward => WheelEvent.Promise(player, reward)) },
        };
    }

    public static void Count(Player player, int points)
    {
        // Other events call this whether or not this one runs, so without a run the points are
        // dropped.
        if (points > 0 && Events.Running(player, Id) != null)
            Of(player).Value += points;
    }

    private static AccumulateStageRewardRsp Pay(Player player, AccumulateStageRewardReq request)
    {
        AccumulationRecord record = Of(player);
        List<SnoutkinAccumulateConfig> stages = Stages(player);
        var answer = new AccumulateStageRewardRsp();
        // Take has already advanced the record and scaled the coins, so the rewards are given as
        // they are, with one entry for each stage.
        foreach (AccumulateRewardInfo due in Take(player, record))
            answer.List.Add(new AccumulateRewardInfo { Stage = due.Stage, Rewards = { player.Give(due.Rewards) } });
        // Paid now points at the next open stage; after the last one there is none to show.
        if (record.Paid < stages.Count)
            answer.Stage = ToMessage(player, stages[record.Paid], record.Paid);
        return answer;
    }

    private static List<AccumulateRewardInfo> Take(Player player, AccumulationRecord record)
    {
        List<SnoutkinAccumulateConfig> stages = Stages(player);
        List<AccumulateRewardInfo> due = [];
        // Value holds only what is left over, so each stage taken is subtracted. Value 70 against
        // needs of 20, 30 and 40 takes two stages and leaves 20, with Paid at 2.
        for (; record.Paid < stages.Count && record.Value >= stages[record.Paid].Need; record.Paid++)
        {
            record.Value -= stages[record.Paid].Need;
            due.Add(new AccumulateRewardInfo { Stage = stages[record.Paid].Stage, Rewards = { stages[record.Paid].Rewards.Select(reward => WheelEvent.Promise(player, reward)) } });
        }
        return due;
    }
}
