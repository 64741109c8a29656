/*
 * Produces chat messages for testing without a server. Handle parses the count and starts Send,
 * which feeds made-up messages to MyChatMgr as if they had been received. ProcessMsg separately
 * wraps a text with a made-up sender and returns it as JSON.
 */
using System.Collections;
using System.Globalization;
using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>Fills the chat with messages that nobody sent.</summary>
internal static class GameCommandChat
{
    public static void Handle(string argument)
    {
        // Text that is no whole number is ignored; zero or a negative number starts the coroutine,
        // but its loop sends nothing.
        if (int.TryParse(argument, CultureInfo.InvariantCulture, out int count))
            CoroutineProxy.Start(Send(count));
    }

    private static IEnumerator Send(int count)
    {
        for (int i = 0; i < count; i++)
        {
            var chat = MyChatMgr.Instance;
            chat.OnRecvMessage(new Pb.ChatMsg
            {
                FType = Pb.FORWARD_TYPE.FORWARD_TYPE_ROOM,
                SrcUID = Random.Shared.Next(100_000_000, 1_000_000_000).ToString(CultureInfo.InvariantCulture),
                Target = chat.GetRoomId(chat.IsUnionChating ? MyChatMgr.RoomType.Union : MyChatMgr.RoomType.Global),
                Content = Encoding.UTF8.GetBytes(StringUtils.Format("Test msg:{0}", i)),
                Ext = Encoding.UTF8.GetBytes("""{"ext":"","append":null}"""),
            });
            // Hands back control after each message, so a large count is spread out instead of
            // blocking.
            yield return null;
        }
    }

    /// <summary>A chat text with a made-up sender, in the form that the chat server hands on.</summary>
    public static string ProcessMsg(string msg)
    {
        // Upper bounds are exclusive: heads run from 1 to 9, stars from 1 to 129.
        var sender = new JObject
        {
            ["nick"] = "test",
            ["headUrl"] = StringUtils.Format("head/{0}", Random.Shared.Next(1, 10)),
            ["star"] = Random.Shared.Next(1, 130),
            ["sex"] = Random.Shared.Next(2) == 0 ? "m" : "f",
            ["recordTime"] = Utils.ConvertUTCDateTimeInt(Clock.LocalNow),
        };
        // The sender is turned into JSON text first and then encoded, so "ext" holds a string, not
        // a nested object.
        return new JObject { ["msg"] = msg, ["ext"] = Utils.EncodeChatData(sender.ToString(Formatting.None)) }.ToString(Formatting.None);
    }
}
