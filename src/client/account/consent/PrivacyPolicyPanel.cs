/*
 * Puts the consent question to the player and keeps the answer in the device's preferences, where
 * HasAgreed reads it back. OnAwake wires the buttons and OnOpen fills in the texts. Agreeing
 * stores 1 and closes the window with true; rejecting stores 0 and quits the game.
 */
namespace Snoutkin.Client;

/// <summary>Asks for consent to the privacy policy and the terms. Without it there is no game.</summary>
public sealed class PrivacyPolicyPanel : UIWin
{
    private const string Texts = "PrivacyPolicyAndServices.";

    [Child("Panel/CloseButton")] private Button _closeBtn = null!;
    [Child("Panel/Content/Agree")] private Button _agreeBtn = null!;
    [Child("Panel/Content/Reject")] private Button _rejectBtn = null!;
    [Child("Panel/Content/Agree/Text")] private Text _agreeTxt = null!;
    [Child("Panel/Content/Reject/Text")] private Text _rejectTxt = null!;
    [Child("Panel/Content/Tips")] private Text _linkTxt = null!;
    [Child("Panel/Content/Link")] private Button _linkBtn = null!;

    /// <summary>Asked for once on each device, before anybody logs in.</summary>
    public static bool HasAgreed => DevicePrefs.GetInt(PrefsKeys.AgreedPolicy) == 1;

    protected override void OnAwake()
    {
        base.OnAwake();
        // Hidden, so that the player has to use one of the two answer buttons.
        _closeBtn.Node.SetActive(false);
        _closeBtn.OnClick += CloseWithoutParam;
        _agreeBtn.OnClick += OnAgree;
        _rejectBtn.OnClick += OnReject;
        _linkBtn.OnClick += static () => Host.Current.OpenAddress(GameConfig.PrivacyPolicyUrl);
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        _agreeTxt.Content = Language.GetText(Texts + "Btn.Agree");
        _rejectTxt.Content = Language.GetText(Texts + "Btn.Reject");
        _linkTxt.Content = Language.GetText(Texts + "Tips");
    }

    private void OnAgree()
    {
        // Stored before closing, so that whoever waits for the window already finds HasAgreed
        // true.
        Keep(1);
        Close(true);
    }

    private static void OnReject()
    {
        Keep(0);
        Utils.QuitGame();
    }

    private static void Keep(int answer)
    {
        // A rejection overwrites an earlier 1, so HasAgreed is false again at the next start.
        DevicePrefs.SetInt(PrefsKeys.AgreedPolicy, answer);
        DevicePrefs.Save();
    }

    /// <summary>The back key is no answer.</summary>
    public override void HandlerForBackButton() { }
}
