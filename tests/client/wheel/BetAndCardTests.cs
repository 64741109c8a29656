/*
 * Plays through the choice of a bet and of a card in a whole game with a client and a server.
 * GameRun logs a player in, taps and waits; the tests then compare the screen with Global.UserData
 * and, for the card, with the server's record. Each test gets its own game, which Dispose ends.
 */
using Snoutkin.Engine;
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>What the player chooses before a spin.</summary>
public sealed class BetAndCardTests : IDisposable
{
    /// <summary>
    /// The player starts with the bet module open and a single shield card, which the second test
    /// uses up.
    /// </summary>
    private readonly GameRun _game = GameRun.LoggedIn(energy: 60, equip: static player =>
    {
        player.Record<ModulesRecord>().Open.Add("bet");
        FunctionCards.Give(player, PropertyType.ShieldCard, TimeSpan.FromHours(2));
    });

    public void Dispose() => _game.Dispose();

    private static int Bet => Global.UserData.BetData.CurMultiple;

    private void TapWhenReady(string name)
    {
        // A node may be visible while taps are not yet accepted, so both are awaited.
        _game.Until(name + " can be tapped", () => GameRun.CanTap && _game.Sees(name));
        _game.Tap(name);
    }

    [Fact]
    public void TheBetGoesRoundAndFallsWithTheEnergy()
    {
        _game.Until("the bet is there", () => _game.Sees("Bet"));
        _game.Seconds(2);
        _game.SavePicture("bet");
        var offered = Global.UserData.BetData.ValidMultipleList;
        Assert.True(offered.Count > 1);
        // Starts at the first offer, so three offers would give 1, 2 and then 0 again: the last
        // tap goes round to the start.
        for (int i = 1; i <= offered.Count; i++)
        {
            TapWhenReady("Bet");
            Assert.Equal(offered[i % offered.Count], Bet);
            _game.Seconds(1);
            // The number stands in one of two nodes; the active one is read.
            Assert.Equal("×" + Bet, _game.TextOf(Stage.Root.FindDeep("Multiple1") is { IsActive: true } ? "Multiple1" : "Multiple2"));
        }
        TapWhenReady("SuperBet");
        Assert.Equal(offered[^1], Bet);
        _game.Seconds(1);
        _game.SavePicture("bet-top");
        Global.UserData.Energy.Value = 1;
        // The bet falls at once with the energy, before another frame.
        Assert.Equal(1, Bet);
        _game.Seconds(1);
        Assert.False(_game.Sees("SuperBet"));
        Global.UserData.Energy.Value = 60;
        _game.Seconds(1);
        Assert.Equal("×2", _game.TextOf("SuperBet/Multiple"));
    }

    [Fact]
    public void ACardChangesTheWheelForOneSpin()
    {
        TapWhenReady("CardNode/Button");
        _game.Until("the cards", () => _game.Sees("FunctionCardPanel/FunctionCardItem"));
        _game.Seconds(1);
        var card = Stage.Root.GetAllInChildren<FunctionCardItem>().First(static c => c.Node.FindDeep("Num")?.Get<Text>()?.Content == "X1");
        _game.SavePicture("cards");
        // The list is moved first, so the tap must find the card at its new place.
        _game.Drag("FunctionCardPanel/List", new Vec2(-300, 0));
        _game.Seconds(1);
        _game.Tap(card.Node.Find("Card")!);
        _game.Until("the wheel has shields in place of attacks", static () => !Global.UserData.WheelInfoData.GetItems().Exists(static slot => slot.EventType == WheelEventType.Attack));
        _game.Seconds(1);
        _game.SavePicture("cards-used");

        WheelMgr.Instance.OnPlayButtonClick();
        _game.Until("the spin ends", static () => !WheelMgr.Instance.IsInSpin, seconds: 20);
        Assert.Null(FunctionCardMgr.Instance.UsingCardData);
        // The card must be spent everywhere: not in use, none left in the client's list, attacks
        // back on the wheel and no card in the server's record.
        Assert.DoesNotContain(FunctionCardMgr.Instance.functionCardList, static kind => kind.num > 0);
        Assert.True(Global.UserData.WheelInfoData.GetItems().Exists(static slot => slot.EventType == WheelEventType.Attack));
        _game.Server.Change(Global.UserData.Uid, player => Assert.Empty(player.Record<FunctionCardsRecord>().Cards));
    }
}
