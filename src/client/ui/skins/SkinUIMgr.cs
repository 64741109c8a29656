using System.Collections;

namespace Snoutkin.Client;

public enum SkinType { Image = 0, AssetBundle = 1 }

/// <summary>Which skins are in force.</summary>
public sealed class SkinUIData
{
    /// <summary>The table of skins has been loaded after the login.</summary>
    public bool IsLoad { get; set; }
}

public sealed class SkinUIMgr : MonoSingleton<SkinUIMgr>
{
    public SkinUIData Data { get; } = new();

    public string GetSkinName(string skinKey) => "";
    public bool CheckSkinValid(string skinKey) => false;
    public void SetActSkinNameCfg(string activity, string skinName) { }
    public SkinType GetSkinType(string skinKey) => SkinType.Image;
    public Sprite? GetSpriteFromImages(string skinKey, string spriteName) => null;

    public IEnumerator DownloadSkinUIBundle(string skinKey)
    {
        yield break;
    }

    public IEnumerator DownloadSkinUIImage(string skinKey)
    {
        yield break;
    }
}
