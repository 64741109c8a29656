/*
 * Carries out what a clan's leaders decide: answers to applications, recruiting, removal,
 * appointments and handing over the lead. Each command goes through Clans.LedBy with the rank it
 * needs, and those aimed at a member go through Below, which also compares the two ranks. Answers
 * to applications end in ClanDoors.Decide, changes of rank in Rise. A reply with Clans.Fine means
 * success, while failures leave as a thrown Refusal.
 */
using Newtonsoft.Json.Linq;
using Snoutkin.Protocol;

namespace Snoutkin.Server;

/// <summary>What a clan's leaders decide about others.</summary>
public sealed class ClanOffice : IFeature
{
    private static readonly TimeSpan s_arrival = TimeSpan.FromSeconds(6);

    public void Register(Registry on)
    {
        on.Legacy<Pb.TribeApplyListReq, Pb.TribeApplyListRsp>(Pb.CMD.CMD_TRIBE_APPLY_LIST_REQ, Applications);
        on.Legacy<Pb.TribeApplyAgreeReq, Pb.TribeApplyAgreeRsp>(Pb.CMD.CMD_TRIBE_APPLY_AGREE_REQ, static (player, request) =>
        {
            Decide(player, request.uid, isWelcome: true);
            return new Pb.TribeApplyAgreeRsp { Head = Clans.Fine };
        });
        on.Legacy<Pb.TribeApplyIgnoreReq, Pb.TribeApplyIgnoreRsp>(Pb.CMD.CMD_TRIBE_APPLY_IGNORE_REQ, static (player, request) =>
        {
            Decide(player, request.uid, isWelcome: false);
            return new Pb.TribeApplyIgnoreRsp { Head = Clans.Fine };
        });
        on.Legacy<Pb.TribeRecruitReq, Pb.TribeRecruitRsp>(Pb.CMD.CMD_TRIBE_RECRUIT_REQ, static (player, _) => Recruit(player));
        on.Legacy<Pb.TribeKickReq, Pb.TribeKickRsp>(Pb.CMD.CMD_TRIBE_KICK_REQ, static (player, request) => Remove(player, request.fuid));
        on.Legacy<Pb.TribeAppointReq, Pb.TribeAppointRsp>(Pb.CMD.CMD_TRIBE_APPOINT_REQ, Appoint);
        on.Legacy<Pb.TribeResignReq, Pb.TribeResignRsp>(Pb.CMD.CMD_TRIBE_RESIGN_REQ, HandOver);
    }

    private static Pb.TribeApplyListRsp Applications(Player player, Pb.TribeApplyListReq request)
    {
        var reply = new Pb.TribeApplyListRsp { Head = Clans.Fine };
        reply.list.AddRange(Clans.LedBy(player, ClanRank.ViceChief).Record.Applications.Keys.Select(uid => Clans.Profile(player.World.Player(uid))));
        return reply;
    }

    private static void Decide(Player player, long uid, bool isWelcome)
    {
        Clan clan = Clans.LedBy(player, ClanRank.ViceChief);
        // Another leader has said yes already.
        if (isWelcome && clan.Member(uid) != null)
            return;
        // Turning down an application that is already gone is an error, unlike a second yes for
        // somebody who has become a member.
        if (!clan.Record.Applications.ContainsKey(uid))
            throw new Refusal((int)ERROR.ErrInvalidParam);
        // This has to happen before ClanDoors.Decide, which removes the application first and
        // doesn't look at the room. Refused here, the application stays and can be accepted once
        // there is a place. Saying no works in a full clan too.
        if (isWelcome && clan.IsFull)
            throw new Refusal((int)Pb.RpcError.E_TRIBE_MEM_NUM_EXCEED);
        ClanDoors.Decide(clan, player.World.Player(uid), isWelcome);
    }

    /// <summary>Once a day the clan calls, and some of the other inhabitants hear it.</summary>
    private static Pb.TribeRecruitRsp Recruit(Player player)
    {
        Clan clan = Clans.LedBy(player, ClanRank.Chief);
        // Recruited holds the number of a day, so the next call is possible as soon as the day
        // changes, not 24 hours later.
        if (clan.Record.Recruited == player.World.Day())
            throw new Refusal((int)Pb.RpcError.E_TRIBE_RECRUIT_CANNOT_REPEATED);
        clan.Record.Recruited = player.World.Day();
        // Plans three knocks, 6, 12 and 18 seconds from now. Each job takes only the clan's id
        // along and leaves the rest to Knock.
        for (int i = 1; i <= 3; i++)
            player.World.Later(s_arrival * i, () => ClanWorld.Knock(player.World, clan.Id));
        return new Pb.TribeRecruitRsp { Head = Clans.Fine };
    }

    /// <summary>
    /// A greater rank value means less authority, so the target must stand strictly below the
    /// caller. Equals are refused, and with them the caller's own uid: a vice chief can't remove
    /// another vice chief. Strangers to the clan get the same refusal.
    /// </summary>
    private static (Clan Clan, ClanMember Member) Below(Player player, ClanRank lowest, long uid)
    {
        Clan clan = Clans.LedBy(player, lowest);
        return clan.Member(uid) is { } member && member.Rank > clan.Member(player.Uid)!.Rank
            ? (clan, member)
            : throw new Refusal((int)ERROR.ErrInvalidParam);
    }

    private static Pb.TribeKickRsp Remove(Player player, long uid)
    {
        Clan clan = Below(player, ClanRank.ViceChief, uid).Clan;
        clan.Dismiss(player.World.Player(uid));
        Messages.Tell(player.World.Player(uid), MessageCenterType.KickOutClan, details: new JObject { ["name"] = clan.Record.Name });
        player.World.Notify(uid, new JObject { ["msgType"] = "100004" });
        return new Pb.TribeKickRsp { Head = Clans.Fine };
    }

    private static Pb.TribeAppointRsp Appoint(Player player, Pb.TribeAppointReq request)
    {
        (Clan clan, ClanMember member) = Below(player, ClanRank.Chief, request.fuid);
        var rank = (ClanRank)request.position;
        // The cast accepts any number from the client, so the rank is checked here; a chief can't
        // be made this way, only through HandOver. The limit counts all present vice chiefs,
        // including the member if already one.
        if (rank is not (ClanRank.ViceChief or ClanRank.Member)
            || rank == ClanRank.ViceChief && clan.Record.Members.Values.Count(static other => other.Rank == ClanRank.ViceChief) >= Clan.MostViceChiefs)
            throw new Refusal((int)ERROR.ErrInvalidParam);
        Rise(player.World, request.fuid, member, rank, "100000");
        return new Pb.TribeAppointRsp { Head = Clans.Fine };
    }

    private static Pb.TribeResignRsp HandOver(Player player, Pb.TribeResignReq request)
    {
        (Clan clan, ClanMember member) = Below(player, ClanRank.Chief, request.fuid);
        // Below has already made sure that the successor is another member, so the clan isn't left
        // without a chief when the caller steps down. Both ranks change within the same request.
        clan.Member(player.Uid)!.Rank = ClanRank.Member;
        Rise(player.World, request.fuid, member, ClanRank.Chief, "100001");
        return new Pb.TribeResignRsp { Head = Clans.Fine };
    }

    /// <summary>
    /// Shared by Appoint and HandOver, which differ in the message type they pass. The notice
    /// carries the new rank as a number.
    /// </summary>
    private static void Rise(World world, long uid, ClanMember member, ClanRank rank, string message)
    {
        member.Rank = rank;
        world.Notify(uid, new JObject { ["msgType"] = message, ["position"] = (int)rank });
    }
}
