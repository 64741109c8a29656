using System.Collections;

namespace Snoutkin.Client;

/// <summary>Gives a hint without covering the screen, and goes as soon as it is in the way.</summary>
public abstract class OptionalGuideBase : GuideBase
{
    protected OptionalGuideBase(GuideID type) : base(type) => ProType = GuidePropertyType.Optional;

    public override void Init()
    {
        base.Init();
        IsCompleted = false;
    }

    public override void Update()
    {
        base.Update();
        if (_isLoadUI && IsPause() && !IsCompleted)
            Exit();
    }

    /// <summary>Asked every frame: true ends the guide.</summary>
    protected virtual bool IsPause() => false;

    /// <summary>Ends when the guide itself says that the player has understood.</summary>
    protected IEnumerator ShowFingerWithMask(GuideTargetID fingerKey, float alpha)
    {
        yield return Wait.Until(() => GuideMgr.Instance.IsTargetAlive(fingerKey));
        UIGuide.Instance?.ShowMask(false, fingerKey, alpha);
        UIGuide.Instance?.ShowFinger(fingerKey, 0);
        yield return WaitFingerClickFinish();
        HideMask();
        HideFinger();
    }
}
