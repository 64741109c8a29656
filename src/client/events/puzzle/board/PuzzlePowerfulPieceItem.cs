/*
 * Shows how many magic pieces are left and, on a tap, raises PowerfulUseSelectEvent, which makes
 * PuzzlePopup start selecting; the count is read again after PowerfulUseEvent.
 */
namespace Snoutkin.Client;

/// <summary>The magic pieces, which fit in every place.</summary>
public sealed class PuzzlePowerfulPieceItem : Component
{
    [Child] private Button _btn = null!;
    [Child("Count/Text")] private Text _numTxt = null!;

    protected override void Awake()
    {
        _btn.OnClick += Choose;
        this.Hear(EventNames.PowerfulUseEvent, OnUsed);
    }
    private void OnUsed(object? _) => SetData();
    public void SetData() => _numTxt.Content = "×" + (PuzzleMgr.Instance.puzzleData?.magicNum ?? 0);

    /// <summary>
    /// Missing puzzle data fails the first test too, so it gives the not-enough tip rather than an
    /// error.
    /// </summary>
    private static void Choose()
    {
        var puzzle = PuzzleMgr.Instance.puzzleData;
        if (puzzle is not { magicNum: > 0 })
            TopTip.Show(Language.GetText("Puzzle.MagicPiece.NotEnough"));
        else if (puzzle.isComplete)
            TopTip.Show(Language.GetText("Puzzle.Complete.Tips"));
        else
            EventCenter.Invoke(EventNames.PowerfulUseSelectEvent);
    }
}
