using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

// Which class tells an activity's own things. A feature puts its own in the place of the plain door.
public static partial class ActivityDataFactory
{
    private static readonly Dictionary<string, Func<JToken?, ActivityData>> Kinds = new(Features.All.EventKinds)
    {
        [ActivityName.TreasureDraw] = ActivityData.Create<TreasureDrawActData>,
        [ActivityName.TreasureHunt] = JumpEntranceData.To(JumpType.None),
    };
}
