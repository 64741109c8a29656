/*
 * Asks for a confirmation beside an animated diamond. Text, buttons and closing come from
 * UICommonDialogBase, and OnOpen adds only the animation.
 */
namespace Snoutkin.Client;

/// <summary>Asks before diamonds are spent.</summary>
public sealed class UICommonDialogDiamond : UICommonDialogBase
{
    [Child("Panel/Content/Diamond")] private ClipPlayer _skeleton = null!;

    /// <summary>Another animation than the usual one.</summary>
    public string animat = "";

    public static void Show(UICommonDialogDiamondParam? param = null, Action<object?>? closeCallback = null) =>
        Open(WinID.UICommonDialogDiamond, param ?? new UICommonDialogDiamondParam(0), closeCallback);

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        // Read at opening, so a change to animat while the dialog stands open has no effect until
        // the next one.
        if (animat.Length > 0)
        {
            _skeleton.Play(animat, loop: true);
            return;
        }
        _skeleton.Play("out");
        // Queued, so the loop begins when "out" has ended.
        _skeleton.Queue("loop", loop: true);
    }
}
