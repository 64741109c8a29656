using Newtonsoft.Json.Linq;
using Tarnwick.Com.Orbelle.Proto;

namespace Snoutkin.Server;

public sealed class CardNews
{
    public long Friend { get; set; }
    public long Card { get; set; }
    public bool IsReceived { get; set; }

    /// <summary>Unix seconds.</summary>
    public long Time { get; set; }
}

public sealed class CardGiftsRecord
{
    /// <summary>The newest first.</summary>
    public List<CardNews> News { get; set; } = [];

    /// <summary>The day, counted since 1970, that the number belongs to.</summary>
    public long Day { get; set; }
    public int SentToday { get; set; }
}

/// <summary>Spare cards that friends give each other.</summary>
public sealed class CardGifts : IFeature
{
    private const int MostNews = 30;

    public void Register(Registry on)
    {
        on.Command<GuardCardSendReq, GuardCardSendRsp>(CMD.GameGuardCardSendReq, Send);
        on.Command<GuardCardMessageReq, GuardCardMessageRsp>(CMD.GameGuardCardMsgReq, (player, _) => News(player));
    }

    private static GuardCardSendRsp Send(Player player, GuardCardSendReq request)
    {
        CardRow card = CardTables.Find(player.World, request.CardID) ?? throw new Refusal((int)ERROR.ErrInvalidParam);
        AlbumCard? owned = player.Record<CardsRecord>().Owned.GetValueOrDefault(card.Id);
        // One copy stays, and what was received is not passed on.
        if (owned == null || owned.Num - Math.Max(1, owned.Received) < 1 || !Friends.Of(player).Friends.Contains(request.FUid))
            throw new Refusal((int)ERROR.ErrInvalidParam);
        if (card.Row.CardType is GuardCardType.NormalGold or GuardCardType.RareGold or GuardCardType.Diamond)
            throw new Refusal((int)ERROR.EDiamondCardCantTrade);
        CountOne(player);
        owned.Num--;
        Move(player, player.World.Player(request.FUid), card);
        ThankFor(player, request.FUid);
        return new GuardCardSendRsp();
    }

    private static void CountOne(Player player)
    {
        CardGiftsRecord record = player.Record<CardGiftsRecord>();
        long today = player.World.Now / 86400;
        if (record.Day != today)
            (record.Day, record.SentToday) = (today, 0);
        if (record.SentToday >= CardTables.Constants(player.World).SendLimit)
            throw new Refusal((int)ERROR.ErrPublicSendLimit);
        record.SentToday++;
    }

    private static void Move(Player from, Player to, CardRow card)
    {
        CardBoxes.Add(to, card, isPresent: true);
        Write(from, to.Uid, card, isReceived: false);
        Write(to, from.Uid, card, isReceived: true);
        to.World.Notify(to.Uid, new JObject { ["msgType"] = "guardCard", ["cardId"] = card.Id, ["fuid"] = from.Uid });
    }

    private static void Write(Player player, long friend, CardRow card, bool isReceived)
    {
        List<CardNews> news = player.Record<CardGiftsRecord>().News;
        news.Insert(0, new CardNews { Friend = friend, Card = card.Id, IsReceived = isReceived, Time = player.World.Now });
        if (news.Count > MostNews)
            news.RemoveAt(MostNews);
    }

    /// <summary>Half of the other inhabitants have something to give in return.</summary>
    private static void ThankFor(Player player, long friend)
    {
        List<CardRow> simple = CardTables.Reachable(player).FindAll(card => card.Row.CardType is GuardCardType.NormalCard or GuardCardType.NormalWhite);
        if (Bots.IsBot(friend) && simple.Count > 0 && player.World.Dice.Next(2) == 0)
            Move(player.World.Player(friend), player, simple[player.World.Dice.Next(simple.Count)]);
    }

    private static GuardCardMessageRsp News(Player player) => new()
    {
        List =
        {
            player.Record<CardGiftsRecord>().News.Select(news => new GuardCardMessageItem
            {
                FUid = news.Friend, CardId = news.Card, Time = player.World.Now - news.Time, Type = news.IsReceived ? GuardCardMsgType.Receive : GuardCardMsgType.Send,
            }),
        },
    };
}
