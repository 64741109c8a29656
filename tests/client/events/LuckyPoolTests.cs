/*
 * Plays the lucky pool through the client's own windows and compares what the client shows with
 * what the server holds. AtThePools prepares a player with sorted balloons, starts the event and
 * opens the list; from there Enter leads to the player's own wheel and Visit to a friend's. Ball
 * finds a balloon by number, and Agree compares the goods on both sides once the animations are
 * over. The tests change server records behind the client's back or spoil its answers, then go on
 * tapping as a player would.
 */
using Snoutkin.Engine;
using Snoutkin.Protocol;
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>The lucky pool: balloons in one's own pool and in others', and the great prize.</summary>
public sealed class LuckyPoolTests
{
    /// <summary>
    /// Read anew at each use, so a test sees what the client holds at that moment: the player's own
    /// pool after Enter, a friend's after Visit.
    /// </summary>
    private static LuckyPoolData Pool => LuckyPoolMgr.Instance.Data;

    /// <summary>The list of pools is open. The player's own boxes hold, from the first balloon on: coins, coins, coins, energy, energy, a small shield, the key.</summary>
    private static GameRun AtThePools(int darts = 20, Action<Player>? equip = null, FacebookTestClient.Person? person = null)
    {
        var game = GameRun.LoggedIn(equip: player =>
        {
            player.Record<IslandRecord>().Id = 5;
            Events.Start(player, LuckyPool.Id, 86400);
            Fill(player);
            LuckyPoolRecord pool = player.Record<LuckyPoolRecord>();
            (pool.Run, pool.Day) = (Events.Running(player, LuckyPool.Id)!.Run, player.World.Now / 86400);
            player.SetAmount(PropertyType.Dart, darts);
            player.SetAmount(PropertyType.Diamond, 100);
            // Runs last, so a test can build on the prepared player, for example by opening a box
            // of the pool just filled.
            equip?.Invoke(player);
        }, person: person);
        game.Until("the event is known", static () => ActivityCenterMgr.Instance.GetActivityData(ActivityName.LuckPool) != null);
        Open(game);
        return game;
    }

    /// <summary>
    /// Gives the owner a pool with no box opened and in a fixed order, so that a test can name a
    /// balloon and know its prize. It works on server records, which lets Visit pass it to
    /// Server.Change for a friend.
    /// </summary>
    private static void Fill(Player owner)
    {
        LuckyPoolRecord pool = owner.Record<LuckyPoolRecord>();
        Pools.Fill(owner, pool);
        pool.Boxes.ForEach(static box => box.Opener = 0);
        // False sorts before true, so the super box comes last; among the others coins rank 0,
        // energy 1 and the rest 2. Boxes[0] is thus Ball1 with coins, Boxes[3] is Ball4 with
        // energy and Boxes[6] is Ball7 with the key.
        pool.Boxes = [.. pool.Boxes.OrderBy(static box => box.IsSuper).ThenBy(static box => box.Type switch { PropertyType.Money => 0, PropertyType.Energy => 1, _ => 2 })];
    }

    /// <summary>
    /// Takes the player's way over the event page. The last wait asks for the friend list as well
    /// as the window, because FriendWithABox reads its first entry.
    /// </summary>
    private static void Open(GameRun game)
    {
        CoroutineProxy.Start(JumpInfoHelper.Jump(JumpType.ActivityCenter, JumpFormType.None, ActivityName.LuckPool));
        game.Until("the event has its page", () => game.Sees("UIActivityCenterPanel/Panel/Go"));
        game.Seconds(2);
        game.SavePicture("pool-page");
        game.Tap("UIActivityCenterPanel/Panel/Go");
        game.Until("the pools are listed", () => Pool.FriendList.Count > 0 && game.Sees("LuckyPoolPopup"));
        game.Seconds(1);
    }

    private static void Enter(GameRun game)
    {
        game.Tap("LuckyPoolPopup/Panel/Content/Enter");
        game.Until("the wheel is there", () => game.Sees("LuckyPoolGameView/Wheel"));
        game.Seconds(2.5f);
    }

    /// <summary>
    /// Balloons count from 1 and boxes from 0: Ball(game, 2) belongs to Boxes[1] on the server and
    /// to Pool.Boxs[1] in the client.
    /// </summary>
    private static Node Ball(GameRun game, int id) => game.Get($"LuckyPoolGameView/Wheel/Ball{id}");

    /// <summary>
    /// Reads each amount on the server through the return value of Change and compares it with
    /// ValueOnShow, so callers first let flights and counters finish. The type stands in both pairs
    /// so that a failure names the goods that differ.
    /// </summary>
    private static void Agree(GameRun game)
    {
        foreach (var type in (ReadOnlySpan<PropertyType>)[PropertyType.Money, PropertyType.Energy, PropertyType.Dart, PropertyType.Diamond, PropertyType.MiniShield])
            Assert.Equal((type, game.Server.Change(Global.UserData.Uid, player => player.Amount(type))), (type, Global.UserData.GetUserPropertyData(PropertyNames.GetPropertyName(type)).ValueOnShow));
    }

    /// <summary>
    /// Follows one pool from the first balloon through the key to the refill. Balls 1 and 4 cost a
    /// dart each, hence 18 of 20 before ball 7 ends the pool.
    /// </summary>
    [Fact]
    public void TheOwnPoolIsPlayedToTheGreatPrizeAndFilledAgain()
    {
        using var game = AtThePools();
        game.SavePicture("pool-list");
        Enter(game);
        game.SavePicture("pool-wheel");
        game.Tap(Ball(game, 1));
        for (int i = 1; i <= 6; i++)
        {
            game.Seconds(.12f);
            game.SavePicture($"pool-throw-{i}");
        }
        game.Seconds(1.4f);
        game.SavePicture("pool-coins");
        game.Tap(Ball(game, 4));
        game.Seconds(1.8f);
        game.SavePicture("pool-energy");
        game.Seconds(4);
        // Ball 1 is open by now. It is held down instead of tapped, and the picture of the tip has
        // to be taken before the release.
        game.Press(EngineRun.PlaceOf(Ball(game, 1)));
        game.Seconds(.3f);
        game.SavePicture("pool-tips");
        game.Release(EngineRun.PlaceOf(Ball(game, 1)));
        Agree(game);
        Assert.Equal(18, Pool.DartsCount);

        game.Tap(Ball(game, 7));
        for (int i = 1; i <= 6; i++)
        {
            game.Seconds(.65f);
            game.SavePicture($"pool-key-{i}");
        }
        game.TakeRewards();
        game.Until("the list is back", () => game.Sees("LuckyPoolPopup/Panel/Content/Frozen"));
        game.Seconds(1);
        game.SavePicture("pool-frozen");
        Agree(game);
        // The button that led to the wheel before now brings a dialog, because the key has been
        // won and the pool is frozen.
        game.Tap("LuckyPoolPopup/Panel/Content/Enter");
        game.Until("a new pool is offered", () => game.Sees("UICommonDialogSnout/Panel/Content/Confirm"));
        game.Seconds(1);
        game.SavePicture("pool-refresh");
        game.Tap("UICommonDialogSnout/Panel/Content/Confirm");
        game.Until("it is open", () => game.Sees("LuckyPoolGameView/Wheel"));
        // Uid names the opener, so 0 in each box shows that nothing of the finished pool was
        // carried over.
        Assert.All(Pool.Boxs, static box => Assert.Equal(0, box.Uid));
        Agree(game);
        game.CheckLog();
    }

    /// <summary>Friends see what was won; whoever gives the page up has won all the same.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void TheGreatPrizeCanBeShared(bool isPosted)
    {
        using var game = AtThePools(person: FacebookTestClient.Persons[0]);
        // Host.Current is static and outlives the test. The finally block therefore sets a new
        // Host even when an assertion fails; otherwise later tests would be left with the window
        // of a finished game.
        Host.Current = game.Window;
        try
        {
            Enter(game);
            game.Tap(Ball(game, 7));
            game.Until("the prize is shown", () => game.Sees("RewardDisplayBox/Panel/Box"), seconds: 30);
            game.Until("the box can be opened", static () => GameStateMgr.Instance.InputEnabled);
            game.Seconds(2);
            game.Tap("RewardDisplayBox/Panel/Box");
            game.Until("it can be shared", () => game.Sees("RewardDisplayBox/Panel/Confirm"));
            game.Seconds(1);
            game.Tap("RewardDisplayBox/Panel/Share");
            game.SavePicture("pool-won");
            game.Tap("RewardDisplayBox/Panel/Confirm");
            game.Until("the page is there", () => game.Sees("FacebookSharePage/Panel"));
            game.Seconds(2);
            game.SavePicture("pool-shared");
            // Here the two cases part: true posts the picture, false closes the page. The goods
            // must agree either way, so giving up the post may not cost the prize.
            game.Tap(isPosted ? "Content/Post" : "FacebookSharePage/CloseButton");
            game.Until("the list is back", () => !game.Sees("FacebookSharePage/Panel") && game.Sees("LuckyPoolPopup/Panel/Content/Frozen"), seconds: 20);
            game.Seconds(3);
            var posts = game.Server.Change(Global.UserData.Uid, static player => player.Record<SharedPostsRecord>().Posts);
            // Expects one post with this title, or none. With no posts the picture check that
            // follows passes by itself.
            Assert.Equal(isPosted ? ["The grand prize is mine!"] : [], posts.Select(static post => post.Title));
            Assert.All(posts, static post => Assert.NotEmpty(post.Picture));
            Agree(game);
            game.CheckLog();
        }
        finally
        {
            Host.Current = new Host();
        }
    }

    /// <summary>
    /// The first pool in the client's friend list, the same one whose row Visit taps. The list must
    /// be loaded.
    /// </summary>
    private static long FriendWithABox => Pool.FriendList[0].Uid;

    /// <summary>
    /// Refills the friend's pool on the server before entering, so that the wheel is built from
    /// known, closed boxes.
    /// </summary>
    private static void Visit(GameRun game)
    {
        game.Server.Change(FriendWithABox, Fill);
        game.Tap(game.Get("LuckyPoolPopup/Panel/Content/List").GetAllInChildren<LuckyPoolListItem>()[0].Node.Find("Visit")!);
        game.Until("the friend's wheel is there", () => game.Sees("LuckyPoolGameView/Title/Other"));
        game.Seconds(2.5f);
    }

    [Fact]
    public void AtAFriendsPoolSomebodyMayBeQuicker()
    {
        using var game = AtThePools(equip: static player => player.Record<BadGuysRecord>().RememberAttack(20100, player.World.Now));
        game.Tap("Enemies");
        game.Until("the enemy is listed", static () => Pool.EnemyList.Count, 1);
        game.Seconds(.5f);
        Assert.Equal(20100, Pool.EnemyList[0].Uid);
        game.SavePicture("pool-enemies");
        // Goes back from the enemies to the friends, as Visit takes the first row of the list on
        // show.
        game.Tap("LuckyPoolPopup/Panel/Content/Tabs/Tab/Off");
        game.Seconds(.5f);
        Visit(game);
        game.SavePicture("pool-friend");
        // Changed on the server alone, so the client still takes balloon 2 for closed and throws.
        // The answer must bring the true opener, 20101, and leave all 20 darts.
        game.Server.Change(FriendWithABox, static friend => friend.Record<LuckyPoolRecord>().Boxes[1].Opener = 20101);
        game.Tap(Ball(game, 2));
        game.Until("the box was taken", () => game.Sees("Somebody was quicker!"));
        game.Seconds(2);
        game.SavePicture("pool-quicker");
        Assert.Equal((20101, 20), (Pool.Boxs[1].Uid, Pool.DartsCount));
        // The friend opens the box with the key, which ends the pool. The next balloon tapped,
        // here the third, must lead to the dialog and back to the list.
        game.Server.Change(FriendWithABox, static friend => Pools.Open(friend, friend.Record<LuckyPoolRecord>().Boxes[6], friend));
        game.Tap(Ball(game, 3));
        game.Until("the pool is over", () => game.Sees("UICommonDialogSnout/Panel/Content/Confirm"));
        game.Seconds(1);
        game.SavePicture("pool-over");
        game.Tap("UICommonDialogSnout/Panel/Content/Confirm");
        game.Until("the list is back", () => game.Sees("LuckyPoolPopup/Panel/Content/Enter"));
        Agree(game);
        game.CheckLog();
    }

    /// <summary>Whatever happens to the answer, a prize comes once.</summary>
    [Fact]
    public void NoPrizeIsLostOrDoubled()
    {
        using var game = AtThePools();
        Enter(game);
        game.Faults.Refuse(URLs.LuckyPoolBeatBox, 4001);
        game.Tap(Ball(game, 1));
        game.Seconds(2);
        Agree(game);

        // The server opens ball 1 but its answer is lost. Ball 2 is tapped while that throw is
        // unsettled, and the 19 darts left on the server show that one was paid, not two.
        game.Faults.Set(URLs.LuckyPoolBeatBox, new Fault(FaultKind.LoseAnswer));
        game.Tap(Ball(game, 1));
        game.Seconds(1);
        game.Tap(Ball(game, 2));
        game.Seconds(30);
        game.Faults.Clear();
        Assert.Equal(19, game.Server.Change(Global.UserData.Uid, static player => player.Amount(PropertyType.Dart)));
        // The second tap on ball 1 fetches the prize already won and costs no further dart.
        game.Tap(Ball(game, 1));
        game.Until("the lost prize is there", static () => Pool.Boxs[0].Uid, Global.UserData.Uid);
        game.Seconds(6);
        Agree(game);

        game.Faults.Set(URLs.LuckyPoolBeatBox, new Fault(FaultKind.Late, 3));
        // The player leaves while the answer is held back, so it arrives when the wheel is closed,
        // and the prize must still be counted.
        game.Tap(Ball(game, 2));
        game.Seconds(1);
        Leave(game);
        game.Faults.Clear();
        game.Seconds(5);
        Agree(game);

        Enter(game);
        game.Tap(Ball(game, 5));
        // The opener is known before the dart has landed, so Leave interrupts the flight and not
        // the request.
        game.Until("the dart flies", static () => Pool.Boxs[4].Uid > 0);
        Leave(game);
        Agree(game);

        Enter(game);
        game.Tap(Ball(game, 7));
        game.Until("the key flies", () => game.Sees("LuckyPoolGameView/Great/Key"));
        game.Key(Key.Escape);
        game.TakeRewards();
        game.Until("the list is back", () => game.Sees("LuckyPoolPopup"));
        game.Seconds(2);
        Agree(game);
        // Of 20 darts four are paid, for balls 1, 2, 5 and 7. The refused throw and the repeated
        // tap on ball 1 cost nothing.
        Assert.Equal(16, Pool.DartsCount);
        Assert.True(game.Sees("LuckyPoolPopup/Panel/Content/Frozen"));
    }

    private static void Leave(GameRun game)
    {
        game.Key(Key.Escape);
        game.Until("the list is back", () => UIManager.Instance.GetWinInstance(WinID.LuckyPoolPopup) is { IsOpened: true });
        game.Seconds(1);
    }

    [Fact]
    public void TheOwnerHasAShareOfWhatOthersWin()
    {
        using var game = AtThePools(darts: 0, equip: static player =>
        {
            // The first argument owns the pool and the third opens the box: player 20102 wins the
            // key here, and the owner gets a share.
            Pools.Open(player, player.Record<LuckyPoolRecord>().Boxes[6], player.World.Player(20102));
            // The news of it would greet the player first.
            player.Record<MessagesRecord>().Messages.Clear();
        });
        game.Until("the mascot tells it", () => game.Sees("UICommonDialogSnout/Panel/Content/Confirm"));
        game.Seconds(1);
        game.SavePicture("pool-share");
        game.Tap("UICommonDialogSnout/Panel/Content/Confirm");
        game.TakeRewards();
        Agree(game);
        Assert.True(Global.UserData.Money.Value > 500_000);
        game.Seconds(1);

        Visit(game);
        game.Tap(Ball(game, 1));
        game.Until("darts are for sale", () => game.Sees("QuickStorePopup"));
        game.Seconds(1.5f);
        game.SavePicture("pool-darts");
        // Without a dart the tap must bring the offer and leave the friend's boxes closed.
        Assert.DoesNotContain(Pool.Boxs, static box => box.Uid > 0);
        game.Tap("QuickStorePopup/Panel/Content/GoStore");
        game.Until("the shop has darts, and nothing for events that are off", () => game.Sees("StorePopup/List") && game.Sees("Dart\u00A0×3") && !game.Sees("Cannonball"));
        game.Seconds(1);
        game.SavePicture("pool-shop");
        game.Key(Key.Escape);
        game.Seconds(1);
        game.Tap(Ball(game, 1));
        game.Until("darts are offered again", () => game.Sees("QuickStorePopup"));
        game.Seconds(1);
        game.BuyWhatIsMissing();
        Agree(game);
        // The purchase brings 3 darts for 12 of the 100 diamonds, hence 88.
        Assert.Equal((3, 88), (Pool.DartsCount, Global.UserData.Diamond.Value));
        game.Tap(Ball(game, 1));
        game.Until("a bought dart flies", static () => Pool.Boxs.Exists(static box => box.Uid > 0));
        game.CheckLog();
    }

    [Fact]
    public void AnEventThatEndsClosesTheDoor()
    {
        using var game = AtThePools();
        Enter(game);
        // The event ends on the server while the wheel is open. The client learns of it from its
        // next throw, which must not cost a dart.
        game.Server.Change(Global.UserData.Uid, static player => Events.Running(player, LuckyPool.Id)!.Until = player.World.Now);
        game.Tap(Ball(game, 1));
        game.Until("the player is told", () => game.Sees("This event isn't running."));
        game.Tap("LuckyPoolGameView/CloseButton");
        game.Seconds(2);
        Assert.Equal(20, Global.UserData.Dart.Value);
    }

    [Fact]
    public void ADoubleClickThrowsOneDart()
    {
        using var game = AtThePools();
        game.Tap("LuckyPoolPopup/Panel/Content/Enter");
        game.Until("the wheel is there", () => game.Sees("LuckyPoolGameView/Wheel"));
        game.Seconds(2.5f);
        long darts = Global.UserData.Dart.Value;
        game.Tap(game.Get("LuckyPoolGameView/Wheel/Ball1"));
        game.Seconds(.1f);
        game.Tap(game.Get("LuckyPoolGameView/Wheel/Ball1"));
        game.Seconds(7);
        long price = LuckyPoolMgr.Instance.Data.NeedDart;
        Assert.Equal(darts - price, Global.UserData.Dart.Value);
        // The server is asked too, since a second dart taken there would not show in the client's
        // own count.
        Assert.Equal(darts - price, game.Server.Change(Global.UserData.Uid, static player => player.Amount(PropertyType.Dart)));
    }

    [Fact]
    public void ADoubleClickShowsOnePrize()
    {
        using var game = AtThePools();
        Enter(game);
        game.Tap(Ball(game, 1));
        game.Seconds(.15f);
        game.Tap(Ball(game, 1));
        // Looks 30 times within three seconds, because a second prize might be on show just
        // briefly. Texts that start with a plus sign are counted as prizes.
        for (int i = 0; i < 30; i++)
        {
            game.Seconds(.1f);
            Assert.InRange(game.Get("LuckyPoolGameView/Rewards").GetAllInChildren<Text>().Count(static text => text.Content.StartsWith('+')), 0, 1);
        }
    }

    /// <summary>After a lost answer the pool is asked for anew, and the player throws meanwhile.</summary>
    [Fact]
    public void WhatFliesArrivesAlsoWhenThePoolIsFilledAnew()
    {
        using var game = AtThePools();
        Enter(game);
        game.Faults.Set(URLs.LuckyPoolDetail, new Fault(FaultKind.Late, 1), times: 1);
        // Raises the signal of a lost answer directly, so no throw has to fail before the pool is
        // asked for anew.
        EventCenter.Invoke(EventNames.AnswerLost);
        game.Seconds(1.8f);
        game.Tap(Ball(game, 7));
        game.Until("the great prize is shown", static () => RewardMgr.Instance.IsDisplayingReward, seconds: 20);
        game.TakeRewards();
        game.Seconds(3);
        Agree(game);
    }
}
