namespace Snoutkin.Server;

/// <summary>What a spin has led to, as events count it.</summary>
public enum SpinOutcome { AttackHit, AttackBlocked, RaidKing, RaidMissed, Energy, StarMultiple }

/// <summary>Tells the running events what a player has just done.</summary>
public static class SpinScores
{
    public static void Count(Player player, SpinOutcome outcome, long bet)
    {
        WheelEvent.Count(player, outcome, bet);
        StarCompetition.Count(player, outcome, bet);
    }
}
