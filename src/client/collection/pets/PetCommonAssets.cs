namespace Snoutkin.Client;

/// <summary>Pictures and clips that all pets share.</summary>
public sealed class PetCommonAssets : Component
{
    [Child("Elephant")] private Template _elephant = null!;

    /// <summary>A pet's figure with its clips; nothing for a pet that never leaves its room.</summary>
    public Template? GetPetPrefab(int petId) => petId == PetIds.Elephant ? _elephant : null;
}
