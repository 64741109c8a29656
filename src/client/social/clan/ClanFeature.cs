/*
 * Tells the game what clans consist of, through the single call to Register. Pushes about
 * membership go straight to ClanMgr, and jumps turn into opened windows by way of JumpInfoHelper.
 * The entrance on the main screen is built from ClanEntranceData, whose click comes back here as a
 * jump to JumpType.Clan.
 */
using System.Collections;

namespace Snoutkin.Client;

public sealed class ClanFeature : IFeature
{
    public void Register(Features on)
    {
        on.Manager<ClanMgr>(40);
        on.Manager<ClanDonateMgr>(81);
        on.Windows("Clan", WinID.UIClanListPanel, WinID.UIClanMainPanel, WinID.UIClanCreatePanel, WinID.UIClanMemberPanel, WinID.UIClanSettingPanel,
            WinID.UIClanChangeNamePanel, WinID.UIClanQuitPanel, WinID.UIScoreLeaderboardPanel, WinID.ClanRefreshTaskDialog,
            WinID.ClanDonatePopup, WinID.ClanDonateMsg);
        on.Jump(JumpType.Clan, JumpToClan);
        // The pattern matches a boxed long and nothing else, so null or an int ends in
        // JumpInfoHelper.Nothing() and no panel opens.
        on.Jump(JumpType.ClanMemberPanel, static param => param is long familyId ? JumpToClanMemberPanel(familyId) : JumpInfoHelper.Nothing());
        on.Push(SocketMessageType.MsgTypeTribeAppoint, static json => ClanMgr.Instance.UpdatePositon(json));
        on.Push(SocketMessageType.MsgTypeTribeResign, static json => ClanMgr.Instance.UpdatePositon(json));
        on.Push(SocketMessageType.MsgTypeTribeAgree, static json => ClanMgr.Instance.UpdateClan(json));
        on.Push(SocketMessageType.MsgTypeTribeKick, static json => ClanMgr.Instance.OnKickOutClan(json));
        on.Push(SocketMessageType.MsgTypeTribeApply, static json => ClanMgr.Instance.OnNewApplyHandler(json));
        on.Push(SocketMessageType.ClanDonateMsgType, static json =>
        {
            // PushEventMgr goes first, so that listeners of the event run after it has handled the
            // same message.
            PushEventMgr.OnClanDonateSendHandle(json);
            EventCenter.Invoke(EventNames.ClanDonateMsgUpdate, json);
        });
        on.Event(ActivityName.Clan, ActivityData.Create<ClanEntranceData>, entrance: "Clan");
        on.Event(ActivityName.ClanLimitTime);
        on.Property(PropertyNames.Activeness, EventNames.ActivenessChanged);
    }

    /// <summary>
    /// A FamilyId of 0 means no clan, as OnLeft leaves it, and such a player gets the list of
    /// clans.
    /// </summary>
    private static IEnumerator JumpToClan(object? param) => JumpInfoHelper.Open(Global.UserData.FamilyId > 0 ? WinID.UIClanMainPanel : WinID.UIClanListPanel, param);
    private static IEnumerator JumpToClanMemberPanel(long familyId) => JumpInfoHelper.Open(WinID.UIClanMemberPanel, familyId);
}
