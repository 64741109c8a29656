/*
 * Starts the offer for a player who is already logged in, has the client fetch its list of events,
 * and waits for the window to open by itself. It then tries the second package too early, takes
 * the first, and pays for the rest until the window closes. At the end the server's record of
 * purchases and diamonds is checked.
 */
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>Three packages in a row, bought one after the other.</summary>
public sealed class HolidayPackageTests
{
    private static HolidayPackageData Data => HolidayPackageMgr.Instance.HolidayPackData;

    private static void Buy(GameRun game, int stage) => game.Tap($"Stage{stage}/Buy");

    [Fact]
    public void EachPackageOpensTheNext()
    {
        using var game = GameRun.LoggedIn(equip: static player =>
        {
            player.SetAmount(PropertyType.Diamond, 100);
            player.Record<ModulesRecord>().Open.AddRange(["bet", "pet", "family"]);
        });
        // The client does not hear of a start on the server from this call, so the list is
        // requested and EnterMainScene raised by hand.
        game.Server.Change(Global.UserData.Uid, static player => Events.Start(player, HolidayPackage.Id, 86400));
        CoroutineProxy.Start(ActivityCenterMgr.Instance.RequestActivityCenterList(null));
        game.Until("the offer is there", static () => ActivityCenterMgr.Instance.GetActivityData(HolidayPackage.Id) != null);
        EventCenter.Invoke(EventNames.EnterMainScene);
        game.Until("the offer opens by itself", static () => UIManager.Instance.IsWinShowing(WinID.UIHolidayPackage), seconds: 60);
        game.Seconds(1);
        game.SavePicture("holiday");
        Assert.True(HolidayPackageMgr.IsTodayPoped());

        Buy(game, 2);
        game.Seconds(1);
        game.SavePicture("holiday-locked");
        // The tap on the second package must have changed nothing while the first is still open.
        Assert.Equal(0, Data.CurrentStage);

        // No payment is confirmed for the first package, unlike those in the loop.
        Buy(game, 1);
        game.TakeRewards();
        game.Until("the second is on sale", static () => Data.CurrentStage, 1);
        game.Seconds(3);
        game.SavePicture("holiday-second");
        for (int i = 0; i < 3; i++)
        {
            // The second package is bought for i = 0 and 1, the third for i = 2; with the first
            // this gives the [1, 2, 1] checked below.
            Buy(game, i < 2 ? 2 : 3);
            game.Until("the payment is asked for", () => game.Sees("UICommonDialogSnout/Panel/Content/Confirm"));
            game.Seconds(1);
            game.Tap("UICommonDialogSnout/Panel/Content/Confirm");
            game.TakeRewards();
            game.Seconds(3);
        }
        game.Until("all is sold", static () => !UIManager.Instance.IsWinShowing(WinID.UIHolidayPackage));
        Assert.Equal([1, 2, 1], game.Server.Change(Global.UserData.Uid, static player => player.Record<HolidayPackageRecord>().Bought));
        // From 100 diamonds at the start to 360, a net gain of 260 over the four purchases.
        Assert.Equal(60 + 300, game.Server.Change(Global.UserData.Uid, static player => player.Amount(PropertyType.Diamond)));
        game.CheckLog();
    }
}
