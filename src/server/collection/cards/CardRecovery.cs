/*
 * Takes spare cards in exchange for lucky boxes while the event runs. Info lists the boxes with
 * their price in stars, and Exchange adds up the stars of the cards given and hands out the chosen
 * box. Both reach their state through Of, which asks Events for the running event first, so counts
 * and the seen mark belong to that run.
 */
namespace Snoutkin.Server;

public sealed class CardRecoveryRecord : RunRecord
{
    /// <summary>
    /// How often each box was taken, by its BoxID; a box without an entry counts as 0.
    /// </summary>
    public Dictionary<int, int> Taken { get; set; } = [];
    public bool IsSeen { get; set; }
}

/// <summary>Spare cards for boxes, while the event runs.</summary>
public sealed class CardRecovery : IFeature
{
    public const string Id = "cardRecovery";

    public void Register(Registry on)
    {
        on.Activity(ActivityPlace.Right, static player => Events.Entry(player, Id));
        on.Command<CardRecoveryBoxInfoReq, CardRecoveryBoxInfoRsp>(CMD.CardRecoveryBoxInfoReq, Info);
        on.Command<CardRecoveryExchangeReq, CardRecoveryExchangeRsp>(CMD.CardRecoveryExchangeReq, Exchange);
    }

    private static IEnumerable<CardRecoveryConfig> Boxes(Player player) => player.World.Tables.Get<SnoutkinCardRecoveryConfigAry>("SnoutkinCardRecovery").Ary;

    private static CardRecoveryRecord Of(Player player) => player.Record<CardRecoveryRecord>(Events.Require(player, Id));

    private static CardRecoveryBoxInfoRsp Info(Player player, CardRecoveryBoxInfoReq request)
    {
        CardRecoveryRecord record = Of(player);
        // Once seen it stays seen: a later request without the flag does not bring the red mark
        // back.
        record.IsSeen |= request.ChangeRedStatus;
        return new CardRecoveryBoxInfoRsp
        {
            IsRed = !record.IsSeen,
            BoxInfo =
            {
                Boxes(player).Select(box => new CardRecoveryBoxInfo
                {
                    BoxID = box.BoxID, Orbelle = box.Orbelle, Star = box.Star, Limit = box.Limit, Times = record.Taken.GetValueOrDefault(box.BoxID),
                }),
            },
        };
    }

    private static CardRecoveryExchangeRsp Exchange(Player player, CardRecoveryExchangeReq request)
    {
        CardRecoveryRecord record = Of(player);
        CardRecoveryConfig box = Boxes(player).FirstOrDefault(box => box.BoxID == request.BoxID) ?? throw new Refusal((int)ERROR.ErrInvalidParam);
        // A box needs both the island it opens on and a free place under its limit; either one
        // missing gives the same error.
        if (player.Record<IslandRecord>().Id < box.Orbelle || record.Taken.GetValueOrDefault(box.BoxID) >= box.Limit)
            throw new Refusal((int)ERROR.ErrPublicMaxLimit);
        CardsRecord cards = player.Record<CardsRecord>();
        long stars = 0;
        foreach (CardRecoveryInfo given in request.CardList)
        {
            AlbumCard? owned = cards.Owned.GetValueOrDefault(given.CardID);
            // One copy has to stay in the album: of 3 copies, 2 can be given. A card listed twice
            // is checked the second time against what the first left.
            if (given.Count < 1 || owned == null || owned.Num - given.Count < 1)
                throw new Refusal((int)ERROR.ErrInvalidParam);
            owned.Num -= given.Count;
            // Keeps the received copies from outnumbering those left: with 5 copies, 4 of them
            // received, giving 3 leaves 2 and 2.
            owned.Received = Math.Min(owned.Received, owned.Num);
            // Counts the plain stars of the row, without the factor that diamond cards have
            // elsewhere.
            stars += given.Count * CardTables.Find(player.World, given.CardID)!.Row.Star;
        }
        // The price is a minimum. Stars beyond it bring nothing more and are not kept for the next
        // box.
        if (stars < box.Star)
            throw new Refusal((int)ERROR.ErrPublicNotEnough);
        record.Taken[box.BoxID] = record.Taken.GetValueOrDefault(box.BoxID) + 1;
        return new CardRecoveryExchangeRsp { Rewards = { player.Give(PropertyType.LuckyBox, 1, box.BoxID) } };
    }
}
