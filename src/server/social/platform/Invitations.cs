using Newtonsoft.Json.Linq;
using Snoutkin.Protocol;

namespace Snoutkin.Server;

public sealed class InvitationsRecord
{
    /// <summary>The day, counted since 1970, that the next two belong to.</summary>
    public long Day { get; set; }

    /// <summary>Rewards taken today for each way to invite.</summary>
    public Dictionary<InviteType, int> Taken { get; set; } = [];

    /// <summary>Invitations that have gone out and are not rewarded yet.</summary>
    public Dictionary<InviteType, int> Open { get; set; } = [];

    /// <summary>How many people have been asked in all, as the game reports it.</summary>
    public int Sent { get; set; }

    /// <summary>Who has said yes, and when they will be here.</summary>
    public Dictionary<long, long> Coming { get; set; } = [];

    /// <summary>Who has been asked and has better things to do. A new day can change that.</summary>
    public Dictionary<long, long> Declined { get; set; } = [];
}

/// <summary>Invitations to people who do not play yet: each pays a little, and a lot more when somebody comes.</summary>
public sealed class Invitations : IFeature
{
    private const int RewardedADay = 3, RewardOfOne = 5, RewardOfArrival = 20;
    private const int NoneLeft = 1;

    /// <summary>Seconds that people take until they have a look.</summary>
    private const int Soonest = 300, SoonestOfFirst = 120, Latest = 8 * 3600;

    private static readonly InviteType[] s_ways = [InviteType.Fb, InviteType.Messenger];

    public void Register(Registry on)
    {
        on.Command<GameInviteInfoReq, GameInviteInfoRsp>(CMD.GameInviteInfoReq, static (player, _) =>
        {
            InvitationsRecord record = Of(player);
            return new GameInviteInfoRsp
            {
                Data =
                {
                    s_ways.Select(way => new InviteMsg
                    {
                        Type = way, DaySendNum = record.Taken.GetValueOrDefault(way), DaySendNumLimit = RewardedADay,
                        TotalSendNum = way == InviteType.Fb ? record.Sent : 0, Reward = new Reward { PropID = PropertyType.Energy, Incr = RewardOfOne },
                    }),
                },
            };
        });
        // Who comes is between the platform and the people; the game only counts.
        on.Form(URLs.UserInviteSend, static (player, form) =>
        {
            Of(player).Sent += form.Text("target").Split(',').Count(static part => long.TryParse(part, out long uid) && Outsiders.IsOne(uid));
            return [];
        });
        on.Form(URLs.RequestInviteReward, Reward);
        on.Form(URLs.UserInviteGetEachReward, RewardArrival);
        on.LoginReply(static (player, _) => Welcome(player));
    }

    private static InvitationsRecord Of(Player player)
    {
        InvitationsRecord record = player.Record<InvitationsRecord>();
        long today = player.World.Day();
        if (record.Day == today)
            return record;
        record.Day = today;
        record.Taken.Clear();
        record.Declined.Clear();
        return record;
    }

    /// <summary>People whom this player can ask today.</summary>
    public static IEnumerable<Player> Open(Player player)
    {
        InvitationsRecord record = Of(player);
        return Outsiders.All(player.World).Where(person => !record.Coming.ContainsKey(person.Uid) && !record.Declined.ContainsKey(person.Uid));
    }

    /// <summary>An invitation has gone out by the platform.</summary>
    /// <returns>Whom it has reached.</returns>
    public static List<long> Send(Player player, InviteType way, IEnumerable<long> people)
    {
        InvitationsRecord record = Of(player);
        HashSet<long> open = [.. Open(player).Select(static person => person.Uid)];
        List<long> reached = [.. people.Distinct().Where(open.Contains)];
        if (reached.Count == 0)
            return reached;
        record.Open[way] = record.Open.GetValueOrDefault(way) + 1;
        Random dice = player.World.Dice;
        foreach (long uid in reached)
            // The very first one is curious at once.
            if (record.Coming.Count == 0)
                Expect(player, uid, dice.Next(SoonestOfFirst, 2 * Soonest));
            else if (dice.Next(2) == 0)
                Expect(player, uid, dice.Next(Soonest, Latest));
            else
                record.Declined[uid] = player.World.Now;
        return reached;
    }

    private static void Expect(Player player, long uid, int seconds)
    {
        Of(player).Coming[uid] = player.World.Now + seconds;
        WelcomeLater(player, seconds);
    }

    private static void WelcomeLater(Player player, long seconds) =>
        player.World.Later(TimeSpan.FromSeconds(seconds + 1), () => Welcome(player.World.Player(player.Uid), isRepeated: false));

    /// <summary>Those whose time has come are here, and friends at once.</summary>
    private static void Welcome(Player player, bool isRepeated = true)
    {
        Dictionary<long, long> coming = player.Record<InvitationsRecord>().Coming;
        foreach ((long uid, long time) in coming.OrderBy(static entry => entry.Value).ToList())
            if (time <= player.World.Now)
            {
                coming.Remove(uid);
                Welcome(player, player.World.Player(uid));
            }
            else if (isRepeated)
                // What waited for its time ended with the last run of the servers.
                WelcomeLater(player, time - player.World.Now);
    }

    private static void Welcome(Player player, Player person)
    {
        // Somebody else's invitation was faster.
        if (Outsiders.Plays(person))
            return;
        Outsiders.Arrive(person);
        Friends.Join(player, person);
        player.World.Notify(player.Uid, Friends.Notice("agree", person));
        Messages.Offer(player, MessageCenterType.InviteReward, person, new JObject
        {
            ["go"] = "invite", ["puid"] = person.Uid, ["reward"] = new JObject { [PropertyNames.Energy] = RewardOfArrival },
        }, (PropertyType.Energy, RewardOfArrival));
        player.World.Whisper(person.Uid, player.Uid, ChatTalks.For(player).Arrived);
    }

    private static JObject Reward(Player player, Form form)
    {
        InvitationsRecord record = Of(player);
        InviteType way = form.Number("type") == 0 ? InviteType.Fb : InviteType.Messenger;
        if (record.Open.GetValueOrDefault(way) == 0 || record.Taken.GetValueOrDefault(way) >= RewardedADay)
            throw new Refusal(NoneLeft);
        record.Open[way]--;
        record.Taken[way] = record.Taken.GetValueOrDefault(way) + 1;
        return new JObject { ["data"] = new JObject { ["reward"] = new List<Reward> { player.Give(PropertyType.Energy, RewardOfOne) }.ToJson() } };
    }

    private static JObject RewardArrival(Player player, Form form) =>
        Messages.Collect(player, message => message.Kind == MessageCenterType.InviteReward && message.From == form.Number("puid"));
}
