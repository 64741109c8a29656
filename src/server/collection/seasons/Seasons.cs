using Tarnwick.Com.Orbelle.Proto;

namespace Snoutkin.Server;

public sealed class SeasonRecord
{
    /// <summary>The run of the season that the rest belongs to.</summary>
    public int Run { get; set; }
    public int PopTimes { get; set; }
    public bool IsInnerPopSeen { get; set; }
    public bool IsNewSeen { get; set; }

    /// <summary>A season that has ended and has not been spoken about yet.</summary>
    public long Ended { get; set; }
    public long LastSid { get; set; }

    /// <summary>The highest that has ever begun.</summary>
    public long Highest { get; set; }

    /// <summary>The day, counted since 1970, that the bought packs belong to.</summary>
    public long Day { get; set; }
    public Dictionary<string, int> Bought { get; set; } = [];
}

/// <summary>Card seasons: their sets, their packs, and what has been said about them.</summary>
public sealed class Seasons : IFeature
{
    public const string Id = "season";

    public void Register(Registry on)
    {
        on.Activity(ActivityPlace.Activity, static player => Events.Entry(player, Id));
        on.Sells(static (player, product) => PackOf(player, product) != null, static (player, product) => Running(player) != null && BoughtToday(player, product) < PackOf(player, product)!.DayBuyNum,
            static (player, product) => Of(player).Bought[product.Pid] = BoughtToday(player, product) + 1);
        on.Command<GameSeasonInfoReq, GameSeasonInfoRsp>(CMD.GameSeasonInfoReq, (player, _) => Info(player));
        on.Command<GameSeasonDownSIDReq, GameSeasonDownSIDRsp>(CMD.GameSeasonDownPopReq, (player, _) =>
        {
            player.Record<SeasonRecord>().Ended = 0;
            return new GameSeasonDownSIDRsp();
        });
        on.Command<GameSeasonNewIconReq, GameSeasonNewIconRsp>(CMD.GameSeasonNewIconReq, (player, _) =>
        {
            player.Record<SeasonRecord>().IsNewSeen = true;
            return new GameSeasonNewIconRsp();
        });
        on.Command<GameSeasonPopReq, GameSeasonPopRsp>(CMD.GameSeasonPopReq, Pop);
    }

    public static RunningEvent? Running(Player player) => Events.Running(player, Id);

    /// <summary>Begins the next season. Clients list the sets up to the constant's number, so those that are still to come stay hidden.</summary>
    public static void Begin(Player player, long seconds)
    {
        long sid = After(player, Events.Last(player, Id)?.Sid ?? 0);
        Events.Start(player, Id, seconds, sid);
        SeasonRecord record = player.Record<SeasonRecord>();
        record.Highest = Math.Max(record.Highest, sid);
        if (Reveal(player.World))
            player.World.Features.Content.Renew();
    }

    /// <returns>Whether there is more to see than before.</returns>
    internal static bool Reveal(World world)
    {
        long highest = world.Holders<SeasonRecord>().Select(static player => player.Record<SeasonRecord>().Highest).Append(1).Max();
        SeasonConstantConfig constants = world.Tables.Get<SnoutkinSeasonConstantConfigAry>("SnoutkinSeasonConstant").Ary[0];
        long last = world.Tables.Get<SnoutkinSeasonWeightConfigAry>("SnoutkinSeasonWeight").Ary.Where(row => row.SID <= highest).Max(static row => row.GroupId);
        bool isMore = constants.OpenSeasonId != last;
        constants.OpenSeasonId = last;
        return isMore;
    }

    /// <summary>The season that follows one; after the last the first comes again.</summary>
    public static long After(Player player, long sid)
    {
        var rows = player.World.Tables.Get<SnoutkinSeasonWeightConfigAry>("SnoutkinSeasonWeight").Ary;
        return rows.Any(row => row.SID == sid + 1) ? sid + 1 : rows.Min(static row => row.SID);
    }

    public static List<SnoutkinGuardCardConfig> Groups(Player player, long sid)
    {
        HashSet<long> ids = [.. player.World.Tables.Get<SnoutkinSeasonWeightConfigAry>("SnoutkinSeasonWeight").Ary.Where(row => row.SID == sid).Select(row => row.GroupId)];
        return [.. CardTables.Groups(player.World).Where(group => ids.Contains(group.GroupId))];
    }

    private static SeasonRecord Of(Player player)
    {
        SeasonRecord record = player.Record<SeasonRecord>();
        RunningEvent? season = Running(player);
        if (record.LastSid != 0 && season?.Run != record.Run)
        {
            SeasonRanking.PayPrize(player, new RunningEvent { Run = record.Run, Sid = record.LastSid, Until = player.World.Now });
            (record.Ended, record.LastSid) = (record.LastSid, 0);
        }
        if (season != null && season.Run != record.Run)
            (record.Run, record.LastSid, record.PopTimes, record.IsInnerPopSeen, record.IsNewSeen) = (season.Run, season.Sid, 0, false, false);
        long today = player.World.Day();
        if (record.Day != today)
        {
            record.Day = today;
            record.Bought.Clear();
        }
        return record;
    }

    private static GameSeasonInfoRsp Info(Player player)
    {
        SeasonRecord record = Of(player);
        var reply = new GameSeasonInfoRsp { DownSID = record.Ended };
        if (Running(player) is not { } season)
            return reply;
        (reply.SID, reply.NewIcon, reply.InnerPop) = (season.Sid, !record.IsNewSeen, !record.IsInnerPopSeen);
        reply.PopInfo = new ActivityPopInfo { Switch = true, Limit = 1, Times = record.PopTimes };
        reply.GuardGroupIds.AddRange(Groups(player, season.Sid).Select(group => group.GroupId));
        reply.Items.AddRange(player.World.Tables.Get<SnoutkinSeasonProductConfigAry>("SnoutkinSeasonProduct").Ary.Select(pack => new GiftPackageItem
        {
            ProductId = pack.ProductId, ModelId = pack.ModelId, LimitBuyTimes = pack.DayBuyNum, HadBuyTimes = record.Bought.GetValueOrDefault(pack.ProductId),
        }));
        return reply;
    }

    /// <summary>One notice counts for both places: the player knows.</summary>
    private static GameSeasonPopRsp Pop(Player player, GameSeasonPopReq request)
    {
        SeasonRecord record = Of(player);
        record.IsInnerPopSeen = true;
        record.PopTimes++;
        return new GameSeasonPopRsp();
    }

    /// <summary>Packs are sold so many times a day.</summary>
    private static SnoutkinSeasonProductConfig? PackOf(Player player, SnoutkinProductConfig product) =>
        player.World.Tables.Get<SnoutkinSeasonProductConfigAry>("SnoutkinSeasonProduct").Ary.FirstOrDefault(pack => pack.ProductId == product.Pid);

    private static int BoughtToday(Player player, SnoutkinProductConfig product) => Of(player).Bought.GetValueOrDefault(product.Pid);
}
