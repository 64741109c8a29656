using System.Globalization;
using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>A message as the player sees it.</summary>
public class ChatMsg
{
    public ChatMsg() { }

    public ChatMsg(Pb.ChatMsg message)
    {
        MsgID = message.ID;
        recordTime = message.SendTime;
        msg = Encoding.UTF8.GetString(message.Content ?? []);
        _ = int.TryParse(message.SrcUID, NumberStyles.Integer, CultureInfo.InvariantCulture, out int sender);
        senderID = sender;
        var extra = JsonUtils.Parse(Encoding.UTF8.GetString(message.Ext ?? [])) as JObject;
        ReadCard(extra);
        extralInfo = AdditionalChatMgr.Instance.CreateExtraInfo(JsonUtils.GetJson(extra, "append"));
    }

    public int senderID { get; set; }
    public string msg { get; set; } = "";

    /// <summary>What is shown of it: letters that no font has would leave an empty bubble.</summary>
    [JsonIgnore]
    public string Words => msg.Length == 0 || Font.Default is not { } font || font.CanShow(msg) ? msg : "…";

    /// <summary>Unix seconds.</summary>
    public long recordTime { get; set; }

    /// <summary>A line of the game, not of a player.</summary>
    public bool isSystem { get; set; }
    public string location { get; set; } = "";
    public PlayerBaseData SenderBaseData { get; set; } = new();

    /// <summary>0 for lines that no server knows.</summary>
    public ulong MsgID { get; set; }

    /// <summary>Something that can be done with the message.</summary>
    [JsonIgnore]
    public ExtraInfo? extralInfo { get; set; }

    /// <summary>Only newer programs know what it means.</summary>
    public bool _isVersionLimited { get; set; }

    [JsonIgnore]
    public bool NeedIgnore => _isVersionLimited || extralInfo is { NeedIgnore: true };

    [JsonIgnore]
    public bool IsOwn => senderID == Global.UserData.Uid;

    private void ReadCard(JToken? extra)
    {
        JObject card;
        try
        {
            card = JsonUtils.Parse(Utils.DecodeChatData(JsonUtils.GetString(extra, "ext"))) as JObject ?? [];
        }
        catch (FormatException)
        {
            Debug.LogWarning($"[ChatMsg] the card of player {senderID} is unreadable");
            card = [];
        }
        card["uid"] = senderID;
        location = JsonUtils.GetString(card, "location");
        SenderBaseData = new PlayerBaseData(card);
        _isVersionLimited = Version.TryParse(JsonUtils.GetString(card, "version"), out var needed)
            && Version.TryParse(GameConfig.Version, out var own) && needed > own;
    }
}

/// <summary>A message that everybody in a room reads.</summary>
public class RoomChatMsg : ChatMsg
{
    public RoomChatMsg() { }
    public RoomChatMsg(Pb.ChatMsg message) : base(message) { }
}

/// <summary>Tells the windows of a new message.</summary>
public class NewMsgInfo(MyChatMgr.RoomType type, ChatMsg msg)
{
    public MyChatMgr.RoomType type { get; } = type;
    public ChatMsg msg { get; } = msg;
}

public sealed class NewPrivateMsgInfo(int uid, ChatMsg msg, bool isNewFriendRecord) : NewMsgInfo(MyChatMgr.RoomType.Private, msg)
{
    /// <summary>With whom the conversation is.</summary>
    public int uid { get; } = uid;
    public bool isNewFriendRecord { get; } = isNewFriendRecord;
}
