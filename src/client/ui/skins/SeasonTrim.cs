namespace Snoutkin.Client;

/// <summary>
/// What a season lays over a part of a window: snow on its frame, bells on its ribbon. The picture is called like its node;
/// outside the seasons, and until it is here, there is none. Nor does it snow on windows before a summer's wheel: they dress together.
/// </summary>
[With(typeof(Image))]
public sealed class SeasonTrim : Component
{
    public const string SkinKey = "window";

    private Image _image = null!;

    protected override void Awake()
    {
        _image = Get<Image>()!;
        _image.RaycastTarget = false;
        this.Hear(EventNames.SkinUIDownloadComplete, _ => Dress());
    }

    protected override void OnEnable() => Dress();

    private static bool IsEarly => SkinUIMgr.Instance is { } skins && WheelMgr.Instance?.WheelView is { } wheel && wheel.IsAlive()
        && skins.GetSkinName(SkinKey) is { Length: > 0 } season && skins.GetSkinName("wheel") == season && wheel.Skin != season;

    private void Dress()
    {
        _image.Sprite = IsEarly ? null : SkinUIMgr.Instance?.GetSprite(SkinKey, Node.Name);
        _image.Enabled = _image.Sprite != null;
        if (_image.Type == ImageType.Simple)
            _image.SetNativeSize();
    }
}
