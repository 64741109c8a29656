using System.Collections;

namespace Snoutkin.Client;

// Which window shows what. Each ends its request when the player has seen it; only then the next one comes.
public sealed partial class RewardMgr
{
    private const float LongestAfterglow = 1.5f;

    /// <summary>Everybody knows them by their pictures.</summary>
    private static readonly string[] s_nameless = [PropertyNames.Money, PropertyNames.Energy, PropertyNames.Diamond, PropertyNames.Shiled];

    private static IEnumerator Display(RewardDisplayInfo info)
    {
        var items = info.RewardData!.GetRewardItemList();
        if (RewardKind.Of(items[0].PropertyName).Show is { } show)
            yield return show(info);
        else if (info.IsMultipleRewardAnimat)
            yield return ShowPages(info);
        else if (info.IsForceCollectAnimat)
            yield return CommonAnimationHelper.Instance.PlayCollectEffect(items, () => info.Finish());
        else if (items.Count != 1 || info.IsForcePlyBoxAnimat)
            yield return ShowBox(info);
        else
            yield return ShowSingle(info);
    }

    /// <summary>Opens a window whose closing ends the show. One that cannot be made must not hold up all that waits behind it.</summary>
    internal static IEnumerator ShowWin(WinID id, object args, RewardDisplayInfo info, Action? onClose = null)
    {
        // Some shows ask the server first, and meanwhile the player may have gone into a fight or through a door.
        yield return Wait.While(static () => IsScreenTaken);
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
        yield return UIManager.Instance.OpenWin(WinID.SingleRewardPopup, null, new SingleRewardParams { rewardDisplayInfo = info, desc = NameOf(info.RewardData?.GetRewardByIndex(0)) });
        FinishUnlessOpen(WinID.SingleRewardPopup, info);
    }

    /// <summary>Wheel cards bear their names.</summary>
    private static string NameOf(RewardItemData? reward) =>
        reward == null || s_nameless.Contains(reward.PropertyName) || FunctionCardMgr.Instance.CardIconDict.ContainsKey(reward.PropertyName) ? "" : PropertyUtils.GetShopProductName(reward.PropertyName, reward.SubKey);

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
}
