/*
 * Points first at the unlock button and then at the clan entrance, taking the mask away in between
 * while it waits for the unlock panel to be left.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>Clans have opened: shows where.</summary>
public sealed class ClanGuide() : ForceGuideBase(GuideID.Clan)
{
    protected override IEnumerator MainGuide()
    {
        yield return ShowFingerLeftWithMask(GuideTargetID.UnlockButton, MaskAlpha);
        SetBackAreaMaskVisible(false);
        yield return UntilLeft(WinID.ModuleUnlockPanel);
        SetBackAreaMaskVisible(true);
        yield return ShowFingerLeftWithMask(GuideTargetID.ClanEntranceButton, MaskAlpha);
        SetBackAreaMaskVisible(false);
    }
}
