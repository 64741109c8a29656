/*
 * Plays the picture puzzle in a running client against a test server, from the guide for newcomers
 * to the treasure, the ranking and swaps with friends. During prepares player and event before
 * login, Open jumps to the puzzle, and Choose picks a picture and leaves the board open, which is
 * where most of the play begins. Progress such as pieces or finished tasks is written straight
 * into the server's records; the client learns of it only when it asks for the details again, so a
 * request follows such a change.
 */
using Snoutkin.Engine;
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>The picture puzzle: choosing a picture, doing tasks, placing pieces, opening the treasure.</summary>
public sealed class PuzzleTests
{
    private const long Day = 86400;

    /// <summary>
    /// KnowsHow keeps the guide away. The equip callback runs last, so a test about the guide can
    /// switch it off again.
    /// </summary>
    private static GameRun During(Action<Player>? equip = null) => GameRun.LoggedIn(energy: 200, equip: player =>
    {
        player.Record<IslandRecord>().Id = 3;
        Events.Start(player, Puzzle.Id, Day);
        player.Record<PuzzleGuideRecord>().KnowsHow = true;
        equip?.Invoke(player);
    });

    /// <summary>
    /// Returns without waiting for a window, because that may be the choice of pictures or, once
    /// one is chosen, the board. The caller waits for the one it expects.
    /// </summary>
    private static void Open(GameRun game)
    {
        game.Until("the puzzle is known", static () => PuzzleMgr.Instance.puzzleData != null && PuzzleMgr.Instance.selectList.Count > 0);
        CoroutineProxy.Start(JumpInfoHelper.Jump(JumpType.Puzzle, JumpFormType.None, null));
    }

    /// <summary>
    /// Works only while no picture is chosen, that is, at the start or after a treasure has been
    /// taken.
    /// </summary>
    private static void Choose(GameRun game)
    {
        Open(game);
        game.Until("the pictures are shown", () => game.Sees("PuzzleSelectPopup/Panel/Content/Confirm"));
        game.Seconds(1);
        game.Tap("PuzzleSelectPopup/Panel/Content/Cards/Card");
        game.Seconds(.3f);
        game.SavePicture("puzzle-select");
        game.Tap("PuzzleSelectPopup/Panel/Content/Confirm");
        game.Until("the board is there", () => game.Sees("PuzzlePopup/Panel/Content/Board"));
        game.Seconds(1);
    }

    /// <summary>From the event centre on, as a newcomer who is led.</summary>
    [Fact]
    public void ANewcomerIsLedToTheTasks()
    {
        using var game = During(static player => player.Record<PuzzleGuideRecord>().KnowsHow = false);
        game.Until("the event centre has a door", () => game.Sees("activity/Panel/Button"));
        game.Seconds(3);
        game.Tap("activity/Panel/Button");
        game.Seconds(3);
        game.SavePicture("puzzle-page");
        game.Tap("Go");
        game.Until("the pictures are shown", () => game.Sees("PuzzleSelectPopup/Panel/Content/Confirm"));
        game.Seconds(3);
        game.SavePicture("puzzle-guide");
        // The flag isGuide is true once the guide has been finished, not while it runs, so it
        // serves as the end condition.
        new GuidedPlayer(game).PlayUntil("the guide is over", static () => PuzzleMgr.Instance.isGuide, seconds: 60);
        game.Until("the wheel is free", static () => GameRun.CanTap);
        game.Seconds(3);
        Assert.Equal(WinID.None, UIManager.Instance.GetTopWinID());
        // The flag selectHard tells that a picture has been chosen: it is true here after the
        // choice and false again once a treasure has been taken.
        Assert.True(PuzzleMgr.Instance.puzzleData!.selectHard);
        Assert.False(game.Sees("PuzzlePopup"));
    }

    [Fact]
    public void TheGuideEndsWithTheEvent()
    {
        using var game = During(static player =>
        {
            player.Record<PuzzleGuideRecord>().KnowsHow = false;
            // With 40 seconds left the guide has time to appear, and the event then ends beneath
            // it. Both the window and the cover have to go, or the player could not reach the
            // wheel.
            Events.Last(player, Puzzle.Id)!.Until = player.World.Now + 40;
        });
        Open(game);
        game.Until("the guide covers the screen", static () => UIManager.Instance.IsWinShowing(WinID.PuzzleSelectPopup) && UIGuide.Instance is { IsCovering: true }, seconds: 20);
        game.Until("the pictures have gone", static () => !UIManager.Instance.IsWinOpened(WinID.PuzzleSelectPopup), seconds: 60);
        game.Until("nothing covers the wheel", static () => UIGuide.Instance is not { IsCovering: true }, seconds: 5);
    }

    [Fact]
    public void APictureIsChosenAndTasksBringItsPieces()
    {
        using var game = During();
        Choose(game);
        game.SavePicture("puzzle-empty");
        // The statistic is raised on the server without any spins, which makes tasks count as
        // done. The request after it brings the news to the client.
        game.Server.Change(Global.UserData.Uid, static player => Statistics.Count(player, "wheel_total", 100));
        CoroutineProxy.Start(PuzzleMgr.Instance.RequestPuzzleDetail(null));
        game.Seconds(1);
        game.Tap("PuzzlePopup/Panel/Content/Tasks");
        game.Until("the tasks are there", () => game.Sees("Claim"));
        game.Seconds(1);
        game.SavePicture("puzzle-tasks");
        // One of the day's tasks may be done as well, further down than the window shows.
        game.Tap("InnerList/1/Claim");
        game.Until("the reward is shown", static () => RewardMgr.Instance.IsDisplayingReward);
        game.Seconds(2);
        game.SavePicture("puzzle-task-reward");
        game.TakeRewards();
        game.Until("a piece is here", static () => PuzzleMgr.Instance.puzzleData!.pieceInfo.Exists(static piece => piece.Num > 0));
        game.CheckLog();
    }

    /// <summary>The first answer is late, the old tasks still stand there, and the player asks again.</summary>
    [Theory]
    [InlineData(FaultKind.Late)]
    [InlineData(FaultKind.LoseAnswer)]
    public void NewTasksArePaidOnce(FaultKind fault)
    {
        using var game = During(static player => player.SetAmount(PropertyType.Diamond, 300));
        Choose(game);
        // Today's films have been watched.
        SceneSubsidyMgr.Instance.GetSceneSubsidyData(SceneSubsidyNames.PuzzleTaskFlushNum)!.RewardCount = 99;
        game.Tap("PuzzlePopup/Panel/Content/Tasks");
        game.Seconds(1);
        game.Faults.Set((int)CMD.GamePieceFlushTaskReq, new Fault(fault, 4));
        // The second round asks again while the first answer is still outstanding. The tap goes to
        // the button's place on the screen, and the dialog is confirmed only if it appears, since
        // the second round need not bring one.
        for (int i = 0; i < 2; i++)
        {
            game.Tap(EngineRun.PlaceOf(game.Get("PuzzleTaskPopup/Panel/Content/Refresh")));
            game.Seconds(1);
            if (game.Sees("PuzzleTaskRefreshDialog/Panel/Content/Refresh"))
                game.Tap("PuzzleTaskRefreshDialog/Panel/Content/Refresh");
            game.Seconds(.5f);
        }
        game.Until("it is paid", static () => Global.UserData.Diamond.Value < 300, seconds: 40);
        // The wait above ends at the first payment, so five more seconds give a second one time to
        // show. One refresh costs 20: 300 - 20 = 280, while paying twice would leave 260.
        game.Seconds(5);
        Assert.Equal(280, Global.UserData.Diamond.Value);
    }

    /// <summary>
    /// Both ends are included, and each amount is set to 1, not raised by 1.
    /// </summary>
    private static void GivePieces(GameRun game, int from, int to)
    {
        game.Server.Change(Global.UserData.Uid, player =>
        {
            for (int piece = from; piece <= to; piece++)
                player.SetAmount(Puzzle.TypeOf(piece), 1);
        });
        CoroutineProxy.Start(PuzzleMgr.Instance.RequestPuzzleDetail(null));
        game.Seconds(1);
    }

    /// <summary>
    /// Pieces are numbered from 1 and children from 0, here and in the two helpers below.
    /// </summary>
    private static Node Slot(GameRun game, int piece) => game.Get("PuzzlePopup/Panel/Content/Board/Slots").Children[piece - 1];
    private static Node Piece(GameRun game, int piece) => game.Get("PuzzlePopup/Panel/Content/Pieces").Children[piece - 1];
    private static bool IsPlaced(int piece) => PuzzleMgr.Instance.puzzleData!.pieceInfo[piece - 1].IsUse;

    private static void Reopen(GameRun game)
    {
        game.Tap("PuzzlePopup/Panel/CloseButton");
        game.Seconds(1);
        Open(game);
        game.Until("the board is there", () => game.Sees("PuzzlePopup/Panel/Content/Board"));
        game.Seconds(1);
    }

    [Fact]
    public void NinePiecesMakeAPictureAndTheTreasureOpens()
    {
        using var game = During();
        Choose(game);
        GivePieces(game, 1, 8);
        Reopen(game);

        // A refused request must leave piece 2 where it was. The faults are cleared afterwards so
        // that the loop can place all eight pieces.
        game.Faults.Refuse((int)CMD.GamePieceLightReq, 4001);
        game.Tap(Piece(game, 2));
        game.Seconds(.5f);
        game.SavePicture("puzzle-menu");
        game.Tap("Menu/Use");
        game.Seconds(2);
        Assert.False(IsPlaced(2));
        game.Faults.Clear();

        for (int piece = 1; piece <= 8; piece++)
        {
            game.Tap(Piece(game, piece));
            game.Tap("Menu/Use");
            game.Until("the piece is placed", () => IsPlaced(piece));
            game.Seconds(.8f);
            if (piece == 5)
                game.SavePicture("puzzle-flight");
            game.Seconds(1.5f);
        }
        game.SavePicture("puzzle-eight");
        // Tapping a filled slot takes its piece back, so piece 3 has to be placed again before the
        // ninth can complete the picture.
        game.Tap(Slot(game, 3));
        game.Until("the piece is back", () => !IsPlaced(3));
        game.Tap(Piece(game, 3));
        game.Tap("Menu/Use");
        game.Seconds(3);

        // Only pieces 1 to 8 were given, so the magic piece has to fill the last slot.
        game.Tap("MagicPiece");
        game.Seconds(.3f);
        game.SavePicture("puzzle-magic");
        game.Tap(Slot(game, 9).Find("Selected")!);
        game.Until("the picture is whole", static () => PuzzleMgr.Instance.puzzleData!.isComplete);
        game.Seconds(1.2f);
        game.SavePicture("puzzle-whole");
        game.Seconds(3);
        game.SavePicture("puzzle-treasure");
        game.Tap("PuzzlePopup/Panel/Content/Box");
        game.Until("the treasure is offered", () => game.Sees("PuzzleRewardUpgradePopup/Panel/Content/Take"));
        game.Seconds(1);
        game.SavePicture("puzzle-offer");
        game.Tap("PuzzleRewardUpgradePopup/Panel/Content/Take");
        game.TakeRewards();
        Assert.False(game.Sees("PuzzlePopup"));
        // Taking the treasure undoes the choice, which is why Choose works again; the new board
        // already counts one of three pictures as finished.
        Assert.False(PuzzleMgr.Instance.puzzleData!.selectHard);
        Choose(game);
        Assert.Contains("1/3", game.TextOf("PuzzlePopup/Panel/Content/Finished"));
        game.CheckLog();
    }

    [Fact]
    public void TheBestPuzzlersStandOnThePodium()
    {
        using var game = During();
        Choose(game);
        game.Server.Change(Global.UserData.Uid, static player => player.SetAmount(PropertyType.PieceScore, 60));
        game.Tap("PuzzlePopup/Panel/Content/Rank");
        game.Until("the ranking is there", () => game.Sees("PuzzleLeaderboard/Panel/Content/Self/Rewards"));
        game.Seconds(2);
        game.SavePicture("puzzle-ranking");
        Assert.Equal("60", game.TextOf("PuzzleLeaderboard/Panel/Content/Self/Score"));
        game.CheckLog();

        // The best of all finds a letter when the event is over, and only one.
        game.Server.Change(Global.UserData.Uid, static player =>
        {
            player.SetAmount(PropertyType.PieceScore, 5000);
            Events.Running(player, Puzzle.Id)!.Until = player.World.Now;
        });
        // The list is requested twice after the end, so a letter sent on each request would be
        // found twice.
        for (int i = 0; i < 2; i++)
        {
            CoroutineProxy.Start(ActivityCenterMgr.Instance.RequestActivityCenterList(null));
            game.Seconds(1);
        }
        game.Server.Change(Global.UserData.Uid, static player => Assert.Single(player.Record<MailsRecord>().Mails, static mail => mail.Text == "Mail.Puzzle"));
    }

    [Fact]
    public void PiecesAreSwappedWithFriends()
    {
        using var game = During(GameRun.BringFriendsBack);
        Choose(game);
        GivePieces(game, 1, 2);
        game.Tap("PuzzlePopup/Panel/Content/Trade");
        game.Until("friends are listed", () => game.Sees("UITradeFriendList/Trade"));
        game.Seconds(1);
        game.OpenSwap();
        game.Choose("Mine", 1, "puzzle-swap-Mine");
        game.Choose("Theirs", 9, "puzzle-swap-Theirs");
        game.SavePicture("puzzle-swap");
        game.Tap("UITradePanel/LargeButton");
        static long Pieces(int piece) => PuzzleMgr.Instance.puzzleData!.pieceInfo[piece - 1].Num;
        // Piece 1 falls from 1 to 0 and piece 9 rises from 0 to 1, so both halves of the swap are
        // checked.
        game.Until("the friend has agreed", static () => (Pieces(1), Pieces(9)) == (0, 1), seconds: 40);
        game.CheckLog();
    }

    [Fact]
    public void TheTreasureAlsoPaysTheTasksThatAreDone()
    {
        using var game = During();
        Choose(game);
        game.Server.Change(Global.UserData.Uid, static player =>
        {
            Statistics.Count(player, "wheel_total", 100);
            // Makes the picture whole in the server's record without placing pieces, while the
            // finished tasks stay unclaimed.
            player.Record<PuzzleRecord>().IsWhole = true;
        });
        CoroutineProxy.Start(PuzzleMgr.Instance.RequestPuzzleDetail(null));
        game.Seconds(1);
        static long Energy(Player player) => player.Amount(PropertyType.Energy);
        // The gain is measured on the server from here. The treasure holds 45, so the expected 50
        // to 70 leaves 5 to 25 for the tasks; if they went unpaid, the gain would stay at 45 and
        // miss the range.
        long before = game.Server.Change(Global.UserData.Uid, Energy);
        // A whole picture needs no other tasks.
        game.Tap("PuzzlePopup/Panel/Content/Tasks");
        game.Seconds(1);
        game.Tap("PuzzleTaskPopup/Panel/Content/Refresh");
        game.Until("the player hears why", () => game.Sees(Language.GetText("Puzzle.Complete.Tips")));
        game.Tap("PuzzleTaskPopup/Panel/CloseButton");
        game.Seconds(1);

        game.Tap("PuzzlePopup/Panel/Content/Box");
        game.Until("the treasure is offered", () => game.Sees("PuzzleRewardUpgradePopup/Panel/Content/Take"));
        game.Seconds(1);
        game.Tap("PuzzleRewardUpgradePopup/Panel/Content/Take");
        game.TakeRewards();
        // 45 lie in the treasure itself.
        Assert.InRange(game.Server.Change(Global.UserData.Uid, Energy) - before, 50, 70);
        // The client's own figure must match as well, so the task rewards have reached it along
        // with the treasure.
        Assert.Equal(game.Server.Change(Global.UserData.Uid, Energy), Global.UserData.Energy.Value);
    }
}
