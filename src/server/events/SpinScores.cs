using Snoutkin.Protocol;

namespace Snoutkin.Server;

/// <summary>Tells the running events what a player has just done.</summary>
public static class SpinScores
{
    public static void Count(Player player, SpinOutcome outcome, long bet)
    {
        foreach (Action<Player, SpinOutcome, long> count in player.World.Features.SpinCounts)
            count(player, outcome, bet);
    }

    /// <summary>For events that look at the wheel alone, not at how the attack or the raid went.</summary>
    public static void CountSlot(Player player, WheelResultType slot, long bet)
    {
        foreach (Action<Player, WheelResultType, long> count in player.World.Features.SlotCounts)
            count(player, slot, bet);
    }
}
