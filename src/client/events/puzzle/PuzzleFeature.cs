namespace Snoutkin.Client;

public sealed class PuzzleFeature : IFeature
{
    public void Register(Features on)
    {
        on.Manager<PuzzleMgr>(74);
        on.Manager<PuzzleAnimationMgr>(75);
        on.Manager<PuzzleAssetsMgr>(76);
        on.Windows("Puzzle", WinID.PuzzlePopup, WinID.PuzzleLeaderboard, WinID.PuzzleRewardUpgradePopup, WinID.PuzzleTaskPopup,
            WinID.PuzzleSelectPopup, WinID.PuzzleTaskRefreshDialog);
        on.Jump(JumpType.Puzzle, JumpInfoHelper.JumpToPuzzle);
        on.Event(ActivityName.Puzzle, ActivityData.Create<PuzzleEntranceData>, center: new(JumpType.Puzzle, HelpContentKey: "Puzzle.Help.Content"));
        on.Guide(GuideID.Puzzle, static () => new PuzzleGuide());
    }
}
