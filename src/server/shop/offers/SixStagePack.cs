/*
 * Runs a trail of nine packages that are sold strictly in order and fill a bar with prizes of its
 * own. A paid order reaches Count, which moves the trail on and only notes the stage in Unscored.
 * The points become score, and the score prizes, when Score runs: on the client's add-score
 * request, on the info request, or in Rest. All of them work on one record kept per run, so
 * Bought, Unscored and Score have to move together.
 */
namespace Snoutkin.Server;

public sealed class SixStagePackRecord : RunRecord
{
    /// <summary>How many packages were bought; they come one after the other.</summary>
    public int Bought { get; set; }
    /// <summary>
    /// Points already counted into the bar; those of stages still in Unscored are missing until
    /// Score runs.
    /// </summary>
    public long Score { get; set; }

    /// <summary>Packages that were bought and have not given their points yet.</summary>
    public List<int> Unscored { get; set; } = [];
    public int Openings { get; set; }
}

/// <summary>Now and then a long trail of packages for one day. Every second one is a present.</summary>
public sealed class SixStagePack : IFeature
{
    public const string Id = "sixPack";

    private const int FirstIsland = 4, Model = 1, AutomaticOpenings = 3;

    /// <summary>
    /// Position 0 holds sixPack1, so Bought is also the index of the next package to sell.
    /// </summary>
    private static readonly string[] s_stages = [.. Enumerable.Range(1, 9).Select(static i => $"sixPack{i}")];

    /// <summary>
    /// One gain per stage, 120 in all, which is also the sum of the needs. The parts fill at 15, 45
    /// and 120 points, that is with the 2nd, 5th and 9th stage.
    /// </summary>
    private static readonly PackBar s_bar = new([10, 5, 10, 5, 20, 5, 20, 5, 40],
        (15, PropertyType.Energy, 25, 0), (30, PropertyType.MiniShield, 2, 0), (75, PropertyType.GuardCardBox, 1, 3));

    public void Register(Registry on)
    {
        on.Always(Id, FirstIsland, Calendar.Day, when: static player => Events.HasRested(player, Id, 2 * Calendar.Day));
        on.Rest<SixStagePackRecord>(Id, Rest);
        on.Sells(static (_, product) => IsProduct(product.Pid), static (player, product) => MayBuy(player, product.Pid), static (player, product) => Count(player, product.Pid));
        on.Activity(ActivityPlace.Right, static player => Of(player) is { } record && record.Bought < s_stages.Length ? Events.Entry(player, Id) : null);
        on.Command<SixPackInfoReq, SixPackInfoRsp>(CMD.SixPackInfoReq, static (player, request) => Info(player, opensByItself: request.Login == 1));
        on.Command<SixPackAddScoreReq, SixPackAddScoreRsp>(CMD.SixPackAddScoreReq, static (player, _) => new SixPackAddScoreRsp { Rewards = { PackBar.Pay(player, Score(Needed(player))) } });
    }

    /// <summary>The presents behind what was bought, and what the bar gives for all of it.</summary>
    private static List<Reward> Rest(Player player, SixStagePackRecord record)
    {
        var rest = new List<Reward>();
        // Bought must be above 0, so who bought nothing gets no present. The loop ends at the
        // first package that has a price.
        while (record.Bought > 0 && PackBar.Present(player, s_stages.ElementAtOrDefault(record.Bought)) is { } present)
        {
            rest.AddRange(present);
            record.Unscored.Add(record.Bought++);
        }
        // Score has to come after the loop, since the presents taken there add their stages to
        // Unscored.
        return [.. rest, .. Score(record)];
    }

    private static SixStagePackRecord? Of(Player player) => Events.Running(player, Id) is { } run ? player.Record<SixStagePackRecord>(run) : null;

    private static SixStagePackRecord Needed(Player player) => player.Record<SixStagePackRecord>(Events.Require(player, Id));

    private static SixPackInfoRsp Info(Player player, bool opensByItself)
    {
        // What a lost answer has left.
        SixStagePackRecord record = Needed(player);
        // The prizes are given here although the reply doesn't list them. It comes before the
        // reply is built, so that the bar shows the new score.
        PackBar.Pay(player, Score(record));
        // PopTimes is copied before the increment below, so it leaves out the opening that this
        // very request may cause.
        var reply = new SixPackInfoRsp
        {
            Accumulate = s_bar.Tell(record.Score), PopSwitch = true, PopLimit = AutomaticOpenings, PopTimes = record.Openings,
            Items = { s_stages.Select((pid, i) => new GiftPackageItem { LevelId = i + 1, ProductId = pid, ModelId = Model, LimitBuyTimes = 1, HadBuyTimes = i < record.Bought ? 1 : 0 }) },
        };
        if (opensByItself && record.Openings < AutomaticOpenings)
            record.Openings++;
        return reply;
    }

    private static List<Reward> Score(SixStagePackRecord record)
    {
        (record.Score, List<Reward> prizes) = s_bar.Count(record.Score, record.Unscored);
        // Without this the same stages would give their points again on the next call. With a
        // score of 10 and stage 1 waiting, the first call reaches 15 and returns 25 energy; a
        // second returns nothing.
        record.Unscored.Clear();
        return prizes;
    }

    public static bool IsProduct(string pid) => s_stages.Contains(pid);

    /// <summary>
    /// After the last stage the lookup yields null, which matches no package.
    /// </summary>
    private static bool MayBuy(Player player, string pid) => Of(player) is { } record && s_stages.ElementAtOrDefault(record.Bought) == pid;

    /// <summary>An order that was paid late no longer moves the trail.</summary>
    private static void Count(Player player, string pid)
    {
        // A second payment of the same package fails here, because the first moved Bought on. With
        // Bought at 2, sixPack3 passes, 2 goes into Unscored and Bought becomes 3.
        if (MayBuy(player, pid))
            Needed(player).Unscored.Add(Needed(player).Bought++);
    }
}
