/*
 * Lets players send spare cards to friends, within a limit per day, and keeps the news about it.
 * Ordinary cards go through Send, and gold cards through SendGold while their event runs. Both end
 * in Give, which checks the card and the friendship, counts the gift, takes the copy and calls
 * Move to put it into the other album. Move writes news for both sides and notifies the receiver.
 * CardGiftsRecord holds the news, the day's count and the gold cards of the current run.
 */
using System.Globalization;
using Newtonsoft.Json.Linq;
using Snoutkin.Protocol;

namespace Snoutkin.Server;

public sealed class CardNews
{
    /// <summary>
    /// Stays 0 in news of an expired wild card, and News lets such entries through by that.
    /// </summary>
    public long Friend { get; set; }
    public long Card { get; set; }
    public bool IsReceived { get; set; }

    /// <summary>The kind of wild card that ran out; none in news about friends.</summary>
    public PropertyType Expired { get; set; }

    /// <summary>Unix seconds.</summary>
    public long Time { get; set; }
}

public sealed class CardGiftsRecord
{
    /// <summary>The newest first.</summary>
    public List<CardNews> News { get; set; } = [];

    /// <summary>The day, counted since 1970, that the number belongs to.</summary>
    public long Day { get; set; }
    /// <summary>
    /// Holds only for the day beside it; CountOne sets it back at the first gift of another day.
    /// </summary>
    public int SentToday { get; set; }

    /// <summary>The gold cards that can be given in this run of the event.</summary>
    public int GoldRun { get; set; }
    /// <summary>
    /// Card ids chosen for the run in GoldRun. GoldCards fills them anew when the running event has
    /// another run number.
    /// </summary>
    public List<long> Gold { get; set; } = [];
}

/// <summary>Spare cards that friends give each other.</summary>
public sealed class CardGifts : IFeature
{
    /// <summary>While it runs, some gold cards can be given too.</summary>
    public const string GoldEvent = "guardCardLegendary";

    private const int MostNews = 30, GoldCardsAtOnce = 3;

    public void Register(Registry on)
    {
        on.Command<GuardCardSendReq, GuardCardSendRsp>(CMD.GameGuardCardSendReq, Send);
        on.Activity(ActivityPlace.Activity, static player => Events.Entry(player, GoldEvent));
        on.Command<GetGoldCardInfoReq, GetGoldCardInfoRsp>(CMD.GameGoldCardInfoReq, (player, _) => new GetGoldCardInfoRsp { Data = { GoldCards(player).Select(card => About(player, card)) } });
        on.Command<SendGoldCardReq, SendGoldCardRsp>(CMD.GameSendGoldCardReq, SendGold);
        on.Command<GuardCardMessageReq, GuardCardMessageRsp>(CMD.GameGuardCardMsgReq, (player, _) => News(player));
    }

    private static GuardCardSendRsp Send(Player player, GuardCardSendReq request)
    {
        CardRow card = CardTables.Find(player.World, request.CardID) ?? throw new Refusal((int)ERROR.ErrInvalidParam);
        // Gold cards are refused here even during their event, since they have a command of their
        // own.
        if (IsGold(card) || card.Row.CardType == GuardCardType.Diamond)
            throw new Refusal((int)ERROR.EDiamondCardCantTrade);
        // Throws if the gift is not allowed, so no thanks can come for a card that was not sent.
        Give(player, card, request.FUid);
        ThankFor(player, request.FUid);
        return new GuardCardSendRsp();
    }

    private static SendGoldCardRsp SendGold(Player player, SendGoldCardReq request)
    {
        // Looks only among the gold cards of this run. Without the event the list is empty, and
        // the request is refused like one for an unknown card.
        CardRow? card = GoldCards(player).Find(card => card.Id == request.CardID);
        if (card == null || !long.TryParse(request.ReceiveUID, CultureInfo.InvariantCulture, out long friend))
            throw new Refusal((int)ERROR.ErrInvalidParam);
        Give(player, card, friend);
        return new SendGoldCardRsp();
    }

    private static bool IsGold(CardRow card) => card.Row.CardType is GuardCardType.NormalGold or GuardCardType.RareGold;

    /// <summary>Others in each run of the event; a new island changes nothing about them.</summary>
    private static List<CardRow> GoldCards(Player player)
    {
        if (Events.Running(player, GoldEvent) is not { } running)
            return [];
        CardGiftsRecord record = player.Record<CardGiftsRecord>();
        if (record.GoldRun != running.Run)
        {
            List<CardRow> gold = CardTables.Reachable(player).FindAll(IsGold);
            record.GoldRun = running.Run;
            // Each run moves on by three places and wraps around: with 10 gold cards, run 2 has
            // places 6, 7, 8 and run 3 has 9, 0, 1. Taking no more than there are keeps a card
            // from coming twice, and with none at all the remainder is never computed.
            record.Gold = [.. Enumerable.Range(0, Math.Min(GoldCardsAtOnce, gold.Count)).Select(i => gold[(running.Run * GoldCardsAtOnce + i) % gold.Count].Id)];
        }
        // Ids that the tables no longer know drop out here.
        return [.. record.Gold.Select(id => CardTables.Find(player.World, id)).OfType<CardRow>()];
    }

    /// <summary>Whether others may give the card away.</summary>
    internal static bool CanBeGiven(Player player, CardRow card) =>
        IsGold(card) ? GoldCards(player).Exists(gold => gold.Id == card.Id) : card.Row.CardType != GuardCardType.Diamond;

    private static CardInfo About(Player player, CardRow card)
    {
        AlbumCard? owned = player.Record<CardsRecord>().Owned.GetValueOrDefault(card.Id);
        return new CardInfo
        {
            CardID = card.Id, GroupUnlock = true, CardUnlock = true, Total = owned?.Num ?? 0, Receive = owned?.Received ?? 0,
            SendLimit = LimitOf(player), SendTimes = player.Record<CardGiftsRecord>().SentToday,
        };
    }

    private static void Give(Player player, CardRow card, long friend)
    {
        AlbumCard? owned = player.Record<CardsRecord>().Owned.GetValueOrDefault(card.Id);
        // The receiver has to be on the sender's own list of friends, and CardRules.Spare decides
        // from the total and the received copies whether one can go.
        if (owned == null || CardRules.Spare(owned.Num, owned.Received) < 1 || !Friends.Of(player).Friends.Contains(friend))
            throw new Refusal((int)ERROR.ErrInvalidParam);
        // Comes before the copy is taken, because it throws when the day's limit is reached and
        // the album must then stay as it was.
        CountOne(player);
        owned.Num--;
        Move(player, player.World.Player(friend), card);
    }

    /// <summary>How many cards a player may send in a day.</summary>
    internal static long LimitOf(Player player) => Membership.Gifts(player, CardTables.Constants(player.World).SendLimit);

    private static void CountOne(Player player)
    {
        CardGiftsRecord record = player.Record<CardGiftsRecord>();
        long today = player.World.Day();
        if (record.Day != today)
            (record.Day, record.SentToday) = (today, 0);
        // With a limit of 5, the gift that finds 4 here still goes out and the next one is
        // refused.
        if (record.SentToday >= LimitOf(player))
            throw new Refusal((int)ERROR.ErrPublicSendLimit);
        record.SentToday++;
    }

    /// <summary>
    /// Does not take the card from the giver. Give has done so before, while a card sent by
    /// ThankFor costs the giver nothing and does not count towards a daily limit.
    /// </summary>
    private static void Move(Player from, Player to, CardRow card)
    {
        // Marked as a present, so the copy also raises the received count that CardRules.Spare
        // looks at.
        CardBoxes.Add(to, card, isPresent: true);
        Write(from, to.Uid, card, isReceived: false);
        Write(to, from.Uid, card, isReceived: true);
        to.World.Notify(to.Uid, new JObject { ["msgType"] = "guardCard", ["cardId"] = card.Id, ["fuid"] = from.Uid });
    }

    private static void Write(Player player, long friend, CardRow card, bool isReceived) =>
        Write(player, new CardNews { Friend = friend, Card = card.Id, IsReceived = isReceived, Time = player.World.Now });

    /// <summary>
    /// The time is handed in and may lie in the past, which is why entries are placed by time and
    /// not simply put in front.
    /// </summary>
    internal static void TellOfExpired(Player player, PropertyType wildCard, long time) => Write(player, new CardNews { Expired = wildCard, Time = time });

    private static void Write(Player player, CardNews entry)
    {
        List<CardNews> news = player.Record<CardGiftsRecord>().News;
        // Finds the first entry that is not newer. With times 50, 40, 30, an entry of 45 goes to
        // place 1; one older than all goes to the end.
        int older = news.FindIndex(other => other.Time <= entry.Time);
        news.Insert(older < 0 ? news.Count : older, entry);
        // One entry comes in at a time, so removing one is enough. In a full list, an entry older
        // than all the others is itself the one that goes.
        if (news.Count > MostNews)
            news.RemoveAt(MostNews);
    }

    /// <summary>Half of the other inhabitants have something to give in return.</summary>
    private static void ThankFor(Player player, long friend)
    {
        List<CardRow> simple = CardTables.Reachable(player).FindAll(card => card.Row.CardType is GuardCardType.NormalCard or GuardCardType.NormalWhite);
        // The present is drawn from what the player's own island has reached, not the friend's.
        if (Bots.IsActive(player.World.Player(friend)) && simple.Count > 0 && player.World.Dice.Next(2) == 0)
            Move(player.World.Player(friend), player, simple[player.World.Dice.Next(simple.Count)]);
    }

    /// <summary>Clients know the names of friends alone.</summary>
    private static GuardCardMessageRsp News(Player player)
    {
        // The result is dropped: the call is made for what it does to the player's state, and
        // comes before the news are read.
        WildCards.Of(player);
        return new GuardCardMessageRsp
        {
            List =
            {
                player.Record<CardGiftsRecord>().News.Where(news => news.Friend == 0 || Friends.Of(player).Friends.Contains(news.Friend)).Select(news => new GuardCardMessageItem
                {
                    FUid = news.Friend, CardId = news.Card, Time = player.World.Now - news.Time, PropType = news.Expired,
                    Type = news.Expired != PropertyType.Init ? GuardCardMsgType.Magic : news.IsReceived ? GuardCardMsgType.Receive : GuardCardMsgType.Send,
                }),
            },
        };
    }
}
