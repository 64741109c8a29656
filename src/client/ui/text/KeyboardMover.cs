using System.Collections;

namespace Snoutkin.Client;

/// <summary>Lifts a panel above the on-screen keyboard, and lowers it when that goes away.</summary>
public sealed class KeyboardMover : Component
{
    private const float MoveSeconds = 0.2f;
    private const int Above = 114;

    /// <summary>Taken off the rise.</summary>
    public int offset;
    public Node? root;

    /// <summary>Called before the rise is measured, to set the offset.</summary>
    public Action? OnSetOffset { get; set; }

    private int _height;
    private bool _keyboardVisible;
    private Routine? _cMove;

    /// <summary>In pixels of the screen. A desktop has its keyboard on the table.</summary>
    public static int KeyboardHeight => 0;

    protected override void Update()
    {
        bool visible = KeyboardHeight > 0;
        if (visible == _keyboardVisible)
            return;
        StopRoutine(_cMove);
        _cMove = StartRoutine(MoveUI(isDown: _keyboardVisible));
        _keyboardVisible = visible;
    }

    public IEnumerator MoveUI(bool isDown)
    {
        if (isDown)
        {
            yield return Yielders.GetWaitForSeconds(0.2f);
            MoveRoot(0, AudioNames.PanelHide);
            yield break;
        }
        if (OnSetOffset != null)
        {
            OnSetOffset();
            while (KeyboardHeight == 0)
                yield return null;
            yield return Yielders.GetWaitForSeconds(0.28f);
            int rise = (int)(KeyboardHeight / Utils.GetResolution().Y * Global.Canvas.Popup.Node.Height) + Above;
            _height = Math.Max(0, rise - offset);
        }
        MoveRoot(_height, AudioNames.PanelShow);
    }

    private void MoveRoot(float height, string sound)
    {
        if (!root.IsAlive())
            return;
        Tween.KillOf(root);
        root.MoveTo((0, height), MoveSeconds, Ease.Linear);
        AudioPlayer.Play(sound);
    }
}
