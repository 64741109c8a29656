namespace Snoutkin.Server;

/// <summary>Draws the shaft of one round: ice with finds, rocks that no tool breaks, hollows, and the lucky box near the bottom.</summary>
public static class MineShaft
{
    public const int Columns = 6;
    public const int Empty = 0, Ice = 1, Rock = 2, Box = 3, FirstFind = 4;

    /// <summary>The box lies in the middle, two cells wide and high, with one row of ground below it.</summary>
    private const int BoxColumn = 2, BoxRowsAboveEnd = 3;

    /// <summary>How often each kind of find lies in the ice, from the first one on.</summary>
    private static readonly int[] s_finds = [7, 4, 9, 5, 3, 2, 1, 1];

    /// <returns>The cells row by row, from the surface down.</returns>
    public static int[] Draw(Random dice, int rows)
    {
        int[] cells = new int[rows * Columns];
        for (int i = 0; i < cells.Length; i++)
            cells[i] = Cell(dice, isSurface: i < Columns);
        for (int row = rows - BoxRowsAboveEnd; row < rows - 1; row++)
            (cells[row * Columns + BoxColumn], cells[row * Columns + BoxColumn + 1]) = (Box, Box);
        ClearWay(cells, dice, rows - BoxRowsAboveEnd);
        return cells;
    }

    /// <summary>The surface is closed: a newcomer needs ice to begin with.</summary>
    private static int Cell(Random dice, bool isSurface) => dice.Next(100) switch
    {
        < 20 => Find(dice),
        < 34 when !isSurface => Rock,
        < 46 when !isSurface => Empty,
        _ => Ice,
    };

    private static int Find(Random dice)
    {
        int left = dice.Next(s_finds.Sum()), kind = 0;
        while (left >= s_finds[kind])
            left -= s_finds[kind++];
        return FirstFind + kind;
    }

    /// <summary>Somewhere a shovel alone gets through to the box.</summary>
    private static void ClearWay(int[] cells, Random dice, int boxRow)
    {
        int column = dice.Next(Columns);
        for (int row = 0; row < boxRow; row++)
        {
            int next = row == boxRow - 1 ? BoxColumn + dice.Next(2) : Math.Clamp(column + dice.Next(-2, 3), 0, Columns - 1);
            for (int x = Math.Min(column, next); x <= Math.Max(column, next); x++)
                if (cells[row * Columns + x] == Rock)
                    cells[row * Columns + x] = Ice;
            column = next;
        }
    }

    /// <summary>Whether everything hollow that begins at the surface reaches the box.</summary>
    public static bool IsBoxOpen(int[] cells)
    {
        var waiting = new Queue<int>(Enumerable.Range(0, Math.Min(Columns, cells.Length)).Where(i => cells[i] == Empty));
        var seen = new HashSet<int>(waiting);
        while (waiting.TryDequeue(out int at))
            foreach (int next in Beside(at, cells.Length))
            {
                if (cells[next] == Box)
                    return true;
                if (cells[next] == Empty && seen.Add(next))
                    waiting.Enqueue(next);
            }
        return false;
    }

    private static IEnumerable<int> Beside(int cell, int count)
    {
        if (cell % Columns > 0)
            yield return cell - 1;
        if (cell % Columns < Columns - 1)
            yield return cell + 1;
        if (cell >= Columns)
            yield return cell - Columns;
        if (cell + Columns < count)
            yield return cell + Columns;
    }

    /// <summary>One number for each row, with a digit for each cell.</summary>
    public static IEnumerable<int> Encode(int[] cells, int kinds) =>
        cells.Chunk(Columns).Select(row => row.Aggregate(0, (sum, cell) => sum * kinds + cell));
}
