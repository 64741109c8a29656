/*
 * Finds or loads the node for a quad tag and hangs it under the text. CreateHoldObject first asks
 * RichTextAssetsMgr for a known maker and otherwise chooses a loader by asset type. The object
 * cache answers at once, while the other loaders hand their image to TakePicture, perhaps after
 * the text has changed. A node that is accepted goes through Attach and stays hidden until Update
 * has placed it. The manager counts one user for each attached node, and ClearTags gives that
 * count back.
 */
using System.Collections;

namespace Snoutkin.Client;

// Where the pictures and objects between the letters come from.
public sealed partial class RichText
{
    private const string DynamicPath = "Assets/Exportables/Assets/RichTextImage/{0}";
    private const int DownloadSeconds = 20;

    /// <summary>
    /// Requests by asset id, handed back in when the same id is loaded again. They outlive a change
    /// of text and are released in OnDestroy.
    /// </summary>
    private readonly Dictionary<string, GameAssetRequest?> _iconAssetRequestDict = [];
    private ObjectCache? _assetHolder;

    /// <summary>
    /// The tag must already be in _quadInfoList, because TakePicture throws away pictures for tags
    /// that are not.
    /// </summary>
    private void CreateHoldObject(QuadTag tag)
    {
        // Without a holder the tag still gets its box, so the text keeps an empty space there.
        if (tag.assetId.Length == 0)
        {
            Debug.LogWarning("[RichText] AssetId is null or empty. Please check!");
            return;
        }
        // TryGetAsset has already counted this user, so the node goes straight to Attach;
        // FinishLoadQuadObject would count it a second time and the entry would outlive its users.
        if (RichTextAssetsMgr.Instance?.TryGetAsset(tag.assetId, tag.assetType, out var make) == true)
        {
            Attach(tag, make!());
            return;
        }
        switch (tag.assetType)
        {
            case QuadAssetTypes.ObjectCache: LoadAssetFromCache(tag); break;
            case QuadAssetTypes.DynamicalIcon: CoroutineProxy.Start(LoadAssetFromDynamic(tag)); break;
            case QuadAssetTypes.Url: LoadAssetFromUrl(tag); break;
            case QuadAssetTypes.GloablAssets: CoroutineProxy.Start(LoadAssetsFromGlobalAssets(tag)); break;
            default: Debug.LogWarning(StringUtils.Format("[RichText] Can't identify this asset type: {0}", tag.assetType)); break;
        }
    }

    private static Image CreateImageObject(Sprite? sprite)
    {
        var node = new Node("Image");
        node.SetActive(false);
        var image = (Image)node.Add(new Image { RaycastTarget = false, Sprite = sprite });
        image.SetNativeSize();
        return image;
    }

    /// <summary>
    /// Update skips a tag until both canShow and holderObject are set here.
    /// </summary>
    private void Attach(QuadTag tag, Node made)
    {
        (tag.canShow, tag.holderObject) = (true, made);
        made.SetActive(false);
        made.Name = tag.id;
        made.SetParent(Node);
        made.SetAsFirstSibling();
    }

    /// <summary>
    /// AddAsset counts a user whether or not the asset was known: when two tags load the same coin
    /// at once, the first adds it with a count of 1 and the second raises it to 2. Call this once
    /// for each node.
    /// </summary>
    private void FinishLoadQuadObject(QuadTag tag, Node made, Func<Node> makeAnother)
    {
        if (RichTextAssetsMgr.Instance?.AddAsset(tag.assetId, tag.assetType, makeAnother) == true)
            Debug.Log("[RichText] RichTextAssetsMgr AddAsset " + tag.assetId + " success");
        Attach(tag, made);
    }

    private void LoadAssetFromCache(QuadTag tag)
    {
        // Init runs only when the cache is first found; without one, the next call looks again.
        if (_assetHolder == null && (_assetHolder = Node.Get<ObjectCache>()) != null)
            _assetHolder.Init();
        Func<Node>? make = null;
        if (tag.subType == QuadTypes.Image)
        {
            if (_assetHolder?.GetSprite(tag.assetId) is { } sprite)
                make = () => CreateImageObject(sprite).Node;
        }
        else if (tag.subType == QuadTypes.Prefab)
        {
            if (_assetHolder?.Get(tag.assetId) is Template template)
                make = () => template.Create();
        }
        else
        {
            Debug.LogWarning(StringUtils.Format("[RichText] Can't identify this type: {0}", tag.subType));
            return;
        }
        // The first call makes this tag's own node; the maker itself is stored so that further
        // tags get nodes of their own.
        if (make != null)
            FinishLoadQuadObject(tag, make(), make);
        else
            Debug.LogWarning(StringUtils.Format("[RichText] Tag id {0} missing asset id {1} in AssetHolder. Please check.", tag.id, tag.assetId));
    }

    private IEnumerator LoadAssetFromDynamic(QuadTag tag)
    {
        // The name comes from a text: it may not lead anywhere else.
        if (!FileNames.IsPlain(tag.assetId))
            yield break;
        var image = CreateImageObject(null);
        // The request is null the first time an id is loaded; the callback then stores the one to
        // use next time.
        _iconAssetRequestDict.TryGetValue(tag.assetId, out var request);
        yield return Utils.SetDynamicSprite(image, StringUtils.Format(DynamicPath, tag.assetId), request, r => _iconAssetRequestDict[tag.assetId] = r, true);
        TakePicture(tag, image);
    }

    private void LoadAssetFromUrl(QuadTag tag)
    {
        string address = GameConfig.GetCdnImageUrl(I18NManager.Instance.QueryCdnImageUrl(tag.assetId), GameConfig.DefaultDirectoryName);
        // A failed download still makes an image, but one without a sprite, which TakePicture
        // destroys.
        DownloadHelper.DownloadTexture(address, texture => TakePicture(tag, CreateImageObject(texture == null ? null : Sprite.Of(texture))), DownloadSeconds);
    }

    private IEnumerator LoadAssetsFromGlobalAssets(QuadTag tag)
    {
        var image = CreateImageObject(null);
        yield return PropertyUtils.SetPropertyIcon(image, tag.assetId, 0);
        Debug.Log(image.Sprite != null ? "[RichText] GlobalAssets success" : "[RichText] GlobalAssets fail");
        TakePicture(tag, image);
    }

    /// <summary>A picture that had to be loaded. The text may say something else by now.</summary>
    private void TakePicture(QuadTag tag, Image image)
    {
        // Tags are compared by reference, so after a change of text even a tag with the same
        // markup is a new one and the late picture is dropped.
        if (image.Sprite is not { } sprite || !this.IsAlive() || !_quadInfoList.Contains(tag))
        {
            image.Node.Destroy();
            return;
        }
        FinishLoadQuadObject(tag, image.Node, () => CreateImageObject(sprite).Node);
        if (_displayText.Length == 0)
            return;             // still being put together
        // Now that the sprite's size is known, the box takes its shape: 40 by 20 at font size 24
        // gives width=2. Corner indexes stay right, since a box counts as one letter at any width.
        _displayText = FigureQuadTag(tag, _displayText);
        // The setter of this class would read the boxes as new markup and clear the tags, so the
        // base is set directly.
        base.Content = _displayText;
        SetVerticesDirty();
    }
}
