/*
 * Sells two themes of three packs for a day, once after each run of the choice of packs. Register
 * ties the start to the end of that other event and hands the shop the checks and the count; the
 * purchases are kept by product id in the run's record, from which Theme also fills the client's
 * tabs.
 */
namespace Snoutkin.Server;

public sealed class ThemeRecord : RunRecord
{
    public Dictionary<string, int> Bought { get; set; } = [];
}

/// <summary>Packs for a theme, each a few times. They follow the choice of packs.</summary>
public sealed class ThemePacks : IFeature
{
    public const string Id = "themePack";

    private const int Themes = 2, Packs = 3, Limit = 2, Recommended = 2;

    public void Register(Registry on)
    {
        // Starts only when the last choice is over and no theme run has followed it. After a
        // choice with Run 7, a last theme Run of 5 allows a start and one of 8 does not; having
        // had none counts as 0.
        on.Always(Id, Calendar.CompetitionIsland, Calendar.Day, when: static player => Events.Last(player, ChoiceOfPacks.Id) is { } choice
            && choice.Until <= player.World.Now && (Events.Last(player, Id)?.Run ?? 0) < choice.Run);
        on.Sells(static (_, product) => IsProduct(product.Pid), static (player, product) => MayBuy(player, product.Pid),
            static (player, product) => Count(player, product.Pid));
        on.Activity(ActivityPlace.Right, static player => Events.Entry(player, Id));
        on.Command<ThemePackageInfoReq, ThemePackageInfoRsp>(CMD.ThemePackInfoReq, static (player, _) =>
        {
            long left = Events.Require(player, Id).Until - player.World.Now;
            return new ThemePackageInfoRsp { TabList = { Enumerable.Range(1, Themes).Select(theme => Theme(player, theme, left)) } };
        });
    }

    /// <summary>
    /// Theme 2 with pack 3 gives "theme23". The numbers stand side by side without a separator, so
    /// ids stay distinct only while both have one digit.
    /// </summary>
    private static string PidOf(int theme, int pack) => $"theme{theme}{pack}";

    private static ThemePackageTab Theme(Player player, int theme, long seconds) => new()
    {
        TabID = theme, DisplayPriority = theme, RemainSeconds = seconds,
        PackageGroup =
        {
            Enumerable.Range(1, Packs).Select(pack => new ThemePackageInfo
            {
                ProductID = PidOf(theme, pack), BuyTimes = Bought(player).GetValueOrDefault(PidOf(theme, pack)), BuyLimit = Limit,
                DisplayPriority = pack, ModelID = pack, IsRecommendedDisplayed = pack == Recommended,
            }),
        },
    };

    /// <summary>
    /// Takes the last run, not the running one, so a payment that arrives after the end is still
    /// counted on the run it belongs to.
    /// </summary>
    private static Dictionary<string, int> Bought(Player player) =>
        (Events.Last(player, Id) is { } run ? player.Record<ThemeRecord>(run) : player.Record<ThemeRecord>()).Bought;

    /// <summary>
    /// Claims any id with this prefix, so products of other features must not begin with it.
    /// </summary>
    public static bool IsProduct(string pid) => pid.StartsWith("theme", StringComparison.Ordinal);
    public static bool MayBuy(Player player, string pid) => Events.Running(player, Id) != null && Bought(player).GetValueOrDefault(pid) < Limit;
    public static void Count(Player player, string pid) => Bought(player)[pid] = Bought(player).GetValueOrDefault(pid) + 1;
}
