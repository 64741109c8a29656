/*
 * Lets a player call friends who have stopped playing, and brings some of them back later. Call
 * checks the request, pays for each call and notes in Coming when a friend will return. A timer or
 * the next login then runs Welcome, which moves due friends from Coming into the count Returned
 * and leaves a reward in the message centre. That count unlocks boxes, which OpenBox pays out in
 * rounds. Only the list of calls belongs to a day; the rest of the record lasts beyond it.
 */
using Newtonsoft.Json.Linq;
using Snoutkin.Protocol;

namespace Snoutkin.Server;

/// <summary>Of an inhabitant who has come back: until then there is no reason to stay away again.</summary>
public sealed class AbsenceRecord
{
    public long HereUntil { get; set; }
}

public sealed class CallBacksRecord
{
    /// <summary>The day, counted since 1970, on which those below were called.</summary>
    public long Day { get; set; }
    /// <summary>
    /// Holds both successful and vain calls, so a friend who was called in vain cannot be tried
    /// again until the next day.
    /// </summary>
    public HashSet<long> Called { get; set; } = [];

    /// <summary>Who will come back, and when.</summary>
    public Dictionary<long, long> Coming { get; set; } = [];

    /// <summary>Friends who have come back in this round of boxes, and the boxes that were opened.</summary>
    public int Returned { get; set; }
    /// <summary>
    /// Indexes into the table of boxes, so changing its order would change what stored records
    /// mean.
    /// </summary>
    public HashSet<int> Opened { get; set; } = [];
}

/// <summary>Some friends stop playing for a while. Calling them pays a little, and more when they come back.</summary>
public sealed class CallBacks : IFeature
{
    private const int CallsADay = 5, RewardOfCall = 2, RewardOfReturn = 10;
    /// <summary>
    /// Time is cut into periods of six days, and an inhabitant is away when uid plus period number
    /// divides by 3. With uid 100 that is period 3002, but not 3003 or 3004: six days away, twelve
    /// here. Whoever is brought back during an absence stays 21 days, which reaches into the next
    /// one, as that starts at most 18 days later.
    /// </summary>
    private const int AbsenceDays = 6, HereDays = 21;
    private const int Soonest = 600, Latest = 20 * 3600;

    /// <summary>
    /// Thresholds must rise, because the last one is also the size of a round.
    /// </summary>
    private static readonly (int Friends, long Energy, long Coins)[] s_boxes = [(1, 20, 200_000), (3, 40, 500_000), (6, 70, 1_000_000), (10, 120, 2_500_000)];

    public void Register(Registry on)
    {
        on.Activity(ActivityPlace.Activity, static player => player.Record<AccountRecord>().LoginType == (int)LoginType.Guest ? null
            : new JObject { ["id"] = "recall", ["location"] = ActivityList.Nowhere });
        on.Form(URLs.GetCallBackInfo, List);
        on.Form(URLs.UserFriendCallback, Call);
        on.Form(URLs.GetCallbackReward, OpenBox);
        on.LoginReply(static (player, _) => Welcome(player));
    }

    /// <summary>A third of the inhabitants is away at any time, the others after them.</summary>
    public static bool IsAway(Player friend) => Bots.IsBot(friend.Uid) && !Outsiders.IsOne(friend.Uid)
        && (friend.Uid + friend.World.Now / (AbsenceDays * 86400)) % 3 == 0 && friend.Record<AbsenceRecord>().HereUntil < friend.World.Now;

    /// <summary>Whoever has just made friends does not leave at once.</summary>
    public static void Stay(Player friend)
    {
        AbsenceRecord record = friend.Record<AbsenceRecord>();
        // The later time wins, so making friends does not cut short the 21 days of somebody who
        // was called back.
        record.HereUntil = Math.Max(record.HereUntil, friend.World.Now + AbsenceDays * 86400L);
    }

    /// <summary>Seconds since somebody who is away was last seen.</summary>
    public static long Absence(Player friend) => 86400 + friend.World.Now % (AbsenceDays * 86400);

    /// <summary>
    /// Starts a new day for the calls before anything reads them. Welcome goes without it, since it
    /// does not touch the calls.
    /// </summary>
    private static CallBacksRecord Of(Player player)
    {
        CallBacksRecord record = player.Record<CallBacksRecord>();
        long today = player.World.Day();
        if (record.Day != today)
        {
            record.Day = today;
            record.Called.Clear();
        }
        return record;
    }

    private static JObject List(Player player, Form form)
    {
        CallBacksRecord record = Of(player);
        var boxes = new JObject
        {
            ["succCallRewardCount"] = record.Returned,
            ["rewards"] = new JArray(s_boxes.Select(box => new JObject { [PropertyNames.Energy] = box.Energy, [PropertyNames.Money] = Coins.Scale(player, box.Coins) })),
        };
        // The keys run from step1 to step4 while Opened counts from 0. A 1 means that enough
        // friends are back and the box is still closed.
        for (int i = 0; i < s_boxes.Length; i++)
            boxes[$"step{i + 1}"] = record.Returned >= s_boxes[i].Friends && !record.Opened.Contains(i) ? 1 : 0;
        return new JObject
        {
            ["data"] = new JArray(Friends.Of(player).Friends.Select(player.World.Player)
                .Where(friend => IsAway(friend) && !record.Coming.ContainsKey(friend.Uid)).Select(friend => Friends.Card(player, friend))),
            ["reward"] = new JObject
            {
                ["callR"] = new JObject { [PropertyNames.Energy] = RewardOfCall },
                ["backR"] = new JObject { [PropertyNames.Energy] = RewardOfReturn },
            },
            ["callReward"] = boxes,
            ["limit"] = new JObject
            {
                ["max_callback"] = CallsADay, ["max_req"] = CallsADay, ["day"] = AbsenceDays, ["len"] = 1, ["max"] = CallsADay, ["build"] = 1,
                ["callStep"] = new JArray(s_boxes.Select(static box => box.Friends)),
            },
        };
    }

    private static JObject Call(Player player, Form form)
    {
        CallBacksRecord record = Of(player);
        List<long> friends = Friends.Of(player).Friends;
        // Parts that are no number become 0 and fall out unless 0 is a friend. Friendship is
        // checked first, so strange numbers from the request are not looked up in the world. With
        // three calls made today and four valid friends named, only the first two are called.
        List<long> called = [.. form.Text("fuid").Split(',').Select(static part => long.TryParse(part, out long uid) ? uid : 0).Distinct()
            .Where(uid => friends.Contains(uid) && IsAway(player.World.Player(uid)) && !record.Coming.ContainsKey(uid) && !record.Called.Contains(uid))
            .Take(Math.Max(0, CallsADay - record.Called.Count))];
        // Once anybody has been called today, an empty result is reported as the daily limit, even
        // if calls are left.
        if (called.Count == 0)
            throw new Refusal((int)(record.Called.Count > 0 ? ERROR.ErrSocialRequestDailyLimit : ERROR.ErrInvalidParam));
        foreach (long uid in called)
        {
            record.Called.Add(uid);
            // Nobody is called in vain all the time.
            if (record.Coming.Count == 0 || player.World.Dice.Next(2) == 0)
            {
                // While nobody has returned in this round the wait is 10 to 20 minutes, afterwards
                // up to 20 hours. The condition above makes a call certain to succeed when nobody
                // is on the way, so in one request that can hold for the first friend only.
                int seconds = player.World.Dice.Next(Soonest, record.Returned == 0 ? 2 * Soonest : Latest);
                record.Coming[uid] = player.World.Now + seconds;
                WelcomeLater(player, seconds);
            }
        }
        player.Give(PropertyType.Energy, RewardOfCall * called.Count);
        // The new total, not the gain.
        return new JObject { ["data"] = new JObject { [PropertyNames.Energy] = player.Amount(PropertyType.Energy) } };
    }

    /// <summary>
    /// The extra second puts the timer past the noted time, as Welcome leaves alone whoever is
    /// still due later.
    /// </summary>
    private static void WelcomeLater(Player player, long seconds) =>
        player.World.Later(TimeSpan.FromSeconds(seconds + 1), () => Welcome(player.World.Player(player.Uid), isRepeated: false));

    /// <summary>
    /// At login the friends still on the way get new timers; a timer itself passes false, so that
    /// it does not start more of them. If two timers exist for one friend, the second finds the
    /// entry gone, and the return counts once.
    /// </summary>
    private static void Welcome(Player player, bool isRepeated = true)
    {
        CallBacksRecord record = player.Record<CallBacksRecord>();
        foreach ((long uid, long time) in record.Coming.ToList())
        {
            if (time > player.World.Now)
            {
                if (isRepeated)
                    WelcomeLater(player, time - player.World.Now);
                continue;
            }
            record.Coming.Remove(uid);
            record.Returned++;
            Player friend = player.World.Player(uid);
            // Makes IsAway false, so the friend is not offered for calling again at once.
            friend.Record<AbsenceRecord>().HereUntil = player.World.Now + HereDays * 86400L;
            Messages.Offer(player, MessageCenterType.RecallReward, friend, new JObject { [PropertyNames.Energy] = RewardOfReturn }, (PropertyType.Energy, RewardOfReturn));
            player.World.Whisper(uid, player.Uid, ChatTalks.For(player).Returned);
        }
    }

    private static JObject OpenBox(Player player, Form form)
    {
        CallBacksRecord record = Of(player);
        // Counts from 0; a missing number becomes -1 and is refused.
        int box = (int)form.Number("num", -1);
        // Adding comes last, so a box is marked as opened only when the other checks have passed.
        if (box < 0 || box >= s_boxes.Length || record.Returned < s_boxes[box].Friends || !record.Opened.Add(box))
            throw new Refusal((int)ERROR.ErrCodeRewardAlreadyRewarded);
        if (record.Opened.Count == s_boxes.Length)
        {
            // Friends beyond the round are carried over: with 13 returned, 3 remain, and the boxes
            // for 1 and 3 friends can be opened again. The count cannot fall below 0, as the last
            // box needs all 10.
            record.Returned -= s_boxes[^1].Friends;
            record.Opened.Clear();
        }
        return new JObject
        {
            ["data"] = new JObject
            {
                ["reward"] = new List<Reward> { player.Give(PropertyType.Energy, s_boxes[box].Energy), player.Give(PropertyType.Money, Coins.Scale(player, s_boxes[box].Coins)) }.ToJson(),
            },
        };
    }
}
