using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

// Which class tells an activity's own things. A feature puts its own in the place of the plain door.
public static partial class ActivityDataFactory
{
    private static readonly Dictionary<string, Func<JToken?, ActivityData>> Kinds = new(Features.All.EventKinds)
    {
        [ActivityName.ActivityEntrance] = ActivityData.Create<ActivityEntranceData>,
        [ActivityName.ScratchCard] = ActivityData.Create<ScratchCardData>,
        [ActivityName.TreasureDraw] = ActivityData.Create<TreasureDrawActData>,
        [ActivityName.UnlockEntrance] = UnlockEntranceData.Create,
        [ActivityName.MissionEntrance] = ActivityData.Create<MissionCenterEntranceData>,

        [ActivityName.IndentMission] = ActivityData.Create<IndentMissionActData>,
        [ActivityName.BetBlast] = JumpEntranceData.To(JumpType.BetBlast),
        [ActivityName.CardsBoom] = JumpEntranceData.To(JumpType.CardsBoom),
        [ActivityName.SetBlast] = JumpEntranceData.To(JumpType.SetBlast),
        [ActivityName.IslandDiscount] = ActivityData.Create<IslandDiscountEntranceData>,
        [ActivityName.BindingFB] = ActivityData.Create<BindingFBEntranceData>,
        [ActivityName.StarComp] = ActivityData.Create<StarCompEntranceData>,
        [ActivityName.WheelEventPassStage] = ActivityData.Create<WheelEventPassStageActData>,
        [ActivityName.SnoutkinBank] = ActivityData.Create<SnoutkinBankEntranceData>,
        [ActivityName.WheelEventLimitTime] = ActivityData.Create<WheelEventLimitTimeData>,
        [ActivityName.WheelEvent] = ActivityData.Create<WheelEventEntranceData>,
        [ActivityName.NewWheelEvent] = ActivityData.Create<NewWheelEventEntranceData>,
        [ActivityName.Pass] = ActivityData.Create<PassMedalData>,
        [ActivityName.HolidayPackage] = ActivityData.Create<ActHolidayPackage>,
        [ActivityName.SnoutAdventure] = JumpEntranceData.To(JumpType.SnoutAdventure),
        [ActivityName.SnoutkinParty] = JumpEntranceData.To(JumpType.SnoutkinParty),
        [ActivityName.BuildMadness] = JumpEntranceData.To(JumpType.BuildMadness),
        [ActivityName.ChooseOnePackage] = ActivityData.Create<ChooseOneEntranceData>,
        [ActivityName.PackCollect] = JumpEntranceData.To(JumpType.PackCollect),
        [ActivityName.ThemePack] = ActivityData.Create<ThemePackActData>,
        [ActivityName.Guard] = ActivityData.Create<GuardEntranceData>,
        [ActivityName.GoldCardExchange] = ActivityData.Create<GoldCardExchangeData>,
        [ActivityName.CardRecovery] = JumpEntranceData.To(JumpType.Guard),
        [ActivityName.SeasonCard] = ActivityData.Create<SeasonCardEntranceData>,
        [ActivityName.Clan] = ActivityData.Create<ClanEntranceData>,
        [ActivityName.ClanChampionship] = ActivityData.Create<ClanChampionshipEntranceData>,
        [ActivityName.FriendEntrance] = ActivityData.Create<FriendEntranceData>,
        [ActivityName.ChatEntrance] = ActivityData.Create<ChatCenterEntranceData>,
        [ActivityName.Notice] = JumpEntranceData.To(JumpType.Notice),
        [ActivityName.MagicTree] = ActivityData.Create<MagicTreeEntranceData>,
        [ActivityName.WishTree] = ActivityData.Create<WishTreeEntranceData>,
        [ActivityName.Puzzle] = ActivityData.Create<PuzzleEntranceData>,
        [ActivityName.TreasureHunt] = JumpEntranceData.To(JumpType.None),
        [ActivityName.Dungeon] = JumpEntranceData.To(JumpType.Dungeon),
        [ActivityName.TiliBottle] = ActivityData.Create<TiliBottleEntranceData>,
        [ActivityName.ADGiftBox] = JumpEntranceData.To(JumpType.ADGiftBox),
        [ActivityName.WebShop] = JumpEntranceData.To(JumpType.WebShop),
        [ActivityName.SVIP] = JumpEntranceData.To(JumpType.SVIP),
        [ActivityName.QuickGiftBox] = JumpEntranceData.To(JumpType.QuickGiftBox),
        [ActivityName.DailyPackage] = ActivityData.Create<DailyPackageEntranceData>,
        [ActivityName.MultiPay] = JumpEntranceData.To(JumpType.MultiPay),
        [ActivityName.MultiStagePack] = ActivityData.Create<MultiStagePackage>,
        [ActivityName.SixStagePack] = JumpEntranceData.To(JumpType.SixStagePack),
    };
}
