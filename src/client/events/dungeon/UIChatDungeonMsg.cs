/*
 * Shows a member's call for help as a chat message with a way to the dungeon. SetExtraInfo fills
 * the bubble and keeps the call. A tap closes the chat and clan windows and passes the call on to
 * the jump.
 */
namespace Snoutkin.Client;

/// <summary>A member calls to a boss; the others get there from here.</summary>
public sealed class UIChatDungeonMsg : UIChatMsgBase
{
    [Child("Bubble/Ask")] private Text _desc = null!;
    [Child("Bubble/Go", Optional = true)] private Button? _btn;
    private DungeonHelpExtra? _extraInfo;

    protected override void Awake()
    {
        if (_btn != null)
            _btn.OnClick += Go;
    }

    public void SetExtraInfo(DungeonHelpExtra info)
    {
        _extraInfo = info;
        _desc.Content = info.Msg;
        // Judged when the message is filled: locked after TotalTime or without an active event.
        if (_btn != null)
            Utils.SetButtonLocked(_btn, Utils.getTime(false) > info.TotalTime || ActivityCenterMgr.Instance.GetActivityData(ActivityName.Dungeon) is not { IsActive: true });
    }

    private void Go()
    {
        UIManager.Instance.CloseWin(WinID.UIChatPrivate);
        UIManager.Instance.CloseWin(WinID.UIChatCenter);
        UIManager.Instance.CloseWin(WinID.UIClanMainPanel);
        CoroutineProxy.Start(JumpInfoHelper.Jump(JumpType.Dungeon, JumpFormType.ClanTask, _extraInfo));
    }
}
