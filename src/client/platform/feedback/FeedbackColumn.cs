/*
 * Builds chat bubbles from two templates and scrolls their list. Both kinds go through Add, which
 * fills the bubble, lays the column out at once and starts the scroll after a short delay.
 */
namespace Snoutkin.Client;

/// <summary>The bubbles of one conversation; the newest comes into view.</summary>
public sealed class FeedbackColumn : Component
{
    private const float ScrollDelay = .05f;
    private const float ScrollSeconds = .2f;

    [Child("List")] private Node _scrollRectTrans = null!;
    [Child("List/Content")] private Node _contentTrans = null!;
    [Child("Self")] private Template _selfMsgTemplate = null!;
    [Child("System")] private Template _systemMsgTemplate = null!;

    private Tween? _tween;

    public void Clear() => _contentTrans.DestroyChildren();

    public void AddOwn(string message, string time) => Add(_selfMsgTemplate, message, time).SetPlayerData(Global.UserData);

    public void AddSupport(string message, string time) => Add(_systemMsgTemplate, message, time);

    private FeedbackMsgItem Add(Template template, string message, string time)
    {
        var item = template.Create<FeedbackMsgItem>(_contentTrans);
        item.SetMessage(message, time);
        Layout.Now(Node);
        Utils.DelayCall(ScrollToEnd, ScrollDelay);
        return item;
    }

    private void ScrollToEnd()
    {
        // The column may be gone by the time the delayed call comes.
        if (!this.IsAlive())
            return;
        // Bubbles in quick succession would otherwise leave two tweens moving the same node.
        _tween?.Kill();
        // Content 900 high in a view of 600 moves to 300; content that fits stays where it is.
        float hidden = _contentTrans.Rect.Height - _scrollRectTrans.Rect.Height;
        if (hidden > 0)
            _tween = _contentTrans.MoveYTo(hidden, ScrollSeconds, Ease.OutSine);
    }
}
