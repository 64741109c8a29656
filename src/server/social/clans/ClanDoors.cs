/*
 * Takes a player into a clan, at once or after an application. Enter checks the player and the
 * clan, then either admits directly or hands over to Apply, which notes the application in the
 * clan's record. Where IsRunByBots holds, a delayed job gives the answer; otherwise the leaders
 * get a notice and the answer arrives through Decide. AnswerAll deals with applications whose
 * waiting time has passed while they are still in the record.
 */
using Newtonsoft.Json.Linq;
using Snoutkin.Protocol;

namespace Snoutkin.Server;

/// <summary>How one gets into a clan.</summary>
public static class ClanDoors
{
    private const int MostApplications = 10;
    private static readonly TimeSpan s_thinking = TimeSpan.FromSeconds(8);

    /// <summary>Joins where the door is open; elsewhere the clan's leaders are asked.</summary>
    public static void Enter(Player player, Clan clan)
    {
        MembershipRecord own = player.Record<MembershipRecord>();
        // The answer to the first knock was lost.
        if (own.ClanId == clan.Id)
            return;
        long today = player.World.Day();
        if (own.ClanId != 0 || clan.Record.Door == ClanDoor.Closed)
            throw new Refusal((int)Pb.RpcError.E_FAMILY_JOIN_OPTION);
        if (clan.IsFull)
            throw new Refusal((int)Pb.RpcError.E_TRIBE_MEM_NUM_EXCEED);
        if (player.Record<IslandRecord>().Stars < clan.Record.JoinStar)
            throw new Refusal((int)Pb.RpcError.E_TRIBE_APPLY_STAR);
        // The record holds one left clan and one day, so only a return to that clan on that same
        // day is refused.
        if (own.LeftClan == clan.Id && own.LeftDay == today)
            throw new Refusal((int)Pb.RpcError.E_TRIBE_QUIT_DATE_UNIQUE);
        if (clan.Record.Door == ClanDoor.Open)
            clan.Admit(player);
        else
            Apply(player, clan, own, today);
    }

    private static void Apply(Player player, Clan clan, MembershipRecord own, long today)
    {
        // The count belongs to one day and starts again from 0 with the first application on
        // another day.
        if (own.AppliedDay != today)
            (own.AppliedDay, own.Applied) = (today, 0);
        // A repeated application keeps its first time, isn't counted and doesn't trouble the
        // leaders again.
        if (!clan.Record.Applications.TryAdd(player.Uid, player.World.Now))
            return;
        // The count includes this application: the tenth of a day passes, the eleventh is refused.
        if (++own.Applied > MostApplications)
            throw new Refusal((int)Pb.RpcError.E_TRIBE_DAY_MAX_APPLY);
        if (clan.IsRunByBots)
            player.World.Later(s_thinking, () => Answer(player.World, clan.Id, player.Uid));
        else
            clan.NotifyLeaders(new JObject { ["msgType"] = "100005" });
    }

    /// <summary>The other inhabitants take everybody in for whom there is room.</summary>
    private static void Answer(World world, long clanId, long uid)
    {
        // The job runs seconds after the application, so the clan is looked up anew and the
        // application must still be waiting.
        if (Clan.Find(world, clanId) is { } clan && clan.Record.Applications.ContainsKey(uid))
            Decide(clan, world.Player(uid), isWelcome: !clan.IsFull);
    }

    /// <summary>Whoever asked while the program was off hears the answer now.</summary>
    public static void AnswerAll(Player player)
    {
        if (Clan.Of(player) != null)
            return;
        // The matches are copied first, because Decide removes entries from the applications that
        // the filter reads.
        foreach (Clan clan in Clan.All(player.World).Where(clan => clan.Record.Applications.ContainsKey(player.Uid) && clan.IsRunByBots).ToList())
            if (Clan.Of(player) == null && player.World.Now - clan.Record.Applications[player.Uid] >= s_thinking.TotalSeconds)
                Decide(clan, player, isWelcome: !clan.IsFull);
    }

    /// <summary>
    /// The application goes whatever the answer is, so it is answered only once. Room isn't checked
    /// here: callers look at IsFull beforehand.
    /// </summary>
    public static void Decide(Clan clan, Player player, bool isWelcome)
    {
        clan.Record.Applications.Remove(player.Uid);
        if (!isWelcome || Clan.Of(player) != null)
            return;
        clan.Admit(player);
        Messages.Tell(player, MessageCenterType.ClanApplyPass, details: new JObject { ["name"] = clan.Record.Name });
        clan.World.Notify(player.Uid, new JObject { ["msgType"] = "100002", ["tribeID"] = clan.Id });
    }
}
