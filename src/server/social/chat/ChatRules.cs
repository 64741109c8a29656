/*
 * Handles what speaking costs, tells the client at login which rooms it has, and stores
 * complaints. Trumpets pay for words: the login reply tops them up once a day through Refill, and
 * the UseProps form takes one for each use. Complaints are checked, shortened and kept in the
 * record of the player who makes them.
 */
using Newtonsoft.Json.Linq;
using Snoutkin.Protocol;

namespace Snoutkin.Server;

/// <summary>Somebody has complained about a player.</summary>
public sealed class Complaint
{
    public long About { get; set; }
    public TipOffType Reason { get; set; }
    public string Words { get; set; } = "";
    public string Message { get; set; } = "";
    public long Time { get; set; }
}

public sealed class ComplaintsRecord
{
    /// <summary>
    /// Oldest first, since new ones go to the end and the first is dropped beyond 50.
    /// </summary>
    public List<Complaint> Complaints { get; set; } = [];
}

public sealed class SpeakersRecord
{
    /// <summary>On which the free words were given.</summary>
    public long Day { get; set; }
}

/// <summary>What chatting costs, and complaints about others.</summary>
public sealed class ChatRules : IFeature
{
    private const int Kept = 50, LongestText = 500, FreeWords = 5;

    public void Register(Registry on)
    {
        // The first island has enough to look at.
        on.Activity(ActivityPlace.Left, static _ => new JObject { ["id"] = "chat", ["open"] = 2 });
        on.LoginReply(static (player, _) => Refill(player));
        on.LoginData(static (player, data) =>
        {
            // A player without a clan gets no family entry at all, rather than an empty one.
            var rooms = new JObject { ["world"] = ChatRooms.World };
            if (Clan.Of(player) is { } clan)
                rooms["family"] = clan.Room;
            data["chat"]!["room"] = rooms;
        });
        on.Form(URLs.UseProps, static (player, form) =>
        {
            if (form.Text("type") != PropertyNames.Speaker)
                throw new Refusal((int)ERROR.ErrInvalidParam);
            // Payment comes before the amount is read, so the reply holds what is left.
            player.Pay(PropertyType.Trumpet, 1, ERROR.ErrPropsInsufficient);
            return new JObject { [PropertyNames.Speaker] = player.Amount(PropertyType.Trumpet) };
        });
        on.Command<GameTipOffReq, GameTipOffRsp>(CMD.GameTipOffReq, static (player, request) =>
        {
            // The number is parsed first, so text that is no number never reaches the lookup.
            // Complaints about oneself or somebody who has not registered are refused too.
            if (!long.TryParse(request.UID, out long about) || about == player.Uid || player.World.Player(about).Record<AccountRecord>().Registered == 0)
                throw new Refusal((int)ERROR.ErrInvalidParam);
            List<Complaint> complaints = player.Record<ComplaintsRecord>().Complaints;
            complaints.Add(new Complaint { About = about, Reason = request.TipOffType, Words = Cut(request.OtherReason), Message = Cut(request.Detail), Time = player.World.Now });
            if (complaints.Count > Kept)
                complaints.RemoveAt(0);
            return new GameTipOffRsp();
        });
    }

    /// <summary>Every day brings some words for nothing: who has to pay for each hello stays silent.</summary>
    private static void Refill(Player player)
    {
        SpeakersRecord record = player.Record<SpeakersRecord>();
        long today = player.World.Day();
        if (record.Day == today)
            return;
        record.Day = today;
        // This fills up to five and does not add five: 2 become 5, while 9 stay 9.
        player.SetAmount(PropertyType.Trumpet, Math.Max(FreeWords, player.Amount(PropertyType.Trumpet)));
    }

    private static string Cut(string text) => text.Length > LongestText ? text[..LongestText] : text;
}
