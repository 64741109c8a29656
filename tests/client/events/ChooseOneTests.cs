/*
 * Follows an offer of three packs from its first appearance to the purchase of one. On the way the
 * request for the offer and then the order are refused, and neither may open a window, pay
 * anything or use up the offer.
 */
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>Three packs side by side, of which the player takes one.</summary>
public sealed class ChooseOneTests
{
    private const string Window = "ChooseOnePopup/Panel/";

    private static GameRun WithChoice() => GameRun.LoggedIn(equip: static player =>
    {
        player.Record<IslandRecord>().Id = 3;
        Events.Start(player, ChoiceOfPacks.Id, 3600);
    });

    /// <summary>
    /// Taps a pack's button and confirms in the store's dialog. The reward is left to the caller.
    /// </summary>
    private static void Buy(GameRun game, string button)
    {
        game.Tap(Window + button);
        game.Until("the store asks", () => game.Sees("UICommonDialogSnout"));
        game.Seconds(1);
        game.Tap("UICommonDialogSnout/Panel/Content/Confirm");
    }

    [Fact]
    public void ThePlayerTakesOneOfThreePacks()
    {
        using var game = WithChoice();
        game.Until("it shows itself", () => game.Sees(Window + "CloseButton"), seconds: 30);
        game.Seconds(2);
        game.SavePicture("offer-choice");
        game.Tap(Window + "CloseButton");
        game.Until("the window has gone", () => !game.Sees("ChooseOnePopup"));
        game.Seconds(1);
        game.SavePicture("offer-choice-entrance");

        game.Faults.Refuse((int)CMD.GameOneOfThreePackageReq, 1);
        game.OpenPack(ChoiceOfPacks.Id);
        // There is no event to wait for when a window must stay away, so the test lets three
        // seconds pass and then looks.
        game.Seconds(3);
        Assert.False(game.Sees("ChooseOnePopup"));
        game.Faults.Clear();
        game.OpenPack(ChoiceOfPacks.Id);
        game.Until("it opens", () => game.Sees(Window + "CloseButton") && GameStateMgr.Instance.InputEnabled);
        game.Seconds(1);

        // Read before the refused order, so the same number serves to show that the refusal paid
        // nothing and that the purchase paid 300 once.
        long energy = Global.UserData.Energy.Value;
        game.Faults.Refuse((int)CMD.PayOrderReq, (int)ERROR.ErrPayProductNotExist);
        game.Tap(Window + "Content/Packs/Pack0/Buy");
        game.Seconds(4);
        game.SavePicture("offer-choice-refused");
        Assert.Equal(energy, Global.UserData.Energy.Value);
        Assert.True(game.Sees("ChooseOnePopup"));
        game.Faults.Clear();

        Buy(game, "Content/Packs/Pack0/Buy");
        game.TakeRewards();
        game.Until("the offer has gone", () => !game.Sees("ChooseOnePopup") && !GameRun.HasPack(ChoiceOfPacks.Id));
        Assert.Equal(energy + 300, Global.UserData.Energy.Value);
        // The server's amount is checked too, since the client could show energy that was not
        // booked.
        Assert.Equal(energy + 300, game.Server.Change(Global.UserData.Uid, static player => player.Amount(PropertyType.Energy)));
        // Taking one pack uses up the whole choice, including the two that were not bought.
        Assert.False(game.Server.Change(Global.UserData.Uid, ChoiceOfPacks.MayBuy));
        game.CheckLog();
    }
}
