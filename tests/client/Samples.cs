/*
 * Prepares what windows need in order to show something. Equip works on the server's side: it
 * changes the given player and starts the events for them. ParamOf works on the client's side and
 * picks the parameter that a window is opened with, or null for a window that has no line. Some of
 * its cases read the managers and the shop of the running game, so they give a parameter only
 * after these have been filled. The private helpers build the products, rewards and films for it.
 */
using Newtonsoft.Json.Linq;
using Snoutkin.Protocol;
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>What windows need to show something: a player for whom all events run, and what features hand to their windows.</summary>
public static class Samples
{
    /// <summary>
    /// In seconds: 24 * 60 * 60.
    /// </summary>
    private const int Day = 86400;

    /// <summary>
    /// Equip starts each of these for a day with no further argument. WheelEvent is not among them
    /// because it is started with an argument of its own.
    /// </summary>
    private static readonly string[] s_events =
    [
        Snoutkin.Server.CoinMiner.Id, Seasons.Id, ClanEvent.Id, OrderBoard.Id, Puzzle.Id, StarCompetition.Id, HolidayPackage.Id, Accumulation.Id,
        ChoiceOfPacks.Id, SixStagePack.Id, MultiPay.Id, SeasonPass.Id, MagicTree.Id, WishTree.Id, ThemePacks.Id, Bank.Id, CardFlip.Id, DailyPackage.Id, StagePack.Id, QuickGiftBox.Id, SnoutAdventure.Id, "scratchCard", Party.Id,
    ];

    public static void Equip(Player player)
    {
        // Record hands out the player's own record, so the assignment changes the player directly.
        player.Record<IslandRecord>().Id = 5;
        player.SetAmount(PropertyType.Diamond, 2_450);
        Events.Start(player, WheelEvent.Id, Day, WheelEvent.Everything);
        foreach (string id in s_events)
            Events.Start(player, id, Day);
    }

    /// <summary>A window that asks for more than its managers know has a line here.</summary>
    public static object? ParamOf(WinID id) => id switch
    {
        WinID.UICommonDialog => new UICommonDialogParam("Do you want to leave the clan? Your points stay with it.", "Leave the clan"),
        WinID.UICommonDialogSnout => new UICommonDialogSnoutParam("You found a treasure map!"),
        WinID.UICommonDialogDiamond => new UICommonDialogDiamondParam(30),
        WinID.UICommonHelpPanel => new UICommonHelpPanelParam(Language.GetText("Pet.Help.Content")),
        WinID.UIPetHatchView => new UIPetHatchViewParam(Pets.Dog, openPetView: false),
        WinID.UIPetMainView => true,
        WinID.MiniShieldUseConfirm => IslandPartType.Building,
        WinID.UIRewardJumpList => new List<RewardJumpInfo> { new(Reward("MagicCardDiamond", 1)), new(Reward("tili", 25)) },
        WinID.SingleRewardPopup => new SingleRewardParams { rewardDisplayInfo = Rewards(Reward("money", 50_000)) },
        WinID.RewardDisplayBox => Rewards(Reward("money", 50_000), Reward("tili", 25), Reward("tmoney", 40)),
        WinID.UIStealAttackResultPanel => new StealAttackResultData(new StealResultData(
            JObject.Parse("""{"king":true,"maxSteal":2,"stealInfo":[{"uid":2,"name":"Marina","money":1770000,"king":1}]}"""), 0, null)),
        WinID.UIThemePack when ActivityCenterMgr.Instance.GetActivityData(ActivityName.ThemePack) is ThemePackActData packs => new UIThemePack.OpenParam(packs, 0),
        WinID.QuickStorePopup => new QuickStoreInfoData(PropertyNames.Energy, 30, ["4", "0", "0"], null),
        WinID.PayExchConfirmDialog when Sold(PropertyNames.Energy) is { } product => new PayExchConfirmDialogParams(product),
        WinID.BuyMultipleDialog when Sold(PropertyNames.MiniShield) is { } product => new BuyMultipleDialogParams(product, ["4", "0", "0"]),
        WinID.PayResultPanel => new PayResultData(true, Language.GetText("PayResultPanel.PaySuccessDesc"), null, false),
        WinID.WatchAdView => new AdvertisingPlayParam(Film, null),
        WinID.SceneSubsidyShareView => new SceneSubsidyShareViewParam(Film, null),
        WinID.SeasonCardEndPopup => 1L,
        WinID.UIGainShieldSkin or WinID.UIShieldSkinInfo or WinID.UIShieldSkinRewardInfo => 2,
        _ => null,
    };

    /// <summary>
    /// Gives the first product that the store shows for this property, or null when there is no
    /// shop service or no such product. The `when` conditions in ParamOf then fail, and the window
    /// gets null from the last case.
    /// </summary>
    private static ProductItemData? Sold(string property) => PurchaseMgr.Instance.CurService?.GetAllProductList().Find(product => product.IsShowInStore && product.PropertyType == property);

    /// <summary>
    /// Builds a new object at each reading, so two windows never share one film or its list of
    /// rewards.
    /// </summary>
    private static SceneSubsidyData Film => new(new AdvertisingSceneInfo { Name = SceneSubsidyNames.TiliBottle, Rewards = { new Reward { PropID = PropertyType.Energy, Incr = 15 } } });

    /// <summary>
    /// The one number fills both amounts of the item.
    /// </summary>
    private static RewardItemData Reward(string key, long number) => new(key, number, number);

    private static RewardDisplayInfo Rewards(params RewardItemData[] items) => new(new RewardData([.. items]));
}
