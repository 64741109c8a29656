using Tarnwick.Com.Orbelle.Proto;

namespace Snoutkin.Server;

/// <summary>What a player begins with.</summary>
public static class Newcomer
{
    public static void Equip(Player player)
    {
        player.SetAmount(PropertyType.Money, 200_000);
        player.SetAmount(PropertyType.Energy, 50);
        player.SetAmount(PropertyType.Diamond, 50);
        player.SetAmount(PropertyType.Shield, 1);
        player.SetAmount(PropertyType.Trumpet, 5);
        player.Record<AccountRecord>().GuideComplete = !player.World.HasTutorial;
    }
}
