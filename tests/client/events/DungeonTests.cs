/*
 * Plays the dungeon event through a running client against the test's own server: waking a boss,
 * shooting it, calling friends, claiming prizes and buying supplies. Most tests take a logged-in
 * GameRun from WithDungeon, open the cave with Enter, go to the cannon with EnterFight and fire
 * with Shoot, in that order, since each helper waits for a screen the one before it opened.
 * Progress is read in two places: Data holds what the client believes, and game.Server.Change
 * reads or alters the player's record on the server. Many assertions compare the two after a fault
 * was injected or an answer came late. The last two tests need no game and check DungeonRules
 * alone.
 */
using Snoutkin.Engine;
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>The boss is woken, shot, beaten and paid for; friends come along and are helped.</summary>
public sealed class DungeonTests
{
    /// <summary>
    /// Looked up at each use rather than kept, so a check made after a new login or visit reads
    /// what the manager holds at that moment.
    /// </summary>
    private static DungeonData Data => DungeonMgr.Instance.dungeonData;

    /// <summary>
    /// Logs in a player for whom the event is already open, and returns once the client has its
    /// entrance data, because Enter relies on that data being there. The equip callback runs last,
    /// so a test can overrule the 60 shells or the HasFought flag set here. The caller owns the
    /// returned run and disposes it.
    /// </summary>
    private static GameRun WithDungeon(Action<Player>? equip = null)
    {
        var game = GameRun.LoggedIn(equip: player =>
        {
            player.Record<ModulesRecord>().Open.AddRange(["bet", "family", "miner", "dungeon", "magicTree", "pic"]);
            Events.Start(player, "dungeon", 86400);
            // Keeps the cannon guide out of the way; the newcomer's test sets this back to false
            // in order to see the guide.
            player.Record<DungeonRecord>().HasFought = true;
            player.SetAmount(PropertyType.Cannonball, 60);
            equip?.Invoke(player);
        });
        game.Until("the event is there", static () => ActivityCenterMgr.Instance.GetActivityData(ActivityName.Dungeon) is DungeonEntranceData, seconds: 30);
        game.Seconds(2);
        return game;
    }

    /// <summary>
    /// Needs the entrance data that WithDungeon waits for. Seeing the button is not enough to go
    /// on: input may still be locked while the cave opens, and a tap made then would be lost.
    /// </summary>
    private static void Enter(GameRun game)
    {
        ActivityCenterMgr.Instance.GetActivityData(ActivityName.Dungeon)!.OnEntranceClick();
        game.Until("the cave is open", () => game.Sees("Home/Main") && GameStateMgr.Instance.InputEnabled, seconds: 30);
        game.Seconds(.5f);
    }

    /// <summary>
    /// Taps the main button again and again until the cannon shows, so a tap that came to nothing
    /// does not stall the test. The frame check spaces the taps 45 frames apart, as the condition
    /// may be asked far more often than a tap makes sense. It does not wait for the boss to be
    /// awake; tests that care about that check for "Fight!" first.
    /// </summary>
    private static void EnterFight(GameRun game)
    {
        game.Until("the fight is open", () =>
        {
            if (game.Sees("Home/Main") && GameStateMgr.Instance.InputEnabled && GameTime.Frame % 45 == 0)
                game.Tap("Home/Main");
            return game.Sees("Cannon/Touch");
        }, seconds: 30);
        game.Seconds(2);
    }

    /// <summary>
    /// Holds the cannon for the given time and lets go at the same place. The place is taken before
    /// the press, so both ends of the gesture agree. It returns before the shell has landed, so
    /// callers wait for the outcome themselves.
    /// </summary>
    private static void Shoot(GameRun game, float seconds = .6f)
    {
        var place = EngineRun.PlaceOf(game.Get("Cannon/Touch"));
        game.Press(place);
        game.Seconds(seconds);
        game.Release(place);
        game.Seconds(.1f);
    }

    /// <summary>The cave is asked for anew while the player goes to the boss.</summary>
    [Fact]
    public void ABossThatIsAwakeNeedsNoHorn()
    {
        using var game = WithDungeon();
        Enter(game);
        game.Tap("Home/Main");
        game.Until("the boss is awake", () => game.TextOf("Home/Main") == "Fight!");
        game.Seconds(5);
        // The fault must be set before the event, because the event is what makes the cave send
        // this request. With times: 1 only that one answer is late, and it is still under way when
        // the player turns to the boss.
        game.Faults.Set($"rpc/{(int)Pb.CMD.CMD_DUNGEON_ENTRANCE_REQ}", new Fault(FaultKind.Late, 1), times: 1);
        EventCenter.Invoke(EventNames.AnswerLost);
        game.Seconds(1.1f);
        game.Tap("Home/Main");
        game.Until("the fight is open", () => game.Sees("Cannon/Touch"), seconds: 10);
        game.Seconds(3);
        // Three seconds after the fight opened, the cave's button must still be gone: a late
        // answer about the cave may not bring it back on top of the cannon.
        Assert.False(game.Sees("Home/Main"), "the cave lies over the fight");
    }

    /// <summary>
    /// The boss dies on the server without the client being told, as when friends finish it. The
    /// next answer shows a fight that is over with Hp at 0, which the client must take for a
    /// victory and not for a boss whose time ran out.
    /// </summary>
    [Fact]
    public void ABossThatFriendsHaveBeatenHasNotRunAway()
    {
        using var game = WithDungeon(static player => HasBoss(player, 9000));
        Enter(game);
        game.Until("the boss is awake", () => game.TextOf("Home/Main") == "Fight!");
        // Only the server's copy changes here. The client learns of it through the request that
        // the event on the next line sets off.
        game.Server.Change(Global.UserData.Uid, static player => player.Record<DungeonRecord>().Fights[^1].Hp = 0);
        EventCenter.Invoke(EventNames.AnswerLost);
        game.Until("the boss sleeps", () => game.Sees("Home/Mirror"));
        game.Seconds(3);
        Assert.False(UIManager.Instance.IsWinOpened(WinID.DungeonRunAwayDialog));
    }

    /// <summary>
    /// The whole way of one boss: wake, shoot until dead, claim, return to the wheel. The waits
    /// before the pictures are tuned to the animations, so changing them changes what the pictures
    /// show.
    /// </summary>
    [Fact]
    public void ABossIsWokenBeatenAndPaidFor()
    {
        using var game = WithDungeon();
        Enter(game);
        game.SavePicture("dungeon-home");
        game.Tap("Home/Main");
        game.Seconds(.8f);
        game.SavePicture("dungeon-wakes");
        game.Until("the boss is awake", () => game.TextOf("Home/Timer").Length > 0 && game.TextOf("Home/Main") == "Fight!");
        game.Seconds(2);
        game.SavePicture("dungeon-awake");
        EnterFight(game);
        game.SavePicture("dungeon-fight");
        // The first shot is written out instead of calling Shoot, so that pictures can be taken
        // while aiming, in flight and at the hit.
        var place = EngineRun.PlaceOf(game.Get("Cannon/Touch"));
        game.Press(place);
        game.Seconds(.4f);
        game.SavePicture("dungeon-aims");
        game.Release(place);
        game.Seconds(.7f);
        game.SavePicture("dungeon-shell");
        game.Seconds(.55f);
        game.SavePicture("dungeon-hit");
        // One shell of the 60 is gone. This also makes sure the first shot is booked before the
        // loop starts.
        game.Until("the shell is paid", static () => Data.gun, 59L);
        // The bound keeps a boss that does not die from looping forever. After the first shot 59
        // shells are left, so 50 more shots cannot run out. If the bound ends the loop, the check
        // for 0 hit points below fails.
        for (int i = 0; i < 50 && Data.remain_hp > 0; i++)
        {
            game.Until("the next shot", () => game.Get<DungeonCannon>("Cannon").isAnimalFinished);
            Shoot(game);
            if (i == 7)
            {
                game.Seconds(1.2f);
                game.SavePicture("dungeon-rage");
            }
        }
        // A shell may still be in the air.
        game.Until("both sides know the same boss", () => game.Server.Change(Global.UserData.Uid, static player => player.Record<DungeonRecord>().Fights[^1].Hp) == (long)Data.remain_hp, seconds: 20);
        Assert.Equal(0, Data.remain_hp);
        Assert.DoesNotContain(game.Lines, static line => line.Text.Contains("there is no clip"));
        game.Seconds(1.8f);
        game.SavePicture("dungeon-dead");
        game.Until("the result is shown", () => game.Sees("DungeonResultPopup/Claim"), seconds: 20);
        game.Seconds(1);
        game.SavePicture("dungeon-result");
        // Read just before the claim, so that the later comparison measures this prize and nothing
        // earned earlier.
        long coins = Global.UserData.Money.Value;
        game.Tap("DungeonResultPopup/Claim");
        game.TakeRewards();
        game.Until("the boss sleeps again", () => game.Sees("Home/Mirror"), seconds: 20);
        Assert.True(Global.UserData.Money.Value > coins);
        // More coins alone would not do: the client adds its reward to what it shows, and the sum
        // must equal what the server has booked.
        Assert.Equal(game.Server.Change(Global.UserData.Uid, static player => player.Amount(PropertyType.Money)), Global.UserData.Money.Value);
        Assert.False(Data.rewardRedDot);
        game.Seconds(2);
        game.SavePicture("dungeon-after");
        Assert.Equal(1, MessageCenterMgr.Instance.rewardCount);
        game.Tap("Home/CloseButton");
        game.Until("the player is back at the wheel", static () => GameRun.CanTap);
        game.CheckLog();
    }

    /// <summary>
    /// Covers both directions of help: first the player takes an old prize and beats a friend's
    /// boss, then wakes an own boss and calls friends to it.
    /// </summary>
    [Fact]
    public void FriendsComeWhenTheyAreCalledAndAreHelped()
    {
        using var game = WithDungeon(static player => player.Record<DungeonRecord>().Prizes.Add(new DungeonPrize
        {
            Key = "20003-OLD", Time = player.World.Now - 4000, Scene = Pb.DungeonShotScene.DungeonShotSceneFriend, Things = { [PropertyType.Energy] = 5 },
        }));
        game.Server.Change(Global.UserData.Uid, DungeonNeighbours.Call);
        game.Seconds(1);
        game.SavePicture("dungeon-called");
        Enter(game);
        game.Tap("Home/Help");
        game.Seconds(1);
        game.SavePicture("dungeon-help");
        game.Tap("DungeonHelpPopup/CloseButton");
        game.Seconds(.5f);
        game.Tap("Home/Rewards");
        game.Until("the prize is listed", () => game.Sees("DungeonRewardPopup/Take"));
        game.Seconds(1);
        game.SavePicture("dungeon-prizes");
        // The cave behind the list asks anew.
        EventCenter.Invoke(EventNames.AnswerLost);
        game.Seconds(4);
        // Taken as late as possible, because the wait below expects exactly this amount plus the 5
        // of the prize.
        long energy = Global.UserData.Energy.Value;
        game.Tap("DungeonRewardPopup/All");
        game.TakeRewards();
        game.Until("the prize has come", static () => Global.UserData.Energy.Value, energy + 5);
        game.Seconds(1);
        game.SavePicture("dungeon-prizes-none");
        game.Tap("DungeonRewardPopup/CloseButton");
        game.Seconds(.5f);

        game.Tap("Home/Assists");
        game.Until("the call is listed", () => game.Sees("DungeonXieZhuPopup/Go"));
        game.Seconds(1);
        game.SavePicture("dungeon-calls");
        game.Tap("DungeonXieZhuPopup/Go");
        game.Until("the friend's boss is there", () => game.Sees("Cannon/Touch"), seconds: 30);
        game.Seconds(2);
        Assert.False(Data.IsSelf);
        // Help can be asked for one's own boss only, so the button must be absent at a friend's.
        Assert.False(game.Sees("AskHelp"));
        for (int i = 0; i < 60 && Data.remain_hp > 0; i++)
        {
            game.Until("the next shot", () => game.Get<DungeonCannon>("Cannon").isAnimalFinished);
            Shoot(game);
        }
        game.Until("the result is shown", () => game.Sees("DungeonResultPopup/Claim"), seconds: 20);
        game.Seconds(1);
        game.SavePicture("dungeon-helped");
        game.Tap("DungeonResultPopup/Claim");
        game.TakeRewards();
        game.Until("the own boss sleeps", () => game.Sees("Home/Mirror") && GameStateMgr.Instance.InputEnabled, seconds: 20);

        game.Seconds(1);
        game.Tap("Home/Main");
        game.Seconds(3);
        EnterFight(game);
        game.Tap("AskHelp");
        game.Until("friends are listed", () => game.Sees("DungeonInvitePopup/Invite"));
        game.Seconds(1);
        game.Tap("DungeonInvitePopup/All");
        game.Seconds(.5f);
        game.SavePicture("dungeon-invite");
        game.Tap("DungeonInvitePopup/Invite");
        game.Seconds(1);
        game.Tap("DungeonInvitePopup/CloseButton");
        // This boss is new and the player has not shot at it, so the first row in the ranking can
        // only come from a friend.
        game.Until("a friend shoots", static () => Data.resultRankListData.Count > 0, seconds: 30);
        game.Seconds(.8f);
        game.SavePicture("dungeon-friend-shell");
        game.Seconds(.5f);
        game.SavePicture("dungeon-friend-hit");
        game.Seconds(30);
        game.SavePicture("dungeon-friends");
        // A shell may still be in the air.
        game.Until("both sides know the same boss", () => game.Server.Change(Global.UserData.Uid, static player => player.Record<DungeonRecord>().Fights[^1].Hp) == (long)Data.remain_hp, seconds: 20);
        game.Server.Change(Global.UserData.Uid, static player => player.Record<DungeonRecord>().Fights[^1].Until = player.World.Now);
        game.CheckLog();
    }

    /// <summary>
    /// Gives the player a fight that is already running, four hours long unless told otherwise. The
    /// key ends in the number of fights before this one, so the first gets "-0". The 5000 damage
    /// counts as the player's own share, which is enough for a prize even when the boss has only 90
    /// hit points left.
    /// </summary>
    private static void HasBoss(Player player, long hp, long seconds = 14400) => player.Record<DungeonRecord>().Fights.Add(new DungeonFight
    {
        Key = $"{player.Uid}-{player.Record<DungeonRecord>().Fights.Count}", Until = player.World.Now + seconds, Hp = hp,
        Fighters = { [player.Uid] = new DungeonFighter { Damage = 5000, Scene = Pb.DungeonShotScene.DungeonShotSceneSelf } },
    });

    /// <summary>
    /// Three troubles in turn: a shot the server refuses, a window closed before the shot is
    /// answered, and a boss whose time runs out. The first must cost nothing, the second must keep
    /// its prize, and the third must lead back to the cave.
    /// </summary>
    [Fact]
    public void ALostLastShotLetsTheBossGetUpAndAClosedWindowKeepsThePrize()
    {
        const string shot = "rpc/305006", join = "rpc/305004";
        using var game = WithDungeon(static player => HasBoss(player, 90));
        Enter(game);
        // The first try to join is refused once, so the player has to stay in the cave with the
        // button still usable. EnterFight then taps again and gets through.
        game.Faults.Set(join, new Fault(FaultKind.Refuse, 1), times: 1);
        game.Tap("Home/Main");
        game.Seconds(2);
        Assert.True(game.Sees("Home/Main"));
        EnterFight(game);

        game.Faults.Refuse(shot, 1);
        Shoot(game);
        game.Seconds(1.5f);
        Assert.False(game.Sees("DungeonResultPopup/Claim"));
        // The client plays the killing shot before it knows the answer. After the refusal it has
        // to take the death back: the boss flies again with its 90 hit points, and the shell and
        // the 5000 damage stand as before.
        game.Until("the boss has got up", () => game.Get<ClipPlayer>("DungeonFirePanel/Boss").State == "fly_loop" && Data.remain_hp == 90, seconds: 20);
        Assert.Equal((60, 5000u), (Data.gun, Data.resultRankListData[0].damage));

        game.Faults.Set(shot, new Fault(FaultKind.Late, 3));
        Shoot(game);
        // Closed while the answer is still on its way. The server has carried out the shot all the
        // same, so its record afterwards shows one prize and 59 shells.
        UIManager.Instance.CloseWin(WinID.DungeonPanel);
        game.Seconds(8);
        game.Faults.Clear();
        game.Until("the player may act", static () => GameRun.CanTap);
        Assert.Equal((1, 59), game.Server.Change(Global.UserData.Uid, static player => (player.Record<DungeonRecord>().Prizes.Count, (int)player.Amount(PropertyType.Cannonball))));

        Enter(game);
        Assert.True(Data.rewardRedDot);
        game.Tap("Home/Rewards");
        game.Until("the prize is listed", () => game.Sees("DungeonRewardPopup/Take"));
        game.Seconds(.5f);
        game.Tap("DungeonRewardPopup/Take");
        game.Until("the result is shown", () => game.Sees("DungeonResultPopup/Claim"));
        game.Seconds(1);
        // The first claim is refused and the second goes through. The comparison with the server's
        // money then shows that the failed try left no coins behind on the client.
        game.Faults.Refuse("rpc/305016", 1);
        game.Tap("DungeonResultPopup/Claim");
        game.Seconds(2);
        game.Faults.Clear();
        game.Tap("DungeonResultPopup/Claim");
        game.TakeRewards();
        Assert.Equal(game.Server.Change(Global.UserData.Uid, static player => player.Amount(PropertyType.Money)), Global.UserData.Money.Value);
        Assert.Equal(0, game.Server.Change(Global.UserData.Uid, static player => player.Record<DungeonRecord>().Prizes.Count));
        game.Seconds(1);
        game.Tap("DungeonRewardPopup/CloseButton");
        game.Seconds(1);

        game.Tap("Home/Shells");
        game.Until("shells are offered", () => game.Sees("QuickStorePopup/Product"));
        game.Seconds(1);
        game.SavePicture("dungeon-shop");
        game.Key(Key.Escape);
        game.Seconds(1);
        UIManager.Instance.CloseWin(WinID.DungeonPanel);
        game.Seconds(1);

        // The twelve seconds start now, so the cave and the fight must both open within them for
        // the boss to run away before the player's eyes.
        game.Server.Change(Global.UserData.Uid, static player => HasBoss(player, 9000, seconds: 12));
        Enter(game);
        EnterFight(game);
        game.Until("the boss runs away", () => game.Sees("Too slow!"), seconds: 20);
        game.Seconds(1);
        game.SavePicture("dungeon-ran-away");
        game.Tap("UISimpleWin/CloseButton");
        game.Until("the cave is there again", () => game.Sees("Home/Mirror") && GameStateMgr.Instance.InputEnabled);
        game.Seconds(2);
        Assert.True(game.Sees("Home/Summon"));
    }

    /// <summary>
    /// A shot left unanswered when the player leaves must not be counted, or taken off the boss, in
    /// the next visit.
    /// </summary>
    [Fact]
    public void AShotThatWasLostInTheLastVisitIsNothingToThisOne()
    {
        using var game = WithDungeon(static player => HasBoss(player, 9000));
        Enter(game);
        EnterFight(game);
        game.Faults.Set("rpc/305006", new Fault(FaultKind.LoseAnswer), 9);
        Shoot(game);
        game.Seconds(2);
        game.Key(Key.Escape);
        game.Until("the cave is there", () => game.Sees("Home/Main") && GameStateMgr.Instance.InputEnabled);
        EnterFight(game);
        // A long wait gives anything left over from the first visit time to turn up. No shot is
        // fired in this visit, so none may be in flight, and the hit points must equal the
        // server's. These are cast to float because both tuples need the same types.
        game.Seconds(60);
        Assert.Equal((0, (float)game.Server.Change(Global.UserData.Uid, static player => player.Record<DungeonRecord>().Fights[^1].Hp)), (Data.ShotsInFlight, Data.remain_hp));
    }

    [Fact]
    public void WhoRunsOutBuysASummonAndShellsAndPlaysOn()
    {
        using var game = WithDungeon(static player =>
        {
            // The day number is the time in whole days, so 172900 gives 2. With the free summons
            // of this day used up and none in stock, the tap on the main button has to lead to the
            // shop instead of waking the boss.
            DungeonRecord record = player.Record<DungeonRecord>();
            (record.Day, record.FreeUsed, record.Loaded) = (player.World.Now / 86400, 2, player.World.Now);
            player.SetAmount(PropertyType.Cannonball, 0);
            player.SetAmount(PropertyType.Summon, 0);
            player.SetAmount(PropertyType.Diamond, 100);
        });
        (long, long, long) Held() => game.Server.Change(Global.UserData.Uid, static player =>
            (player.Amount(PropertyType.Summon), player.Amount(PropertyType.Cannonball), player.Amount(PropertyType.Diamond)));
        Enter(game);
        game.Tap("Home/Main");
        game.Until("a summon is offered", () => game.Sees("QuickStorePopup/Product"));
        game.Seconds(1);
        game.SavePicture("dungeon-buys-summon");
        game.BuyWhatIsMissing();
        // Held gives summons, shells and diamonds as the server has them. The summon cost 25 of
        // the 100 diamonds; the shells below cost 15 more for ten, leaving 60. Each time the
        // client must show the same three numbers.
        Assert.Equal((1, 0, 75), Held());
        Assert.Equal(Held(), (Data.summon, Data.gun, Global.UserData.Diamond.Value));

        game.Tap("Home/Shells");
        game.Until("shells are offered", () => game.Sees("QuickStorePopup/Product"));
        game.Seconds(1);
        game.SavePicture("dungeon-buys-shells");
        game.BuyWhatIsMissing();
        Assert.Equal((1, 10, 60), Held());
        Assert.Equal(Held(), (Data.summon, Data.gun, Global.UserData.Diamond.Value));

        game.Tap("Home/Main");
        game.Until("the boss is awake", () => game.TextOf("Home/Main") == "Fight!", seconds: 20);
        game.Seconds(2);
        EnterFight(game);
        Shoot(game);
        game.Until("a bought shell is shot", static () => Data.gun, 9L);
    }

    /// <summary>
    /// Follows a call for help through the event page, the news, the world's chat and the clan's
    /// chat, then joins from the clan. HasFought is false here, so the first fight opens with the
    /// guide.
    /// </summary>
    [Fact]
    public void ANewcomerLearnsToShootAndTheClanTalksOfBosses()
    {
        using var game = WithDungeon(static player =>
        {
            Clan.All(player.World).First(static clan => clan.Record.Name == "Sunny Sailors").Admit(player, ClanRank.Member);
            player.Record<DungeonRecord>().HasFought = false;
            HasBoss(player, 9000);
            // Without friends, the shots that later fall on the player's own boss must come from
            // the clan.
            Friends.Of(player).Friends.Clear();
        });
        game.Server.Change(Global.UserData.Uid, DungeonNeighbours.Call);
        CoroutineProxy.Start(JumpInfoHelper.Jump(JumpType.ActivityCenter, JumpFormType.None, ActivityName.Dungeon));
        game.Seconds(3);
        game.SavePicture("dungeon-page");
        UIManager.Instance.CloseWin(WinID.UIActivityCenterPanel);
        game.Seconds(1);
        CoroutineProxy.Start(JumpInfoHelper.Jump(JumpType.News, JumpFormType.None, null));
        game.Seconds(3);
        game.SavePicture("dungeon-news");
        UIManager.Instance.CloseWin(WinID.MessageCenterPanel);
        game.Seconds(1);
        CoroutineProxy.Start(JumpInfoHelper.Jump(JumpType.ChatCenter, JumpFormType.None, null));
        game.Until("a stranger calls", () => game.Sees("Bubble/Go"), seconds: 20);
        game.Seconds(1);
        game.SavePicture("dungeon-world");
        UIManager.Instance.CloseWin(WinID.UIChatCenter);
        game.Seconds(1);
        CoroutineProxy.Start(JumpInfoHelper.Jump(JumpType.Clan, JumpFormType.None, "1"));
        game.Seconds(6);
        game.SavePicture("dungeon-clan");
        game.Until("the clan's talk tells of the boss", () => game.Sees("Bubble/Go"), seconds: 20);
        game.Seconds(1);
        game.SavePicture("dungeon-clan");
        game.Tap("Bubble/Go");
        game.Until("the other's boss is there", () => game.Sees("Cannon/Touch"), seconds: 30);
        Assert.Equal((false, Pb.DungeonShotScene.DungeonShotSceneFamily), (Data.IsSelf, Data.scene));
        game.Until("the guide explains the cannon", static () => GuideMgr.Instance.IsGuideingById(GuideID.DugeonNewer));
        game.Seconds(2);
        game.SavePicture("dungeon-guide");
        game.Until("the guide is over", () =>
        {
            // The guide moves on by taps, so a fixed place is tapped every 45 frames until it is
            // over. The number of its steps need not be known.
            if (GameTime.Frame % 45 == 0)
                game.Tap(new Vec2(320, 200));
            return !GuideMgr.Instance.IsGuiding();
        }, seconds: 40);
        game.Seconds(1);
        Shoot(game);
        game.Seconds(2);
        // Asks for at least one and at most ten of the 60 shells to be gone, without fixing the
        // exact number.
        Assert.InRange(Data.gun, 50, 59);
        game.Key(Key.Escape);
        game.Until("the own boss is there", () => game.Sees("Home/Main") && GameStateMgr.Instance.InputEnabled, seconds: 20);
        game.Seconds(2);
        EnterFight(game);
        game.Tap("AskHelp");
        game.Seconds(2);
        game.Tap("DungeonInvitePopup/Clan");
        game.Seconds(1);
        game.SavePicture("dungeon-clan-called");
        game.Tap("DungeonInvitePopup/CloseButton");
        // More than one, not more than none: HasBoss has already put the player's own row into the
        // ranking.
        game.Until("the clan shoots", static () => Data.resultRankListData.Count > 1, seconds: 30);
        // Logging out in the middle of a fight and in again must leave nothing in the log that
        // CheckLog objects to.
        EventCenter.Invoke(EventNames.Logout);
        game.LogIn();
        game.CheckLog();
    }

    /// <summary>
    /// Does without WithDungeon, because the module must still be closed at the start. The event
    /// already runs, yet it has no entrance data until the 150th star opens it.
    /// </summary>
    [Fact]
    public void TheStarThatOpensTheCaveLeadsToTheFirstBoss()
    {
        using var game = GameRun.LoggedIn(coins: 5_000_000, equip: static player =>
        {
            IslandRecord island = player.Record<IslandRecord>();
            island.Id = 3;
            foreach (var part in island.Parts)
                part.Level = 3;
            // Undoes the loop for one part, so that there is something left to build. Together
            // with the extra stars this gives 149, one short of the star that opens the cave;
            // changing any of these numbers breaks the check below.
            island.Parts[0].Level = 2;
            island.ExtraStars = 85;
            player.Record<ModulesRecord>().Open.AddRange(["bet", "pet", "family", "miner"]);
            Pets.Give(player, Pets.Dog);
            Events.Start(player, "dungeon", 86400);
        });
        Assert.Equal(149, Global.UserData.Star.Value);
        Assert.Null(ActivityCenterMgr.Instance.GetActivityData(ActivityName.Dungeon));
        game.Seconds(4);
        game.SavePicture("dungeon-opens-1-before");
        game.Tap("SwitchToWheelButton");
        game.Until("the build button is there", () => game.Sees("UIBuildButton"));
        game.Seconds(1);
        game.Tap("UIBuildButton/Button");
        // Set from within the wait: the first of the five buttons that can be seen is remembered,
        // so the test need not know which part is on offer. Once the wait has ended it is not
        // null.
        string? part = null;
        game.Until("the panel is open", () => (part = Array.Find(["103/Button", "204/Button", "304/Button", "404/Button", "504/Button"], game.Sees)) != null);
        game.Seconds(1);
        game.Tap(part!);
        game.Until("the star is won", static () => Global.UserData.Star.Value, 150L);
        game.Seconds(3);
        game.SavePicture("dungeon-opens-2-star");
        game.Key(Key.Left);
        game.OpenWhatIsOffered("dungeon-opens-3-offer");
        game.Until("the event is there", static () => ActivityCenterMgr.Instance.GetActivityData(ActivityName.Dungeon) is DungeonEntranceData && GameRun.CanTap, seconds: 30);
        game.Seconds(2);
        game.SavePicture("dungeon-opens-5-door");
        game.Tap($"{ActivityName.ActivityEntrance}/Panel/Button");
        game.Until("the event has its page", () => game.Sees("UIActivityCenterPanel/Panel/Go"));
        game.Seconds(1.5f);
        game.SavePicture("dungeon-opens-5-page");
        game.Tap("UIActivityCenterPanel/Panel/Go");
        game.Until("the cave is open", () => game.Sees("Home/Main") && GameStateMgr.Instance.InputEnabled, seconds: 30);
        game.Seconds(1);
        game.SavePicture("dungeon-opens-6-cave");
        game.Tap("Home/Main");
        game.Until("the first boss is awake", () => game.TextOf("Home/Main") == "Fight!", seconds: 20);
        game.Seconds(2);
        game.SavePicture("dungeon-opens-7-boss");
        EnterFight(game);
        game.Until("the guide explains the cannon", static () => GuideMgr.Instance.IsGuideingById(GuideID.DugeonNewer));
        game.CheckLog();
    }

    /// <summary>Who has hardly helped gets a word instead of a prize; films bring shells.</summary>
    [Fact]
    public void FilmsBringShellsAndAFewPointsBringNoPrize()
    {
        using var game = WithDungeon(static player =>
        {
            DungeonRecord record = player.Record<DungeonRecord>();
            (record.Day, record.Loaded) = (player.World.Now / 86400, player.World.Now);
            player.SetAmount(PropertyType.Cannonball, 0);
            HasBoss(player, 90);
            // Must come after HasBoss, which creates the fight and credits 5000 damage. At 0, the
            // one shot that kills the boss is too little for a prize.
            record.Fights[0].Fighters[player.Uid].Damage = 0;
        });
        game.Until("there are films", static () => SceneSubsidyMgr.Instance.IsTriggerEnable(SceneSubsidyNames.Dungeon), seconds: 20);
        Enter(game);
        EnterFight(game);
        game.SavePicture("dungeon-film-button");
        // There is no shell to fire, so this try brings up the offer of a film instead.
        Shoot(game);
        game.Until("a film is offered for shells", () => game.Sees("WatchAdView"));
        game.Seconds(1);
        game.SavePicture("dungeon-film-missing");
        Watch(game, 5);
        game.Tap("DungeonFirePanel/Film");
        game.Until("a film is offered", () => game.Sees("WatchAdView"));
        game.Seconds(1);
        game.SavePicture("dungeon-film");
        // The second film adds three to the five from the first. The shot that follows leaves the
        // seven checked at the end.
        Watch(game, 8);

        Shoot(game);
        game.Until("the boss is dead", () => game.Sees("UICommonDialogSnout/Confirm"), seconds: 20);
        game.Seconds(1);
        game.SavePicture("dungeon-few-points");
        Assert.False(game.Sees("DungeonResultPopup"));
        game.Tap("UICommonDialogSnout/Confirm");
        game.Until("the boss sleeps again", () => game.Sees("Home/Mirror") && GameStateMgr.Instance.InputEnabled, seconds: 20);
        Assert.Equal((0, 7), game.Server.Change(Global.UserData.Uid, static player => (player.Record<DungeonRecord>().Prizes.Count, (int)player.Amount(PropertyType.Cannonball))));
        game.CheckLog();
    }

    /// <summary>
    /// Expects the offer to be open already. The number is the total the player holds afterwards,
    /// not what the film brings: 5 and then 8 in the test above.
    /// </summary>
    private static void Watch(GameRun game, long shells)
    {
        game.Tap("WatchAdView/Panel/Content/Watch");
        game.Seconds(3);
        game.TakeRewards();
        game.Until("the shells are there", static () => Data.gun, shells);
        game.Until("the cannon is free", () => GameStateMgr.Instance.InputEnabled && !game.Sees("WatchAdView"));
        game.Seconds(1);
    }

    /// <summary>
    /// The perfect range spans 401, an odd number, so that its middle falls on a half and the
    /// rounding can be tested.
    /// </summary>
    private static readonly Pb.DungeonNewAttackConfig s_cannon = new() { minDamage = 100, maxDamage = 300, minPerfectDamage = 400, maxPerfectDamage = 801 };

    /// <summary>
    /// Outside the perfect zone damage grows evenly from 100 at 90 degrees to 300 at -90, so 0
    /// gives 200 and -59.9 gives 266.6, rounded to 267. From -60 to -77, both ends included, it
    /// runs from 400 to 801 instead. Just past the zone, -77.1 falls back to the ordinary scale
    /// with 286.
    /// </summary>
    [Theory]
    [InlineData(90, 100)]
    [InlineData(0, 200)]
    [InlineData(-90, 300)]
    [InlineData(-59.9f, 267)]
    [InlineData(-60, 400)]
    [InlineData(-77, 801)]
    [InlineData(-68.5f, 600)]     // 600.5 goes to the even number
    [InlineData(-77.1f, 286)]
    public void TheNeedleDecidesTheDamage(float angle, float damage) => Assert.Equal(damage, DungeonRules.Damage(s_cannon, angle));

    /// <summary>
    /// Ranks are counted by damage over the whole list before the own row is moved up. Player 1 has
    /// the least damage and so keeps rank 3 although listed first; the others follow by damage. The
    /// list is sorted in place.
    /// </summary>
    [Fact]
    public void TheOwnRowStandsOnTopWithItsRealRank()
    {
        List<Pb.DungeonRankEntry> ranking = [new() { uid = 1, damage = 5 }, new() { uid = 2, damage = 900 }, new() { uid = 3, damage = 70 }];
        DungeonRules.Sort(ranking, 1);
        Assert.Equal([(1L, 3), (2L, 1), (3L, 2)], ranking.Select(static row => (row.uid, row.rank)));
    }
}
