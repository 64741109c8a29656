namespace Snoutkin.Client;

public sealed class ShieldSkinFeature : IFeature
{
    public void Register(Features on)
    {
        on.Manager<ShieldSkinMgr>(16);
        on.Windows("ShieldSkin", WinID.UIShieldSkin, WinID.UIShieldSkinInfo, WinID.UIGainShieldSkin, WinID.UIShieldSkinNotice,
            WinID.UIGainShieldSkinTransEnergy, WinID.UIShieldSkinChangeMask, WinID.UIShieldSkinRewardInfo);
        on.Jump(JumpType.ShieldSkin, UIShieldSkin.Show);
    }
}
