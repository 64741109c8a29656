/*
 * Carries a request for help from the asker to the clan's room and back. A new ClanDonateParam
 * gets its number, expiry and need; CreateJson writes it into the message, and
 * UnionDonationExtraInfo reads it out again on arrival. ClanRequests.Ask knows its own message by
 * MsgId before it tells the server. NeedIgnore sorts out messages whose need is not positive or
 * whose property does not fit their module.
 */
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>A request while it is being made.</summary>
public sealed class ClanDonateParam
{
    private ClanDonateParam() { }

    public ClanDonateParam(ModuleType module, string propertyName, int subKey)
    {
        // Read once, so that number, creation and expiry rest on the same second. At second 5000,
        // a player with Uid 12345 gets msgId 5000 * 1000 + 345 = 5000345.
        createTime = GameManager.Instance.gameSocket.GetServerTimeSeconds();
        // The asker's number keeps requests of the same second apart.
        msgId = createTime * 1000 + Global.UserData.Uid % 1000;
        // Set before the next two lines, which look up the expiry and the need by it.
        moduleType = (int)module;
        expireTimestamp = createTime + ClanDonateMgr.Instance.GetExpireTime(moduleType);
        need = (int)ClanDonateMgr.Instance.GetHelpNumber(moduleType);
        (this.propertyName, this.subKey) = (propertyName, subKey);
        // Only puzzle pieces depend on a skin; other requests carry 0.
        skinId = module == ModuleType.Piece ? PuzzleAssetsMgr.Instance.skinId : 0;
    }

    public long msgId { get; private init; }
    public int moduleType { get; private init; }
    public long expireTimestamp { get; private init; }
    public string propertyName { get; private init; } = "";
    public int subKey { get; private init; }
    /// <summary>
    /// A new request is for one piece; only Of sets another number, taken from the message.
    /// </summary>
    public int num { get; private init; } = 1;
    public int recv { get; private init; }
    public int need { get; private init; } = 1;

    /// <summary>The puzzle that the asker is at.</summary>
    public int skinId { get; private init; }
    /// <summary>
    /// Set only for a new request. The message does not carry it, so it is 0 in what Of returns.
    /// </summary>
    public long createTime { get; }

    /// <summary>
    /// Rebuilds the request from a message and keeps its msgId, so that it still means the same
    /// request.
    /// </summary>
    public static ClanDonateParam Of(UnionDonationExtraInfo info) => new()
    {
        msgId = info.MsgId, moduleType = info.ModuleType, expireTimestamp = info.ExpireTimestamp, propertyName = info.PropData.PropertyName, subKey = info.PropData.SubKey,
        num = (int)info.PropData.Num, recv = (int)info.Recv, need = (int)info.Need, skinId = info.SkinId,
    };
}

/// <summary>A request for help that hangs on a message of the clan's room.</summary>
public sealed class UnionDonationExtraInfo : ExtraInfo
{
    /// <summary>
    /// Reads the keys that CreateJson writes, "expire" for the expiry among them; a key renamed in
    /// one place must be renamed in the other.
    /// </summary>
    public UnionDonationExtraInfo(JToken json) : base(ExtraChatType.UnionDonation)
    {
        (MsgId, ExpireTimestamp, ModuleType) = (JsonUtils.GetLong(json, "msgId"), JsonUtils.GetLong(json, "expire"), JsonUtils.GetInt(json, "moduleType"));
        int num = JsonUtils.GetInt(json, "num");
        PropData = new RewardItemData(JsonUtils.GetString(json, "propertyName"), num, num, JsonUtils.GetInt(json, "subKey"));
        (Recv, Need, SkinId) = (JsonUtils.GetLong(json, "recv"), JsonUtils.GetLong(json, "need"), JsonUtils.GetInt(json, "skinId"));
    }

    public long MsgId { get; }
    public int ModuleType { get; }
    public long ExpireTimestamp { get; }
    public RewardItemData PropData { get; }
    /// <summary>
    /// Can be changed after reading, and canSend follows it: with a Need of 5, it is true at 4 and
    /// false at 5.
    /// </summary>
    public long Recv { get; set; }
    public long Need { get; }

    /// <summary>How many the reader has.</summary>
    public long Owned { get; set; }
    public bool hadSend { get; set; }
    public int SkinId { get; }
    public bool canSend => Recv < Need;

    /// <summary>Anybody's program can have written it: what fits no kind of help is not shown.</summary>
    public override bool NeedIgnore => Need <= 0 || PropData.PropertyName switch
    {
        PropertyNames.Energy => ModuleType != (int)Tarnwick.Com.Orbelle.Proto.ModuleType.UserData,
        PropertyNames.GuardCard => ModuleType != (int)Tarnwick.Com.Orbelle.Proto.ModuleType.GuardCard,
        var key => (int)ClanPieces.ModuleOf(key) != ModuleType || ClanPieces.NumberOf(PropData) == 0,
    };

    /// <summary>
    /// Writes the asker's side of the message. Owned and hadSend are left out, as they belong to
    /// each reader.
    /// </summary>
    public static JObject CreateJson(ClanDonateParam request) => new()
    {
        ["ExtraChatType"] = (int)ExtraChatType.UnionDonation,
        ["msgId"] = request.msgId,
        ["expire"] = request.expireTimestamp,
        ["propertyName"] = request.propertyName,
        ["num"] = request.num,
        ["subKey"] = request.subKey,
        ["recv"] = request.recv,
        ["need"] = request.need,
        ["moduleType"] = request.moduleType,
        ["skinId"] = request.skinId,
    };
}
