/*
 * Walks a new player through choosing a picture, opening the tasks and starting one, each step
 * waiting for the one before.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>Leads to the first picture and to the tasks that bring its pieces.</summary>
public sealed class PuzzleGuide() : ForceGuideBase(GuideID.Puzzle)
{
    private const float Alpha = .6f;
    private const int ChoosePicture = 28, TasksBringPieces = 29, GoAndPlay = 30;

    protected override IEnumerator MainGuide()
    {
        if (PuzzleMgr.Instance.isGuide)
            yield break;
        yield return ShowDialogListMaskTarget(GuideTargetID.PuzzleSelectBoard, ChoosePicture);
        yield return ShowFingerWithMask(GuideTargetID.PuzzleSelectItem1, Alpha);
        yield return ShowFingerWithMask(GuideTargetID.PuzzleSelectConfirm, Alpha);
        // The task button is pointed at only after the puzzle has reported that it is open.
        yield return WaitForGuideEventTrue(GuideEvent.PuzzleOpen);
        yield return ShowDialogListMaskTarget(GuideTargetID.PuzzleTaskBtn, TasksBringPieces);
        yield return ShowFingerWithMask(GuideTargetID.PuzzleTaskBtn, Alpha);
        yield return ShowDialogList(GoAndPlay);
        yield return ShowFingerWithMask(GuideTargetID.PuzzleTaskGoBtn, Alpha);
        SetBackAreaMaskVisible(false);
        // Set after the last step, so a guide broken off earlier can run again.
        // RequestPuzzleDetail later overwrites it with the server's value.
        PuzzleMgr.Instance.isGuide = true;
    }
}
