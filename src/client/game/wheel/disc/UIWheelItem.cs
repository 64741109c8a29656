/*
 * Turns a slot's data into at most two parentless nodes, a label and an icon, which the caller
 * then places. They go to a callback instead of being returned, because localized words and the
 * shield are loaded as assets first. CreateWheelItem branches on the slot's kind: amounts are
 * drawn at once, words pass through CreateLangItem, and event scores wait in a coroutine until
 * there is something to show. CopyPictures stands apart from this and duplicates a tree of nodes
 * that already exists.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>Makes what stands on a slot of the wheel: a label, and for most kinds an icon.</summary>
public static partial class UIWheelItem
{
    private const string SkinKey = "wheelScore";

    /// <param name="callback">Called once with label and icon, maybe later; either can be missing.</param>
    /// <param name="isWanted">Ends the wait for pictures that nobody needs any more.</param>
    public static void CreateWheelItem(WheelItemData itemData, Action<Node?, Node?> callback, Func<bool>? isWanted = null)
    {
        switch (itemData.EventType)
        {
            case WheelEventType.Money:
                callback(GetMoneyItem(itemData.Value), null);
                break;
            case WheelEventType.StarMutiple:
                callback(GetStarMutipleItem(itemData.Value), null);
                break;
            case WheelEventType.Steal:
                // The icon is made only once the word has loaded, so both reach the callback in
                // the same call.
                CreateLangItem("Steal", label => callback(label, CreateIconItem("EventIconSteal")));
                break;
            case WheelEventType.Attack:
                CreateLangItem("Attack", label => callback(label, CreateIconItem("EventIconAttack")));
                break;
            case WheelEventType.Energy:
                CreateLangItem("Energy", label => callback(label, CreateIconItem("EventIconEnergy")));
                break;
            case WheelEventType.Shield:
                // Two loads run one after the other: the shield is asked for inside the label's
                // callback, so that a single call can deliver both.
                CreateLangItem("Shield", label => CreateShieldItem(icon => callback(label, icon)));
                break;
            case WheelEventType.WheelScore1 or WheelEventType.WheelScore2 or WheelEventType.WheelScore3:
                CoroutineProxy.Start(CreateItemView(itemData.EventType, callback, isWanted));
                break;
            default:
                Debug.LogWarning($"[UIWheelItem] slot {itemData.RewardId} has the unknown kind \"{itemData.EventType}\"");
                // An unknown kind still gets its answer, with neither label nor icon, so a caller
                // that waits for the slot is not left hanging.
                callback(null, null);
                break;
        }
    }

    private static void CreateLangItem(string langTextName, Action<Node?> callback) => GameAssetsManager.LoadAsset<Sprite>(
        "Variants/Localization/" + Language.CurrentLanguage + "/Sprites/" + langTextName,
        assets => callback(CreateLabel(assets.FirstOrDefault())));

    /// <summary>
    /// The shield is a whole template instead of a single sprite, hence its own loader. If nothing
    /// was loaded, the icon is null and the label is delivered alone.
    /// </summary>
    private static void CreateShieldItem(Action<Node?> callback) => GameAssetsManager.LoadAsset<Template>(
        "Assets/WheelCommon/EventIconShieldItem", assets => callback(assets.FirstOrDefault()?.Create()));

    /// <summary>The event's own words come with its skin, which may still be on its way.</summary>
    private static IEnumerator CreateItemView(string kind, Action<Node?, Node?> callback, Func<bool>? isWanted)
    {
        Node? label;
        // Asks again every half second until a label can be made. Without isWanted the comparison
        // with false does not hold, so the wait then ends only with a label.
        while ((label = CreateScoreLabel(kind)) == null)
        {
            // Leaves without calling back: whoever says the slot is no longer wanted gets no
            // nodes.
            if (isWanted?.Invoke() == false)
                yield break;
            yield return Yielders.GetWaitForSeconds(0.5f);
        }
        callback(label, CreateIconItem("EventIcon" + kind));
    }

    /// <summary>An event without a skin says with a figure what the slot scores.</summary>
    private static Node? CreateScoreLabel(string kind)
    {
        // The last character of the kind picks the word, so "WheelScore2" takes "WheelScoreWord2".
        // While the skin has a name but not yet this sprite, the result is null and CreateItemView
        // tries again.
        if (SkinUIMgr.Instance.GetSkinName(SkinKey).Length > 0)
            return CreateLabel(SkinUIMgr.Instance.GetSpriteFromImages(SkinKey, "WheelScoreWord" + kind[^1]));
        // A score of zero or less counts as not known yet and also leads to another try.
        if (NewWheelEventMgr.Instance.GetWheelEventScore(NewWheelEventMgr.KindOf(kind)) is not (> 0 and var points))
            return null;
        var label = new Node("Score");
        label.Add<Group>();
        CreateUI(label, points);
        return label;
    }

    private static Node? CreateLabel(Sprite? sprite)
    {
        if (sprite == null)
            return null;
        var label = CreateImageGo(sprite);
        label.Add<Group>();
        return label;
    }

    private static Node? CreateIconItem(string spriteName)
    {
        var sprite = Global.Assets.GetWheelCommonSprite(spriteName);
        // While the activity has time left, its skin's picture takes precedence. If the skin has
        // none, the common sprite found above stays in use.
        if (spriteName.StartsWith("EventIconWheelScore", StringComparison.Ordinal) && ActivityCenterMgr.Instance.GetActivityData(SkinKey) is { LeftSecond: > 0 })
            sprite = SkinUIMgr.Instance.GetSpriteFromImages(SkinKey, spriteName) ?? sprite;
        return sprite == null ? null : CreateImageGo(sprite);
    }

    public static Node CreateImageGo(Sprite sprite)
    {
        var node = new Node(sprite.Name);
        var image = node.Add<Image>();
        // The picture is only decoration and must not catch touches meant for what lies beneath
        // it.
        image.RaycastTarget = false;
        image.Sprite = sprite;
        image.SetNativeSize();
        return node;
    }

    /// <summary>The same pictures at the same places below another node.</summary>
    public static Node CopyPictures(Node from, Node parent)
    {
        var copy = new Node(from.Name, parent)
        {
            Pivot = from.Pivot, SizeDelta = from.Size, LocalPosition = from.LocalPosition, Rotation = from.Rotation, Scale = from.Scale,
        };
        // Only pictures are carried over. Other components, such as a Group and the alpha set on
        // it, do not come along, and the copy ignores touches whatever the source did.
        if (from.Get<Image>() is { } picture)
        {
            var image = copy.Add<Image>();
            (image.Sprite, image.Color, image.RaycastTarget) = (picture.Sprite, picture.Color, false);
        }
        foreach (var child in from.Children)
            CopyPictures(child, copy);
        return copy;
    }
}
