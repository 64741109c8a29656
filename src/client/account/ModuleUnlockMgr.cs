namespace Snoutkin.Client;

public sealed class ModuleUnlockMgr : MonoSingleton<ModuleUnlockMgr>
{
    public bool IsUnlocked(string name) => true;
}
