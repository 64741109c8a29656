/*
 * Answers four forms of the platform pages: whom to offer, a post, a request to several people and
 * a card to one. Requests and cards part in two: invitations go to Invitations, everything else
 * reaches friends only. A real friend gets the player's words as a whisper, while a bot replies by
 * itself later. Nothing is stored here; whispers and late replies go through World, which starts
 * them once the running change is kept.
 */
using Newtonsoft.Json.Linq;

namespace Snoutkin.Server;

/// <summary>
/// The server half of the stand-in for a social platform: what players post is read by the other inhabitants, what they ask
/// reaches their friends, who answer in their own time.
/// </summary>
public sealed class TestPlatform : IFeature
{
    /// <summary>Cards with this in their link are invitations.</summary>
    private const string InvitationMark = "type=32";
    private const string NonUsers = "app_non_users";
    private const int LongestText = 200;

    public void Register(Registry on)
    {
        on.Form("platform/people", People);
        on.Form("platform/post", SharedPosts.Post);
        on.Form("platform/request", Ask);
        on.Form("platform/card", SendCard);
    }

    /// <summary>Whom a page offers: those who do not play yet for an invitation, else friends.</summary>
    private static JObject People(Player player, Form form)
    {
        string kind = form.Text("kind");
        // The kind is either exactly the non-users filter or a text holding the invitation mark,
        // the same mark that SendCard looks for in a link.
        IEnumerable<Player> people = kind == NonUsers || kind.Contains(InvitationMark, StringComparison.Ordinal)
            ? Invitations.Open(player)
            : Friends.Of(player).Friends.Select(player.World.Player);
        return new JObject { ["list"] = new JArray(people.Select(person => Friends.Card(player, person))) };
    }

    /// <summary>
    /// A part that is no number becomes 0 and keeps its place: "12,x,7" gives 12, 0, 7. Even an
    /// empty text gives one entry, on which SendCard relies.
    /// </summary>
    private static List<long> To(Form form) => [.. form.Text("to").Split(',').Select(static part => long.TryParse(part, out long uid) ? uid : 0)];

    private static JObject Ask(Player player, Form form)
    {
        // "number|what for"; an invitation has neither.
        string[] data = form.Text("data").Split('|');
        // "5|WantedSend" splits in two and keeps only friends; a text without a bar gives one part
        // and goes out as an invitation.
        List<long> reached = data.Length < 2 ? Invitations.Send(player, InviteType.Fb, To(form)) : [.. To(form).Where(Friends.Of(player).Friends.Contains)];
        if (data.Length > 1)
            foreach (long uid in reached)
                Tell(player, player.World.Player(uid), data[1], form.Text("text"));
        return new JObject { ["to"] = new JArray(reached.Select(static uid => uid.ToString())) };
    }

    private static void Tell(Player player, Player friend, string what, string text)
    {
        if (!Bots.IsBot(friend.Uid))
        {
            player.World.Whisper(player.Uid, friend.Uid, Cut(text));
            return;
        }
        switch (what)
        {
            case "WantedSend":
                Answer(player, friend.Uid, ChatTalks.For(player).Hunters);
                // Comes 2 to 19 whole minutes later as a change of its own, apart from the spoken
                // answer.
                player.World.Later(TimeSpan.FromMinutes(player.World.Dice.Next(2, 20)), () => Warrants.Hunt(player.World.Player(friend.Uid), player.Uid));
                break;
            case "recall":
                // Whoever is away reads nothing before coming back.
                break;
            default:
                Answer(player, friend.Uid, ChatTalks.For(player).Thanks);
                break;
        }
    }

    private static void Answer(Player player, long friend, string[] answers)
    {
        World world = player.World;
        string answer = answers[world.Dice.Next(answers.Length)];
        // The words are drawn now and whispered 8 to 59 seconds later; the list must not be empty.
        world.Later(TimeSpan.FromSeconds(world.Dice.Next(8, 60)), () => world.Whisper(friend, player.Uid, answer));
    }

    private static JObject SendCard(Player player, Form form)
    {
        long to = To(form)[0];
        if (form.Text("link").Contains(InvitationMark, StringComparison.Ordinal))
        {
            // An invitation that reached nobody is refused, unlike in Ask, which returns an empty
            // list.
            if (Invitations.Send(player, InviteType.Messenger, [to]).Count == 0)
                throw new Refusal((int)ERROR.ErrInvalidParam);
            return [];
        }
        if (!Friends.Of(player).Friends.Contains(to))
            throw new Refusal((int)ERROR.ErrInvalidParam);
        if (Bots.IsBot(to))
            Answer(player, to, ChatTalks.For(player).Readers);
        else
            player.World.Whisper(player.Uid, to, Cut(form.Text("text")));
        return [];
    }

    /// <summary>
    /// Exactly 200 characters pass whole; SharedPosts cuts titles and texts with this too.
    /// </summary>
    internal static string Cut(string text) => text.Length > LongestText ? text[..LongestText] : text;
}
