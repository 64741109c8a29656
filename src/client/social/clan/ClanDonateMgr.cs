/*
 * Keeps the rules, counts and last choices for gifts between clan members, and asks the server
 * about them. The Request methods return routines which the caller has to run, and answers come
 * through callbacks; the donation info and the state of open requests are also stored here.
 * Numbers per module come from a configuration table, with fallbacks as long as it or the row is
 * missing.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>What members ask each other for: how much is needed, how often one may ask, and who gave what.</summary>
public sealed class ClanDonateMgr : MonoSingleton<ClanDonateMgr>
{
    private const long WithoutTable = 1, UsualExpire = 120;

    private SnoutkinFamilySendConfigAry? _clanSendConfig;

    /// <summary>The last choices stay for the next time.</summary>
    public RewardItemData? selectedPieceItemData { get; set; }
    public GuardCardCardData? selectedGuardCardData { get; set; }

    /// <summary>None until it is loaded.</summary>
    public ClanDonateData? clanDonateData { get; private set; }

    /// <summary>How far the open requests are; none until it is loaded.</summary>
    public List<HelpMsgInfo>? helpMsgInfoList { get; private set; }

    /// <summary>Something has come since the list of gifts was last looked at.</summary>
    public bool isHadMessage { get; set; }

    protected override (string Name, Action<object?> Handler)[] Listeners => [(EventNames.ClanDonateMsgUpdate, OnDonationArrived)];

    protected override void OnAwake()
    {
        base.OnAwake();
        // Lets the chat turn the extra data of a UnionDonation message into its own type.
        AdditionalChatMgr.Instance.Kinds[ExtraChatType.UnionDonation] = static append => new UnionDonationExtraInfo(append);
    }

    private void OnDonationArrived(object? _) => isHadMessage = true;

    /// <summary>
    /// An answer of another type becomes null here, and the getters then return their fallbacks.
    /// </summary>
    public IEnumerator RequestConfig() =>
        ConfigCenterMgr.Instance.RequestConfig(ConfigKeys.SnoutkinFamilySendConfig, table => _clanSendConfig = table as SnoutkinFamilySendConfigAry);

    private SnoutkinFamilySendConfig? Row(int module) => _clanSendConfig?.Ary.FirstOrDefault(row => (int)row.Type == module);

    public long GetHelpNumber(int module) => Row(module)?.HelpNumber ?? WithoutTable;
    public long GetSendNumber(int module) => Row(module)?.SendNumber ?? WithoutTable;
    /// <summary>
    /// There are two fallbacks: 1 while the table is missing, and 120 when it is loaded but has no
    /// row for the module.
    /// </summary>
    public long GetExpireTime(int module) => _clanSendConfig == null ? WithoutTable : Row(module)?.HelpMsgExpire ?? UsualExpire;

    public ClanDonateInfo? GetDonateInfo(int moduleType) => clanDonateData?.Infos.Find(info => (int)info.moduleType == moduleType);

    /// <summary>
    /// Only running kinds get a row. Before the donation info is loaded, each is built with null
    /// for its info.
    /// </summary>
    public List<ClanDonatePieceData> GetPieceList() => [.. ClanPieces.All.Where(static kind => kind.IsRunning).Select(kind => kind.ToRow(GetDonateInfo((int)kind.Module)))];

    public IEnumerator RequestClanDonateInfo(long clanId, Action<ClanDonateData?>? callback) =>
        GameSocket.Ask<FamilySendInfoRsp>(CMD.FamilySendInfoReq, new FamilySendInfoReq { FamilyID = clanId }, rsp =>
        {
            if (rsp != null)
            {
                // The same object is filled again, so whoever holds it sees the new numbers. After
                // a failure the old data stay, though the callback gets null.
                clanDonateData ??= new ClanDonateData();
                clanDonateData.Parse(rsp);
            }
            callback?.Invoke(rsp == null ? null : clanDonateData);
        });

    public IEnumerator RequestAskProps(long clanId, long msgId, long createTime, int module, int propertyType, long subKey, Action<FamilyHelpRsp?>? callback)
    {
        // The table is loaded first if it is missing. If that fails, the callback gets null and no
        // request for help is sent.
        if (_clanSendConfig == null)
            yield return RequestConfig();
        if (_clanSendConfig == null)
            callback?.Invoke(null);
        else
            yield return GameSocket.Ask<FamilyHelpRsp>(CMD.FamilyHelpReq, new FamilyHelpReq
            {
                MsgID = msgId, CreateTime = createTime, FamilyID = clanId, Type = (ModuleType)module, PropID = (PropertyType)propertyType, ID = subKey,
            }, rsp => callback?.Invoke(rsp));
    }

    public IEnumerator RequestQueryAskPropsInfo(long clanId, IEnumerable<string> uids, Action<FamilyHelpInfoRsp>? callback) =>
        GameSocket.Ask<FamilyHelpInfoRsp>(CMD.FamilyHelpInfoReq, new FamilyHelpInfoReq { FamilyID = clanId, HelpList = { uids } }, rsp =>
        {
            // Without an answer the old list stays and the callback isn't called, unlike in the
            // other requests, so a caller must not wait for it.
            if (rsp == null)
                return;
            helpMsgInfoList = [.. rsp.List];
            callback?.Invoke(rsp);
        });

    public IEnumerator RequestSendProps(int module, string askerUid, long clanId, long msgId, Action<bool>? callback) =>
        GameSocket.Ask<FamilySendRsp>(CMD.FamilySendReq, new FamilySendReq { Type = (ModuleType)module, HelpUID = askerUid, FamilyID = clanId, MsgID = msgId }, rsp =>
        {
            if (rsp != null)
            {
                // Amounts are recounted before the callback runs, and only after a success; the
                // callback hears of both outcomes.
                Recount.Amounts();
                TopTip.Show(Language.GetText("TradeSys.TopTip.sendSucc", true), 2);
            }
            callback?.Invoke(rsp != null);
        });

    /// <summary>
    /// Without an answer the callback gets an empty list, not null. The callback itself is required
    /// here.
    /// </summary>
    public IEnumerator RequestClanDonateMsgList(Action<List<ClanDonateMsgData>> callback) =>
        GameSocket.Ask<FamilySendMsgListRsp>(CMD.FamilySendMsgListReq, new FamilySendMsgListReq(),
            rsp => callback([.. (rsp?.Msgs ?? []).Select(static detail => new ClanDonateMsgData(detail))]));
}
