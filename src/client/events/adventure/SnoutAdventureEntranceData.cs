/*
 * Describes the voyage's entry among the events. From builds it from the server's json and copies
 * the prizes into rewards, from which the event page draws its row. A click on the entrance starts
 * the jump that SnoutAdventureFeature registers.
 */
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>The voyage among the events.</summary>
public sealed class SnoutAdventureEntranceData : ActivityData
{
    /// <summary>What its boxes hold.</summary>
    public List<RewardItemData> rewards { get; } = [];

    public static SnoutAdventureEntranceData From(JToken? json)
    {
        var record = Create<SnoutAdventureEntranceData>(json);
        record.rewards.Clear();
        record.rewards.AddRange(record.Prizes);
        return record;
    }

    protected override void SetOwnValues() => (ReportModule1ID, ReportModule2ID, ReportModule3ID, IsStopDetail) = ("2", ReportModule2.SnoutAdventure, "0", true);

    public override void HandleEntranceClick() =>
        CoroutineProxy.Start(JumpInfoHelper.Jump(JumpType.SnoutAdventure, JumpFormType.ActivityCenter, null));
}
