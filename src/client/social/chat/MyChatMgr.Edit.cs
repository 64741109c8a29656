using System.Globalization;
using System.Text;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

// Messages that change after they were sent.
public sealed partial class MyChatMgr
{
    /// <summary>Hangs something else on a message of a room, whoever said it.</summary>
    public void UpdateRoomMessage(ChatMsg message, RoomType type, JToken append, string limitVersion)
    {
        if (!IsJoinRoomSucc(type))
        {
            Debug.Log(logTag, "IsJoinRoomSucc false!");
            return;
        }
        _socket!.UpdateMsg(new Pb.ChatMsg
        {
            Type = Pb.MSG_TYPE.MSG_TYPE_TXT,
            FType = Pb.FORWARD_TYPE.FORWARD_TYPE_ROOM,
            SrcUID = message.senderID.ToString(CultureInfo.InvariantCulture),
            Target = GetRoomId(type),
            Content = Encoding.UTF8.GetBytes(message.msg),
            Ext = Encoding.UTF8.GetBytes(ChatCard.Write(message.SenderBaseData, append, limitVersion)),
            ID = message.MsgID,
        });
    }
}
