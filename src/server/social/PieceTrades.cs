/*
 * Lets friends give and swap pieces of three kinds: mine, puzzle and fruits. Commands and forms
 * pick a Kind and go to Give, Offer, Answer or List. Begin checks the trade, takes the piece from
 * the purse and has Keep enter it with both players; a gift is then done, while an offer stays
 * open until End writes its status and pays out the piece. Bots own nothing here: Thank and Settle
 * play their part after a delay, and Visit lets them make offers of their own. There is no clock
 * for old offers, which are closed when Settle next runs.
 */
using Newtonsoft.Json.Linq;
using Snoutkin.Protocol;

namespace Snoutkin.Server;

/// <summary>A gift between two players, or an offer to swap. Both keep it.</summary>
public sealed class PieceTrade
{
    /// <summary>
    /// Higher than the ids in both players' lists when made, but other pairs may use the same
    /// number; From is needed to tell them apart.
    /// </summary>
    public long Id { get; set; }
    public long From { get; set; }
    public long To { get; set; }
    public PropertyType Given { get; set; }

    /// <summary>None for a gift.</summary>
    public PropertyType Wanted { get; set; }
    /// <summary>
    /// Unix seconds; the bots' thinking time and the end of the offer are both counted from here.
    /// </summary>
    public long Made { get; set; }
    /// <summary>
    /// Init until End sets Agree or Refuse. Gifts do not pass through End and keep Init.
    /// </summary>
    public UserMsgStatus Status { get; set; }
    /// <summary>
    /// A gift is never open, whatever its status, so Settle, Part and Answer pass it by and Keep
    /// may drop it.
    /// </summary>
    public bool IsOpen => Wanted != PropertyType.Init && Status == UserMsgStatus.Init;
}

public sealed class PieceTradesRecord
{
    public List<PieceTrade> Trades { get; set; } = [];

    /// <summary>Unix seconds from which on a friend may ask for something again.</summary>
    public long NextVisit { get; set; }
}

/// <summary>
/// Friends give each other pieces of the mine and of the puzzle, and fruits, and swap them. What is offered leaves the purse at once
/// and comes back when nobody wants it.
/// </summary>
public sealed class PieceTrades : IFeature
{
    /// <summary>
    /// In seconds. Clients get the same number as ValidTime, so both sides must agree on it.
    /// </summary>
    private const long Lasts = 86400;
    /// <summary>
    /// A goal rather than a hard limit, as open offers are not dropped to reach it.
    /// </summary>
    private const int Kept = 40;
    private const int BetweenVisits = 3 * 3600;
    /// <summary>
    /// Used twice: as the delay before a bot acts, and in Settle as the least age of an offer it
    /// may answer.
    /// </summary>
    private static readonly TimeSpan s_thinking = TimeSpan.FromSeconds(8);

    /// <summary>
    /// A kind is a run of Count consecutive PropertyType values from First. Renew brings the
    /// player's event state up to date and has to run before pieces are counted or handed over.
    /// </summary>
    private sealed record Kind(string Event, string Push, PropertyType First, int Count, Action<Player> Renew)
    {
        public bool Has(PropertyType type) => type >= First && type < First + Count;
        /// <summary>
        /// Counts from 1: First gives "1". A type outside the kind, such as the Wanted of a gift,
        /// gives an empty text.
        /// </summary>
        public string NumberOf(PropertyType type) => Has(type) ? $"{type - First + 1}" : "";
        /// <summary>
        /// The clamp leaves one step on either side, so wrong numbers stay wrong and do not turn
        /// into a real piece. With four fruits, 1 gives First and 4 gives First + 3, while 0 gives
        /// First - 1 and 99 gives First + 4, both of which Has rejects.
        /// </summary>
        public PropertyType Of(Form form, string name) => First + (int)Math.Clamp(form.Number(name), 0, Count + 1) - 1;
    }

    private static readonly Kind s_mine = new(CoinMiner.Id, "mining_trade_", PropertyType.MiningBaby1, 6, static player => CoinMiner.Renew(player));
    private static readonly Kind s_puzzle = new(Puzzle.Id, "common_trade_", PropertyType.Piece1, 9, static player => Puzzle.Of(player));
    private static readonly Kind s_fruit = new(OrderBoard.Id, "trade_", PropertyType.Fruit1, 4, OrderBoard.Renew);

    public void Register(Registry on)
    {
        on.Command<GameMiningSendReq, GameMiningSendRsp>(CMD.GameMiningSendReq, static (player, request) =>
        {
            Give(player, s_mine, request.FUid, request.PropId);
            return new GameMiningSendRsp();
        });
        on.Command<GameMiningExchangeReq, GameMiningExchangeRsp>(CMD.GameMiningExchangeReq, static (player, request) =>
        {
            Offer(player, s_mine, request.FUid, request.PropId, request.ExpId);
            return new GameMiningExchangeRsp();
        });
        on.Command<GameMiningOperateReq, GameMiningOperateRsp>(CMD.GameMiningOperateReq, static (player, request) =>
        {
            Answer(player, s_mine, request.MsgID, request.State);
            return new GameMiningOperateRsp();
        });
        // Asking for the list also settles offers that are due, so it can change purses.
        on.Command<GameMiningMsgReq, GameMiningMsgRsp>(CMD.GameMiningMsgReq, static (player, _) => new GameMiningMsgRsp { List = { List(player, s_mine) } });

        on.Command<GameSendReq, GameSendRsp>(CMD.GameTradeSendReq, static (player, request) =>
        {
            Give(player, Of(request.Scene), request.FUid, request.PropId);
            return new GameSendRsp();
        });
        on.Command<GameExchangeReq, GameExchangeRsp>(CMD.GameTradeExchangeReq, static (player, request) =>
        {
            Offer(player, Of(request.Scene), request.FUid, request.PropId, request.ExpId);
            return new GameExchangeRsp();
        });
        on.Command<GameOperateReq, GameOperateRsp>(CMD.GameTradeOperateReq, static (player, request) =>
        {
            Answer(player, Of(request.Scene), request.MsgID, request.State);
            return new GameOperateRsp();
        });
        on.Command<GameMsgReq, GameMsgRsp>(CMD.GameTradeMsgReq, static (player, request) => new GameMsgRsp { List = { List(player, Of(request.Scene)) } });
        on.Command<GamePieceFriendReq, GamePieceFriendRsp>(CMD.GamePieceFriendReq, static (player, _) => new GamePieceFriendRsp
        {
            Friends = { Friends.Of(player).Friends.Where(uid => Events.TakesPart(player.World.Player(uid), Puzzle.Id)).Select(static uid => $"{uid}") },
        });

        on.LoginReply(static (player, _) =>
        {
            World world = player.World;
            // Comes 60 to 299 seconds after the login. The player is looked up by uid when the
            // time has come.
            if (world.HasNeighbours)
                world.Later(TimeSpan.FromSeconds(world.Dice.Next(60, 300)), () => Visit(world.Player(player.Uid)));
        });

        on.Form(URLs.TradeRequestSend, static (player, form) =>
        {
            Give(player, Of(form), form.Text("fuid"), s_fruit.Of(form, "param"));
            return [];
        });
        on.Form(URLs.TradeRequestExchange, static (player, form) =>
        {
            Offer(player, Of(form), form.Text("fuid"), s_fruit.Of(form, "srcParam"), s_fruit.Of(form, "dstParam"));
            return [];
        });
        on.Form(URLs.TradeResponseExchange, static (player, form) =>
        {
            // The cast accepts numbers that the enum does not have; Answer checks for them.
            Answer(player, Of(form), form.Number("msgID"), (TradeOperateType)form.Number("state", -1));
            return [];
        });
        on.Form(URLs.TradeSystemMsg, static (player, _) => new JObject
        {
            ["list"] = new JArray(List(player, s_fruit).Select(static item => new JObject
            {
                ["MsgID"] = item.MsgID, ["ModName"] = item.ModName, ["MsgType"] = (int)item.MsgType, ["CreateTime"] = item.CreateTime,
                ["ValidTime"] = item.ValidTime, ["UID"] = item.UID, ["FUID"] = item.FUID, ["SrcParam"] = item.SrcParam, ["DstParam"] = item.DstParam,
                ["Status"] = (int)item.Status,
            })),
        });
    }

    private static Kind Of(Form form) => form.Text("modName") == s_fruit.Event ? s_fruit : throw new Refusal((int)ERROR.ErrInvalidParam);

    /// <summary>
    /// The shared commands serve the puzzle alone; the mine has its own, and fruits come by form.
    /// </summary>
    private static Kind Of(TradeScene scene) => scene == TradeScene.Piece ? s_puzzle : throw new Refusal((int)ERROR.ErrInvalidParam);

    /// <summary>Takes the piece out of the player's purse.</summary>
    private static PieceTrade Begin(Player player, Kind kind, string friend, PropertyType given, PropertyType wanted)
    {
        // Everything that can be refused is checked before Take, so a refused trade costs nothing.
        // The friend must be in the player's own list, and a swap of a piece for itself is turned
        // down.
        if (!long.TryParse(friend, out long uid) || !Friends.Of(player).Friends.Contains(uid) || !kind.Has(given) || given == wanted)
            throw new Refusal((int)ERROR.ErrInvalidParam);
        Player other = player.World.Player(uid);
        Events.Require(player, kind.Event);
        if (!Events.TakesPart(other, kind.Event))
            throw new Refusal((int)ERROR.ErrActivityHasExpired);
        // Paid before it is entered: if the purse lacks the piece, Take throws and no trade is
        // left behind.
        Take(player, kind, given);
        return Keep(player, other, given, wanted);
    }

    /// <summary>Fruits that were a gift are not passed on, and what magic made stays.</summary>
    private static long Spare(Player player, Kind kind, PropertyType piece)
    {
        int number = piece - kind.First + 1;
        // Three fruits of which two were gifts leave 3 - 2 = 1 to spare. A puzzle piece made by
        // magic holds back one until it is placed: one such piece leaves 0, two leave 1.
        long stays = kind == s_fruit ? OrderBoard.FromFriends(player, piece)
            : kind == s_puzzle && Puzzle.Of(player) is { } puzzle && puzzle.ByMagic.Contains(number) && !puzzle.Placed.Contains(number) ? 1 : 0;
        return player.Amount(piece) - stays;
    }

    /// <summary>A friend asks for what the player has more than once, and offers what is missing.</summary>
    public static void Visit(Player player)
    {
        PieceTradesRecord record = player.Record<PieceTradesRecord>();
        List<Player> friends = Bots.Active(player.World, Friends.Of(player).Friends);
        // Needs the pause to be over and at least one active bot among the friends.
        if (player.World.Now < record.NextVisit || friends.Count == 0)
            return;
        // Tried in this order; the first running kind with both a spare and a missing piece makes
        // the offer and ends the visit.
        foreach (Kind kind in new[] { s_fruit, s_puzzle, s_mine }.Where(kind => Events.Running(player, kind.Event) != null))
        {
            kind.Renew(player);
            PropertyType[] pieces = [.. Enumerable.Range(0, kind.Count).Select(number => kind.First + number)];
            // More than one to spare, so that the player still has one after the swap. If none is
            // found, the enum's default comes back, which is tested as Init below.
            PropertyType wanted = pieces.FirstOrDefault(piece => Spare(player, kind, piece) > 1);
            // A puzzle piece already placed is not missing, though the purse holds none.
            PropertyType missing = pieces.FirstOrDefault(piece => player.Amount(piece) == 0
                && !(kind == s_puzzle && Puzzle.Of(player)!.Placed.Contains(piece - kind.First + 1)));
            if (wanted == PropertyType.Init || missing == PropertyType.Init)
                continue;
            // Set when an offer is really made; a visit that finds nothing to swap does not start
            // the pause.
            record.NextVisit = player.World.Now + BetweenVisits;
            // Goes to Keep without Begin, because the bot pays nothing: the missing piece comes
            // into being when the player agrees.
            Tell(player, kind, "exchange", Keep(friends[player.World.Dice.Next(friends.Count)], player, missing, wanted));
            return;
        }
    }

    private static void Take(Player player, Kind kind, PropertyType piece)
    {
        kind.Renew(player);
        // Pay alone would look at the whole amount; Spare leaves out what must stay.
        if (Spare(player, kind, piece) < 1)
            throw new Refusal((int)ERROR.ErrPublicNotEnough);
        player.Pay(piece, 1, ERROR.ErrPublicNotEnough);
    }

    private static PieceTrade Keep(Player from, Player to, PropertyType given, PropertyType wanted)
    {
        // Highest id of both lists plus one: 7 and 12 give 13, and two empty lists give 0 + 1 = 1.
        long last = new[] { from, to }.SelectMany(static player => player.Record<PieceTradesRecord>().Trades).Select(static trade => trade.Id).DefaultIfEmpty().Max();
        var trade = new PieceTrade { Id = last + 1, From = from.Uid, To = to.Uid, Given = given, Wanted = wanted, Made = from.World.Now };
        foreach (Player player in new[] { from, to })
        {
            List<PieceTrade> trades = player.Record<PieceTradesRecord>().Trades;
            trades.Add(trade);
            // Drops the first entry that is not open. An open offer must stay, since End finds it
            // here to give the piece back.
            if (trades.Count > Kept && trades.Find(static old => !old.IsOpen) is { } oldest)
                trades.Remove(oldest);
        }
        return trade;
    }

    private static void Give(Player player, Kind kind, string friend, PropertyType piece)
    {
        PieceTrade trade = Begin(player, kind, friend, piece, PropertyType.Init);
        Player other = player.World.Player(trade.To);
        // A bot does not receive the gift; it answers through Thank after eight seconds. A real
        // player has the piece at once and need not agree.
        if (Bots.IsBot(trade.To))
        {
            player.World.Later(s_thinking, () => Thank(player.World.Player(trade.From), other, kind, trade));
            return;
        }
        Receive(other, kind, piece, player.Uid);
        Tell(other, kind, "send", trade);
    }

    /// <param name="friend">None when the player's own piece comes back.</param>
    private static void Receive(Player player, Kind kind, PropertyType piece, long? friend)
    {
        kind.Renew(player);
        player.Give(piece, 1);
        // Counting a fruit as a gift makes it stay with the player, see Spare. That holds for
        // swapped fruits too, but not for the player's own fruit coming back, which can be offered
        // again.
        if (kind == s_fruit && friend is { } uid)
            OrderBoard.CountGift(player, piece, uid);
    }

    /// <summary>Inhabitants give something back, or would like to swap.</summary>
    private static void Thank(Player player, Player friend, Kind kind, PieceTrade gift)
    {
        // Asked again because the event may have ended, or the friend gone, during the delay.
        if (Events.Running(player, kind.Event) == null || !Bots.IsActive(friend))
            return;
        // Steps on by 1 to Count - 1 places, so the answer is never the piece that was given. For
        // the third of four fruits, index 2, the dice 0, 1 and 2 lead to the indexes 3, 0 and 1.
        PropertyType piece = kind.First + ((gift.Given - kind.First) + 1 + player.World.Dice.Next(kind.Count - 1)) % kind.Count;
        // Changes every two ids: 2 and 3 bring an offer, 4 and 5 a gift, 6 and 7 an offer again.
        bool isOffer = gift.Id / 2 % 2 == 1;
        // The offer asks for another piece like the one just given.
        PieceTrade trade = Keep(friend, player, piece, isOffer ? gift.Given : PropertyType.Init);
        if (!isOffer)
            Receive(player, kind, piece, friend.Uid);
        Tell(player, kind, isOffer ? "exchange" : "send", trade);
    }

    private static void Offer(Player player, Kind kind, string friend, PropertyType given, PropertyType wanted)
    {
        // Begin checks the given piece alone, as a gift has no wanted one.
        if (!kind.Has(wanted))
            throw new Refusal((int)ERROR.ErrInvalidParam);
        PieceTrade trade = Begin(player, kind, friend, given, wanted);
        // A bot's answer is left to Settle, which finds the offer old enough by then; a real
        // player is told and replies through Answer.
        if (Bots.IsBot(trade.To))
            player.World.Later(s_thinking, () => Settle(player.World.Player(trade.From), kind));
        else
            Tell(player.World.Player(trade.To), kind, "exchange", trade);
    }

    private static void Answer(Player player, Kind kind, long id, TradeOperateType answer)
    {
        if (!Enum.IsDefined(answer))
            throw new Refusal((int)ERROR.ErrInvalidParam);
        // Runs first, so that an offer a day old is closed and cannot be accepted below.
        Settle(player, kind);
        // Cancel belongs to who made the offer, the other answers to who received it; the search
        // below checks the matching side.
        bool isOwn = answer == TradeOperateType.Cancel;
        if (player.Record<PieceTradesRecord>().Trades.Find(trade => trade.Id == id && kind.Has(trade.Given) && (isOwn ? trade.From : trade.To) == player.Uid) is not { IsOpen: true } open)
            throw new Refusal((int)ERROR.ErrInvalidParam);
        if (answer == TradeOperateType.Agree)
        {
            // Throws when the player cannot spare the wanted piece. Nothing has been handed over
            // then, and the offer stays open.
            Take(player, kind, open.Wanted);
            Receive(player, kind, open.Given, open.From);
        }
        // Who cancels gets the piece back without a notice; after another answer, the one who
        // offered is told.
        End(player.World, kind, open, answer == TradeOperateType.Agree, isTold: !isOwn);
    }

    /// <summary>The one who offered gets the wanted piece, or the own one back.</summary>
    private static void End(World world, Kind kind, PieceTrade trade, bool isAgreed, bool isTold)
    {
        // Sets the status in both lists, each searched for its own entry, so they stay equal even
        // if the two are separate objects. From is compared as well because ids repeat between
        // pairs.
        foreach (long uid in new[] { trade.From, trade.To })
            if (world.Player(uid).Record<PieceTradesRecord>().Trades.Find(own => own.Id == trade.Id && own.From == trade.From) is { } own)
                own.Status = isAgreed ? UserMsgStatus.Agree : UserMsgStatus.Refuse;
        // A bot paid nothing for its offer, so it gets nothing back and needs no notice.
        if (Bots.IsBot(trade.From))
            return;
        Player player = world.Player(trade.From);
        // Without a friend the returned piece does not count as a gift.
        Receive(player, kind, isAgreed ? trade.Wanted : trade.Given, isAgreed ? trade.To : null);
        if (isTold)
            Tell(player, kind, isAgreed ? "agree" : "refuse", trade);
    }

    /// <summary>With a friendship go the offers that are open.</summary>
    internal static void Part(Player one, Player other)
    {
        // The list is fixed before End changes the statuses that the filter reads. A kind is
        // always found, because trades are made with a Given from one of the three.
        foreach (PieceTrade trade in one.Record<PieceTradesRecord>().Trades.Where(trade => trade.IsOpen && (trade.From == other.Uid || trade.To == other.Uid)).ToList())
            End(one.World, Array.Find([s_mine, s_puzzle, s_fruit], kind => kind.Has(trade.Given))!, trade, isAgreed: false, isTold: true);
    }

    /// <summary>Inhabitants answer after a moment, and mostly agree; what is a day old is over.</summary>
    private static void Settle(Player player, Kind kind)
    {
        // Age goes first: an offer made at 100 is refused from 86500 on, even if a bot could still
        // answer. Before that, an active bot answers from 108 on and refuses when the id is a
        // multiple of 4, such as 4 or 8, but agrees to 5, 6 and 7.
        long now = player.World.Now;
        foreach (PieceTrade trade in player.Record<PieceTradesRecord>().Trades.Where(trade => trade.IsOpen && kind.Has(trade.Given)).ToList())
            if (now >= trade.Made + Lasts)
                End(player.World, kind, trade, isAgreed: false, isTold: true);
            else if (Bots.IsActive(player.World.Player(trade.To)) && now >= trade.Made + (long)s_thinking.TotalSeconds)
                End(player.World, kind, trade, isAgreed: trade.Id % 4 != 0, isTold: true);
    }

    /// <summary>Notices about fruits count the kinds from 1.</summary>
    private static void Tell(Player player, Kind kind, string what, PieceTrade trade) => player.World.Notify(player.Uid, new JObject
    {
        ["msgType"] = kind.Push + what,
        ["params"] = kind == s_fruit
            ? new JArray(trade.From, trade.To, trade.Given - kind.First + 1, kind.Has(trade.Wanted) ? trade.Wanted - kind.First + 1 : 0, (int)trade.Status)
            : new JArray(trade.From, trade.To, (int)trade.Given, (int)trade.Wanted),
        ["modName"] = kind.Event,
    });

    /// <summary>Clients know the names of friends alone.</summary>
    private static IEnumerable<UserMsgItem> List(Player player, Kind kind)
    {
        // Settled before the query, so that the list shows the new statuses.
        Settle(player, kind);
        List<long> friends = Friends.Of(player).Friends;
        // Trades with a former friend stay in the record but are not shown. The query runs when
        // the caller goes through it, not here.
        return player.Record<PieceTradesRecord>().Trades.Where(trade => kind.Has(trade.Given) && (friends.Contains(trade.From) || friends.Contains(trade.To))).Select(trade => new UserMsgItem
        {
            ModName = kind.Event, MsgID = trade.Id, MsgType = trade.Wanted == PropertyType.Init ? UserMsgType.Send : UserMsgType.Exchange,
            CreateTime = trade.Made, ValidTime = Lasts, UID = $"{trade.From}", FUID = $"{trade.To}",
            SrcParam = kind.NumberOf(trade.Given), DstParam = kind.NumberOf(trade.Wanted), Status = trade.Status,
        });
    }
}
