/*
 * Points a finger at the unlock button under a mask and removes the mask once that step is over.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>Shows where higher bets are unlocked.</summary>
public sealed class BetGuide() : ForceGuideBase(GuideID.Bet)
{
    protected override IEnumerator MainGuide()
    {
        yield return ShowFingerLeftWithMask(GuideTargetID.UnlockButton, MaskAlpha);
        SetBackAreaMaskVisible(false);
    }
}
