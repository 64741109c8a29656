/*
 * Spends a simulated player's monthly budget through a Hand. Shop tries the membership first and
 * the boxes after it, so the earlier purchases have first claim on the money. Buy compares each
 * price with what the month has left and books it only once the purchase has gone through.
 */
namespace Snoutkin.Months;

/// <summary>What a player buys who has some dollars a month: a membership, a box of season cards, and small boxes when the energy is gone.</summary>
public sealed class Purse(double budget)
{
    private const string SeasonBox = "seasonBox1";
    private const int DaysOfMonth = 30, BoxDay = 3, EnergyDay = 5;

    private readonly Dictionary<int, double> _paid = [];
    private readonly HashSet<int> _boxed = [];

    public void Shop(Hand hand, double day)
    {
        if (budget <= 0)
            return;
        hand.Ask<SvipDailySendRsp>(CMD.SvipDailySendReq, new SvipDailySendReq());
        hand.Ask<SvipDailyDrawRsp>(CMD.SvipDailyDrawReq, new SvipDailyDrawReq());
        // Months are thirty days counted from zero: day 29.9 falls in month 0 and day 30 in month
        // 1, where _paid has no entry yet and the full budget is open again.
        int month = (int)day / DaysOfMonth;
        if (!Membership.IsMember(hand.Player) && !Buy(hand, month, "svip"))
            Buy(hand, month, "svipRenewal");
        if (day % DaysOfMonth > BoxDay && !_boxed.Contains(month) && Buy(hand, month, SeasonBox))
            _boxed.Add(month);
        if (day % DaysOfMonth > EnergyDay && hand.Ask<GameQuickGiftBoxInfoRsp>(CMD.GameQuickGiftBoxReq, new GameQuickGiftBoxInfoReq { Tigger = 2 }) is { IsTigger: true } box)
            Buy(hand, month, box.ProductId);
        for (int tier = 0; tier < 5; tier++)
            hand.Post("action/reward", $"id={Recharge.Id}&index={tier}");
    }

    private bool Buy(Hand hand, int month, string pid)
    {
        // The table holds hundredths: 999 becomes 9.99.
        double price = hand.World.Tables.Get<SnoutkinProductConfigAry>("SnoutkinProduct").Ary.First(row => row.Pid == pid).TakePrice / 100.0;
        if (_paid.GetValueOrDefault(month) + price > budget || !hand.Buy(pid))
            return false;
        _paid[month] = _paid.GetValueOrDefault(month) + price;
        return true;
    }
}
