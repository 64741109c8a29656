/*
 * Offers to invite friends after a warrant has been used, showing its picture and how long it
 * lasts. Confirming hands the received dictionary on unchanged to ChooseFriendPanel, which reads
 * the same two keys.
 */
namespace Snoutkin.Client;

/// <summary>Asks whether friends shall hunt along.</summary>
public sealed class WantedInviteFriendsDialog : UIWin
{
    [Child("Panel/Content/Confirm")] private Button _confirmBtn = null!;
    [Child("Panel/Content/Icon")] private Image _icon = null!;
    [Child("Panel/Content/Tips1")] private Text _tipsText1 = null!;
    [Child("Panel/Content/Tips2")] private Text _tipsText2 = null!;
    private Dictionary<string, object>? _dict;

    protected override void OnAwake()
    {
        base.OnAwake();
        _confirmBtn.OnClick += () =>
        {
            UIManager.Open(WinID.ChooseFriendPanel, _dict);
            CloseWithoutParam();
        };
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        _dict = openParams as Dictionary<string, object>;
        // Both entries are needed, the player for the first text and the warrant for picture and
        // hours. If either is missing or of another type, the window closes at once.
        if (_dict?.GetValueOrDefault("userData") is not PlayerBaseData player || _dict.GetValueOrDefault("propsData") is not UserPropertyData warrant)
        {
            CloseWithoutParam();
            return;
        }
        _icon.Sprite = warrant.IconSprite;
        _tipsText1.Content = StringUtils.FormatLanguage("BadGuys.Warrant.InviteFriends.Tips1", player.Name);
        // HoursOf rounds up: 172800 seconds give 48 hours, 5000 give 2.
        _tipsText2.Content = StringUtils.FormatLanguage("BadGuys.Warrant.InviteFriends.Tips2", WarrantTerms.HoursOf(warrant));
    }
}
