/*
 * Keeps a player's pet mail and the help that friends give through it. List returns the mails
 * newest first and, when a visit is due, first lets one of the friends that Bots.Active returns
 * leave a mail. Ask sends requests for help, which are either answered at once or put into the
 * friend's own mail. Both add mails through Send, which numbers them, limits the list and applies
 * the energy of a Help mail.
 */
using Newtonsoft.Json.Linq;
using Snoutkin.Protocol;

namespace Snoutkin.Server;

public sealed class PetMailRecord
{
    public List<PetMail> Mails { get; set; } = [];
    /// <summary>
    /// The id of the newest mail, not the number of mails. It does not go down when mails are
    /// removed, so ids stay unique within the record.
    /// </summary>
    public int Count { get; set; }

    /// <summary>Unix seconds from which on friends come by again.</summary>
    public long NextVisit { get; set; }

    /// <summary>When each friend may be asked again.</summary>
    public Dictionary<long, long> Asked { get; set; } = [];
}

public sealed record PetMail(int Id, long From, int Type, long Time);

/// <summary>Friends look after each other's pets.</summary>
public sealed class PetFriends : IFeature
{
    private const int AskHelp = 1, Help = 2, Hit = 3;
    private const int HelpEnergy = 10, MostMails = 30, VisitEvery = 6 * 3600, AskEvery = 24 * 3600;

    public void Register(Registry on)
    {
        on.Form(URLs.PetFriendMsg, List);
        on.Form(URLs.PetViewFriendMsg, (player, form) =>
        {
            long id = form.Number("viewMsg");
            player.Record<PetMailRecord>().Mails.RemoveAll(mail => mail.Id == id);
            return [];
        });
        on.Form(URLs.PetInviteFriend, Ask);
    }

    private static JObject List(Player player, Form form)
    {
        PetMailRecord record = player.Record<PetMailRecord>();
        List<Player> friends = Bots.Active(player.World, Friends.Of(player).Friends);
        long now = player.World.Now;
        if (now >= record.NextVisit && friends.Count > 0)
        {
            // Counted from now and not from the time that was due, so even after days away one
            // call brings one visit.
            record.NextVisit = now + VisitEvery;
            Random dice = player.World.Dice;
            // The upper bound is exclusive, so this gives 1, 2 or 3, each equally often.
            Send(player, friends[dice.Next(friends.Count)].Uid, dice.Next(AskHelp, Hit + 1));
        }
        return new JObject
        {
            ["list"] = new JArray(record.Mails.AsEnumerable().Reverse().Select(mail => new JObject
            {
                ["fUid"] = mail.From, ["fName"] = player.World.Player(mail.From).Record<AccountRecord>().Name, ["fPic"] = "",
                ["msgID"] = mail.Id, ["type"] = mail.Type, ["time"] = mail.Time,
            })),
        };
    }

    private static void Send(Player to, long from, int type)
    {
        PetMailRecord record = to.Record<PetMailRecord>();
        record.Mails.Add(new PetMail(++record.Count, from, type, to.World.Now));
        // Each call adds one mail, so dropping the oldest is enough to stay at 30.
        if (record.Mails.Count > MostMails)
            record.Mails.RemoveAt(0);
        // Without a pet at the player's side the mail is still kept, but there is no energy to
        // give.
        if (type == Help && Pets.Of(to) is { Follower: > 0 and var pet })
            Pets.Strengthen(to, pet, HelpEnergy);
    }

    /// <summary>The other inhabitants help at once, unless they stay away; players find the request in their own mail.</summary>
    private static JObject Ask(Player player, Form form)
    {
        PetMailRecord record = player.Record<PetMailRecord>();
        List<long> friends = Friends.Of(player).Friends;
        long now = player.World.Now;
        foreach (string text in form.Text("uids").Split(','))
        {
            // Text that is no number, strangers, and friends asked within the last day are passed
            // over without an error. A uid named twice counts once, as the first pass has set
            // Asked.
            if (!long.TryParse(text, out long uid) || !friends.Contains(uid) || record.Asked.GetValueOrDefault(uid) > now)
                continue;
            record.Asked[uid] = now + AskEvery;
            if (Bots.IsActive(player.World.Player(uid)))
                Send(player, uid, Help);
            else if (!Bots.IsBot(uid))
                Send(player.World.Player(uid), player.Uid, AskHelp);
        }
        return [];
    }
}
