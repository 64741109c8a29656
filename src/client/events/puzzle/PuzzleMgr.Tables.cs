/*
 * Loads the event's config tables and answers questions about them for the popups and task rows.
 * GetConfig fetches the tables one after another through Load, which leaves each in its own field.
 * The lookup methods read those fields at call time, so they can be called before loading ends and
 * then give a fallback: an empty list, null, false, a range of (0, 0), a limit of 1 or NoPrice.
 * Difficulties and piece numbers count from 1, while the columns they index count from 0.
 */
using System.Collections;

namespace Snoutkin.Client;

// What the event's tables say about pictures, tasks, prices and prizes.
public sealed partial class PuzzleMgr
{
    /// <summary>
    /// Stands in when a price cannot be read, so a missing table never makes something look free.
    /// </summary>
    private const long NoPrice = 999;

    private SnoutkinTaskPieceConfigAry? _puzzleConfig;
    private SnoutkinTaskFinishAwardConfigAry? _finishRewardConfig;
    private SnoutkinTaskConstantConfigAry? _constantConfig;
    private SnoutkinTaskPieceQualityConfigAry? _pieceQualityConfig;
    private SnoutkinTaskPieceAwardConfigAry? _taskPieceAwardConfig;
    private SnoutkinTaskLib1ConfigAry? _taskLib1Config;
    private SnoutkinTaskLib2ConfigAry? _taskLib2Config;
    private SnoutkinTaskLib3ConfigAry? _taskLib3Config;

    /// <summary>The pictures to choose from, easiest first.</summary>
    public List<PuzzleSelectData> selectList { get; } = [];
    public List<int> puzzleIds { get; } = [];

    /// <summary>
    /// Empty while the table is missing, which spares the readers below a null check and lets them
    /// run on to their fallback.
    /// </summary>
    private IEnumerable<SnoutkinTaskConstantConfig> Constants => _constantConfig?.Ary ?? Enumerable.Empty<SnoutkinTaskConstantConfig>();

    /// <summary>
    /// GetPuzzleData yields this before it asks for the puzzle's detail, so the table requests come
    /// ahead of that one.
    /// </summary>
    public IEnumerator GetConfig()
    {
        yield return LoadPictures();
        yield return Load<SnoutkinTaskFinishAwardConfigAry>(ConfigKeys.SnoutkinTaskFinishAwardConfig, table => _finishRewardConfig = table);
        yield return Load<SnoutkinTaskConstantConfigAry>(ConfigKeys.SnoutkinTaskConstantConfig, table => _constantConfig = table);
        yield return Load<SnoutkinTaskPieceQualityConfigAry>(ConfigKeys.SnoutkinTaskPieceQualityConfig, table => _pieceQualityConfig = table);
        yield return Load<SnoutkinTaskPieceAwardConfigAry>(ConfigKeys.SnoutkinTaskPieceAward, table => _taskPieceAwardConfig = table);
        yield return Load<SnoutkinTaskLib1ConfigAry>(ConfigKeys.SnoutkinTaskLib1, table => _taskLib1Config = table);
        yield return Load<SnoutkinTaskLib2ConfigAry>(ConfigKeys.SnoutkinTaskLib2, table => _taskLib2Config = table);
        yield return Load<SnoutkinTaskLib3ConfigAry>(ConfigKeys.SnoutkinTaskLib3, table => _taskLib3Config = table);
    }

    /// <summary>
    /// The cast with "as" turns an answer of another type into null, and the field then looks the
    /// same as one that was not loaded.
    /// </summary>
    private static IEnumerator Load<T>(string key, Action<T?> take) where T : class =>
        ConfigCenterMgr.Instance.RequestConfig(key, table => take(table as T));

    /// <summary>
    /// Runs from GetConfig and also from DownloadPuzzleRes when no picture table is there yet. Both
    /// lists are cleared and refilled in place, so a second run adds no duplicates and a reference
    /// to either list stays valid. They are filled in step: the same index means the same picture
    /// in both.
    /// </summary>
    private IEnumerator LoadPictures() => Load<SnoutkinTaskPieceConfigAry>(ConfigKeys.SnoutkinTaskPieceConfig, table =>
    {
        _puzzleConfig = table;
        selectList.Clear();
        puzzleIds.Clear();
        foreach (var row in table?.Ary ?? [])
        {
            selectList.Add(new PuzzleSelectData(row.HardType, row.PicId));
            puzzleIds.Add((int)row.PicId);
        }
    });

    /// <summary>
    /// Piece 1 reads Quality[0]. A number outside the row, such as the -1 from GetPieceId, reads a
    /// default that is not 1 and so counts as not rare.
    /// </summary>
    public bool IsRarePiece(long difficulty, int piece) =>
        _pieceQualityConfig?.Ary.Any(row => row.HardType == difficulty && row.Quality.ElementAtOrDefault(piece - 1) == 1) == true;

    /// <summary>
    /// Upgrade 0 is the plain prize and 1 the better one. The list and its items are built anew on
    /// each call, so callers can run ConversionCoefficient on them without converting the same item
    /// twice.
    /// </summary>
    public List<RewardItemData> GetFinishReward(long difficulty, long upgrade) =>
        [.. _finishRewardConfig?.Ary.Where(row => row.HardType == difficulty && row.Upgrade == upgrade)
            .SelectMany(static row => row.Rewards).Select(static reward => new RewardItemData(reward)) ?? []];

    /// <summary>In diamonds. The table lists the prices of all difficulties in one text.</summary>
    public long GetUpgradeCost()
    {
        // With the text "10#20#30" and difficulty 2, the index is 1 and the price 20. Without
        // puzzle data the index is -1, nothing parses and NoPrice comes back.
        int at = (int)(puzzleData?.difficulty ?? 0) - 1;
        // The first row with a readable number at this place wins; rows with too few parts or
        // other text are passed over.
        foreach (var row in Constants)
            if (long.TryParse(row.UpgradeDiamond.Split('#').ElementAtOrDefault(at), out long price))
                return price;
        return NoPrice;
    }

    public long GetRefreshCost() => Constants.FirstOrDefault()?.FlushTaskDiamond ?? NoPrice;
    public long GetFinishPuzzleLimit() => Constants.FirstOrDefault()?.FinishRewardLimit ?? 1;

    /// <summary>How many pieces a task pays.</summary>
    public (int Min, int Max) GetTaskRewardRange()
    {
        // "2-5" gives (2, 5). If several rows parse, the last one wins, and a part that does not
        // parse leaves the value found before it.
        var (min, max) = (0, 0);
        foreach (var row in Constants)
        {
            string[] parts = row.TaskAwardPieceNum.Split('-');
            if (int.TryParse(parts[0], out int first))
                min = first;
            if (int.TryParse(parts.ElementAtOrDefault(1), out int second))
                max = second;
        }
        return (min, max);
    }

    public SnoutkinTaskLibConfig? GetPuzzleTaskInfo(long difficulty, long taskId)
    {
        // The tasks of each difficulty live in a table of their own, so a new difficulty needs a
        // table, a field, a line in GetConfig and a case here. Any other number, also the 0 that
        // callers pass without puzzle data, ends in null.
        var library = difficulty switch
        {
            1 => _taskLib1Config?.Ary,
            2 => _taskLib2Config?.Ary,
            3 => _taskLib3Config?.Ary,
            _ => null,
        };
        return library?.FirstOrDefault(row => row.TaskId == taskId);
    }

    /// <summary>
    /// Gives the numbers of the pieces that a task group can pay in the event with this sid. The
    /// place in the row is the piece number: if only the second and third entries have a Must or
    /// Weight above 0, the result is 2 and 3. When several rows match, their pieces follow one
    /// another and a number can appear twice.
    /// </summary>
    public List<int> GetPuzzleTaskRewardPiece(long sid, long difficulty, long taskGroup)
    {
        var pieces = new List<int>();
        foreach (var row in _taskPieceAwardConfig?.Ary.Where(row => row.SID == sid && row.HardType == difficulty && row.GroupId == taskGroup) ?? [])
            for (int i = 0; i < row.Pieces.Count; i++)
                if (row.Pieces[i].Must > 0 || row.Pieces[i].Weight > 0)
                    pieces.Add(i + 1);
        return pieces;
    }
}
