/*
 * Keeps the upgrade levels of one island's mine and how far the player has come in them.
 * SetMinerIslandConfig has to fill the levels first, because SetIslandMinerData limits the
 * player's level to their number.
 */
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>The miners of one island.</summary>
public sealed class IslandMinerData
{
    public const int MaxLevel = 5;

    private readonly List<MinerUpgradeItemData> _itemList = [];

    public int IslandId { get; private set; }

    /// <summary>How many miners work here.</summary>
    public int CurMinerLv { get; set; }
    public long MaxSaveMoney { get; private set; }

    /// <summary>Level 1 first.</summary>
    public IReadOnlyList<MinerUpgradeItemData> ItemDataList => _itemList;

    public bool IsComplete => CurMinerLv >= MaxLevel;

    /// <summary>
    /// Level n has index n - 1, so CurMinerLv is itself the index of the next level. Null when
    /// there is none.
    /// </summary>
    public MinerUpgradeItemData? NextItem => _itemList.ElementAtOrDefault(CurMinerLv);

    /// <summary>Levels ahead that the player could pay, each taken alone.</summary>
    public int CanUpgradeCount => _itemList.Skip(CurMinerLv).Count(static item => item.Price <= Global.UserData.Money.Value);

    /// <summary>
    /// At level 0 nothing is dug, and at level 2 the item with index 1 counts.
    /// </summary>
    public long CurLvProduceMoney => CurMinerLv > 0 ? _itemList.ElementAtOrDefault(CurMinerLv - 1)?.ProduceNum ?? 0 : 0;
    public long NextLvProduceMoney => NextItem?.ProduceNum ?? 0;

    /// <summary>
    /// Levels are numbered in the order of the row, up to MaxLevel. A price is the output times the
    /// rate, rounded: 100 at a rate of 2.5 costs 250.
    /// </summary>
    public void SetMinerIslandConfig(Pb.UserGoldConfig row)
    {
        (IslandId, MaxSaveMoney) = ((int)row.orbelleId, row.maxProduct);
        _itemList.Clear();
        foreach (uint output in row.product.Take(MaxLevel))
            _itemList.Add(new MinerUpgradeItemData(IslandId, _itemList.Count + 1, output, (long)MathF.Round(row.rate * output)));
    }

    /// <summary>
    /// With no levels loaded the result is 0, whatever the reply says.
    /// </summary>
    public void SetIslandMinerData(JToken? reply) => CurMinerLv = Math.Clamp(JsonUtils.GetInt(reply, "level"), 0, _itemList.Count);
}
