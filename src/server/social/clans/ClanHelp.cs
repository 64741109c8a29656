/*
 * Keeps the requests of clan members and fills them. Ask stores a request in the asker's own
 * record; gifts from members come through Send and those from bots through GiveFromClan, and both
 * end in Give, which counts the gift, hands it over and notes it. Bots give in a chain of timed
 * jobs started by Expect, and CatchUp adds overdue gifts when a player asks for the state. Since
 * requests lie with their askers, Open gathers them from all members.
 */
using Newtonsoft.Json.Linq;
using Snoutkin.Protocol;

namespace Snoutkin.Server;

/// <summary>Members ask for energy, cards and pieces, and give what others ask for.</summary>
public sealed class ClanHelp : IFeature
{
    private const int MostGifts = 50;
    private const int AlreadySent = 15061, NoSuchRequest = 15062, AskedTooOften = 15060;

    /// <summary>The others come by one after another.</summary>
    private static readonly TimeSpan s_firstWish = TimeSpan.FromSeconds(7), s_firstGiver = TimeSpan.FromSeconds(12), s_nextGiver = TimeSpan.FromSeconds(40);

    /// <summary>What can be asked for in each kind of help: the things whose stock the asker sees, and the word that notices use for them.</summary>
    private static readonly (ModuleType Module, PropertyType First, int Count, PropertyType Family)[] s_pieces =
    [
        (ModuleType.MagicTree, PropertyType.MagicTreeBaby1, 6, PropertyType.MagicTreeBaby),
        (ModuleType.Fruit, PropertyType.Fruit1, 4, PropertyType.Fruit),
        (ModuleType.Mining, PropertyType.MiningBaby1, 6, PropertyType.MiningBaby),
        (ModuleType.Piece, PropertyType.Piece1, 9, PropertyType.Piece),
    ];

    public void Register(Registry on)
    {
        on.Command<FamilySendInfoReq, FamilySendInfoRsp>(CMD.FamilySendInfoReq, static (player, _) => State(player));
        on.Command<FamilyHelpReq, FamilyHelpRsp>(CMD.FamilyHelpReq, Ask);
        on.Command<FamilyHelpInfoReq, FamilyHelpInfoRsp>(CMD.FamilyHelpInfoReq, Progress);
        on.Command<FamilySendReq, FamilySendRsp>(CMD.FamilySendReq, Send);
        on.Command<FamilySendMsgListReq, FamilySendMsgListRsp>(CMD.FamilySendMsgListReq, static (player, _) => Gifts(player));
    }

    /// <summary>
    /// Callers get a row or an exception, never null: a kind of help that the table doesn't list is
    /// refused as an invalid parameter.
    /// </summary>
    internal static SnoutkinFamilySendConfig Rules(World world, ModuleType module) =>
        world.Tables.Get<SnoutkinFamilySendConfigAry>("SnoutkinFamilySend").Ary.FirstOrDefault(row => row.Type == module) ?? throw new Refusal((int)ERROR.ErrInvalidParam);

    /// <summary>
    /// Tidies the record before handing it out: requests that end now or earlier are dropped, and
    /// the counts are cleared at the first access on another day. EnergyAsked stays, because its
    /// waiting time runs on across midnight. As a call can shorten Requests, a loop over that list
    /// which leads back here needs a copy.
    /// </summary>
    private static ClanHelpRecord Of(Player player)
    {
        ClanHelpRecord record = player.Record<ClanHelpRecord>();
        record.Requests.RemoveAll(request => request.Until <= player.World.Now);
        if (record.Day != player.World.Day())
        {
            record.Day = player.World.Day();
            record.Asked.Clear();
        }
        return record;
    }

    private static FamilySendInfoRsp State(Player player)
    {
        // The result isn't used; the call stands for the membership check, on which CatchUp relies
        // when it takes the player's clan for granted.
        Clans.LedBy(player, ClanRank.Member);
        ClanHelpRecord record = Of(player);
        // Overdue gifts are handed over first, so that the stock and the requests read afterwards
        // already include them.
        CatchUp(player, record);
        if (player.World.HasNeighbours)
            player.World.Later(s_firstWish, () => SomebodyAsks(new Clan(player.World, Clan.Of(player)?.Id ?? 0)));
        var reply = new FamilySendInfoRsp();
        foreach (SnoutkinFamilySendConfig row in player.World.Tables.Get<SnoutkinFamilySendConfigAry>("SnoutkinFamilySend").Ary)
        {
            var info = new FamilySendInfo { Type = row.Type, Limit = (int)row.HelpTimesLimit, Times = record.Asked.GetValueOrDefault(row.Type), HelpInterval = row.HelpInterval };
            if (row.Type == ModuleType.UserData)
                info.HelpTime = record.EnergyAsked;
            (_, PropertyType first, int count, _) = Array.Find(s_pieces, entry => entry.Module == row.Type);
            // Counts up from the first property, so the values of a family must follow each other
            // without gaps: Fruit gives four entries from Fruit1 on. Kinds without a row in
            // s_pieces, such as energy and cards, get the default entry with count 0 and so an
            // empty list.
            info.Infos.AddRange(Enumerable.Range(0, count).Select(i => new FamilyPropertyInfo { PropID = first + i, Number = player.Amount(first + i) }));
            reply.Infos.Add(info);
        }
        return reply;
    }

    private static FamilyHelpRsp Ask(Player player, FamilyHelpReq request)
    {
        Clan clan = Clans.LedBy(player, ClanRank.Member);
        SnoutkinFamilySendConfig rules = Rules(player.World, request.Type);
        ClanHelpRecord record = Of(player);
        long now = player.World.Now;
        int times = record.Asked.GetValueOrDefault(request.Type);
        // A limit of 0 means that there is none for the day. Energy must also wait for the
        // interval: asked at 1000 with an interval of 3600, it is refused until 4599 and allowed
        // again at 4600.
        if (rules.HelpTimesLimit > 0 && times >= rules.HelpTimesLimit || request.Type == ModuleType.UserData && record.EnergyAsked + rules.HelpInterval > now)
            throw new Refusal(AskedTooOften);
        // This comes before anything is counted, so a refused request uses up no attempt. The
        // number must be new among the asker's open requests, because Send and GiveFromClan find
        // the request by it.
        if (!IsAskable(player, request) || record.Requests.Exists(other => other.Id == request.MsgID))
            throw new Refusal((int)ERROR.ErrInvalidParam);
        record.Asked[request.Type] = times + 1;
        if (request.Type == ModuleType.UserData)
            record.EnergyAsked = now;
        record.Requests.Add(new ClanRequest
        {
            Id = request.MsgID, Module = request.Type, Property = request.PropID, Kind = request.ID, Created = now, Until = now + rules.HelpMsgExpire, Need = rules.HelpNumber,
        });
        Expect(player, clan, request.MsgID, s_firstGiver);
        return new FamilyHelpRsp { MsgID = request.MsgID, CreateTime = now, Expire = now + rules.HelpMsgExpire, HelpInterval = rules.HelpInterval };
    }

    /// <summary>
    /// A kind of help that nobody knows falls into the last case, where PieceOf finds no family and
    /// returns Init, so it is refused too.
    /// </summary>
    private static bool IsAskable(Player player, FamilyHelpReq request) => request.Type switch
    {
        ModuleType.UserData => request.PropID == PropertyType.Energy,
        ModuleType.GuardCard => request.PropID == PropertyType.GuardCard && CardTables.Reachable(player).Exists(card => card.Id == request.ID && CardGifts.CanBeGiven(player, card)),
        _ => PieceOf(request.Type, request.PropID, request.ID) != PropertyType.Init,
    };

    /// <summary>Clients name some pieces one by one, others by their family and a number.</summary>
    private static PropertyType PieceOf(ModuleType module, PropertyType property, long kind)
    {
        (_, PropertyType first, int count, PropertyType family) = Array.Find(s_pieces, entry => entry.Module == module);
        // Both ways of naming lead to the same index: the family Fruit with number 3 gives 2, and
        // so does Fruit1 + 2 by itself.
        long index = property == family ? kind - 1 : property - first;
        // The range is checked on the long before the cast, so a negative or huge number from the
        // client becomes Init and not some neighbouring property. For an unknown module the count
        // is 0 and no index passes.
        return index >= 0 && index < count ? first + (int)index : PropertyType.Init;
    }

    /// <summary>One of the other members needs energy, unless somebody is asking already.</summary>
    public static void SomebodyAsks(Clan clan)
    {
        World world = clan.World;
        List<Player> others = Bots.Active(world, clan.Record.Members.Keys);
        // Of drops what has expired, so a wish that nobody fills holds back new ones only until
        // its end.
        if (others.Count == 0 || others.Exists(static one => Of(one).Requests.Exists(static wish => wish.Got < wish.Need)))
            return;
        Player bot = others[world.Dice.Next(others.Count)];
        SnoutkinFamilySendConfig rules = Rules(world, ModuleType.UserData);
        // No client makes a number here, so it is built from the time and the last three digits of
        // the bot's uid: time 1700000000 and uid 90012 give 1700000000012. The wish skips the
        // checks and counts of Ask.
        var wish = new ClanRequest
        {
            Id = world.Now * 1000 + bot.Uid % 1000, Module = ModuleType.UserData, Property = PropertyType.Energy,
            Created = world.Now, Until = world.Now + rules.HelpMsgExpire, Need = rules.HelpNumber,
        };
        Of(bot).Requests.Add(wish);
        // The message carries the wish's number, and Send looks that number up in the bot's
        // record, so the wish has to be stored as well as announced.
        world.Say(bot.Uid, clan.Room, "", Message(bot, wish));
    }

    /// <summary>What members still ask for, as it hangs on a message of the clan's room.</summary>
    internal static List<(long Asker, long Since, JObject Message)> Open(Clan clan) =>
        [.. clan.Record.Members.Keys.Select(clan.World.Player)
            .SelectMany(static member => Of(member).Requests.Where(static wish => wish.Got < wish.Need).Select(wish => (member.Uid, wish.Created, Message(member, wish))))
            .OrderBy(static wish => wish.Created)];

    /// <summary>
    /// For pieces, skinId is the Sid of the puzzle event running for the asker, or null when none
    /// runs; other kinds get 0.
    /// </summary>
    private static JObject Message(Player asker, ClanRequest wish) => new()
    {
        ["ExtraChatType"] = 1, ["msgId"] = wish.Id, ["expire"] = wish.Until, ["propertyName"] = PropertyNames.GetPropertyName(wish.Property), ["subKey"] = wish.Kind, ["num"] = 1,
        ["recv"] = wish.Got, ["need"] = wish.Need, ["moduleType"] = (int)wish.Module,
        ["skinId"] = wish.Module == ModuleType.Piece ? Events.Running(asker, Puzzle.Id)?.Sid : 0,
    };

    private static FamilyHelpInfoRsp Progress(Player player, FamilyHelpInfoReq request)
    {
        Clan clan = Clans.LedBy(player, ClanRank.Member);
        var reply = new FamilyHelpInfoRsp();
        // Texts that aren't numbers and uids outside the clan are passed over without an error, so
        // one bad entry doesn't spoil the whole answer. A text given twice is answered once.
        foreach (string text in request.HelpList.Distinct())
            if (long.TryParse(text, out long uid) && clan.Member(uid) != null)
                reply.List.AddRange(Of(player.World.Player(uid)).Requests.Select(entry => new HelpMsgInfo
                {
                    MsgID = entry.Id, HelpUID = text, Send = entry.Got, Need = entry.Need, Have = entry.Got, Expire = entry.Until, CreateTime = entry.Created,
                    SendList = { entry.Givers.Select(static giver => giver.ToString()) },
                }));
        return reply;
    }

    private static FamilySendRsp Send(Player player, FamilySendReq request)
    {
        Clan clan = Clans.LedBy(player, ClanRank.Member);
        // Nobody can fill a request of their own, and the asker must belong to the giver's clan.
        if (!long.TryParse(request.HelpUID, out long asker) || asker == player.Uid || clan.Member(asker) == null)
            throw new Refusal((int)ERROR.ErrInvalidParam);
        // Unknown, expired and filled requests look the same to the giver, as Of has already
        // removed the expired ones.
        if (Of(player.World.Player(asker)).Requests.Find(entry => entry.Id == request.MsgID) is not { } wish || wish.Got >= wish.Need)
            throw new Refusal(NoSuchRequest);
        if (wish.Givers.Contains(player.Uid))
            throw new Refusal(AlreadySent);
        // The giver pays before anything is handed over: if this throws, neither the request nor
        // the asker has changed.
        TakeFrom(player, wish, Rules(player.World, wish.Module).SendNumber);
        Give(player, player.World.Player(asker), wish);
        return new FamilySendRsp();
    }

    /// <summary>Energy for others comes out of nowhere; everything else the giver must have.</summary>
    private static void TakeFrom(Player player, ClanRequest wish, long amount)
    {
        if (wish.Module == ModuleType.UserData)
            return;
        if (wish.Module != ModuleType.GuardCard)
        {
            // Ask accepts a wish for a piece only if PieceOf can resolve it, so the stored wish
            // leads to a real piece here.
            player.Pay(PieceOf(wish.Module, wish.Property, wish.Kind), amount, ERROR.ErrPublicNotEnough);
            return;
        }
        // The last copy stays in the album.
        if (player.Record<CardsRecord>().Owned.GetValueOrDefault(wish.Kind) is not { Num: > 1 } card)
            throw new Refusal((int)ERROR.ErrPublicNotEnough);
        card.Num--;
    }

    /// <summary>
    /// Shared by members and bots. It takes nothing from the giver and doesn't check whether the
    /// wish is still open; callers do both where needed.
    /// </summary>
    private static void Give(Player giver, Player asker, ClanRequest wish)
    {
        World world = giver.World;
        long amount = Rules(world, wish.Module).SendNumber;
        // Got grows by the amount sent, not by one for each giver. With a need of 5 and 2 for each
        // gift, the third gift closes the wish at 6.
        wish.Got += amount;
        wish.Givers.Add(giver.Uid);
        // What the notice will name. Energy and cards keep the wish's own property and kind;
        // pieces are renamed below.
        PropertyType told = wish.Property;
        long kind = wish.Kind;
        if (wish.Module == ModuleType.GuardCard)
            CardBoxes.Add(asker, CardTables.Find(world, wish.Kind)!, isPresent: true);
        else if (wish.Module == ModuleType.UserData)
            asker.Give(PropertyType.Energy, amount);
        else
        {
            PropertyType piece = PieceOf(wish.Module, wish.Property, wish.Kind);
            (_, PropertyType first, _, told) = Array.Find(s_pieces, entry => entry.Module == wish.Module);
            // Turns the piece back into its family and a number from 1, however the client asked:
            // Fruit1 + 2 is told as Fruit with number 3.
            kind = piece - first + 1;
            asker.Give(piece, amount);
        }
        Clan.Of(giver)?.Earn(giver.Uid, amount);
        Remember(giver, asker, wish, amount);
        world.Notify(asker.Uid, new JObject
        {
            ["msgType"] = "10000",
            ["module"] = (int)wish.Module,
            ["item"] = new JObject { ["propID"] = (int)told, ["id"] = kind, ["incr"] = amount },
            ["trade"] = new JObject { ["helpMsgID"] = wish.Id },
        });
    }

    /// <summary>
    /// Giver and asker each get their own entry, so both can see the gift in their lists.
    /// </summary>
    private static void Remember(Player giver, Player asker, ClanRequest wish, long amount)
    {
        foreach (Player one in (Player[])[giver, asker])
        {
            // Bots keep no list of gifts.
            if (Bots.IsBot(one.Uid))
                continue;
            List<ClanGift> gifts = one.Record<ClanHelpRecord>().Gifts;
            gifts.Insert(0, new ClanGift { From = giver.Uid, To = asker.Uid, Property = wish.Property, Kind = wish.Kind, Amount = amount, Time = giver.World.Now });
            // Entries come in one at a time and at the front, so removing the one at index 50
            // drops the oldest and keeps the list at 50.
            if (gifts.Count > MostGifts)
                gifts.RemoveAt(MostGifts);
        }
    }

    /// <summary>
    /// Each job plans the next one only after a gift that leaves the wish open, so the chain ends
    /// by itself once the wish is filled or gone or no giver is left. The first gift comes after 12
    /// seconds, the others 40 seconds apart.
    /// </summary>
    private static void Expect(Player asker, Clan clan, long request, TimeSpan after) => asker.World.Later(after, () =>
    {
        if (GiveFromClan(asker, clan, request))
            Expect(asker, clan, request, s_nextGiver);
    });

    /// <returns>Whether more is needed, and there is somebody left to give it.</returns>
    private static bool GiveFromClan(Player asker, Clan clan, long request)
    {
        clan = new Clan(asker.World, clan.Id);
        // Time has passed since the job was planned: the wish may have been filled or have
        // expired, and the asker may have left the clan. Each of these ends the chain.
        ClanRequest? wish = Of(asker).Requests.Find(entry => entry.Id == request);
        if (wish == null || wish.Got >= wish.Need || clan.Member(asker.Uid) == null)
            return false;
        // Earlier givers are left out, so a bot gives only once for each wish, just as Send
        // demands of members.
        List<Player> willing = Bots.Active(asker.World, clan.Record.Members.Keys.Where(uid => !wish.Givers.Contains(uid)));
        if (willing.Count == 0)
            return false;
        Give(willing[asker.World.Dice.Next(willing.Count)], asker, wish);
        return wish.Got < wish.Need;
    }

    /// <summary>What the others have given while the program was off.</summary>
    private static void CatchUp(Player player, ClanHelpRecord record)
    {
        Clan clan = Clan.Of(player)!;
        // Loops over a copy, because GiveFromClan calls Of, which may remove expired requests from
        // this very list.
        foreach (ClanRequest wish in record.Requests.ToList())
        {
            // A wish made 132 seconds ago gives (132 - 12) / 40 = 3, so gifts are added until it
            // has 2 givers, members included. Up to an age of 52 seconds nothing is added here.
            double due = (player.World.Now - wish.Created - s_firstGiver.TotalSeconds) / s_nextGiver.TotalSeconds;
            while (wish.Givers.Count < due - 1 && GiveFromClan(player, clan, wish.Id))
            {
            }
        }
    }

    /// <summary>
    /// Reads the record without going through Of, since gifts neither expire nor belong to a day.
    /// </summary>
    private static FamilySendMsgListRsp Gifts(Player player)
    {
        var reply = new FamilySendMsgListRsp();
        reply.Msgs.AddRange(player.Record<ClanHelpRecord>().Gifts.Select(gift => new FamilyMemberSendMsgDetail
        {
            Sender = Trader(player.World.Player(gift.From)), Receiver = Trader(player.World.Player(gift.To)),
            PropID = gift.Property, ID = gift.Kind, SendNum = gift.Amount, SendTime = gift.Time,
        }));
        return reply;
    }

    private static FamilyTraderDetail Trader(Player player)
    {
        AccountRecord account = player.Record<AccountRecord>();
        return new FamilyTraderDetail { UID = player.Uid.ToString(), Name = account.Name, Avatar = $"head/{account.Picture}", AvatarFrame = account.Frame };
    }
}
