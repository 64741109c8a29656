/*
 * Starts the bulletin board, the spin guide and the scratch card guide when the main scene is
 * entered or the spin guide event comes. The board polls for news in a coroutine of its own. The
 * spin guide is queued as a GameTask with AutoSpinPredicate as its condition, and _autoSpinTask
 * marks it as pending until it has started.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>Offers a few things without being asked, as soon as the screen is free: the bulletin board, and a hint to players who still press for every spin.</summary>
public sealed class AutoPopupLogicMgr : MonoSingleton<AutoPopupLogicMgr>
{
    private const int GuideIsland = 2, MaxGuideCount = 3;

    private GameTask? _autoSpinTask;

    protected override (string Name, Action<object?> Handler)[] Listeners =>
    [
        (EventNames.EnterMainScene, OnEnterMainSceneHandle),
        (EventNames.AutoSpinGuideEvent, OnEnterMainSceneHandle),
    ];

    public void OnEnterMainSceneHandle(object? _)
    {
        StartRoutine(ShowBulletinBoard());
        StartSpinGuide();
        StartRoutine(ScratchCardMgr.Instance.CheckStartGuide());
    }

    public IEnumerator ShowBulletinBoard()
    {
        yield return BulletinBoardPanel.GetConfig();
        if (Global.IsNoviceGuide())
            yield break;
        // What is new today is written when the player comes; clients hear of it with a heartbeat.
        for (int i = 0; i < 3 && !BulletinBoardPanel.HasNews; i++)
        {
            // Asks again up to three times, so the popup is queued after about 30 seconds at the
            // latest, plus the requests, and earlier once news is there.
            yield return Yielders.GetWaitForSeconds(10);
            yield return BulletinBoardPanel.GetConfig();
        }
        BulletinBoardPanel.QueuePopup();
    }

    public void StartSpinGuide()
    {
        // Both events lead here, so a task that is still pending must keep a second one from being
        // queued.
        if (_autoSpinTask != null || !NeedsSpinGuide())
            return;
        _autoSpinTask = new GameTask(() =>
        {
            // The task is kept in a local because the field is cleared before Complete; whatever
            // runs on completion can then queue a new guide.
            var task = _autoSpinTask;
            GuideMgr.Instance.ActiveGuide(GuideID.Spin);
            _autoSpinTask = null;
            task?.Complete();
        }, TaskPriority.FuncGuide, AutoSpinPredicate);
        _autoSpinTask.Invoke();
    }

    private static bool NeedsSpinGuide()
    {
        var record = GameGeneralMiniLogicMgr.Instance;
        // Missing island data compares as false, so there is no hint without it. The count allows
        // the hint at 0, 1 and 2 earlier showings.
        return Global.UserData.IslandData?.IslandId >= GuideIsland && record.GetAutoSpineGuideCount() < MaxGuideCount
            && !record.GetAutoSpineGuide() && Global.UserData.Energy.Value > 1;
    }

    public bool AutoSpinPredicate()
    {
        var states = GameStateMgr.Instance;
        // A sliding entrance, an open menu, a reward on display or a change of island each hold
        // the guide back.
        bool isBusy = GuideMgr.Instance.IsGuiding() || UIMainEntrance.Instance is { isMoving: true } || UIMainMenuPanel.Instance is { IsMenuOpen: true }
            || RewardMgr.Instance.IsDisplayingReward || IslandMgr.Instance.IsAcrossIsland;
        return !isBusy && states.UIMainEntranceVisible && states.WheelButonEnabled && states.InputEnabled
            && GameSceneController.Instance.CurrentSceneType == GameSceneType.Wheel;
    }
}
