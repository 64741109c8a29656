/*
 * Sells three packages in a fixed order during a run of two days; the next appears once the one
 * before has reached its limit. The current stage is not stored: Stage derives it from the counts
 * in the run's HolidayPackageRecord, and both MayBuy and the entry on the right depend on it.
 * Count raises those counts, and that alone moves the offer on.
 */
namespace Snoutkin.Server;

public sealed class HolidayPackageRecord : RunRecord
{
    /// <summary>How often each stage was bought.</summary>
    public int[] Bought { get; set; } = [0, 0, 0];
}

/// <summary>Three packages, one after the other, each better than the last.</summary>
public sealed class HolidayPackage : IFeature
{
    public const string Id = "holidayPackage";

    private const int FirstIsland = 5;
    /// <summary>
    /// The position here is the order of sale and also the index into HolidayPackageRecord.Bought,
    /// so a fourth stage needs a fourth number there.
    /// </summary>
    private static readonly (string Pid, int Limit)[] s_stages = [("holiday1", 1), ("holiday2", 2), ("holiday3", 1)];

    public void Register(Registry on)
    {
        on.Sells(static (_, product) => IsProduct(product.Pid), static (player, product) => MayBuy(player, product.Pid),
            static (player, product) => Count(player, product.Pid));
        on.Always(Id, FirstIsland, 2 * Calendar.Day);
        on.Activity(ActivityPlace.Right, static player => Stage(player) < s_stages.Length ? Events.Entry(player, Id) : null);
        on.Command<GameHolidayPackageReq, GameHolidayPackageRsp>(CMD.GameHolidayPackageReq, static (player, _) =>
        {
            HolidayPackageRecord record = player.Record<HolidayPackageRecord>(Events.Require(player, Id));
            return new GameHolidayPackageRsp
            {
                Items = { s_stages.Select((stage, i) => new GiftPackageItem { LevelId = i + 1, ProductId = stage.Pid, ModelId = 1, LimitBuyTimes = stage.Limit, HadBuyTimes = record.Bought[i] }) },
            };
        });
    }

    private static HolidayPackageRecord? Of(Player player) => Events.Running(player, Id) is { } run ? player.Record<HolidayPackageRecord>(run) : null;

    /// <summary>The stage that is on sale; their number when all are sold.</summary>
    private static int Stage(Player player) => Of(player) is { } record ? s_stages.TakeWhile((stage, i) => record.Bought[i] >= stage.Limit).Count() : s_stages.Length;

    public static bool IsProduct(string pid) => Array.Exists(s_stages, stage => stage.Pid == pid);
    /// <summary>
    /// With Bought at [1, 1, 0] the stage is 1, since holiday2 may be bought twice; [1, 2, 0] moves
    /// on to holiday3. When all are sold or no run is on, the stage is 3, and the length test keeps
    /// it from being used as an index.
    /// </summary>
    public static bool MayBuy(Player player, string pid) => Stage(player) is var stage && stage < s_stages.Length && s_stages[stage].Pid == pid;

    /// <summary>Counts a package that was paid, also when the offer has moved on meanwhile.</summary>
    public static void Count(Player player, string pid)
    {
        // The current stage is not asked, so two open orders for holiday1 can bring its count to
        // 2. Stage compares with >= and still takes it as sold out.
        int stage = Array.FindIndex(s_stages, stage => stage.Pid == pid);
        if (stage >= 0 && Of(player) is { } record)
            record.Bought[stage]++;
    }
}
