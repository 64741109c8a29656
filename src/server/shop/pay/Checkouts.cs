using System.Security.Cryptography;
using Newtonsoft.Json.Linq;
using Snoutkin.Protocol;

namespace Snoutkin.Server;

/// <summary>An order that is paid on a page.</summary>
public sealed class Checkout
{
    public PayType Way { get; set; }

    /// <summary>Opens the page; nobody guesses it.</summary>
    public long Ticket { get; set; }

    /// <summary>Paid while the player was away: the goods wait for the next login.</summary>
    public bool IsPaid { get; set; }
}

public sealed class CheckoutsRecord
{
    public Dictionary<string, Checkout> Orders { get; set; } = [];
}

internal enum CheckoutEnd { Paid, Cancelled, Over, Unknown }

/// <summary>Payments outside the game: the server learns of them from the page, and brings the goods.</summary>
internal static class Checkouts
{
    private const int UidShift = 32;

    /// <summary>What the page needs, and the order begins to wait for it.</summary>
    public static PayOrderRsp Begin(Player player, string orderId, PayType way)
    {
        var reply = new PayOrderRsp { OrderId = orderId };
        if (PayWays.IsStore(way))
            return reply;
        Dictionary<string, Checkout> orders = player.Record<CheckoutsRecord>().Orders;
        foreach (string old in orders.Keys.Except(player.Record<OrdersRecord>().Open.Keys).ToList())
            orders.Remove(old);
        // The player's number in front: a page knows nothing else.
        long ticket = (player.Uid << UidShift) | (uint)RandomNumberGenerator.GetInt32(int.MaxValue);
        orders[orderId] = new Checkout { Way = way, Ticket = ticket };
        (reply.TxnId, reply.CallBackUrl) = (ticket, $"{player.World.Features.Addresses.Web}pay/app?txn_id={ticket}");
        return reply;
    }

    /// <summary>Clients can ask for the goods of any order: those of a page are paid there first.</summary>
    public static void CheckPaid(Player player, string orderId)
    {
        if (player.Record<CheckoutsRecord>().Orders.GetValueOrDefault(orderId) is { IsPaid: false })
            throw new Refusal((int)ERROR.ErrPayDeliveryTriggerFail);
    }

    public static (Player Player, string OrderId, Checkout Checkout)? Find(World world, long ticket)
    {
        Player player = world.Player(ticket >> UidShift);
        (string id, Checkout checkout) = player.Record<CheckoutsRecord>().Orders.FirstOrDefault(order => order.Value.Ticket == ticket);
        return checkout == null || !player.Record<OrdersRecord>().Open.ContainsKey(id) ? null : (player, id, checkout);
    }

    /// <summary>For addresses that name the order itself.</summary>
    public static long? TicketOf(World world, string orderId) =>
        long.TryParse(orderId.Split('-')[0], out long uid) ? world.Player(uid).Record<CheckoutsRecord>().Orders.GetValueOrDefault(orderId)?.Ticket : null;

    /// <summary>The player has decided. A payment counts once, however often the button is pressed.</summary>
    public static CheckoutEnd End(World world, long ticket, bool isPaid)
    {
        if (Find(world, ticket) is not var (player, id, checkout) || checkout.IsPaid)
            return CheckoutEnd.Unknown;
        OrdersRecord orders = player.Record<OrdersRecord>();
        SnoutkinProductConfig product = Shop.Find(player, orders.Open[id], isForMoney: true);
        // Nobody pays for what is over, or was bought with another order meanwhile.
        bool isOnSale = Offers.IsOnSale(player, product);
        if (!isPaid || !isOnSale)
        {
            orders.Open.Remove(id);
            player.Record<CheckoutsRecord>().Orders.Remove(id);
            return isPaid ? CheckoutEnd.Over : CheckoutEnd.Cancelled;
        }
        checkout.IsPaid = true;
        if (checkout.Way == PayType.WebShop)
            WebShop.Send(player, Shop.Close(player, id));
        else if (world.IsPresent(player.Uid))
            world.Notify(player.Uid, new JObject { ["msgType"] = SocketMessageType.MsgTypeDelivery, ["OrderID"] = id, ["Rewards"] = Shop.Deliver(player, id).ToJsonRecords() });
        return CheckoutEnd.Paid;
    }
}
