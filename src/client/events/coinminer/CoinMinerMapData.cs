namespace Snoutkin.Client;

/// <summary>The cells of the present round, and the part of them that the player sees.</summary>
public sealed class CoinMinerMapData
{
    public const int MaxRow = 7;

    /// <summary>So many may have been dug here, of which the server has not heard yet.</summary>
    private const int CellsOnTheirWay = 3;

    private static readonly (int X, int Y)[] Beside = [(-1, 0), (1, 0), (0, -1), (0, 1)];
    private static readonly (int X, int Y)[] Around = [.. Beside, (-1, 1), (-1, -1), (1, 1), (1, -1)];

    public int mapMaxCol { get; } = 6;
    public int mapMaxRow { get; private set; }

    /// <summary>The cells are those of the next mine, all else still belongs to the one before.</summary>
    public bool IsAnother { get; private set; }

    /// <summary>The first row that is seen.</summary>
    public int startRow { get; set; }
    public List<int> maps { get; } = [];

    /// <summary>Cells keep their looks for the whole round, however often they are drawn anew.</summary>
    public Dictionary<int, int> barrierIdxDict { get; } = [];
    public Dictionary<int, bool> coverDict { get; } = [];

    /// <summary>The first row below those that are seen.</summary>
    public int ShowMapMaxRow => startRow + MaxRow;

    /// <summary>Each row comes as one number with a digit for each cell.</summary>
    /// <param name="baseSize">How many kinds of cells there are.</param>
    public void ParseMap(IReadOnlyCollection<int> cells, int baseSize)
    {
        if (baseSize < 2 || cells.Any(row => row < 0 || row >= Math.Pow(baseSize, mapMaxCol)))
        {
            Debug.LogError($"[CoinMinerMapData] {cells.Count} rows cannot be read with {baseSize} kinds of cells");
            return;
        }
        List<int> before = [.. maps];
        maps.Clear();
        foreach (int row in cells)
            maps.AddRange(Utils.DivideByBase(row, baseSize, mapMaxCol));
        mapMaxRow = maps.Count / mapMaxCol;
        // Dug cells never fill up again.
        IsAnother |= before.Count != maps.Count || before.Where((cell, i) => cell == (int)CoinMiner.ItemEnum.Empty && maps[i] != cell).Skip(CellsOnTheirWay).Any();
    }

    public void ResetMapData()
    {
        (startRow, IsAnother) = (0, false);
        coverDict.Clear();
        barrierIdxDict.Clear();
    }

    public int GetPointIndex(CoinMiner.Point p) => mapMaxCol * p.y + p.x;
    public bool CheckPointValid(CoinMiner.Point p) => GetPointIndex(p) is var index && index >= 0 && index < maps.Count;
    public int GetPosValue(CoinMiner.Point p) => maps[GetPointIndex(p)];
    public void SetPointValue(CoinMiner.Point p, int newValue) => maps[GetPointIndex(p)] = newValue;

    public bool CheckPosIsEmpty(CoinMiner.Point p) => GetPosValue(p) == (int)CoinMiner.ItemEnum.Empty;
    public bool CheckPosIsRock(CoinMiner.Point p) => GetPosValue(p) == (int)CoinMiner.ItemEnum.Rock;
    public bool CheckPosIsFinalReward(CoinMiner.Point p) => GetPosValue(p) == (int)CoinMiner.ItemEnum.Reward;
    public bool CheckPosIsIce(CoinMiner.Point p) => !CheckPosIsRock(p) && !CheckPosIsEmpty(p) && !CheckPosIsFinalReward(p);

    /// <summary>Left, right, above, below. What has scrolled away is out of reach.</summary>
    public List<CoinMiner.Point> GetNearPos(CoinMiner.Point p) => Neighbours(p, Beside);

    /// <summary>The same four, then the corners.</summary>
    public List<CoinMiner.Point> GetAroundPos(CoinMiner.Point p) => Neighbours(p, Around);

    private List<CoinMiner.Point> Neighbours(CoinMiner.Point p, (int X, int Y)[] ways)
    {
        var found = new List<CoinMiner.Point>(ways.Length);
        foreach (var (x, y) in ways)
        {
            var next = new CoinMiner.Point(p.x + x, p.y + y);
            if (next.x >= 0 && next.x < mapMaxCol && (y >= 0 || next.y >= startRow) && next.y < mapMaxRow)
                found.Add(next);
        }
        return found;
    }
}
