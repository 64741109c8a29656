/*
 * Buys theme packs in a simulated client until they are sold out, and checks that a new run of the
 * event fills them up again. The equip callback starts the event on the server, the client shows
 * its door, and purchases go through the store dialog. The number sold belongs to a run, so the
 * second test ends one run and starts another.
 */
using Snoutkin.Engine;
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>Packs for a theme, each a few times.</summary>
public sealed class ThemePackTests
{

    /// <summary>
    /// Searched anew at each use, and always in the first pack found on the stage. It fails if no
    /// pack is shown.
    /// </summary>
    private static Node Buy => Stage.Root.GetInChildren<ThemePackItem>()!.Node.Find("Buy")!;

    [Fact]
    public void PacksAreSoldUntilTheyRunOut()
    {
        using var game = GameRun.LoggedIn(equip: static player =>
        {
            player.Record<IslandRecord>().Id = 3;
            Events.Start(player, ThemePacks.Id, 3600);
        });
        game.Until("the door is there", static () => GameRun.HasPack(ThemePacks.Id), seconds: 30);
        game.OpenPack(ThemePacks.Id);
        game.Until("the packs are there", () => game.Sees("UIThemePack") && GameStateMgr.Instance.InputEnabled);
        game.Seconds(2);
        game.SavePicture("offer-theme");
        // The order is refused first, to show that the same pack can still be bought afterwards.
        game.Faults.Refuse((int)CMD.PayOrderReq, (int)ERROR.ErrPayProductNotExist);
        game.Tap(Buy);
        game.Seconds(4);
        game.Faults.Clear();
        // Taken after the refused order, so the sums below count only the two purchases: 60 more
        // after the first, 120 after the second.
        long energy = Global.UserData.Energy.Value;
        for (int i = 1; i <= 2; i++)
        {
            game.Tap(Buy);
            game.Until("the store asks", () => game.Sees("UICommonDialogSnout"));
            game.Seconds(1);
            game.Tap("UICommonDialogSnout/Panel/Content/Confirm");
            game.TakeRewards();
            game.Seconds(3);
            Assert.Equal(energy + 60 * i, Global.UserData.Energy.Value);
        }
        // Two purchases are the limit, so the button must be off now.
        Assert.False(Buy.Get<Button>()!.Enabled);
        UIManager.Instance.GetWinInstance(WinID.UIThemePack)!.Node.GetInChildren<TabGroup>()!.SelectedIndex = 1;
        game.Seconds(2);
        game.SavePicture("offer-theme-sold");
        game.CheckLog();
    }

    /// <summary>
    /// Two counted purchases make the first pass read "0 of 2 left"; the run started at the end of
    /// that pass makes the second read "2 of 2 left".
    /// </summary>
    [Fact]
    public void TheNextRunSellsThemAgain()
    {
        using var game = GameRun.LoggedIn(equip: static player =>
        {
            player.Record<IslandRecord>().Id = 3;
            Events.Start(player, ThemePacks.Id, 600);
            ThemePacks.Count(player, "theme11");
            ThemePacks.Count(player, "theme11");
        });
        foreach (string left in (string[])["0 of 2 left", "2 of 2 left"])
        {
            game.Until("the door is there", static () => GameRun.HasPack(ThemePacks.Id), seconds: 30);
            CoroutineProxy.Start(ThemePackMgr.Instance.OpenWin(1));
            game.Until("it says what is left", () => game.Sees(left));
            game.Seconds(1);
            UIManager.Instance.CloseWin(WinID.UIThemePack);
            // Twenty minutes are more than the 600 seconds of the first run, so it is over before
            // the next one starts.
            game.Clock.Advance(TimeSpan.FromMinutes(20));
            game.Seconds(5);
            game.Server.Change(Global.UserData.Uid, static player => Events.Start(player, ThemePacks.Id, 3600));
            // The new run exists only on the server until the client asks for the list.
            CoroutineProxy.Start(ActivityCenterMgr.Instance.RequestActivityCenterList(null));
            game.Seconds(2);
        }
    }
}
