namespace Snoutkin.Server;

/// <summary>What a player begins with.</summary>
public static class Newcomer
{
    private const int FarIsland = 12;

    public static void Equip(Player player)
    {
        player.SetAmount(PropertyType.Money, 200_000);
        player.SetAmount(PropertyType.Energy, 50);
        player.SetAmount(PropertyType.Diamond, 50);
        player.SetAmount(PropertyType.Shield, 1);
        player.SetAmount(PropertyType.Trumpet, 5);
        player.Record<AccountRecord>().GuideComplete = !player.World.HasTutorial || player.World.HasEverything;
        if (player.World.HasEverything)
            LeadFarOn(player);
    }

    /// <summary>Who wants to see everything begins where every event has begun, with enough of all for an evening.</summary>
    private static void LeadFarOn(Player player)
    {
        player.Record<IslandRecord>().Id = FarIsland;
        player.SetAmount(PropertyType.Money, Coins.Scale(player, 20_000_000));
        player.SetAmount(PropertyType.Energy, 500);
        player.SetAmount(PropertyType.Diamond, 1000);
    }
}
