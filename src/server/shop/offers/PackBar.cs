namespace Snoutkin.Server;

/// <summary>The bar of a chain of packages: each one gives points, and every part of the bar that they fill has a prize.</summary>
/// <param name="points">For each stage what a purchase gives.</param>
/// <param name="parts">What each part needs, and its prize.</param>
internal sealed class PackBar(int[] points, params (long Need, PropertyType Type, long Amount, long Id)[] parts)
{
    /// <summary>The bar as clients want it: the same list tells the points of the stages and the parts of the bar.</summary>
    public AccumulateInfo Tell(long score) => new()
    {
        IsAccumulate = true, Score = score, TotalScore = parts.Sum(static part => part.Need),
        Infos = { points.Select((gain, i) => new AccumulateLevelInfo
        {
            Level = i + 1, AddScore = gain, NeedScore = i < parts.Length ? parts[i].Need : 0,
            Rewards = { parts.Skip(i).Take(1).Select(static part => new Reward { PropID = part.Type, Incr = part.Amount, ID = part.Id }) },
        }) },
    };

    /// <summary>Counts the points of stages that were bought.</summary>
    /// <returns>The new score, and the prizes of every part that this has filled.</returns>
    public (long Score, List<Reward> Prizes) Count(long score, IEnumerable<int> stages)
    {
        long after = score + stages.Sum(stage => points.ElementAtOrDefault(stage)), sum = 0;
        var prizes = new List<Reward>();
        foreach ((long need, PropertyType type, long amount, long id) in parts)
        {
            sum += need;
            if (score < sum && after >= sum)
                prizes.Add(new Reward { PropID = type, Incr = amount, ID = id });
        }
        return (after, prizes);
    }

    public static IEnumerable<SixPackReward> Pay(Player player, IEnumerable<Reward> prizes) => prizes.Select(prize => new SixPackReward { Rewards = { player.Give([prize]) } }).ToList();

    /// <summary>The present behind a package that was bought, if one is next.</summary>
    public static List<Reward>? Present(Player player, string? pid) =>
        player.World.Tables.Get<SnoutkinProductConfigAry>("SnoutkinProduct").Ary.FirstOrDefault(product => product.Pid == pid) is { TakePrice: 0 } present ? [.. Coins.Scale(player, present.Rewards)] : null;
}
