using System.Collections;

namespace Snoutkin.Client;

public sealed class MagicTreeAssetsMgr : MonoSingleton<MagicTreeAssetsMgr>
{
    public string SkinId { get; set; } = "";
    public string UseSkinId => "1";

    public IEnumerator DownloadMagicTreeSkin(string skinId, Action<bool>? callback, int priority, int retryTimes)
    {
        callback?.Invoke(false);
        yield break;
    }

    public IEnumerator LoadMagicTreeSpriteatlas(Action<SpriteAtlas?> callback) =>
        GlobalAssets.LoadAsset($"Remote/MagicTree/{UseSkinId}/MagicTree", callback);
}
