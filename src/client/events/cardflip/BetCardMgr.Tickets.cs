/*
 * Turns a finished wheel spin into tickets, flies them to the entrance and, once enough are held,
 * invites the player to the game. OnWheelRotateFinish pauses the wheel's own spinning and
 * GainIncrease books the tickets at once; FlyTickets only shows them, later, when the screen is
 * free. The pause has to be ended again: by GainIncrease if nothing was missing, by FlyTickets if
 * no invitation follows, or else by EndInvitation. _taskShowGoPanel stays set while an invitation
 * waits or is open, so that a second one is not queued.
 */
using System.Collections;

namespace Snoutkin.Client;

// Tickets from the wheel, and the invitation when there are enough.
public sealed partial class BetCardMgr
{
    private const string TicketIcon = "Assets/BetCard/BetCardFlyAnimation";
    private const int MostIcons = 10;
    private const float IconInterval = 0.2f;

    private GameTask? _taskShowGoPanel;

    private void OnWheelRotateFinish(object? arg)
    {
        // The tests come before the pause, because a return after it would leave the spinning
        // stopped with nothing to resume it.
        if (BetCardFlyAnimation.DestTrans is not { IsActive: true } || arg is not PlayResultData result
            || _betCardData.GetConfigDataByType(result.ItemData.EventType) is not { } source || _entranceData == null)
            return;
        Debug.Log("[AutoSpin] BetCardMgr PauseAutoSpin");
        WheelMgr.Instance.PauseAutoSpin();
        GainIncrease(result.Multiple * source.PropNum, result.Word);
    }

    private static void ResumeAutoSpin()
    {
        Debug.Log("[AutoSpin] BetCardMgr ResumeAutoSpin");
        WheelMgr.Instance?.ResumeAutoSpin();
    }

    /// <summary>The wheel's own spinning rests by now, and goes on when everything has been shown.</summary>
    /// <param name="word">Of the answer that brought the tickets.</param>
    public void GainIncrease(int increaseNum, long word = long.MaxValue)
    {
        var data = _betCardData;
        if (data.HasAllTickets)
        {
            ResumeAutoSpin();
            return;
        }
        // Cut to what is missing: with 50 needed, 47 held and 6 gained, 3 are added, and the
        // status then moves on to WaitStart.
        increaseNum = Math.Min(increaseNum, data.PlayActNeedTicketNum - data.CurTicketNum);
        data.AddTickets(increaseNum, word);
        if (data.HasAllTickets)
        {
            data.CurStatus = BetCardStatus.WaitStart;
            _entranceData?.SetNoticeStatus(true);
        }
        FreeScreen.WhenFree(TaskPriority.BetCardScore, AddScorePredicate, () => FlyTickets(increaseNum));
    }

    private static bool AddScorePredicate() =>
        !ActWheelEventMgr.Instance.IsActWheelEventAnimation && !TournamentMgr.Instance.isAddScore && GameStateMgr.Instance.InputEnabled;

    private bool TaskPredicate() => GameStateMgr.Instance.InputEnabled && CanShow;

    private IEnumerator FlyTickets(int increaseNum)
    {
        bool isInvited = false;
        try
        {
            if (ActivityCenterMgr.Instance.GetEntrance(ActivityName.BetCard) is { } entrance)
            {
                var flight = CommonAnimationHelper.Instance.PlayIncreaseAnimat(Math.Min(increaseNum, MostIcons), TicketIcon, entrance, () =>
                {
                    if (entrance.IsAlive())
                        entrance.Get<MainEntranceItem_Normal>()?.PlayReceiveAction();
                }, null, Vec2.Zero, IconInterval);
                yield return GameStateUtils.DisableContentUntil(_betCardData.HasAllTickets ? flight : ContentBlocker.LeaveTaps(flight));
            }
            isInvited = _betCardData.HasAllTickets && _taskShowGoPanel == null;
        }
        finally
        {
            // Stands in the finally block so that the spinning also resumes when the flight throws
            // or the routine is disposed midway.
            if (!isInvited)
                ResumeAutoSpin();
        }
        if (!isInvited)
            yield break;
        _taskShowGoPanel = new GameTask(ShowGoPanel, TaskPriority.BetCardEntrance, TaskPredicate);
        _taskShowGoPanel.Invoke();
    }

    private void ShowGoPanel()
    {
        _entranceData?.SetNoticeStatus(false);
        if (UIManager.Instance.IsWinOpened(WinID.UIBetCardReadyGoPanel))
            EndInvitation();
        else
            GameStateUtils.DisableContentUntil(Invite());
    }

    private IEnumerator Invite()
    {
        yield return UIManager.Instance.OpenWin(WinID.UIBetCardReadyGoPanel, _ => EndInvitation());
        // Covers a window that did not open, whose callback could not end the invitation.
        if (!UIManager.Instance.IsWinOpened(WinID.UIBetCardReadyGoPanel))
            EndInvitation();
    }

    private void EndInvitation()
    {
        // The field is cleared before the task completes, so a repeated call returns here and the
        // spinning is resumed once per invitation.
        if (_taskShowGoPanel is not { } task)
            return;
        _taskShowGoPanel = null;
        task.Complete();
        ResumeAutoSpin();
    }
}
