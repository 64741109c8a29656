using System.Collections;

namespace Snoutkin.Client;

// What full sets pay, and the event that raises it.
public sealed partial class GuardCardMgr
{
    private bool _isCheckGroupReward;

    /// <summary>The reward of a full set is on its way.</summary>
    public bool IsGetCompleteReward { get; private set; }

    private static ActivityData? SetBlast => ActivityCenterMgr.Instance.GetActivityData(ActivityName.SetBlast) is { LeftSecond: > 0 } blast ? blast : null;

    public bool IsSetBlastOnline() => SetBlast != null;
    public bool IsSetBlastSpecialItem(string itemName) => itemName is PropertyNames.Money or PropertyNames.Energy;

    private IEnumerable<SnoutkinSetBlastAwardRateConfig> BlastRows => SetBlast is { } blast ? RowsOf(blast.SID) : [];
    private IEnumerable<SnoutkinSetBlastAwardRateConfig> RowsOf(long sid) => SetBlastConfig?.Ary.Where(row => row.SID == sid) ?? [];

    /// <summary>Percent that the event adds to the set's reward.</summary>
    public long GetSetBlastAwardRate(long groupId) => BlastRows.FirstOrDefault(row => row.MinGroupId <= groupId && groupId <= row.MaxGroupId)?.AddRate ?? 0;

    public long GetSetBlastEnergyNum(long groupId, long num) => CardRules.Blasted(num, GetSetBlastAwardRate(groupId));

    public long GetGroupCompleteEneryNum(GuardCardGroupData groupData, string itemName)
    {
        long num = groupData.rewardItems.Find(item => item.PropertyName == itemName)?.Num ?? 0;
        return itemName == PropertyNames.Money ? PurchaseMgr.Instance.ConversionCoefficient(num) : num;
    }

    /// <summary>What the running event adds, in percent: "30~50", or one number.</summary>
    public string GetCurAwardRateRange() => RangeOf(BlastRows.Where(static row => row.AddRate != 0));

    /// <summary>The same for an event that has not begun.</summary>
    public string GetAwardRateRange(long sid) => RangeOf(RowsOf(sid));

    private static string RangeOf(IEnumerable<SnoutkinSetBlastAwardRateConfig> rows)
    {
        long[] rates = [.. rows.Select(static row => row.AddRate).DefaultIfEmpty(0)];
        return rates.Min() < rates.Max() ? StringUtils.Format("{0}~{1}", rates.Min(), rates.Max()) : StringUtils.Format("{0}", rates.Min());
    }

    /// <summary>Takes the reward of every full set, one after the other.</summary>
    public IEnumerator CheckAndGetGroupReward(Action? callback)
    {
        if (!_isCheckGroupReward && Data != null)
            // The window that asked may close meanwhile.
            yield return StartRoutine(TakeGroupRewards(Data));
        callback?.Invoke();
    }

    private IEnumerator TakeGroupRewards(GuardCardData album)
    {
        _isCheckGroupReward = true;
        try
        {
            album.openGroupCardData.AddRange(GetAllSeasonCardGroup().Except(album.openGroupCardData));
            foreach (var group in album.openGroupCardData.ToArray())
                if (!group.IsComplete && group.GetCollectedCardNum() is >= 1 and var num && num == group.CardDatas.Count)
                {
                    bool? isDone = null;
                    yield return RequestCompleteReward(group.GroupId, done => isDone = done);
                    yield return Wait.Until(() => isDone != null);
                    group.IsComplete = isDone == true;
                }
        }
        finally
        {
            _isCheckGroupReward = false;
        }
    }

    /// <summary>The callback hears of a success when the player has seen the reward.</summary>
    public IEnumerator RequestCompleteReward(long groupId, Action<bool>? callback)
    {
        yield return Wait.While(() => IsGetCompleteReward);
        IsGetCompleteReward = true;
        yield return GameSocket.Ask<GuardCardCompleteRsp>(CMD.GameGuardCardCompleteReq, new GuardCardCompleteReq { GroupId = groupId }, reply =>
        {
            IsGetCompleteReward = false;
            if (reply == null)
            {
                callback?.Invoke(false);
                return;
            }
            // It has a show of its own; the counters follow when that has ended.
            var display = new RewardDisplayInfo(reply.Data?.Reward ?? []);
            ShowGroupReward(cardGroupDict[groupId], display.RewardData!, () =>
            {
                display.ResumeProperty();
                callback?.Invoke(true);
            });
        });
    }

    private void ShowGroupReward(GuardCardGroupData group, RewardData reward, Action onSeen)
    {
        GameTask task = null!;
        task = new GameTask(() => UIManager.Open(WinID.UIGuardCardGroupRewardAnimat,
            new GuardCardGroupRewardData(group, reward, () =>
            {
                task.Complete();
                onSeen();
            })), TaskPredicate) { enableOnPopupActive = true };
        task.Invoke();
    }

    public bool TaskPredicate() => !RewardMgr.Instance.IsPlayingReward && !RewardMgr.IsFighting && UIManager.Instance.GetTopWinID() != WinID.UIGuardCardBoxAnimation;

    /// <summary>What a full set pays now: in coins of the player's island, and with what the set blast adds.</summary>
    public List<RewardItemData> RewardsOf(GuardCardGroupData group)
    {
        List<RewardItemData> rewards = [.. group.rewardItems.Select(static reward => reward.Clone())];
        foreach (var reward in rewards)
        {
            reward.ConversionCoefficient();
            if (IsSetBlastSpecialItem(reward.PropertyName))
                reward.SetNum(GetSetBlastEnergyNum(group.GroupId, reward.Num));
        }
        return rewards;
    }
}
