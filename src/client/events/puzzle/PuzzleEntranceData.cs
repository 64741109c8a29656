/*
 * Fetches the puzzle's data once the event is initialised, passes on its notice, and jumps to the
 * puzzle on a click.
 */
namespace Snoutkin.Client;

/// <summary>The puzzle in the activity centre.</summary>
public sealed class PuzzleEntranceData : ActivityData
{
    protected override void SetOwnValues() => IsStopDetail = true;

    public override bool IsShowNotice() => PuzzleMgr.Instance is { HadMessage: true };

    protected override void onInitFinish()
    {
        base.onInitFinish();
        CoroutineProxy.Start(PuzzleMgr.Instance.GetPuzzleData());
    }

    public override void HandleEntranceClick() => Jump(JumpType.Puzzle);
}
