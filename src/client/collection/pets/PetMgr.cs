using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

public sealed class PetMgr : MonoSingleton<PetMgr>
{
    /// <summary>Null until the server has told about the pets.</summary>
    public PetRuntimeData? Data { get; private set; }

    public void SetFollowPetInfo(JToken? json) { }
    public bool HasPet() => false;

    /// <summary>0 while no pet follows the player.</summary>
    public int FollowPetID => 0;
    public void OpenPet() => ComingTip.Show();
}

/// <summary>The player's pets as they are now.</summary>
public sealed class PetRuntimeData
{
    private readonly Dictionary<int, PetData> _pets = [];

    public int FollowPetID { get; set; }

    /// <summary>Nothing for a number without a pet.</summary>
    public PetData? GetPetData(int petId) => _pets.GetValueOrDefault(petId);
}
