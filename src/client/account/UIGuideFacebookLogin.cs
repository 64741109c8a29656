/*
 * Shows the coming tip once its coroutine is first advanced, then ends in the same step without
 * opening a window.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>Asks a guest to link an account.</summary>
public sealed class UIGuideFacebookLogin : UIWin
{
    public sealed record OpenParam(int CancelLoginType, bool IsToBindPlatform, string Source, string ActionType, string BindingType);

    public static IEnumerator Show(OpenParam param, Action<object?>? onClose)
    {
        ComingTip.Show();
        yield break;
    }
}
