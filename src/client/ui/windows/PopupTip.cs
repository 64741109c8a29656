/*
 * Keeps at most one living bubble in _instance, made from a prefab on the Info layer when first
 * needed. Show fills it and lets it spring up, AutoHide waits and calls HideAnim, which shrinks
 * and destroys it.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>A single short message in a bubble, shown for two seconds.</summary>
public sealed class PopupTip : Component
{
    /// <summary>The bubble is as large as its words.</summary>
    private const float Border = 60, MinWidth = 200, MaxWidth = 560;

    private static PopupTip? _instance;

    [Child("Content")] private Node _content = null!;
    [Child("Content/Text")] private Text _msgTxt = null!;
    private Tween? _tween;

    public static void Show(string msg)
    {
        if (!_instance.IsAlive())
        {
            var tip = Global.Assets.PopupTipPrefab?.Create(Global.Canvas.Info.Node);
            _instance = tip?.Get<PopupTip>();
        }
        // Without the prefab, or without this component on it, the message is dropped silently.
        if (_instance == null)
            return;
        _instance.SetData(msg);
        _instance.ShowAnim();
    }

    public void SetData(string msg)
    {
        _msgTxt.Content = msg;
        // The text must be set before it is measured. A preferred width of 100 gives 160 and is
        // raised to 200; 600 gives 660 and is cut to 560.
        _content.Width = Math.Clamp(_msgTxt.PreferredWidth + Border, MinWidth, MaxWidth);
        _content.Height = _msgTxt.PreferredHeight + Border;
        StartRoutine(AutoHide());
    }

    private IEnumerator AutoHide()
    {
        yield return Yielders.GetWaitForSeconds(2);
        HideAnim();
    }

    public void ShowAnim()
    {
        _tween?.Kill();
        _content.Scale = 0.4f;
        _tween = _content.ScaleTo(1, 0.1f, Ease.OutSine);
    }

    public void HideAnim()
    {
        _tween?.Kill();
        _tween = _content.ScaleTo(0.2f, 0.2f).OnEnd(() =>
        {
            // Emptied only when the shrinking ends, so the next Show makes a new bubble.
            _instance = null;
            Node.Destroy();
        });
    }
}
