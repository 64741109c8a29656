namespace Snoutkin.Client;

public sealed class PetMgr : MonoSingleton<PetMgr>;
