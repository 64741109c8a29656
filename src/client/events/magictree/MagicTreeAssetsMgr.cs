namespace Snoutkin.Client;

public sealed class MagicTreeAssetsMgr : MonoSingleton<MagicTreeAssetsMgr>
{
    public string SkinId => "";
    public string UseSkinId => "1";
}
