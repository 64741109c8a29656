/*
 * Turns the server's replies about clan help into the client's own objects: the player's request
 * counts and stock for each kind of help, and the entries of the gift log. Parse replaces the
 * whole list of infos. Within an info, limit and times stay as they were built, while the stock
 * and the help time can be changed afterwards.
 */
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>What the server knows of the player's requests, for each kind of help.</summary>
public sealed class ClanDonateData
{
    public List<ClanDonateInfo> Infos { get; private set; } = [];

    public void Parse(FamilySendInfoRsp reply) => Infos = [.. reply.Infos.Select(static info => new ClanDonateInfo(info))];
}

public sealed class ClanDonateInfo
{
    public ClanDonateInfo() { }

    public ClanDonateInfo(FamilySendInfo info)
    {
        (moduleType, limit, times) = (info.Type, info.Limit, info.Times);
        (helpTimestamp, helpInterval) = (info.HelpTime, info.HelpInterval);
        // The stock number fills both amounts of the item, and an ID beyond the range of int wraps
        // instead of throwing.
        itemList.AddRange(info.Infos.Select(static item => new RewardItemData(PropertyNames.GetPropertyName(item.PropID), item.Number, item.Number, unchecked((int)item.ID))));
    }

    public ModuleType moduleType { get; set; }

    /// <summary>Requests a day.</summary>
    public int limit { get; }
    public int times { get; }

    /// <summary>The player's own stock.</summary>
    public List<RewardItemData> itemList { get; } = [];
    public long helpTimestamp { get; set; }
    /// <summary>
    /// In the unit of helpTimestamp, since the two are added: 1000 and 600 give an endTimestamp of
    /// 1600.
    /// </summary>
    public long helpInterval { get; set; }

    /// <summary>The player may ask again then.</summary>
    public long endTimestamp => helpTimestamp + helpInterval;

    /// <summary>
    /// Takes the first item of that name, and gives 0 when the stock has none.
    /// </summary>
    public int GetPropertyNum(string key, int subKey) =>
        (int)(itemList.Find(item => item.PropertyName == PropertyUtils.GetPropertyName(key, subKey))?.Num ?? 0);

    /// <summary>
    /// Changes items already in the stock; a property that is missing there is not added.
    /// </summary>
    public void UpdatePropertyNum(string key, int subKey, int num)
    {
        foreach (var item in itemList.Where(item => item.PropertyName == PropertyUtils.GetPropertyName(key, subKey)))
            item.ModifyNum(num);
    }
}

/// <summary>One member gave another something.</summary>
public sealed class ClanDonateMsgData
{
    public ClanDonateMsgData(FamilyMemberSendMsgDetail detail)
    {
        (SenderBaseData, ReceiveBaseData, SendTime) = (ToPlayer(detail.Sender), ToPlayer(detail.Receiver), detail.SendTime);
        string key = PropertyNames.GetPropertyName(detail.PropID);
        int subKey = unchecked((int)detail.ID);
        // Splits a name that ends in a number into the plain name and a sub key, the form
        // ClanPieces uses for these pieces: MagicTreePiece followed by 4 becomes MagicTreePiece
        // with sub key 4. If no number follows, the name and the sent ID stay.
        if (key.StartsWith(PropertyNames.MagicTreePiece, StringComparison.Ordinal)
            && int.TryParse(key[PropertyNames.MagicTreePiece.Length..], NumberStyles.Integer, CultureInfo.InvariantCulture, out int number))
            (key, subKey) = (PropertyNames.MagicTreePiece, number);
        rewardItemData = new RewardItemData(key, detail.SendNum, detail.SendNum, subKey);
    }

    public PlayerBaseData SenderBaseData { get; }
    public PlayerBaseData ReceiveBaseData { get; }
    public RewardItemData rewardItemData { get; }
    public long SendTime { get; }

    private static PlayerBaseData ToPlayer(FamilyTraderDetail? player)
    {
        // A missing player or an unreadable UID gives 0.
        _ = int.TryParse(player?.UID, NumberStyles.Integer, CultureInfo.InvariantCulture, out int uid);
        return new PlayerBaseData(uid, player?.Name ?? "", player?.Avatar ?? "", SexClassify.Sex.female) { PicFrameId = unchecked((int)(player?.AvatarFrame ?? 0)) };
    }
}
