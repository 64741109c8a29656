using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>The chat's rooms, as far as a clan needs them; the chat's own operations go before these.</summary>
internal static class ClanChatExtensions
{
    public static void JoinRoom(this MyChatMgr? chat, MyChatMgr.RoomType type, string roomId) { }
    public static void LeaveRoom(this MyChatMgr? chat, MyChatMgr.RoomType type) { }
    public static void SendMessageRoom(this MyChatMgr? chat, MyChatMgr.RoomType type, string message, JToken? append, string limitVersion) { }
}
