/*
 * Runs a picture event in which a player chooses a difficulty, earns pieces through tasks, fills
 * nine places and collects a prize. Register ties the requests to the handlers, which first load
 * the record through Running, or through Unfinished when a picture must be in progress. State is
 * split: PuzzleRecord holds difficulty, placed pieces and tasks, while the purse holds loose
 * pieces, magic pieces and the score. Choose draws tasks through PuzzleTasks, the Place methods
 * fill the picture, CheckWhole marks it whole, and Finish pays and clears it for the next choice.
 * When the run is over, the rest handler pays the ranking and whatever was earned but not
 * collected.
 */
namespace Snoutkin.Server;

/// <summary>The picture puzzle: pieces are placed one by one, and a whole picture pays.</summary>
public sealed class Puzzle : IFeature
{
    public const string Id = "puzzle";
    private const string Module = "pic";
    /// <summary>
    /// Must agree with the range Piece1 to Piece9 in PieceOf, since loops over the purse and the
    /// test for a whole picture both count up to it.
    /// </summary>
    private const int Pieces = 9;
    /// <summary>
    /// The score for a finished picture is FinishScore times the difficulty, so 20, 40 or 60.
    /// Hardest only selects which prizes are shown at the door.
    /// </summary>
    private const int FinishScore = 20, Hardest = 3;

    public void Register(Registry on)
    {
        on.Always(Id, Calendar.FirstIsland, 4 * Calendar.Day, when: static player => Modules.IsOpen(player, Module));
        // Whoever has finished every picture has no door any more until the next run.
        on.Activity(ActivityPlace.Activity, static player => IsDone(player) ? null : Events.Entry(player, Id).WithPrizes(() => Prizes(player, Hardest, isUpgraded: false)));
        // Settles a run that has ended: the ranking prize goes out by itself, while done but
        // unpaid tasks and a whole picture not yet collected are returned as rewards.
        on.Rest<PuzzleRecord>(Id, static (player, puzzle) =>
        {
            PuzzleRanking.Pay(player);
            return PuzzleTasks.Take(player, puzzle, static _ => true).Concat(puzzle.IsWhole ? Prizes(player, puzzle.Difficulty, isUpgraded: false) : []);
        });
        on.Command<GamePieceDetailReq, GamePieceDetailRsp>(CMD.GamePieceDetailReq, static (player, _) =>
        {
            // Tasks are renewed before Info is built, so that the answer already lists those of
            // the new day.
            PuzzleRecord puzzle = Running(player);
            PuzzleTasks.Renew(player, puzzle);
            return new GamePieceDetailRsp { PieceInfo = Info(player, puzzle) };
        });
        on.Command<GamePieceHardSelectReq, GamePieceHardSelectRsp>(CMD.GamePieceHardSelectReq, Choose);
        on.Command<GamePieceTaskRewardReq, GamePieceTaskRewardRsp>(CMD.GamePieceTaskRewardReq, PuzzleTasks.Pay);
        on.Command<GamePieceFlushTaskReq, GamePieceFlushTaskRsp>(CMD.GamePieceFlushTaskReq, NewTasks);
        on.Command<GamePieceLightReq, GamePieceLightRsp>(CMD.GamePieceLightReq, Place);
        on.Command<GamePieceLightAllReq, GamePieceLightAllRsp>(CMD.GamePieceLightAllReq, PlaceAll);
        on.Command<GamePieceMagicTradeReq, GamePieceMagicTradeRsp>(CMD.GamePieceMagicReq, PlaceMagic);
        on.Command<GamePieceFinishReq, GamePieceFinishRsp>(CMD.GamePieceFinishReq, Finish);
    }

    /// <summary>None while the event does not run for the player; a new run begins from nothing.</summary>
    internal static PuzzleRecord? Of(Player player) => Events.Running(player, Id) is { } run ? Of(player, run) : null;

    internal static PuzzleRecord Running(Player player) => Of(player, Events.Require(player, Id));

    /// <summary>
    /// The callback clears what the record itself does not hold: score and pieces stand in the
    /// purse and would otherwise be carried over from the run before. Magic pieces are not touched
    /// here.
    /// </summary>
    private static PuzzleRecord Of(Player player, RunningEvent run) => player.Record<PuzzleRecord>(run, puzzle =>
    {
        player.SetAmount(PropertyType.PieceScore, 0);
        Clear(player, puzzle);
    });

    /// <summary>
    /// Relies on Piece1 to Piece9 following one another in the enum: piece 1 gives Piece1, piece 9
    /// gives Piece9. PieceOf is the way back.
    /// </summary>
    public static PropertyType TypeOf(int piece) => PropertyType.Piece1 + piece - 1;
    internal static SnoutkinTaskConstantConfig Constant(Player player) => player.World.Tables.Get<SnoutkinTaskConstantConfigAry>("SnoutkinTaskConstant").Ary[0];

    /// <summary>
    /// Returns the puzzle to the state before a choice, loose pieces included. Finished,
    /// MoreFinishes and Day stay, because the limit counts over the whole run.
    /// </summary>
    private static void Clear(Player player, PuzzleRecord puzzle)
    {
        (puzzle.Difficulty, puzzle.IsWhole) = (0, false);
        puzzle.Placed.Clear();
        puzzle.ByMagic.Clear();
        puzzle.Tasks.Clear();
        for (int piece = 1; piece <= Pieces; piece++)
            player.SetAmount(TypeOf(piece), 0);
    }

    /// <summary>
    /// False while the event does not run, and also while a picture is still in progress, so the
    /// door stays until that one is collected.
    /// </summary>
    private static bool IsDone(Player player) => Of(player) is { Difficulty: 0 } puzzle && FinishesLeft(player, puzzle) < 1;

    /// <summary>
    /// With a limit of 3, one film seen and two pictures finished, 3 + 1 - 2 = 2 are left.
    /// </summary>
    private static long FinishesLeft(Player player, PuzzleRecord puzzle) =>
        Constant(player).FinishRewardLimit + puzzle.MoreFinishes - puzzle.Finished;

    /// <summary>
    /// Before a choice the difficulty is 0, for which the lookup would have no picture to show, so
    /// 1 stands in for it and SelectHard tells the two cases apart.
    /// </summary>
    private static PieceInfo Info(Player player, PuzzleRecord puzzle) => new()
    {
        CurHardType = Math.Max(1, puzzle.Difficulty),
        PicId = player.World.Tables.Get<SnoutkinTaskPieceConfigAry>("SnoutkinTaskPiece").Ary.First(row => row.HardType == Math.Max(1, puzzle.Difficulty)).PicId,
        SelectHard = puzzle.Difficulty > 0,
        FinishState = puzzle.IsWhole,
        FinishLeftNum = FinishesLeft(player, puzzle),
        AdvFinishNum = puzzle.MoreFinishes,
        MagicNum = player.Amount(PropertyType.PieceMagic),
        Guide = player.Record<PuzzleGuideRecord>().KnowsHow,
        ItemList = { Enumerable.Range(1, Pieces).Select(piece => Item(player, puzzle, piece)) },
        TaskList = { puzzle.Tasks.Select(task => PuzzleTasks.ToMessage(player, puzzle, task)) },
    };

    /// <summary>Counts the copies that do not lie in the picture.</summary>
    private static PieceItem Item(Player player, PuzzleRecord puzzle, int piece) => new()
    {
        PropID = TypeOf(piece),
        Num = player.Amount(TypeOf(piece)),
        Light = puzzle.Placed.Contains(piece),
        MagicTrade = puzzle.ByMagic.Contains(piece),
    };

    private static GamePieceHardSelectRsp Choose(Player player, GamePieceHardSelectReq request)
    {
        PuzzleRecord puzzle = Running(player);
        if (request.HardType is < 1 or > 3)
            throw new Refusal((int)ERROR.ErrInvalidParam);
        if (FinishesLeft(player, puzzle) < 1)
            throw new Refusal((int)ERROR.ErrActivityHasExpired);
        // A picture already chosen keeps its difficulty: asking again, even for another one,
        // changes nothing and returns the present state.
        if (puzzle.Difficulty == 0)
        {
            // Must be set before DrawAll, which picks the task table and the shares by difficulty.
            puzzle.Difficulty = request.HardType;
            player.Record<PuzzleGuideRecord>().KnowsHow = true;
            PuzzleTasks.DrawAll(player, puzzle);
            player.Give(PropertyType.PieceMagic, 1);
        }
        return new GamePieceHardSelectRsp { PieceInfo = Info(player, puzzle) };
    }

    private static GamePieceFlushTaskRsp NewTasks(Player player, GamePieceFlushTaskReq request)
    {
        PuzzleRecord puzzle = Unfinished(player);
        // The price is taken before the draw, so a refused payment leaves the old tasks and their
        // progress in place.
        Reward paid = Pay(player, Constant(player).FlushTaskDiamond);
        PuzzleTasks.DrawAll(player, puzzle);
        return new GamePieceFlushTaskRsp { TaskList = { puzzle.Tasks.Select(task => PuzzleTasks.ToMessage(player, puzzle, task)) }, Diamond = paid };
    }

    /// <summary>A film brings new tasks or one more picture.</summary>
    public static AdvertisingRewardRsp PayFilm(Player player, AdvertisingSceneInfo info, bool isForTasks)
    {
        // New tasks need a picture in progress. One more finish does not, since it is wanted just
        // when the limit is used up and no picture can be chosen.
        PuzzleRecord puzzle = isForTasks ? Unfinished(player) : Running(player);
        if (isForTasks)
            PuzzleTasks.DrawAll(player, puzzle);
        else
            puzzle.MoreFinishes++;
        return new AdvertisingRewardRsp
        {
            Info = info, PieceAdvFinishNum = puzzle.MoreFinishes, PieceFinishLeftTime = FinishesLeft(player, puzzle),
            PieceTaskList = { puzzle.Tasks.Select(task => PuzzleTasks.ToMessage(player, puzzle, task)) },
        };
    }

    /// <summary>
    /// Tells the price as a negative gain, with the total read after the payment.
    /// </summary>
    private static Reward Pay(Player player, long diamonds)
    {
        player.Pay(PropertyType.Diamond, diamonds, ERROR.ErrPropsInsufficient);
        return new Reward { PropID = PropertyType.Diamond, Incr = -diamonds, Total = player.Amount(PropertyType.Diamond) };
    }

    /// <summary>
    /// The gate for whatever changes a picture or its tasks: one must be chosen and not yet whole.
    /// A whole picture can only go on to Finish.
    /// </summary>
    private static PuzzleRecord Unfinished(Player player) =>
        Running(player) is { Difficulty: > 0, IsWhole: false } puzzle ? puzzle : throw new Refusal((int)ERROR.ErrInvalidParam);

    /// <summary>
    /// The number comes from the client, so any other property is refused before it can be used to
    /// take from or add to the purse. Piece5 gives 5.
    /// </summary>
    private static int PieceOf(PropertyType type) =>
        type is >= PropertyType.Piece1 and <= PropertyType.Piece9 ? type - PropertyType.Piece1 + 1 : throw new Refusal((int)ERROR.ErrInvalidParam);

    /// <summary>Asked again for what is done already, it tells how things stand.</summary>
    private static GamePieceLightRsp Place(Player player, GamePieceLightReq request)
    {
        int piece = PieceOf(request.PiecePropId);
        // Add and Remove below tell whether the set changed, so a repeated request neither costs a
        // second piece nor gives one back twice.
        PuzzleRecord puzzle = Unfinished(player);
        if (request.Light && puzzle.Placed.Add(piece))
            player.Pay(TypeOf(piece), 1, ERROR.ErrPropsInsufficient);
        else if (!request.Light && puzzle.Placed.Remove(piece))
            player.Give(TypeOf(piece), 1);
        CheckWhole(puzzle);
        return new GamePieceLightRsp { Piece = Item(player, puzzle, piece), FinishState = puzzle.IsWhole };
    }

    /// <summary>
    /// With eight pieces placed nothing happens; the ninth makes the picture whole and empties both
    /// sets. From then on IsWhole alone carries the result, and Item reports the pieces as not
    /// lying in the picture.
    /// </summary>
    private static void CheckWhole(PuzzleRecord puzzle)
    {
        if (puzzle.Placed.Count < Pieces)
            return;
        puzzle.IsWhole = true;
        puzzle.Placed.Clear();
        puzzle.ByMagic.Clear();
    }

    private static GamePieceLightAllRsp PlaceAll(Player player, GamePieceLightAllReq request)
    {
        // Only the gaps cost a piece: with 1 to 4 placed, one each of 5 to 9 is paid.
        PuzzleRecord puzzle = Unfinished(player);
        for (int piece = 1; piece <= Pieces; piece++)
            if (puzzle.Placed.Add(piece))
                player.Pay(TypeOf(piece), 1, ERROR.ErrPropsInsufficient);
        CheckWhole(puzzle);
        return new GamePieceLightAllRsp { FinishState = puzzle.IsWhole, ItemList = { Enumerable.Range(1, Pieces).Select(piece => Item(player, puzzle, piece)) } };
    }

    private static GamePieceMagicTradeRsp PlaceMagic(Player player, GamePieceMagicTradeReq request)
    {
        int piece = PieceOf(request.PiecePropId);
        PuzzleRecord puzzle = Unfinished(player);
        if (puzzle.Placed.Add(piece))
        {
            player.Pay(PropertyType.PieceMagic, 1, ERROR.ErrPropsInsufficient);
            puzzle.ByMagic.Add(piece);
        }
        // Read before CheckWhole, which empties the sets: after it, a magic piece that completes
        // the picture would be reported as not placed.
        PieceItem item = Item(player, puzzle, piece);
        CheckWhole(puzzle);
        return new GamePieceMagicTradeRsp { Piece = item, MagicNum = player.Amount(PropertyType.PieceMagic) };
    }

    /// <summary>What a whole picture pays.</summary>
    private static IEnumerable<Reward> Prizes(Player player, long difficulty, bool isUpgraded) =>
        player.World.Tables.Get<SnoutkinTaskFinishAwardConfigAry>("SnoutkinTaskFinishAward").Ary
            .Where(row => row.HardType == difficulty && row.Upgrade == (isUpgraded ? 1 : 0))
            .SelectMany(static row => row.Rewards).Select(reward => WheelEvent.Promise(player, reward));

    private static GamePieceFinishRsp Finish(Player player, GamePieceFinishReq request)
    {
        PuzzleRecord puzzle = Running(player);
        // Clear resets IsWhole, so a second request for the same picture ends here and pays
        // nothing.
        if (!puzzle.IsWhole)
            throw new Refusal((int)ERROR.ErrCodeRewardAlreadyRewarded);
        // The setting lists one price per difficulty, parted by '#': from "10#20#30", difficulty 2
        // takes index 1, which is 20. It is paid before the prizes are given, so diamonds among
        // them cannot cover it.
        Reward? paid = request.Upgrade ? Pay(player, long.Parse(Constant(player).UpgradeDiamond.Split('#')[puzzle.Difficulty - 1])) : null;
        // The next picture brings other tasks: what the old ones still owe lies in the treasure too.
        List<Reward> rewards = player.Give(Prizes(player, puzzle.Difficulty, request.Upgrade).Concat(PuzzleTasks.Take(player, puzzle, static _ => true)).Merge());
        // Prizes, tasks and score all read the difficulty, so they must come before Clear sets it
        // to 0.
        player.Give(PropertyType.PieceScore, FinishScore * puzzle.Difficulty);
        // Counted before Info is built, so the answer shows the finishes that are really left.
        puzzle.Finished++;
        Clear(player, puzzle);
        // A prize of diamonds and the price are told in one total.
        if (paid != null)
            paid.Total = player.Amount(PropertyType.Diamond);
        return new GamePieceFinishRsp { PieceInfo = Info(player, puzzle), Rewards = { rewards }, Diamond = paid };
    }
}
