/*
 * Fills the voyage's event page with one preview item for each reward in its entrance data. If the
 * data is missing or of another type, the cast gives null and the row stays empty.
 */
namespace Snoutkin.Client;

/// <summary>What the voyage can bring, on its page among the events.</summary>
public sealed class ActivityCenter_SnoutAdventure : Component
{
    [Child("Prizes/Row/Item")] private Template _RewardItemGO = null!;
    [Child("Prizes/Row/Rewards")] private Node _container = null!;
    private SnoutAdventureEntranceData? _actData;

    protected override void Awake()
    {
        _actData = ActivityCenterMgr.Instance.GetActivityData(ActivityName.SnoutAdventure) as SnoutAdventureEntranceData;
        InitView();
    }

    public void InitView()
    {
        foreach (var reward in _actData?.rewards ?? [])
            _RewardItemGO.Create<RewardPreviewItem>(_container).SetItem(reward);
    }
}
