/*
 * Runs the client against a test server and checks that a day full of events doesn't crowd the
 * main screen: pack offers sit behind one entrance and go back to their own places when that
 * entrance ends. OnABusyDay builds the starting point for the tests, first with records set before
 * login, then with events started on the server and fetched by the client. The tests then tap
 * through the windows and compare what is shown with what the server has stored.
 */
using Snoutkin.Engine;
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>One door for all offers, and a main screen on which the wheel is free.</summary>
public sealed class PackCollectionTests
{
    private const int MostIcons = 12;

    /// <summary>Somebody on island 8, on a day when everything runs.</summary>
    private static GameRun OnABusyDay(bool isMember = false)
    {
        var game = GameRun.LoggedIn(equip: static player =>
        {
            player.Record<IslandRecord>().Id = 8;
            player.Record<IslandRecord>().ExtraStars = 400; // all features are open before the last events come
        });
        game.Seconds(2);
        // The events start after login, so the client hears of them only through the list request
        // further down. They get 86400 seconds each and so outlast the test.
        game.Server.Change(Global.UserData.Uid, player =>
        {
            player.SetAmount(PropertyType.Diamond, 500);
            foreach (string id in (string[])[DailyPackage.Id, HolidayPackage.Id, StagePack.Id, ChoiceOfPacks.Id, ThemePacks.Id, Snoutkin.Server.CoinMiner.Id, OrderBoard.Id,
                ScratchCards.Id, StarCompetition.Id, CardFlip.Id, MagicTree.Id, WishTree.Id, LuckyPool.Id, SeasonPass.Id, Bank.Id, TreasureDraw.Id])
                Events.Start(player, id, 86400);
            if (isMember)
            {
                Membership.Extend(player, 7);
                MembershipTermRecord term = player.Record<MembershipTermRecord>();
                (term.Today, term.Presents) = (player.World.Now / 86400, 1);
            }
            player.Record<ScratchGuideRecord>().HasPlayed = true;
            var tools = player.Record<MiningToolsRecord>();
            (tools.HasDug, tools.HasGift) = (true, true);
        });
        CoroutineProxy.Start(ActivityCenterMgr.Instance.RequestActivityCenterList(null));
        game.Seconds(8);
        // Escape is pressed until no window is on top and taps are accepted, for at most 12 rounds
        // of two seconds.
        for (int i = 0; i < 12 && (UIManager.Instance.GetTopWinID() != WinID.None || !GameRun.CanTap); i++)
        {
            game.Key(Key.Escape);
            game.Seconds(2);
        }
        return game;
    }

    /// <summary>
    /// Read anew from the scene on each use, counting just the active items. The pack list is made
    /// of the same MainEntranceItem, so the limit is checked before that window opens.
    /// </summary>
    private static List<string> Icons => [.. Stage.Root.GetAllInChildren<MainEntranceItem>().Where(static item => item.IsActiveAndEnabled).Select(static item => item.Data!.ID)];

    [Fact]
    public void TheClubTakesNoRoomOnABusyDay()
    {
        using var game = OnABusyDay(isMember: true);
        game.SavePicture("packs-member");
        Assert.True(Icons.Count <= MostIcons, string.Join(", ", Icons));
    }

    [Fact]
    public void OffersHaveOneDoorAndAreBoughtBehindIt()
    {
        using var game = OnABusyDay();
        game.SavePicture("packs-main");
        Assert.True(Icons.Count <= MostIcons, string.Join(", ", Icons));
        game.Tap("packCollect/Panel/Button");
        game.Until("the packs are listed", () => game.Sees("UIPackCollect/Place/Panel/List"));
        game.Seconds(1);
        game.SavePicture("packs-list");
        // The first four have a fixed order; whatever follows them is left open.
        Assert.Equal(["svip", "dailyPackage", "holidayPackage", "multiStagePack"],
            game.Get("UIPackCollect/Place/Panel/List").GetAllInChildren<MainEntranceItem>().Select(static item => item.Data!.ID).Take(4));
        game.Tap("UIPackCollect/Outside");
        game.Until("the list has gone", () => !game.Sees("UIPackCollect/Place") && GameRun.CanTap);
        game.Seconds(1);

        game.Tap("packCollect/Panel/Button");
        game.Seconds(1);
        game.Tap("UIPackCollect/dailyPackage/Panel/Button");
        game.Until("the price is known", () => game.Sees("DailyPackagePopup/Panel/Buy") && GameStateMgr.Instance.InputEnabled);
        game.Seconds(1);
        Assert.False(UIManager.Instance.IsWinOpened(WinID.UIPackCollect));
        long energy = Global.UserData.Energy.Value;
        game.Tap("DailyPackagePopup/Panel/Buy");
        game.Until("the store asks", () => game.Sees("UICommonDialogSnout"));
        game.Seconds(1);
        game.Tap("UICommonDialogSnout/Panel/Content/Confirm");
        // Server.Change also serves as a read, since it returns what the callback returns.
        // Comparing the stored amount with the client's figure from before the purchase proves
        // that the server has delivered the pack.
        game.Until("the pack is bought", () => game.Server.Change(Global.UserData.Uid, static player => player.Amount(PropertyType.Energy)) > energy);
        game.CheckLog();
    }

    [Fact]
    public void WhenTheCollectionEndsItsOffersGoBackToTheirPlaces()
    {
        using var game = OnABusyDay();
        game.Tap("packCollect/Panel/Button");
        game.Seconds(1);
        // Done is set in the client's data without a server call. The window has to close by
        // itself, the daily package belongs to TopRight again, and the PackCollect position is
        // left empty.
        ActivityCenterMgr.Instance.GetActivityData(ActivityName.PackCollect)!.SetDoneStatus(true);
        game.Until("the list has gone", static () => !UIManager.Instance.IsWinOpened(WinID.UIPackCollect));
        Assert.Contains(ActivityCenterMgr.Instance.GetPositionActivityDatas(ActivityPosition.TopRight), static record => record.ID == ActivityName.DailyPackage);
        Assert.Empty(ActivityCenterMgr.Instance.GetPositionActivityDatas(ActivityPosition.PackCollect));
    }
}
