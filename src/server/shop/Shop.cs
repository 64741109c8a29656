/*
 * Sells the products of the SnoutkinProduct table in two ways. Exchange takes coins, diamonds or
 * what ClanStore asks, and hands over the goods in the same call. A product with TakeType.Cash
 * needs an order: Open notes it in OrdersRecord and begins a checkout, and a later delivery
 * request checks the payment, closes the order and gives the goods. Close moves the id from Open
 * to Delivered before anything is given, which keeps an order from paying out twice. A repeated
 * request gets its answer from Repeat instead.
 */
using Google.Protobuf;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Server;

public sealed class OrdersRecord
{
    /// <summary>What each open order is for.</summary>
    public Dictionary<string, string> Open { get; set; } = [];
    /// <summary>
    /// Goes up with each new order and never down, so no two orders of a player share an id.
    /// </summary>
    public int Count { get; set; }

    /// <summary>Those of packs that held more at that time.</summary>
    public HashSet<string> Better { get; set; } = [];

    /// <summary>Orders whose goods have come, the newest last.</summary>
    public List<string> Delivered { get; set; } = [];

    /// <summary>The last order whose goods went out as an answer, and that answer: it may not have arrived.</summary>
    public string Answered { get; set; } = "";
    /// <summary>
    /// A serialised PayDeliveryCallbackRsp that belongs to the order in Answered; the next delivery
    /// overwrites both.
    /// </summary>
    public byte[] Answer { get; set; } = [];

    /// <summary>Orders that were paid with money, for offers to those who never did.</summary>
    public int Paid { get; set; }
}

/// <summary>What is sold for diamonds, coins and money. The money is for show: nobody is charged.</summary>
public sealed class Shop : IFeature
{
    /// <summary>
    /// MostOrders bounds the open orders and the delivered ones separately. MostAtOnce is the
    /// largest Num of one exchange.
    /// </summary>
    private const int MostOrders = 50, MostAtOnce = 1000;

    public void Register(Registry on)
    {
        on.Form("paycenter/get", static (player, _) => new JObject { ["list"] = PayWays.List(player) });
        on.Command<ShopReq, ShopRsp>(CMD.PayExchangeListReq, (player, request) => PayWays.Priced(request.Type, new ShopRsp
        {
            PayList = { Products(player).Where(static product => product.TakeType == TakeType.Cash).Select(product => ToItem(player, product)) },
        }));
        on.Command<ExchangeListReq, ExchangeListRsp>(CMD.ExchangeListReq, (player, _) => new ExchangeListRsp
        {
            ExchangeList = { Products(player).Where(static product => product.TakeType != TakeType.Cash).Select(product => ClanStore.Limit(player, ToItem(player, product))) },
        });
        on.Command<ExchangeReq, ExchangeRsp>(CMD.PayExchangeReq, Exchange);
        on.Command<PayOrderReq, PayOrderRsp>(CMD.PayOrderReq, Order);
        on.Command<PayDeliveryCallbackReq, PayDeliveryCallbackRsp>(CMD.PayDeliveryCallBackReq, Deliver);
    }

    private static IEnumerable<SnoutkinProductConfig> Products(Player player) => player.World.Tables.Get<SnoutkinProductConfigAry>("SnoutkinProduct").Ary;

    /// <summary>
    /// The comparison reads from the left: whether the product is for cash must equal isForMoney. A
    /// cash product asked for in an exchange is therefore refused as not existing, and cannot be
    /// had for diamonds.
    /// </summary>
    internal static SnoutkinProductConfig Find(Player player, string pid, bool isForMoney) =>
        Products(player).FirstOrDefault(product => product.Pid == pid && product.TakeType == TakeType.Cash == isForMoney) ?? throw new Refusal((int)ERROR.ErrPayProductNotExist);

    private static SnoutkinPayItem ToItem(Player player, SnoutkinProductConfig product) => new()
    {
        Pid = product.Pid, BuyType = product.BuyType, TakeType = product.TakeType, Price = product.TakePrice, Image = product.Image, Flag = product.Flag,
        ShowType = product.ShowType, OriginPrice = Offers.WorthOf(player, product), BuyLimit = product.BuyLimit, LimitExtra = product.LimitExtra, ReportProductId = product.ReportProductId,
        Rewards = { PackageBonus.IsBetter(player, product.Pid) ? PackageBonus.Better(product.Rewards) : product.Rewards },
    };

    private static ExchangeRsp Exchange(Player player, ExchangeReq request)
    {
        SnoutkinProductConfig product = Find(player, request.Pid, isForMoney: false);
        // Packs sold in stages go one at a time: Offers.Count is told the product but not the
        // number, so three at once would count as a single purchase.
        if (request.Num is < 1 or > MostAtOnce || (request.Num > 1 && (StagePack.IsProduct(player, product.Pid) || SixStagePack.IsProduct(product.Pid) || HolidayPackage.IsProduct(product.Pid))))
            throw new Refusal((int)ERROR.ErrInvalidParam);
        if (!Offers.IsOnSale(player, product))
            throw new Refusal((int)ERROR.ErrPayProductNotExist);
        // The clan store takes its own payment. Its sales return here, before Offers.Count, and
        // never hold the better contents.
        if (ClanStore.Sells(product))
        {
            ClanStore.Pay(player, product, request.Num);
            return new ExchangeRsp { Reward = { Give(player, product, request.Num, isBetter: false) } };
        }
        // These three see the product before the payment below, so a refusal from them leaves
        // coins and diamonds untouched.
        WishTree.CheckSale(player, product.Pid, request.Num);
        ScratchCards.Buy(player, product.Pid, request.Num);
        TreasureDraw.Buy(player, product.Pid, request.Num);
        // Find has ruled out cash and the branch above the clan's goods; whatever else is not sold
        // for coins is charged in diamonds.
        PropertyType currency = product.TakeType == TakeType.Money ? PropertyType.Money : PropertyType.Diamond;
        player.Pay(currency, product.TakePrice * request.Num, ERROR.ErrPublicNotEnough);
        // Asked before Offers.Count, so that counting this purchase cannot change what it
        // contains.
        bool isBetter = PackageBonus.IsSoldBetter(player, product.Pid);
        Offers.Count(player, product);
        // The initialisers run in the order written: Total is the balance after paying and before
        // the goods arrive.
        return new ExchangeRsp
        {
            Consume = { new Reward { PropID = currency, Total = player.Amount(currency) } },
            Reward = { Give(player, product, request.Num, isBetter) },
        };
    }

    /// <param name="isBetter">The pack held more when the player chose it.</param>
    private static IEnumerable<Reward> Give(Player player, SnoutkinProductConfig product, long times, bool isBetter) =>
        Coins.Scale(player, isBetter ? PackageBonus.Better(product.Rewards) : product.Rewards).Select(reward => player.Give(reward.PropID, reward.Incr * times, reward.ID)).ToList();

    /// <summary>
    /// Open does not look at the way of paying, so whoever calls it directly has to settle that
    /// first.
    /// </summary>
    internal static PayOrderRsp Order(Player player, PayOrderReq request) =>
        PayWays.IsOffered(player, request.Type) ? Open(player, request.Pid, request.Type) : throw new Refusal((int)ERROR.ErrInvalidParam);

    /// <summary>
    /// Only notes the order and begins the checkout; goods, counts and limits wait for the
    /// delivery. A player with Uid 7 and a Count of 12 gets the order "7-13".
    /// </summary>
    internal static PayOrderRsp Open(Player player, string pid, PayType way)
    {
        SnoutkinProductConfig product = Find(player, pid, isForMoney: true);
        // Nobody pays for what is over, or is the player's already.
        if (!Offers.IsOnSale(player, product))
            throw new Refusal((int)ERROR.ErrPayProductNotExist);
        OrdersRecord orders = player.Record<OrdersRecord>();
        string id = $"{player.Uid}-{++orders.Count}";
        // Room is made before the new order is added, so there are never more than 50. Close
        // refuses an order dropped here as not existing.
        if (orders.Open.Count >= MostOrders)
            orders.Open.Remove(orders.Open.Keys.First());
        orders.Open[id] = product.Pid;
        // Takes away the marks of orders that are closed or were just dropped, so that Better
        // cannot outgrow Open.
        orders.Better.RemoveWhere(order => !orders.Open.ContainsKey(order));
        // Settled now, because the pack may hold less by the time the order is delivered. GoodsOf
        // finds the mark by the order's id.
        if (PackageBonus.IsSoldBetter(player, product.Pid))
            orders.Better.Add(id);
        return Checkouts.Begin(player, id, way);
    }

    private static PayDeliveryCallbackRsp Deliver(Player player, PayDeliveryCallbackReq request)
    {
        OrdersRecord orders = player.Record<OrdersRecord>();
        // Looked at before Close gets the chance to throw, so that a client that missed the answer
        // hears it again.
        if (orders.Delivered.Contains(request.OrderId))
            return Repeat(player, orders, request.OrderId);
        Checkouts.CheckPaid(player, request.OrderId);
        return new PayDeliveryCallbackRsp { Reward = { Deliver(player, request.OrderId) } };
    }

    /// <summary>Nothing is given twice, but told again, with what the player has now.</summary>
    private static PayDeliveryCallbackRsp Repeat(Player player, OrdersRecord orders, string orderId)
    {
        // Only the latest answer is kept. For an older order no bytes are parsed, which gives an
        // empty message, and the client learns just the code.
        PayDeliveryCallbackRsp answer = PayDeliveryCallbackRsp.Parser.ParseFrom(orders.Answered == orderId ? orders.Answer : []);
        // Totals may have moved since the delivery, so they are read anew; what was given stays as
        // it was told.
        foreach (Reward reward in answer.Reward.Where(static reward => reward.Total > 0))
            reward.Total = player.Amount(reward.PropID);
        answer.Head = new RspHead { Code = (int)ERROR.ErrPayAlreadyDelivery };
        return answer;
    }

    /// <summary>An order is delivered once, however often it is asked for.</summary>
    /// <returns>What it was for.</returns>
    internal static string Close(Player player, string orderId)
    {
        OrdersRecord orders = player.Record<OrdersRecord>();
        if (orders.Delivered.Contains(orderId))
            throw new Refusal((int)ERROR.ErrPayAlreadyDelivery);
        if (!orders.Open.Remove(orderId, out string? pid))
            throw new Refusal((int)ERROR.ErrPayOrderNotExist);
        orders.Delivered.Add(orderId);
        // An id that falls out here still cannot be delivered again: it has left Open too, so
        // Close refuses it as not existing instead of as delivered.
        if (orders.Delivered.Count > MostOrders)
            orders.Delivered.RemoveAt(0);
        orders.Paid++;
        // The price comes from the table at delivery, as the order holds only the Pid.
        Recharge.Count(player, Find(player, pid, isForMoney: true).TakePrice);
        return pid;
    }

    /// <summary>
    /// Close is an argument and so runs before GoodsOf: an order it refuses yields no goods. The
    /// payment is not checked here; the delivery command does that before it calls.
    /// </summary>
    internal static List<Reward> Deliver(Player player, string orderId)
    {
        List<Reward> goods = GoodsOf(player, orderId, Close(player, orderId));
        OrdersRecord orders = player.Record<OrdersRecord>();
        (orders.Answered, orders.Answer) = (orderId, new PayDeliveryCallbackRsp { Reward = { goods } }.ToByteArray());
        return goods;
    }

    private static List<Reward> GoodsOf(Player player, string orderId, string pid)
    {
        // A bank product yields what Bank.Break returns instead of the table's rewards, and is not
        // reported to Offers.Count.
        if (Bank.IsProduct(player, pid))
            return [.. Bank.Break(player)];
        SnoutkinProductConfig product = Find(player, pid, isForMoney: true);
        Offers.Count(player, product);
        // Remove does two things: it tells whether the order was marked as better, and clears the
        // mark.
        return [.. Give(player, product, 1, player.Record<OrdersRecord>().Better.Remove(orderId))];
    }
}
