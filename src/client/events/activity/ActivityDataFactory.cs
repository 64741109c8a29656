using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>What the activity centre does with an activity.</summary>
/// <param name="Jump">Where its button leads; None closes the window.</param>
/// <param name="DetailPrefabPath">A page of its own; empty for picture, title and text.</param>
/// <param name="isOverlay">The page lies over the standard one.</param>
public sealed record ActivityCenterConfigData(JumpType Jump, string DetailPrefabPath = "", bool isOverlay = false, string? HelpContentKey = null);

/// <summary>Turns the server's entries into records of the right kind, and knows what else hangs on an activity's id.</summary>
public static partial class ActivityDataFactory
{
    public const string EntrancePrefabPath = "Assets/MainEntrance/";

    private const string CenterPath = "Assets/ActivityCenter/ActivityCenter_";

    /// <summary>Activities without an entry do not show in the activity centre.</summary>
    public static readonly Dictionary<string, ActivityCenterConfigData> ActivityCenterConfigList = new(Features.All.CenterPages)
    {
        [ActivityName.IndentMission] = new(JumpType.IndentMission, HelpContentKey: "IndentMission.HelpContent"),
        [ActivityName.GoldCardExchange] = new(JumpType.Guard, CenterPath + "GoldCardExchange", true),
        [ActivityName.MagicTree] = new(JumpType.MagicTree, HelpContentKey: "MagicTree.Help.Content"),
        [ActivityName.Recharge] = new(JumpType.None, CenterPath + "Recharge"),
        [ActivityName.SnoutAdventure] = new(JumpType.SnoutAdventure, CenterPath + "SnoutAdventure", true, "SnoutAdventure.Help.Content"),
        [ActivityName.LuckPool] = new(JumpType.LuckyPool, HelpContentKey: "LuckyPool.HelpContent"),
        [ActivityName.WheelEvent] = new(JumpType.None, CenterPath + "WheelEvent", true),
        [ActivityName.Dungeon] = new(JumpType.Dungeon),
        [ActivityName.WebShop] = new(JumpType.WebShop, CenterPath + "WebShop", true),
        [ActivityName.WishTree] = new(JumpType.WishTree),
        [ActivityName.CardsBoom] = new(JumpType.CardsBoom, CenterPath + "CardsBoom", true),
        [ActivityName.SeasonCard] = new(JumpType.Guard, CenterPath + "SeasonCard", true, "SeasonCard.MainPanel.Rule"),
        [ActivityName.Puzzle] = new(JumpType.Puzzle, HelpContentKey: "Puzzle.Help.Content"),
        [ActivityName.Notice] = new(JumpType.Notice),
        [ActivityName.ClanChampionship] = new(JumpType.ClanChampionship),
        [ActivityName.NewWheelEvent] = new(JumpType.None, CenterPath + "NewWheelEvent", true),
        [ActivityName.SnoutkinParty] = new(JumpType.SnoutkinParty),
        [ActivityName.ScratchCard] = new(JumpType.ScratchCard),
    };

    /// <summary>What the client takes from a server's list.</summary>
    public static readonly List<string> ActivityWhiteList =
    [
        ActivityName.ActivityEntrance, ActivityName.MissionEntrance, ActivityName.FriendEntrance, ActivityName.UnlockEntrance,
        ActivityName.ChatEntrance, ActivityName.Invite, ActivityName.IndentMission, ActivityName.MagicTree, ActivityName.Recharge,
        ActivityName.MultiPay, ActivityName.DailyCheckIn, ActivityName.Guard, ActivityName.GoldCardExchange, ActivityName.Clan,
        ActivityName.TiliBottle, ActivityName.SnoutAdventure, ActivityName.LuckPool, ActivityName.StarComp,
        ActivityName.WheelEvent, ActivityName.Pass, ActivityName.HolidayPackage, ActivityName.Dungeon, ActivityName.ADGiftBox,
        ActivityName.MultiStagePack, ActivityName.BindingFB, ActivityName.QuickGiftBox, ActivityName.WebShop, ActivityName.TreasureHunt,
        ActivityName.DailyPackage, ActivityName.ChooseOnePackage, ActivityName.WishTree, ActivityName.BetBlast,
        ActivityName.RecallFriend, ActivityName.SnoutkinBank, ActivityName.CardsBoom, ActivityName.Puzzle, ActivityName.SeasonCard,
        ActivityName.SixStagePack, ActivityName.Notice, ActivityName.IslandDiscount, ActivityName.ClanLimitTime, ActivityName.SetBlast,
        ActivityName.CardRecovery, ActivityName.BuildMadness, ActivityName.SVIP, ActivityName.ClanChampionship, ActivityName.NewWheelEvent,
        ActivityName.WheelEventPassStage, ActivityName.SnoutkinParty, ActivityName.SnoutkinPartyPackage, ActivityName.ScratchCard,
        ActivityName.PackCollect, ActivityName.ThemePack, ActivityName.TreasureDraw,
        .. Features.All.EventIds,
    ];

    private static readonly Dictionary<string, string> SpecialEntrances = new(Features.All.Entrances)
    {
        [ActivityName.SVIP] = "SVIP",
        [ActivityName.Guard] = "GuardCard",
        [ActivityName.StarComp] = "StarComp",
        [ActivityName.Clan] = "Clan",
        [ActivityName.UnlockEntrance] = "Unlock",
        [ActivityName.TreasureDraw] = "TreasureDraw",
        [ActivityName.BuildMadness] = "BuildMadness",
        [ActivityName.SnoutkinBank] = "SnoutkinBank",
        [ActivityName.TiliBottle] = "TiliBottle",
        [ActivityName.BindingFB] = "BindingFB",
        [ActivityName.GiftEntrance] = "GiftPackage",
        [ActivityName.ScratchCard] = "ScratchCard",
        [ActivityName.ClanChampionship] = "ClanChampionship",
        [ActivityName.PackCollect] = "PackCollect",
    };

    /// <summary>Rewards that fly to an entrance instead of a counter.</summary>
    private static readonly Dictionary<string, string[]> CollectedProperties = new(Features.All.CollectedProperties)
    {
        [ActivityName.ActivityEntrance] = [PropertyNames.SnowBall, PropertyNames.ScratchCard],
        [ActivityName.ScratchCard] = [PropertyNames.ScratchCard],
        [ActivityName.TreasureDraw] = [PropertyNames.TreasureDrawCurrency, PropertyNames.TreasureDrawTrophy, PropertyNames.TreasureDrawLamp],
    };

    /// <summary>The tables' values for the run go before the server's.</summary>
    public static ActivityData CreateActivityData(JToken? json)
    {
        ActivityCenterMgr.Instance.GetActivityConfig(json);
        return Kinds.TryGetValue(JsonUtils.GetString(json, "id"), out var create) ? create(json) : ActivityData.Create<ActivityData>(json);
    }

    public static string GetSpecialEntrancePrefabPath(ActivityData? data) =>
        EntrancePrefabPath + "MainEntranceItem_" + SpecialEntrances.GetValueOrDefault(data?.ID ?? "", "Normal");

    public static void RegisterEntrance(ActivityData? data, Node transform)
    {
        foreach (string property in CollectedProperties.GetValueOrDefault(data?.ID ?? "", []))
            CommonAnimationHelper.Instance.RegisterDefaultTarget(property, transform);
    }
}
