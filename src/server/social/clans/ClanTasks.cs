/*
 * Draws daily tasks for a clan member, counts progress, and pays for finished tasks and for the
 * stages of a bar. Requests and Count reach the player's ClanTasksRecord through Of, which on a
 * new day mails what was earned but not taken and draws afresh. Game events arrive through Count,
 * while coins spent are reported by the client's trigger message. Take pays for a finished task
 * and moves the bar by one; TakeStage pays once the bar is long enough. Messages number tasks and
 * stages from 1, the lists from 0.
 */
namespace Snoutkin.Server;

public sealed class ClanTask
{
    public string Name { get; set; } = "";
    public int Times { get; set; }
    public int Done { get; set; }
    public bool IsTaken { get; set; }
    public PropertyType Prize { get; set; }
    /// <summary>
    /// Money is scaled to the player when the task is drawn, so this is paid as it stands, without
    /// going through Worth.
    /// </summary>
    public long Amount { get; set; }
}

public sealed class ClanTasksRecord
{
    public long Day { get; set; }
    public int Refreshed { get; set; }

    /// <summary>Rewards taken today, which is how far the bar goes.</summary>
    public int Taken { get; set; }
    public HashSet<int> Stages { get; set; } = [];
    /// <summary>
    /// Kept in the order of s_kinds; a task's place plus one is the groupID that Take looks up.
    /// </summary>
    public List<ClanTask> Tasks { get; set; } = [];
}

/// <summary>What members can do for their clan each day.</summary>
public sealed class ClanTasks : IFeature
{
    private const int Activeness = 20, StageActiveness = 40;
    private const int RefreshCost = 10, MostRefreshes = 3;
    private const string CoinsSpent = "money_cost";

    private const int NoJump = 0, ToIsland = 1, ToFriends = 4;

    /// <summary>What is counted under which name, between which numbers, and where the player can do it.</summary>
    private static readonly (string Name, string Deed, int Least, int Most, int Jump)[] s_kinds =
    [
        ("wheel", "wheel_total", 15, 40, NoJump),
        ("attack", "attack_total", 2, 4, NoJump),
        ("steal", "steal_total", 2, 4, NoJump),
        ("attack_building", "attack_damage attack_destroy", 2, 4, NoJump),
        ("tili_send", "tili_send", 2, 4, ToFriends),
        (CoinsSpent, "", 20, 60, ToIsland),
    ];

    /// <summary>
    /// Condition is compared with the rewards taken today. The first row is stage 1, and Stages
    /// stores these numbers, so a new order would change which stages count as taken.
    /// </summary>
    private static readonly (int Condition, PropertyType Prize, long Amount)[] s_stages =
        [(2, PropertyType.Energy, 8), (4, PropertyType.Money, 1_500_000), (6, PropertyType.Energy, 20)];

    public void Register(Registry on)
    {
        on.Legacy<Pb.TaskTribeReq, Pb.TaskTribeRsp>(Pb.CMD.CMD_TASK_TRIBE_REQ, static (player, _) => Show(player));
        on.Legacy<Pb.TaskTribeRefreshReq, Pb.TaskTribeRefreshRsp>(Pb.CMD.CMD_TASK_TRIBE_REFRESH_REQ, static (player, _) => Refresh(player));
        on.Legacy<Pb.TaskTribeSingleRewardReq, Pb.TaskTribeSingleRewardRsp>(Pb.CMD.CMD_TASK_TRIBE_SINGLE_REWARD_REQ, Take);
        on.Legacy<Pb.TaskTribeStageRewardReq, Pb.TaskTribeStageRewardRsp>(Pb.CMD.CMD_TASK_TRIBE_STAGE_REWARD_REQ, TakeStage);
        // num is the total so far, not a step: with 12 done of 40, a 30 gives 30, a 5 leaves 12
        // and a 90 stops at 40. Other types change nothing but are still answered with Fine.
        on.Legacy<Pb.TaskTribeTriggerReq, Pb.TaskTribeTriggerRsp>(Pb.CMD.CMD_TASK_TRIGGER_REQ, static (player, request) =>
        {
            // Only what players spend is counted by themselves.
            if (Clan.Of(player) != null && request.type == CoinsSpent && Of(player).Tasks.Find(static task => task.Name == CoinsSpent) is { } task)
                task.Done = Math.Clamp(request.num, task.Done, task.Times);
            return new Pb.TaskTribeTriggerRsp { Head = Clans.Fine };
        });
    }

    /// <summary>Something that counts has been done.</summary>
    public static void Count(Player player, string deed, long by)
    {
        if (Bots.IsBot(player.Uid) || Clan.Of(player) == null)
            return;
        ClanEvent.Count(player, deed, by);
        // A deed matches if it is one of the words listed for the kind, so both attack_damage and
        // attack_destroy move attack_building. The result is at most Times, which is why it fits
        // an int again.
        foreach (ClanTask task in Of(player).Tasks)
            if (Array.Exists(s_kinds, kind => kind.Name == task.Name && kind.Deed.Split(' ').Contains(deed)))
                task.Done = (int)Math.Min(task.Done + by, task.Times);
    }

    private static ClanTasksRecord Of(Player player)
    {
        ClanTasksRecord record = player.Record<ClanTasksRecord>();
        if (record.Day == player.World.Day())
            return record;
        // Rest has to be worked out before the reset, as it reads the old tasks, Taken and Stages.
        // A record never used before has none of these, so nothing is owed.
        Mails.SendRest(player, Rest(player, record), GameWords.Of(player).Text("Clan.LimitTask.Group.2"));
        (record.Day, record.Refreshed, record.Taken) = (player.World.Day(), 0, 0);
        record.Stages.Clear();
        Draw(player, record);
        return record;
    }

    /// <summary>Of a day that is over: done tasks, and the parts of the bar that they fill.</summary>
    private static List<Reward> Rest(Player player, ClanTasksRecord record)
    {
        // Finished tasks fill the bar here as if they had been taken: with Taken at 3 and one more
        // done it stands at 4, so stages 1 and 2 are owed unless Stages already has them.
        var done = record.Tasks.FindAll(static task => !task.IsTaken && task.Done >= task.Times);
        var stages = s_stages.Where((stage, i) => record.Taken + done.Count >= stage.Condition && !record.Stages.Contains(i + 1));
        return [.. done.Select(static task => new Reward { PropID = task.Prize, Incr = task.Amount }),
            .. stages.Select(stage => new Reward { PropID = stage.Prize, Incr = Worth(player, stage.Prize, stage.Amount) })];
    }

    private static void Draw(Player player, ClanTasksRecord record)
    {
        Random dice = player.World.Dice;
        // One task for each kind, so length and order stay the same from draw to draw. The upper
        // bound of Next is exclusive: Times can reach Most, energy runs from 5 to 9, and money
        // from 500,000 to 1,000,000 before scaling.
        record.Tasks = [.. s_kinds.Select(kind =>
        {
            bool isEnergy = dice.Next(2) == 0;
            return new ClanTask
            {
                Name = kind.Name,
                Times = dice.Next(kind.Least, kind.Most + 1),
                Prize = isEnergy ? PropertyType.Energy : PropertyType.Money,
                Amount = isEnergy ? dice.Next(5, 10) : Coins.Scale(player, dice.Next(5, 11) * 100_000),
            };
        })];
    }

    private static Pb.TaskTribeRsp Show(Player player)
    {
        // Asking for the lowest rank only makes sure that the player is in a clan; otherwise LedBy
        // refuses.
        Clans.LedBy(player, ClanRank.Member);
        ClanTasksRecord record = Of(player);
        var stages = new Pb.TaskTribeStageItem { current = record.Taken };
        stages.stages.AddRange(s_stages.Select((stage, index) => new Pb.TaskTribeStageRewardItem
        {
            stage = index + 1,
            reward = ClanRewards.Item(stage.Prize, Worth(player, stage.Prize, stage.Amount)),
            condition = stage.Condition,
            received = record.Stages.Contains(index + 1) ? 1 : 0,
        }));
        var reply = new Pb.TaskTribeRsp
        {
            Head = Clans.Fine,
            refresh = new Pb.TaskTribeRefreshItem { diamond = RefreshCost, remainTimes = MostRefreshes - record.Refreshed, limitNum = MostRefreshes },
            stageTask = stages,
        };
        reply.personalTask.AddRange(record.Tasks.Select(Row));
        return reply;
    }

    private static long Worth(Player player, PropertyType type, long amount) => type == PropertyType.Money ? Coins.Scale(player, amount) : amount;

    private static Pb.TaskTribePersonalItem Row(ClanTask task, int index) => new()
    {
        times = task.Times,
        realTimes = task.Done,
        name = task.Name,
        reward = ClanRewards.Item(task.Prize, task.Amount),
        scenes = Array.Find(s_kinds, kind => kind.Name == task.Name).Jump,
        received = task.IsTaken,
        groupID = index + 1,
    };

    private static Pb.TaskTribeRefreshRsp Refresh(Player player)
    {
        Clans.LedBy(player, ClanRank.Member);
        ClanTasksRecord record = Of(player);
        if (record.Refreshed >= MostRefreshes)
            throw new Refusal((int)ERROR.ErrPublicLocked);
        player.Pay(PropertyType.Diamond, RefreshCost, ERROR.ErrInvalidParam);
        record.Refreshed++;
        // Taken and Stages stay as they are, so the bar keeps its length over a new draw.
        Draw(player, record);
        var reply = new Pb.TaskTribeRefreshRsp
        {
            Head = Clans.Fine, diamond = player.Amount(PropertyType.Diamond), remainTimes = MostRefreshes - record.Refreshed,
        };
        reply.personalTask.AddRange(record.Tasks.Select(Row));
        return reply;
    }

    private static Pb.TaskTribeSingleRewardRsp Take(Player player, Pb.TaskTribeSingleRewardReq request)
    {
        Clans.LedBy(player, ClanRank.Member);
        ClanTasksRecord record = Of(player);
        // A groupID of 0 gives index -1, for which ElementAtOrDefault returns null, as it does
        // past the end; both lead to the refusal below.
        ClanTask? task = record.Tasks.ElementAtOrDefault(request.groupID - 1);
        if (task == null || task.Name != request.name || task.IsTaken || task.Done < task.Times)
            throw new Refusal((int)ERROR.ErrCodeRewardAlreadyRewarded);
        task.IsTaken = true;
        record.Taken++;
        return new Pb.TaskTribeSingleRewardRsp { Head = Clans.Fine, reward = ClanRewards.Give(player, Activeness, (task.Prize, task.Amount)) };
    }

    private static Pb.TaskTribeStageRewardRsp TakeStage(Player player, Pb.TaskTribeStageRewardReq request)
    {
        Clans.LedBy(player, ClanRank.Member);
        ClanTasksRecord record = Of(player);
        // The range is tested before the index is used. Add comes last because it marks the stage
        // as taken: it may only run once the bar is long enough, and it returns false on a second
        // try.
        if (request.stageID < 1 || request.stageID > s_stages.Length || record.Taken < s_stages[request.stageID - 1].Condition || !record.Stages.Add(request.stageID))
            throw new Refusal((int)ERROR.ErrCodeRewardAlreadyRewarded);
        (_, PropertyType prize, long amount) = s_stages[request.stageID - 1];
        return new Pb.TaskTribeStageRewardRsp { Head = Clans.Fine, reward = ClanRewards.Give(player, StageActiveness, (prize, Worth(player, prize, amount))) };
    }
}
