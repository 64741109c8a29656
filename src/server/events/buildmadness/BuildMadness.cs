namespace Snoutkin.Server;

public sealed class BuildMadnessRecord : RunRecord
{
    /// <summary>The ladder on which the run began.</summary>
    public long Room { get; set; } = 1;
    public long Score { get; set; }

    /// <summary>The highest level that has been paid.</summary>
    public long Paid { get; set; }
}

/// <summary>For two days in six, what is built and repaired counts, and fills a ladder of prizes.</summary>
public sealed class BuildMadness : IFeature
{
    public const string Id = "buildingScore";
    private const int FirstIsland = 3;

    public void Register(Registry on)
    {
        // Where nothing is left to build, builders' days would only be days of damage.
        on.Always(Id, FirstIsland, 2 * Calendar.Day, when: static player => !player.Record<LastIslandRecord>().IsPrized);
        on.Rest<BuildMadnessRecord>(Id, static (player, record) =>
        {
            var rest = new List<Reward>();
            while (Take(player, record) is { } level)
                rest.AddRange(level.Reward);
            return rest;
        });
        // Its door stands on the island.
        on.Activity(ActivityPlace.Activity, static player => Events.Entry(player, Id, ActivityList.Nowhere));
        on.Command<GameBuildingScoreInfoReq, GameBuildingScoreInfoRsp>(CMD.GameBuildingScoreInfoReq, static (player, _) => Info(player));
        on.Command<GameBuildingScoreAwardReq, GameBuildingScoreAwardRsp>(CMD.GameBuildingScoreAwardReq, static (player, _) => Pay(player));
    }

    private static SnoutkinBuildingScoreConstantConfig Points(Player player) =>
        player.World.Tables.Get<SnoutkinBuildingScoreConstantConfigAry>("SnoutkinBuildingScoreConstant").Ary[0];

    /// <summary>Later islands take longer, so their ladders are shorter. A run keeps the ladder on which it began.</summary>
    private static long RoomOf(Player player)
    {
        int island = player.Record<IslandRecord>().Id;
        return player.World.Tables.Get<SnoutkinBuildingScoreRoomConfigAry>("SnoutkinBuildingScoreRoom").Ary.First(row => row.MinOrbelle <= island && island < row.MaxOrbelle).RoomId;
    }

    private static BuildMadnessRecord Of(Player player) => player.Record<BuildMadnessRecord>(Events.Require(player, Id), record => record.Room = RoomOf(player));

    public static void Count(Player player, bool isRepair)
    {
        if (Events.Running(player, Id) != null)
            Of(player).Score += isRepair ? Points(player).RepaireScore : Points(player).BuildingScore;
    }

    private static GameBuildingScoreInfoRsp Info(Player player)
    {
        BuildMadnessRecord record = Of(player);
        return new GameBuildingScoreInfoRsp
        {
            SID = Events.Running(player, Id)!.Sid, RoomId = record.Room, Score = record.Score, AwardLevel = record.Paid,
            BuildingScore = Points(player).BuildingScore, RepairScore = Points(player).RepaireScore,
        };
    }

    /// <summary>One level at a time: the client celebrates each of them.</summary>
    private static GameBuildingScoreAwardRsp Pay(Player player)
    {
        BuildMadnessRecord record = Of(player);
        var reply = new GameBuildingScoreAwardRsp();
        if (Take(player, record) is { } level)
            reply.LevelRewards.Add(new BuildingScoreLevelAward { Level = level.Level, Reward = { player.Give(level.Reward) } });
        (reply.Score, reply.AwardLevel) = (record.Score, record.Paid);
        return reply;
    }

    private static BuildingScoreLevelAward? Take(Player player, BuildMadnessRecord record)
    {
        var levels = player.World.Tables.Get<SnoutkinBuildingScoreAwardConfigAry>("SnoutkinBuildingScoreAward").Ary.Where(row => row.RoomId == record.Room).ToList();
        if (levels.FirstOrDefault(row => row.Level == record.Paid + 1) is not { } next
            || levels.Where(row => row.Level <= next.Level).Sum(static row => row.NeedScore) > record.Score)
            return null;
        record.Paid = next.Level;
        return new BuildingScoreLevelAward { Level = next.Level, Reward = { next.Rewards.Select(reward => WheelEvent.Promise(player, reward)) } };
    }
}
