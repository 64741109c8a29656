/*
 * Offers three packs and a bundle of them for twelve hours at a time, of which a player may buy
 * one. The shop asks MayBuy before a sale and calls Take after it; a single flag in the run's
 * record then closes all four offers and hides the entry. Info tells the client what is on sale
 * and how often the window has opened by itself.
 */
namespace Snoutkin.Server;

public sealed class ChoiceRecord : RunRecord
{
    /// <summary>
    /// One flag for the three packs and the bundle, so buying any of them ends the choice for this
    /// run.
    /// </summary>
    public bool IsTaken { get; set; }
    public int Openings { get; set; }
}

/// <summary>Now and then three packs side by side: the player takes one of them, or all together for less.</summary>
public sealed class ChoiceOfPacks : IFeature
{
    public const string Id = "oneOfThreePackage";

    private const string Everything = "choiceAll";
    private const long Worth = 1497, Hour = 3600;
    private const int AutomaticOpenings = 2;

    private static readonly string[] s_packs = ["choice1", "choice2", "choice3"];

    public void Register(Registry on)
    {
        // A run lasts 12 hours, and the condition asks for 48 hours of rest before another.
        on.Always(Id, Calendar.CompetitionIsland, 12 * Hour, when: static player => Events.HasRested(player, Id, 48 * Hour));
        on.Sells(static (_, product) => IsProduct(product.Pid), static (player, _) => MayBuy(player), static (player, _) => Take(player),
            static (_, product) => WorthOf(product.Pid));
        on.Activity(ActivityPlace.Right, static player => MayBuy(player) ? Events.Entry(player, Id) : null);
        on.Command<OneOfThreeInfoReq, OneOfThreeInfoRsp>(CMD.GameOneOfThreePackageReq, static (player, request) => Info(player, request.Login == 1));
    }

    private static ChoiceRecord RecordOf(Player player, RunningEvent run) => player.Record<ChoiceRecord>(run);

    private static OneOfThreeInfoRsp Info(Player player, bool opensByItself)
    {
        RunningEvent run = Events.Require(player, Id);
        ChoiceRecord record = RecordOf(player, run);
        var reply = new OneOfThreeInfoRsp
        {
            Duration = run.Until - player.World.Now, BuyTimes = record.IsTaken ? 1 : 0, BuyLimit = 1, PopLimit = AutomaticOpenings, PopTimes = record.Openings,
            Infos = { s_packs.Select(static (pid, i) => new OneOfThreePidInfo { Type = i + 1, ModeID = i + 1, PID = pid }) },
            AllBuyInfo = new OneOfThreePidInfo { Type = s_packs.Length + 1, ModeID = s_packs.Length + 1, PID = Everything },
        };
        // Counted after the reply is built, so PopTimes tells of earlier openings: the first login
        // gets 0, the second 1 and the third 2, which equals PopLimit.
        if (opensByItself)
            record.Openings++;
        return reply;
    }

    public static bool IsProduct(string pid) => pid == Everything || s_packs.Contains(pid);

    /// <summary>What the packs cost one by one; 0 for what has no other price.</summary>
    private static long WorthOf(string pid) => pid == Everything ? Worth : 0;

    public static bool MayBuy(Player player) => Events.Running(player, Id) is { } run && !RecordOf(player, run).IsTaken;

    public static void Take(Player player)
    {
        // Without a running event the purchase leaves no mark, since there is no run whose record
        // could hold it.
        if (Events.Running(player, Id) is { } run)
            RecordOf(player, run).IsTaken = true;
    }
}
