/*
 * Tests the season pass in two ways. SeasonPassTests plays it in a running game: During sets
 * medals, purchase state and bet on the server before login, OpenPass waits for the season's data
 * and opens the window, and the tests then take rewards, buy levels or the gold track, and spin
 * the wheel, some of them with refused, late or lost answers. PassLevelTests needs no running game
 * and feeds PassRuntimeData a small table of three levels to check how the client itself counts
 * medals and levels.
 */
using Snoutkin.Engine;
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>Medals, levels and both tracks of the season.</summary>
public sealed class SeasonPassTests
{
    /// <summary>
    /// Twenty days in seconds, long enough that the season does not end while a test runs.
    /// </summary>
    private const long Season = 20 * 86400;

    private static PassRuntimeData Data => PassMgr.Instance.Data;

    /// <summary>
    /// The event must be started before the record is filled, because the record takes its Run from
    /// the running event. equip comes last and can change anything set before it.
    /// </summary>
    private static GameRun During(long medals, bool isBought = false, int bet = 1, Action<Player>? equip = null) => GameRun.LoggedIn(energy: 200, bet: bet, equip: player =>
    {
        player.Record<IslandRecord>().Id = 3;
        player.SetAmount(PropertyType.Diamond, 300);
        Events.Start(player, SeasonPass.Id, Season);
        var record = player.Record<SeasonPassRecord>();
        (record.Run, record.Medals, record.IsBought) = (Events.Running(player, SeasonPass.Id)!.Run, medals, isBought);
        equip?.Invoke(player);
    });

    private static void OpenPass(GameRun game)
    {
        // The window is opened only after the server's season data has arrived, which shows in a
        // maximum level and a need above 0. Input is released later than the window appears, so
        // the second wait asks for both.
        game.Until("the season is known", static () => Data.MaxLevel > 0 && Data.NeedExp > 0);
        game.Tap("passMedal/Panel/Button");
        game.Until("the pass is there", () => game.Sees("UIPass") && GameStateMgr.Instance.InputEnabled);
        game.Seconds(2.5f);
    }

    /// <summary>
    /// Levels count from 1 and the rows from 0, hence the subtraction. The pass window must be
    /// open, and the list must hold at least that many rows.
    /// </summary>
    private static Node RowOf(int level) => UIManager.Instance.GetWinInstance(WinID.UIPass)!.Node.GetAllInChildren<UIPassListItem>()[level - 1].Node;

    [Fact]
    public void RewardsAreTakenAndTheGoldTrackIsBought()
    {
        // 1100 medals fill five levels, so five free rewards are waiting while the gold track is
        // still locked.
        using var game = During(medals: 1100);
        game.Seconds(1);
        game.SavePicture("pass-entrance");
        OpenPass(game);
        game.SavePicture("pass");
        Assert.Equal(5, Data.ReachedLevels);

        game.Tap("Top/Medal");
        game.Seconds(1);
        game.SavePicture("pass-sources");
        game.Tap((320, 60));
        game.Seconds(1);

        // Tapping one reward opens a popup, whose All button then takes the free rewards of the
        // five reached levels together.
        game.Tap(RowOf(1).Find("Free")!);
        game.Until("the reward is offered", () => game.Sees("PassMedalGetRewardPopup"));
        game.Seconds(1);
        game.SavePicture("pass-reward");
        game.Tap("Buttons/All");
        game.Until("all free rewards are taken", static () => Data.LevelData.Count(static level => level.GotFreeReward), 5);
        game.TakeRewards();
        game.Seconds(3);
        game.SavePicture("pass-taken");
        // Nothing may be left to claim here: the rewards of the gold track do not count before it
        // is bought.
        Assert.False(Data.HaveRewardToCliam());

        // What this button offers depends on the purchase: the gold pass as long as it is missing,
        // and further levels once it is bought, as LevelsAreBoughtWithDiamonds shows.
        game.Tap("Bottom/Action");
        game.Until("the gold pass is offered", () => game.Sees("UnlockPassMedalPopup"));
        game.Seconds(1.5f);
        game.SavePicture("pass-offer");
        game.Tap("Preview");
        game.Seconds(.5f);
        game.SavePicture("pass-offer-all");
        game.Tap((320, 60));
        game.Seconds(.5f);
        game.Tap("UnlockPassMedalPopup/Panel/Buy");
        game.Until("the store asks", () => game.Sees("UICommonDialogSnout"));
        game.Seconds(1);
        game.Tap("UICommonDialogSnout/Panel/Content/Confirm");
        game.Until("the gold track is open", static () => Data.PassUnlock);
        // The two pictures catch the unlocking at .9 and 1.8 seconds, so a changed pause shows
        // another moment of the animation.
        game.Seconds(.9f);
        game.SavePicture("pass-unlocking");
        game.Seconds(.9f);
        game.SavePicture("pass-unlocking2");
        game.Seconds(3);
        game.SavePicture("pass-gold");
        game.CheckLog();
    }

    /// <summary>Looks and cards for the wheel are won here, too: each is shown, and is the player's on both sides.</summary>
    [Fact]
    public void TheWholeSeasonGivesLooksAndFunctionCards()
    {
        // 13,000 medals with the gold track bought put the rewards of both tracks within reach, so
        // a single tap on All sets off a long chain of windows.
        using var game = During(medals: 13_000, isBought: true);
        OpenPass(game);
        game.Tap(RowOf(1).Find("Free")!);
        game.Until("the reward is offered", () => game.Sees("PassMedalGetRewardPopup"));
        game.Seconds(1);
        game.Tap("Buttons/All");
        int pictures = 0;
        // These looks come in windows of their own, which need their confirm button tapped; other
        // rewards go through TakeReward.
        string[] ways = ["UIGainShieldSkin/Panel/Confirm", "GotPicFramePopup/Panel/Content/Confirm"];
        // The condition does the work as well as the check: each poll either confirms one look or
        // takes one reward. It ends only after at least four looks and with no reward playing or
        // on display, because between two rewards the screen can be quiet for a moment.
        game.Until("everything has been seen", () =>
        {
            if (GameStateMgr.Instance.InputEnabled && Array.Find(ways, game.Sees) is { } way)
            {
                game.SavePicture("pass-look-" + ++pictures);
                game.Tap(way);
            }
            else
                game.TakeReward();
            return pictures >= 4 && !RewardMgr.Instance.IsPlayingReward && !RewardMgr.Instance.IsDisplayingReward;
        }, seconds: 200);
        // Six kinds of wheel cards must have arrived, counted by kind and not by number of cards.
        game.Until("the cards for the wheel are there", static () => FunctionCardMgr.Instance.functionCardList.Count(static kind => kind.num > 0), 6);
        Assert.Equal([1, 2, 3, 4], game.Server.Change(Global.UserData.Uid, static player => player.Record<ShieldSkinsRecord>().Owned.Keys.Order()));
        Assert.Equal(1, GuardCardMgr.Instance.cardGroupDict.Values.SelectMany(static group => group.CardDatas).Count(static card => card is { IsDiamondCard: true, Num: 1 }));
        Assert.Contains(3, game.Server.Change(Global.UserData.Uid, static player => player.Record<PictureFramesRecord>().Owned.Keys.ToList()));
        game.CheckLog();
    }

    [Fact]
    public void LevelsAreBoughtWithDiamonds()
    {
        // 780 medals fill four levels. The gold track is already bought, so the button at the
        // bottom offers levels.
        using var game = During(medals: 780, isBought: true);
        OpenPass(game);
        game.Tap("Bottom/Action");
        game.Until("the levels are offered", () => game.Sees("UIPassBuyBoost") && game.TextOf("Buy/Price") == "40");
        game.Seconds(1);
        // The offer starts at one level for 40 diamonds. Two taps on Plus make it three levels, so
        // the price becomes 3 * 40 = 120.
        game.Tap("Number/Plus");
        game.Tap("Number/Plus");
        game.Seconds(1);
        game.SavePicture("pass-boost");
        Assert.Equal("120", game.TextOf("Buy/Price"));

        // A refused purchase must change neither side of the bargain: still 4 levels and 300
        // diamonds. The window stays open, so the same button can be tapped again once the fault
        // is cleared.
        game.Faults.Refuse((int)CMD.GamePassQuickBuyReq, 1);
        game.Tap("UIPassBuyBoost/Panel/Buy");
        game.Seconds(2);
        Assert.Equal((4, 300), (Data.ReachedLevels, Global.UserData.Diamond.Value));
        game.Faults.Clear();
        game.Tap("UIPassBuyBoost/Panel/Buy");
        // The second try brings 4 + 3 = 7 levels and leaves 300 - 120 = 180 diamonds.
        game.Until("the levels are reached", static () => Data.ReachedLevels, 7);
        Assert.Equal(180, Global.UserData.Diamond.Value);
        game.Seconds(1.2f);
        game.SavePicture("pass-rising");
        game.Seconds(4);
        game.SavePicture("pass-risen");

        game.Tap(RowOf(6).Find("Gold")!);
        game.Until("the reward is offered", () => game.Sees("PassMedalGetRewardPopup"));
        game.Seconds(1);
        game.SavePicture("pass-reward-gold");
        // On this popup a tap beside the panel also asks for the reward, so the fault has to be
        // set before it. After the refusal no gold reward may be marked as taken.
        game.Faults.Refuse((int)CMD.GamePassRewardReq, 1);
        game.Tap((320, 60));
        game.Seconds(2);
        Assert.DoesNotContain(Data.LevelData, static level => level.GotPassReward);
        game.Tap("Back");
    }

    /// <summary>The events are asked again then, and the season's answer comes while the levels light up.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void BoughtLevelsAreLitAfterALostAnswer(int moreLost)
    {
        using var game = During(medals: 780, isBought: true);
        OpenPass(game);
        game.Tap("Bottom/Action");
        game.Until("the levels are offered", () => game.Sees("UIPassBuyBoost") && game.TextOf("Buy/Price") == "40");
        game.Seconds(1);
        // The server sells the level but its answer is lost, so the client has to learn of it from
        // the season's data.
        game.Faults.Set((int)CMD.GamePassQuickBuyReq, new Fault(FaultKind.LoseAnswer), 1);
        // In the second case the request for that data loses its answer too, and the level must
        // still light up in the end.
        if (moreLost > 0)
            game.Faults.Set((int)CMD.GamePassInfoReq, new Fault(FaultKind.LoseAnswer), moreLost);
        game.Tap("UIPassBuyBoost/Panel/Buy");
        // Four levels were full and one was bought, which makes five. The longer limit allows for
        // the answers that have to time out first.
        game.Until("the level is reached", static () => Data.ReachedLevels, 5, seconds: 30);
        game.Seconds(5);
        // The purchase went through on the server, so an offer still open would invite the player
        // to pay a second time.
        Assert.False(game.Sees("UIPassBuyBoost"), "it is offered once more");
        // The mask covers a row that is not yet reached; the fifth must have lost it.
        Assert.False(RowOf(5).Find("Mask")!.ActiveSelf);
    }

    /// <summary>The game asks for the events by itself, after every slow answer.</summary>
    [Fact]
    public void TheListStaysWhereThePlayerHasScrolled()
    {
        using var game = During(medals: 780);
        OpenPass(game);
        // The list is held in a variable, so the check below reads the same scroll view whose
        // position is set here.
        var list = UIManager.Instance.GetWinInstance(WinID.UIPass)!.Node.GetAllInChildren<VirtualList>()[0].scrollRect;
        list.VerticalNormalizedPosition = .3f;
        game.Seconds(1);
        // This repeats by hand the request that the game makes on its own. The new data must
        // refresh the rows without moving the list, give or take .01.
        CoroutineProxy.Start(ActivityCenterMgr.Instance.RequestActivityCenterList(null));
        game.Seconds(3);
        Assert.Equal(.3f, list.VerticalNormalizedPosition, .01f);
    }

    [Fact]
    public void ARewardOnItsWayIsNotOfferedAgain()
    {
        using var game = During(medals: 780);
        OpenPass(game);
        // The answer must still be on its way when the second tap is checked. The pauses after the
        // request add up to 2 seconds, so they have to stay below the delay of 4.
        game.Faults.Set((int)CMD.GamePassRewardReq, new Fault(FaultKind.Late, 4), 1);
        game.Tap(RowOf(1).Find("Free")!);
        game.Until("the reward is offered", () => game.Sees("PassMedalGetRewardPopup"));
        game.Seconds(1);
        game.Tap((320, 60));
        game.Seconds(1);
        // The second tap aims at the place of the button and not at the button itself, and no
        // popup may come from it.
        game.Tap(EngineRun.PlaceOf(RowOf(1).Find("Free")!));
        game.Seconds(1);
        Assert.False(game.Sees("PassMedalGetRewardPopup"));
    }

    /// <summary>
    /// At a bet of 3 a shield brings 1 * 3 medals and energy 2 * 3, while money brings none.
    /// </summary>
    [Theory]
    [InlineData(WheelResultType.Shield, 3)]
    [InlineData(WheelResultType.Energy, 6)]
    [InlineData(WheelResultType.Money, 0)]
    public void TheWheelGivesMedalsTimesTheBet(WheelResultType slot, int medals)
    {
        // The slot is fixed on the server before login, so the spin lands where the case needs it.
        // The player starts with 2 medals, which the expected total has to include.
        using var game = During(medals: 2, bet: 3, equip: player => player.Record<NextSpinRecord>().Slot = Wheel.SlotOf(player, slot));
        game.Until("the season is known", static () => Data.MaxLevel > 0 && Data.NeedExp > 0);
        game.Until("the button can be pressed", static () => GameRun.CanTap && GameStateMgr.Instance.WheelButonEnabled, seconds: 30);
        game.Tap("PointerHandle");
        game.Seconds(4);
        // For money the total is 2 from the start, so this wait ends at once. A medal given by
        // mistake would show up in the comparison with the server further down.
        game.Until("the medals are counted", static () => Data.TotalExp, 2L + medals, seconds: 30);
        game.Seconds(.9f);
        game.SavePicture("pass-medals-" + slot);
        game.Until("the wheel is free", static () => GameRun.CanTap && GameStateMgr.Instance.WheelButonEnabled && !WheelMgr.Instance.IsInSpin, seconds: 60);
        game.Seconds(2);
        // The client's own count is kept before the server is asked, because the answer overwrites
        // Data. Both must match in total, level, progress and need.
        var own = (Data.TotalExp, Data.CurrentLevel, Data.CurrentExp, Data.NeedExp);
        bool isAnswered = false;
        CoroutineProxy.Start(PassMgr.Instance.RequestPassInfo(_ => isAnswered = true, false));
        game.Until("the server has answered", () => isAnswered);
        Assert.Equal((Data.TotalExp, Data.CurrentLevel, Data.CurrentExp, Data.NeedExp), own);
        game.CheckLog();
    }

    [Theory]
    [InlineData(WinID.UIPassBuyPass, "pass-buy")]
    [InlineData(WinID.UIPassBuyPassTips, "pass-buy-tips")]
    public void TheGoldTrackHasItsOtherWindows(WinID window, string picture)
    {
        using var game = During(medals: 2000);
        // These windows are opened directly and sell a product, so the product's data must be
        // there before them.
        game.Until("the season is known", static () => Data.MaxLevel > 0 && PassMgr.Instance.CurProductItemData != null);
        UIManager.Open(window);
        game.Seconds(2);
        game.SavePicture(picture);
        game.Tap("Panel/Buy");
        game.Until("the store asks", () => game.Sees("UICommonDialogSnout"));
        game.Seconds(1);
        game.Tap("UICommonDialogSnout/Panel/Content/Confirm");
        // The variable window is captured, so each case waits for its own window to close, and
        // only together with the unlocked gold track.
        game.Until("the window goes with the purchase", () => Data.PassUnlock && !UIManager.Instance.IsWinOpened(window));
        game.CheckLog();
    }
}

/// <summary>The player's own count of medals, which must be the server's.</summary>
public sealed class PassLevelTests : ClientTest
{
    /// <summary>
    /// Builds a season of three levels that need 5, 10 and 20 medals, puts the player at medals
    /// within level (counted from 1) and then adds gain. A gain of 0 shows the state as the server
    /// reports it.
    /// </summary>
    private static PassRuntimeData After(int level, long medals, long gain)
    {
        var data = new PassRuntimeData();
        // The table has to be parsed first, because the next line takes the need of the current
        // level from the parsed rows.
        data.ParseRewardConfig(new SnoutkinPassRewardConfigAry { Ary = { Row(1, 5), Row(2, 10), Row(3, 20) } });
        data.ParseData(new PassInfoRsp { CurrentLevel = level, CollectMedal = medals, NeedMedal = data.LevelData[level - 1].NeedExp });
        data.CalculateLevelAndExp(gain);
        return data;

        static SnoutkinPassRewardConfig Row(int id, long need) => new() { ID = id, NeedMedal = need, Rewards = new PassLevelReward() };
    }

    /// <summary>
    /// CurrentLevel counts the full levels, except that the last level already reports 3 when it is
    /// entered. With 3 medals in level 1, a gain of 13 makes 16; 5 fill the first level and 10 the
    /// second, so 1 is left towards 20. Medals beyond the last need stay in the count: 20 + 7 = 27.
    /// </summary>
    [Theory]
    [InlineData(1, 0, 4, 0, 4, 5)]
    [InlineData(1, 0, 5, 1, 0, 10)]
    [InlineData(1, 3, 13, 3, 1, 20)]      // two levels at once; the last one has the count of all
    [InlineData(2, 9, 1, 3, 0, 20)]
    [InlineData(3, 19, 1, 3, 20, 20)]
    [InlineData(3, 20, 7, 3, 27, 20)]     // nothing is lost after the last level
    public void GainsMoveTheLevelOn(int level, long medals, long gain, long newLevel, long newMedals, long need)
    {
        var data = After(level, medals, gain);
        Assert.Equal((newLevel, newMedals, need), (data.CurrentLevel, data.CurrentExp, data.NeedExp));
    }

    /// <summary>
    /// ReachedLevels tells a last level that is only entered from one that is full, which
    /// CurrentLevel cannot: 19 of 20 medals give 2, and 20 give 3.
    /// </summary>
    [Theory]
    [InlineData(1, 4, 0)]
    [InlineData(2, 0, 1)]
    [InlineData(3, 19, 2)]
    [InlineData(3, 20, 3)]
    public void TheLastLevelIsReachedWhenItIsFull(int level, long medals, int reached) => Assert.Equal(reached, After(level, medals, 0).ReachedLevels);

    /// <summary>
    /// At most two units are shown and the rest is dropped, not rounded: 86399 seconds are 23h 59m
    /// and 59 seconds, of which the seconds vanish. Below a minute only seconds remain, and 0 has a
    /// text of its own.
    /// </summary>
    [Theory]
    [InlineData(86400, "Pass ends in 1d 0h")]
    [InlineData(86399, "Pass ends in 23h 59m")]
    [InlineData(3600, "Pass ends in 1h 0m")]
    [InlineData(60, "Pass ends in 1m 0s")]
    [InlineData(59, "Pass ends in 59s")]
    [InlineData(0, "This pass is over")]
    public void TheTimeLeftIsToldInItsLargestUnits(int seconds, string text) => Assert.Equal(text, UIPass.TimeText(seconds));
}
