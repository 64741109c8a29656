using Newtonsoft.Json.Linq;

namespace Snoutkin.Server;

/// <summary>One clan for the length of a change, with everything that happens to its members.</summary>
public sealed class Clan(World world, long id)
{
    public const int MostMembers = 30;
    public const int MostViceChiefs = 2;

    private const long FirstId = 700_001;
    private const string RoomPrefix = "family";

    public long Id => id;
    public World World => world;
    public ClanRecord Record { get; } = world.Player(id).Record<ClanRecord>();
    public bool IsFull => Record.Members.Count >= MostMembers;
    public int Level => ClanLevels.Of(world, Record.Activeness);
    public string Room => RoomPrefix + id;

    public long Chief => Record.Members.FirstOrDefault(static member => member.Value.Rank == ClanRank.Chief).Key;
    public bool IsRunByBots => Record.Members.Where(static member => member.Value.Rank != ClanRank.Member).All(static member => Bots.IsBot(member.Key));

    /// <summary>A clan without members has gone.</summary>
    public static IEnumerable<Clan> All(World world) =>
        world.Holders<ClanRecord>().Select(holder => new Clan(world, holder.Uid)).Where(static clan => clan.Record.Members.Count > 0);

    /// <summary>The player's own; none for those who have none.</summary>
    public static Clan? Of(Player player) => player.Record<MembershipRecord>().ClanId is > 0 and var id ? new Clan(player.World, id) : null;

    /// <summary>Whose room of the chat this is.</summary>
    public static Clan? InRoom(World world, string room) =>
        room.StartsWith(RoomPrefix, StringComparison.Ordinal) && long.TryParse(room[RoomPrefix.Length..], out long id) ? Find(world, id) : null;

    public static Clan? Find(World world, long id) =>
        id >= FirstId && new Clan(world, id) is { Record.Members.Count: > 0 } clan ? clan : null;

    public static Clan Found(Player founder, string name, int icon, ClanDoor door, int star)
    {
        long id = FirstId;
        while (founder.World.Player(id).Record<ClanRecord>().Founded != 0)
            id++;
        var clan = new Clan(founder.World, id);
        ClanRecord record = clan.Record;
        (record.Name, record.Icon, record.Door, record.JoinStar) = (name, icon, door, star);
        (record.Creator, record.Founded, record.LivedUntil) = (founder.Uid, founder.World.Now, founder.World.Now);
        clan.Admit(founder, ClanRank.Chief);
        return clan;
    }

    public ClanMember? Member(long uid) => Record.Members.GetValueOrDefault(uid);

    public void Admit(Player player, ClanRank rank = ClanRank.Member)
    {
        foreach (Clan other in All(world))
            other.Record.Applications.Remove(player.Uid);
        Record.Applications.Remove(player.Uid);
        Record.Members[player.Uid] = new ClanMember { Rank = rank, Joined = world.Now };
        player.Record<MembershipRecord>().ClanId = id;
    }

    /// <summary>Without its chief the clan gets the one who has stood beside that chief longest.</summary>
    public void Dismiss(Player player)
    {
        if (!Bots.IsBot(player.Uid))
            ClanCup.Settle(player, isLeaving: true);
        Record.Members.Remove(player.Uid);
        player.Record<MembershipRecord>().ClanId = 0;
        if (Record.Members.Count > 0 && Chief == 0)
            Record.Members.Values.OrderBy(static member => member.Rank).ThenBy(static member => member.Joined).First().Rank = ClanRank.Chief;
    }

    /// <summary>Takes a player who deletes the account out of all clans.</summary>
    public static void Leave(Player player)
    {
        foreach (Clan clan in All(player.World))
            clan.Record.Applications.Remove(player.Uid);
        Of(player)?.Dismiss(player);
    }

    /// <summary>Whatever a member does for the clan counts for both.</summary>
    /// <returns>What has been counted: more for those with a premium membership.</returns>
    public long Earn(long uid, long activeness)
    {
        if (Member(uid) is not { } member)
            return 0;
        if (!Bots.IsBot(uid))
            activeness = Membership.ClanPoints(world.Player(uid), activeness);
        Turn();
        Record.Activeness += activeness;
        Record.Score += activeness;
        member.Contribution += activeness;
        member.Today = Today(member) + activeness;
        member.ThisWeek = ThisWeek(member) + activeness;
        (member.Day, member.Week) = (world.Day(), world.Week());
        if (!Bots.IsBot(uid))
            world.Player(uid).Record<MembershipRecord>().Points += activeness;
        return activeness;
    }

    /// <summary>While the clans' event runs, more than activeness counts for the week.</summary>
    public void Score(IEnumerable<Reward> won)
    {
        var worth = world.Tables.Get<SnoutkinFamilyEventScoreConfigAry>("SnoutkinFamilyEventScore").Ary;
        Turn();
        Record.Score += won.Sum(reward => reward.Incr * (worth.FirstOrDefault(row => row.PropID == reward.PropID)?.Score ?? 0));
    }

    public long Today(ClanMember member) => member.Day == world.Day() ? member.Today : 0;
    public long ThisWeek(ClanMember member) => member.Week == world.Week() ? member.ThisWeek : 0;

    /// <summary>A new week begins with nothing; the one before is kept for its ranking.</summary>
    public void Turn()
    {
        long week = world.Week();
        if (Record.Week == week)
            return;
        (Record.LastScore, Record.Score) = (Record.Week == week - 1 ? Record.Score : 0, 0);
        Record.Week = week;
    }

    /// <summary>Tells everybody who leads the clan.</summary>
    public void NotifyLeaders(JObject message)
    {
        foreach ((long uid, ClanMember member) in Record.Members)
            if (member.Rank != ClanRank.Member && !Bots.IsBot(uid))
                world.Notify(uid, message);
    }
}
