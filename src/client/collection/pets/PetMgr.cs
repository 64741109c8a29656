using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

public sealed class PetMgr : MonoSingleton<PetMgr>
{
    public void SetFollowPetInfo(JToken? json) { }
    public bool HasPet() => false;
    public void OpenPet() => ComingTip.Show();
}
