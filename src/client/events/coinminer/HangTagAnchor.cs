/*
 * Lowers a swinging tag on a rope into view above a window and pulls it up again. The hanging item
 * is made from its template at first use, by whichever comes first of Awake, Update, ShowTag or
 * HideTag. Showing and hiding animate the item's SizeDelta, while Update turns its rotation along
 * a sine of the game time. Init hands over the window, which ShowTag measures, and the action that
 * a tap runs.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>A tag on a rope that comes down from above and swings there until it is tapped or pulled up.</summary>
public sealed class HangTagAnchor : Component
{
    private const float SlideSeconds = .4f, Swing = 8, SwingSpeed = 2;

    [Child("Hanging")] private Template _tagTemplate = null!;
    [FromTemplate] private Sprite? _tagSprite;
    [FromTemplate] private Sprite? _ropeSprite;

    /// <summary>Lets the shown tag hang lower.</summary>
    [FromTemplate] private float _showOffsetY;
    private Node? _item, _tagRect;
    private Node? _winRect;
    private Action? _onClickAction;

    /// <summary>A window may hide the tag before this component is alive.</summary>
    private Node _itemRectTrans => _item ??= LoadItem();
    /// <summary>
    /// Minus the tag's own height, so LoadItem must find the tag and swap its sprite, which may
    /// resize it, before reading this.
    /// </summary>
    private Vec2 Retracted => (0, -(_tagRect?.Height ?? 0));

    protected override void Awake() => _ = _itemRectTrans;

    private Node LoadItem()
    {
        var item = _tagTemplate.Create(Node);
        _tagRect = item.Find("Tag")!;
        _tagRect.Get<Button>()!.OnClick += OnClickTag;
        Replace(_tagRect, _tagSprite);
        Replace(item.Find("Rope"), _ropeSprite);
        item.SizeDelta = Retracted;
        return item;
    }

    private static void Replace(Node? part, Sprite? sprite)
    {
        if (sprite == null || part?.Get<Image>() is not { } image)
            return;
        image.Sprite = sprite;
        image.SetNativeSize();
    }

    public void Init(Node winRect, Action onClick) => (_winRect, _onClickAction) = (winRect, onClick);

    protected override void Update() => _itemRectTrans.Rotation = Swing * MathF.Sin((float)GameTime.Now * SwingSpeed);

    public IEnumerator ShowTag(float delay)
    {
        if (delay > 0)
            yield return Yielders.GetWaitForSeconds(delay);
        Node.SetAsLastSibling();
        _itemRectTrans.Rotation = 0;
        // Half of what the canvas has over the window: heights 1280 and 1000 give 140. Without
        // Init the window counts as 0.
        float above = (Global.Canvas.Popup.Node.Height - (_winRect?.Height ?? 0)) / 2;
        yield return _itemRectTrans.SizeTo((0, _showOffsetY + above), SlideSeconds, Ease.OutBack);
    }

    public IEnumerator HideTag()
    {
        // A showing tween that still runs would pull the size the other way.
        Tween.KillOf(_itemRectTrans);
        yield return _itemRectTrans.SizeTo(Retracted, SlideSeconds, Ease.InBack);
    }

    private void OnClickTag() => _onClickAction?.Invoke();
}
