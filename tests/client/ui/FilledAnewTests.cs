using Snoutkin.Engine;
using Snoutkin.Protocol;
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>What is filled anew while the player looks at it: a day begins, an event ends, an answer is lost.</summary>
public sealed class FilledAnewTests
{
    private static void Renew(GameRun game)
    {
        EventCenter.Invoke(EventNames.AnswerLost);
        game.Seconds(4);
    }

    [Fact]
    public void TheOfferOfTheGoldTrackNamesEachRewardOnce()
    {
        using var game = GameRun.LoggedIn(equip: static player =>
        {
            player.Record<IslandRecord>().Id = 3;
            Events.Start(player, SeasonPass.Id, 20 * 86400);
            var record = player.Record<SeasonPassRecord>();
            (record.Run, record.Medals) = (Events.Running(player, SeasonPass.Id)!.Run, 1100);
        });
        game.Until("the season is known", static () => PassMgr.Instance.Data is { MaxLevel: > 0, NeedExp: > 0 });
        UIManager.Open(WinID.UnlockPassMedalPopup);
        game.Until("it is offered", () => game.Sees("UnlockPassMedalPopup/AtOnce/Rewards"));
        game.Seconds(2);
        int Count() => game.Get("UnlockPassMedalPopup/AtOnce/Rewards").Children.Count;
        int before = Count();
        Renew(game);
        Assert.Equal(before, Count());
    }

    private static GameRun InTheClan(DateTimeOffset? now = null)
    {
        static void Join(Player player)
        {
            player.Record<ModulesRecord>().Open.AddRange(["bet", "family"]);
            Clan.All(player.World).First(static clan => clan.Record.Name == "Sunny Sailors").Admit(player, ClanRank.Member);
            Events.Start(player, ClanEvent.Id, 86400);
            player.Give(PropertyType.FamilyLimitScore, 100);
        }
        var game = GameRun.LoggedIn(equip: Join, now: now);
        game.Seconds(2);
        return game;
    }

    private static void Enter(GameRun game, string tab)
    {
        CoroutineProxy.Start(JumpInfoHelper.Jump(JumpType.Clan, JumpFormType.None, tab));
        game.Seconds(2);
        game.Until("nothing is being loaded", () => !game.Sees("CommonAssestLoading"));
        game.Seconds(1);
    }

    [Fact]
    public void ANewDayBringsANewCheckInToTheOpenClan()
    {
        using var game = InTheClan(new DateTimeOffset(2026, 3, 14, 23, 58, 0, TimeSpan.Zero));
        Enter(game, "1");
        bool CanSign() => game.Get("Head/Sign").Get<Button>()!.Enabled;
        Assert.True(CanSign());
        game.Tap("Head/Sign");
        game.TakeRewards();
        game.Until("that was today's", () => !CanSign());
        game.Until("a new day", CanSign, seconds: 150);
    }

    [Fact]
    public void ACheckInWithoutAnAnswerCounts()
    {
        using var game = InTheClan();
        Enter(game, "1");
        game.Faults.Set($"rpc/{(int)Pb.CMD.CMD_TRIBE_SIGN_REQ}", new Fault(FaultKind.LoseAnswer), times: 2);
        game.Tap("Head/Sign");
        game.Until("it is known", () => !game.Get("Head/Sign").Get<Button>()!.Enabled, seconds: 60);
    }

    [Fact]
    public void TheClansStoreSellsAgainAfterABadMoment()
    {
        using var game = InTheClan();
        Enter(game, "4");
        game.Tap("40");
        game.Seconds(1);
        game.Faults.Set(100157, new Fault(FaultKind.Ignore));
        game.Faults.Set($"rpc/{(int)Pb.CMD.CMD_TRIBE_INFO_REQ}", new Fault(FaultKind.Ignore));
        game.Tap("BuyMultipleDialog/Panel/Content/Buy");
        game.Seconds(60);
        game.Faults.Clear();
        if (!game.Sees("BuyMultipleDialog/Panel/Content/Buy"))
            game.Tap("40");
        game.Seconds(1);
        game.Tap("BuyMultipleDialog/Panel/Content/Buy");
        game.Until("the points are spent", () => game.Server.Change(Global.UserData.Uid, static player => player.Amount(PropertyType.FamilyLimitScore)) < 100, seconds: 30);
    }

    private static GameRun AtTheToyShop(Action<Player> equip)
    {
        var game = GameRun.LoggedIn(equip: player =>
        {
            player.Record<ModulesRecord>().Open.AddRange(["bet", "pet"]);
            Pets.Give(player, Pets.Dog);
            equip(player);
        });
        game.Seconds(2);
        game.Tap(Stage.Root.GetInChildren<PetEntrance>()!.Node);
        game.Until("the room is there", () => game.Sees("UIPetMainView/Content/FeedExp"), seconds: 10);
        game.Seconds(2);
        game.Tap("UIPetMainView/Content/BuyToy");
        game.Until("the shop is there", () => game.Sees("UIPetToyView/Balls"), seconds: 5);
        game.Seconds(2);
        return game;
    }

    [Fact]
    public void AToyMadeBetterIsBetterEverywhere()
    {
        using var game = AtTheToyShop(static player =>
        {
            player.Record<PetsRecord>().Toys[Pets.Dog] = new Toy();
            player.Record<PetsRecord>().Wands = 20;
        });
        game.Tap("UIPetToyView/Toy2");
        game.Until("the toy is shown", () => game.Sees("UIPetToyUpgradeView/Upgrade"), seconds: 5);
        game.Seconds(1);
        Renew(game);
        game.Tap("UIPetToyUpgradeView/Upgrade");
        game.Seconds(2);
        Assert.Equal(2, game.Server.Change(Global.UserData.Uid, static player => player.Record<PetsRecord>().Toys[Pets.Dog].Level));
        Assert.Equal(2, PetMgr.Instance.Data.GetPetToyData(PetIds.Dog)!.Level);
    }

    /// <summary>The shop's answer is on its way while the player draws: it must not promise the next draw for nothing.</summary>
    [Fact]
    public void ADrawMeanwhileIsNotForgotten()
    {
        using var game = AtTheToyShop(static player => player.SetAmount(PropertyType.Diamond, 1000));
        game.Faults.Set(URLs.PetToyInit, new Fault(FaultKind.Late, 1.9), times: 1);
        OwnQuestions.Renew(static () => EventCenter.Invoke(EventNames.AnswerLost));
        game.Seconds(1.1f);
        game.Tap("UIPetToyView/Balls/Ball");
        game.Until("the prize is shown", () => game.Sees("UIPetToyRewardView/Confirm"), seconds: 15);
        game.Seconds(1);
        game.Tap("UIPetToyRewardView/Confirm");
        game.Seconds(4);
        game.Tap("UIPetToyView/Balls/Ball");
        game.Seconds(2);
        Assert.Equal((true, 1000L), (game.Sees("UICommonDialogDiamond"), game.Server.Change(Global.UserData.Uid, static player => player.Amount(PropertyType.Diamond))));
    }

    [Fact]
    public void TheLetterThatIsReadStaysOpen()
    {
        using var game = GameRun.LoggedIn(equip: static player =>
        {
            for (int i = 0; i < 8; i++)
                Mails.Send(player, "Mail.Rest", (PropertyType.Energy, 10 + i));
        });
        game.Seconds(5);
        UIManager.Open(WinID.MessageCenterPanel);
        game.Seconds(2);
        game.Tap("MessageCenterPanel/DropDownPanel/Panel/Content/Tabs/Tab/Off");
        game.Seconds(1);
        var list = game.Get("Mails/VList");
        game.Tap(list.Find("Content/InnerList")!.Children[2]);
        game.Seconds(1);
        list.Get<ScrollView>()!.VerticalNormalizedPosition = .6f;
        game.Seconds(1);
        string Read() => Assert.Single(list.GetAllInChildren<MailMsgItem>(), static row => row.IsActiveAndEnabled && row.Node.Find("Content")!.IsActive)
            .Node.Find("Content/RewardRow")!.GetAllInChildren<Text>()[0].Content;
        string before = Read();
        Renew(game);
        Assert.Equal(before, Read());
    }

    [Fact]
    public void ANewMinerFindsIceAlsoWhenTheFirstAnswerWasLost()
    {
        using var game = GameRun.LoggedIn(equip: static player => Events.Start(player, "mining", 3600));
        game.Until("the event is there", static () => ActivityCenterMgr.Instance.GetActivityData(ActivityName.CoinMiner) is { IsNotice: true }, seconds: 30);
        game.Seconds(3);
        game.Faults.Set((int)CMD.GameMiningDetailReq, new Fault(FaultKind.LoseAnswer), times: 1);
        ActivityCenterMgr.Instance.GetActivityData(ActivityName.CoinMiner)!.OnEntranceClick();
        game.Until("the mine has ice", () => game.Find("Mine/Blocks/CoinMinerBlock") != null, seconds: 60);
        game.Seconds(1);
        game.Tap("CoinMinerFreeReward/Confirm");
        game.Until("the mascot explains", () => game.Sees("Drag the shovel"));
    }

    /// <summary>Another event ends while the mascot explains. A second welcome over the guide would let nobody out.</summary>
    [Fact]
    public void ANewMinerIsGreetedOnce()
    {
        using var game = GameRun.LoggedIn(equip: static player =>
        {
            player.Record<IslandRecord>().Id = 5;
            Events.Start(player, "mining", 3600);
            Events.Start(player, Bank.Id, 60);
        });
        game.Until("the event is there", static () => ActivityCenterMgr.Instance.GetActivityData(ActivityName.CoinMiner) is { IsNotice: true }, seconds: 30);
        game.Seconds(3);
        ActivityCenterMgr.Instance.GetActivityData(ActivityName.CoinMiner)!.OnEntranceClick();
        game.Until("the mine is open", () => game.Find("Mine/Blocks/CoinMinerBlock") != null);
        game.Seconds(1);
        game.Tap("CoinMinerFreeReward/Confirm");
        game.Until("the mascot explains", () => game.Sees("Drag the shovel"));
        game.Seconds(75);
        Assert.False(game.Sees("CoinMinerFreeReward"), "greeted again in the middle of the guide");
        game.Tap(new Vec2(320, 300));
        game.Until("the hand shows the way", () => game.Find("Drag/Container/Hand") != null);
        game.Seconds(1.5f);
        Drag(game, GuideMgr.Instance.GetTarget(GuideTargetID.CoinMinerBlock)!.transform.Get<CoinMinerBlock>()!.pos);
        game.Until("the mascot is glad", () => game.Sees("Well done"));
        game.Seconds(1);
        game.Tap(new Vec2(320, 300));
        game.Until("the player is on his own", static () => !GuideMgr.Instance.IsGuiding());
    }

    private static void Drag(GameRun game, CoinMiner.Point ice, float rest = 0)
    {
        var (from, to) = (EngineRun.PlaceOf(game.Get("CoinMinerPopup/Shovel")), PlaceOf(ice));
        game.Press(from);
        for (int i = 1; i <= 6; i++)
            game.MoveTo(Vec2.Lerp(from, to, i / 6f));
        game.Seconds(rest);
        game.Release(to);
    }

    private static Vec2 PlaceOf(CoinMiner.Point cell) => new(70 + 100 * cell.x, 174 + 50 + 100 * (6 - cell.y + CoinMinerMgr.Instance.Data.mapData.startRow));

    [Theory]
    [InlineData(.2f, 0)]
    [InlineData(1.2f, 0)]
    [InlineData(1.9f, 0)]
    [InlineData(1.2f, 2)]
    public void WhatIsDugMeanwhileStaysDug(float after, float rest)
    {
        using var game = GameRun.LoggedIn(equip: static player =>
        {
            Events.Start(player, "mining", 3600);
            var tools = player.Record<MiningToolsRecord>();
            (tools.HasDug, tools.HasGift) = (true, true);
            player.SetAmount(PropertyType.MiningItemShovel, 60);
        });
        game.Until("the event is there", static () => ActivityCenterMgr.Instance.GetActivityData(ActivityName.CoinMiner) is { IsNotice: true }, seconds: 30);
        game.Seconds(3);
        ActivityCenterMgr.Instance.GetActivityData(ActivityName.CoinMiner)!.OnEntranceClick();
        game.Until("the mine is open", () => game.Find("Mine/Blocks/CoinMinerBlock") != null);
        game.Seconds(1);
        var map = CoinMinerMgr.Instance.Data.mapData;
        var ice = Enumerable.Range(0, 6).Select(static x => new CoinMiner.Point(x, 0)).First(map.CheckPosIsIce);
        game.Faults.Set((int)CMD.GameMiningDetailReq, new Fault(FaultKind.Late, 2), times: 1);
        EventCenter.Invoke(EventNames.AnswerLost);
        game.Seconds(1 + after);
        Drag(game, ice, rest);
        game.Seconds(4);
        game.Until("the player may act again", static () => GameStateMgr.Instance.InputEnabled.Value, seconds: 20);
        Assert.True(game.Server.Change(Global.UserData.Uid, player => player.Amount(PropertyType.MiningItemShovel)) < 60, "nothing was dug");
        Assert.True(map.CheckPosIsEmpty(ice), "the ice is back");
        game.CheckLog();
    }

    [Fact]
    public void WhatWasSoldOutIsThereAgainOnANewDay()
    {
        using var game = InTheClan(new DateTimeOffset(2026, 3, 14, 23, 58, 0, TimeSpan.Zero));
        Enter(game, "4");
        game.Tap("40");
        game.Seconds(1);
        game.Tap("BuyMultipleDialog/Panel/Content/Plus");
        game.Seconds(.5f);
        game.Tap("BuyMultipleDialog/Panel/Content/Buy");
        game.TakeRewards();
        game.Until("it is sold out", () => game.Sees("2/2"));
        game.Seconds(1);
        game.Until("a new day", () => !game.Sees("2/2"), seconds: 150);
    }
}
