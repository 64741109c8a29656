/*
 * Runs a ticker over the tree: Show waits for news, then goes round the list without end, showing
 * one message a turn and sliding the line up to bring in the next. The popup's routine drives
 * Show, while InsertNewMsgs is called whenever news comes in; the two meet in topMessageList and
 * PlayingIndex. A message stays in the list after its turn, so the round starts over at the end.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>A line of news over the tree: what wishes have brought, and to whom.</summary>
public sealed class WishTopTips : Component
{
    private const float SecondsPerUnit = .015f, Gap = 10, ShortStay = 2, Up = 50;

    [Child] private Button _btn = null!;
    [Child("Self")] private Node _selfBgGO = null!;
    [Child("Entire")] private Node _entireBgGO = null!;
    [Child("Effect")] private Node _entireEffectGO = null!;
    [Child("Content")] private Node _contentTrans = null!;
    [Child("Content/Line")] private Node _moveTextRectTrans = null!;
    [Child("Content/Line/Now")] private Text _currentText = null!;
    [Child("Content/Line/Next")] private Text _nextText = null!;
    private readonly List<TopMessage> topMessageList = [];
    private Vec2 TextOriginPos;

    /// <summary>
    /// At -1 no message is playing and an insertion at PlayingIndex + 1 lands at 0; from then on it
    /// is an index into topMessageList.
    /// </summary>
    private int PlayingIndex = -1;

    protected override void Awake()
    {
        TextOriginPos = _moveTextRectTrans.AnchoredPosition;
        _btn.OnClick += static () => UIManager.Open(WinID.WishTreeRewardRanking);
    }

    /// <summary>Runs as long as the window that asks for it.</summary>
    public IEnumerator Show()
    {
        PlayingIndex = -1;
        Node.SetActive(false);
        _entireEffectGO.SetActive(false);
        while (topMessageList.Count == 0)
            yield return Yielders.GetWaitForSeconds(1);
        Node.SetActive(true);
        PlayingIndex = 0;
        while (true)
        {
            var message = topMessageList[PlayingIndex];
            // The last turn ended with the line slid up and the next text in view. Putting the
            // line back while that same message goes into _currentText keeps the jump from being
            // seen.
            _moveTextRectTrans.AnchoredPosition = TextOriginPos;
            (_currentText.Content, _nextText.Content) = (message.Content, GetNextMessage().Content);
            yield return SetBackground(message);
            yield return RunThrough();
            PlayingIndex = (PlayingIndex + 1) % topMessageList.Count;
            yield return MoveLine(new Vec2(_moveTextRectTrans.AnchoredPosition.X, Up), 1, Ease.OutQuad);
        }
    }

    private IEnumerator RunThrough()
    {
        // A text that fits has over <= Gap and just stays. With a width of 300, a text of 400
        // gives 110: the line runs to X = -110 in 1.65 seconds and back in as many.
        float over = _currentText.PreferredWidth + Gap - _contentTrans.Width;
        if (over <= Gap)
        {
            yield return Yielders.GetWaitForSeconds(ShortStay);
            yield break;
        }
        yield return MoveLine(new Vec2(-over, TextOriginPos.Y), over * SecondsPerUnit, Ease.Linear);
        yield return Yielders.GetWaitForSeconds(.5f);
        yield return MoveLine(TextOriginPos, over * SecondsPerUnit, Ease.Linear);
        yield return Yielders.GetWaitForSeconds(.1f);
    }

    private Tween MoveLine(Vec2 to, float seconds, Ease ease) =>
        Tween.Of(_moveTextRectTrans, to, seconds, () => _moveTextRectTrans.AnchoredPosition, place => _moveTextRectTrans.AnchoredPosition = place, ease);

    /// <summary>
    /// Wraps round at the end; a single message is its own successor.
    /// </summary>
    private TopMessage GetNextMessage() => topMessageList[(PlayingIndex + 1) % topMessageList.Count];

    private IEnumerator SetBackground(TopMessage message)
    {
        bool isEntire = message.Type == WishTreeTargetType.Entire;
        _selfBgGO.SetActive(!isEntire);
        _entireBgGO.SetActive(isEntire);
        if (!isEntire)
            yield break;
        // The effect shows if no other window covers the popup, but the pause is the same either
        // way.
        _entireEffectGO.SetActive(UIManager.Instance.GetTopWinID() == WinID.WishTreePopup);
        yield return Yielders.GetWaitForSeconds(ShortStay);
        _entireEffectGO.SetActive(false);
    }

    /// <summary>They come next.</summary>
    public void InsertNewMsgs(List<TopMessage> messages)
    {
        messages = messages.FindAll(static message => message.Content.Length > 0);
        if (messages.Count == 0)
            return;
        // Placed right after the message now playing, so _nextText, already written for this turn,
        // has to be replaced too.
        topMessageList.InsertRange(PlayingIndex + 1, messages);
        _nextText.Content = messages[0].Content;
    }
}
