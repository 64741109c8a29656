/*
 * Answers the album requests: reading its state, buying boxes for coins, and claiming the rewards
 * of a full set. Register ties each request to its handler and passes rewards of the card and box
 * kinds on to CardBoxes.Give. What is owned and claimed lives in CardsRecord, while offers, prices
 * and sets are read from the world's tables on each request. Buy and Complete make their checks
 * first and throw a Refusal before they change the player.
 */
using Snoutkin.Protocol;

namespace Snoutkin.Server;

/// <summary>The card album: what is in it, boxes for coins, and the rewards of full sets.</summary>
public sealed class Cards : IFeature
{
    /// <summary>
    /// Holds for every offer on top of its own MaxBuyNum, and so limits how many boxes one request
    /// opens.
    /// </summary>
    private const long MostBoxes = 10;

    public void Register(Registry on)
    {
        on.Command<GuardCardInfoReq, GuardCardInfoRsp>(CMD.GameGuardCardInfoReq, (player, _) => Info(player), atOnce: true);
        on.Command<GuardCardOpenBoxReq, GuardCardOpenBoxRsp>(CMD.GameGuardCardOpenBoxReq, Buy);
        on.Command<GuardCardCompleteReq, GuardCardCompleteRsp>(CMD.GameGuardCardCompleteReq, Complete);
        foreach (PropertyType kind in new[] { PropertyType.GuardCard, PropertyType.GuardCardBox, PropertyType.DiamondRandomNewCard })
            on.Gives(kind, static (player, card) => CardBoxes.Give(player, card.PropID, card.Incr, card.ID));
    }

    private static GuardCardInfoRsp Info(Player player)
    {
        CardsRecord record = player.Record<CardsRecord>();
        SnoutkinGuardCardConstantConfig constants = CardTables.Constants(player.World);
        return new GuardCardInfoRsp
        {
            CardList = { record.Owned.Select(static card => new GuardCardItem { CardID = card.Key, Num = card.Value.Num, Receive = card.Value.Received }) },
            CompleteGroupList = { record.Claimed },
            OpenGroup = constants.OpenGroupId,
            ShowOrbelle = constants.ShowOrbelleId,
            SendMax = CardGifts.LimitOf(player),
            MagicCard = WildCards.Held(player),
            DiamondCardRewards =
            {
                player.World.Tables.Get<SnoutkinSeasonDiamondCardConfigAry>("SnoutkinSeasonDiamondCard").Ary
                    .Select(static row => new DiamondCardReward { CardID = row.CardId, NewCardRewards = { row.Rewards } }),
            },
        };
    }

    private static GuardCardOpenBoxRsp Buy(Player player, GuardCardOpenBoxReq request)
    {
        SnoutkinGuardCardExchangeConfig offer = player.World.Tables.Get<SnoutkinGuardCardExchangeConfigAry>("SnoutkinGuardCardExchange").Ary
            .FirstOrDefault(row => row.BoxID == request.BoxId) ?? throw new Refusal((int)ERROR.ErrInvalidParam);
        int island = player.Record<IslandRecord>().Id;
        // Zero and negative numbers are refused, as the price is multiplied by Num. With a
        // MaxBuyNum of 20 the limit is still 10, with one of 5 it is 5.
        if (request.Num < 1 || request.Num > Math.Min(offer.MaxBuyNum, MostBoxes))
            throw new Refusal((int)ERROR.ErrInvalidParam);
        if (island < offer.OpenOrbelleId)
            throw new Refusal((int)ERROR.ErrPublicLocked);
        player.Pay(PropertyType.Money, request.Num * PriceOf(player, offer), ERROR.ErrGameMoneyInsufficient);
        // The spread runs the lazy Select at once, so the boxes are open before Gold and Star are
        // read below.
        List<BoxGuardCardList> opened = [.. Enumerable.Range(0, (int)request.Num).Select(_ => CardBoxes.Open(player, offer.BoxID))];
        return new GuardCardOpenBoxRsp
        {
            AddList = { opened },
            Gold = new Reward { PropID = PropertyType.Money, Total = player.Amount(PropertyType.Money) },
            Star = new Reward { PropID = PropertyType.Star, Total = player.Record<IslandRecord>().Stars },
        };
    }

    /// <summary>Cut off for each box, as the client shows it.</summary>
    private static long PriceOf(Player player, SnoutkinGuardCardExchangeConfig offer)
    {
        int island = player.Record<IslandRecord>().Id;
        long factor = player.World.Tables.Get<SnoutkinCoefficientConfigAry>("SnoutkinCoefficient").Ary.FirstOrDefault(row => row.OrbelleID == island)?.BoxCoe ?? 1;
        // Rounds down for one box before Buy multiplies by the number: a factor of 12345 and a
        // price of 15 give 185175 / 10000 = 18, so three boxes cost 54 and not 55.
        return factor * offer.Money / 10000;
    }

    private static GuardCardCompleteRsp Complete(Player player, GuardCardCompleteReq request)
    {
        CardsRecord record = player.Record<CardsRecord>();
        SnoutkinGuardCardConfig? group = CardTables.Groups(player.World).FirstOrDefault(group => group.GroupId == request.GroupId);
        // NumOf is zero for a card that was given away, even though its entry stays in Owned, so
        // every card of the set has to be held now. Claiming does not use the cards up; the entry
        // in Claimed is what makes a set pay only once.
        if (group == null || record.Claimed.Contains(group.GroupId) || CardTables.CardsOf(group).Any(card => record.NumOf(card.Id) == 0))
            throw new Refusal((int)ERROR.ErrGuardCardNotComplete);
        record.Claimed.Add(group.GroupId);
        long rate = BlastRate(player, group.GroupId);
        return new GuardCardCompleteRsp
        {
            Data = new PublicRewardData { Reward = { group.Rewards.Select(reward => player.Give(reward.PropID, Raised(player, reward, rate), reward.ID)) } },
        };
    }

    /// <summary>
    /// The rate is 0 without a promised boost, for season sets, and when no row of the boost covers
    /// the group. Both ends of a row's range belong to it.
    /// </summary>
    private static long BlastRate(Player player, long group) => Boosts.Promised(player, Boosts.Sets) is not { } blast || CardTables.IsSeason(group) ? 0
        : player.World.Tables.Get<SnoutkinSetBlastAwardRateConfigAry>("SnoutkinSetBlastAwardRate").Ary
            .FirstOrDefault(row => row.SID == blast.Sid && row.MinGroupId <= group && group <= row.MaxGroupId)?.AddRate ?? 0;

    /// <summary>Coins follow the island. The event raises them and energy, in steps of five.</summary>
    private static long Raised(Player player, Reward reward, long rate)
    {
        // The island's scale comes first and the event's rate is applied to the result. Energy is
        // raised but not scaled, and other rewards pass unchanged.
        long amount = reward.PropID == PropertyType.Money ? Coins.Scale(player, reward.Incr) : reward.Incr;
        return reward.PropID is PropertyType.Money or PropertyType.Energy ? CardRules.Blasted(amount, rate) : amount;
    }
}
