/*
 * Lets friends send each other energy and collect what was sent, with a daily gift from the system
 * on top. Requests to list, take or give first go through Of, which starts a new day in the
 * player's record when needed. Give writes into two records, Sent of the giver and Waiting of the
 * receiver, and Take empties Waiting into the player's energy.
 */
using Newtonsoft.Json.Linq;
using Snoutkin.Protocol;

namespace Snoutkin.Server;

public sealed class EnergyGiftsRecord
{
    /// <summary>The day, counted since 1970, that the rest belongs to.</summary>
    public long Day { get; set; }
    /// <summary>
    /// Counts energy and not gifts: the system's gift adds five.
    /// </summary>
    public int Taken { get; set; }
    public bool SystemGiftTaken { get; set; }

    /// <summary>The last days with that gift: a clock that is turned back and forth brings no second one.</summary>
    public List<long> SystemGiftDays { get; set; } = [];

    /// <summary>Whose gifts wait; they stay until they are taken.</summary>
    public List<long> Waiting { get; set; } = [];

    /// <summary>Who has got one from the player today.</summary>
    public List<long> Sent { get; set; } = [];
}

/// <summary>Friends give each other a little energy, once a day.</summary>
public sealed class EnergyGifts : IFeature
{
    private const int MostTaken = 50, OfSystem = 5, MostDays = 30;
    private const int LimitReached = 1;

    // What the client reads from a friend's number: something to take, something to give, neither.
    private const int Get = 2, GetOnly = 3, Send = 6, Done = 5;

    public void Register(Registry on)
    {
        on.Form(URLs.UserfriendList, List);
        on.Form(URLs.FreeEnergyGet, Take);
        on.Form(URLs.FreeEnergySend, (player, form) =>
        {
            foreach (long uid in Uids(form))
                Give(player, uid);
            return [];
        });
        on.Activity(ActivityPlace.Left, static _ => new JObject { ["id"] = "friend" });
    }

    private static EnergyGiftsRecord Of(Player player)
    {
        EnergyGiftsRecord gifts = player.Record<EnergyGiftsRecord>();
        long today = player.World.Day();
        // Any other day starts afresh, also an earlier one. If the clock goes from day 100 to 99
        // and back, SystemGiftDays still holds 100, so that gift stays taken.
        if (gifts.Day == today)
            return gifts;
        (gifts.Day, gifts.Taken, gifts.SystemGiftTaken) = (today, 0, gifts.SystemGiftDays.Contains(today));
        // Only Sent is emptied; Waiting lives on, and so a friend already in it is not added again
        // below.
        gifts.Sent.Clear();
        // The other inhabitants think of the player now and then.
        foreach (Player friend in Bots.Active(player.World, Friends.Of(player).Friends))
            if (!gifts.Waiting.Contains(friend.Uid) && player.World.Dice.Next(2) == 0)
                gifts.Waiting.Add(friend.Uid);
        return gifts;
    }

    private static JObject List(Player player, Form form)
    {
        EnergyGiftsRecord gifts = Of(player);
        return new JObject
        {
            ["free"] = gifts.SystemGiftTaken ? 0 : 1,
            ["cur"] = gifts.Taken,
            ["max"] = MostTaken,
            ["list"] = new JArray(Friends.Of(player).Friends.Select(uid => new JObject { ["uid"] = uid, ["status"] = Status(gifts, uid) })),
        };
    }

    private static int Status(EnergyGiftsRecord gifts, long uid) => (gifts.Waiting.Contains(uid), gifts.Sent.Contains(uid)) switch
    {
        (true, false) => Get,
        (true, true) => GetOnly,
        (false, false) => Send,
        _ => Done,
    };

    /// <summary>
    /// "7,x,7,0" gives 7 and 0: what is no number becomes -1 and drops out. Zero must stay, as Take
    /// reads it as the system's gift.
    /// </summary>
    private static IEnumerable<long> Uids(Form form) =>
        form.Text("puid").Split(',').Select(static part => long.TryParse(part, out long uid) ? uid : -1).Where(static uid => uid >= 0).Distinct();

    private static JObject Take(Player player, Form form)
    {
        EnergyGiftsRecord gifts = Of(player);
        int energy = 0;
        foreach (long uid in Uids(form))
        {
            // Counts what this request has gathered so far. With 48 taken and three friends
            // waiting, two are taken and the third stays in Waiting.
            if (gifts.Taken + energy >= MostTaken)
                break;
            if (uid == 0 && !gifts.SystemGiftTaken)
            {
                gifts.SystemGiftTaken = true;
                gifts.SystemGiftDays = [.. gifts.SystemGiftDays.TakeLast(MostDays - 1), gifts.Day];
                energy += OfSystem;
            }
            else if (gifts.Waiting.Remove(uid))
                energy++;
        }
        // Taking all also sends a gift to each friend, so such a request is not refused at the
        // limit, even if it brings no energy.
        if (form.Number("all") == 1)
            foreach (long friend in Friends.Of(player).Friends)
                Give(player, friend);
        else if (energy == 0 && gifts.Taken >= MostTaken)
            throw new Refusal(LimitReached);
        gifts.Taken += energy;
        return new JObject { ["tili"] = player.Give(PropertyType.Energy, energy).Total };
    }

    private static void Give(Player player, long uid)
    {
        EnergyGiftsRecord gifts = Of(player);
        // The numbers come from the client, so strangers are passed over, and a second gift on the
        // same day does nothing.
        if (!Friends.Of(player).Friends.Contains(uid) || gifts.Sent.Contains(uid))
            return;
        gifts.Sent.Add(uid);
        Statistics.Count(player, "tili_send");
        // Inhabitants get nothing, but the gift is already in Sent and in the statistics.
        if (Bots.IsBot(uid))
            return;
        // Going through Of starts the receiver's day first. A giver stands in Waiting once, so
        // gifts left untaken for days do not add up.
        List<long> waiting = Of(player.World.Player(uid)).Waiting;
        if (!waiting.Contains(player.Uid))
            waiting.Add(player.Uid);
        player.World.Notify(uid, new JObject { ["msgType"] = SocketMessageType.ReceiveFreeEnergy });
    }
}
