/*
 * Offers one pack during a timed event, until the player buys it or the run ends. Register ties
 * the calendar, the sale, the entry on the screen and the detail request together, and the sale,
 * the entry and the details depend on IsOpen. Buying sets IsBought in the record of the current
 * run, which closes all three at once.
 */
namespace Snoutkin.Server;

public sealed class MultiPayRecord : RunRecord
{
    public bool IsBought { get; set; }
}

/// <summary>A pack for some hours, for much less than it is worth. It can be had with every way to pay.</summary>
public sealed class MultiPay : IFeature
{
    public const string Id = "multiPay";

    private const string Pid = "multiPay1";
    private const long Worth = 999;

    public void Register(Registry on)
    {
        on.Always(Id, Calendar.CompetitionIsland, Calendar.Day / 4, when: static player => Events.HasRested(player, Id, 3 * Calendar.Day));
        on.Sells(static (_, product) => product.Pid == Pid, static (player, _) => IsOpen(player), static (player, _) =>
        {
            // The run may have ended before the goods are brought; then there is nothing left to
            // mark.
            if (Events.Running(player, Id) is { } run)
                player.Record<MultiPayRecord>(run).IsBought = true;
        }, static (_, _) => Worth);
        on.Activity(ActivityPlace.Right, static player => IsOpen(player) ? Events.Entry(player, Id) : null);
        on.Legacy<Pb.MultiPayDetailReq, Pb.MultiPayDetailRsp>(Pb.CMD.CMD_MULTI_PAY_DETAIL_REQ, static (player, _) => Detail(player));
    }

    private static bool IsOpen(Player player) => Events.Running(player, Id) is { } run && !player.Record<MultiPayRecord>(run).IsBought;

    private static Pb.MultiPayDetailRsp Detail(Player player)
    {
        var reply = new Pb.MultiPayDetailRsp { Head = new Pb.RpcRspHead() };
        // A closed offer answers with the head alone, so dialog stays unset. Past this point a run
        // exists, which the "!" below relies on.
        if (!IsOpen(player))
            return reply;
        (reply.dialog, reply.showTime, reply.giftID, reply.modelId) = (true, Events.Running(player, Id)!.Until - player.World.Now, 1, 1);
        reply.product.AddRange(PayWays.List(player).Select(static way => new Pb.MultiPayProductItem { platform = (string?)way["type"], pid = Pid }));
        return reply;
    }
}
