namespace Snoutkin.Client;

/// <summary>What the window about a payment shows; closing it calls back.</summary>
public sealed record PayResultData(bool IsSucc, string Description, Action<bool>? Callback, bool IsCallbackHandler);

public sealed class PayResultPanel : UIWin
{
    public static void Show(PayResultData data) => data.Callback?.Invoke(data.IsCallbackHandler);
}
