namespace Snoutkin.Server;

/// <summary>The others in a player's round of an event. Their scores grow with its time, each in steps of its own, and are the same whenever one looks.</summary>
public static class Rivals
{
    private const int Count = 29;
    private const double Gap = .84;

    /// <param name="best">What the first of them has at the end, more or less.</param>
    public static IEnumerable<(Player Player, long Score)> Of(Player player, RunningEvent run, double best)
    {
        var dice = new Random(unchecked((int)(player.Uid * 31 + run.Run)));
        double share = Math.Clamp((player.World.Now - run.Since) / (double)Math.Max(1, run.Until - run.Since), 0, 1);
        var chosen = Bots.Random(player.World, dice, Count);
        // Few play a lot, most only a little.
        return [.. chosen.Select((rival, place) => (rival, Score(best * Math.Pow(Gap, place), share, dice)))];
    }

    /// <summary>They do not play all the time: between two sittings the score stands still.</summary>
    private static long Score(double final, double share, Random dice)
    {
        int sittings = dice.Next(6, 16);
        double luck = .85 + dice.NextDouble() * .3, start = dice.NextDouble() * 2;
        return (long)(final * luck * Math.Min(1, Math.Floor(share * sittings + start) / sittings));
    }
}
