/*
 * Registers the puzzle's managers, windows, jump, event, guide and reward icons with the game. The
 * jump leads to one of two windows: OpenPuzzle opens the picture if a difficulty has been chosen,
 * and otherwise the selection. OpenPictures downloads the pictures before the selection opens.
 */
using System.Collections;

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
        on.Jump(JumpType.Puzzle, JumpToPuzzle);
        on.Event(ActivityName.Puzzle, ActivityData.Create<PuzzleEntranceData>, center: new(JumpType.Puzzle, HelpContentKey: "Puzzle.Help.Content"),
            windows: [WinID.PuzzlePopup, WinID.PuzzleSelectPopup]);
        on.Guide(GuideID.Puzzle, static () => new PuzzleGuide());
        for (int i = 1; i <= 9; i++)
        {
            // Each handler needs its own copy: the loop variable is shared, and by the time the
            // handlers run it would be 10 for all nine.
            int piece = i;
            on.Reward(PropertyNames.PuzzlePiece + piece, new RewardKind { Icon = (icon, _) => icon.SetPuzzlePiece(piece), Scale = .65f });
        }
        on.Reward(PropertyNames.PuzzlePieceRandom, new RewardKind { Icon = static (icon, _) => icon.SetPuzzlePieceRandomIcon(), Tips = ShowPuzzleRandomPieceTips });
    }

    private static void ShowPuzzleRandomPieceTips(RewardPreviewDetailTipsParam param)
    {
        // Lists the possible pieces by SubKey, for example "2,5,7".
        string pieces = string.Join(',', param.Reward.InnerRewardList.Select(static piece => piece.SubKey));
        UIManager.Open(WinID.UICommonDialog,
            new UICommonDialogParam(StringUtils.FormatLanguage("Puzzle.RandomPuzzle.Reward.Tips", pieces), Language.GetText("Puzzle.RandomPuzzle.Reward.Title")));
    }

    private static IEnumerator JumpToPuzzle() => JumpInfoHelper.WhileRunning(ActivityName.Puzzle, OpenPuzzle);

    private static IEnumerator OpenPuzzle()
    {
        JumpInfoHelper.CloseActivityCenterPanel();
        var puzzle = PuzzleMgr.Instance;
        // Asks for the current state first, since the answer can reset selectHard and so change
        // which window opens.
        if (puzzle.puzzleData is { selectHard: true })
            yield return puzzle.RequestPuzzleDetail(null);
        // The picture may be finished by now.
        if (puzzle.puzzleData is { selectHard: true })
        {
            yield return JumpInfoHelper.Open(WinID.PuzzlePopup);
            yield break;
        }
        // The loading screen covers both the download and the opening of the selection.
        yield return UILoading.ShowLoading(puzzle, OpenPictures());
    }

    private static IEnumerator OpenPictures()
    {
        yield return PuzzleMgr.Instance.DownloadPuzzleRes(null);
        yield return JumpInfoHelper.Open(WinID.PuzzleSelectPopup);
    }
}
