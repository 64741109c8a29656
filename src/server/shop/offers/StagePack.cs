namespace Snoutkin.Server;

public sealed class StagePackRecord : RunRecord
{
    /// <summary>Counted from 0.</summary>
    public int Stage { get; set; }
    public int Bought { get; set; }
    public long Score { get; set; }

    /// <summary>Stages that were bought and have not given their points yet.</summary>
    public List<int> Unscored { get; set; } = [];
}

/// <summary>A chain of packages: each opens the next, some are free, and all fill a bar with prizes of its own.</summary>
public sealed class StagePack : IFeature
{
    public const string Id = "multiStagePack";

    private const int Sid = 1, Model = 1;

    private static readonly PackBar s_bar = new([10, 5, 15, 5, 30, 15],
        (15, PropertyType.Energy, 30, 0), (25, PropertyType.Diamond, 40, 0), (40, PropertyType.GuardCardBox, 1, 3));

    public void Register(Registry on)
    {
        on.Always(Id, Calendar.CompetitionIsland, 2 * Calendar.Day);
        on.Rest<StagePackRecord>(Id, Rest);
        on.Sells(static (player, product) => IsProduct(player, product.Pid), static (player, product) => MayBuy(player, product.Pid),
            static (player, product) => Count(player, product.Pid));
        on.Activity(ActivityPlace.Right, static player => IsOpen(player) ? Events.Entry(player, Id) : null);
        on.Command<GameMultiStagePackReq, GameMultiStagePackRsp>(CMD.GameMultiplePackageReq, static (player, _) => State(player));
        on.Command<MultiStageAddScoreReq, MultiStageAddScoreRsp>(CMD.MultiStageAddScoreReq, static (player, _) => new MultiStageAddScoreRsp
        {
            Rewards = { PackBar.Pay(player, Score(Of(player, Events.Require(player, Id)))) },
        });
    }

    /// <summary>The presents behind what was bought, and what the bar gives for all of it.</summary>
    private static List<Reward> Rest(Player player, StagePackRecord record)
    {
        var rest = new List<Reward>();
        while (record.Stage > 0 && PackBar.Present(player, Stages(player).ElementAtOrDefault(record.Stage)?.ProductId) is { } present)
        {
            rest.AddRange(present);
            record.Unscored.Add(record.Stage++);
        }
        return [.. rest, .. Score(record)];
    }

    private static StagePackRecord Of(Player player, RunningEvent run) => player.Record<StagePackRecord>(run);

    private static List<StageLevelInfo> Stages(Player player) =>
        [.. player.World.Tables.Get<SnoutkinMultiStagePack1ConfigAry>("SnoutkinMultiStagePack1").Ary.Select(static row => row.LevelInfos.First(static level => level.ModelId == Model))];

    private static bool IsOpen(Player player) => Events.Running(player, Id) is { } run && Of(player, run).Stage < Stages(player).Count;

    private static GameMultiStagePackRsp State(Player player)
    {
        // What a lost answer has left.
        StagePackRecord record = Of(player, Events.Require(player, Id));
        PackBar.Pay(player, Score(record));
        return new GameMultiStagePackRsp
        {
            SID = Sid, CurStage = record.Stage, Item = new GiftPackageItem { ModelId = Model, HadBuyTimes = record.Bought },
            Accumulate = s_bar.Tell(record.Score),
        };
    }

    /// <summary>Counts the points of what was bought.</summary>
    /// <returns>The prizes of every part of the bar that this has filled.</returns>
    private static List<Reward> Score(StagePackRecord record)
    {
        (record.Score, List<Reward> filled) = s_bar.Count(record.Score, record.Unscored);
        record.Unscored.Clear();
        return filled;
    }

    public static bool IsProduct(Player player, string pid) => Stages(player).Exists(stage => stage.ProductId == pid);

    public static bool MayBuy(Player player, string pid) =>
        Events.Running(player, Id) is { } run && Stages(player).ElementAtOrDefault(Of(player, run).Stage)?.ProductId == pid;

    /// <summary>An order that was paid late no longer moves the chain.</summary>
    public static void Count(Player player, string pid)
    {
        if (Events.Running(player, Id) is not { } run || !MayBuy(player, pid))
            return;
        StagePackRecord record = Of(player, run);
        record.Unscored.Add(record.Stage);
        if (++record.Bought >= Stages(player)[record.Stage].LimitBuyTimes)
            (record.Stage, record.Bought) = (record.Stage + 1, 0);
    }
}
