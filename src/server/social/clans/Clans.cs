/*
 * Answers the client's requests about clans: lists and suggestions, a clan's page, founding,
 * changing, applying and leaving. Register ties the messages to the methods. Handlers that need a
 * clan get it through Existing, by the number in the request, or through LedBy, which takes the
 * player's own clan and demands a rank; both throw a Refusal where there is none, so no null check
 * follows. Applications go on to ClanDoors. What changes is kept in ClanRecord for the clan and in
 * MembershipRecord for the player, not in this class.
 */
using Newtonsoft.Json.Linq;

namespace Snoutkin.Server;

/// <summary>Finding, founding, joining and leaving clans, and what they show of themselves.</summary>
public sealed class Clans : IFeature
{
    public const string Module = "family";

    private const int FoundingCost = 20, RenamingCost = 10;
    private const int MostKicks = 5;
    private const int Suggestions = 3;
    private const int LongestName = 30, LongestNotice = 120;
    private const int Icons = 29;

    /// <summary>
    /// Config offers these to the client and Star accepts nothing else, so both follow a change
    /// made here.
    /// </summary>
    private static readonly int[] s_stars = [0, 50, 100, 200, 300, 400, 500, 1000];

    /// <summary>An inhabitant comes soon after the founding, others now and then.</summary>
    private static readonly TimeSpan s_firstVisit = TimeSpan.FromSeconds(25);

    public static Pb.RpcRspHead Fine => new() { Code = 0 };

    public void Register(Registry on)
    {
        on.LoginReply(static (player, reply) =>
        {
            // Comes before the look at the clan, so that a membership changed by it is already in
            // the profile. Without a clan the three fields are left alone.
            ClanDoors.AnswerAll(player);
            if (Clan.Of(player) is { } clan)
                (reply.Profile.FamilyID, reply.Profile.FamilyName, reply.Profile.FamilyIcon) = (clan.Id, clan.Record.Name, clan.Record.Icon);
        });
        on.Activity(ActivityPlace.Left, static player => Modules.IsOpen(player, Module) ? new JObject { ["id"] = Module } : null);
        on.Legacy<Pb.TribeConfigReq, Pb.TribeConfigRsp>(Pb.CMD.CMD_TRIBE_CONFIG_REQ, static (_, _) => Config());
        on.Legacy<Pb.TribeListReq, Pb.TribeListRsp>(Pb.CMD.CMD_TRIBE_LIST_REQ, List);
        on.Command<GameFamilyRecommendListReq, GameFamilyRecommendListRsp>(CMD.GameFamilyRecommendReq, Recommend);
        on.Legacy<Pb.TribeInfoReq, Pb.TribeInfoRsp>(Pb.CMD.CMD_TRIBE_INFO_REQ, Info);
        on.Legacy<Pb.TribeCreateReq, Pb.TribeCreateRsp>(Pb.CMD.CMD_TRIBE_CREATE_REQ, Create);
        on.Legacy<Pb.TribeUpdateReq, Pb.TribeUpdateRsp>(Pb.CMD.CMD_TRIBE_UPDATE_REQ, Update);
        on.Legacy<Pb.TribeApplyReq, Pb.TribeApplyRsp>(Pb.CMD.CMD_TRIBE_APPLY_REQ, static (player, request) =>
        {
            ClanDoors.Enter(player, Existing(player, request.familyID));
            return new Pb.TribeApplyRsp { Head = Fine };
        });
        on.Legacy<Pb.TribeQuitReq, Pb.TribeQuitRsp>(Pb.CMD.CMD_TRIBE_QUIT_REQ, Quit);
    }

    internal static Clan Existing(Player player, long id) => Clan.Find(player.World, id) ?? throw new Refusal((int)ERROR.ErrInvalidParam);

    private static Pb.TribeConfigRsp Config()
    {
        var config = new Pb.TribeConfigRsp
        {
            Head = Fine,
            maxNumber = Clan.MostMembers,
            deputiseLimit = Clan.MostViceChiefs,
            updateNameDiamond = RenamingCost,
        };
        config.stars.AddRange(s_stars);
        return config;
    }

    /// <summary>The liveliest clans that would take the player in at once.</summary>
    private static List<Clan> Suggested(Player player)
    {
        long stars = player.Record<IslandRecord>().Stars;
        // Taken from the top of ByActiveness, three at most. A clan that asks for 100 stars is
        // left out for a player with 99.
        return [.. ByActiveness(player.World).Where(clan => clan.Record.Door == ClanDoor.Open && !clan.IsFull && clan.Record.JoinStar <= stars).Take(Suggestions)];
    }

    /// <summary>
    /// The number breaks ties, so that clans of equal activeness keep their order between the pages
    /// of List and get a steady rank in Info.
    /// </summary>
    private static IEnumerable<Clan> ByActiveness(World world) => Clan.All(world).OrderByDescending(static clan => clan.Record.Activeness).ThenBy(static clan => clan.Id);

    private static Pb.TribeListRsp List(Player player, Pb.TribeListReq request)
    {
        string search = request.search.Trim();
        IEnumerable<Clan> found = ByActiveness(player.World);
        // A search matches part of a name, in upper or lower case, or the whole number: 12 finds
        // clan 12 and a name with 12 in it, but does not find clan 120 by its number.
        if (search.Length > 0)
            found = found.Where(clan => clan.Record.Name.Contains(search, StringComparison.OrdinalIgnoreCase) || clan.Id.ToString() == search);
        else
        {
            // The client puts the suggestions in front of this list, and would show them twice.
            HashSet<long> suggested = [.. Suggested(player).Select(static clan => clan.Id)];
            found = found.Where(clan => !suggested.Contains(clan.Id));
        }
        // pageNum is the size of a page and page counts from 0: page 2 with pageNum 20 skips 40
        // clans. Sizes are held between 1 and 100, and a negative page is read as the first.
        int count = Math.Clamp(request.pageNum, 1, 100);
        var reply = new Pb.TribeListRsp { Head = Fine, diamond = FoundingCost };
        reply.list.AddRange(found.Skip(Math.Max(0, request.page) * count).Take(count).Select(clan => new Pb.TribeListItem
        {
            familyID = clan.Id,
            name = clan.Record.Name,
            icon = clan.Record.Icon,
            joinOp = (int)clan.Record.Door,
            memNum = clan.Record.Members.Count,
            activeness = clan.Record.Activeness,
            friendNum = FriendsIn(player, clan),
            isApplied = clan.Record.Applications.ContainsKey(player.Uid) ? 1 : 0,
            level = clan.Level,
        }));
        return reply;
    }

    private static int FriendsIn(Player player, Clan clan) => Friends.Of(player).Friends.Count(clan.Record.Members.ContainsKey);

    /// <summary>
    /// Uses the same Suggested as List, which is why List can drop these clans from its own rows.
    /// </summary>
    private static GameFamilyRecommendListRsp Recommend(Player player, GameFamilyRecommendListReq request)
    {
        var reply = new GameFamilyRecommendListRsp();
        reply.List.AddRange(Suggested(player).Select(clan => new GameFamilyListItem
        {
            FamilyID = clan.Id,
            Name = clan.Record.Name,
            Icon = clan.Record.Icon,
            JoinOp = (int)clan.Record.Door,
            MemNum = clan.Record.Members.Count,
            Activeness = clan.Record.Activeness,
            FriendNum = FriendsIn(player, clan),
            Level = clan.Level,
        }));
        return reply;
    }

    private static Pb.TribeInfoRsp Info(Player player, Pb.TribeInfoReq request)
    {
        Clan clan = Existing(player, request.familyID);
        // Plays the inhabitants' doings first, so that the figures below include them.
        ClanWorld.Live(clan);
        ClanRecord record = clan.Record;
        MembershipRecord own = player.Record<MembershipRecord>();
        // Points and SignedDay belong to the player and outlast a change of clan, so they are
        // shown only on the page of the player's present clan.
        bool isOwn = own.ClanId == clan.Id;
        // The rank is one more than the number of clans ahead in ByActiveness: two ahead give 3.
        var reply = new Pb.TribeInfoRsp
        {
            Head = Fine,
            isSigned = isOwn && own.SignedDay == player.World.Day(),
            familyID = clan.Id,
            name = record.Name,
            patriarchUid = clan.Chief,
            patriarchName = player.World.Player(clan.Chief).Record<AccountRecord>().Name,
            creator = record.Creator,
            icon = record.Icon,
            activeness = record.Activeness,
            joinOp = (int)record.Door,
            joinStar = record.JoinStar,
            notice = ClanWorld.NoticeFor(player, record.Notice),
            srvTime = player.World.Now,
            recruited = record.Recruited == player.World.Day() ? 1 : 0,
            memNum = record.Members.Count,
            level = clan.Level,
            contribution = isOwn ? own.Points : 0,
            limitScore = isOwn ? player.Amount(PropertyType.FamilyLimitScore) : 0,
            rank = ByActiveness(player.World).TakeWhile(other => other.Id != clan.Id).Count() + 1,
            maxKicking = MostKicks,
            roomID = clan.Room,
        };
        reply.memberList.AddRange(record.Members.Select(member => Row(clan, player.World.Player(member.Key), member.Value)));
        return reply;
    }

    /// <summary>
    /// lasttime is in seconds, and 0 for players. For an inhabitant whom CallBacks does not hold
    /// away, Away makes 0 to 23 out of uid and hour and multiplies it by 1800, or by 14400 if the
    /// uid divides by 9: 15 gives 7.5 or 60 hours. Points earned today cap this at the seconds
    /// since midnight, so 216000 becomes 36000 at ten in the morning.
    /// </summary>
    private static Pb.TribeMemberItem Row(Clan clan, Player player, ClanMember member) => new()
    {
        basicInfo = Profile(player),
        position = (int)member.Rank,
        contribution = member.Contribution,
        today = clan.Today(member),
        week = clan.ThisWeek(member),
        todayRankScore = clan.Today(member),
        weekRankScore = clan.ThisWeek(member),
        joinTime = member.Joined,
        // Whoever has earned points today has been here today.
        lasttime = Bots.IsBot(player.Uid) ? Math.Min(Away(player), clan.Today(member) > 0 ? player.World.Now % 86400 : long.MaxValue) : 0,
        limitScore = player.Amount(PropertyType.FamilyLimitScore),
    };

    /// <summary>The inhabitants come by at different hours, some only every few days.</summary>
    private static long Away(Player bot) => CallBacks.IsAway(bot) ? CallBacks.Absence(bot) : (bot.Uid * 7919 + bot.World.Now / 3600) % 24 * (bot.Uid % 9 == 0 ? 14400 : 1800);

    /// <summary>
    /// Works for players without a clan too: the clan's name is then empty and the icon 1.
    /// </summary>
    internal static Pb.userInfoBasic Profile(Player player)
    {
        AccountRecord account = player.Record<AccountRecord>();
        Clan? clan = Clan.Of(player);
        return new Pb.userInfoBasic
        {
            uid = player.Uid,
            name = account.Name,
            cur_pic = account.Picture,
            star = (int)player.Record<IslandRecord>().Stars,
            sex = account.IsFemale ? "f" : "m",
            familyName = clan?.Record.Name ?? "",
            icon = clan?.Record.Icon ?? 1,
            avatarFrame = account.Frame,
            vip = Vip.IsMember(player) ? 1 : 0,
            isSvip = Membership.IsMember(player),
        };
    }

    private static Pb.TribeCreateRsp Create(Player player, Pb.TribeCreateReq request)
    {
        if (!Modules.IsOpen(player, Module) || Clan.Of(player) != null)
            throw new Refusal((int)ERROR.ErrPublicLocked);
        // Settles the name before any diamonds are asked for, so a bad or repeated one costs
        // nothing.
        string name = FreeName(player.World, request.name);
        player.Pay(PropertyType.Diamond, FoundingCost, ERROR.ErrInvalidParam);
        Clan clan = Clan.Found(player, name, Icon(request.icon), Door(request.joinOption), Star(request.star));
        // The visit is given the number and not the clan: Knock looks it up again after the 25
        // seconds and does nothing if the clan is gone, full or closed by then.
        if (player.World.HasNeighbours)
            player.World.Later(s_firstVisit, () => ClanWorld.Knock(player.World, clan.Id));
        return new Pb.TribeCreateRsp { Head = Fine, familyID = clan.Id, diamond = player.Amount(PropertyType.Diamond), roomID = clan.Room };
    }

    private static int Icon(int icon) => icon is >= 1 and <= Icons ? icon : throw new Refusal((int)ERROR.ErrInvalidParam);
    private static ClanDoor Door(int option) => Enum.IsDefined((ClanDoor)option) ? (ClanDoor)option : throw new Refusal((int)ERROR.ErrInvalidParam);
    private static int Star(long star) => s_stars.Contains((int)star) ? (int)star : throw new Refusal((int)ERROR.ErrInvalidParam);

    /// <summary>
    /// owner is the clan being renamed. It is left out of the comparison, so that a change of case
    /// in its own name is not taken for a repeat; a founder has no clan yet and uses the default.
    /// </summary>
    private static string FreeName(World world, string name, long owner = 0)
    {
        name = Names.Clean(name);
        if (!Names.IsFit(name, LongestName))
            throw new Refusal((int)ERROR.ErrInvalidParam);
        return Clan.All(world).Any(clan => clan.Id != owner && clan.Record.Name.Equals(name, StringComparison.OrdinalIgnoreCase))
            ? throw new Refusal((int)Pb.RpcError.E_TRIBE_NAME_REPEATED)
            : name;
    }

    private static Pb.TribeUpdateRsp Update(Player player, Pb.TribeUpdateReq request)
    {
        // Ranks get smaller towards the top (Chief 1, ViceChief 2, Member 4) and LedBy accepts
        // those up to the given number, so Chief admits the chief alone and Member anyone in the
        // clan.
        Clan clan = Clans.LedBy(player, ClanRank.Chief);
        ClanRecord record = clan.Record;
        // An unchanged name skips both the check and the fee, so icon, door, stars and notice can
        // be changed for free.
        if (request.name.Trim() != record.Name)
        {
            record.Name = FreeName(player.World, request.name, clan.Id);
            player.Pay(PropertyType.Diamond, RenamingCost, ERROR.ErrInvalidParam);
        }
        (record.Icon, record.Door, record.JoinStar) = (Icon(request.icon), Door(request.joinOption), Star(request.star));
        record.Notice = request.notice.Length <= LongestNotice ? request.notice : request.notice[..LongestNotice];
        return new Pb.TribeUpdateRsp { Head = Fine, diamond = player.Amount(PropertyType.Diamond) };
    }

    /// <summary>The player's clan, if the player stands high enough in it.</summary>
    internal static Clan LedBy(Player player, ClanRank lowest) =>
        Clan.Of(player) is { } clan && clan.Member(player.Uid)!.Rank <= lowest ? clan : throw new Refusal((int)ERROR.ErrInvalidParam);

    /// <summary>A chief hands the clan over first, and goes last.</summary>
    private static Pb.TribeQuitRsp Quit(Player player, Pb.TribeQuitReq request)
    {
        Clan clan = LedBy(player, ClanRank.Member);
        // A chief who is the last member may go; with others left, someone else has to become
        // chief first.
        if (clan.Member(player.Uid)!.Rank == ClanRank.Chief && clan.Record.Members.Count > 1)
            throw new Refusal((int)ERROR.ErrPublicLocked);
        // The clan was looked up before the dismissal, so its number is still at hand for
        // LeftClan.
        clan.Dismiss(player);
        MembershipRecord own = player.Record<MembershipRecord>();
        (own.LeftClan, own.LeftDay) = (clan.Id, player.World.Day());
        return new Pb.TribeQuitRsp { Head = Fine };
    }
}
