/*
 * Plays the clan features through the running client: taps, typed text and jumps go in, and the
 * outcome is read from the screen, from the client's managers and from the server's records. Open
 * logs a player in, on request already in a clan and equipped; Enter jumps to the clan window,
 * while Ready and Close let windows settle or shut them. Server asks the server about the same
 * player, so a test can compare both sides. Seconds and Until pace the steps, and their order
 * matters, since a path can be tapped only once its window is there. Each test disposes of its own
 * GameRun.
 */
using Snoutkin.Engine;
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>Clans in the running game, with the other inhabitants as members.</summary>
public sealed class ClanTests
{
    /// <summary>
    /// The client's view of the player, read anew from Global at each use and so still right after
    /// another login. Where a type is expected, as in Func&lt;Player, T&gt;, the same word means
    /// the class that the server's lambdas work on.
    /// </summary>
    private static UserData Player => Global.UserData;

    /// <summary>
    /// With an empty clan name the player stays without a clan. Any other name has to match a clan
    /// of the world exactly, as First throws when it finds none. The 100 diamonds are what the
    /// founding test counts from.
    /// </summary>
    private static GameRun Open(string clan = "", ClanRank rank = ClanRank.Member, Action<Player>? equip = null, DateTimeOffset? now = null)
    {
        var game = GameRun.LoggedIn(equip: player =>
        {
            player.Record<ModulesRecord>().Open.AddRange(["bet", "family"]);
            player.SetAmount(PropertyType.Diamond, 100);
            if (clan.Length > 0)
                Clan.All(player.World).First(other => other.Record.Name == clan).Admit(player, rank);
            // Runs last, so that a test's own equipment can replace what is set above and can
            // already rely on Clan.Of(player), as the test with the piece does.
            equip?.Invoke(player);
        }, now: now);
        game.Seconds(2);
        return game;
    }

    /// <summary>
    /// Where the jump ends depends on the player: without a clan it is the list of clans, with one
    /// it is the main panel, which shows the tasks if no tab is named. The tests pass "1" for the
    /// talk and "2" for the cup.
    /// </summary>
    private static void Enter(GameRun game, string? tab = null)
    {
        CoroutineProxy.Start(JumpInfoHelper.Jump(JumpType.Clan, JumpFormType.None, tab));
        game.Seconds(2);
    }

    /// <summary>
    /// Waits for the loading sign to go and then half a second more, so that the next tap or
    /// picture doesn't meet a half-built view.
    /// </summary>
    private static void Ready(GameRun game)
    {
        game.Until("nothing is being loaded", () => !game.Sees("CommonAssestLoading"));
        game.Seconds(.5f);
    }

    /// <summary>
    /// The window's name is the root of its path, so this fits only windows that have their
    /// CloseButton directly under Panel.
    /// </summary>
    private static void Close(GameRun game, WinID window)
    {
        game.Tap($"{window}/Panel/CloseButton");
        game.Seconds(1);
    }

    /// <summary>
    /// Runs the question on the server's player with the uid of the logged-in client. What comes
    /// back is the server's truth, which the client may not have heard of yet; that is why several
    /// tests wrap this call in Until.
    /// </summary>
    private static T Server<T>(GameRun game, Func<Player, T> ask) => game.Server.Change(Player.Uid, ask);

    [Fact]
    public void AClanIsSearchedAskedAndJoined()
    {
        using var game = Open();
        game.SavePicture("clan-entrance");
        Enter(game);
        game.SavePicture("clan-list");
        game.Tap("Sunny Sailors");
        game.Seconds(2);
        game.SavePicture("clan-other");
        Close(game, WinID.UIClanMemberPanel);

        // Part of a name in small letters has to be enough: "salty pir" finds Salty Pirates.
        game.Tap("Search/InputField");
        game.Type("salty pir");
        game.Tap("SearchButton");
        // Both halves are needed. Salty Pirates may stand in the full list too, and the absence of
        // Sunny Sailors alone would also hold for an empty list.
        game.Until("only some are left", () => !game.Sees("Sunny Sailors") && game.Sees("Salty Pirates"));
        Ready(game);
        game.Tap(Language.GetText("Clan.ApplyList.Apply.Btn"));
        game.Until("the clan has been asked", () => game.Sees("Applied"));
        game.SavePicture("clan-asked");
        // Asking is not joining: "Applied" shows first, and the clan takes the player in some time
        // later. FamilyId is 0 until then. The list of clans must have closed by itself
        // afterwards, as nothing here closes it.
        game.Until("it takes the player in", () => Player.FamilyId > 0, seconds: 20);
        game.Seconds(2);
        Assert.False(UIManager.Instance.IsWinOpened(WinID.UIClanListPanel));
        Enter(game);
        game.Until("its tasks are there", () => game.Sees("ClanTaskView"));
        Assert.Equal(Player.FamilyId, Server(game, static player => Clan.Of(player)!.Id));
        Close(game, WinID.UIClanMainPanel);
        UIManager.Open(WinID.UserProfilePanel);
        game.Until("the profile names the clan", () => game.Sees("Salty Pirates"));
        game.Seconds(1);
        game.SavePicture("clan-profile");
    }

    /// <summary>
    /// One long story in which each step needs the one before: a founder pays, lets a member in,
    /// makes that member vice leader, renames the clan, hands it over and can only then leave.
    /// </summary>
    [Fact]
    public void AClanIsFoundedLedAndLeft()
    {
        using var game = Open();
        Enter(game);
        game.Tap("UIClanListPanel/Panel/Content/Create");
        game.Seconds(1);
        game.Tap("UIClanCreatePanel/Panel/Content/Input");
        game.Type("Brave Snouts");
        game.Tap(game.Get("UIClanCreatePanel/Panel/Content/Setup").Find("Icon")!);
        game.Seconds(.5f);
        game.SavePicture("clan-badges");
        // The ninth badge, at index 8. Badges count from 1, hence the FamilyIcon of 9 expected
        // below.
        game.Tap(EngineRun.PlaceOf(game.Get("Picker/Board/Icons").Children[8]));
        game.Seconds(.5f);
        game.SavePicture("clan-create");
        game.Tap("UIClanCreatePanel/Panel/Content/Create");
        // "Brave Snouts" belongs to another clan. The refusal must cost nothing, so the 100
        // diamonds from Open are still there.
        game.Until("the name is taken", () => game.Sees("Another clan has this name already."));
        Assert.Equal(100, Player.Diamond.Value);

        game.Tap("UIClanCreatePanel/Panel/Content/Input");
        // The refused name is still in the field and typing adds to it, which makes "Brave Snouts
        // too".
        game.Type(" too");
        // Tapped twice in a row on purpose: an impatient player must get one clan and pay once.
        // The purse goes from 100 to 80 over both taps.
        game.Tap("UIClanCreatePanel/Panel/Content/Create");
        game.Tap("UIClanCreatePanel/Panel/Content/Create");
        game.Until("the clan is there", () => game.Sees("ClanTaskView"));
        Assert.Equal(("Brave Snouts too", 9, 80L), (Player.FamilyName, Player.FamilyIcon, Player.Diamond.Value));

        Ready(game);
        Close(game, WinID.UIClanMainPanel);
        CoroutineProxy.Start(JumpInfoHelper.Jump(JumpType.ClanMemberPanel, JumpFormType.None, Player.FamilyId));
        game.Seconds(2);
        game.Tap("Recruit");
        // The applications are counted on the server, because the screen need not show them yet.
        // Two are awaited although only one is accepted, so the picture of the requests has more
        // than one row.
        game.Until("two have asked to join", () => Server(game, static player => Clan.Of(player)!.Record.Applications.Count) > 1, seconds: 30);
        game.SavePicture("clan-chief");
        game.Tap("Requests");
        game.Seconds(1);
        game.SavePicture("clan-requests");
        game.Tap("Accept");
        game.Seconds(1);
        game.Tap(game.Get("UIClanMemberPanel/Panel/Content/Tabs").Children[1]);
        // The founder and the one just accepted; the other request stays open.
        game.Until("there are two members", () => Server(game, static player => Clan.Of(player)!.Record.Members.Count), 2);

        game.Seconds(1);
        OpenMenu();
        game.SavePicture("clan-menu");
        game.Tap("Menu/Ground/ViceLeader");
        game.Seconds(2);
        game.SavePicture("clan-appoint");
        game.Tap("UICommonDialogSnout/Panel/Content/Confirm");
        // Exactly one vice chief: the founder remains chief and must not be counted here.
        game.Until("the other one is a vice leader", () => Server(game, static player => Clan.Of(player)!.Record.Members.Values.Count(static member => member.Rank == ClanRank.ViceChief)), 1);
        game.Seconds(1);
        game.SavePicture("clan-vice");
        game.Tap("NameEdit");
        game.Seconds(2);
        game.SavePicture("clan-rename");
        game.Tap("UIClanChangeNamePanel/Panel/Content/Input");
        // The blanks at both ends must be gone when the name comes back, or the comparison with
        // "Loud Snouts" never holds.
        game.Type(" Loud Snouts ");
        game.Tap("UIClanChangeNamePanel/Panel/Content/Confirm");
        game.Until("the clan has its new name", static () => Player.FamilyName, "Loud Snouts");
        game.Seconds(1);
        game.Tap("Card/Setting");
        game.Seconds(2);
        game.SavePicture("clan-settings");
        Close(game, WinID.UIClanSettingPanel);
        game.Tap("Card/Quit");
        // A chief with other members is refused. The dialog has to be confirmed away before the
        // member's menu can be reached.
        game.Until("a chief cannot leave the others alone", () => game.Sees("A chief never abandons ship. Hand your clan over first!"));
        game.Seconds(1);
        game.Tap("UICommonDialogSnout/Panel/Content/Confirm");
        game.Seconds(1);
        OpenMenu();
        game.Tap("Menu/Ground/Resign");
        game.Seconds(1);
        game.Tap("UICommonDialogSnout/Panel/Content/Confirm");
        // The server is asked whether the player is still chief, and false is awaited. Only after
        // that does the second tap on Quit lead to the panel that lets the player go.
        game.Until("the other one leads", () => Server(game, static player => Clan.Of(player)!.Chief == player.Uid), false);
        game.Seconds(1);
        game.Tap("Card/Quit");
        game.Seconds(2);
        game.SavePicture("clan-quit");
        game.Tap("UIClanQuitPanel/Panel/Content/Confirm");
        // A FamilyId of 0 means that the client knows of no clan any more.
        game.Until("the player has left", static () => Player.FamilyId, 0);
        game.Seconds(1);
        game.SavePicture("clan-left");

        // Opens the menu of the last row in the list of members. With two members that has to be
        // the other one, both before and after the appointment; with more members the wrong one
        // could be appointed or made chief.
        void OpenMenu()
        {
            game.Tap(EngineRun.PlaceOf(game.Get("UIClanMemberPanel/Panel/Content/List/Content/InnerList").Children.Last().Find("PlayerInfo/Button")!));
            game.Seconds(1);
        }
    }

    /// <summary>
    /// Follows two purses through one visit: points of the event, which the store takes, and
    /// contribution, which opens the chests.
    /// </summary>
    [Fact]
    public void TasksBringPointsThatTheStoreTakes()
    {
        // Open admits the player before it runs this, and the event starts before anything is
        // counted. The counts therefore fall to a member of the clan while the event is on, and
        // the tasks are ready to be claimed at the first look.
        using var game = Open("Sunny Sailors", equip: static player =>
        {
            Events.Start(player, ClanEvent.Id, 3600);
            for (int i = 0; i < 80; i++)
                Statistics.Count(player, "wheel_total");
            Statistics.Count(player, "attack_total", 9);
            Statistics.Count(player, "steal_total", 9);
        });
        Enter(game);
        game.SavePicture("clan-tasks");
        game.Tap("Get");
        game.TakeRewards();
        Assert.Equal(50, ClanMgr.Instance.SelfClanData!.ClanLimitTimeScore);
        game.SavePicture("clan-tasks-event");
        // Drags the list from y 300 to 900 and then from 200 to 700, to bring the buttons tapped
        // next into view.
        game.Drag((300, 300), (300, 900), .3f);
        game.Drag((300, 200), (300, 700), .3f);
        game.Seconds(1);
        // Two claims bring the contribution to 40 and the stage to 2. The chest then adds another
        // 40, which makes the 80 checked after it.
        for (int i = 0; i < 2; i++)
        {
            game.Tap(Language.GetText("Clan.TaskView.Claim.Btn"));
            game.TakeRewards();
        }
        game.SavePicture("clan-tasks-stage");
        Assert.Equal((40L, 2L), (ClanMgr.Instance.SelfClanData.Contribution, ClanMgr.Instance.SelfTaskData!.stageTaskItemData.current));
        game.Tap("Chest1");
        game.TakeRewards();
        Assert.Equal(80, ClanMgr.Instance.SelfClanData.Contribution);

        game.Tap(game.Get("UIClanMainPanel/Panel/Content/Tabs").Children[5]);
        Ready(game);
        game.Seconds(1);
        game.SavePicture("clan-store");
        // Goods are found by the price they show. With 50 points 150 is too dear and must say so,
        // while 40 can be paid.
        game.Tap("150");
        game.Until("it is grey for want of points", () => game.Sees("You don't have enough points yet."));
        game.Tap("40");
        game.Seconds(1);
        game.SavePicture("clan-store-buy");
        // Neither the purchase nor the look at what is left succeeds: the player may try again.
        game.Faults.Set((int)CMD.PayExchangeReq, new Fault(FaultKind.Refuse, 5002), times: 1);
        // Both faults strike once. The first tap on Buy therefore fails and must leave the dialog
        // open, for the second tap goes to the same button and has to succeed.
        game.Faults.Set($"rpc/{(int)Pb.CMD.CMD_TRIBE_INFO_REQ}", new Fault(FaultKind.Refuse, 5002), times: 1);
        game.Tap("BuyMultipleDialog/Panel/Content/Buy");
        game.Seconds(3);
        game.Tap("BuyMultipleDialog/Panel/Content/Buy");
        game.TakeRewards();
        // 50 - 40 = 10: the refused attempt must not have cost anything. The shop shows one of two
        // as bought, and the server's amount has to agree with the client's.
        game.Until("the points are spent", static () => ClanMgr.Instance.SelfClanData.ClanLimitTimeScore, 10L);
        Assert.True(game.Sees("1/2"));
        Assert.Equal(10, Server(game, static player => player.Amount(PropertyType.FamilyLimitScore)));
    }

    /// <summary>
    /// Goes through the clan's talk from both sides: the player checks in, asks for energy and is
    /// given some, then gives to another member, and at last asks for a card.
    /// </summary>
    [Fact]
    public void MembersHelpEachOther()
    {
        using var game = Open("Sunny Sailors", equip: static player =>
        {
            player.SetAmount(PropertyType.Energy, 20);
            player.Record<IslandRecord>().Id = 5;
            player.Record<ModulesRecord>().Open.AddRange(["pet", "miner", "dungeon", "magicTree", "pic"]);
        });
        Enter(game, "1");
        Ready(game);
        game.Seconds(2);
        game.SavePicture("clan-chat-first");
        game.Tap("Head/Sign");
        game.TakeRewards();
        game.Until("the clan hears it", () => game.Sees("Good day! I have checked in."));
        long energy = Player.Energy.Value;
        game.Tap("AskEnergy");
        game.Until("the request stands there", () => game.Sees("I am out of energy. Can you help?"));
        game.Until("somebody gives", static () => Player.Energy.Value >= 27, seconds: 60);
        game.Seconds(1);
        game.SavePicture("clan-chat");

        // Makes a member ask right now instead of waiting for one to do so. Nothing is reloaded in
        // the client, so the Give button has to appear by itself.
        game.Server.Change(Player.Uid, static player => ClanHelp.SomebodyAsks(Clan.Of(player)!));
        game.Until("another member asks", () => game.Sees("Give"));
        game.Seconds(1);
        game.SavePicture("clan-chat-give");
        game.Tap("Give");
        game.Until("it has arrived", () => game.Sees("Your gift has arrived. Thank you!"));

        game.Tap("AskItems");
        game.Seconds(2);
        // Picks the first card of the first entry in the list. Request is tapped only after a card
        // has been chosen.
        game.Tap(game.Get("ClanDonatePopup/Panel/Content/List/Content/InnerList").Children[0].Find("Cards")!.Children[0]);
        game.Seconds(.5f);
        game.SavePicture("clan-ask-cards");
        game.Tap("ClanDonatePopup/Panel/Content/Request");
        game.Until("the card is asked for", () => game.Sees("Does anybody have this card?"));
        game.Seconds(1);
        game.SavePicture("clan-chat-card");
        // The popup is opened a second time because the way to the list of gifts, its Info button,
        // is inside it.
        game.Tap("AskItems");
        game.Seconds(2);
        game.Tap("ClanDonatePopup/Panel/Content/Info");
        game.Seconds(2);
        game.SavePicture("clan-gifts");
    }

    /// <summary>
    /// The clock starts two minutes before midnight UTC. In that time the player must ask, be given
    /// energy and leave a sentence half typed, so that the change of day falls into the writing.
    /// </summary>
    [Fact]
    public void ANewDayOpensNothingOverTheClansTalk()
    {
        using var game = Open("Sunny Sailors", equip: static player => player.Record<ModulesRecord>().Open.AddRange(["pet", "miner", "dungeon", "magicTree", "pic"]),
            now: new DateTimeOffset(2026, 3, 14, 23, 58, 0, TimeSpan.Zero));
        Enter(game, "1");
        game.Seconds(2);
        game.Tap("AskEnergy");
        // The gift has to arrive before midnight, since the test is about a message that is
        // already waiting when the day changes.
        game.Until("somebody gives", static () => ClanDonateMgr.Instance.isHadMessage, seconds: 60);
        game.Tap("ClanChatRoomView/Foot/Input");
        game.Type("Thank you");
        game.Until("a day has begun", static () => Clock.UtcNow.Hour, 0, seconds: 120);
        game.Seconds(5);
        Assert.False(UIManager.Instance.IsWinOpened(WinID.ClanDonateMsg));
        // Typed without tapping the field again. "Thank you all" can only appear if the new day
        // took neither the field's text nor its focus; the red mark shows that the message waits
        // there instead of opening a window.
        game.Type(" all");
        Assert.True(game.Sees("Thank you all") && game.Sees("AskItems/RedMark"));
    }

    /// <summary>Each place that shows pieces hears from the server how many are left.</summary>
    [Fact]
    public void APieceGivenToAMemberIsCountedEverywhere()
    {
        using var game = Open("Sunny Sailors", equip: static player =>
        {
            player.Record<IslandRecord>().Id = 5;
            // Nothing else wants to be explained.
            player.Record<ModulesRecord>().Open.AddRange(["pet", "miner", "dungeon", "magicTree", "pic"]);
            Pets.Give(player, Pets.Dog);
            player.SetAmount(PropertyType.MiningBaby2, 3);
            // Said while the servers ran before: of that only the record is left.
            long now = player.World.Now;
            // Takes the first active member of the clan as the one who asks. The clan needs at
            // least one such member, or the index fails.
            Player member = Bots.Active(player.World, Clan.Of(player)!.Record.Members.Keys)[0];
            // Written straight into the record, so no announcement reaches the client; it must
            // learn of the request by loading it. The request stays open for 600 seconds, longer
            // than the test needs.
            member.Record<ClanHelpRecord>().Requests.Add(new ClanRequest { Id = 7, Module = ModuleType.Mining, Property = PropertyType.MiningBaby2, Created = now, Until = now + 600, Need = 3 });
        });
        Enter(game, "1");
        Ready(game);
        // Reads the same piece from two places in the client: the player's own purse and the data
        // for giving. The second is null until that data has come, and null equals no number, so
        // Until goes on waiting.
        static (long, int?) Left() => (Player.GetUserPropertyData("minePiece2").Value, ClanDonateMgr.Instance.GetDonateInfo((int)ModuleType.Mining)?.GetPropertyNum("minePiece", 2));
        game.Until("a member asks", () => game.Sees("Give") && Left() == (3, 3));
        game.Seconds(1);
        game.Tap("Give");
        // Both places must go from 3 to 2 together. If only one were told, the pair would be (2,
        // 3) or (3, 2) and the wait would run out.
        game.Until("one piece has left", Left, (2, 2));
        game.Seconds(1);
        game.SavePicture("clan-chat-piece");
        Assert.Equal(2, Server(game, static player => player.Amount(PropertyType.MiningBaby2)));
        game.CheckLog();
    }

    [Fact]
    public void TheClansPlayForTheCup()
    {
        using var game = new GameRun(neighbours: true);
        game.LogIn();
        // Changed on the server while the client is logged in. The logout and the new login below
        // make the client load all of it afresh.
        game.Server.Change(Player.Uid, static player =>
        {
            player.Record<IslandRecord>().Id = 5;
            player.SetAmount(PropertyType.Energy, 500);
            // Opens one module after another until Next has none left to offer. Each pass has to
            // add the module it was given, or the loop would not end.
            while (Modules.Next(player) is { } next)
                player.Record<ModulesRecord>().Open.Add((string)next["mod"]!);
            Pets.Give(player, Pets.Dog);
            Clan.All(player.World).First(static clan => clan.Record.Name == "Sunny Sailors").Admit(player, ClanRank.Member);
        });
        game.LogOut();
        game.Until("the login window offers its buttons", () => game.Sees("BtnGuest"), seconds: 60);
        game.Seconds(1);
        game.Tap("BtnGuest");
        game.Until("the game is there", () => Global.GameStatus, GameStatus.Playing, seconds: 90);
        // Called twice with a pause between, because an offer may still open after the first round
        // has found the way free.
        CloseOffers();
        game.Seconds(5);
        CloseOffers();
        game.Seconds(1);
        // Opened only so that something lies in the way: the entry to the cup has to close it,
        // which is checked below.
        UIManager.Open(WinID.UIActivityCenterPanel);
        game.Seconds(2);
        CoroutineProxy.Start(JumpInfoHelper.Jump(JumpType.ClanChampionship, JumpFormType.None, null));
        game.Seconds(2);
        game.SavePicture("clan-cup-entry");
        game.Tap("ClanChampionshipEntryView/Panel/Content/Entry");
        game.Seconds(2);
        Assert.False(UIManager.Instance.IsWinOpened(WinID.UIActivityCenterPanel));
        Enter(game, "2");
        Ready(game);
        game.SavePicture("clan-cup-tab");
        game.Tap("ClanChampionshipView/History");
        game.Seconds(2);
        game.SavePicture("clan-cup-history");
        Close(game, WinID.ClanChampionshipHistoryPanel);
        game.Tap("Rounds/First");
        game.Seconds(2);
        game.SavePicture("clan-cup-past");
        Close(game, WinID.ClanChampionshipInfoPanel);

        // Scores for the player directly on the server, 20 times one. The client hears nothing of
        // it, so its data has to be requested before its status can turn to Join.
        game.Server.Change(Player.Uid, static player =>
        {
            for (int i = 0; i < 20; i++)
                ClanCup.Count(player, WheelResultType.Steal, 1);
        });
        CoroutineProxy.Start(ClanChampionshipMgr.Instance.RequestActivityInfoReq(ClanChampionshipMgr.Instance.actData!.SID, null));
        game.Until("the player takes part", static () => ClanChampionshipMgr.Instance.Status, ClanChampionshipStatus.Join);
        game.Tap(game.Get("UIClanMainPanel/Panel/Content/Tabs").Children[2]);
        game.Seconds(2);
        game.SavePicture("clan-cup-banner");
        game.Tap("Cup");
        game.Seconds(2);
        game.SavePicture("clan-cup-info");
        game.Tap(game.Get("ClanChampionshipInfoPanel/Panel/Content/Stages/Boxes").Children[0]);
        game.TakeRewards();
        game.Tap(game.Get("ClanChampionshipInfoPanel/Panel/Content/Tabs").Children[2]);
        game.Seconds(2);
        game.SavePicture("clan-cup-clans");
        Close(game, WinID.ClanChampionshipInfoPanel);
        game.Tap(game.Get("UIClanMainPanel/Panel/Content/Tabs").Children[3]);
        Ready(game);
        game.Tap("Rounds/Final");
        game.Seconds(2);
        game.SavePicture("clan-cup-rank");
        Close(game, WinID.ClanChampionshipRankPanel);
        // Starts the closing animation by hand, as no match ends during the test. The picture is
        // taken in mid-flight, and the wait after it proves that the view goes away by itself.
        game.Get("ClanChampionshipView").Find("Settle")!.Get<ClanChampionshipSettleView>()!.PlaySettleAnimation(2, game.Get("ClanChampionshipView/Rounds/Final"));
        game.Seconds(1.5f);
        game.SavePicture("clan-cup-settle");
        game.Until("the badge has flown to its match", () => !game.Sees("ClanChampionshipView/Settle"));
        Close(game, WinID.UIClanMainPanel);
        game.CheckLog();

        // What opens by itself after the login.
        void CloseOffers() => game.Until("nothing lies over the wheel", () =>
        {
            // The condition acts as well as asks: each time it is checked it closes whatever has
            // opened, so offers that come one after another are cleared too. It holds once the
            // game is playing and can be tapped.
            UIManager.Instance.CloseAllWinNotBottom();
            return Global.GameStatus == GameStatus.Playing && GameRun.CanTap;
        }, seconds: 90);
    }

    /// <summary>
    /// Logs in without Open, which would already have opened the "family" module. Here it is left
    /// out, so that its unlocking can be shown after the second login.
    /// </summary>
    [Fact]
    public void AFingerShowsWhereClansAre()
    {
        using var game = GameRun.LoggedIn();
        game.Server.Change(Player.Uid, static player =>
        {
            player.Record<IslandRecord>().Id = 3;
            player.Record<ModulesRecord>().Open.AddRange(["bet", "pet"]);
            Pets.Give(player, Pets.Dog);
        });
        game.LogOut();
        game.LogIn();
        TapFinger();
        game.Until("the feature is shown", () => UIManager.Instance.IsWinOpened(WinID.ModuleUnlockPanel));
        game.Seconds(1);
        game.SavePicture("clan-unlock");
        game.Tap("ModuleUnlockPanel/Open");
        game.Until("the panel is gone", () => !UIManager.Instance.IsWinOpened(WinID.ModuleUnlockPanel));
        game.SavePicture("clan-guide");
        TapFinger();
        // Seeing the list is not enough: the guide must also have ended, or it would go on holding
        // the player.
        game.Until("the clans are there", () => game.Sees("UIClanListPanel") && !GuideMgr.Instance.IsGuiding());

        void TapFinger()
        {
            game.Until("the finger shows", () => game.Sees("UIGuide/Finger/Hand"), seconds: 20);
            game.Seconds(1);
            game.SavePicture("clan-finger");
            // Taps the spot where the hand is, not a button by name. The test thus also proves
            // that the finger points at something that works: first it leads to the unlocking,
            // then to the clans.
            game.Tap(EngineRun.PlaceOf(game.Get("UIGuide/Finger/Hand")));
        }
    }

    /// <summary>Whoever looks in too late finds the prizes of the match in a letter.</summary>
    [Fact]
    public void PrizesOfTheCupThatNobodyFetchedComeByLetter()
    {
        using var game = Open("Sunny Sailors");
        game.Server.Change(Player.Uid, static player =>
        {
            // Now / 86400 counts days, and adding 3 before dividing by 7 makes the weeks begin at
            // day 4: day 3 gives 6 / 7 = 0, day 4 gives 7 / 7 = 1. In Unix time day 4 is a Monday.
            // The test needs a match of that week which has already ended.
            var last = Array.FindLast(ClanSeasons.OfWeek((player.World.Now / 86400 + 3) / 7), season => season.End < player.World.Now)!;
            // A clan keeps its cup record under its own id, in the same way as a player. The
            // scores are filed by the match's beginning and then by member; a million is enough
            // for both chests and the first place.
            player.World.Player(Clan.Of(player)!.Id).Record<ClanCupRecord>().Scores[last.Begin] = new Dictionary<long, long> { [player.Uid] = 1_000_000 };
            // Settled twice on purpose. Assert.Single then proves that the second call sends no
            // second letter.
            ClanCup.Settle(player);
            ClanCup.Settle(player);
            var letter = Assert.Single(player.Record<MailsRecord>().Mails, static mail => mail.Text == "Mail.ClanCup");
            Assert.Equal(["1"], letter.ContentParams);
            // Two chests and the first place.
            Assert.Equal((5 + 15 + 15, 60), (letter.Rewards[PropertyType.Energy], letter.Rewards[PropertyType.Diamond]));
        });
    }

    /// <summary>Nobody loses prizes by the chief's word.</summary>
    [Fact]
    public void WhoIsSentAwayTakesThePrizesOfTheCupAlong()
    {
        using var game = Open("Sunny Sailors");
        game.Server.Change(Player.Uid, static player =>
        {
            // Chosen by Begin, not by End as in the test above: the latest match to have begun, so
            // the prizes are due before it has been settled.
            var last = Array.FindLast(ClanSeasons.OfWeek((player.World.Now / 86400 + 3) / 7), season => season.Begin < player.World.Now)!;
            Clan clan = Clan.Of(player)!;
            player.World.Player(clan.Id).Record<ClanCupRecord>().Scores[last.Begin] = new Dictionary<long, long> { [player.Uid] = 1_000_000 };
            clan.Dismiss(player);
            // The match still goes on: the letter tells no place.
            Assert.Equal(["Clan Cup"], Assert.Single(player.Record<MailsRecord>().Mails, static mail => mail.Text == "Mail.Rest").TitleParams);
        });
    }

    [Fact]
    public void WhoJoinsOrLeavesWithoutAnAnswerLearnsIt()
    {
        using var game = Open();
        // Looks for a clan that takes anybody at once: open door, a free place and no stars asked
        // for. Otherwise joining would depend on more than the lost answer.
        long id = Server(game, static player => Clan.All(player.World).First(static clan => clan.Record.Door == ClanDoor.Open && !clan.IsFull && clan.Record.JoinStar == 0).Id);
        // Each entry holds a command, the call that sends it and the clan expected afterwards.
        // Joining has to come first, as only a member can quit; 0 stands for no clan.
        foreach (var (command, ask, clan) in ((int, Action, long)[])
                 [(10024, () => ClanMgr.Instance.DoApplyClan(id, null), id), (10036, () => ClanMgr.Instance.DoQuitClan(id, null), 0)])
        {
            game.Faults.Set($"rpc/{command}", new Fault(FaultKind.LoseAnswer), times: 2);
            ask();
            // First the server must have acted, then the client must find out, although two
            // answers were lost. Without a clan the server's side gives 0, the same as FamilyId,
            // so one expected value serves both waits.
            game.Until("the servers have done it", () => Server(game, static player => Clan.Of(player)?.Id ?? 0), clan);
            game.Until("the player knows", static () => Player.FamilyId, clan, seconds: 60);
        }
    }

    [Fact]
    public void ARefusedNameIsTold()
    {
        using var game = Open();
        Enter(game);
        game.Tap("UIClanListPanel/Panel/Content/Create");
        game.Seconds(1);
        game.Tap("UIClanCreatePanel/Panel/Content/Input");
        game.Type("We <3 Pigs");
        game.Tap("UIClanCreatePanel/Panel/Content/Create");
        // A name that is taken has a message of its own; this refusal gets the general one. It
        // must be shown at all, and within five seconds.
        game.Until("the player reads why", () => game.Sees("That isn't possible just now."), seconds: 5);
    }

    [Fact]
    public void AClanMayWriteItsNameInAnotherWay()
    {
        using var game = Open("Sunny Sailors", ClanRank.Chief);
        CoroutineProxy.Start(JumpInfoHelper.Jump(JumpType.ClanMemberPanel, JumpFormType.None, Player.FamilyId));
        game.Seconds(2);
        game.Tap("NameEdit");
        game.Seconds(2);
        game.Tap("UIClanChangeNamePanel/Panel/Content/Input");
        // Differs from the old name only in its capitals. The clan's own name must therefore not
        // count as taken when it renames itself.
        game.Type("SUNNY Sailors");
        game.Tap("UIClanChangeNamePanel/Panel/Content/Confirm");
        game.Until("the clan has its new name", static () => Player.FamilyName, "SUNNY Sailors", seconds: 10);
    }

    [Fact]
    public void TheCupLeadsWhoHasNoClanToTheClans()
    {
        using var game = GameRun.LoggedIn(neighbours: true, equip: static player => player.Record<IslandRecord>().Id = 5);
        // Open, not Join: a match is running, but the player has no part in it. The jump waits for
        // this, since the entry belongs to a running match.
        game.Until("a match runs", static () => ClanChampionshipMgr.Instance.Status, ClanChampionshipStatus.Open, seconds: 20);
        CoroutineProxy.Start(JumpInfoHelper.Jump(JumpType.ClanChampionship, JumpFormType.None, null));
        game.Until("the rules are there", () => game.Sees("ClanChampionshipEntryView/Panel/Content/Entry"));
        game.Seconds(1);
        game.Tap("ClanChampionshipEntryView/Panel/Content/Entry");
        // The same button that leads a member to the cup must offer the list of clans to a player
        // without one.
        game.Until("clans are offered", () => game.Sees("UIClanListPanel/Panel/Content/Create"), seconds: 10);
    }
}
