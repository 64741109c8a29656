/*
 * Keeps a store of energy that fills while the score of a wheel event grows and is emptied when
 * the player buys it. Pass adds the energy of the marks that the score crosses, up to a maximum;
 * MayBreak decides whether the product may be sold, and Break hands over the contents after
 * payment. They share the BankRecord, which starts afresh in a new run except for energy that is
 * just being paid for. Info shows the client the same marks by which Pass pays.
 */
namespace Snoutkin.Server;

public sealed class BankRecord : RunRecord
{
    public long Energy { get; set; }
    public int Bought { get; set; }
}

/// <summary>Marks on the bar of a wheel event put energy aside; whoever pays breaks the bank and has it all.</summary>
public sealed class Bank : IFeature
{
    public const string Id = "snoutkinBank";

    public void Register(Registry on)
    {
        on.Always(Id, Calendar.CompetitionIsland, 3 * Calendar.Day);
        on.Sells(static (player, product) => IsProduct(player, product.Pid), static (player, _) => MayBreak(player));
        on.Activity(ActivityPlace.Activity, static player => IsOpen(player) ? Events.Entry(player, Id, ActivityList.BottomRight) : null);
        on.Command<GameSnoutkinBankInfoReq, GameSnoutkinBankInfoRsp>(CMD.GameSnoutkinBankInfoReq, Info);
    }

    private static SnoutkinBankBaseConfig Config(Player player) => player.World.Tables.Get<SnoutkinBankBaseConfigAry>("SnoutkinBankBase").Ary[0];

    /// <summary>
    /// The last allowed purchase closes the bank: no entry, no filling and no sale until a new run,
    /// where Bought begins at 0 again.
    /// </summary>
    private static bool IsOpen(Player player) => Events.Running(player, Id) is { } run && Of(player, run).Bought < Config(player).BuyTimesLimit;

    private static BankRecord Of(Player player, RunningEvent run)
    {
        // Read before the call below, which may put a new record for this run in its place.
        BankRecord last = player.Record<BankRecord>();
        return player.Record<BankRecord>(run, record =>
        {
            // What is being paid for is still to come out.
            if (player.Record<OrdersRecord>().Open.ContainsValue(Config(player).ProductID))
                record.Energy = last.Energy;
        });
    }

    /// <summary>The marks of a level, by where they stand on a bar of this length.</summary>
    private static IEnumerable<(long At, long Energy)> Marks(Player player, int level, long need)
    {
        var levels = player.World.Tables.Get<SnoutkinBankLevelConfigAry>("SnoutkinBankLevel").Ary;
        // A level without a row of its own uses the last row. With a need of 5, a mark at 10
        // percent rounds down to 0 and is moved to 1, because a mark at 0 could never be crossed
        // from a score of 0.
        return (levels.FirstOrDefault(row => row.Level == level) ?? levels[^1]).Nodes.Select(node => (Math.Max(1, need * node.Percent / 100), node.Value));
    }

    /// <summary>An event's score has grown: the marks on the way pay into the bank.</summary>
    public static void Pass(Player player, IReadOnlyList<long> needs, long before, long after)
    {
        if (!IsOpen(player))
            return;
        BankRecord record = Of(player, Events.Running(player, Id)!);
        long start = 0;
        // The lower bound is exclusive and the upper inclusive, so calls that follow on each other
        // pay a mark once. With needs of 100 and 200, the half-way mark of level 2 stands at 200:
        // going from 150 to 200 pays it, from 200 to 230 does not.
        for (int i = 0; i < needs.Count; start += needs[i++])
            record.Energy += Marks(player, i + 1, needs[i]).Where(mark => start + mark.At > before && start + mark.At <= after).Sum(static mark => mark.Energy);
        record.Energy = Math.Min(record.Energy, Config(player).MaxTili);
    }

    private static GameSnoutkinBankInfoRsp Info(Player player, GameSnoutkinBankInfoReq request)
    {
        (SnoutkinBankBaseConfig config, BankRecord record) = (Config(player), Of(player, Events.Require(player, Id)));
        var answer = new GameSnoutkinBankInfoRsp
        {
            MinTiliLimit = config.MinTili, MaxTiliLimit = config.MaxTili, BuyTimes = record.Bought, BuyTimesLimit = config.BuyTimesLimit, ProductID = config.ProductID,
            Reward = new Reward { PropID = PropertyType.Energy, Incr = record.Energy, Total = record.Energy },
        };
        (IReadOnlyList<long> needs, long score) = WheelScore.IsOver(player) ? WheelEvent.Progress(player) : WheelScore.Progress(player);
        long start = 0;
        for (int i = 0; i < needs.Count; start += needs[i++])
            answer.Levels.Add(new LevelInfo
            {
                Level = i + 1,
                Score = needs[i],
                Infos = { Marks(player, i + 1, needs[i]).Select(mark => new ScoreInfo { Score = mark.At, Tili = mark.Energy, Status = start + mark.At <= score }) },
            });
        return answer;
    }

    public static bool IsProduct(Player player, string pid) => pid == Config(player).ProductID;

    /// <summary>
    /// An empty bank is not for sale, even where the minimum is 0.
    /// </summary>
    public static bool MayBreak(Player player) =>
        IsOpen(player) && Of(player, Events.Running(player, Id)!).Energy is > 0 and var energy && energy >= Config(player).MinTili;

    /// <summary>All that is inside, to the player who has paid for it.</summary>
    public static List<Reward> Break(Player player)
    {
        // Asked for without a run, so a payment that completes after the event has ended still
        // finds the energy.
        BankRecord record = player.Record<BankRecord>();
        long energy = record.Energy;
        (record.Energy, record.Bought) = (0, record.Bought + 1);
        return [player.Give(PropertyType.Energy, energy)];
    }
}
