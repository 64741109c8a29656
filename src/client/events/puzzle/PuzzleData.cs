using System.Globalization;

namespace Snoutkin.Client;

/// <summary>A piece of the picture: how many the player has, and whether it lies in its place.</summary>
public sealed class PieceData
{
    private PropertyType _propertyType;

    public PieceData() { }
    public PieceData(int pieceId, long num) => (this.pieceId, Num) = (pieceId, num);

    /// <summary>Whoever holds the piece goes on with what it has become.</summary>
    public void Refresh(PieceItem? item) =>
        (Num, IsMagicCard, IsUse, _propertyType) = item == null ? default : (item.Num, item.MagicTrade, item.Light, item.PropID);

    /// <summary>1 to 9, row by row from the upper left.</summary>
    public int pieceId { get; }
    public long Num { get; set; }

    public PropertyType PropertyType
    {
        get => _propertyType != 0 ? _propertyType
            : PropertyNames.GetPropertyType(PropertyNames.PuzzlePiece + pieceId.ToString(CultureInfo.InvariantCulture));
        set => _propertyType = value;
    }

    /// <summary>It was a magic piece.</summary>
    public bool IsMagicCard { get; set; }
    public bool IsUse { get; set; }
    public bool IsRare { get; set; }

    /// <summary>Its way into the picture or out of it.</summary>
    public Turn Move { get; } = new();

    /// <summary>What was made by magic stays with the player.</summary>
    public long CanSendNum => !IsUse && IsMagicCard ? Num - 1 : Num;
}

/// <summary>The picture on which the player works.</summary>
public sealed class PuzzleData
{
    public const int PieceCount = 9;

    public PuzzleData(PieceInfo? info) => Parse(info);

    /// <summary>1 to 3.</summary>
    public long difficulty { get; private set; } = 1;
    public long picId { get; private set; } = 3;
    public long magicNum { get; set; }

    /// <summary>A difficulty has been chosen.</summary>
    public bool selectHard { get; private set; }
    public long finishLeftNum { get; private set; }
    public long leftSendNum { get; private set; }

    /// <summary>The picture is whole, and its reward waits.</summary>
    public bool isComplete { get; set; }
    public long advFinishNum { get; private set; }
    public List<PieceData> pieceInfo { get; } = [];
    public List<PuzzleTaskItemData> taskList { get; } = [];

    public void Parse(PieceInfo? info)
    {
        if (info == null)
        {
            Debug.Log("[PuzzleData] info is null");
            return;
        }
        (difficulty, picId, magicNum, selectHard) = (info.CurHardType, info.PicId, info.MagicNum, info.SelectHard);
        (finishLeftNum, leftSendNum, isComplete, advFinishNum) = (info.FinishLeftNum, info.LeftSendNum, info.FinishState, info.AdvFinishNum);
        CreatePieceData(info);
        CreateTaskList(info.TaskList);
    }

    public void CreatePieceData(PieceInfo info)
    {
        while (pieceInfo.Count < PieceCount)
            pieceInfo.Add(new PieceData(pieceInfo.Count + 1, 0));
        foreach (var piece in pieceInfo)
        {
            var item = info.ItemList.FirstOrDefault(item => PuzzleMgr.GetPieceId((int)item.PropID) == piece.pieceId);
            piece.Refresh(item);
            piece.IsRare = item != null && PuzzleMgr.Instance.IsRarePiece(info.CurHardType, piece.pieceId);
        }
    }

    /// <summary>The tasks of the event come before those of the day, each group under its title.</summary>
    public void CreateTaskList(IEnumerable<PieceTaskVo> tasks)
    {
        List<PuzzleTaskItemData> rows = [.. tasks.Select(static task => new PuzzleTaskItemData(task))];
        taskList.Clear();
        taskList.Add(new PuzzleTaskItemData { taskType = PuzzleTaskItemData.TaskType.ActivityTitle });
        taskList.AddRange(rows.Where(static row => row.taskType == PuzzleTaskItemData.TaskType.ActivityTask));
        taskList.Add(new PuzzleTaskItemData { taskType = PuzzleTaskItemData.TaskType.DailyTitle });
        taskList.AddRange(rows.Where(static row => row.taskType == PuzzleTaskItemData.TaskType.DailyTask));
    }
}
