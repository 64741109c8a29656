/*
 * Collects a name and the choices of ClanSetupView and asks ClanMgr to found the clan.
 * ClanNameRules checks the name and the diamonds first; the window closes and the player enters
 * the clan only in the request's callback.
 */
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>Founds a clan for diamonds.</summary>
public sealed class UIClanCreatePanel : UIWin
{
    [Child("Panel/Content/Input")] private InputField _inputField = null!;
    [Child("Panel/Content/Setup")] private ClanSetupView _setup = null!;
    [Child("Panel/Content/Create")] private Button _createBtn = null!;
    [Child("Panel/Content/Create/Price/Cost")] private Text _costText = null!;

    private static ClanConfig Config => ClanMgr.Instance.Config;

    protected override void OnAwake()
    {
        _createBtn.OnClick += Create;
        base.OnAwake();
        // Another clan has taken the player in meanwhile.
        this.Hear(EventNames.ClanInfoChangeEvent, _ => CloseWithoutParam());
    }

    protected override void OnOpen(object? openParams)
    {
        _costText.Content = Config.CreateClanCost.ToString(CultureInfo.InvariantCulture);
        // The badge already chosen is passed back in and survives reopening, while the joining
        // rule and the stars start over.
        _setup.Show(_setup.Icon, joinOption: 1, star: 0, Config.StarConfig);
        base.OnOpen(openParams);
    }

    private void Create()
    {
        // The name is trimmed here and below alike, so outer spaces neither count towards the
        // length nor get sent. Check tells the player the reason itself.
        if (!ClanNameRules.Check(_inputField.Content.Trim(), Config.CreateClanCost))
            return;
        ClanMgr.Instance.DoCreateClan(_inputField.Content.Trim(), _setup.Icon, _setup.JoinOption, _setup.Star, 0, 0, () =>
        {
            CloseWithoutParam();
            ClanJump.EnterOwnClan();
        });
    }
}
