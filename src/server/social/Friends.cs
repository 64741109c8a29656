/*
 * Keeps friendships as lists of uids in each player's record and answers the client's forms for
 * listing, suggesting, asking, agreeing, refusing and ending them. A question stands twice, in
 * Asked of who asks and in Requests of who is asked, so a change to one list needs its
 * counterpart. Of gives a real player's record its first friends on first use. Ask and Agree lead
 * to Join, End and Leave to Part, which also closes the open trades of the two; the other side
 * hears of it through Notice.
 */
using Newtonsoft.Json.Linq;
using Snoutkin.Protocol;

namespace Snoutkin.Server;

public sealed class FriendsRecord
{
    public List<long> Friends { get; set; } = [];

    /// <summary>Whom the player has asked.</summary>
    public List<long> Asked { get; set; } = [];

    /// <summary>Who has asked the player.</summary>
    public List<long> Requests { get; set; } = [];
    /// <summary>
    /// Set by Of once the first friends are being drawn; it stays false for bots, whom Of leaves as
    /// they are.
    /// </summary>
    public bool IsSettled { get; set; }
}

/// <summary>Friendships. The other inhabitants say yes after a moment.</summary>
public sealed class Friends : IFeature
{
    private const int PageSize = 50;
    private const int MostFriends = 200;
    private const int FirstFriends = 3, FirstRequests = 2, Suggestions = 8;
    /// <summary>
    /// Delays the notice alone: the friendship is stored before it.
    /// </summary>
    private static readonly TimeSpan s_answer = TimeSpan.FromSeconds(6);

    internal const int LinkedAccount = 1;

    /// <summary>How two friends have found each other, as clients number it.</summary>
    private const int ByTheGame = 0, ByThePlatform = 1;

    /// <summary>Why somebody is suggested.</summary>
    private const int FriendsFriend = 0, SameClan = 1, Stranger = 2;

    private const int AlreadyFriends = 1, AlreadyAsked = -6, ListFull = -8, NoSuchPlayer = -5, Oneself = -9, BadSign = -2;

    public void Register(Registry on)
    {
        on.Form(URLs.UserfriendAll, List);
        on.Form(URLs.UserfriendRecommend, Recommend);
        on.Form(URLs.UserfriendInfo, (player, form) => new JObject { ["data"] = Row(player, Existing(player, form)) });
        on.Form(URLs.UserFriendRelationAdd, Ask);
        on.Form(URLs.UserFriendRelationAgree, Agree);
        // Without a matching request nothing changes, and the reply is empty all the same. The
        // asker gets no notice.
        on.Form(URLs.UserFriendRelationReject, (player, form) =>
        {
            long asker = form.Number("fuid");
            // Who was refused may ask again.
            if (Of(player).Requests.Remove(asker))
                Of(player.World.Player(asker)).Asked.Remove(player.Uid);
            return [];
        });
        on.Form(URLs.UserFriendRelationDel, End);
    }

    /// <summary>A newcomer finds a few friends, one of whom has stopped playing and could do with a call, and a few who would like to be.</summary>
    public static FriendsRecord Of(Player player)
    {
        FriendsRecord record = player.Record<FriendsRecord>();
        if (record.IsSettled || Bots.IsBot(player.Uid))
            return record;
        // Marked before the lists are filled, so a call that comes back to Of for the same player
        // meanwhile does not fill them twice.
        record.IsSettled = true;
        // With the uid as seed, the same player draws the same numbers.
        var dice = new Random((int)player.Uid);
        // One draw of 3 + 2 = 5 is split by position: the first three become friends, the rest
        // requests. This goes into the player's record alone; the bots' own lists do not change
        // here.
        List<Player> others = Bots.Random(player.World, dice, FirstFriends + FirstRequests, player.Uid);
        others.ForEach(CallBacks.Stay);
        record.Friends.AddRange(others.Take(FirstFriends).Select(static friend => friend.Uid));
        record.Requests.AddRange(others.Skip(FirstFriends).Select(static friend => friend.Uid));
        Player[] away = [.. Bots.All(player.World).Where(CallBacks.IsAway)];
        // With nobody away the player starts without this additional friend.
        if (away.Length > 0)
            record.Friends.Add(away[dice.Next(away.Length)].Uid);
        return record;
    }

    private static JObject List(Player player, Form form)
    {
        List<long> friends = Of(player).Friends;
        int page = (int)Math.Max(1, form.Number("page"));
        // Pages are rounded up: 50 friends make (50 + 49) / 50 = 1, 51 make 2, none make 0. A page
        // past the end has an empty list.
        return new JObject
        {
            ["totalPage"] = (friends.Count + PageSize - 1) / PageSize,
            ["list"] = new JArray(friends.Skip((page - 1) * PageSize).Take(PageSize).Select(uid => Card(player, player.World.Player(uid)))),
        };
    }

    /// <summary>A friend as the player's client keeps them, with the number on their platform: the other inhabitants have linked an account each.</summary>
    internal static JObject Card(Player player, Player friend)
    {
        JObject card = PlayerCard.ToJson(friend);
        // Set before platType is read below, so that a bot counts as linked. For others the value
        // from PlayerCard has to be there, as the cast fails on a missing one.
        if (Bots.IsBot(friend.Uid))
            card["platType"] = LinkedAccount;
        bool isLinked = (int)card["platType"]! != 0;
        card["siteuid"] = isLinked ? friend.Uid.ToString() : "";
        // Players with an account have found every other friend there.
        bool isKnownThere = isLinked && player.Record<AccountRecord>().LoginType != 0 && (Outsiders.IsOne(friend.Uid) || friend.Uid % 2 == 0);
        // Between linked players uid 1002 gives 1 and uid 1003 gives 0, unless 1003 is one of the
        // Outsiders.
        card["src"] = isKnownThere ? ByThePlatform : ByTheGame;
        return card;
    }

    private static JObject Recommend(Player player, Form form)
    {
        FriendsRecord record = Of(player);
        // Those already asked are not in here; if one is suggested again, Row marks the entry with
        // tag 1.
        long[] known = [player.Uid, .. record.Friends, .. record.Requests];
        return new JObject
        {
            ["data"] = new JObject
            {
                ["req"] = new JArray(record.Requests.Select(uid => Row(player, player.World.Player(uid)))),
                ["recommend"] = new JArray(Bots.Random(player.World, Suggestions, known).Select(bot => Row(player, bot))),
            },
        };
    }

    private static JObject Row(Player player, Player other)
    {
        JObject row = PlayerCard.ToJson(other);
        // The clan is looked at first: a clan mate who is also a friend's friend counts as clan
        // mate.
        row["relation"] = Clan.Of(player) is { } clan && clan.Record.Members.ContainsKey(other.Uid) ? SameClan
            : Proposals.IsFriendOfFriend(player, other) ? FriendsFriend : Stranger;
        row["tag"] = Of(player).Asked.Contains(other.Uid) ? 1 : 0;
        return row;
    }

    private static Player Existing(Player player, Form form)
    {
        Player other = player.World.Player(form.Number("fuid"));
        // Registered decides whether a uid stands for a player; 0 is refused like an unknown one.
        return other.Record<AccountRecord>().Registered != 0 ? other : throw new Refusal(NoSuchPlayer);
    }

    private static JObject Ask(Player player, Form form)
    {
        // The sign covers the asker's uid, fuid and src together, so a change to one of them needs
        // a new sign. It is compared before a record is touched.
        if (form.Text("sign") != FriendSign.Of(player.Uid, form.Number("fuid"), form.Text("src"), DeploymentKeys.Current.AddFriendSecret))
            throw new Refusal(BadSign);
        Player other = Existing(player, form);
        FriendsRecord record = Of(player);
        if (other.Uid == player.Uid)
            throw new Refusal(Oneself);
        if (record.Friends.Contains(other.Uid))
            throw new Refusal(AlreadyFriends);
        if (record.Asked.Contains(other.Uid))
            throw new Refusal(AlreadyAsked);
        // Refused from 200 friends on, even if the other has already asked and Join would follow.
        if (record.Friends.Count >= MostFriends)
            throw new Refusal(ListFull);
        // Comes after the refusals, so that a refused question is not counted.
        Proposals.Count(player, other.Uid);
        if (Bots.IsBot(other.Uid) || record.Requests.Contains(other.Uid))
        {
            // Both lists have the friend from here on; a list fetched within the next six seconds
            // shows a bot before its notice arrives.
            Join(player, other);
            // Nobody says yes before the question has arrived.
            player.World.Later(s_answer, () => player.World.Notify(player.Uid, Notice("agree", other)));
            // Both have asked each other: that is an answer, too.
            player.World.Notify(other.Uid, Notice("agree", player));
            return [];
        }
        // Both entries belong together: Asked stops a second question, Requests is what Agree
        // looks for.
        record.Asked.Add(other.Uid);
        Of(other).Requests.Add(player.Uid);
        player.World.Notify(other.Uid, Notice("add", player));
        return [];
    }

    private static JObject Agree(Player player, Form form)
    {
        Player other = Existing(player, form);
        // Join removes the request, so agreeing twice is refused the second time.
        if (!Of(player).Requests.Contains(other.Uid))
            throw new Refusal(NoSuchPlayer);
        Join(player, other);
        player.World.Notify(other.Uid, Notice("agree", player));
        return new JObject { ["data"] = PlayerCard.ToJson(other) };
    }

    internal static void Join(Player one, Player two)
    {
        // Runs once in each direction. Removing a missing uid does nothing and Contains keeps out
        // duplicates, so joining two friends again does not change their lists.
        foreach (var (player, friend) in ((Player, Player)[])[(one, two), (two, one)])
        {
            FriendsRecord record = Of(player);
            record.Requests.Remove(friend.Uid);
            record.Asked.Remove(friend.Uid);
            if (!record.Friends.Contains(friend.Uid))
                record.Friends.Add(friend.Uid);
            if (Bots.IsBot(friend.Uid))
                CallBacks.Stay(friend);
        }
    }

    private static JObject End(Player player, Form form)
    {
        Part(player, Existing(player, form));
        return [];
    }

    private static void Part(Player player, Player other)
    {
        // Works for a friendship that stands on one side only, since removing a missing uid does
        // nothing.
        Of(player).Friends.Remove(other.Uid);
        Of(other).Friends.Remove(player.Uid);
        PieceTrades.Part(player, other);
        player.World.Notify(other.Uid, Notice("del", player));
    }

    /// <summary>Whoever deletes the account must not stay on others' lists without a name.</summary>
    internal static void Leave(Player player)
    {
        foreach (Player other in player.World.Holders<FriendsRecord>())
        {
            // Read without Of, so that a look at others' records does not draw first friends for
            // them.
            FriendsRecord record = other.Record<FriendsRecord>();
            if (record.Friends.Contains(player.Uid))
                Part(player, other);
            record.Asked.Remove(player.Uid);
            record.Requests.Remove(player.Uid);
        }
    }

    /// <summary>
    /// The card is that of the person the notice is about, not of who receives it; action is "add",
    /// "agree" or "del" in this class.
    /// </summary>
    internal static JObject Notice(string action, Player about)
    {
        JObject notice = PlayerCard.ToJson(about);
        notice["msgType"] = "AddFriend";
        notice["action"] = action;
        return notice;
    }
}
