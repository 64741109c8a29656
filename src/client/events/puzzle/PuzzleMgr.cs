using System.Collections;

namespace Snoutkin.Client;

/// <summary>How the player plays the puzzle.</summary>
public sealed class PuzzleData
{
    /// <summary>A difficulty has been chosen.</summary>
    public bool selectHard { get; set; }
}

public sealed class PuzzleMgr : MonoSingleton<PuzzleMgr>
{
    public PuzzleData? puzzleData { get; private set; }

    public IEnumerator RequestPuzzleDetail(Action? callback)
    {
        callback?.Invoke();
        yield break;
    }

    public IEnumerator DownloadPuzzleRes(Action? callback)
    {
        callback?.Invoke();
        yield break;
    }
}
