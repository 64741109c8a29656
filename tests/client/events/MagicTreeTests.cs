/*
 * Drives the magic tree in the running client: shots at presents, sets of pieces, visits to
 * friends, and answers that are lost or refused. AtTheTree prepares the player on the server and
 * jumps to the view; Shoot draws the slingshot, and Pull adds the release and the wait for the
 * outcome. The tests hand out goods or empty boxes through Server.Change and then look at Tree,
 * the client's own copy, which can lag behind until the client asks again. Several of them rely on
 * a pull of 106 hitting the present at index 9.
 */
using Snoutkin.Engine;
using Snoutkin.Protocol;
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>The magic tree: snowballs, presents, pieces, friends.</summary>
public sealed class MagicTreeTests
{
    private static MagicTreeData Tree => MagicTreeMgr.Instance.MagicTreeData;

    /// <summary>
    /// Hands the game over once the overlay and the slingshot are there and input is enabled, so
    /// that a test can shoot or tap at once.
    /// </summary>
    private static GameRun AtTheTree(Action<Player>? equip = null)
    {
        var game = GameRun.LoggedIn(equip: player =>
        {
            player.Record<IslandRecord>().Id = 5;
            Events.Start(player, MagicTree.Id, 86400);
            player.SetAmount(PropertyType.Diamond, 500);
            // Some inhabitants keep their trees to themselves, and all friends can be of that kind. This one does not.
            List<long> friends = Friends.Of(player).Friends;
            // Looks first, so that 20001 does not stand in the list twice.
            if (!friends.Contains(20001))
                friends.Add(20001);
            equip?.Invoke(player);
        });
        game.Until("the event is known", static () => ActivityCenterMgr.Instance.GetActivityData(ActivityName.MagicTree) != null);
        CoroutineProxy.Start(JumpInfoHelper.Jump(JumpType.MagicTree, JumpFormType.None, null));
        game.Until("the tree is there", () => game.Sees("MagicTreeView/Overlay/Friends") && game.Sees("Slingshot") && GameStateMgr.Instance.InputEnabled, seconds: 20);
        game.Seconds(2);
        return game;
    }

    /// <summary>Pulls the pouch straight down.</summary>
    private static void Shoot(GameRun game, float pull)
    {
        // The pouch stays pressed at the end, which leaves time for a picture, and the caller has
        // to release it. For a pull of 106 the pointer goes 53 down and then the full 106, with
        // frames between so that the game sees a drag and not a jump.
        var pouch = EngineRun.PlaceOf(game.Get("Slingshot/Wapper"));
        game.Press(pouch);
        game.Frames(2);
        game.MoveTo(pouch - (0, pull / 2));
        game.Frames(2);
        game.MoveTo(pouch - (0, pull));
        game.Frames(3);
    }

    [Fact]
    public void ASnowballBringsDownAPresent()
    {
        using var game = AtTheTree();
        game.SavePicture("magic-tree");
        Shoot(game, 106);
        game.SavePicture("magic-pull");
        game.Release(EngineRun.PlaceOf(game.Get("Slingshot/Wapper")));
        game.Seconds(.45f);
        game.SavePicture("magic-flight");
        // The box index and the snowballs left are both 9 by chance: the shot empties box 9, and
        // one snowball has been used.
        game.Until("the present is taken", static () => !Tree.BoxItemList[9].HasBox);
        game.Until("the snowball is used", () => game.TextOf("Overlay/Snowballs"), "9");
        game.Seconds(.9f);
        game.SavePicture("magic-won");
        game.Seconds(3);
        game.SavePicture("magic-after");
        game.CheckLog();
    }

    [Fact]
    public void AFriendTakesAPresentAndTheNextShotShowsIt()
    {
        using var game = AtTheTree();
        // Plunder works on the server while the client's tree is open, so the answer to the next
        // shot has to bring the news. Two boxes are then empty, or one if the friend took the very
        // present that the shot goes for.
        game.Server.Change(Global.UserData.Uid, MagicTree.Plunder);
        Pull(game, 106);
        Assert.InRange(Tree.BoxItemList.Count(static box => !box.HasBox), 1, 2);
        game.Tap("Overlay/News");
        game.Until("the news tell it", () => game.Sees("MagicTreeNewsUI/Panel/Content/List/Content") && game.FindText("on your tree") != null);
        game.Seconds(1);
        game.SavePicture("magic-plundered");
        game.CheckLog();
    }

    /// <summary>
    /// Does a whole shot. The pouch's place is read again for the release, as the drag has moved
    /// it, and four seconds leave time for the flight and the answer.
    /// </summary>
    private static void Pull(GameRun game, float pull)
    {
        Shoot(game, pull);
        game.Release(EngineRun.PlaceOf(game.Get("Slingshot/Wapper")));
        game.Seconds(4);
    }

    [Fact]
    public void AWholeSetIsExchangedAndAJokerHelps()
    {
        using var game = AtTheTree();
        game.Server.Change(Global.UserData.Uid, static player =>
        {
            player.SetAmount(PropertyType.MagicTreeBaby1, 2);
            player.SetAmount(PropertyType.MagicTreeBaby2, 1);
        });
        game.Tap("ExchangeBtn");
        game.Until("the pieces are there", () => game.Sees("MagicTreeExchangePanel/Panel/Content/Sets"));
        game.Seconds(1.5f);
        game.SavePicture("magic-exchange");
        game.Tap("MagicTreeExchangePanel/Panel/Content/Joker");
        game.Seconds(.5f);
        game.SavePicture("magic-joker");
        game.Tap(game.Get("Jokers/View/Pieces").Children[0]);
        // The joker is counted in PowerBabyNum, apart from the real pieces, and completes the set
        // in place of piece 3.
        game.Until("the joker stands in", static () => Tree.PieceOf("3")!.PowerBabyNum, 1);
        game.Seconds(1);
        game.Tap(game.Get("MagicTreeExchangePanel/Panel/Content/Sets").Children[0].Find("Gift")!);
        game.Until("the reward is shown", () => game.Sees("MagicTreeExchangeRewardPanel/Prizes/Take"));
        game.Seconds(1);
        game.SavePicture("magic-set");
        game.Tap("MagicTreeExchangeRewardPanel/Prizes/Take");
        game.TakeRewards();
        game.Seconds(1);
        // The set takes one of each: piece 1 goes from 2 to 1, piece 2 from 1 to 0, and the joker
        // standing in for piece 3 is used up.
        Assert.Equal((1, 0, 0), (Tree.PieceOf("1")!.ShowNum, Tree.PieceOf("2")!.ShowNum, Tree.PieceOf("3")!.ShowNum));
        game.CheckLog();
    }

    [Fact]
    public void FriendsArePresentedWithPiecesAndVisited()
    {
        using var game = AtTheTree();
        game.Tap("Overlay/News");
        game.Until("the friend's present is told", () => game.Sees("MagicTreeNewsUI/Panel/Content/List/Content") && game.FindText("gave you") != null);
        game.Seconds(1);
        game.SavePicture("magic-news");
        game.Tap("MagicTreeNewsUI/Panel/CloseButton");
        game.Seconds(1);

        game.Tap("ExchangeBtn");
        game.Seconds(2);
        game.Tap(game.Get("MagicTreeExchangePanel/Panel/Content/Pieces").Children[0]);
        game.Seconds(.5f);
        game.SavePicture("magic-menu");
        // Changes the client's friend entries before the list of receivers is opened, so that the
        // list finds them as guests. The server's records stay as they are.
        GameFriendMgr.Instance.GetFriendDataList().ForEach(static friend => friend.PlatformType = ThirdPlatformType.Guest);
        game.Tap("SendButton");
        game.Until("friends are listed", () => game.Sees("MagicTreeFriendsUI/Panel/Content/List") && game.Sees("Send"));
        game.Seconds(1);
        game.SavePicture("magic-give");
        int before = (int)Tree.PieceOf("1")!.Num;
        game.Tap("Send");
        game.Until("the player is asked", () => game.Sees("UICommonDialogSnout/Panel/Content/Confirm"));
        game.Seconds(1);
        game.Tap("UICommonDialogSnout/Panel/Content/Confirm");
        game.Until("the piece is gone", () => !game.Sees("MagicTreeFriendsUI"));
        Assert.True(before > 0);
        game.Tap("MagicTreeExchangePanel/Panel/CloseButton");
        game.Seconds(1);

        Visit(game);
        game.SavePicture("magic-visit");
        Pull(game, 106);
        // A shot at a friend's tree is paid with the player's own snowball, so the count falls to
        // 9 here too.
        Assert.Equal("9", game.TextOf("Overlay/Snowballs"));
        // The same button leads out in two steps: first from the friend's tree to the player's
        // own, where the owner's sign is gone, then from there to the wheel.
        game.Tap("Overlay/Exit");
        game.Until("home again", () => !game.Sees("Overlay/Owner"), seconds: 20);
        game.Seconds(3);
        game.Tap("Overlay/Exit");
        game.Until("the wheel is there", static () => GameRun.CanTap, seconds: 20);
        game.CheckLog();
    }

    /// <summary>
    /// Takes the first tree offered and waits for the owner's sign, which tells a friend's tree
    /// from the player's own.
    /// </summary>
    private static void Visit(GameRun game)
    {
        game.Tap("Overlay/Friends");
        game.Until("trees are offered", () => game.Sees("Visit"));
        game.Seconds(1);
        game.SavePicture("magic-friends");
        game.Tap("Visit");
        game.Until("the friend's tree is there", () => game.Sees("Overlay/Owner"), seconds: 20);
        game.Seconds(3);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AfterALostShotTheSameTreeIsThereAsTheServerKnowsIt(bool isVisit)
    {
        using var game = AtTheTree();
        if (isVisit)
            Visit(game);
        // Two answers are lost, so one repeated request would not be enough. The 36 seconds, on
        // top of the four in Pull, give the client time to recover.
        game.Faults.Set(URLs.MagicTreeShot, new Fault(FaultKind.LoseAnswer), times: 2);
        Pull(game, 106);
        game.Seconds(36);
        // Recovery must not throw the visitor out or move the player to another tree.
        Assert.Equal(isVisit, game.Sees("Overlay/Owner"));
        // The record belongs to the player, so it can be compared with the player's own tree but
        // not with a friend's. The boxes are compared one by one in their order.
        if (!isVisit)
            Assert.Equal(game.Server.Change(Global.UserData.Uid, static player => player.Record<MagicTreeRecord>().Boxes.ToArray()), Tree.BoxItemList.Select(static box => box.HasBox));
    }

    /// <summary>The last present, the wait, the magic bottle, and a shot that the server refuses.</summary>
    [Fact]
    public void AnEmptyTreeGrowsNewPresents()
    {
        using var game = AtTheTree();
        // Leaves the present at index 9 as the last of twelve, so that a single pull of 106
        // empties the tree.
        game.Server.Change(Global.UserData.Uid, static player =>
        {
            for (int i = 0; i < 12; i++)
                player.Record<MagicTreeRecord>().Boxes[i] = i == 9;
        });
        // The boxes were changed on the server alone. Without this request the client would go on
        // showing the old presents.
        CoroutineProxy.Start(MagicTreeMgr.Instance.RequestRefreshBox(null));
        game.Seconds(1);
        game.Faults.Refuse(URLs.MagicTreeShot, 4001);
        Pull(game, 106);
        // A refused shot must leave the present hanging. Once the fault is cleared, the same pull
        // takes it and the tree begins to recover.
        Assert.True(Tree.BoxItemList[9].HasBox);
        game.Faults.Clear();
        Pull(game, 106);
        game.Until("the tree recovers", () => game.Sees("Overlay/Recover"));
        game.SavePicture("magic-recover");
        game.Tap("Overlay/Bottle");
        game.Until("it is asked", () => game.Sees("MagicBottleConfirmDialog/Panel/Content/Confirm"));
        game.Seconds(1);
        game.SavePicture("magic-bottle");
        game.Tap("MagicBottleConfirmDialog/Panel/Content/Confirm");
        game.Seconds(1.1f);
        game.SavePicture("magic-water");
        game.Until("there are presents", static () => Tree.HasGifts);
        game.Seconds(2);
        Assert.Equal(12, Tree.BoxItemList.Count(static box => box.IsVisisble));

        game.Server.Change(Global.UserData.Uid, static player =>
        {
            for (int i = 0; i < 12; i++)
                player.Record<MagicTreeRecord>().Boxes[i] = i == 9;
        });
        CoroutineProxy.Start(MagicTreeMgr.Instance.RequestRefreshBox(null));
        game.Seconds(1);
        Pull(game, 106);
        // No bottle is used this time, so the passing of time alone has to bring the presents,
        // which is why the limit is so high.
        game.Until("they come by themselves too", static () => Tree.HasGifts, seconds: 1900);
    }

    [Fact]
    public void AnAttackThatClosesTheTreeLeavesNoCoverBehind()
    {
        // Logs in by itself, because AtTheTree returns when the view is finished and this test
        // needs it unfinished.
        using var game = GameRun.LoggedIn(equip: static player =>
        {
            player.Record<IslandRecord>().Id = 5;
            Events.Start(player, MagicTree.Id, 86400);
        });
        game.Until("the event is known", static () => ActivityCenterMgr.Instance.GetActivityData(ActivityName.MagicTree) != null);
        bool isTold = false;
        var tree = new MagicTreeData(true, null);
        CoroutineProxy.Start(UIManager.Instance.OpenWin(WinID.MagicTreeView, null, new MagicTreeViewParams(tree, () => isTold = true)));
        // The window has an instance before it is ready, and it is closed at that very moment. The
        // callback must run all the same, or whoever covered the screen would never uncover it.
        game.Until("the tree is being built", static () => UIManager.Instance.GetWinInstance(WinID.MagicTreeView) != null);
        UIManager.Instance.CloseWin(WinID.MagicTreeView);
        game.Until("whoever covered the screen knows", () => isTold);
    }

    [Fact]
    public void PiecesAreCountedOnAfterALostAnswer()
    {
        using var game = AtTheTree();
        // Three of each piece are enough for two swaps with one left over: the panel goes from ×3
        // to ×2 and then to ×1.
        game.Server.Change(Global.UserData.Uid, static player =>
        {
            foreach (var piece in (PropertyType[])[PropertyType.MagicTreeBaby1, PropertyType.MagicTreeBaby2, PropertyType.MagicTreeBaby3])
                player.SetAmount(piece, 3);
        });
        game.Tap("ExchangeBtn");
        game.Until("the pieces are there", () => game.Sees("MagicTreeExchangePanel/Panel/Content/Sets"));
        game.Seconds(2);
        // Finds the text anew at each call, so that Until also sees the count when the panel has
        // rebuilt its pieces.
        string Shown() => game.Get("MagicTreeExchangePanel/Panel/Content/Pieces").Children[0].Find("Count/Text")!.Get<Text>()!.Content;
        // The server swaps, but the client does not hear of it. The panel must still come to ×2; a
        // swap carried out twice would lead to ×1.
        game.Faults.Set(URLs.MagicTreeReward, new Fault(FaultKind.LoseAnswer));
        Swap();
        game.Until("the server has swapped", Shown, "×2", seconds: 60);
        game.Faults.Clear();
        Swap();
        game.TakeRewards();
        game.Until("and once more", Shown, "×1");

        // Stops after the tap on Take and leaves the waiting to the caller, since a lost answer
        // and a good one need different waits.
        void Swap()
        {
            game.Tap(game.Get("MagicTreeExchangePanel/Panel/Content/Sets").Children[0].Find("Gift")!);
            game.Until("the reward is shown", () => game.Sees("MagicTreeExchangeRewardPanel/Prizes/Take"));
            game.Seconds(1);
            game.Tap("MagicTreeExchangeRewardPanel/Prizes/Take");
        }
    }
}
