/*
 * Sends the player's clan requests and writes what succeeds into Global.UserData, SelfClanData and
 * the chat room before the caller's callback runs. Founding, updating, applying and quitting pass
 * through ChangeOnce and share one flag, so while one is under way the others are dropped.
 * GetClanInfo is what fills SelfClanData, on which the level, sign-in and activeness code of this
 * class relies. OnLeft undoes all of this when the player is out of the clan.
 */
using System.Collections;

namespace Snoutkin.Client;

// Finding, founding, joining, leading and leaving clans.
public sealed partial class ClanMgr
{
    private const float TipSeconds = 2;

    /// <summary>Why a clan does not take the player.</summary>
    private static readonly Dictionary<int, string> s_applyErrors = new()
    {
        [(int)Pb.RpcError.E_TRIBE_MEM_NUM_EXCEED] = "HasBeenFull",
        [(int)Pb.RpcError.E_FAMILY_JOIN_OPTION] = "RejectJoin",
        [(int)Pb.RpcError.E_TRIBE_APPLY_STAR] = "StarNotEnough",
        [(int)Pb.RpcError.E_TRIBE_QUIT_DATE_UNIQUE] = "JoinByOtherDay",
        [(int)Pb.RpcError.E_TRIBE_DAY_MAX_APPLY] = "ApplyTooMuch",
    };

    /// <summary>What costs diamonds or a place must not be asked for twice by a hasty second tap.</summary>
    private bool _isChangingClan;

    private static void Tip(string key) => TopTip.Show(Language.GetText(key, true), TipSeconds);

    public void GetClanConfig(Action? callback) => StartRoutine(HTTP.Take<Pb.TribeConfigRsp>(Pb.CMD.CMD_TRIBE_CONFIG_REQ, new Pb.TribeConfigReq(), reply =>
    {
        Config.Parse(reply);
        callback?.Invoke();
    }));

    /// <summary>
    /// A request that comes while another is running is dropped without a word, and its callback is
    /// not called.
    /// </summary>
    private void ChangeOnce(IEnumerator request)
    {
        if (!_isChangingClan)
            StartRoutine(Change(request));
    }

    private IEnumerator Change(IEnumerator request)
    {
        _isChangingClan = true;
        // The finally lowers the flag even when the request fails with an exception. Left up, it
        // would block founding, updating, applying and quitting alike.
        try
        {
            yield return request;
        }
        finally
        {
            _isChangingClan = false;
        }
    }

    /// <summary>
    /// The id, the diamonds and the chat room come from the reply, while name and icon are taken
    /// from the arguments. SelfClanData is not filled here; that takes a GetClanInfo for the new
    /// FamilyId.
    /// </summary>
    public void DoCreateClan(string name, int icon, int joinOption, long star, float latitude, float longitude, Action? callback)
    {
        var request = new Pb.TribeCreateReq { name = name, icon = icon, joinOption = joinOption, star = star, latitude = latitude, longitude = longitude };
        ChangeOnce(HTTP.Take<Pb.TribeCreateRsp>(Pb.CMD.CMD_TRIBE_CREATE_REQ, request, reply =>
        {
            (Global.UserData.FamilyId, Global.UserData.FamilyIcon, Global.UserData.FamilyName) = (reply.familyID, icon, name);
            Global.UserData.Diamond.Value = reply.diamond;
            MyChatMgr.Instance.JoinRoom(MyChatMgr.RoomType.Union, reply.roomID);
            callback?.Invoke();
        }, isTold: false, static code =>
        {
            // A name already taken gets its own tip, as the player can mend that by choosing
            // another. Other codes go to the common handler.
            if (code == (int)Pb.RpcError.E_TRIBE_NAME_REPEATED)
                Tip("Clan.Create.Clan.Name.Existed");
            else
                NetworkUtils.ResultErrHandle(code);
        }));
    }

    public void DoClanUpdate(string name, int icon, int joinOption, long star, string slogan, float latitude, float longitude, Action? callback)
    {
        var request = new Pb.TribeUpdateReq
        {
            name = name, icon = icon, joinOption = joinOption, star = star, notice = slogan, latitude = latitude, longitude = longitude,
        };
        ChangeOnce(HTTP.Take<Pb.TribeUpdateRsp>(Pb.CMD.CMD_TRIBE_UPDATE_REQ, request, reply =>
        {
            Global.UserData.Diamond.Value = reply.diamond;
            // The reply is used for the diamonds alone, so the held copy is brought up to date
            // from the arguments. With no SelfClanData loaded, the icon in UserData still changes.
            if (SelfClanData is { } clan)
                (clan.icon, clan.joinOp, clan.joinStar) = (icon, joinOption, (int)star);
            Global.UserData.FamilyIcon = icon;
            // Raised after the fields are set, so that listeners read the new values.
            EventCenter.Invoke(EventNames.ClanInfoUpdateEvent);
            callback?.Invoke();
        }));
    }

    public Routine GetClanList(int page, int count, string searchStr, Action<List<ClanListItemData>>? callback) =>
        StartRoutine(GetList(page, count, searchStr, callback));

    /// <summary>The first page begins with clans that would suit the player.</summary>
    private IEnumerator GetList(int page, int count, string searchStr, Action<List<ClanListItemData>>? callback)
    {
        // Null means that no reply came, and then the callback is not called. An empty list is an
        // answer and does reach the caller.
        List<ClanListItemData>? found = null;
        List<ClanListItemData> recommended = [];
        // Suggestions are fetched alongside the list, and just for the first page without a search
        // text. With 3 suggestions and 20 clans found, page 0 hands over 23 rows, suggestions
        // first; page 1 hands over what was found.
        var suggestions = page == 0 && string.IsNullOrEmpty(searchStr) ? StartRoutine(GetClanRecommendList(list => recommended = list)) : null;
        yield return RequestClanList(page, count, searchStr, list => found = list);
        // The suggestions may arrive after the list. Without this wait they would be missing from
        // the merged rows.
        if (suggestions != null)
            yield return Wait.Until(() => suggestions.IsDone);
        if (found != null)
            callback?.Invoke([.. recommended, .. found]);
    }

    private IEnumerator RequestClanList(int page, int count, string searchStr, Action<List<ClanListItemData>> callback) =>
        HTTP.Take<Pb.TribeListRsp>(Pb.CMD.CMD_TRIBE_LIST_REQ, new Pb.TribeListReq { search = searchStr, page = page, pageNum = count }, reply =>
        {
            // The list reply also carries the price of founding a clan, so each list that arrives
            // refreshes it in Config.
            Config.SetCreateClanCost(reply.diamond);
            callback([.. reply.list.Select(static item => new ClanListItemData(item))]);
        });

    /// <summary>
    /// A missing reply or a missing list becomes an empty list, so the callback need not deal with
    /// null.
    /// </summary>
    public IEnumerator GetClanRecommendList(Action<List<ClanListItemData>>? callback) =>
        GameSocket.Ask<GameFamilyRecommendListRsp>(CMD.GameFamilyRecommendReq, new GameFamilyRecommendListReq(),
            reply => callback?.Invoke([.. (reply?.List ?? []).Select(static item => new ClanListItemData(item))]));

    /// <param name="onFail">The player has read why.</param>
    public Routine GetClanInfo(long clanId, Action<ClanData>? callback, Action? onFail = null) =>
        StartRoutine(HTTP.Ask<Pb.TribeInfoRsp>(Pb.CMD.CMD_TRIBE_INFO_REQ, new Pb.TribeInfoReq { familyID = clanId }, reply =>
        {
            // Without a reply both SelfClanData and CheckClanData keep their earlier clan, and
            // onFail is called in place of the callback.
            if (reply == null)
            {
                onFail?.Invoke();
                return;
            }
            var clan = new ClanData(reply);
            // Compared when the reply arrives, so FamilyId must already be that of the own clan by
            // then. Any other clan goes into CheckClanData alone, and the chat room stays as it
            // is.
            if (clan.familyId == Global.UserData.FamilyId)
            {
                SelfClanData = clan;
                MyChatMgr.Instance.JoinRoom(MyChatMgr.RoomType.Union, reply.roomID);
            }
            CheckClanData = clan;
            callback?.Invoke(clan);
            // Comes after the caller has had the clan, and returns at once for a clan that is not
            // the player's own.
            CheckLevelUpgrade(clan);
        }));

    public void GetApplyList(Action<List<PlayerBaseData>> callback) => StartRoutine(RequestApplyList(callback));

    private static IEnumerator RequestApplyList(Action<List<PlayerBaseData>> callback)
    {
        List<PlayerBaseData> players = [];
        yield return HTTP.Take<Pb.TribeApplyListRsp>(Pb.CMD.CMD_TRIBE_APPLY_LIST_REQ, new Pb.TribeApplyListReq(), reply =>
        {
            foreach (var applicant in reply.list)
            {
                var player = new PlayerBaseData();
                player.SetPlayerData(applicant);
                players.Add(player);
            }
        });
        // Stands outside the reply handler, so the caller also hears when no reply came. It then
        // gets an empty list, the same as when nobody has applied.
        callback(players);
    }

    public void DoApplyAgree(long clanId, long uid, Action? callback) =>
        StartRoutine(HTTP.Take<Pb.TribeApplyAgreeRsp>(Pb.CMD.CMD_TRIBE_APPLY_AGREE_REQ, new Pb.TribeApplyAgreeReq { familyID = clanId, uid = uid }, _ => callback?.Invoke()));

    public void DoApplyIgnore(long clanId, long uid, Action? callback) =>
        StartRoutine(HTTP.Take<Pb.TribeApplyIgnoreRsp>(Pb.CMD.CMD_TRIBE_APPLY_IGNORE_REQ, new Pb.TribeApplyIgnoreReq { familyID = clanId, uid = uid }, _ => callback?.Invoke()));

    /// <summary>Joins, or asks to: the clan's own rule decides, and the answer does not tell.</summary>
    public void DoApplyClan(long clanId, Action? callback) =>
        ChangeOnce(HTTP.Take<Pb.TribeApplyRsp>(Pb.CMD.CMD_TRIBE_APPLY_REQ, new Pb.TribeApplyReq { familyID = clanId }, _ => callback?.Invoke(), isTold: false, static code =>
        {
            // The table gives the end of the language key: E_TRIBE_APPLY_STAR shows
            // "Clan.Apply.Error.StarNotEnough". Codes outside the table go to the common handler.
            if (s_applyErrors.TryGetValue(code, out string? reason))
                Tip("Clan.Apply.Error." + reason);
            else
                NetworkUtils.ResultErrHandle(code);
        }));

    public void DoQuitClan(long clanId, Action? callback) =>
        ChangeOnce(HTTP.Take<Pb.TribeQuitRsp>(Pb.CMD.CMD_TRIBE_QUIT_REQ, new Pb.TribeQuitReq { familyID = clanId }, _ =>
        {
            // The clan is cleared away before the callback, which therefore already sees a player
            // without one.
            OnLeft();
            callback?.Invoke();
        }, refused: NetworkUtils.ResultErrHandle));

    /// <summary>
    /// Shared by quitting and by FollowMembership. Tasks and the mark for new applicants go with
    /// the clan, or the next clan would begin with those of the last.
    /// </summary>
    private void OnLeft()
    {
        (Global.UserData.FamilyId, Global.UserData.FamilyIcon, Global.UserData.FamilyName) = (0, 0, "");
        (SelfClanData, SelfTaskData, HadNewApply) = (null, null, false);
        MyChatMgr.Instance.LeaveRoom(MyChatMgr.RoomType.Union);
        // The record holds a level for the player, not for the clan. If 3 were left from the old
        // clan, joining one of level 7 would be announced as a rise.
        OnClearLevelRecord();
    }

    public void DoRecruit(Action? callback) =>
        StartRoutine(HTTP.Take<Pb.TribeRecruitRsp>(Pb.CMD.CMD_TRIBE_RECRUIT_REQ, new Pb.TribeRecruitReq(), _ => callback?.Invoke(), isTold: false, static code =>
        {
            // Recruiting again too soon has its own tip; any other refusal is shown as a bad
            // network.
            if (code == (int)Pb.RpcError.E_TRIBE_RECRUIT_CANNOT_REPEATED)
                Tip("Clan.Recruit.Error.Recruited");
            else
                NetworkUtils.BadNetwork();
        }));

    /// <summary>
    /// Holds back input until the request is over, where other changes rely on the _isChangingClan
    /// flag.
    /// </summary>
    public void DoKickOutClan(long uid, Action? callback) =>
        GameStateUtils.DisableInputUntil(HTTP.Take<Pb.TribeKickRsp>(Pb.CMD.CMD_TRIBE_KICK_REQ, new Pb.TribeKickReq { fuid = uid }, _ => callback?.Invoke()));

    public void DoAppoint(long fuid, int position, Action? callback) =>
        StartRoutine(HTTP.Take<Pb.TribeAppointRsp>(Pb.CMD.CMD_TRIBE_APPOINT_REQ, new Pb.TribeAppointReq { fuid = fuid, position = position }, _ => callback?.Invoke()));

    public void DoResign(long fuid, Action? callback) =>
        StartRoutine(HTTP.Take<Pb.TribeResignRsp>(Pb.CMD.CMD_TRIBE_RESIGN_REQ, new Pb.TribeResignReq { fuid = fuid }, _ => callback?.Invoke()));
}
