using Snoutkin.Protocol;

namespace Snoutkin.Server;

/// <summary>Twice a day the packs of one offer hold more for a few hours.</summary>
public sealed class PackageBonus : IFeature
{
    private const long Day = 86400, Hour = 3600, Length = 3 * Hour;
    private const int Percent = 50, DaysAhead = 2;

    /// <summary>Seconds after the end in which an order still gets the better pack that its player has seen.</summary>
    private const long Afterglow = 60;

    private static readonly long[] s_begins = [11 * Hour, 18 * Hour];

    /// <summary>They take turns.</summary>
    private static readonly (string Offer, Func<Player, string, bool> Has)[] s_offers =
        [(DailyPackage.Id, static (_, pid) => DailyPackage.IsProduct(pid)), (HolidayPackage.Id, static (_, pid) => HolidayPackage.IsProduct(pid)), (StagePack.Id, StagePack.IsProduct),
        (SixStagePack.Id, static (_, pid) => SixStagePack.IsProduct(pid))];

    public void Register(Registry on) => on.Command<PackageBonusInfoReq, PackageBonusInfoRsp>(CMD.PackageBonusInfoReq, static (player, _) => new PackageBonusInfoRsp
    {
        BonusList =
        {
            Windows(player.World).Select(window => (window, Run: Events.Running(player, window.Offer))).Where(static entry => entry.Run != null)
                .Select(static entry => new PackageBonusInfo { ActName = entry.window.Offer, ActSID = (int)entry.Run!.Sid, StartTime = entry.window.Begin, EndTime = entry.window.End }),
        },
    });

    private static IEnumerable<(string Offer, long Begin, long End)> Windows(World world)
    {
        long today = world.Day();
        for (long day = today; day < today + DaysAhead; day++)
            for (int i = 0; i < s_begins.Length; i++)
                yield return (s_offers[(day * s_begins.Length + i) % s_offers.Length].Offer, day * Day + s_begins[i], day * Day + s_begins[i] + Length);
    }

    /// <summary>Whether the product is a pack that is shown with more right now.</summary>
    public static bool IsBetter(Player player, string pid) => IsBetter(player, pid, afterglow: 0);

    /// <summary>Whether who buys it now gets more.</summary>
    public static bool IsSoldBetter(Player player, string pid) => IsBetter(player, pid, Afterglow);

    private static bool IsBetter(Player player, string pid, long afterglow) => Array.Find(s_offers, offer => offer.Has(player, pid)).Offer is { } id
        && Events.Running(player, id) != null
        && Windows(player.World).Any(window => window.Offer == id && window.Begin <= player.World.Now && player.World.Now < window.End + afterglow);

    /// <summary>More of what is counted; boxes and cards stay as they are.</summary>
    public static IEnumerable<Reward> Better(IEnumerable<Reward> rewards) => rewards.Select(static reward =>
        new Reward(reward) { Incr = reward.PropID is PropertyType.Energy or PropertyType.Money or PropertyType.Diamond ? Raise.By(Percent, reward.Incr) : reward.Incr });

    public static long Worth(long usual) => Raise.By(Percent, usual);
}
