namespace Snoutkin.Client;

/// <summary>Which activity an item starts; the kind of a "TriggerActivity" reward.</summary>
public enum ActivityPropsType
{
    None = 0,
    BetBlast = 1,
    CardsBoom = 2,
    IslandDiscount = 3,
    SetBlast = 4,
    BuildMadness = 5,
    BetCard = 6,
    TreasureHunt = 7,
}
