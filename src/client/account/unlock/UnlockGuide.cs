using System.Collections;

namespace Snoutkin.Client;

/// <summary>Leads to the feature that has just become open, with that feature's own guide.</summary>
public sealed class UnlockGuide() : ForceGuideBase(GuideID.FucUnlock)
{
    private static readonly Dictionary<string, Func<GuideBase>> s_featureGuides = new()
    {
        [UnlockModuleName.Bet] = static () => new BetGuide(),
        [UnlockModuleName.Pet] = static () => new PetGuide(),
        [UnlockModuleName.Miner] = static () => new MinerGuide(),
        [UnlockModuleName.Family] = static () => new ClanGuide(),
        [UnlockModuleName.Dungeon] = static () => new DungeonGuide(),
    };

    /// <summary>The wheel and all strokes wait for this guide, so what it leaves to the player alone is done in a window.</summary>
    protected override bool CanPlayerAct() => base.CanPlayerAct()
        && (UIGuide.Instance is { IsAsking: true } || UIManager.Instance.GetTopWinID() != WinID.None || ModuleUnlockMgr.Instance.isUnlocking);

    protected override IEnumerator MainGuide()
    {
        if (NextFeature() is not { } feature || !s_featureGuides.TryGetValue(feature, out var make))
            yield break;
        GameStateMgr.Instance.SceneFingerSwipEnabled.SetValue(false, GameStateChannel.Guide);
        try
        {
            yield return make().StartGuide();
        }
        finally
        {
            // The feature's guide can end this one with it.
            GameStateMgr.Instance?.SceneFingerSwipEnabled.SetValue(true, GameStateChannel.Guide);
            NoviceGuideMgr.Instance.IsLockGesture = false;
            SetBackAreaMaskVisible(false);
            IsCompleted = true;
        }
    }

    /// <summary>An egg that nobody has opened comes before all that is new.</summary>
    private static string? NextFeature()
    {
        if (ModuleUnlockMgr.Instance.IsUnlocked(UnlockModuleName.Pet) && !PetMgr.Instance.HasPet())
            return UnlockModuleName.Pet;
        return ActivityCenterMgr.Instance.GetActivityData(ActivityName.UnlockEntrance) is UnlockEntranceData offer && ModuleUnlockMgr.Instance.IsCanUnlock(offer)
            ? offer.Mod : null;
    }
}
