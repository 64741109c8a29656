/*
 * Decides at the start of a session which rewards and windows the player gets.
 * GameStartCheckAutoPopup runs the checks one after another; each looks at the player's record,
 * and most turn what applies into a GameTask with a priority and a condition. A task from
 * QueueUntilDone lasts until its action calls back, while one from QueueStart is over as soon as
 * its action has been started. The config request and the logger switch bypass the queue and run
 * as plain routines.
 */
using System.Globalization;

namespace Snoutkin.Client;

// What waits for the player at the start. Everything is queued and shows when the screen is free for it.
public sealed partial class GameGeneralMiniLogicMgr
{
    private const float CheckDelay = 2;
    /// <summary>
    /// Lowest island id that may ask for the group reward: id 4 passes, id 3 does not.
    /// </summary>
    private const int GroupRewardIsland = 4;

    private static UserData Player => Global.UserData;

    /// <summary>
    /// Handed over as a method, so the two flags are read when the queue asks and not when the task
    /// is made.
    /// </summary>
    private static bool IsWheelIdle() => GameStateMgr.Instance.ContentEnabled && GameStateMgr.Instance.WheelButonEnabled;
    /// <summary>
    /// Looks at the top window alone; a message centre that lies under another window does not hold
    /// a task back.
    /// </summary>
    private static bool IsMessageCenterClosed() => UIManager.Instance.GetTopWinID() != WinID.MessageCenterPanel;

    /// <summary>
    /// Loading the config is only started here, and the checks below do not wait for it.
    /// CheckCloseLogger is the one that needs the table, and its routine waits for it by itself.
    /// </summary>
    public void GameStartCheckAutoPopup()
    {
        LoadClientGeneralConfig();
        CheckVipReward();
        CheckSVIPDailyReward();
        CheckBackUserReward();
        CheckDiligentReward();
        OnBindingHandler();
        CheckGuardCardCompleteReward();
        CheckDailypackage();
        CheckSVIPRenewPopup();
        CheckCloseLogger();
        CheckShieldSkinNotice();
    }

    /// <summary>Queues something that says itself when it is over.</summary>
    private static void QueueUntilDone(Action<Action> action, int priority, Func<bool>? predicate, bool overWindows = false)
    {
        // Declared before it is made because the action needs the task's own Complete. The lambda
        // reads the variable only when it runs, and Invoke comes after the assignment, so it finds
        // the finished task there.
        GameTask task = null!;
        task = new GameTask(() => action(task.Complete), priority, predicate) { enableOnPopupActive = overWindows };
        task.Invoke();
    }

    /// <summary>Queues something that is only started here and then goes its own way.</summary>
    private static void QueueStart(Action action, int priority, Func<bool>? predicate, bool overWindows = false) => QueueUntilDone(done =>
    {
        // The task is complete right after this call, so a coroutine that the action has started
        // may still be running when the task is over.
        action();
        done();
    }, priority, predicate, overWindows);

    public void CheckVipReward()
    {
        Debug.Log(StringUtils.Format("{0} CheckVipReward IsSVIP:{1}, HasVipReward:{2}", logTag, Player.IsSVIP, Player.HasVipReward));
        // The flag stays up until RequestVipReward gets a reply, so after a failed request a later
        // check can ask again.
        if (!Player.IsSVIP && Player.HasVipReward)
            QueueUntilDone(done => StartRoutine(RequestVipReward(done)), 0, IsWheelIdle);
    }

    public void CheckSVIPDailyReward()
    {
        if (!Player.IsSVIP)
        {
            Debug.Log(logTag + " CheckSVIPDailyReward  isSvip is false!");
            return;
        }
        QueueUntilDone(done => StartRoutine(SVIPMgr.Instance.RequestSVIPDailyReward(done)), 0, IsWheelIdle);
    }

    /// <summary>
    /// A player who is both back and diligent gets two tasks, with priority 101 here and 100 in
    /// CheckDiligentReward. The 2 only chooses the title of the reward.
    /// </summary>
    public void CheckBackUserReward()
    {
        if (Player.IsBackUser)
            QueueUntilDone(done => StartRoutine(RequestDiligentReward(2, "userprotect/backuser", done)), 101, IsWheelIdle);
    }

    public void CheckDiligentReward()
    {
        if (Player.IsDiligent)
            QueueUntilDone(done => StartRoutine(RequestDiligentReward(1, "userprotect/diligent", done)), 100, IsWheelIdle);
    }

    public void OnBindingHandler()
    {
        Debug.Log($"{logTag} OnBindingHandler Global.UserData.HasBindReward: {Player.HasBindReward}");
        // Nothing is queued during the novice guide. The null means that this task brings no
        // condition of its own.
        if (!Global.IsNoviceGuide() && Player.HasBindReward)
            QueueStart(() => CoroutineProxy.Start(GetBindReward()), 0, null);
    }

    /// <param name="overWindows">The box that filled the set was opened in the shop.</param>
    public void CheckGuardCardCompleteReward(bool overWindows = false) => Utils.DelayCall(() =>
    {
        // The island is read when the delay is over, not at the call. Without island data the
        // comparison is false and nothing is queued.
        if (Player.IslandData?.IslandId >= GroupRewardIsland)
            QueueStart(static () => CoroutineProxy.Start(GuardCardMgr.Instance.CheckAndGetGroupReward(null)), 100,
                static () => IsMessageCenterClosed() && GuardCardMgr.Instance.HasInitGuardCardInfo, overWindows);
    }, CheckDelay);

    public void CheckDailypackage() => Utils.DelayCall(static () =>
        QueueStart(static () => CoroutineProxy.Start(ShowAnOffer()), 100, IsMessageCenterClosed), CheckDelay);

    /// <summary>One at a start is enough.</summary>
    private static System.Collections.IEnumerator ShowAnOffer()
    {
        // A renewal that is due takes the place of both offers. This is asked when the task runs,
        // not when it is queued.
        if (SVIPMgr.Instance.IsRenewalDue)
            yield break;
        yield return DailyPackageMgr.Instance.AutoPopup();
        // Read only after AutoPopup has run to its end, because only then is it known whether a
        // daily package was shown. If one was, the second offer is left out.
        if (!DailyPackageMgr.Instance.IsShownAtStart)
            yield return ChooseOneMgr.Instance.ShowPopup();
    }

    public void CheckSVIPRenewPopup()
    {
        // Membership is judged at the call, before the delay, unlike the island in
        // CheckGuardCardCompleteReward.
        if (!Player.IsSVIP)
        {
            Debug.Log(logTag + " CheckSVIPRenewPopup  isSvip is false!");
            return;
        }
        Utils.DelayCall(static () => QueueStart(SVIPMgr.Instance.CheckRenewPopup, 100, IsMessageCenterClosed), CheckDelay);
    }

    public void CheckCloseLogger() => StartRoutine(GetCloseLoggerStatus());

    private System.Collections.IEnumerator GetCloseLoggerStatus()
    {
        // Without the table GetClientGeneralConfigByKey returns an empty text, which would look
        // like a switch that is off. The routine therefore waits as long as there is no table.
        yield return Wait.Until(() => _clientGeneralConfigAry != null);
        // Only a value that reads as the number 1 flushes the log; "0", "true" and an empty text
        // do nothing.
        if (int.TryParse(GetClientGeneralConfigByKey("closeRecordLog"), NumberStyles.Integer, CultureInfo.InvariantCulture, out int value) && value == 1)
            LoggerManager.Instance.FlushWriteLog();
    }

    /// <summary>The list comes with the shield skins, which may still be on their way.</summary>
    public void CheckShieldSkinNotice()
    {
        // The list is looked at once, at the call. If it is empty nothing is queued, and a list
        // that arrives later needs another call.
        if (ShieldSkinMgr.Instance.GetNoticePopList().Count > 0)
            QueueUntilDone(done => StartRoutine(ShieldSkinMgr.Instance.ShowNoticeList(done)), -1, IsWheelIdle);
    }
}
