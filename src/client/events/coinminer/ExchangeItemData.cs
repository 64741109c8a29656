namespace Snoutkin.Client;

/// <summary>A set of pieces, and the box that it buys.</summary>
public sealed class ExchangeItemData(SnoutkinMiningExchangeConfig row)
{
    /// <summary>The pieces' numbers joined by "_"; the server knows the set by it.</summary>
    public string groupId { get; } = row.Index;
    public long sId { get; } = row.SID;
    public List<string> pieceId { get; } = [.. row.Index.Split('_')];

    /// <summary>Worked out at each look: the table of the islands' coins may come later than this one.</summary>
    public List<RewardItemData> rewards => OnThisIsland(row.Rewards);

    internal static List<RewardItemData> OnThisIsland(IEnumerable<Reward> rewards) => [.. rewards.Select(static reward =>
    {
        var item = new RewardItemData(reward);
        item.ConversionCoefficient();
        return item;
    })];
}
