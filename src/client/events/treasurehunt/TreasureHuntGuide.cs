/*
 * Leads a new player through the first spin of the treasure hunt, and does nothing unless the
 * board's data says that the guide is due. GuideOperation is one fixed sequence that alternates
 * between pointing at a target and waiting for the board to report a guide event. The cell to
 * point at comes from the manager's GuideGirdItemIdx, and the targets are set by the cells and the
 * progress bar.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>The first spin is free: to the cell where the light stops, and to the stage that it fills.</summary>
public sealed class TreasureHuntGuide() : ForceGuideBase(GuideID.TreasureHunt)
{
    private static TreasureHuntMgr Hunt => TreasureHuntMgr.Instance;

    protected override IEnumerator MainGuide()
    {
        if (Hunt.Data.NewGuide)
            yield return GuideOperation();
    }

    protected override bool CanPlayerAct() => base.CanPlayerAct() || UIManager.Instance.IsWinShowing(WinID.SnoutTipsDialog);

    /// <summary>Whoever leads the player in leads him out again, also when the guide breaks off.</summary>
    private IEnumerator GuideOperation()
    {
        try
        {
            yield return Yielders.GetWaitForSeconds(.5f);
            yield return ShowFingerOnPointerHandle(GuideTargetID.TreasureHuntSpinBtn, MaskAlpha);
            yield return WaitForGuideEventTrue(GuideEvent.TreasureHuntSpinComplete);
            // The index is -1 after each load of the board, so anything above 0 means that the
            // landing cell is known.
            yield return Wait.Until(static () => Hunt.GuideGirdItemIdx > 0);
            // The index counts from 1, but the cells set their targets from 0: landing on 3 gives
            // the first target plus 2, which the cell with index 2 has set.
            ShowMask(GuideTargetID.TreasureHuntGirdItem_1 + Hunt.GuideGirdItemIdx - 1, false);
            yield return Yielders.GetWaitForSeconds(1);
            yield return ShowSnoutDialog("TreasureHunt.Guide.Tips2", static () => EventCenter.Invoke(EventNames.TreasureHuntScoreGuideComplete));
            HideMask();
            SetBackAreaMaskVisible(false);
            yield return WaitForGuideEventTrue(GuideEvent.TreasureHuntGetReward);
            SetBackAreaMaskVisible(true);
            yield return ShowFingerWithMask(GuideTargetID.TreasureHuntProgress, MaskAlpha);
            yield return Yielders.GetWaitForSeconds(1);
            yield return ShowSnoutDialog("TreasureHunt.Guide.Tips3", null);
            SetBackAreaMaskVisible(false);
        }
        finally
        {
            Hunt.Data.NewGuide = false;
            // In a full run the dialog's callback has already sent this event, so its listeners
            // must bear hearing it twice.
            EventCenter.Invoke(EventNames.TreasureHuntScoreGuideComplete);
            EventCenter.Invoke(EventNames.TreasureHuntGuideCompleteEvent);
        }
    }

    /// <summary>The dialog lies above all fingers, and its one button asks for itself.</summary>
    private static IEnumerator ShowSnoutDialog(string tip, Action? callback)
    {
        bool isClosed = false;
        yield return UIManager.Instance.OpenWin(WinID.SnoutTipsDialog, _ =>
        {
            isClosed = true;
            callback?.Invoke();
        }, new SnoutTipsDialogData(tips2: Language.GetText(tip)));
        // The second test ends the wait when the dialog goes away without its callback; otherwise
        // the guide would hang here.
        yield return Wait.Until(() => isClosed || !UIManager.Instance.IsWinShowing(WinID.SnoutTipsDialog));
    }
}
