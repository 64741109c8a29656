using System.Collections;

namespace Snoutkin.Client;

/// <summary>To the scratch cards, and to the page that explains them.</summary>
public sealed class ScratchCardGuide() : ActivityGuide(GuideID.ScratchCard)
{
    protected override IEnumerator MainGuide()
    {
        yield return StartActivityGuide(ActivityName.ScratchCard, GuideTargetID.ScratchCardEntrance);
        yield return WaitForFingerTargetRegister(GuideTargetID.ScratchCardIntroduceButton);
        yield return ShowFinger(GuideTargetID.ScratchCardIntroduceButton, 0, "", 0);
    }
}
