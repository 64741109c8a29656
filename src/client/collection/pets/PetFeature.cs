/*
 * Registers the pets with the client: their manager, windows and jump target, and the events that
 * tell of changes in the two kinds of food.
 */
using System.Collections;

namespace Snoutkin.Client;

public sealed class PetFeature : IFeature
{
    public void Register(Features on)
    {
        on.Manager<PetMgr>(28);
        on.Windows("Pet", WinID.UIPetMainView, WinID.UIPetHatchView, WinID.UIPetToyView, WinID.UIPetToyRewardView, WinID.UIPetToyUpgradeView,
            WinID.UIPetFriendMsgView, WinID.UIPetFriendInviteView);
        on.Jump(JumpType.Pet, JumpToPet);
        on.Property(PropertyNames.PetFeedExp, EventNames.PetFeedExpChanged);
        on.Reward(PropertyNames.PetFeedExp, new RewardKind { Scale = .9f });
        on.Property(PropertyNames.PetFeedEnergy, EventNames.PetFeedEnergyChanged);
    }

    /// <summary>
    /// OpenPet starts a routine of its own, so this one ends a frame later without waiting for the
    /// window.
    /// </summary>
    private static IEnumerator JumpToPet()
    {
        PetMgr.Instance.OpenPet();
        yield return null;
    }
}
