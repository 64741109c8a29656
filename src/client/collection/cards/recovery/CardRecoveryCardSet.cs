/*
 * Works out which spare cards to give up for a wanted number of stars. Each card limits its own
 * selection and reports every change in stars to the set, so StarSelect stays the sum over all
 * cards without being counted anew. The order fixed in the constructor is also the order in which
 * AutoSelect uses cards up.
 */
namespace Snoutkin.Client;

/// <summary>A card with spare copies, and how many of them are chosen.</summary>
public sealed class CardRecoveryCard(GuardCardCardData _card, long _num, Action<long> _callBack)
{
    public GuardCardCardData CardCfg => _card;
    public long Select { get; private set; }

    /// <summary>One copy stays.</summary>
    public long GetCount => _num - 1;
    public long StarTotal => GetCount * _card.Star;
    public bool IsEmpty => Select >= GetCount;

    /// <summary>What is missed least comes first: plain before white before gold, the album before the season.</summary>
    public int CardTypeValue => (SeasonCardMgr.IsSeasonCard(_card.GroupId) ? 3 : 0)
        + (_card.IsGoldCard ? 3 : _card.CardType is GuardCardType.NormalWhite or GuardCardType.RareWhite ? 2 : 1);

    public bool AddSelect(long times) => Change(times);
    public bool SubSelect(long times) => Change(-times);
    public void ResetZero() => Change(-Select);

    private bool Change(long by)
    {
        // A step that doesn't fit is refused whole: with 4 copies 3 can go, so at 2 chosen, adding
        // 2 changes nothing and returns false.
        if (Select + by < 0 || Select + by > GetCount)
            return false;
        Select += by;
        _callBack(by * _card.Star);
        return true;
    }
}

/// <summary>All cards with spare copies.</summary>
public sealed class CardRecoveryCardSet
{
    public const int CardsInRow = 3;

    private readonly List<CardRecoveryCard> _cardIDList;

    public CardRecoveryCardSet(IEnumerable<Tarnwick.Com.Orbelle.Proto.GuardCardItem> cards)
    {
        _cardIDList =
        [
            .. cards.Where(static item => item.Num > 1)
                .Select(item => new CardRecoveryCard(GuardCardMgr.Instance.GetGuardCardCardDataById(item.CardID), item.Num, UpdateStarCount))
                .OrderBy(static card => card.CardTypeValue).ThenBy(static card => card.CardCfg.Id),
        ];
        StarTotal = _cardIDList.Sum(static card => card.StarTotal);
    }

    public int Count => _cardIDList.Count;
    public long StarTotal { get; }
    public long StarSelect { get; private set; }
    public IEnumerable<CardRecoveryCard> Selected => _cardIDList.Where(static card => card.Select > 0);

    private void UpdateStarCount(long star) => StarSelect += star;

    /// <summary>
    /// Rows count from 0: row 2 holds the cards at 6 to 8, and the last row may be shorter.
    /// </summary>
    public List<CardRecoveryCard> GetCardsByIndex(int row) => [.. _cardIDList.Skip(row * CardsInRow).Take(CardsInRow)];

    public void AutoReset() => _cardIDList.ForEach(static card => card.ResetZero());

    /// <summary>As few as are enough.</summary>
    public void AutoSelect(long needStar)
    {
        AutoReset();
        // A card that refuses another copy passes the turn to the next. For 7 stars, two spares of
        // 2 stars and then one of 5 give 2, 4, 9, so the sum can overshoot; if all spares are too
        // few, all end up chosen.
        foreach (var card in _cardIDList)
            while (StarSelect < needStar && card.AddSelect(1)) { }
    }
}
