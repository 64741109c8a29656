namespace Snoutkin.Client;

/// <summary>Shows one picture of a skin, such as a title in the player's language.</summary>
public sealed class SkinUILocalizationImg : Component
{
    public string skinKey = "";
    [FromTemplate] private string _spriteName = "";
    private string _skinSpriteName = "";

    protected override void Start() => SetSkinTitle();

    public void SetSkinTitle()
    {
        _skinSpriteName = _spriteName;
        if (Get<Image>() is not { } image || SkinUIMgr.Instance.GetSprite(skinKey, _skinSpriteName) is not { } sprite)
            return;
        image.Sprite = sprite;
        image.SetNativeSize();
    }
}
