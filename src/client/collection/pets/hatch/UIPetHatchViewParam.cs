namespace Snoutkin.Client;

/// <param name="openPetView">Go on to the pets' room afterwards.</param>
public sealed class UIPetHatchViewParam(int petId, bool openPetView)
{
    public int PetId { get; } = petId;
    public bool openPetView { get; } = openPetView;
}
