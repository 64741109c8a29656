namespace Snoutkin.Client;

/// <summary>The alpha textures of atlases, by the name of the atlas' own texture. They live as long as the process.</summary>
public static class OImageAlphaSpriteHolder
{
    private const string Ending = "_alpha";

    private static readonly Dictionary<string, Texture> _commonAlphaTextureHolderDic = [];

    public static Texture? GetAlphaTexture(string? atlasTextureName) =>
        atlasTextureName == null ? null : _commonAlphaTextureHolderDic.GetValueOrDefault(atlasTextureName);

    public static void AddAlphaTextureByName(string name, Texture? texture)
    {
        if (texture.IsAlive())
            _commonAlphaTextureHolderDic[name.Replace(Ending, "")] = texture;
    }

    public static void AddAlphaTexture(Texture? texture) => AddAlphaTextureByName(texture?.Name ?? "", texture);

    public static void RemoveAlphaTexture(Texture? texture)
    {
        if (texture.IsAlive())
            _commonAlphaTextureHolderDic.Remove(texture.Name.Replace(Ending, ""));
    }

    public static void Initialize(IEnumerable<Texture?> _listCommonAlphaTextures)
    {
        foreach (var texture in _listCommonAlphaTextures)
            AddAlphaTextureByName(texture?.Name.Replace(".png", "") ?? "", texture);
    }

    public static void Clear() => _commonAlphaTextureHolderDic.Clear();
}

/// <summary>Where atlases come in two textures. A desktop takes them whole.</summary>
public static class AlphaSplitSettings
{
    public const bool ALPHA_SPLIT_FOR_IOS = true;
    public const bool ALPHA_SPLIT_FOR_ANDROID = true;

    public static bool AllowAlphaSplitForCurrentPlatform() => false;
}
