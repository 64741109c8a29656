namespace Snoutkin.Client;

/// <summary>The page of a theme: its banner, and its packs in the theme's colours.</summary>
public sealed class ThemePackTabContent : Component
{
    [Child("Banner")] private Image _bannerImage = null!;
    [Child("List")] private VirtualList _virtualList = null!;
    [FromTemplate] private List<Sprite> _bannerSpriteList = [], _itemSpriteList = [];

    private Sprite? _itemSprite;
    private ThemePackTabInfo? _info;

    protected override void Awake() => _virtualList.OnRequestItem = OnRequestItem;

    public void SetContent(ThemePackTabInfo info)
    {
        _info = info;
        SetSprite();
        _virtualList.Rebuild(info.packList.Count);
    }

    /// <summary>A theme without pictures of its own borrows those before it.</summary>
    private void SetSprite()
    {
        _bannerImage.Sprite = Find(_bannerSpriteList, "Banner") ?? _bannerImage.Sprite;
        _itemSprite = Find(_itemSpriteList, "Item") ?? _itemSprite;
    }

    private Sprite? Find(List<Sprite> sprites, string name) => sprites.Find(sprite => sprite.Name.Split('/')[^1] == name + _info!.Id);

    private void OnRequestItem(VirtualListItem item) => item.gameObject.Get<ThemePackItem>()!.SetItem(_info!.packList[item.Index], _itemSprite);
}
