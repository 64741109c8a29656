using System.Collections;

namespace Snoutkin.Client;

public sealed partial class StealView
{
    private IEnumerator ShowUseSkillView(float delay) { yield break; }
    private static PetData? TakePickedPet() => null;
    private static void PlayPetDefenseStealIfNeed(Node container, Action callback) => callback();
    private static void PlayCatSkillAnimatIfNeed(Node container, Action callback) => callback();
}
