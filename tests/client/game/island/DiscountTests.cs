/*
 * Checks that a running sale lowers both the price in the build panel and the coins taken for a
 * build. The sale is started on the server and announced to the client separately, then the test
 * walks from the popup over the island to the panel and buys one level.
 */
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

public sealed class DiscountTests
{
    /// <summary>While the sale runs, the panel shows the price that the server takes.</summary>
    [Fact]
    public void ABuildersSaleLowersWhatTheServerTakes()
    {
        using var game = GameRun.LoggedIn(coins: 1_000_000, equip: player => Events.Start(player, "islandDiscount", 3600));
        ActivityCenterMgr.Instance.AppendNewActivityData(IslandMgr.DiscountId, new ActivityConfig { SID = 1, EndTime = ActivityData.ServerSeconds + 3600, Location = (ActivityLocationType)2 });
        // The event follows the data, so that whoever listens for it finds the activity already
        // stored.
        EventCenter.Invoke(EventNames.ActivityOnline, IslandMgr.DiscountId);
        game.Until("the sale is known", () => IslandMgr.Instance.IsIslandDiscount());
        UIManager.Open(WinID.IslandDiscountPopup);
        game.Seconds(1.5f);
        game.SavePicture("island-discount");
        game.Tap("Go/Text");
        game.Until("the island is in the middle", () => GameSceneController.Instance.CurrentSceneType, GameSceneType.Island);
        game.Seconds(1);
        game.SavePicture("island-discount-button");
        game.Tap("UIBuildButton/Button");
        game.Seconds(1.5f);
        game.SavePicture("build-panel-discount");
        game.Check("20 percent off 99,000", () => game.TextOf("401/Price"), "79.2K");
        game.Tap("401/Button");
        // 99,000 less a fifth is 79,200, so 920,800 coins must remain; the full price would leave
        // 901,000.
        game.Until("the server has taken the lower price", () => Global.UserData.Money.Value, 1_000_000 - 79_200);
        game.CheckLog();
    }
}
