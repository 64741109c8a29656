/*
 * Loads the cell, exchange and rank tables through ConfigCenterMgr and keeps whatever each handler
 * is given. LoadConfig starts on entering the main scene, waits a little and then asks for the
 * tables one after another. CheckRedDotInfo repeats only RequestConfig, because the red dot
 * depends on exchangeItemData, which the exchange handler rebuilds from its table.
 */
using System.Collections;
using System.Globalization;

namespace Snoutkin.Client;

// What the cells hold, what sets of pieces buy, and what the deepest miners get.
public sealed partial class CoinMinerMgr
{
    private const string FirstSid = "1";

    public SnoutkinMiningCellConfigAry? cellConfigAry { get; private set; }
    public SnoutkinMiningExchangeConfigAry? exchangeConfigAry { get; private set; }
    public SnoutkinMiningRankConfigAry? rankConfigAry { get; private set; }

    /// <summary>The sets of the running event.</summary>
    public List<ExchangeItemData> exchangeItemData { get; } = [];

    /// <summary>
    /// Zero while the cell table is missing, or when its handler was given something of another
    /// type.
    /// </summary>
    private int CellKinds => cellConfigAry?.Ary.Count ?? 0;

    /// <summary>The game's start has enough to load.</summary>
    private IEnumerator LoadConfig()
    {
        yield return Yielders.GetWaitForSeconds(2);
        yield return RequestConfig();
        yield return LoadRankConfig();
    }

    private IEnumerator RequestConfig()
    {
        yield return ConfigCenterMgr.Instance.RequestConfig(ConfigKeys.SnoutkinMiningCellConfig, OnMiningCellConfigLoadHandle);
        yield return ConfigCenterMgr.Instance.RequestConfig(ConfigKeys.SnoutkinMiningExchangeConfig, OnMiningExchangeConfigLoadHandle);
    }

    private IEnumerator LoadRankConfig() => ConfigCenterMgr.Instance.RequestConfig(ConfigKeys.SnoutkinMiningRankConfig, OnMiningRankConfigLoadHandle);

    public void OnMiningCellConfigLoadHandle(object? table) => cellConfigAry = table as SnoutkinMiningCellConfigAry;
    public void OnMiningRankConfigLoadHandle(object? table) => rankConfigAry = table as SnoutkinMiningRankConfigAry;

    public void OnMiningExchangeConfigLoadHandle(object? table)
    {
        exchangeConfigAry = table as SnoutkinMiningExchangeConfigAry;
        // The part after the first colon of the activity's UniqueID picks the rows: "x:3" gives
        // "3". Without an activity or without a colon it is "1".
        string sid = Activity == null ? FirstSid : Activity.UniqueID.Split(':').ElementAtOrDefault(1) ?? FirstSid;
        // The handler can run more than once, and without this the sets would pile up.
        exchangeItemData.Clear();
        foreach (var row in exchangeConfigAry?.Ary ?? Enumerable.Empty<SnoutkinMiningExchangeConfig>())
            if (row.SID.ToString(CultureInfo.InvariantCulture) == sid)
                exchangeItemData.Add(new ExchangeItemData(row));
    }
}
