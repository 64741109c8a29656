/*
 * Draws, counts and pays the tasks that bring puzzle pieces. DrawAll fills the record's list with
 * a daily and a lasting group, Count adds progress as other features report it, and Pay hands out
 * rewards and pieces for a single done task. Renew replaces tasks on a new day or once all are
 * paid, and Take collects the rewards still owed, without the pieces. Task rows are looked up by
 * the record's present difficulty, so the list must be emptied whenever that changes.
 */
using Google.Protobuf.Collections;

namespace Snoutkin.Server;

/// <summary>What a player can do for pieces.</summary>
public static class PuzzleTasks
{
    /// <summary>What the tasks count besides the statistics.</summary>
    public const string PetHelped = "pet_use", CardFound = "card_new";

    private const string LibraryTable = "SnoutkinTaskLib";

    /// <summary>A piece that the player has already comes this much less often.</summary>
    private const int HeldShare = 6;

    /// <summary>
    /// The tables differ in type but share a row type. Whatever is not 1 or 2 falls to the third,
    /// so callers must make sure that a picture is chosen.
    /// </summary>
    private static RepeatedField<SnoutkinTaskLibConfig> Library(Player player, long difficulty) => difficulty switch
    {
        1 => player.World.Tables.Get<SnoutkinTaskLib1ConfigAry>(LibraryTable + 1).Ary,
        2 => player.World.Tables.Get<SnoutkinTaskLib2ConfigAry>(LibraryTable + 2).Ary,
        _ => player.World.Tables.Get<SnoutkinTaskLib3ConfigAry>(LibraryTable + 3).Ary,
    };

    /// <summary>
    /// Throws when the id is not in the table of the present difficulty, so a task must not outlive
    /// the picture it was drawn for.
    /// </summary>
    internal static SnoutkinTaskLibConfig Row(Player player, PuzzleRecord puzzle, long id) => Library(player, puzzle.Difficulty).First(row => row.TaskId == id);

    /// <summary>Draws the tasks of a group anew, as many as the table says.</summary>
    private static void Draw(Player player, PuzzleRecord puzzle, bool isDaily)
    {
        // The other group keeps its tasks and their progress.
        puzzle.Tasks.RemoveAll(task => task.IsDaily == isDaily);
        TaskGroupType group = isDaily ? TaskGroupType.Daily : TaskGroupType.Activity;
        // For each share, the rows with the smallest keys are taken. A random number divided by
        // the weight favours heavy rows: weight 4 gives keys below 0.25, weight 1 keys up to 1.
        // Weight 0 gives -1 and so comes before all weighted rows.
        foreach (SnoutkinTaskFlushConfig share in player.World.Tables.Get<SnoutkinTaskFlushConfigAry>("SnoutkinTaskFlush").Ary
            .Where(share => share.HardType == puzzle.Difficulty && share.GroupType == group))
            puzzle.Tasks.AddRange(Library(player, puzzle.Difficulty).Where(row => row.GroupId == share.GroupId && row.Switch == 1)
                .OrderBy(row => row.Weight == 0 ? -1 : player.World.Dice.NextDouble() / row.Weight).Take((int)share.Num)
                .Select(row => new PuzzleTaskState { Id = row.TaskId, IsDaily = isDaily }));
    }

    internal static void DrawAll(Player player, PuzzleRecord puzzle)
    {
        // Noted here so that Renew does not draw the daily tasks a second time on the same day.
        puzzle.Day = player.World.Day();
        Draw(player, puzzle, isDaily: false);
        Draw(player, puzzle, isDaily: true);
    }

    /// <summary>New tasks come with each day, and when all are done.</summary>
    internal static void Renew(Player player, PuzzleRecord puzzle)
    {
        // Without a picture the list is empty, and TrueForAll below is true for an empty list, so
        // tasks would be drawn for difficulty 0.
        if (puzzle.Difficulty == 0)
            return;
        if (puzzle.Tasks.TrueForAll(static task => task.IsPaid))
            DrawAll(player, puzzle);
        else if (puzzle.Day != player.World.Day())
        {
            // Pieces must be drawn before Take runs, because Take marks the tasks as paid and the
            // loop looks for unpaid ones.
            puzzle.Day = player.World.Day();
            // Pieces lie with the others at once, all else comes in a letter.
            foreach (PuzzleTaskState task in puzzle.Tasks.FindAll(static task => task is { IsDaily: true, IsPaid: false }))
                if (Row(player, puzzle, task.Id) is var row && task.Done >= row.Num)
                    DrawPieces(player, puzzle, row.GroupId);
            Mails.SendRest(player, Take(player, puzzle, static task => task.IsDaily), GameWords.Of(player).NameOf(Puzzle.Id));
            // Only the daily group changes with the day; the other one goes on with its progress.
            Draw(player, puzzle, isDaily: true);
        }
    }

    /// <summary>What done tasks pay besides pieces.</summary>
    internal static List<Reward> Take(Player player, PuzzleRecord puzzle, Func<PuzzleTaskState, bool> which)
    {
        // The list is fixed by ToList before anything is marked: a query left open would run again
        // afterwards and find nothing unpaid.
        var due = puzzle.Tasks.Where(task => !task.IsPaid && which(task) && task.Done >= Row(player, puzzle, task.Id).Num).ToList();
        due.ForEach(static task => task.IsPaid = true);
        return [.. due.SelectMany(task => Row(player, puzzle, task.Id).Rewards).Select(reward => WheelEvent.Promise(player, reward))];
    }

    /// <summary>Something that players do and statistics count.</summary>
    public static void Count(Player player, string name, long by)
    {
        // What happens before a picture is chosen, or while the event does not run, is not
        // counted.
        if (Puzzle.Of(player) is not { Difficulty: > 0 } puzzle)
            return;
        foreach (PuzzleTaskState task in puzzle.Tasks)
            if (Row(player, puzzle, task.Id) is var row && NameOf(row.TaskType) == name)
                task.Done = Math.Min(row.Num, task.Done + by);
    }

    /// <summary>
    /// These must match the names given to Count letter for letter; a task whose name differs
    /// simply never moves on.
    /// </summary>
    private static string NameOf(TaskType type) => type switch
    {
        TaskType.SpinNum => "wheel_total",
        TaskType.DestroyBuilding => "attack_total",
        TaskType.CashKing => "steal_succ",
        TaskType.Building => "build_total",
        TaskType.SendEnergy => "tili_send",
        TaskType.UsePet => PetHelped,
        TaskType.NewCard => CardFound,
        _ => "",
    };

    internal static PieceTaskVo ToMessage(Player player, PuzzleRecord puzzle, PuzzleTaskState task)
    {
        SnoutkinTaskLibConfig row = Row(player, puzzle, task.Id);
        return new PieceTaskVo
        {
            GroupType = task.IsDaily ? TaskGroupType.Daily : TaskGroupType.Activity, TaskId = task.Id, Process = task.Done, Award = task.IsPaid,
            Param = row.Param, Num = row.Num, JumpScene = long.TryParse(row.JumpScene, out long scene) ? scene : 0,
        };
    }

    internal static GamePieceTaskRewardRsp Pay(Player player, GamePieceTaskRewardReq request)
    {
        PuzzleRecord puzzle = Puzzle.Running(player);
        PuzzleTaskState task = puzzle.Tasks.Find(task => task.Id == request.TaskId) ?? throw new Refusal((int)ERROR.ErrInvalidParam);
        SnoutkinTaskLibConfig row = Row(player, puzzle, task.Id);
        if (task.Done < row.Num)
            throw new Refusal((int)ERROR.ErrInvalidParam);
        if (task.IsPaid)
            throw new Refusal((int)ERROR.ErrCodeRewardAlreadyRewarded);
        // Set before the answer is built, so that UpdateTask shows the task as paid.
        task.IsPaid = true;
        return new GamePieceTaskRewardRsp
        {
            UpdateTask = ToMessage(player, puzzle, task),
            Rewards = { player.Give(row.Rewards.Select(reward => WheelEvent.Promise(player, reward))), DrawPieces(player, puzzle, row.GroupId) },
        };
    }

    /// <summary>Each piece once in the answer, with how many of it came.</summary>
    private static IEnumerable<Reward> DrawPieces(Player player, PuzzleRecord puzzle, long group)
    {
        // A range such as "3-5" gives 3 to 5 pieces, the upper end of Next being exclusive. A lone
        // "4" is both first and last, and gives exactly 4.
        string[] range = Puzzle.Constant(player).TaskAwardPieceNum.Split('-');
        int count = player.World.Dice.Next(int.Parse(range[0]), int.Parse(range[^1]) + 1);
        var weights = player.World.Tables.Get<SnoutkinTaskPieceAwardConfigAry>("SnoutkinTaskPieceAward").Ary
            .First(row => row.HardType == puzzle.Difficulty && row.GroupId == group).Pieces;
        var given = new SortedDictionary<int, Reward>();
        for (int i = 0; i < count; i++)
        {
            // Every draw gets a fresh array, since DrawPiece changes the weights in place and a
            // piece just given makes the next of its kind rarer.
            int piece = DrawPiece(player, puzzle, [.. weights.Select(static weight => weight.Weight)]);
            // The newest Reward is kept and takes over the earlier gains: a third copy of piece 2
            // leaves one entry with Incr 3.
            Reward gain = player.Give(Puzzle.TypeOf(piece), 1);
            if (given.TryGetValue(piece, out Reward? before))
                gain.Incr += before.Incr;
            given[piece] = gain;
        }
        // One point of score for each piece drawn, doubles included.
        player.Give(PropertyType.PieceScore, count);
        return given.Values;
    }

    private static int DrawPiece(Player player, PuzzleRecord puzzle, long[] weights)
    {
        for (int i = 0; i < weights.Length; i++)
            weights[i] *= puzzle.Placed.Contains(i + 1) || player.Amount(Puzzle.TypeOf(i + 1)) > 0 ? 1 : HeldShare;
        // With weights 10 and 10 and only the first piece held, they become 10 and 60, and the
        // draw lies between 0 and 69. A 9 falls below zero at once and gives piece 1; a 10 leaves
        // 0, goes on and gives piece 2. The draw is below the sum, so the walk ends within the
        // array.
        long left = player.World.Dice.NextInt64(weights.Sum());
        int at = 0;
        while ((left -= weights[at]) >= 0)
            at++;
        return at + 1;
    }
}
