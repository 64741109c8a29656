/*
 * Holds one card's fixed facts from the tables beside the player's changing counts. A record
 * starts from a type, an id or a table row; Take later renews the table facts in place, and Init
 * and RefreshNum change the counts. Names, paths and the yes-or-no properties are worked out from
 * these fields or from the managers whenever they are read, so only Name has to be set again when
 * the Id changes.
 */
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>One card of the album. Its number is that of its set times a hundred, plus its place there.</summary>
public sealed class GuardCardCardData : GuardCardResBaseData
{
    public enum CardStatus { None = 0, Lock = 1, Unlock = 2, Own = 3 }

    public GuardCardCardData(GuardCardType cardType) => CardType = cardType;

    public GuardCardCardData(long cardId) => Id = cardId;

    public GuardCardCardData(SnoutkinGuardCardProperty row, long groupId, int index)
    {
        (GroupId, Idx, Id) = (groupId, index, groupId * 100 + index);
        // Needs the Id from the line above, because the name is made from it.
        Name = GetCardName();
        Take(row);
    }

    /// <summary>A newer table has come; the player's card is the same, and whoever shows it holds this record.</summary>
    internal GuardCardCardData Take(SnoutkinGuardCardProperty row)
    {
        (Star, CardType, UnlockOrbelle) = (row.Star, row.CardType, row.UnlockOrbelle);
        // Num, ReceiveNum and the new mark are left alone. Returning the record lets a set write
        // "Take or else create" in one expression.
        return this;
    }

    public int Idx { get; private set; }
    public long Id { get; private set; }
    public long Num { get; private set; }

    /// <summary>Those of them that friends sent.</summary>
    public long ReceiveNum { get; private set; }
    public long GroupId { get; private set; }
    public long UnlockOrbelle { get; private set; }
    public GuardCardType CardType { get; private set; }
    public long Star { get; private set; }

    /// <summary>Nobody has looked at it yet.</summary>
    public bool IsShowNewTag { get; set; }

    /// <summary>
    /// False as long as there is no user or island data.
    /// </summary>
    public bool IsUnlock => Global.UserData?.IslandData is { } island && island.IslandId >= UnlockOrbelle;
    public bool IsDiamondCard => CardType == GuardCardType.Diamond;
    public bool IsGoldCard => CardType is GuardCardType.NormalGold or GuardCardType.RareGold;
    public long StarWorth => IsDiamondCard ? Star * SeasonCardMgr.Instance.DiamondCardStarWorth : Star;

    public long CanSendNum => CardRules.Spare(Num, ReceiveNum);
    public bool IsShowFriendTag => ReceiveNum > 0;
    public bool IsGoldCanExchange => IsGoldCard && GuardCardMgr.Instance.IsExchangeGoldCard(Id);
    public bool IsGoldForbidden => IsGoldCard && !GuardCardMgr.Instance.IsExchangeGoldCard(Id);
    public string PictureUrl => PathOf(GroupId);

    public override void InitWithConfig(Pb.GuardCardResConfig row)
    {
        base.InitWithConfig(row);
        // Accepts digits only, without sign or spaces. For "1203" the Id is 1203, the set 12 and
        // the place 3; if parsing fails, these three and the name are not touched here.
        if (!int.TryParse(row.cardId, NumberStyles.None, CultureInfo.InvariantCulture, out int id))
            return;
        (Id, GroupId, Idx) = (id, id / 100, id % 10);
        Name = GetCardName();
    }

    public string GetCardName() => NameOf(Id);

    /// <summary>
    /// Places count from 0 but are shown from 1, so card 1203 of an ordinary set reads "12-4".
    /// Season cards take their name from the language table.
    /// </summary>
    public static string NameOf(long card) => SeasonCardMgr.IsSeasonCard(card / 100)
        ? Language.GetText(StringUtils.Format("SeasonCard.Name.{0}", card))
        : StringUtils.Format("{0}-{1}", card / 100, card % 10 + 1);

    /// <summary>
    /// Replaces both counts with the server's totals and raises no event, unlike RefreshNum.
    /// </summary>
    public void Init(Tarnwick.Com.Orbelle.Proto.GuardCardItem item) => (Num, ReceiveNum) = (item.Num, item.Receive);

    public void RefreshNum(int totalNumIncrement, int receiveNumIncrement)
    {
        Num += totalNumIncrement;
        ReceiveNum += receiveNumIncrement;
        // Raised after both counts have changed, so a listener never sees one without the other.
        EventCenter.Invoke(EventNames.GuardCardNumChange, this);
    }
}
