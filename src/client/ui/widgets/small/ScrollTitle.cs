/*
 * Waits after SetText, compares the text's width with the mask's and leaves a title that fits
 * where it is. A longer one makes a first run from its present place, then endless rounds that
 * begin at the mask's width.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>A title that is longer than its window runs through it, again and again.</summary>
public sealed class ScrollTitle : Component
{
    private const float FirstWait = 1, FirstSeconds = 3, RoundSeconds = 6;

    [Child("Text")] private Text _text = null!;
    [Child] private Node _mask = null!;
    private Vec2 _defaultPos;
    private Routine? _showCorId;

    protected override void Awake() => _defaultPos = _text.Node.LocalPosition;

    protected override void OnDisable()
    {
        Tween.KillOf(_text.Node);
        _text.Node.LocalPosition = _defaultPos;
    }

    public void SetText(string content)
    {
        _text.Content = content;
        // Routine and tween must both go: the old routine would start further rounds, and its
        // tween would go on moving the new text.
        StopRoutine(_showCorId);
        Tween.KillOf(_text.Node);
        _showCorId = StartRoutine(Run());
    }

    private IEnumerator Run()
    {
        yield return Yielders.GetWaitForSeconds(FirstWait);
        float text = _text.Node.Width, mask = _mask.Width;
        Debug.Log(StringUtils.Format("textWidth:{0},maskWidth: {1}", text, mask));
        if (text <= mask)
            yield break;
        var node = _text.Node;
        yield return MoveOut(node, text + mask, FirstSeconds);
        while (true)
        {
            node.LocalPosition = (mask, 0);
            yield return MoveOut(node, text + mask, RoundSeconds);
        }
    }

    /// <summary>
    /// The way is a target, not a distance: text 300 and mask 200 end at -500, so a round from 200
    /// covers 700.
    /// </summary>
    private static Tween MoveOut(Node node, float way, float seconds) =>
        node.LocalMoveTo((-way, node.LocalPosition.Y), seconds, Ease.Linear);
}
