/*
 * Renames the player's own clan for diamonds. OnOpen takes the clan from ClanMgr, and Confirm
 * checks the name with ClanNameRules before sending it; the local copies change and the window
 * closes only in the callback.
 */
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>A new name for the clan, for diamonds.</summary>
public sealed class UIClanChangeNamePanel : UIWin
{
    [Child("Mascot")] private ClipPlayer _snoutAnimation = null!;
    [Child("Panel/Content/Input")] private InputField _inputField = null!;
    [Child("Panel/Content/Confirm")] private Button _confirmBtn = null!;
    [Child("Panel/Content/Confirm/Price/Cost")] private Text _costText = null!;

    private ClanData? _data;

    private static long Cost => ClanMgr.Instance.Config.ChangeNameCostMoney;

    protected override void OnAwake()
    {
        base.OnAwake();
        _confirmBtn.OnClick += Confirm;
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        _data = ClanMgr.Instance.SelfClanData;
        _snoutAnimation.Play("happy");
        _costText.Content = Cost.ToString(CultureInfo.InvariantCulture);
    }

    private void Confirm()
    {
        string name = _inputField.Content.Trim();
        // The clan is tested first, so without one the player gets neither a tip nor an offer of
        // diamonds.
        if (_data is not { } clan || !ClanNameRules.Check(name, Cost))
            return;
        // The update carries the whole setup, so the values that stay are passed back as they are.
        ClanMgr.Instance.DoClanUpdate(name, clan.icon, clan.joinOp, clan.joinStar, clan.notice, 0, 0, () =>
        {
            // The name is written before the event, since listeners redraw from the data.
            Global.UserData.FamilyName = clan.name = name;
            EventCenter.Invoke(EventNames.ClanInfoUpdateEvent);
            CloseWithoutParam();
        });
    }
}
