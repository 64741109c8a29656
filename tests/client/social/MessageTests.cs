/*
 * Tests the message centre and the bulletin board in the running client, and the choice of words
 * and of valid boards by direct calls without a run. Visit puts on the server what a player missed
 * while logged out, and the first test collects it; Everything holds samples that are sent, worded
 * and scrolled through. The board tests get a new board written by moving the player's
 * registration time and requesting the activity list, then delay its download to see what happens
 * meanwhile. Where a login matters, the order is logout, change on the server, then the guest
 * button.
 */
using Newtonsoft.Json.Linq;
using Snoutkin.Protocol;
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>The message centre in the running game.</summary>
public sealed class MessageTests
{
    /// <summary>
    /// Leaves one attack that meets no shield, one by a friend that meets a shield, a raid and two
    /// presents. The island has to be built before a standing part is looked for, and the fixed
    /// seed keeps it the same in each run. The shield is set before each strike because the strike
    /// finds whatever is there at that moment.
    /// </summary>
    private static void Visit(Player player)
    {
        var bots = Bots.Random(player.World, 2, player.Uid);
        Bots.Build(player, new Random(3));
        player.SetAmount(PropertyType.Shield, 0);
        int standing = player.Record<IslandRecord>().Parts.FindIndex(static part => part.Stands);
        Attack.Strike(bots[0], player, standing);
        player.SetAmount(PropertyType.Shield, 1);
        Attack.Strike(player.World.Player(Friends.Of(player).Friends[0]), player, standing);
        Raid.Take(bots[1], player, 12_345);
        Messages.Offer(player, MessageCenterType.SystemReward2, (PropertyType.Energy, 15));
        Messages.Offer(player, MessageCenterType.MondayReward, (PropertyType.Energy, 25), (PropertyType.Money, 300_000));
    }

    [Fact]
    public void WhoHasMissedSomethingIsToldAndCollects()
    {
        using var game = GameRun.LoggedIn(energy: 10);
        // Absence can't be waited for, so the window gets six seconds in which it could have
        // opened.
        game.Seconds(6);
        Assert.False(UIManager.Instance.IsWinShowing(WinID.MessageCenterPanel), "a newcomer has missed nothing");
        // Kept before the logout, because the change below is made while nobody is logged in.
        int uid = Global.UserData.Uid;
        EventCenter.Invoke(EventNames.Logout);
        game.Until("the login window offers its buttons", () => game.Sees("BtnGuest"), seconds: 60);
        game.Seconds(1);
        // Made between logout and login, so that the news are found on arrival and not pushed into
        // an open game.
        game.Server.Change(uid, Visit);
        game.Tap("BtnGuest");
        game.Until("the news open by themselves", () => game.Sees("MessageCenterPanel/DropDownPanel/Panel/Content/Messages"), seconds: 20);
        game.Seconds(2);
        game.SavePicture("messages");
        // The two presents from Visit and the letter that is opened further down.
        Assert.Equal(3, MessageCenterMgr.Instance.rewardCount);

        // A refused collection must not count as collected: the number stays at 3 and the same
        // button works again afterwards.
        game.Server.Faults.Refuse("msgcenter/reward", 7);
        game.Tap("Collect");
        game.Seconds(2);
        Assert.Equal(3, MessageCenterMgr.Instance.rewardCount);
        game.Server.Faults.Clear();
        game.Tap("Collect");
        game.TakeRewards();
        game.Tap("Collect");
        game.TakeRewards();
        // 10 at the start, 15 and 25 from the presents, 50 together. The letter is still unopened,
        // so one reward remains.
        game.Until("both presents are there", static () => Global.UserData.Energy.Value, 50L);
        Assert.Equal(1, MessageCenterMgr.Instance.rewardCount);

        game.Tap("Letters");
        game.Seconds(1);
        game.SavePicture("messages-mails");
        game.Tap("Mails/VList/Content/InnerList/0");
        game.Seconds(1);
        game.SavePicture("messages-mail");
        game.Tap("Collect");
        game.TakeRewards();
        // The letter brings another 50, from 50 to 100.
        game.Until("the letter is emptied", static () => Global.UserData.Energy.Value, 100L);
        game.Until("nothing waits", static () => MessageCenterMgr.Instance.rewardCount, 0);
        game.Seconds(1);
        game.SavePicture("messages-collected");

        // The window is closed and opened anew, so that what it shows no longer comes from the
        // view in which the letter was emptied.
        UIManager.Instance.CloseAllWinNotBottom();
        UIManager.Open(WinID.MessageCenterPanel);
        game.Until("the news are open again", () => game.Sees("Letters"));
        game.Seconds(1);
        game.Tap("Letters");
        game.Seconds(1);
        game.Tap("Mails/VList/Content/InnerList/0");
        game.Seconds(1);
        game.SavePicture("messages-mail-again");
        Assert.True(game.Sees("Collected"), "an emptied letter says so later, too");
        game.CheckLog();
    }

    private const string Shell = """{"name":"Milo","buildingId":2,"star":12}""";
    private const string Goods = """{"props":{"tili":5}}""";

    /// <summary>
    /// Message types with details as the server would send them. Each pair must lead to a sentence
    /// of its own, so the two of type 101 differ in "go" and in the name. The 3000000000 of type 5
    /// lies above 2147483647 and does not fit a 32-bit integer. A new kind is tested by adding it
    /// here.
    /// </summary>
    private static readonly (int Kind, string Details)[] Everything =
    [
        (1, """{"name":"Milo","star":12}"""), (2, Shell), (3, Shell), (4, Shell), (5, """{"name":"Milo","money":3000000000}"""), (7, """{"name":"Milo"}"""),
        (8, """{"name":"Milo","tName":"Tilda","money":500000}"""), (9, """{"name":"Milo","tName":"Tilda","reward":{"money":7000}}"""),
        (101, """{"name":"Milo","go":"invite","puid":5,"reward":{"tili":10}}"""), (101, """{"name":"Tilda","go":""}"""),
        (102, """{"tili":0,"tmoney":5,"reward":0}"""), (103, Goods), (104, """{"name":"Milo","tili":10}"""), (201, Shell),
        (203, """{"name":"Milo","petSubMoney":100,"money":700}"""), (655, "{}"), (667, """{"name":"Milo"}"""), (700, """{"rank":3}"""),
        (701, """{"name":"Truffles"}"""), (702, """{"name":"Truffles"}"""), (706, """{"props":{"tili":5,"money":1000,"tmoney":3}}"""),
        (707, Goods), (708, Goods), (801, Goods), (10000, """{"body":{"remainTime":60}}"""), (10001, """{"body":{"scene":"DungeonShotSceneFriend"}}"""),
    ];

    [Fact]
    public void EveryKindHasItsOwnWords()
    {
        using var game = GameRun.LoggedIn();
        game.Seconds(3);
        game.Server.Change(Global.UserData.Uid, static player =>
        {
            foreach (var (kind, details) in Everything)
                Messages.Tell(player, (MessageCenterType)kind, null, JObject.Parse(details));
        });
        // The callback replaces the empty list, so the count stays 0 until the answer is in. The
        // wait ends only at exactly as many entries as were sent.
        List<JToken> entries = [];
        MessageCenterMgr.Instance.GetMessageCenterData("1", list => entries = list);
        game.Until("all are listed", () => entries.Count, Everything.Length);
        string[] texts = [.. entries.Select(static entry => MessageForm.Of(MessageFactory.Create(entry)).Text)];
        // A brace left in the text would be a placeholder that nobody has filled, such as {0}.
        Assert.DoesNotContain(texts, static text => text.Length == 0 || text.Contains('{'));
        // Two kinds that shared one sentence would make the distinct count smaller.
        Assert.Equal(texts.Length, texts.Distinct().Count());

        CoroutineProxy.Start(JumpInfoHelper.Jump(JumpType.News, JumpFormType.None, null));
        game.Seconds(3);
        var list = UIManager.Instance.GetWinInstance(WinID.MessageCenterPanel)!.Node.GetInChildren<VirtualList>()!;
        for (int page = 0; page < 5; page++)
        {
            // Runs from the top, 1, over 0.75, 0.5 and 0.25 to the bottom, 0. The float divisor
            // matters: page / 4 in whole numbers would stay 0 up to the last page.
            list.scrollRect.VerticalNormalizedPosition = 1 - page / 4f;
            game.Seconds(2);
            game.SavePicture("messages-kinds-" + page);
        }
        game.CheckLog();
    }

    /// <summary>The sentence follows from who came, with whom, and what was hit.</summary>
    [Theory]
    [InlineData(2, "{}", "Defense.ByShield")]
    [InlineData(2, """{"isFriend":1,"mini":1}""", "Defense.ByMiniShield.For.Friends")]
    [InlineData(2, """{"isFriend":true}""", "Defense.ByShield")]
    [InlineData(2, """{"mini":1,"attackPetId":1,"petId":5}""", "Defense.ByMiniShield.ForQuillon")]
    [InlineData(2, """{"isFriend":1,"anotherBuilding":3,"damageType":2}""", "Defense.ByShield.ForFrdBear2")]
    [InlineData(2, """{"tName":"Tilda","mini":1,"petId":5}""", "FllowWarrant.Attack.WithQuillon")]
    [InlineData(2, """{"tName":"Tilda","petId":5}""", "FllowWarrant.Attack")]
    [InlineData(3, """{"attackPetId":1}""", "Damage.ByAnonymity")]
    [InlineData(3, """{"anotherBuilding":1,"damageType":1}""", "Damage.ByBear1")]
    [InlineData(3, """{"tName":"Tilda","attackPetId":1}""", "FllowWarrant.Attack.Anonymity")]
    [InlineData(4, """{"isFriend":1,"petId":5}""", "Destroyed.ByFriendQuillon")]
    [InlineData(4, """{"tName":"Tilda","petId":5,"anotherBuilding":2}""", "Destroyed.FllowWarrant.ByBear")]
    [InlineData(201, """{"petId":5}""", "PetDefense.Quillon.Skill")]
    [InlineData(201, """{"anotherBuilding":2,"damageType":1}""", "PetDefense.BearDamaged.Anonymity")]
    public void AttacksAreToldInTheRightWords(int kind, string entry, string key)
    {
        // The rows leave out the type, which is added here because the factory chooses the message
        // class by it. The cast holds for the kinds used, 2, 3, 4 and 201; a row of a kind with
        // another class would throw. Small differences decide: with tName and petId 5 the key is
        // FllowWarrant.Attack, and "mini":1 added to them makes it
        // FllowWarrant.Attack.WithQuillon.
        var json = JObject.Parse(entry);
        json["type"] = kind;
        Assert.Equal(key, AttackTexts.KeyOf((AttackMessageData)MessageFactory.Create(json)));
    }

    [Fact]
    public void TheBoardWaitsForWhoeverHasTappedADoor()
    {
        // Registered a day ago, in seconds, so that the board is shown to this player at all.
        using var game = GameRun.LoggedIn(equip: static player => player.Record<AccountRecord>().Registered = player.World.Now - 86400);
        game.Until("the board has come", static () => UIManager.Instance.IsWinShowing(WinID.BulletinBoardPanel), seconds: 30);
        UIManager.Instance.CloseWin(WinID.BulletinBoardPanel);
        // The changed registration time leads to a new board, and the activity list tells the
        // client of it. The client then no longer counts its config as loaded, which is what the
        // wait below looks for.
        game.Server.Change(Global.UserData.Uid, static player => player.Record<AccountRecord>().Registered -= 60);
        // Set before the board is asked for, so that its download is still on the way when the
        // settings are opened a second later.
        game.Faults.Sometimes(1, static what => what.Contains("BulletinBoard", StringComparison.Ordinal), new Fault(FaultKind.Late, 3));
        CoroutineProxy.Start(ActivityCenterMgr.Instance.RequestActivityCenterList(null));
        game.Until("a new one is written", static () => !ConfigCenterMgr.Instance.IsConfigLoaded(ConfigKeys.BulletinBoardConfig) && FreeScreen.IsCalm, seconds: 60);
        UserPrefs.SetString("last_login_time", "");
        CoroutineProxy.Start(BulletinBoardPanel.Show());
        game.Seconds(1);
        UIManager.Open(WinID.SettingPanelPopup);
        // Longer than the delay, so the board has arrived by now and must be holding back. It may
        // come only after the settings are closed.
        game.Seconds(10);
        Assert.Equal(WinID.SettingPanelPopup, UIManager.Instance.GetTopWinID());
        UIManager.Instance.CloseWin(WinID.SettingPanelPopup);
        game.Until("the news are there", static () => UIManager.Instance.IsWinShowing(WinID.BulletinBoardPanel), seconds: 20);
    }

    /// <summary>All players read one board: it is written anew whenever another of them comes.</summary>
    [Fact]
    public void ABoardThatIsWrittenAnewOnItsWayIsFetchedOnceMore()
    {
        using var game = GameRun.LoggedIn(equip: static player => player.Record<AccountRecord>().Registered = player.World.Now - 86400);
        game.Seconds(10);
        // Called twice: first to make the loaded board stale, then to replace it while the new one
        // is being fetched.
        void Write()
        {
            game.Server.Change(Global.UserData.Uid, static player => player.Record<AccountRecord>().Registered -= 60);
            CoroutineProxy.Start(ActivityCenterMgr.Instance.RequestActivityCenterList(null));
        }
        Write();
        game.Until("a new one is written", static () => !ConfigCenterMgr.Instance.IsConfigLoaded(ConfigKeys.BulletinBoardConfig), seconds: 60);
        // The long delay makes sure that the second Write falls into the download.
        game.Faults.Sometimes(1, static what => what.Contains("BulletinBoard", StringComparison.Ordinal), new Fault(FaultKind.Late, 8));
        // Stays null until one of the two callbacks runs, so the wait ends on success and on
        // failure, and the assertion tells them apart.
        bool? isRead = null;
        CoroutineProxy.Start(ConfigCenterMgr.Instance.RequestConfig(ConfigKeys.BulletinBoardConfig, _ => isRead = true, () => isRead = false));
        Write();
        game.Until("it is there or not", () => isRead != null, seconds: 60);
        Assert.True(isRead);
    }

    [Fact]
    public void TheBoardComesOnceADay()
    {
        using var game = GameRun.LoggedIn();
        game.Seconds(5);
        Assert.False(UIManager.Instance.IsWinShowing(WinID.BulletinBoardPanel), "nothing is announced yet");
        int uid = Global.UserData.Uid;
        EventCenter.Invoke(EventNames.Logout);
        game.Until("the login window offers its buttons", () => game.Sees("BtnGuest"), seconds: 60);
        // Advanced before the player is changed, because the values written there are reckoned
        // from the new time.
        game.Clock.Advance(TimeSpan.FromDays(30));
        // The other presents for coming back are not what this is about; and the board greets who came yesterday.
        game.Server.Change(uid, static player =>
        {
            // Seconds divided by 86400 give the number of the day, so both marks say that today's
            // gift is already dealt with.
            player.Record<DailyRecord>().Gift = player.Record<DailyRecord>().Seen = player.World.Now / 86400;
            player.Record<AccountRecord>().Registered = player.World.Now - 86400;
        });
        game.Seconds(1);
        game.Tap("BtnGuest");
        // Each waits for the one before.
        var seen = new HashSet<string>();
        // The condition also acts: it closes each window it finds with the back button, since the
        // next would not come otherwise. The set keeps each name once, so 2 is reached only when
        // both have been there, in whichever order.
        game.Until("the board and the week's present have come", () =>
        {
            foreach (string window in (string[])["BulletinBoardPanel", "MessageCenterPanel"])
                if (game.Sees(window))
                {
                    game.Seconds(2);
                    game.SavePicture("coming-back-" + window);
                    seen.Add(window);
                    PhysicalBtnBack.OnClick();
                    game.Seconds(1);
                }
            return seen.Count;
        }, 2, seconds: 90);
        // Asked for again on the same day, the board must stay away.
        CoroutineProxy.Start(BulletinBoardPanel.Show());
        game.Seconds(1);
        Assert.False(game.Sees("BulletinBoardPanel"));

        // Both are handed over at once, but the second has to wait until the first has run
        // through, and the bar goes when none is left.
        SystemMsg.Show("Milo Puddle has finished the thirtieth island!", SystemMsgType.Congrats, 0);
        SystemMsg.Show("The next one", SystemMsgType.Common, 0);
        game.Seconds(7);
        game.SavePicture("news-line");
        game.Until("the next one follows", () => game.Sees("The next one"), seconds: 40);
        game.Until("the line goes", () => !game.Sees("SystemMsg/Bar"), seconds: 40);
        game.CheckLog();
    }

    /// <summary>
    /// Both ends belong to the valid time: 100 and 200 show the board, 99 and 201 do not. At 150
    /// the time fits, but version 1.0.1 is not the board's 1.0.0.
    /// </summary>
    [Theory]
    [InlineData(99, "1.0.0", 0)]
    [InlineData(100, "1.0.0", 1)]
    [InlineData(200, "1.0.0", 1)]
    [InlineData(201, "1.0.0", 0)]
    [InlineData(150, "1.0.1", 0)]
    public void TheBoardShowsWhatIsValid(long now, string version, int expected) =>
        Assert.Equal(expected, BulletinBoardPanel.Select([new Pb.BulletinBoardConfig { stime = 100, etime = 200, ver = "1.0.0" }], now, version).Count);
}
