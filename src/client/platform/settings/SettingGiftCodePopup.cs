/*
 * Takes a typed code and exchanges it for a present. A click first rules out empty input, then
 * offers the text to GameDebuger, and then starts the exchange with the button locked until the
 * answer arrives.
 */
namespace Snoutkin.Client;

/// <summary>A present for a code.</summary>
public sealed class SettingGiftCodePopup : UIWin
{
    [Child("Panel/Content/Input")] private InputFieldEx _inputField = null!;
    [Child("Panel/Content/Exchange")] private Button _btnExchange = null!;
    [Child("Panel/Content/Like")] private Button _btnLike = null!;

    private bool _isLocked;

    protected override void OnAwake()
    {
        base.OnAwake();
        _btnLike.OnClick += OnBtnLikeClick;
        _btnExchange.OnClick += OnBtnExchangeClick;
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        // An exchange from an earlier opening may have left the button locked.
        SetLocked(false);
    }

    private static void OnBtnLikeClick() => Host.Current.OpenAddress(GameConfig.FanPageUrl);

    private void OnBtnExchangeClick()
    {
        string code = _inputField.Content;
        if (code.Length == 0)
        {
            TopTip.Show(Language.GetText("Settings.SettingGiftCode.InputTip"), 2);
            return;
        }
        // True means the text was taken as a command: the box is emptied and no exchange starts.
        if (GameDebuger.ExcuteCommand(code))
        {
            _inputField.Content = "";
            return;
        }
        SetLocked(true);
        // The present is shown even if the window closes first.
        CoroutineProxy.Start(GameGeneralMiniLogicMgr.Instance.GiftCodeExchange(code, _ => SetLocked(false)));
    }

    private void SetLocked(bool isLocked)
    {
        // The answer can come after the window is gone, and its button must then be left alone.
        if (_isLocked == isLocked || !this.IsAlive())
            return;
        _isLocked = isLocked;
        Utils.SetButtonLocked(_btnExchange, isLocked);
    }
}
