/*
 * Runs an event in which fruits, found on the wheel or given by friends, pay for batches of
 * orders. The handlers that Register sets up reach the saved board through Of, which fills it for
 * a new run. PayOrder takes fruits and marks an order done; once all are done, PayBatch pays the
 * box and Hang puts up the next batch behind a pause, which EndPause ends for diamonds. OpenAt and
 * Batch steer this: orders can be paid only from OpenAt on, and a Batch above Batches means that
 * the player has finished the event.
 */
using Newtonsoft.Json.Linq;
using Snoutkin.Protocol;

namespace Snoutkin.Server;

public sealed class FruitOrder
{
    public int Id { get; set; }

    /// <summary>The kind of fruit, from 1 on.</summary>
    public int Kind { get; set; }
    public int Count { get; set; }
    public PropertyType Prize { get; set; }
    /// <summary>
    /// For money this is the amount before scaling; PrizeOf scales it for the player whenever it is
    /// shown or paid.
    /// </summary>
    public long Amount { get; set; }
    public bool IsDone { get; set; }
}

public sealed class OrderBoardRecord : RunRecord
{
    /// <summary>Which orders these are, from 1 on.</summary>
    public int Batch { get; set; }
    public List<FruitOrder> Orders { get; set; } = [];

    /// <summary>Unix seconds from which on the orders are open.</summary>
    public long OpenAt { get; set; }

    /// <summary>How many fruits of each kind were gifts.</summary>
    public Dictionary<PropertyType, long> FromFriends { get; set; } = [];
}

/// <summary>
/// Unlike the board this is no RunRecord and is fetched without a run, so the counts are not tied
/// to one event.
/// </summary>
public sealed class FruitPartnersRecord
{
    /// <summary>How often the player has traded with each friend.</summary>
    public Dictionary<long, int> Partners { get; set; } = [];
}

/// <summary>
/// Attacks and raids on the wheel bring fruits; orders want them and pay. When all orders are done a box opens, and new
/// ones come after a while.
/// </summary>
public sealed class OrderBoard : IFeature
{
    public const string Id = "fruit";

    private const int PauseSeconds = 20 * 60, PausePrice = 5;
    internal const int Batches = 6;
    private const int FindsEvery = 3, FoundAtOnce = 3;
    /// <summary>
    /// The order matters: a Kind is the index here plus 1, in saved orders as well as in what the
    /// client gets.
    /// </summary>
    private static readonly PropertyType[] s_fruits = [PropertyType.Fruit1, PropertyType.Fruit2, PropertyType.Fruit3, PropertyType.Fruit4];

    /// <summary>What orders pay for each fruit.</summary>
    private static readonly (PropertyType Prize, long Each)[] s_prizes = [(PropertyType.Money, 150_000), (PropertyType.Energy, 1), (PropertyType.Money, 180_000), (PropertyType.Diamond, 1)];

    public void Register(Registry on)
    {
        on.Slot(static (player, slot, _) => Count(player, slot));
        on.Always(Id, Calendar.OrderIsland, 3 * Calendar.Day);
        on.Activity(ActivityPlace.Right, static player => Events.Entry(player, Id).WithPrizes(() => BatchPrize(player, Batches)));
        // A batch that was finished but not collected is still paid when the run is over. After
        // the sixth box nothing is due, because Hang has put up fresh, open orders.
        on.Rest<OrderBoardRecord>(Id, static (player, board) => IsDone(board) ? BatchPrize(player, board.Batch) : []);
        on.Form(URLs.IndentMissionData, static (player, _) => new JObject { ["data"] = ToJson(player, Of(player)) });
        on.Form(URLs.IndentMissionSimpleReward, PayOrder);
        on.Form(URLs.IndentMissionBatchReward, PayBatch);
        on.Form(URLs.IndentMissionBatchRefresh, EndPause);
    }

    /// <summary>Some attacks and raids on the wheel find fruits beside the rest: rarely enough that their window is welcome.</summary>
    public static void Count(Player player, WheelResultType slot)
    {
        // The dice come last, so they are rolled only for a fitting slot during the event; one
        // roll in three finds fruits.
        if (slot is not (WheelResultType.Fire or WheelResultType.Steal) || Events.Running(player, Id) == null || player.World.Dice.Next(FindsEvery) != 0)
            return;
        // Called for its effect: a new run empties the fruits, and this has to happen before the
        // found ones are given, or they would be wiped later.
        Of(player);
        int kind = player.World.Dice.Next(s_fruits.Length);
        Reward found = player.Give(s_fruits[kind], FoundAtOnce);
        player.World.Notify(player.Uid, new JObject { ["msgType"] = "WheelReward", ["type"] = PropertyNames.GetPropertyName(found.PropID), ["add"] = FoundAtOnce });
    }

    private static OrderBoardRecord Of(Player player)
    {
        // Read before the call below, which can bind the record to the present run. A Run of 0
        // means that the player has no earlier board, so the fruits already held are kept.
        bool isFirst = player.Record<OrderBoardRecord>().Run == 0;
        return player.Record<OrderBoardRecord>(Events.Require(player, Id), board =>
        {
            // What earlier orders left has gone bad.
            foreach (PropertyType fruit in isFirst ? [] : s_fruits)
                player.SetAmount(fruit, 0);
            Hang(player, board, pause: 0);
        });
    }

    /// <summary>
    /// Brings fruits and board up to the running event for callers that read them directly, and
    /// does nothing when no event runs, where Of would need one.
    /// </summary>
    internal static void Renew(Player player)
    {
        if (Events.Running(player, Id) != null)
            Of(player);
    }

    /// <summary>Orders take the gifts first: what the player found can still go to friends.</summary>
    internal static long FromFriends(Player player, PropertyType fruit) =>
        Math.Min(player.Record<OrderBoardRecord>().FromFriends.GetValueOrDefault(fruit), player.Amount(fruit));

    internal static void CountGift(Player player, PropertyType fruit, long friend)
    {
        OrderBoardRecord board = player.Record<OrderBoardRecord>();
        // Raises only the count of gifts, not the fruits held; FromFriends caps this count by the
        // amount that the player has.
        board.FromFriends[fruit] = board.FromFriends.GetValueOrDefault(fruit) + 1;
        Dictionary<long, int> partners = player.Record<FruitPartnersRecord>().Partners;
        partners[friend] = partners.GetValueOrDefault(friend) + 1;
    }

    /// <summary>Puts up the next orders. Later ones want more.</summary>
    private static void Hang(Player player, OrderBoardRecord board, long pause)
    {
        // Raised first, because the number and size of the orders below follow from the new batch.
        // A fresh record goes from 0 to 1.
        board.Batch++;
        board.OpenAt = player.World.Now + pause;
        board.Orders.Clear();
        // Neighbours on the board want different fruits.
        int first = player.World.Dice.Next(s_fruits.Length);
        // Batch 1 has three orders, batch 2 four, and from batch 4 on there are six.
        for (int id = 1; id <= Math.Min(6, 2 + board.Batch); id++)
        {
            (PropertyType prize, long each) = s_prizes[(id - 1) % s_prizes.Length];
            // Batch 1 asks for 2 or 3 fruits an order, batch 6 for 7 to 13.
            int count = 1 + board.Batch + player.World.Dice.Next(1 + board.Batch);
            // The remainder keeps Kind within 1 to 4. With first = 2, the orders 1, 2 and 3 want
            // the kinds 4, 1 and 2.
            board.Orders.Add(new FruitOrder { Id = id, Kind = 1 + (first + id) % s_fruits.Length, Count = count, Prize = prize, Amount = each * count });
        }
    }

    /// <summary>
    /// Batch 1 gives 8 energy and batch 6 gives 23; the box changes from ID 1 to ID 2 with batch 4.
    /// </summary>
    private static Reward[] BatchPrize(Player player, int batch) =>
    [
        new Reward { PropID = PropertyType.Energy, Incr = 5 + 3 * batch },
        new Reward { PropID = PropertyType.Money, Incr = Coins.Scale(player, 500_000 * batch) },
        new Reward { PropID = PropertyType.GuardCardBox, Incr = 1, ID = batch < 4 ? 1 : 2 },
    ];

    private static Reward PrizeOf(Player player, FruitOrder order) =>
        new() { PropID = order.Prize, Incr = order.Prize == PropertyType.Money ? Coins.Scale(player, order.Amount) : order.Amount };

    /// <summary>
    /// cdNum counts the present batch too: 6 in batch 1, 1 in batch 6, and 0 once Hang has raised
    /// Batch to 7.
    /// </summary>
    private static JObject Time(Player player, OrderBoardRecord board) => new()
    {
        // None left while waiting: the client tells that this was all.
        ["cdNum"] = Math.Max(0, Batches + 1 - board.Batch),
        ["cdTime"] = Math.Max(0, board.OpenAt - player.World.Now),
        ["totalTime"] = PauseSeconds,
    };

    private static JObject ToJson(Player player, OrderBoardRecord board)
    {
        JObject json = Time(player, board);
        json["price"] = PausePrice;
        json["extra"] = new JArray(s_fruits.Select((fruit, at) => new JObject { ["subType"] = at + 1, ["num"] = player.Amount(fruit), ["tradeNum"] = FromFriends(player, fruit) }));
        json["tradeList"] = JObject.FromObject(player.Record<FruitPartnersRecord>().Partners);
        json["expired"] = 24;
        json["reward"] = new JObject
        {
            ["simple"] = new JArray(board.Orders.Select(order => new JObject
            {
                ["id"] = order.Id,
                ["subType"] = order.Kind,
                ["number"] = order.Count,
                ["status"] = order.IsDone ? 2 : 0,
                ["reward"] = Show([PrizeOf(player, order)]),
            })),
            ["final"] = new JObject { ["reward"] = Show(BatchPrize(player, board.Batch)) },
        };
        return json;
    }

    private static JToken Show(IReadOnlyCollection<Reward> rewards) => rewards.ToJson()["reward"]!;

    /// <summary>
    /// Both ways of paying go through here, so nothing can be paid during a pause. EndPause uses Of
    /// instead, as it works on a closed board.
    /// </summary>
    private static OrderBoardRecord Open(Player player) =>
        Of(player) is { } board && board.OpenAt <= player.World.Now ? board : throw new Refusal((int)ERROR.ErrInvalidParam);

    private static JObject PayOrder(Player player, Form form)
    {
        OrderBoardRecord board = Open(player);
        // An unknown id and an order already done are refused alike, so no order pays twice.
        FruitOrder order = board.Orders.Find(order => order.Id == form.Number("id") && !order.IsDone) ?? throw new Refusal((int)ERROR.ErrInvalidParam);
        PropertyType fruit = s_fruits[order.Kind - 1];
        // Payment comes before the changes to the board, so that a refusal here leaves the order
        // open and the gifts counted as before.
        player.Pay(fruit, order.Count, ERROR.ErrPublicNotEnough);
        // Gifts are used up first: of 5 gifts an order for 3 leaves 2, and of 2 gifts it leaves 0.
        board.FromFriends[fruit] = Math.Max(0, board.FromFriends.GetValueOrDefault(fruit) - order.Count);
        order.IsDone = true;
        return new JObject
        {
            ["data"] = new JObject
            {
                ["num"] = player.Amount(fruit),
                ["tradeNum"] = FromFriends(player, fruit),
                ["rewards"] = player.Give([PrizeOf(player, order)]).ToJson(),
            },
        };
    }

    private static bool IsDone(OrderBoardRecord board) => board.Orders.TrueForAll(static order => order.IsDone);

    private static JObject PayBatch(Player player, Form form)
    {
        OrderBoardRecord board = Open(player);
        if (!IsDone(board))
            throw new Refusal((int)ERROR.ErrInvalidParam);
        // Has to come before Hang, which raises Batch and replaces the orders: the box belongs to
        // the batch just finished. The new orders are open and paused, so a repeated request is
        // refused.
        List<Reward> paid = player.Give(BatchPrize(player, board.Batch));
        // After the last ones the board stays closed for the rest of the event.
        Hang(player, board, board.Batch < Batches ? PauseSeconds : Events.Running(player, Id)!.Until - player.World.Now);
        return new JObject { ["data"] = new JObject { ["list"] = ToJson(player, board), ["rewards"] = paid.ToJson() } };
    }

    private static JObject EndPause(Player player, Form form)
    {
        OrderBoardRecord board = Of(player);
        // Only a pause between batches can be bought off. After the last batch OpenAt lies at the
        // end of the run, and the check on Batch keeps that wait from being sold.
        if (board.OpenAt <= player.World.Now || board.Batch > Batches)
            throw new Refusal((int)ERROR.ErrInvalidParam);
        player.Pay(PropertyType.Diamond, PausePrice, ERROR.ErrPublicNotEnough);
        board.OpenAt = player.World.Now;
        JObject data = Time(player, board);
        data["reward"] = new JObject
        {
            ["reward"] = new JArray(),
            ["amount"] = new JArray(new JObject { ["type"] = PropertyNames.Diamond, ["num"] = player.Amount(PropertyType.Diamond) }),
        };
        return new JObject { ["data"] = data };
    }
}
