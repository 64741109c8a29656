using System.Collections;

namespace Snoutkin.Client;

public sealed class GlobalAssets
{
    public Template? CommonLoadingPrefab, LogoutLoadingPrefab;

    public IEnumerator PreloadOnStartup()
    {
        yield break;
    }

    public IEnumerator LoadGameGlobalAsset()
    {
        yield break;
    }

    public Sprite? GetAvatarOrPicFrameSprite(string name) => null;
}
