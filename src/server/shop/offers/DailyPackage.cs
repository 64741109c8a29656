/*
 * Sells four packages in turn, one for each run of a day, at most twice in a run. The functions
 * handed to on.Sells decide whether a package may be bought, count a purchase and tell its worth.
 * The count lies in the DailyPackageRecord fetched for the running event, so without a run nothing
 * is on sale and nothing is counted.
 */
namespace Snoutkin.Server;

public sealed class DailyPackageRecord : RunRecord
{
    public int Bought { get; set; }
}

/// <summary>Every day another package for less than it is worth.</summary>
public sealed class DailyPackage : IFeature
{
    public const string Id = "dailyPackage";

    private const int Limit = 2, AutomaticOpenings = 1;

    /// <summary>The packages take turns; each with the price that its contents would have.</summary>
    private static readonly (string Pid, long Worth)[] s_packs = [("dailyPack1", 499), ("dailyPack2", 999), ("dailyPack3", 749), ("dailyPack4", 1499)];

    public void Register(Registry on)
    {
        on.Always(Id, Calendar.FirstIsland, Calendar.Day);
        on.Sells(static (_, product) => IsProduct(product.Pid), static (player, product) => MayBuy(player, product.Pid), static (player, _) => Count(player),
            static (_, product) => WorthOf(product.Pid));
        on.Activity(ActivityPlace.Gift, static player => Bought(player) < Limit ? Events.Entry(player, Id) : null);
        on.Command<GameDailyPackageInfoReq, GameDailyPackageInfoRsp>(CMD.GameDailyPackageReq, static (player, _) => Info(player));
    }

    /// <summary>
    /// The remainder makes the packages repeat: run 5 gives 5 % 4 = 1, which is dailyPack2. Another
    /// entry in s_packs changes the divisor, and so possibly the package of the current run.
    /// </summary>
    private static string PackOf(RunningEvent run) => s_packs[run.Run % s_packs.Length].Pid;

    private static int Bought(Player player) => Events.Running(player, Id) is { } run ? player.Record<DailyPackageRecord>(run).Bought : 0;

    private static GameDailyPackageInfoRsp Info(Player player) =>
        new() { Pid = PackOf(Events.Require(player, Id)), BuyTimes = Bought(player), LimitTimes = Limit, Impressions = AutomaticOpenings, LevelId = 1, ModelId = 1 };

    public static bool IsProduct(string pid) => Array.Exists(s_packs, pack => pack.Pid == pid);

    /// <summary>
    /// An unknown pid finds the default tuple, so its worth is 0 and no error.
    /// </summary>
    private static long WorthOf(string pid) => Array.Find(s_packs, pack => pack.Pid == pid).Worth;

    public static bool MayBuy(Player player, string pid) => Events.Running(player, Id) is { } run && PackOf(run) == pid && Bought(player) < Limit;

    /// <summary>
    /// Adds one without looking at the limit, which MayBuy tests before a sale.
    /// </summary>
    public static void Count(Player player)
    {
        if (Events.Running(player, Id) is { } run)
            player.Record<DailyPackageRecord>(run).Bought++;
    }
}
