using System.Collections;

namespace Snoutkin.Client;

/// <summary>Draws one part of an island as its level and state want it.</summary>
public sealed partial class IslandPartView : Component
{
    private const float SmokeStep = 16;

    [Child("Image")] private Image _image = null!;
    [Child("Rubble", Optional = true)] private Node? _rubble = null;
    [Child("Mark")] private Node _mark = null!;
    private IslandPartData? _partData;
    private IslandAssetHelper? _islandAssetHelper;
    private Node? _damageSmokeGo;
    private ShakeAnimator _shakeAnim = null!;

    /// <summary>Where smoke, tools and shells go.</summary>
    public Node Mark => _mark;
    public Vec2 MarkPosition => _mark.Position;

    protected override void Awake()
    {
        _image.Node.SetActive(false);
        _shakeAnim = Node.GetOrAdd<ShakeAnimator>();
    }

    public Image GetImage() => _image;

    public void SetAssetHelper(IslandAssetHelper helper) => _islandAssetHelper = helper;

    public void SetIslandPartData(IslandPartData partData)
    {
        _partData = partData;
        RefreshView();
    }

    public void RefreshView() => CoroutineProxy.Start(SetPartView(null));

    /// <param name="callback">Only called when there is something to see.</param>
    public IEnumerator SetPartView(Action? callback)
    {
        _rubble?.SetActive(_partData?.IsDestroyed == true);
        if (_partData is not { IsStanding: true } part)
        {
            RemoveDamageSmoke();
            _image.Node.SetActive(false);
            yield break;
        }
        string name = part.PictureName;
        Sprite? picture = null;
        if (_islandAssetHelper != null)
            yield return _islandAssetHelper.LoadIslandPart(name, sprite => picture = sprite);
        // While the picture was on its way, an attack or a build may have changed the part.
        if (!this.IsAlive() || _partData is not { IsStanding: true } now || now.PictureName != name)
            yield break;
        if (picture != null)
        {
            _image.Sprite = picture;
            _image.Node.SetActive(true);
            _image.SetNativeSize();
        }
        if (!now.IsBroken)
            RemoveDamageSmoke();
        else if (!_damageSmokeGo.IsAlive())
            AddDamageSmoke(now);
        callback?.Invoke();
    }

    private void AddDamageSmoke(IslandPartData part)
    {
        _damageSmokeGo = Global.Assets.IslandDamageSmoke?.Create(_mark);
        // What has just been begun is low. The airship hangs in the air.
        if (_damageSmokeGo != null && part.Type != IslandPartType.Airship)
            _damageSmokeGo.AnchoredPosition -= (0, (IslandPartData.MaxLevel - part.Lv) * SmokeStep);
        _mark.SetAsFirstSibling();
    }

    private void RemoveDamageSmoke()
    {
        _damageSmokeGo?.Destroy();
        _damageSmokeGo = null;
    }

    public void Shake()
    {
        if (_partData is { IsStanding: true } part)
            _shakeAnim.ShakeRotateAndMove((int)part.Type);
    }
}
