namespace Snoutkin.Client;

public sealed class ProfileFeature : IFeature
{
    public void Register(Features on)
    {
        on.Manager<AvatarFrameAssetsMgr>(10);
        on.Manager<UserInfoMgr>(31);
        on.Windows("UserProfile", WinID.OtherUserProfilePanel, WinID.ViewOrbellePanel, WinID.UserProfilePanel, WinID.StatisticsPanel,
            WinID.GotPicFramePopup, WinID.GotPicFrameTransEnergyPopup);
    }
}
