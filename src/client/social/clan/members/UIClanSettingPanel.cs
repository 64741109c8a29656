/*
 * Fills the setup view from the player's own clan on opening and, on confirmation, sends the
 * chosen icon, join option and star to ClanMgr.
 */
namespace Snoutkin.Client;

/// <summary>The chief decides what the clan wears and whom it takes.</summary>
public sealed class UIClanSettingPanel : UIWin
{
    [Child("Panel/Content/Setup")] private ClanSetupView _setup = null!;
    [Child("Panel/Content/Confirm")] private Button _confirmBtn = null!;

    private ClanData? _data;

    protected override void OnAwake()
    {
        _confirmBtn.OnClick += Confirm;
        base.OnAwake();
    }

    protected override void OnOpen(object? openParams)
    {
        _data = ClanMgr.Instance.SelfClanData;
        if (_data is { } clan)
            _setup.Show(clan.icon, clan.joinOp, clan.joinStar);
        base.OnOpen(openParams);
    }

    private void Confirm()
    {
        // Name and notice go back as they were, since this call carries them too; the window
        // closes through the callback handed over here.
        if (_data is { } clan)
            ClanMgr.Instance.DoClanUpdate(clan.name, _setup.Icon, _setup.JoinOption, _setup.Star, clan.notice, 0, 0, CloseWithoutParam);
    }
}
