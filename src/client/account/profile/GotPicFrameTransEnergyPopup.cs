/*
 * Shows the frame won and the energy given for it, and starts the energy's reward display only
 * after the player confirms and the window is told to close.
 */
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>The player has won a frame a second time and gets energy for it.</summary>
public sealed class GotPicFrameTransEnergyPopup : UIWin
{
    [Child("Panel/Content/Confirm")] private Button _confirmBtn = null!;
    [Child("Panel/Content/Avatar")] private PlayerAvatar _avatar = null!;
    [Child("Panel/Content/Amount")] private Text _exchangeText = null!;

    /// <summary>0 for a frame that nobody knows.</summary>
    private long _energy;

    protected override void OnAwake() => _confirmBtn.OnClick += OnConfirm;

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        if (openParams is not List<RewardItemData> { Count: > 0 } rewards)
        {
            CloseWithoutParam();
            return;
        }
        var reward = rewards[0];
        _avatar.UpdateHead(Global.UserData.HeadDefaultId, Global.UserData.HeadUrl);
        _avatar.SetPicFrame(reward.SubKey);
        // The catalogue's energy per frame times the number won: 50 for each and 2 won gives 100.
        // A frame missing from the catalogue counts as 0, which leaves the text blank and makes
        // OnConfirm close the window without a reward display.
        _energy = (UserInfoMgr.Instance.GetPicFrameInfo(reward.SubKey)?.ExchangeEnergy ?? 0) * reward.Num;
        _exchangeText.Content = _energy > 0 ? _energy.ToString(CultureInfo.InvariantCulture) : "";
    }

    private void OnConfirm()
    {
        CloseWithoutParam();
        if (_energy <= 0)
            return;
        new RewardDisplayInfo(new RewardData(new RewardItemData(PropertyNames.Energy, _energy, _energy))).Display();
    }
}
