/*
 * Runs a recurring clan event with a fixed list of tasks, each counting one kind of deed and
 * paying points and energy. Tasks gets the player's list for the running event, Count moves it
 * forward, and the two Take methods mark finished tasks and pay for them. What is finished but
 * unclaimed is collected by the handler given to on.Rest. Stored tasks find their score, energy,
 * icon and jump in s_tasks by name.
 */
namespace Snoutkin.Server;

public sealed class ClanEventRecord : RunRecord
{
    public List<ClanTask> Tasks { get; set; } = [];
}

/// <summary>For some days members find harder tasks, whose points buy better things.</summary>
public sealed class ClanEvent : IFeature
{
    public const string Id = "familyLimitScore";

    /// <summary>
    /// Name is the key that stored tasks keep. If an entry is renamed or removed, tasks already
    /// stored under the old name find an empty entry: no deed, score 0 and energy 0.
    /// </summary>
    private static readonly (string Name, string Deed, int Times, int Score, int Energy, int Icon, int Jump)[] s_tasks =
    [
        ("wheel", "wheel_total", 80, 40, 5, 1, 0),
        ("attack", "attack_total", 10, 50, 8, 2, 0),
        ("steal", "steal_total", 8, 50, 8, 3, 0),
        ("tili_send", "tili_send", 6, 30, 5, 5, 4),
    ];

    public void Register(Registry on)
    {
        on.Always(Id, Calendar.FirstIsland, 2 * Calendar.Day, when: static player => Clan.Of(player) != null && Events.HasRested(player, Id, Calendar.Day));
        on.Activity(ActivityPlace.Activity, static player => Events.Entry(player, Id));
        // Take serves as a filter that also marks: finished tasks are set to taken as they pass,
        // and claimed ones drop out. ToList makes the marking happen before the handler returns.
        on.Rest<ClanEventRecord>(Id, static (_, record) => record.Tasks.Where(Take).SelectMany(PrizesOf).ToList());
        on.Command<GameLimitTaskListReq, GameLimitTaskListRsp>(CMD.GameFamilyLimitTaskListReq, static (player, _) =>
        {
            var reply = new GameLimitTaskListRsp();
            reply.TaskList.AddRange(Tasks(player).Select(Row));
            return reply;
        });
        on.Command<GameLimitTaskAwardReq, GameLimitTaskAwardRsp>(CMD.GameFamilyLimitTaskAwardReq, Take);
    }

    /// <summary>
    /// Without a clan or a running event the list is empty, never null, so callers need no check of
    /// their own. Times is copied into the record, so a changed table doesn't move the goal of
    /// tasks already stored.
    /// </summary>
    private static List<ClanTask> Tasks(Player player)
    {
        if (Clan.Of(player) == null || Events.Running(player, Id) is not { } run)
            return [];
        return player.Record<ClanEventRecord>(run, static record =>
            record.Tasks = [.. s_tasks.Select(static task => new ClanTask { Name = task.Name, Times = task.Times })]).Tasks;
    }

    /// <summary>
    /// Progress stops at the goal: a task at 78 of 80 that gets 5 more ends at 80.
    /// </summary>
    public static void Count(Player player, string deed, long by)
    {
        foreach (ClanTask task in Tasks(player))
            if (Array.Exists(s_tasks, kind => kind.Name == task.Name && kind.Deed == deed))
                task.Done = (int)Math.Min(task.Done + by, task.Times);
    }

    /// <summary>
    /// TaskId is the position in the list plus one, and the award command turns it back into an
    /// index. The order of the stored tasks must therefore stay the same during an event.
    /// </summary>
    private static FamilyLimitTask Row(ClanTask task, int index)
    {
        var kind = Array.Find(s_tasks, kind => kind.Name == task.Name);
        return new FamilyLimitTask
        {
            TaskId = index + 1, Process = task.Done, Award = task.IsTaken, Num = task.Times, Name = task.Name, Scenes = kind.Jump, TaskIcon = kind.Icon,
            Rewards = { PrizesOf(task) },
        };
    }

    private static IEnumerable<Reward> PrizesOf(ClanTask task) => Array.Find(s_tasks, kind => kind.Name == task.Name) is var kind
        ? [new Reward { PropID = PropertyType.FamilyLimitScore, Incr = kind.Score }, new Reward { PropID = PropertyType.Energy, Incr = kind.Energy }] : [];

    /// <summary>
    /// The last operand assigns and doesn't compare: a finished task is marked and yields true, and
    /// a second call yields false.
    /// </summary>
    private static bool Take(ClanTask task) => !task.IsTaken && task.Done >= task.Times && (task.IsTaken = true);

    private static GameLimitTaskAwardRsp Take(Player player, GameLimitTaskAwardReq request)
    {
        Events.Require(player, Id);
        // An id outside the list, such as 0 or 5, an unfinished task and a taken one all end in
        // the same refusal.
        if (Tasks(player).ElementAtOrDefault((int)request.TaskId - 1) is not { } task || !Take(task))
            throw new Refusal((int)ERROR.ErrCodeRewardAlreadyRewarded);
        List<Reward> prizes = player.Give(PrizesOf(task));
        // The clan scores what Give returned, not what the table says. Tasks is empty without a
        // clan, so a task found above means that there is one.
        Clan.Of(player)!.Score(prizes);
        return new GameLimitTaskAwardRsp { Rewards = { prizes } };
    }
}
