/*
 * Runs a game in which snowballs shoot presents off one's own tree or a friend's, and the picture
 * pieces found in them are exchanged in sets for rewards. Handlers reach a tree through Of, which
 * begins the record of a new run and hangs new presents once an empty tree has waited long enough,
 * so no timer is needed. Shoot empties boxes and draws the loot with Open, while Take uses up
 * pieces and power babies for Exchange and for the settling registered with on.Rest. What friends
 * do to a player goes through Hear, which writes the news, marks it unread and notifies the
 * player.
 */
using Newtonsoft.Json.Linq;
using Snoutkin.Protocol;

namespace Snoutkin.Server;

/// <summary>
/// One line of a player's news, kept in the record of the player who reads it.
/// </summary>
public sealed class TreeNews
{
    /// <summary>0 for a piece that was given to the friend, 1 for one that came, 2 for a present that was shot.</summary>
    public int Kind { get; set; }
    /// <summary>
    /// The other one: who got the piece, who gave it or who shot the present.
    /// </summary>
    public long Uid { get; set; }
    /// <summary>
    /// Counted from 1; stays 0 for a present that was shot.
    /// </summary>
    public int Piece { get; set; }

    /// <summary>Unix seconds.</summary>
    public long Time { get; set; }
}

/// <summary>The other inhabitants' trees stand always, without a run.</summary>
public sealed class MagicTreeRecord : RunRecord
{
    /// <summary>
    /// True while the present hangs. The list is empty in a new record until Of fills it, and has
    /// twelve entries from then on.
    /// </summary>
    public List<bool> Boxes { get; set; } = [];

    /// <summary>Unix seconds at which new presents hang on an empty tree.</summary>
    public long FullAt { get; set; }

    /// <summary>Pieces for which a power baby stands in.</summary>
    public HashSet<int> Helped { get; set; } = [];
    /// <summary>
    /// Newest first, cut to MostNews by Tell.
    /// </summary>
    public List<TreeNews> News { get; set; } = [];
    /// <summary>
    /// Set by Hear and cleared when the player opens the news. Pieces the player gives away do not
    /// set it.
    /// </summary>
    public bool HasNews { get; set; }

    /// <summary>The day, counted since 1970, of the pieces given away.</summary>
    public long Day { get; set; }
    /// <summary>
    /// Counts only for Day; Send starts again from 0 when the day has changed.
    /// </summary>
    public int Sent { get; set; }
}

/// <summary>Presents hang on trees, and snowballs bring them down. Sets of picture pieces are exchanged for rewards.</summary>
public sealed class MagicTree : IFeature
{
    public const string Id = "magicTree";
    private const int Boxes = 12, Kinds = 6;
    /// <summary>
    /// The wait starts when the last present is shot, not with each box.
    /// </summary>
    private const long RecoverSeconds = 30 * 60;
    private const int MostFound = 12, MostSent = 10, MostNews = 30;
    /// <summary>
    /// Codes for refusals that the client tells apart: the friend takes no part, the day's pieces
    /// are all sent, the set is incomplete, the tree is empty.
    /// </summary>
    private const int NoTree = -2, SentEnough = -20, SetMissing = -21, NoBoxes = -101;

    /// <summary>What a present holds: the pieces first, then other things with their amounts.</summary>
    private static readonly int[] s_pieceWeights = [22, 20, 18, 10, 8, 4];
    /// <summary>
    /// The weights share one scale with those of the pieces: 82 for pieces and 55 for things make
    /// 137, so about 60 percent of the presents hold a piece, and piece 6 comes in 4 of 137.
    /// </summary>
    private static readonly (PropertyType Type, long Amount, int Weight)[] s_things =
        [(PropertyType.Money, 300_000, 24), (PropertyType.Money, 800_000, 10), (PropertyType.Energy, 5, 10), (PropertyType.SnowBall, 2, 8), (PropertyType.MagicBottle, 1, 3)];

    /// <summary>
    /// The key lists the pieces joined by underscores; the client sends it back and Take splits it.
    /// The order matters, from the smallest set to the full one: the last entry is shown as the
    /// event's prize, and the settling of leftovers goes through the list backwards.
    /// </summary>
    private static readonly (string Key, (PropertyType Type, long Amount)[] Rewards)[] s_sets =
    [
        ("1_2_3", [(PropertyType.Energy, 5), (PropertyType.Money, 500_000)]),
        ("1_2_3_4", [(PropertyType.Energy, 8), (PropertyType.Money, 1_000_000)]),
        ("1_2_3_5", [(PropertyType.Energy, 12), (PropertyType.MiniShield, 2)]),
        ("1_2_3_4_5", [(PropertyType.Energy, 20), (PropertyType.Money, 3_000_000)]),
        ("1_2_3_4_5_6", [(PropertyType.Energy, 45), (PropertyType.Money, 6_000_000), (PropertyType.Diamond, 40)]),
    ];

    public void Register(Registry on)
    {
        on.Always(Id, Calendar.FirstIsland, 6 * Calendar.Day, when: static player => Modules.IsOpen(player, Id));
        on.Activity(ActivityPlace.Activity, static player => Events.Entry(player, Id)
            .WithPrizes(() => s_sets[^1].Rewards.Select(reward => new Reward { PropID = reward.Type, Incr = Scaled(player, reward.Type, reward.Amount) })));
        // Tries each set once, the best first, so that pieces are not wasted on small ones. With
        // two each of 1, 2 and 3 and one each of 4 and 5, the set of five is taken, the two sets
        // of four fail, and 1_2_3 is taken as well: 25 energy, and 3,500,000 coins before scaling.
        // ToList matters because Take pays: the query must run here, and once.
        on.Rest<MagicTreeRecord>(Id, static (player, tree) => s_sets.Reverse().SelectMany(set => Take(player, tree, set.Key) ? Promised(player, set.Rewards) : []).ToList());
        on.Form(URLs.MagicTreeInfo, static (player, form) => Info(player, Target(player, form)));
        on.Form(URLs.MagicTreeRefreshBox, static (player, _) => Data(new JObject { ["pic"] = Pieces(player), ["box"] = BoxStates(Of(player)) }));
        on.Form(URLs.MagicTreeShot, Shoot);
        on.Form(URLs.UseMagicBottle, Pour);
        on.Form(URLs.MagicTreeReward, Exchange);
        on.Form(URLs.MagicTreeUsePowerBaby, MoveHelper);
        on.Form(URLs.MagicTreeSendProp, Send);
        on.Form(URLs.MagicTreeFriends, static (player, _) => new JObject
        {
            ["data"] = new JArray(Friends.Of(player).Friends.Select(uid => new JObject { ["uid"] = uid, ["canShot"] = CanShoot(player.World.Player(uid)) ? 1 : 0 })),
        });
        on.Form(URLs.MagicTreeGetNewsData, News);
    }

    private static JObject Data(JObject data) => new() { ["data"] = data };

    /// <summary>
    /// With a run on, the record belongs to that run and Begin prepares a new one; without a run
    /// the plain record serves, as for the other inhabitants.
    /// </summary>
    private static MagicTreeRecord Of(Player owner)
    {
        MagicTreeRecord tree = Events.Running(owner, Id) is { } run ? owner.Record<MagicTreeRecord>(run, tree => Begin(owner, tree)) : owner.Record<MagicTreeRecord>();
        // A new record has FullAt 0 and is filled at once. A tree with even one present left is
        // not topped up, and an empty one waits until FullAt.
        if ((tree.Boxes.Count == 0 || !tree.Boxes.Contains(true)) && tree.FullAt <= owner.World.Now)
            tree.Boxes = [.. Enumerable.Repeat(true, Boxes)];
        return tree;
    }

    /// <summary>A new run begins with a few snowballs and a friend's present.</summary>
    private static void Begin(Player owner, MagicTreeRecord tree)
    {
        // Pieces lie in the player's stock and not in the record, so those of an earlier run must
        // be wiped here. Snowballs and the bottle are added to what is there, while power babies
        // are set to exactly one.
        for (int piece = 1; piece <= Kinds; piece++)
            owner.SetAmount(TypeOf(piece), 0);
        owner.Give(PropertyType.SnowBall, 10);
        owner.Give(PropertyType.MagicBottle, 1);
        owner.SetAmount(PropertyType.PowerfulPic, 1);
        if (Bots.Active(owner.World, Friends.Of(owner).Friends) is [var friend, ..])
            Receive(owner, tree, friend.Uid, 1);
    }

    /// <summary>
    /// The tree is handed in because Begin calls this while the record is still being set up.
    /// </summary>
    private static void Receive(Player owner, MagicTreeRecord tree, long friend, int piece)
    {
        owner.Give(TypeOf(piece), 1);
        Hear(owner, tree, new TreeNews { Kind = 1, Uid = friend, Piece = piece, Time = owner.World.Now });
    }

    /// <summary>What a friend has done, marked until the player looks at the news.</summary>
    private static void Hear(Player owner, MagicTreeRecord tree, TreeNews news)
    {
        // The entry is stored before the notice goes out, so a client that asks at once finds it.
        Tell(tree, news);
        tree.HasNews = true;
        owner.World.Notify(owner.Uid, new JObject { ["msgType"] = Id, ["type"] = "receive" });
    }

    private static void Tell(MagicTreeRecord tree, TreeNews news)
    {
        // The list grows by one at a time, so dropping the entry at index 30, the oldest, is
        // enough to keep it at 30.
        tree.News.Insert(0, news);
        if (tree.News.Count > MostNews)
            tree.News.RemoveAt(MostNews);
    }

    /// <summary>
    /// Relies on the six piece types standing one after another in PropertyType: piece 1 is
    /// MagicTreeBaby1 itself, piece 6 is five further on.
    /// </summary>
    private static PropertyType TypeOf(int piece) => PropertyType.MagicTreeBaby1 + piece - 1;

    /// <summary>
    /// Without a target the player's own tree is meant; anybody who is not a friend is refused.
    /// Info counts on the run having been required here.
    /// </summary>
    private static Player Target(Player player, Form form)
    {
        Events.Require(player, Id);
        long uid = form.Number("target", player.Uid);
        return uid == player.Uid || Friends.Of(player).Friends.Contains(uid) ? player.World.Player(uid) : throw new Refusal((int)ERROR.ErrInvalidParam);
    }

    /// <summary>Some of the others keep their presents to themselves.</summary>
    private static bool CanShoot(Player owner) => owner.Uid % 4 != 0 && Of(owner).Boxes.Contains(true);

    /// <summary>
    /// Gives twelve entries even for a list that has not been filled; what is missing counts as
    /// shot.
    /// </summary>
    private static JArray BoxStates(MagicTreeRecord tree) =>
        new(Enumerable.Range(0, Boxes).Select(i => tree.Boxes.ElementAtOrDefault(i) ? 1 : 0));

    private static JObject Pieces(Player player)
    {
        var pieces = new JObject();
        for (int piece = 1; piece <= Kinds; piece++)
            pieces[piece.ToString()] = player.Amount(TypeOf(piece));
        return pieces;
    }

    /// <summary>
    /// Mixes two players: snowballs, bottles and the scaled rewards are those of the player who
    /// looks, while pieces, power babies, boxes and the news mark belong to the tree's owner.
    /// </summary>
    private static JObject Info(Player player, Player owner)
    {
        MagicTreeRecord tree = Of(owner);
        RunningEvent run = Events.Running(player, Id)!;
        var sets = new JObject();
        foreach ((string key, var rewards) in s_sets)
            sets[key] = new JObject(rewards.Select(reward => new JProperty(PropertyNames.GetPropertyName(reward.Type), Scaled(player, reward.Type, reward.Amount))));
        return Data(WithStock(owner, new JObject
        {
            ["snowBall"] = player.Amount(PropertyType.SnowBall),
            ["magicBottle"] = player.Amount(PropertyType.MagicBottle),
            ["hasMsg"] = tree.HasNews ? 1 : 0,
            ["activeStart"] = Date(player.World, run.Since),
            ["activeEnd"] = Date(player.World, run.Until),
            ["recoverTime"] = RecoverSeconds,
            ["canShot"] = owner.Uid == player.Uid || CanShoot(owner) ? 1 : 0,
            ["magicTime"] = Math.Max(0, tree.FullAt - player.World.Now),
            ["remain_time"] = run.Until - player.World.Now,
            ["box"] = BoxStates(tree),
            ["rewardInfo"] = sets,
        }));
    }

    /// <summary>
    /// Adds to the object it is given and returns the same one. The stock is read at the call, so
    /// Exchange must have paid and given before.
    /// </summary>
    private static JObject WithStock(Player owner, JObject data)
    {
        data["pic"] = Pieces(owner);
        data["powerBaby"] = owner.Amount(PropertyType.PowerfulPic);
        data["powerBabyIndex"] = new JArray(Of(owner).Helped.Select(static piece => piece.ToString()));
        return data;
    }

    /// <summary>As the player counts the days.</summary>
    private static string Date(World world, long seconds) => DateTimeOffset.FromUnixTimeSeconds(seconds).AddHours(world.TimeZone).ToString("yyyy-MM-dd", System.Globalization.CultureInfo.InvariantCulture);
    /// <summary>
    /// Only coins grow with the player; other amounts are paid as the tables have them.
    /// </summary>
    private static long Scaled(Player player, PropertyType type, long amount) => type == PropertyType.Money ? Coins.Scale(player, amount) : amount;

    private static JObject Shoot(Player player, Form form)
    {
        Player owner = Target(player, form);
        MagicTreeRecord tree = Of(owner);
        // Checked before the payment, so a throw at a bare tree costs nothing.
        if (!tree.Boxes.Contains(true))
            throw new Refusal(NoBoxes);
        player.Pay(PropertyType.SnowBall, 1, ERROR.ErrPropsInsufficient);
        // The client counts boxes from 1. Without boxId this becomes -2, which hits nothing.
        int box = (int)form.Number("boxId", -1) - 1;
        // A miss is answered with this blank reward, in the same fields as Open uses. The snowball
        // is gone all the same, for a box already shot as well as for a wrong number.
        JObject reward = new() { ["type"] = "", ["value"] = 0, ["total"] = 0, ["picId"] = 0 };
        if (box is >= 0 and < Boxes && tree.Boxes[box])
        {
            tree.Boxes[box] = false;
            // Only the shot that takes the last present starts the wait; Of hangs new ones when it
            // is over.
            if (!tree.Boxes.Contains(true))
                tree.FullAt = player.World.Now + RecoverSeconds;
            if (owner.Uid != player.Uid)
                Hear(owner, tree, new TreeNews { Kind = 2, Uid = player.Uid, Time = player.World.Now });
            // The loot goes to the one who throws, scaled to that player, also when the tree is a
            // friend's.
            reward = Open(player);
        }
        return Data(new JObject
        {
            ["snowBall"] = player.Amount(PropertyType.SnowBall), ["reward"] = reward, ["canShot"] = 1, ["pic"] = Pieces(player), ["targetBox"] = BoxStates(tree),
        });
    }

    /// <summary>A friend comes by and takes a present; half of the tree is always left to its owner.</summary>
    public static void Plunder(Player owner)
    {
        if (Events.Running(owner, Id) == null || Bots.Active(owner.World, Friends.Of(owner).Friends) is not { Count: > 0 } friends)
            return;
        MagicTreeRecord tree = Of(owner);
        List<int> full = [.. Enumerable.Range(0, tree.Boxes.Count).Where(i => tree.Boxes[i])];
        // With 7 presents one is taken and 6 remain; with 6 nothing happens. The tree is therefore
        // never emptied here, and FullAt needs no setting.
        if (full.Count <= Boxes / 2)
            return;
        Random dice = owner.World.Dice;
        tree.Boxes[full[dice.Next(full.Count)]] = false;
        Hear(owner, tree, new TreeNews { Kind = 2, Uid = friends[dice.Next(friends.Count)].Uid, Time = owner.World.Now });
    }

    /// <summary>
    /// Draws from 0 to 136 and takes off one weight after another until the rest falls below 0.
    /// With 110 the pieces leave 28, the smaller coins leave 4, and the larger coins, weighing 10,
    /// are hit. The search among the things goes on with the same rest, and finds one because the
    /// draw is smaller than the sum of the weights.
    /// </summary>
    private static JObject Open(Player player)
    {
        int left = player.World.Dice.Next(s_pieceWeights.Sum() + s_things.Sum(static thing => thing.Weight));
        for (int piece = 1; piece <= Kinds; piece++)
            if ((left -= s_pieceWeights[piece - 1]) < 0)
                return new JObject { ["type"] = "pic", ["value"] = 1, ["total"] = player.Give(TypeOf(piece), 1).Total, ["picId"] = piece };
        (PropertyType type, long amount, _) = s_things.First(thing => (left -= thing.Weight) < 0);
        Reward given = player.Give(type, Scaled(player, type, amount));
        return new JObject { ["type"] = PropertyNames.GetPropertyName(type), ["value"] = given.Incr, ["total"] = given.Total, ["picId"] = 0 };
    }

    /// <summary>The magic bottle brings the presents back at once.</summary>
    private static JObject Pour(Player player, Form form)
    {
        MagicTreeRecord tree = Of(player);
        // Without a wait to cut short the bottle is refused and not used up.
        if (tree.FullAt <= player.World.Now)
            throw new Refusal((int)ERROR.ErrInvalidParam);
        player.Pay(PropertyType.MagicBottle, 1, ERROR.ErrPropsInsufficient);
        // Must be set before Of is called again below, as that call then sees an empty tree whose
        // time has come and fills it.
        tree.FullAt = 0;
        return Data(new JObject { ["magicTime"] = 0, ["magicBottle"] = player.Amount(PropertyType.MagicBottle), ["box"] = BoxStates(Of(player)) });
    }

    /// <summary>Power babies are used up before pieces.</summary>
    private static JObject Exchange(Player player, Form form)
    {
        MagicTreeRecord tree = Of(player);
        string key = form.Text("options");
        // The key must match exactly, so 2_1_3 is unknown. When nothing is found, Array.Find gives
        // a default tuple whose Key is null, and the pattern catches that.
        if (Array.Find(s_sets, set => set.Key == key) is not { Key: not null } set)
            throw new Refusal((int)ERROR.ErrInvalidParam);
        // Takes the pieces before the reward is given; a set that is not complete costs nothing.
        if (!Take(player, tree, key))
            throw new Refusal(SetMissing);
        List<Reward> rewards = player.Give(Promised(player, set.Rewards));
        return Data(WithStock(player, new JObject { ["reward"] = rewards.ToJson() }));
    }

    /// <summary>
    /// Evaluated only when somebody walks through it, so the coins are scaled at that moment.
    /// </summary>
    private static IEnumerable<Reward> Promised(Player player, (PropertyType Type, long Amount)[] rewards) =>
        rewards.Select(reward => new Reward { PropID = reward.Type, Incr = Scaled(player, reward.Type, reward.Amount) });

    /// <returns>Whether the whole set was there.</returns>
    private static bool Take(Player player, MagicTreeRecord tree, string set)
    {
        // The whole set is checked before the first piece is paid, so a refusal leaves the stock
        // as it was. One of each is enough, since no set names a piece twice.
        int[] pieces = [.. set.Split('_').Select(int.Parse)];
        if (!Array.TrueForAll(pieces, piece => tree.Helped.Contains(piece) || player.Amount(TypeOf(piece)) > 0))
            return false;
        // Remove both asks whether a power baby stands in and frees its place. With one on piece
        // 2, the set 1_2_3 costs the baby and pieces 1 and 3, and a piece 2 in stock is kept.
        foreach (int piece in pieces)
            if (tree.Helped.Remove(piece))
                player.Pay(PropertyType.PowerfulPic, 1, ERROR.ErrPropsInsufficient);
            else
                player.Pay(TypeOf(piece), 1, ERROR.ErrPropsInsufficient);
        return true;
    }

    /// <summary>
    /// Keeps the places in Helped within the number of power babies owned, which Take needs to pay
    /// for them. Type 0 takes a baby away, and other values put one down. With a single baby on
    /// piece 2, a request for piece 4 is refused until 2 is cleared; repeating the request for 2
    /// changes nothing.
    /// </summary>
    private static JObject MoveHelper(Player player, Form form)
    {
        MagicTreeRecord tree = Of(player);
        int piece = (int)form.Number("index");
        if (piece is < 1 or > Kinds)
            throw new Refusal((int)ERROR.ErrInvalidParam);
        if (form.Number("type") == 0)
            tree.Helped.Remove(piece);
        else if (!tree.Helped.Contains(piece) && tree.Helped.Count >= player.Amount(PropertyType.PowerfulPic))
            throw new Refusal((int)ERROR.ErrPropsInsufficient);
        else
            tree.Helped.Add(piece);
        return Data(WithStock(player, []));
    }

    /// <summary>The others are pleased, and now and then give something back.</summary>
    private static JObject Send(Player player, Form form)
    {
        Player friend = Target(player, form);
        MagicTreeRecord tree = Of(player);
        int piece = (int)form.Number("picId");
        long today = player.World.Day();
        // All refusals come before the payment, so a piece that cannot be delivered stays with the
        // player.
        if (piece is < 1 or > Kinds || friend.Uid == player.Uid)
            throw new Refusal((int)ERROR.ErrInvalidParam);
        // There is no reset at midnight; the count starts anew with the first request of another
        // day.
        if (tree.Day != today)
            (tree.Day, tree.Sent) = (today, 0);
        if (tree.Sent >= MostSent)
            throw new Refusal(SentEnough);
        // A run that begins later would begin without the piece.
        if (!Events.TakesPart(friend, Id))
            throw new Refusal(NoTree);
        player.Pay(TypeOf(piece), 1, ERROR.ErrPropsInsufficient);
        tree.Sent++;
        // Kind stays 0 and Tell is used rather than Hear, as the player needs no notice of an own
        // gift. For a friend who is a player, Of then begins the run if need be before the piece
        // is added, so Begin cannot wipe it. An active bot gives a piece back in one of two cases.
        Tell(tree, new TreeNews { Uid = friend.Uid, Piece = piece, Time = player.World.Now });
        if (!Bots.IsBot(friend.Uid))
            Receive(friend, Of(friend), player.Uid, piece);
        else if (Bots.IsActive(friend) && player.World.Dice.Next(2) == 0)
            Receive(player, tree, friend.Uid, player.World.Dice.Next(1, Kinds));
        return Data(new JObject { ["pic"] = Pieces(player) });
    }

    private static JObject News(Player player, Form form)
    {
        MagicTreeRecord tree = Of(player);
        // Looking at the list is what marks it as read; the entries themselves stay.
        tree.HasNews = false;
        return new JObject
        {
            ["data"] = new JArray(tree.News.Select(news =>
            {
                // The time sent is the age of the entry in seconds, not a point in time.
                JObject entry = PlayerCard.ToJson(player.World.Player(news.Uid));
                (entry["type"], entry["id"], entry["time"]) = (news.Kind, news.Piece, player.World.Now - news.Time);
                return entry;
            })),
        };
    }

    /// <summary>Builders find snowballs while the event runs.</summary>
    public static void DropSnowballs(Player player, JObject answer, int count)
    {
        // The count only decides whether there is a chance at all: three builders bring no more
        // than one. The answer mentions a snowball only if Find reports one.
        if (count > 0 && Events.Running(player, Id) != null && player.Find(PropertyType.SnowBall, MostFound))
            answer["snowBall"] = new JObject { ["add"] = 1 };
    }
}
