namespace Snoutkin.Server;

/// <summary>What has been said about a season.</summary>
public sealed class SeasonRecord : RunRecord
{
    public int PopTimes { get; set; }
    public bool IsInnerPopSeen { get; set; }
    public bool IsNewSeen { get; set; }
}

public sealed class SeasonsRecord
{
    /// <summary>A season that has ended and has not been spoken about yet.</summary>
    public long Ended { get; set; }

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
        on.Rest<SeasonRecord>(Id, static (player, _) =>
        {
            RunningEvent season = Events.Last(player, Id)!;
            player.Record<SeasonsRecord>().Ended = season.Sid;
            SeasonRanking.PayPrize(player, season);
            return [];
        });
        on.Sells(static (player, product) => PackOf(player, product) != null, static (player, product) => Running(player) != null && BoughtToday(player, product) < PackOf(player, product)!.DayBuyNum,
            static (player, product) => Today(player)[product.Pid] = BoughtToday(player, product) + 1);
        on.Command<GameSeasonInfoReq, GameSeasonInfoRsp>(CMD.GameSeasonInfoReq, (player, _) => Info(player));
        on.Command<GameSeasonDownSIDReq, GameSeasonDownSIDRsp>(CMD.GameSeasonDownPopReq, (player, _) =>
        {
            player.Record<SeasonsRecord>().Ended = 0;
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
        SeasonsRecord record = player.Record<SeasonsRecord>();
        record.Highest = Math.Max(record.Highest, sid);
        if (Reveal(player.World))
            player.World.Features.Content.Renew();
    }

    /// <returns>Whether there is more to see than before.</returns>
    internal static bool Reveal(World world)
    {
        long highest = world.Holders<SeasonsRecord>().Select(static player => player.Record<SeasonsRecord>().Highest).Append(1).Max();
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

    private static Dictionary<string, int> Today(Player player)
    {
        SeasonsRecord record = player.Record<SeasonsRecord>();
        if (record.Day != player.World.Day())
        {
            record.Day = player.World.Day();
            record.Bought.Clear();
        }
        return record.Bought;
    }

    private static GameSeasonInfoRsp Info(Player player)
    {
        // A season that has just ended is spoken about at once.
        Events.Settle(player);
        var reply = new GameSeasonInfoRsp { DownSID = player.Record<SeasonsRecord>().Ended };
        if (Running(player) is not { } season)
            return reply;
        SeasonRecord record = player.Record<SeasonRecord>(season);
        (reply.SID, reply.NewIcon, reply.InnerPop) = (season.Sid, !record.IsNewSeen, !record.IsInnerPopSeen);
        reply.PopInfo = new ActivityPopInfo { Switch = true, Limit = 1, Times = record.PopTimes };
        reply.GuardGroupIds.AddRange(Groups(player, season.Sid).Select(group => group.GroupId));
        reply.Items.AddRange(player.World.Tables.Get<SnoutkinSeasonProductConfigAry>("SnoutkinSeasonProduct").Ary.Select(pack => new GiftPackageItem
        {
            ProductId = pack.ProductId, ModelId = pack.ModelId, LimitBuyTimes = pack.DayBuyNum, HadBuyTimes = Today(player).GetValueOrDefault(pack.ProductId),
        }));
        return reply;
    }

    /// <summary>One notice counts for both places: the player knows.</summary>
    private static GameSeasonPopRsp Pop(Player player, GameSeasonPopReq request)
    {
        SeasonRecord record = player.Record<SeasonRecord>(Events.Require(player, Id));
        record.IsInnerPopSeen = true;
        record.PopTimes++;
        return new GameSeasonPopRsp();
    }

    /// <summary>Packs are sold so many times a day.</summary>
    private static SnoutkinSeasonProductConfig? PackOf(Player player, SnoutkinProductConfig product) =>
        player.World.Tables.Get<SnoutkinSeasonProductConfigAry>("SnoutkinSeasonProduct").Ary.FirstOrDefault(pack => pack.ProductId == product.Pid);

    private static int BoughtToday(Player player, SnoutkinProductConfig product) => Today(player).GetValueOrDefault(product.Pid);
}
