using System.Collections;

namespace Snoutkin.Client;

/// <summary>Shows what drops beside other things, all together once the player has a moment.</summary>
public sealed class AutoDropRewardMgr : MonoSingleton<AutoDropRewardMgr>
{
    private readonly List<RewardItemData> _dropRewardItemList = [];
    private GameTask? _showDropRewardTask;

    /// <summary>The property's real value has been raised by the caller; the counter follows when the player has seen it.</summary>
    public void OnDropReward(RewardItemData itemData) => SetDropRewardList(itemData);

    public void SetDropRewardList(RewardItemData itemData)
    {
        if (itemData.Num < 1)
            return;
        if (_dropRewardItemList.Find(waiting => waiting.PropertyName == itemData.PropertyName) is { } same)
            same.ModifyNum(itemData.Num);
        else
            _dropRewardItemList.Add(itemData);
        QueueShow();
    }

    private void QueueShow()
    {
        if (_showDropRewardTask != null || _dropRewardItemList.Count == 0)
            return;
        _showDropRewardTask = new GameTask(ShowAutoDropReward, TaskPriority.DropReward, TaskPredicate) { enableOnPopupActive = true };
        _showDropRewardTask.Invoke();
    }

    public bool TaskPredicate()
    {
        var states = GameStateMgr.Instance;
        return states.ContentEnabled && states.WheelButonEnabled && FreeScreen.IsPlayerResting
                && IslandMgr.Instance is { buildRequestCount: <= 0, IsCollectingScore: false, IsInOpendNextIslnad: false }
            || GameSceneController.Instance.CurrentSceneType == GameSceneType.Map && states.UnderPopupEnabled;
    }

    public void ShowAutoDropReward() => CoroutineProxy.Start(ShowDrops());

    private IEnumerator ShowDrops()
    {
        // What one answer gives comes in several calls.
        yield return null;
        List<RewardItemData> items = [.. _dropRewardItemList];
        _dropRewardItemList.Clear();
        bool isOver = false;
        yield return UIManager.Instance.OpenWin(WinID.AutoDropRewardPopup, _ => End(), items);
        if (!isOver && !UIManager.Instance.IsWinOpened(WinID.AutoDropRewardPopup))
            End();

        void End()
        {
            isOver = true;
            _showDropRewardTask?.Complete();
            _showDropRewardTask = null;
            foreach (var item in items)
                Global.UserData.GetUserPropertyData(item.PropertyName).ResumeValue();
            // What has dropped while the window was open.
            QueueShow();
        }
    }
}
