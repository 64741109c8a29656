/*
 * Brings the local state into line when the server reports that the player was appointed,
 * accepted, removed or has applicants waiting. Joining runs through Enter, which sets FamilyId and
 * then fetches the clan, and windows hear of it when the clan has arrived. The second half
 * compares the clan's level with one kept in UserPrefs, to tell a rise from a first look.
 * GetClanInfo and the sign-in reward both end in that check.
 */
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

// What others do to the player's membership, and the clan's levels.
public sealed partial class ClanMgr
{
    /// <summary>
    /// The Uid is part of the key, so accounts on one device keep separate records.
    /// </summary>
    private static string LevelKey => StringUtils.Format("ClanLevel_{0}", Global.UserData.Uid);

    public void UpdatePositon(JToken push)
    {
        int position = JsonUtils.GetInt(push, "position");
        Global.UserData.FamilyPosition = position;
        // With no clan loaded, the position is kept in UserData and no event is raised.
        if (SelfClanData?.Self is not { } self)
            return;
        self.position = position;
        EventCenter.Invoke(EventNames.ClanPositionChangeEvent, new OperationData(Global.UserData.Uid, position));
    }

    /// <summary>The answer to a wish to join or to leave can have been lost.</summary>
    private void FollowMembership(JToken? reply)
    {
        // Nothing happens without an id or when it matches what is known. With FamilyId 12, an
        // answer of 12 is ignored, 15 enters clan 15, and 0 means that the player has left.
        if (JsonUtils.GetJson(JsonUtils.GetJson(reply, "data"), "familyId") is not { } id || JsonUtils.ToLong(id) is var clan && clan == Global.UserData.FamilyId)
            return;
        if (clan != 0)
        {
            Enter(clan);
            return;
        }
        OnLeft();
        CloseWindows();
        EventCenter.Invoke(EventNames.ClanInfoChangeEvent);
    }

    private static void CloseWindows() => UIManager.Instance.CloseFrom(static window => window.ID is WinID.UIClanMainPanel or WinID.UIClanMemberPanel);

    /// <summary>A clan has taken the player in.</summary>
    public void UpdateClan(JToken push) => Enter(JsonUtils.GetLong(push, "tribeID"));

    private void Enter(long clanId)
    {
        // Must come before GetClanInfo, which stores SelfClanData and joins the chat room when the
        // fetched id equals this one.
        Global.UserData.FamilyId = clanId;
        // The list of clans to join has nothing more to offer.
        GetClanInfo(Global.UserData.FamilyId, static clan =>
        {
            TopTip.Show(StringUtils.FormatLanguage("Clan.Apply.Accepted", clan.name), TipSeconds);
            EventCenter.Invoke(EventNames.ClanInfoChangeEvent);
        });
    }

    public void OnKickOutClan(JToken push)
    {
        (Global.UserData.FamilyId, HadNewApply) = (0, false);
        MyChatMgr.Instance.LeaveRoom(MyChatMgr.RoomType.Union);
        CloseWindows();
        EventCenter.Invoke(EventNames.ExitClanMainViewEvent);
        // FamilyName has not been cleared by this method, so the notice can still name the clan
        // that the player was in.
        var notice = new UICommonDialogSnoutParam(StringUtils.FormatLanguage("Clan.Been.Kickedout", Global.UserData.FamilyName ?? ""), isHappy: false,
            confirmText: Language.GetText("Common.ButtonText.OK", true));
        // The player may be paying or fighting.
        FreeScreen.WhenCalm(TaskPriority.GameStart, null, () => UIManager.Instance.OpenWin(WinID.UICommonDialogSnout, null, notice), isNews: true, WinID.UICommonDialogSnout);
        OnClearLevelRecord();
    }

    public void OnNewApplyHandler(JToken push)
    {
        ActivityCenterMgr.Instance.GetActivityData(ActivityName.Clan)?.SetNoticeStatus(true);
        HadNewApply = true;
    }

    /// <summary>The first look at a clan only notes its level; a higher one later is news.</summary>
    public void CheckLevelUpgrade(ClanData data)
    {
        if (data.familyId != Global.UserData.FamilyId || SelfClanData == null)
            return;
        int seen = UserPrefs.GetInt(LevelKey);
        // A record of 0 means nothing noted yet. With 3 noted, level 4 is announced; with 0, 3 or
        // a higher number noted, the current level is saved in silence.
        if (seen != 0 && seen < SelfClanData.Level)
            OnClanUpgradeHandler();
        else
            SaveClanLevel();
    }

    public void OnClanUpgradeHandler()
    {
        UICommonDialogSnout.Show(new UICommonDialogSnoutParam(StringUtils.FormatLanguage("Clan.Chat.UpgradeLevel", Global.UserData.FamilyName ?? ""), isHappy: true,
            confirmText: Language.GetText("Clan.Chat.UpgradeLevel.Btn", true)));
        // Noting the new level at once keeps the next GetClanInfo from announcing it again.
        SaveClanLevel();
    }

    public void SaveClanLevel()
    {
        UserPrefs.SetInt(LevelKey, SelfClanData?.Level ?? 0);
        UserPrefs.Save();
    }

    public void OnClearLevelRecord() => UserPrefs.SetInt(LevelKey, 0);
}
