/*
 * Runs two forced guides as coroutines: one puts a finger on the unlock button, the other shows a
 * dialog and then a finger on the fire target, and clears both mask and finger itself.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>Points at the button that opens the dungeon.</summary>
public sealed class DungeonGuide() : ForceGuideBase(GuideID.Dungeon)
{
    protected override IEnumerator MainGuide()
    {
        yield return ShowFingerLeftWithMask(GuideTargetID.UnlockButton, MaskAlpha);
        SetBackAreaMaskVisible(false);
    }
}

/// <summary>Shows the cannon to whoever has never fired it.</summary>
public sealed class DugeonNewerGuide() : ForceGuideBase(GuideID.DugeonNewer)
{
    private const int Dialog = 25;
    private const float FingerSeconds = 1.5f;

    protected override IEnumerator MainGuide()
    {
        yield return ShowDialogWithMask(Dialog, GuideTargetID.DungeonFire);
        yield return ShowFingerWithMaskSync(GuideTargetID.DungeonFire, MaskAlpha);
        // The finger goes after 1.5 seconds, whether or not the player has fired.
        yield return Yielders.GetWaitForSeconds(FingerSeconds);
        HideMask();
        HideFinger();
        SetBackAreaMaskVisible(false);
    }
}
