using System.Collections;

namespace Snoutkin.Client;

public sealed class ProfileFeature : IFeature
{
    public void Register(Features on)
    {
        on.Manager<AvatarFrameAssetsMgr>(10);
        on.Manager<UserInfoMgr>(31);
        on.Windows("UserProfile", WinID.OtherUserProfilePanel, WinID.ViewOrbellePanel, WinID.UserProfilePanel, WinID.StatisticsPanel,
            WinID.GotPicFramePopup, WinID.GotPicFrameTransEnergyPopup);
        on.Reward(PropertyNames.PicFrame, new RewardKind
        {
            Show = ShowGain, Icon = static (icon, item) => icon.SetHeadFrameIcon(item), Scale = .75f, Rank = 2, IsShownExchanged = true,
        });
    }

    private static IEnumerator ShowGain(RewardDisplayInfo info)
    {
        var frames = info.RewardData!.GetRewardItemList();
        int id = frames[0].SubKey;
        // Places in the clan championship are won again and again.
        bool isSecond = UserInfoMgr.Instance.IsOwnPicFrame(id) && !UserInfoMgr.exculdePicFrameIds.Contains(id);
        return RewardMgr.ShowWin(isSecond ? WinID.GotPicFrameTransEnergyPopup : WinID.GotPicFramePopup, frames, info);
    }
}
