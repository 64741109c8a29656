/*
 * Opens the ranking in the running client and follows it to the own row, to a stranger's card and
 * a new friendship, and to the clans' list. Ranks count from 1 and rows from 0, and a selfRank of
 * -1 stands for a player who is not ranked. The tests wait for rows to show before they read the
 * manager's data.
 */
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>From the ranking to another player's card, to a friendship and back.</summary>
public sealed class RankingTests
{
    [Fact]
    public void WhoIsRankedFindsHimselfAtOnce()
    {
        // Far enough on to be ranked, but not among the first, so the list has to move to the own
        // row by itself. Rank 12 would be the row named 11.
        using var game = GameRun.LoggedIn(equip: static player => (player.Record<IslandRecord>().Id, player.Record<IslandRecord>().ExtraStars) = (8, 350));
        UIManager.Open(WinID.LeaderboardPanel);
        game.Until("the own row is there", () => game.Sees($"LeaderboardPanel/{LeaderboardMgr.Instance.selfRank - 1}/NameItem"));
        game.Seconds(1);
        game.SavePicture("ranking-own");
        Assert.InRange(LeaderboardMgr.Instance.selfRank, 12, 50);
        Assert.True(game.Sees(Global.UserData.Name));
    }

    [Fact]
    public void APlayerFindsAFriendInTheRanking()
    {
        using var game = GameRun.LoggedIn();
        game.Until("the login window is gone", static () => !UIManager.Instance.IsWinShowing(WinID.UILoginLayer), seconds: 30);
        game.Until("the friends are known", static () => GameFriendMgr.Instance.GetFriendDataList().Count, 4);
        game.Tap("MenuButton");
        game.Seconds(1);
        game.Tap("Ranking");
        game.Seconds(3);
        game.SavePicture("ranking");
        game.Until("the ranking is there", () => game.Sees("Stripe"));
        game.Seconds(2);
        game.SavePicture("ranking");
        Assert.Equal(-1, LeaderboardMgr.Instance.selfRank);

        var best = LeaderboardMgr.Instance;
        List<LeaderboardRankData> rows = [];
        best.GetRankData(0, list => rows = list);
        // Somebody who is already a friend could not be added below.
        var stranger = rows.First(static row => !GameFriendMgr.Instance.HasFriend(row.BaseData.Uid)).BaseData;
        // The tap needs a row that shows without scrolling. Only near the top does the index in
        // the data also match the index among the row items.
        Assert.True(rows.Take(3).Select(static row => row.BaseData).Contains(stranger), "somebody near the top is no friend");
        game.Tap(UIManager.Instance.GetWinInstance(WinID.LeaderboardPanel)!.Node.GetAllInChildren<LeaderboardRankItem>()[rows.FindIndex(row => row.BaseData == stranger)].Node);
        game.Until("the card is complete", () => game.Sees($"ID: {stranger.Uid}"));
        game.Seconds(1);
        game.SavePicture("ranking-profile");
        game.Tap("Add friend");
        game.Until("they are friends", () => GameFriendMgr.Instance.HasFriend(stranger.Uid));
        game.Seconds(1);
        game.SavePicture("ranking-friend");
        game.Tap("OtherUserProfilePanel/Panel/CloseButton");
        game.Seconds(1);

        game.Tap("Friends");
        game.Seconds(2);
        game.SavePicture("ranking-friends");
        game.Tap("Clans");
        game.Seconds(2);
        game.SavePicture("ranking-clans");
        game.CheckLog();
    }

    [Fact]
    public void ARankingThatWasLostOnTheWayComesByItself()
    {
        using var game = GameRun.LoggedIn();
        game.Seconds(4);
        UIManager.Open(WinID.LeaderboardPanel);
        game.Seconds(2);
        // Set before the tab is opened, so that the first two answers are lost. The tab is tapped
        // only once; the later requests have to come from the client itself, and the long wait
        // leaves room for them.
        game.Faults.Set("family/rank", new Fault(FaultKind.LoseAnswer), times: 2);
        game.Tap("Clans");
        game.Until("the clans are there", () => game.Sees("Clans/List/Content/InnerList/0"), seconds: 80);
    }
}
