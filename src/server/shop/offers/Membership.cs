/*
 * Keeps a player's premium membership and hands out what it brings. A purchase reaches Extend,
 * which starts a term or lengthens the running one; End derives the last moment from the term, and
 * IsMember compares that with the clock, so nothing has to run when a membership ends. Other
 * features pass their usual values through methods such as MaxEnergy and get them back raised for
 * members. The daily present and draw are counted in the same MembershipTermRecord, which OfToday
 * resets on each new day.
 */
using Newtonsoft.Json.Linq;
using Snoutkin.Protocol;

namespace Snoutkin.Server;

public sealed class MembershipTermRecord
{
    /// <summary>Unix seconds of the midnight from which the days count. What is left of the day before is a present.</summary>
    public long Since { get; set; }
    /// <summary>
    /// The whole length of the term with its renewals, not what is left of it; DaysLeft works that
    /// out.
    /// </summary>
    public int Days { get; set; }
    public bool HasBought { get; set; }

    /// <summary>The day that the rest belongs to, and what has been taken on it.</summary>
    public long Today { get; set; }
    /// <summary>
    /// Valid only for the day in Today, so it has to be read through OfToday, as does Draws.
    /// </summary>
    public int Presents { get; set; }
    public int Draws { get; set; }
}

/// <summary>
/// The premium membership: a week of more energy, more shields, a present and a draw each day. It ends at midnight, so that
/// the server and a client that looks at each new day always agree.
/// </summary>
public sealed class Membership : IFeature
{
    public const string Id = "svip";

    private const long Day = 86400;

    public void Register(Registry on)
    {
        // The entry is there for members and others alike. Its "open" is the same Orbelle that
        // MayBuy compares with the player's island.
        on.Activity(ActivityPlace.Activity, static player => new JObject
        {
            ["id"] = Id, ["SID"] = 1, ["uniqueID"] = Id, ["open"] = Terms(player.World).Orbelle,
        });
        on.Sells(static (player, product) => IsProduct(player.World, product.Pid), static (player, product) => MayBuy(player, product.Pid),
            static (player, _) => Extend(player, (int)Terms(player.World).SvipExpireDay), static (player, product) => WorthOf(player, product.Pid));
        on.Command<SvipInfoReq, SvipInfoRsp>(CMD.SvipInfoReq, static (player, _) => Info(player));
        on.Command<SvipDailySendReq, SvipDailySendRsp>(CMD.SvipDailySendReq, static (player, _) => new SvipDailySendRsp { Rewards = { TakePresent(player) } });
        on.Command<SvipDailyDrawReq, SvipDailyDrawRsp>(CMD.SvipDailyDrawReq, static (player, _) => Draw(player));
        // Nothing is taken back when a membership ends.
        on.Command<SvipReturnReq, SvipReturnRsp>(CMD.SvipReturnReq, static (_, _) => new SvipReturnRsp());
    }

    /// <summary>
    /// Only the first row counts, and the table must have one, or every question about the
    /// membership fails.
    /// </summary>
    private static SnoutkinSvipBaseConfig Terms(World world) => world.Tables.Get<SnoutkinSvipBaseConfigAry>("SnoutkinSvipBase").Ary[0];

    /// <summary>
    /// Seven days bought on day 100 give a Since of 101 * 86400 and an end of 108 * 86400: the rest
    /// of day 100 and seven whole days. Without days the result is 0, which IsMember takes as over.
    /// </summary>
    private static long End(Player player) => player.Record<MembershipTermRecord>() is var term && term.Days > 0 ? term.Since + term.Days * Day : 0;

    public static bool IsMember(Player player) => End(player) > player.World.Now;

    /// <summary>The amount, and for a member what the membership adds.</summary>
    private static long Raised(Player player, long amount, Func<SnoutkinSvipBaseConfig, long> percent) =>
        IsMember(player) ? Raise.By(percent(Terms(player.World)), amount) : amount;

    public static int MaxEnergy(Player player, long usual) => (int)Raised(player, usual, static terms => terms.MaxEnergyPercent);
    /// <summary>
    /// Unlike its neighbours this is no percentage: the table's number replaces the usual one.
    /// </summary>
    public static long MaxShields(Player player, long usual) => IsMember(player) ? Terms(player.World).MaxShield : usual;
    public static long Gifts(Player player, long usual) => Raised(player, usual, static terms => terms.TradeTimesPercent);
    public static long ClanPoints(Player player, long usual) => Raised(player, usual, static terms => terms.FamilyScorePercent);
    public static long CupPoints(Player player, long usual) => Raised(player, usual, static terms => terms.FamilyCompPercent);

    private static bool IsProduct(World world, string pid) => Terms(world) is var terms && (pid == terms.PID || pid == terms.DiscountPID);

    private static long DaysLeft(Player player)
    {
        MembershipTermRecord term = player.Record<MembershipTermRecord>();
        // The division cuts towards zero. On the day of purchase the difference is negative but
        // less than a day, which gives 0 and leaves all days. Of seven days, the first whole day
        // still shows 7 and the last shows 1. MayBuy asks only for members.
        return term.Days - (player.World.Now - term.Since) / Day;
    }

    /// <summary>A member can only renew, and only towards the end.</summary>
    private static bool MayBuy(Player player, string pid) => Terms(player.World) is var terms && player.Record<IslandRecord>().Id >= terms.Orbelle
        && (IsMember(player) ? pid == terms.DiscountPID && DaysLeft(player) <= terms.RemainRenewalDay : pid == terms.PID);

    /// <summary>A renewal costs less than the first days.</summary>
    private static long WorthOf(Player player, string pid) => Terms(player.World) is var terms && pid == terms.DiscountPID ? Shop.Find(player, terms.PID, isForMoney: true).TakePrice : 0;

    /// <summary>
    /// Makes no check of its own, so a renewal that is paid after the term has ended begins a new
    /// term.
    /// </summary>
    public static void Extend(Player player, int days)
    {
        MembershipTermRecord term = player.Record<MembershipTermRecord>();
        // A running term keeps its Since and only gains days: 7 and 7 make 14 without a gap.
        // Otherwise the term starts at the next midnight, and the old days must go to 0 or they
        // would be added to the new ones.
        if (!IsMember(player))
            (term.Since, term.Days) = ((player.World.Day() + 1) * Day, 0);
        term.Days += days;
        term.HasBought = true;
        // Comes after the days are added, so that the frame is lent up to the new end.
        PictureFrames.Lend(player, Terms(player.World).PictureFrame, End(player));
    }

    private static MembershipTermRecord OfToday(Player player)
    {
        MembershipTermRecord term = player.Record<MembershipTermRecord>();
        long today = player.World.Day();
        // Only the daily counts start over; the term itself and HasBought stay. Since this happens
        // on reading, a day without a visit needs no handling.
        if (term.Today != today)
            (term.Today, term.Presents, term.Draws) = (today, 0, 0);
        return term;
    }

    private static SvipInfoRsp Info(Player player)
    {
        SnoutkinSvipBaseConfig terms = Terms(player.World);
        // Taken through OfToday, or the first answer of a day would show yesterday's presents and
        // draws as used.
        MembershipTermRecord term = OfToday(player);
        return new SvipInfoRsp
        {
            PID = terms.PID, DiscountPID = terms.DiscountPID, Orbelle = terms.Orbelle, DiscountPercent = terms.SvipPercent,
            Base = new SvipBaseInfo
            {
                DailySendTimes = term.Presents, DailySendLimit = terms.DailySendLimit, DailyDrawTimes = term.Draws, DailyDrawLimit = terms.DailyDrawLimit,
                TradeTimesPercent = terms.TradeTimesPercent, FamilyScorePercent = terms.FamilyScorePercent, FamilyCompPercent = terms.FamilyCompPercent,
                AddEnergyPercent = terms.AddEnergyPercent, MaxEnergyPercent = terms.MaxEnergyPercent, MaxShield = terms.MaxShield,
                BuyTime = term.Since, ExpireDay = term.Days, HasBuy = term.HasBought,
                RemainRenewalDay = terms.RemainRenewalDay, PopupExpireDay = terms.PopupExpireDay,
                Indexs = { Cells(player.World).Select(cell => new SvipIndexInfo { Index = cell.Index, Rewards = { Coins.Scale(player, cell.Rewards) } }) },
            },
        };
    }

    /// <summary>In the order in which they stand in the ring.</summary>
    private static List<SnoutkinSvipDrawConfig> Cells(World world) => [.. world.Tables.Get<SnoutkinSvipDrawConfigAry>("SnoutkinSvipDraw").Ary];

    /// <summary>Clients ask at every start: a present that has been taken is no fault.</summary>
    private static List<Reward> TakePresent(Player player)
    {
        MembershipTermRecord term = OfToday(player);
        // Those who are no members get an empty list as well, where Draw refuses them.
        if (!IsMember(player) || term.Presents >= Terms(player.World).DailySendLimit)
            return [];
        term.Presents++;
        // The row is picked by its Weight. The code counts on getting one: a null would fail at
        // present.Rewards.
        SnoutkinSvipSendConfig present = CardBoxes.Pick(player.World.Dice, [.. player.World.Tables.Get<SnoutkinSvipSendConfigAry>("SnoutkinSvipSend").Ary], static row => row.Weight)!;
        return player.Give(Coins.Scale(player, present.Rewards));
    }

    private static SvipDailyDrawRsp Draw(Player player)
    {
        MembershipTermRecord term = OfToday(player);
        // A draw is asked for by the player, so unlike the present it is refused with a reason:
        // one for those who are no members, another when the day's draws are used up.
        if (!IsMember(player))
            throw new Refusal((int)ERROR.ErrPublicLocked);
        if (term.Draws >= Terms(player.World).DailyDrawLimit)
            throw new Refusal((int)ERROR.ErrCodeRewardAlreadyRewarded);
        term.Draws++;
        // Picking and IndexOf use the same list, so Index is the drawn cell's place in table
        // order, counted from zero.
        List<SnoutkinSvipDrawConfig> cells = Cells(player.World);
        SnoutkinSvipDrawConfig drawn = CardBoxes.Pick(player.World.Dice, cells, static cell => cell.Weight)!;
        return new SvipDailyDrawRsp { Index = cells.IndexOf(drawn), Rewards = { player.Give(Coins.Scale(player, drawn.Rewards)) } };
    }
}
