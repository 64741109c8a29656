/*
 * Runs the scratch card event from its entrance to its shop, its help page and its first-time
 * guide. WithCards prepares the player on the server, waits until the client knows the event and
 * hands over the running game; the tests then open the window through Cards and play. Card counts
 * and rewards are read from the client's data, and some are held against the server's. The pauses
 * between taps let animations reach the moment that a picture or a check needs.
 */
using Snoutkin.Engine;
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>Cards are scratched, rows and stages fill up and pay.</summary>
public sealed class ScratchCardTests
{
    /// <summary>
    /// The cast lets null through, so using this before the client has the event, or after it is
    /// gone, fails at the first member access. WithCards waits for the event for that reason.
    /// </summary>
    private static ScratchCardData Cards => (ScratchCardData)ActivityCenterMgr.Instance.GetActivityData(ActivityName.ScratchCard)!;

    /// <summary>
    /// cards must be above 0, or the wait for OwnCardCount never succeeds. equip runs after the
    /// defaults and can override them, as the guide test does with HasPlayed.
    /// </summary>
    private static GameRun WithCards(int cards, Action<Player>? equip = null)
    {
        var game = GameRun.LoggedIn(equip: player =>
        {
            Events.Start(player, "scratchCard", 86400);
            player.SetAmount(PropertyType.ScratchCard, cards);
            player.SetAmount(PropertyType.Diamond, 100);
            // With Present at the server's current day, the tests can count from exactly the
            // number of cards given here.
            player.Record<ScratchCardsRecord>(Events.Last(player, "scratchCard")!).Present = player.World.Day();
            player.Record<ScratchGuideRecord>().HasPlayed = true;
            equip?.Invoke(player);
        });
        game.Until("the event is there", static () => ActivityCenterMgr.Instance.GetActivityData(ActivityName.ScratchCard) is ScratchCardData { OwnCardCount: > 0 }, seconds: 30);
        game.Seconds(3);
        return game;
    }

    [Fact]
    public void FiveCardsFillARowAndAStage()
    {
        using var game = WithCards(6);
        game.SavePicture("scratch-door");
        Cards.OnEntranceClick();
        game.Until("the window is open", () => game.Find("UIScratchCard/PlayMulti") != null);
        game.Seconds(1);
        game.SavePicture("scratch");
        // All cards show the first creature: its row of three is full after the third.
        game.Server.Change(Global.UserData.Uid, static player => player.World.Tables.Set("ScratchCardWeight", new Tarnwick.Com.Orbelle.Proto.ScratchCardWeightConfigAry
        {
            Ary = { new Tarnwick.Com.Orbelle.Proto.ScratchCardWeightConfig { ID = 1, Weights = { 1 } } },
        }));
        // Read before the play, because the comparison at the end must show that the row or the
        // stage has paid coins.
        long coins = Global.UserData.Money.Value;
        game.Tap("UIScratchCard/PlayMulti");
        for (int i = 1; i <= 4; i++)
        {
            game.Seconds(.35f);
            game.SavePicture("scratch-play-" + i);
        }
        // Five of the six cards are spent by now, although the rewards have yet to be taken.
        Assert.Equal(1, Cards.OwnCardCount);
        game.Until("the pictures are shown", () => game.Find("GainPage/Mask") != null, seconds: 20);
        game.Seconds(.7f);
        game.SavePicture("scratch-gain");
        // Escape during the play may hurry the pictures along but must not close the window, which
        // the check below makes sure of.
        game.Key(Key.Escape);
        game.Seconds(.3f);
        game.SavePicture("scratch-fly");
        Assert.True(UIManager.Instance.IsWinShowing(WinID.UIScratchCard), "nobody leaves in the middle");
        game.TakeRewards();
        game.TakeRewards();
        game.Seconds(3);
        game.SavePicture("scratch-after");
        // Five equal creatures fill one row of three and leave 5 - 3 = 2 in the next.
        Assert.Equal(2, Cards.GetPatternInfo(1)!.Count);
        Assert.Equal(game.Server.Change(Global.UserData.Uid, static player => player.Amount(PropertyType.Money)), Global.UserData.Money.Value);
        Assert.True(Global.UserData.Money.Value > coins);

        // One card is left, too few for a play of five, so the same button now opens the shop. The
        // second offer there adds five: 1 + 5 = 6.
        game.Tap("UIScratchCard/PlayMulti");
        game.Until("the shop offers cards", () => game.Find("UIActivityQuickBuy/Offer") != null);
        game.Seconds(1);
        game.SavePicture("scratch-shop");
        game.Tap(game.Get("UIActivityQuickBuy/Items").Children[1].Find("Buy")!);
        game.TakeRewards();
        game.Until("five more cards", static () => Cards.OwnCardCount, 6L);
        game.Seconds(1);
        game.Tap("UIScratchCard/Introduce");
        game.Seconds(1);
        game.SavePicture("scratch-help");
        game.Key(Key.Escape);
        game.Seconds(.5f);
        Assert.False(game.Sees("UIScratchCard/IntroducePage"));
        Assert.True(UIManager.Instance.IsWinShowing(WinID.UIScratchCard), "only the help closes");
        game.CheckLog();
    }

    [Fact]
    public void ALostPlayCostsNothingAndAClosedWindowKeepsNothingBack()
    {
        using var game = WithCards(3);
        Cards.OnEntranceClick();
        game.Until("the window is open", () => game.Find("UIScratchCard/PlayOnce") != null);
        game.Seconds(1);
        // The refused play must not cost a card. The fault is cleared afterwards so that the next
        // play gets its answer.
        game.Faults.Refuse((int)CMD.ScratchCardOpenReq, 1);
        game.Tap("UIScratchCard/PlayOnce");
        game.Seconds(2);
        Assert.Equal(3, Cards.OwnCardCount);
        game.Faults.Clear();

        // A score of 39 is so close to the stage that a single card completes it and earns 5
        // energy. The old energy is read before the tap, since the reward may come at any time
        // after it.
        game.Server.Change(Global.UserData.Uid, static player => player.Record<ScratchCardsRecord>().Score = 39);
        long energy = Global.UserData.Energy.Value;
        game.Tap("UIScratchCard/PlayOnce");
        game.Until("the card is spent", static () => Cards.OwnCardCount, 2L);
        // The window is closed as soon as the card is spent, before the reward has been shown. The
        // energy must arrive all the same, and input must be released again.
        UIManager.Instance.CloseWin(WinID.UIScratchCard);
        game.Until("the stage's energy is there", static () => Global.UserData.Energy.Value, energy + 5);
        game.Until("the player may act", static () => GameStateMgr.Instance.InputEnabled.Value);
        // This broadcast has no content and arrives while the window is closed; the one below has
        // content and finds the window open. Both paths have to get by without trouble.
        EventCenter.Invoke(EventNames.ScratchCardBroadcast, new ScratchCardBroadcast(null));
        Cards.OnEntranceClick();
        game.Until("the window is open again", () => game.Find("UIScratchCard/PlayOnce") != null);
        game.Seconds(1);
        EventCenter.Invoke(EventNames.ScratchCardBroadcast, new ScratchCardBroadcast(Newtonsoft.Json.Linq.JObject.Parse("""{"UID":5,"Name":"Tilda Acorn","Pattern":3}""")));
        game.Seconds(1);
        game.SavePicture("scratch-news");
        game.CheckLog();
    }

    [Fact]
    public void ANewcomerIsLedToTheCards()
    {
        // HasPlayed has to be false before login, or the guide does not begin. The steps run in a
        // fixed order: events' door, way in, help button.
        using var game = WithCards(3, static player => player.Record<ScratchGuideRecord>().HasPlayed = false);
        game.Until("the finger points at the door of the events", () => game.Find("Finger") != null, seconds: 20);
        game.Seconds(1);
        game.SavePicture("scratch-guide");
        game.Tap(EngineRun.PlaceOf(game.Get("activity/Panel/Button")));
        game.Until("the finger points at the way in", () => game.Sees("UIActivityCenterPanel/Panel/Go") && game.Find("Finger") != null, seconds: 20);
        game.Seconds(2);
        game.SavePicture("scratch-guide-page");
        game.Tap(EngineRun.PlaceOf(game.Get("UIActivityCenterPanel/Panel/Go")));
        game.Until("the window is open", () => game.Find("UIScratchCard/Introduce") != null);
        game.Seconds(2);
        game.SavePicture("scratch-guide-2");
        game.Tap(EngineRun.PlaceOf(game.Get("UIScratchCard/Introduce")));
        game.Until("the guide is over", static () => !GuideMgr.Instance.IsGuiding());
        Assert.True(game.Sees("IntroducePage/Panel"));
        // At most six presses of Escape close whatever is still open, and the loop ends early once
        // no window is left on top.
        for (int i = 0; i < 6 && UIManager.Instance.GetTopWinID() != WinID.None; i++)
        {
            game.Seconds(1);
            game.Key(Key.Escape);
        }
        // A fresh list of events must not start the guide a second time. The ten seconds give it
        // time to appear if it were going to.
        CoroutineProxy.Start(ActivityCenterMgr.Instance.RequestActivityCenterList(null));
        game.Seconds(10);
        Assert.False(GuideMgr.Instance.IsGuiding(), "it comes once");
    }
}
