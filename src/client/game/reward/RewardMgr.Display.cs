using System.Collections;

namespace Snoutkin.Client;

// Which window shows what. Each ends its request when the player has seen it; only then the next one comes.
public sealed partial class RewardMgr
{
    private const float LongestAfterglow = 1.5f;

    private static IEnumerator Display(RewardDisplayInfo info)
    {
        var items = info.RewardData!.GetRewardItemList();
        var first = items[0];
        switch (first.PropertyName)
        {
            case PropertyNames.LuckyBox:
                yield return ShowWin(WinID.LuckyBoxRewardPanel, info, info);
                yield return Wait.While(static () => UIManager.Instance.IsWinOpened(WinID.LuckyBoxRewardPanel));
                yield break;
            case PropertyNames.GuardCardBox:
                yield return ShowWin(WinID.UIGuardCardBoxAnimation, info.RewardData, info);
                yield break;
            case PropertyNames.SeasonBox:
                yield return ShowWin(WinID.UISeasonCardBoxAnimation, info.RewardData, info);
                yield break;
            case PropertyNames.GuardCard:
                yield return ShowWin(WinID.UIGuardCardBoxAnimation, new RewardData(BoxOf(info.GetRewardsByType(PropertyNames.GuardCard))), info);
                yield break;
            case PropertyNames.RandomDiamondCard:
                yield return ShowDiamondCard(first, info);
                yield break;
            case var key when IsMagicCardType(key):
                yield return ShowWin(WinID.GainGuardMagicCardPanel, info.RewardData, info,
                    static () => ActivityCenterMgr.Instance.GetActivityData(ActivityName.Guard)?.SetNoticeStatus(true));
                yield break;
            case PropertyNames.PicFrame:
                yield return ShowWin(IsSecondFrame(first.SubKey) ? WinID.GotPicFrameTransEnergyPopup : WinID.GotPicFramePopup, items, info);
                yield break;
            case PropertyNames.ShieldSkin:
                yield return ShowShieldSkin(first, info);
                yield break;
        }
        if (info.IsMultipleRewardAnimat)
            yield return ShowPages(info);
        else if (info.IsForceCollectAnimat)
            yield return CommonAnimationHelper.Instance.PlayCollectEffect(items, () => info.Finish());
        else if (items.Count != 1 || info.IsForcePlyBoxAnimat)
            yield return ShowBox(info);
        else
            yield return ShowSingle(info);
    }

    /// <summary>Opens a window whose closing ends the show. One that cannot be made must not hold up all that waits behind it.</summary>
    private static IEnumerator ShowWin(WinID id, object args, RewardDisplayInfo info, Action? onClose = null)
    {
        bool isClosed = false;
        yield return UIManager.Instance.OpenWin(id, _ =>
        {
            isClosed = true;
            info.Finish();
            onClose?.Invoke();
        }, args);
        if (isClosed || UIManager.Instance.IsWinOpened(id))
            yield break;
        Debug.LogWarning($"[RewardMgr] window {id} did not open, its reward is shown in the common one");
        yield return ShowSingle(info);
    }

    private static IEnumerator ShowSingle(RewardDisplayInfo info)
    {
        yield return UIManager.Instance.OpenWin(WinID.SingleRewardPopup, null, new SingleRewardParams { rewardDisplayInfo = info });
        FinishUnlessOpen(WinID.SingleRewardPopup, info);
    }

    private static IEnumerator ShowBox(RewardDisplayInfo info)
    {
        yield return RewardDisplayBox.Show(info, needWaitClose: false);
        FinishUnlessOpen(WinID.RewardDisplayBox, info);
        yield return Wait.While(static () => UIManager.Instance.IsWinOpened(WinID.RewardDisplayBox));
    }

    private static void FinishUnlessOpen(WinID id, RewardDisplayInfo info)
    {
        if (UIManager.Instance.IsWinOpened(id))
            return;
        Debug.LogError($"[RewardMgr] window {id} did not open");
        info.Finish();
    }

    private static IEnumerator ShowPages(RewardDisplayInfo info)
    {
        var items = info.RewardData!.GetRewardItemList();
        bool isClosed = false;
        yield return UIManager.Instance.OpenWin(WinID.MultipleRewardPopup, _ =>
        {
            isClosed = true;
            Instance.StartRoutine(EndSoon());
        }, items);
        if (!isClosed && !UIManager.Instance.IsWinOpened(WinID.MultipleRewardPopup))
            End();

        IEnumerator EndSoon()
        {
            yield return Yielders.GetWaitForSeconds(Math.Min(LongestAfterglow, 1 + 0.1f * items.Count));
            End();
        }

        void End()
        {
            info.Finish();
            CoroutineProxy.Start(Instance.TriggerActivityPropsHandle(items));
        }
    }

    /// <summary>Cards that came without a box are shown out of one.</summary>
    private static RewardItemData BoxOf(List<RewardItemData> cards)
    {
        var box = new RewardItemData(PropertyNames.GuardCardBox, 1, 1, 1);
        box.InnerRewardList.AddRange(cards);
        return box;
    }

    private static IEnumerator ShowDiamondCard(RewardItemData item, RewardDisplayInfo info)
    {
        if (item.InnerRewardList is [var card, ..])
        {
            yield return UIGuardCardGainCard.LoadAlbum();
            yield return ShowWin(WinID.UIGuardCardGainCard, new GainGuardCardShowParam(card), info);
            yield break;
        }
        info.Finish();
    }

    /// <summary>Places in the clan championship are won again and again.</summary>
    private static bool IsSecondFrame(int id) =>
        UserInfoMgr.Instance.IsOwnPicFrame(id) && !UserInfoMgr.exculdePicFrameIds.Contains(id);

    private static IEnumerator ShowShieldSkin(RewardItemData skin, RewardDisplayInfo info)
    {
        if (ShieldSkinMgr.Instance.IsOwenShield(skin.SubKey))
        {
            yield return ShowWin(WinID.UIGainShieldSkinTransEnergy, info.RewardData!.GetRewardItemList(), info);
            yield break;
        }
        yield return ShowWin(WinID.UIGainShieldSkin, skin.SubKey, info);
        ShieldSkinMgr.Instance.OnGainShieldSkin(skin);
    }
}
