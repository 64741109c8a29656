using System.Collections;

namespace Snoutkin.Client;

/// <summary>One of the pictures to choose from.</summary>
public sealed record PuzzleSelectData(long difficulty = 1, long skinId = 3);

/// <summary>The picture puzzle: tasks bring pieces, pieces make a picture, and a whole picture brings a prize.</summary>
public sealed partial class PuzzleMgr : MonoSingleton<PuzzleMgr>
{
    private readonly Turn _detail = new();

    /// <summary>None until the server has told it; afterwards always the same object.</summary>
    public PuzzleData? puzzleData { get; private set; }

    /// <summary>The player knows how the puzzle goes.</summary>
    public bool isGuide { get; set; }

    /// <summary>Friends have written about pieces.</summary>
    public bool HadMessage { get; set; }

    internal ActivityData? Record => ActivityCenterMgr.Instance.GetActivityData(ActivityName.Puzzle);

    protected override (string Name, Action<object?> Handler)[] Listeners =>
    [
        (EventNames.GameTradeEvent, OnTradeEvent),
        (EventNames.ClanDonateMsgUpdate, OnClanDonate),
        (EventNames.ActivityCenterInitComplete, OnActivityCenterInit),
    ];

    private void OnActivityCenterInit(object? _)
    {
        if (Record != null)
            StartRoutine(DownloadPuzzleRes(null));
    }

    public IEnumerator GetPuzzleData()
    {
        yield return GetConfig();
        yield return RequestPuzzleDetail(null);
    }

    /// <summary>Returns when the pictures are on their way, not when they are here.</summary>
    public IEnumerator DownloadPuzzleRes(Action? callback)
    {
        if (_puzzleConfig == null)
            yield return LoadPictures();
        PuzzleAssetsMgr.Instance.DownloadPuzzles(puzzleIds, callback);
    }

    private void Take(PieceInfo? info)
    {
        if (puzzleData == null)
            puzzleData = new PuzzleData(info);
        else
            puzzleData.Parse(info);
        if (info is { PicId: > 0 })
            PuzzleAssetsMgr.Instance.skinId = (int)info.PicId;
    }

    public bool CheckPuzzleComplete() => puzzleData?.pieceInfo.TrueForAll(static piece => piece.IsUse) != false;

    private PieceData? PieceOf(int piece) => puzzleData?.pieceInfo.Find(data => data.pieceId == piece);

    /// <summary>-1 for what is no piece of a picture.</summary>
    public static int GetPieceId(int propertyNumber) =>
        int.TryParse(((PropertyType)propertyNumber).ToString().Replace(PropertyNames.PuzzlePiece, ""), out int piece) ? piece : -1;
}
