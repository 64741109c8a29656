/*
 * Checks that gifts from clan members reach the client's data while the matching window is open,
 * and that marks and offers follow what the player does. InClan logs in a member of an existing
 * clan, with an event if one is named. Ask sends the request for help through ClanDonateMgr, after
 * which a test waits until the client's own count changes. The last two tests need no gift: one
 * follows a red mark, the other an offer to watch a film.
 */
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>What other members give is counted at once, wherever the player is.</summary>
public sealed class ClanGiftTests
{
    private static int Uid => Global.UserData.Uid;

    /// <summary>
    /// The event starts after the player has joined the clan, and the caller's equip comes last.
    /// With ev left out no event is started.
    /// </summary>
    private static GameRun InClan(string? ev = null, Action<Player>? equip = null)
    {
        var game = GameRun.LoggedIn(equip: player =>
        {
            player.Record<ModulesRecord>().Open.AddRange(["bet", "family", "pet", "miner", "dungeon", "magicTree", "pic"]);
            player.Record<IslandRecord>().Id = 5;
            // First throws if the world has no clan of this name, so the tests depend on it being
            // there.
            Clan.All(player.World).First(static other => other.Record.Name == "Sunny Sailors").Admit(player, ClanRank.Member);
            if (ev != null)
                Events.Start(player, ev, 86400);
            equip?.Invoke(player);
        });
        game.Seconds(3);
        return game;
    }

    /// <summary>
    /// Skips the windows and asks through the manager. Only an answer that is not null counts, so a
    /// failed request ends in the time limit.
    /// </summary>
    private static void Ask(GameRun game, ModuleType module, PropertyType property, long kind = 0)
    {
        long now = GameManager.Instance.gameSocket.GetServerTimeSeconds();
        bool isAsked = false;
        // The same moment is passed twice, in milliseconds and in seconds.
        CoroutineProxy.Start(ClanDonateMgr.Instance.RequestAskProps(Global.UserData.FamilyId, now * 1000, now, (int)module, (int)property, kind, rsp => isAsked = rsp != null));
        game.Until("the clan is asked", () => isAsked);
    }

    [Fact]
    public void ACardThatHasComeIsNotAskedForOnceMore()
    {
        using var game = InClan();
        CoroutineProxy.Start(JumpInfoHelper.Jump(JumpType.Clan, JumpFormType.None, "1"));
        game.Seconds(4);
        game.Tap("AskItems");
        game.Seconds(2);
        game.Tap(game.Get("ClanDonatePopup/Panel/Content/List/Content/InnerList").Children[0].Find("Cards")!.Children[0]);
        game.Seconds(.5f);
        game.Tap("ClanDonatePopup/Panel/Content/Request");
        game.Until("the card is asked for", () => game.Sees("Does anybody have this card?"));
        // Kept now, because the card must still be known after the choice in the popup has
        // changed.
        long card = ClanDonateMgr.Instance.selectedGuardCardData!.Id;
        game.Until("it comes into the album", () => GuardCardMgr.Instance.GetGuardCardCardDataById(card).Num, 1L, seconds: 60);
        // The second round presses Request without choosing a card again.
        game.Tap("AskItems");
        game.Seconds(2);
        game.Tap("ClanDonatePopup/Panel/Content/Request");
        game.Seconds(2);
        // The server has counted only the first request; the second must not have reached its
        // tally.
        Assert.Equal(1, game.Server.Change(Uid, static player => player.Record<ClanHelpRecord>().Asked[ModuleType.GuardCard]));
    }

    [Fact]
    public void AFruitLiesOnTheOpenBoard()
    {
        using var game = InClan(OrderBoard.Id);
        game.OpenEvent(OrderBoard.Id);
        // The window has to be open with its data before the clan is asked, as the point is a gift
        // that arrives on an open board.
        game.Until("the orders are there", static () => IndentMissionMgr.Instance.IsDataBack && UIManager.Instance.IsWinShowing(WinID.UIIndentMission));
        Ask(game, ModuleType.Fruit, PropertyType.Fruit, 1);
        // Asked for as kind 1 and counted under 1; the board holds none before.
        game.Until("it comes", static () => IndentMissionMgr.Instance.GetPropNum(1), 1, seconds: 30);
    }

    [Fact]
    public void APieceLiesBelowTheOpenPuzzle()
    {
        using var game = InClan(Puzzle.Id, static player => player.Record<PuzzleGuideRecord>().KnowsHow = true);
        // The pictures to choose from come with the data, so both are waited for before the window
        // is opened.
        game.Until("the puzzle is known", static () => PuzzleMgr.Instance.puzzleData != null && PuzzleMgr.Instance.selectList.Count > 0);
        CoroutineProxy.Start(JumpInfoHelper.Jump(JumpType.Puzzle, JumpFormType.None, null));
        game.Until("the pictures are shown", () => game.Sees("PuzzleSelectPopup/Panel/Content/Confirm"));
        game.Seconds(1);
        game.Tap("PuzzleSelectPopup/Panel/Content/Cards/Card");
        game.Seconds(.3f);
        game.Tap("PuzzleSelectPopup/Panel/Content/Confirm");
        game.Until("the board is there", () => game.Sees("PuzzlePopup/Panel/Content/Board"));
        Ask(game, ModuleType.Piece, PropertyType.Piece1);
        // Piece1 is the first piece and stands at index 0.
        game.Until("it comes", static () => PuzzleMgr.Instance.puzzleData!.pieceInfo[0].Num, 1L, seconds: 30);
    }

    [Fact]
    public void APieceLiesAmongTheWinterPieces()
    {
        using var game = InClan("magicTree");
        CoroutineProxy.Start(JumpInfoHelper.Jump(JumpType.MagicTree, JumpFormType.None, null));
        game.Until("the tree is there", static () => MagicTreeMgr.Instance.MagicTreeData.PicItemList.Count > 0);
        game.Seconds(3);
        UIManager.Open(WinID.MagicTreeExchangePanel);
        game.Seconds(2);
        // The player may already have some of these, so the gift is judged by a rise and not by a
        // fixed number.
        long before = MagicTreeMgr.Instance.MagicTreeData.PicItemList[0].Num;
        Ask(game, ModuleType.MagicTree, PropertyType.MagicTreeBaby1);
        game.Until("it comes", () => MagicTreeMgr.Instance.MagicTreeData.PicItemList[0].Num > before, seconds: 30);
    }

    [Fact]
    public void GoldCardsAreMarkedUntilThePlayerHasLookedAtThem()
    {
        using var game = InClan(CardGifts.GoldEvent);
        game.Seconds(5);
        // The mark has to be there first, or its absence at the end would prove nothing.
        Assert.True(ActivityCenterMgr.Instance.IsEntryRedPoint(ActivityPosition.ActivityPanel));
        // Opening the page of this very event is what counts as having looked.
        CoroutineProxy.Start(JumpInfoHelper.Jump(JumpType.ActivityCenter, JumpFormType.None, CardGifts.GoldEvent));
        game.Seconds(3);
        UIManager.Instance.CloseWin(WinID.UIActivityCenterPanel);
        game.Seconds(1);
        Assert.False(ActivityCenterMgr.Instance.IsEntryRedPoint(ActivityPosition.ActivityPanel));
    }

    [Fact]
    public void AFilmCountsAlsoWhenTheOffersWereToldAnewMeanwhile()
    {
        // No clan is needed here, so the plain login will do.
        using var game = GameRun.LoggedIn();
        game.Until("there are offers", static () => SceneSubsidyMgr.Instance.IsTriggerEnable(SceneSubsidyNames.SignBoard), seconds: 20);
        game.Seconds(5);
        SceneSubsidyMgr.Instance.Trigger(SceneSubsidyNames.SignBoard);
        game.Until("the player is asked", static () => UIManager.Instance.IsWinShowing(WinID.WatchAdView));
        // Raised while the question is open, so the offers are renewed between asking and
        // watching.
        EventCenter.Invoke(EventNames.AnswerLost);
        game.Seconds(2);
        game.Tap("WatchAdView/Panel/Content/Watch");
        game.TakeRewards();
        // The offer is used up, so the film was counted although the list had been renewed under
        // it.
        Assert.False(SceneSubsidyMgr.Instance.IsTriggerEnable(SceneSubsidyNames.SignBoard));
    }
}
