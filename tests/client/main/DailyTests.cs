/*
 * Plays a return after a long absence against the server: the records are aged while the player is
 * logged in, then a logout and a new login make the gifts appear. They are taken one by one until
 * the energy shown has reached the expected sum. At the end the server's amounts and the numbers
 * on the screen must agree, for energy as for money.
 */
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>What waits for players who come back, opened one gift after the other.</summary>
public sealed class DailyTests
{
    private static void WasAwayForLong(Player player)
    {
        // Membership has to be running still, here for another 86,400 seconds or one day, or its
        // share of the gifts would be missing.
        player.Record<VipRecord>().Until = player.World.Now + 86400;
        var daily = player.Record<DailyRecord>();
        (daily.Seen, daily.Gift, daily.VipGift) = (daily.Seen - 9, daily.Gift - 9, daily.VipGift - 9);
    }

    [Fact]
    public void EveryGiftIsShownAndPaidOnce()
    {
        // Starting from 20 energy, the three gifts of 15, 60 and 30 lead to exactly 125; a gift
        // paid twice would overshoot it.
        using var game = GameRun.LoggedIn(energy: 20, coins: 1000);
        long Owned(PropertyType type) => game.Server.Change(Global.UserData.Uid, player => player.Amount(type));

        game.Server.Change(Global.UserData.Uid, WasAwayForLong);
        EventCenter.Invoke(EventNames.Logout);
        game.Until("the login window is back", () => Global.GameStatus == GameStatus.Login && game.Sees("BtnGuest"), seconds: 60);
        game.Seconds(1);
        game.Tap("BtnGuest");
        game.Until("the first gift is there", () => RewardMgr.Instance is { IsDisplayingReward: true }, seconds: 90);
        game.Seconds(3);
        game.SavePicture("daily-gift");

        // 15 for the day, 60 for the return, 30 for the membership.
        for (int gifts = 0; gifts < 3 && Owned(PropertyType.Energy) < 125 | RewardMgr.Instance.IsDisplayingReward; gifts++)
            game.TakeRewards();
        // The last one may be paid before its window is there.
        game.Until("all is taken", () => !game.TakeReward() && Global.UserData.Energy.ValueOnShow == 125, seconds: 30);
        game.Until("the wheel is free", () => GameRun.CanTap, seconds: 20);
        game.Seconds(5);
        Assert.Equal((125, 125), (Owned(PropertyType.Energy), Global.UserData.Energy.ValueOnShow));
        Assert.Equal(Owned(PropertyType.Money), Global.UserData.Money.ValueOnShow);
        game.CheckLog();
    }
}
