using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

// Which class tells an activity's own things. A feature puts its own in the place of the plain door.
public static partial class ActivityDataFactory
{
    private static readonly Dictionary<string, Func<JToken?, ActivityData>> Kinds = new(Features.All.EventKinds)
    {
        [ActivityName.TreasureDraw] = ActivityData.Create<TreasureDrawActData>,
        [ActivityName.TreasureHunt] = JumpEntranceData.To(JumpType.None),
        [ActivityName.Dungeon] = JumpEntranceData.To(JumpType.Dungeon),
        [ActivityName.Dungeon] = ActivityData.Create<DungeonEntranceData>,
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
