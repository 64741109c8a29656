/*
 * Shows how a payment ended, with a text, an icon and a sound. Show hands the data to the window
 * manager, OnOpen fills the window from it, and both buttons close it with IsCallbackHandler,
 * which comes back to the caller's callback.
 */
namespace Snoutkin.Client;

/// <summary>What the window about a payment shows; closing it calls back.</summary>
public sealed record PayResultData(bool IsSucc, string Description, Action<bool>? Callback, bool IsCallbackHandler);

/// <summary>Tells how a payment has ended that was made outside the game.</summary>
public sealed class PayResultPanel : UIWin
{
    [Child("Panel/CloseButton")] private Button _btnClose = null!;
    [Child("Panel/Content/Confirm")] private Button _btnConfirm = null!;
    [Child("Panel/Content/Text")] private Text _description = null!;
    [Child("Panel/Content/Icon")] private Image _statusIcon = null!;
    [FromTemplate] private List<Sprite> _icons = [];

    private PayResultData? _data;

    /// <summary>
    /// A close message other than true reaches the callback as false. What it gets is
    /// IsCallbackHandler, not whether the payment succeeded.
    /// </summary>
    public static void Show(PayResultData data) => UIManager.Open(WinID.PayResultPanel, data, msg => data.Callback?.Invoke(msg is true));

    protected override void OnAwake()
    {
        base.OnAwake();
        _btnClose.OnClick += CloseWithResult;
        _btnConfirm.OnClick += CloseWithResult;
    }

    private void CloseWithResult() => Close(_data?.IsCallbackHandler ?? false);

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        _data = openParams as PayResultData;
        _description.Content = _data?.Description ?? "";
        bool isSucc = _data?.IsSucc == true;
        // Icon 0 stands for success, 1 for failure; missing data counts as failure.
        _statusIcon.Sprite = _icons.ElementAtOrDefault(isSucc ? 0 : 1);
        AudioPlayer.Play(isSucc ? AudioNames.FuncUnlock : AudioNames.WheelButtonNotWork);
    }
}
