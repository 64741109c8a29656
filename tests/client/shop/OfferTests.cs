using Snoutkin.Engine;
using Snoutkin.Server;
using Tarnwick.Com.Orbelle.Proto;

namespace Snoutkin.Client.Tests;

/// <summary>Packages that are sold for a while.</summary>
public sealed class OfferTests
{
    private static GameRun WithPackage() => GameRun.LoggedIn(equip: static player =>
    {
        player.Record<IslandRecord>().Id = 3;
        Events.Start(player, DailyPackage.Id, 86400);
    });

    private static void Buy(GameRun game)
    {
        game.Until("the price is known", () => game.Sees("DailyPackagePopup/Panel/Buy") && GameStateMgr.Instance.InputEnabled);
        game.Seconds(1);
        game.Tap("DailyPackagePopup/Panel/Buy");
        game.Until("the store asks", () => game.Sees("UICommonDialogSnout"));
        game.Seconds(1);
        game.Tap("UICommonDialogSnout/Panel/Content/Confirm");
    }

    [Fact]
    public void ThePackageOfTheDayShowsItselfAndIsSoldTwice()
    {
        using var game = WithPackage();
        game.Until("it shows itself", () => game.Sees("DailyPackagePopup"), seconds: 30);
        game.Seconds(2);
        game.SavePicture("offer-daily");
        long energy = Global.UserData.Energy.Value;
        Buy(game);
        game.TakeRewards();
        game.Until("the window has gone", () => !game.Sees("DailyPackagePopup"));
        Assert.Equal(game.Server.Change(Global.UserData.Uid, static player => player.Amount(PropertyType.Energy)), Global.UserData.Energy.Value);
        Assert.NotEqual(energy, Global.UserData.Energy.Value);

        game.Seconds(1);
        game.SavePicture("offer-entrance");
        game.Tap("dailyPackage/Panel/Button");
        Buy(game);
        game.TakeRewards();
        game.Until("the offer has gone", () => !game.Sees("dailyPackage/Panel/Button"));
        game.CheckLog();
    }

    [Fact]
    public void AnOfferThatCannotBeHadClosesAndHoldsUpNothing()
    {
        using var game = WithPackage();
        game.Faults.Refuse((int)CMD.GameDailyPackageReq, 1);
        game.Seconds(8);
        CoroutineProxy.Start(UIManager.Instance.OpenWin(WinID.DailyPackagePopup));
        game.Until("the window closes by itself", static () => !UIManager.Instance.IsWinOpened(WinID.DailyPackagePopup), seconds: 40);
        game.Until("the wheel is free", static () => GameRun.CanTap);
    }
}
