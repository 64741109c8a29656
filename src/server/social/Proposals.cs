/*
 * Suggests one neighbour at a time as a friend and counts how the player responds. Propose picks
 * somebody not yet linked to the player, preferring a clan mate of a friend, and remembers the
 * choice in the player's ProposalsRecord. Count later compares whoever was asked with that memory,
 * while the refusal form raises the other counter. Both counters are reached through Of, which
 * starts them afresh when the day changes, and the login reply reports them.
 */
using Newtonsoft.Json.Linq;
using Snoutkin.Protocol;

namespace Snoutkin.Server;

public sealed class ProposalsRecord
{
    /// <summary>The day, counted since 1970, that the counts belong to.</summary>
    public long Day { get; set; }
    public int Asked { get; set; }
    public int Refused { get; set; }

    /// <summary>Who has been proposed; nobody is twice.</summary>
    public List<long> Known { get; set; } = [];
}

/// <summary>Proposes new friends while the player plays.</summary>
public sealed class Proposals : IFeature
{
    private const int Enough = -32100, NobodyNow = -32101;
    private const int MostFriends = 60, Choice = 8;

    public void Register(Registry on)
    {
        on.Form(URLs.GetRecommendFriend, Propose);
        on.Form(URLs.RefuseRecommendFriend, static (player, _) =>
        {
            Of(player).Refused++;
            return [];
        });
        on.LoginReply(static (player, reply) =>
        {
            ProposalsRecord record = Of(player);
            (reply.RecommendInfo.RecommendCount, reply.RecommendInfo.RefuseCount) = (record.Asked, record.Refused);
        });
    }

    /// <summary>
    /// The counters are reset on the first use in a new day, so no timer is needed. Known outlives
    /// the change of day.
    /// </summary>
    private static ProposalsRecord Of(Player player)
    {
        ProposalsRecord record = player.Record<ProposalsRecord>();
        long today = player.World.Day();
        if (record.Day != today)
            (record.Day, record.Asked, record.Refused) = (today, 0, 0);
        return record;
    }

    /// <summary>The player has asked somebody; it counts when that was a proposal.</summary>
    internal static void Count(Player player, long uid)
    {
        // Only the latest proposal counts: with Known at [5, 9], asking 9 raises Asked and asking
        // 5 does not.
        if (Of(player).Known.LastOrDefault() == uid)
            Of(player).Asked++;
    }

    private static JObject Propose(Player player, Form form)
    {
        World world = player.World;
        FriendsRecord friends = Friends.Of(player);
        ProposalsRecord record = Of(player);
        // Both refusals come before the pick, so a refused request leaves Known as it was.
        if (!world.HasNeighbours)
            throw new Refusal(NobodyNow);
        if (friends.Friends.Count >= MostFriends)
            throw new Refusal(Enough);
        // Somebody from a friend's clan first.
        Player other = Bots.Random(world, Choice, [player.Uid, .. friends.Friends, .. friends.Requests, .. friends.Asked, .. record.Known])
            .OrderByDescending(bot => IsFriendOfFriend(player, bot)).First();
        // Count relies on the newest being last. Past 60 entries the oldest goes, and may then be
        // proposed again.
        record.Known.Add(other.Uid);
        if (record.Known.Count > MostFriends)
            record.Known.RemoveAt(0);
        JObject card = PlayerCard.ToJson(other);
        card["fUid"] = other.Uid;
        card["regDays"] = (world.Now - other.Record<AccountRecord>().Registered) / 86400;
        card["cur_orbelle"] = other.Record<IslandRecord>().Id;
        card["fFriend"] = IsFriendOfFriend(player, other) ? 1 : 0;
        return new JObject { ["data"] = card };
    }

    /// <summary>The other inhabitants are friends with their clan.</summary>
    internal static bool IsFriendOfFriend(Player player, Player other) =>
        Clan.Of(other) is { } clan && Friends.Of(player).Friends.Exists(clan.Record.Members.ContainsKey);
}
