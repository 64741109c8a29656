/*
 * Queues messages about winners and scrolls through them one at a time. OnNewMessage adds to
 * _msgList and starts Show for the first; Show works until the list is empty and then switches the
 * node off. Init has to supply the icon lookup first, or the patterns have no picture.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>Tells of others' luck, one after the other.</summary>
public sealed class ScratchCardBroadcastPage : Component
{
    private const float Rest = 2, ScrollSeconds = .5f;

    [Child] private ScrollView _scroll = null!;
    [Child("Content/Text")] private Text _text = null!;
    [Child("Content/Pattern")] private Image _patternImage = null!;
    /// <summary>
    /// The entry at 0 is the one on show and is removed only after its time. A count of 1 after
    /// adding therefore means that no Show is running, and a message that comes during the last
    /// wait is still shown.
    /// </summary>
    private readonly List<ScratchCardBroadcast> _msgList = [];
    private Func<int, Sprite?> _getPatternIconSpriteDelegate = static _ => null;

    public void Init(Func<int, Sprite?> getPatternIconSprite)
    {
        _getPatternIconSpriteDelegate = getPatternIconSprite;
        Node.SetActive(false);
        _msgList.Clear();
    }

    /// <summary>A window that was closed meanwhile begins anew.</summary>
    protected override void OnDisable()
    {
        _msgList.Clear();
        Node.SetActive(false);
    }

    /// <summary>Called by the window: switched off until then, the page could not say when it is over.</summary>
    public void OnNewMessage(object? args)
    {
        if (args is not ScratchCardBroadcast message || Node.Parent is not { IsActive: true })
            return;
        _msgList.Add(message);
        if (_msgList.Count != 1)
            return;
        Node.SetActive(true);
        StartRoutine(Show());
    }

    private IEnumerator Show()
    {
        while (_msgList.Count > 0)
        {
            var win = _msgList[0];
            _text.Content = StringUtils.FormatLanguage("ScratchCard.Broadcast.InnerContent1", win.Name);
            _patternImage.Sprite = _getPatternIconSpriteDelegate(win.PatterId);
            // The new text changes the width, so the layout is done before the scroll goes back to
            // its start.
            if (_scroll.Content is { } content)
                Layout.Now(content);
            _scroll.HorizontalNormalizedPosition = 0;
            yield return Yielders.GetWaitForSeconds(Rest);
            Tween.Of(_scroll, 1, ScrollSeconds, () => _scroll.HorizontalNormalizedPosition, v => _scroll.HorizontalNormalizedPosition = v);
            yield return null;
            // The tween is not waited for: its half second is part of these 2, so a message takes
            // about 4 seconds.
            yield return Yielders.GetWaitForSeconds(Rest);
            _msgList.RemoveAt(0);
        }
        Node.SetActive(false);
    }
}
