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
        // The catalogue cannot tell: the popup of another frame may have asked for it a moment ago, and then it holds this one too.
        bool isSecond = frames[0].IsExchanged && !UserInfoMgr.exculdePicFrameIds.Contains(frames[0].SubKey);
        return RewardMgr.ShowWin(isSecond ? WinID.GotPicFrameTransEnergyPopup : WinID.GotPicFramePopup, frames, info);
    }
}
