using Tarnwick.Com.Orbelle.Proto;

namespace Snoutkin.Server;

public sealed class BuildMadnessRecord
{
    /// <summary>The run of the event that all this belongs to.</summary>
    public int Run { get; set; }
    public long Score { get; set; }

    /// <summary>The highest level that has been paid.</summary>
    public long Paid { get; set; }
}

/// <summary>For two days in six, what is built and repaired counts, and fills a ladder of prizes.</summary>
public sealed class BuildMadness : IFeature
{
    public const string Id = "buildingScore";
    private const int FirstIsland = 3;
    private const long Lasts = 2 * Calendar.Day, Rests = 4 * Calendar.Day;
    private const int Room = 1;

    public void Register(Registry on)
    {
        on.Round(FirstIsland, static player =>
        {
            if (Events.Last(player, Id) is not { } last || last.Until + Rests <= player.World.Now)
                Events.Start(player, Id, Lasts);
        });
        on.Rest(Id, static (player, run) =>
        {
            var rest = new List<Reward>();
            while (Take(player, Of(player, run)) is { } level)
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

    private static BuildMadnessRecord Of(Player player) => Of(player, Events.Running(player, Id) ?? throw new Refusal((int)ERROR.ErrActivityNotExist));

    private static BuildMadnessRecord Of(Player player, RunningEvent run)
    {
        BuildMadnessRecord record = player.Record<BuildMadnessRecord>();
        if (record.Run != run.Run)
            (record.Run, record.Score, record.Paid) = (run.Run, 0, 0);
        return record;
    }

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
            SID = Events.Running(player, Id)!.Sid, RoomId = Room, Score = record.Score, AwardLevel = record.Paid,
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
        var levels = player.World.Tables.Get<SnoutkinBuildingScoreAwardConfigAry>("SnoutkinBuildingScoreAward").Ary;
        if (levels.FirstOrDefault(row => row.Level == record.Paid + 1) is not { } next
            || levels.Where(row => row.Level <= next.Level).Sum(static row => row.NeedScore) > record.Score)
            return null;
        record.Paid = next.Level;
        return new BuildingScoreLevelAward { Level = next.Level, Reward = { next.Rewards.Select(reward => WheelEvent.Promise(player, reward)) } };
    }
}
