/*
 * Ties the chat's manager, windows, jump target, entrance activity and speaker property to the
 * client through the Features object that Register is handed.
 */
namespace Snoutkin.Client;

public sealed class ChatFeature : IFeature
{
    public void Register(Features on)
    {
        on.Manager<MyChatMgr>(6);
        on.Windows("ChatCenter", WinID.UIChatCenter, WinID.UIChatPrivate, WinID.AccusePanel, WinID.AccuseReasonPanel);
        on.Jump(JumpType.ChatCenter, WinID.UIChatCenter);
        on.Event(ActivityName.ChatEntrance, ActivityData.Create<ChatCenterEntranceData>);
        on.Property(PropertyNames.Speaker, EventNames.SpeakerChanged);
    }
}
