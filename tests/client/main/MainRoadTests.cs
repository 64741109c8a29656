/*
 * Walks two whole ways through client and server: from the menu to a new shield, and through the
 * exchange of gift codes. GameRun logs a player in with set amounts, the test taps or starts a
 * coroutine, and Until or Check waits for the outcome. Results are read on both sides, from
 * Global.UserData in the client and through Server.Change in the server's own records.
 */
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>The main screen against the real server, as a player meets it after the login.</summary>
public sealed class MainRoadTests
{
    private static int Uid => Global.UserData.Uid;

    private static void OwnSkins(Player player, params int[] skins)
    {
        foreach (int skin in skins)
            player.Record<ShieldSkinsRecord>().Owned[skin] = player.World.Now;
    }

    [Fact]
    public void TheMenuLeadsToTheShieldsAndTheServerKeepsTheChoice()
    {
        // Skin 2 is given beforehand so that the collection has a stage to pay: 38 energy and 20
        // from the stage make the 58 expected on both sides.
        using var game = GameRun.LoggedIn(energy: 38, coins: 1_284_650, equip: player => OwnSkins(player, 2));
        game.Seconds(3);
        game.SavePicture("main");
        game.Tap("MenuButton");
        game.Seconds(1);
        game.SavePicture("main-menu");
        game.Tap(game.FindText("Shields")!);
        game.TakeRewards();
        game.Check("the collection has paid its first stage", () => Global.UserData.Energy.Value, 58);
        game.Check("the server has paid it once", () => game.Server.Change(Uid, player => player.Amount(PropertyType.Energy)), 58);
        game.Until("nothing is in the way", () => GameStateMgr.Instance.InputEnabled.Value);
        game.Seconds(1);
        game.SavePicture("shields");
        // The label itself isn't the target; the tile's frame is its sibling, reached through the
        // common parent.
        game.Tap(game.FindText("Sea shell")!.Parent!.Find("Frame")!);
        game.Seconds(2);
        game.Tap("USE");
        game.Until("the shield shows itself", () => UIManager.Instance.IsWinShowing(WinID.UIShieldSkinChangeMask), seconds: 20);
        game.Until("the main screen is free again", () => GameRun.CanTap && !UIManager.Instance.IsWinOpened(WinID.UIShieldSkinChangeMask), seconds: 20);
        game.Check("the server knows", () => game.Server.Change(Uid, ShieldSkins.Worn), 2);
    }

    [Fact]
    public void ACodeWorksOnce()
    {
        using var game = GameRun.LoggedIn(energy: 10);
        var answers = new List<bool>();
        foreach (string code in (string[])["snoutkin", "snoutkin", "nonsense"])
        {
            // Taken before the exchange starts, since the callback adds to the same list; the wait
            // below ends when the list has grown past it.
            int before = answers.Count;
            CoroutineProxy.Start(GameGeneralMiniLogicMgr.Instance.GiftCodeExchange(code, answers.Add));
            // Just the first code pays, so only then is there a reward window to clear away. Its
            // 50 energy on top of 10 give the 60 checked at the end.
            if (before == 0)
                game.TakeRewards();
            game.Until($"{code} is answered", () => answers.Count > before, seconds: 20);
            game.Seconds(1);
        }
        Assert.Equal([true, false, false], answers);
        game.Check("the energy is there", () => Global.UserData.Energy.Value, 60);
    }
}
