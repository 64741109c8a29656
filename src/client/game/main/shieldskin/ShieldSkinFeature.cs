/*
 * Registers the skin manager, its windows, the jump to the collection and the way a won skin is
 * displayed. For a reward, ShowGain picks the window by whether the skin is already owned.
 */
using System.Collections;

namespace Snoutkin.Client;

public sealed class ShieldSkinFeature : IFeature
{
    public void Register(Features on)
    {
        on.Manager<ShieldSkinMgr>(16);
        on.Windows("ShieldSkin", WinID.UIShieldSkin, WinID.UIShieldSkinInfo, WinID.UIGainShieldSkin, WinID.UIShieldSkinNotice,
            WinID.UIGainShieldSkinTransEnergy, WinID.UIShieldSkinChangeMask, WinID.UIShieldSkinRewardInfo);
        on.Jump(JumpType.ShieldSkin, WinID.UIShieldSkin);
        on.Reward(PropertyNames.ShieldSkin, new RewardKind
        {
            Show = ShowGain, Icon = static (icon, item) => icon.SetShieldSkinIcon(item), Tips = static param => UIShieldSkinRewardInfo.Show(param.Reward.SubKey),
            Scale = .7f, Rank = 1,
        });
    }

    private static IEnumerator ShowGain(RewardDisplayInfo info)
    {
        var skins = info.RewardData!.GetRewardItemList();
        // Asked before OnGainShieldSkin below, which makes the skin owned; afterwards a new skin
        // would look like a duplicate.
        if (ShieldSkinMgr.Instance.IsOwenShield(skins[0].SubKey))
        {
            // This window expects the whole list, from which it reads the energy; the other one
            // expects only the skin's number.
            yield return RewardMgr.ShowWin(WinID.UIGainShieldSkinTransEnergy, skins, info);
            yield break;
        }
        yield return RewardMgr.ShowWin(WinID.UIGainShieldSkin, skins[0].SubKey, info);
        ShieldSkinMgr.Instance.OnGainShieldSkin(skins[0]);
    }
}
